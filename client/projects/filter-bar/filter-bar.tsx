/*
 * Renders the row above a list of work items, with the title search, filters, count, saved views
 * and display options, and a second row of condition chips while a condition or a search text is
 * set. The parent owns the view: edits build a new ViewState from the view prop and send it up
 * through onView. Local state is just whether the filter popover is open and, in the search box,
 * text that hasn't been sent yet. Through the ref a parent can reach the search box and the
 * popover, for instance from keyboard shortcuts.
 */
import { Keyboard, ListFilter, Search } from 'lucide-react'
import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { FilterCond, FilterField, ViewState } from '../../../model/projects/view'
import type { WorkItem } from '../../../model/projects/work'
import { plural } from '../../../model/words'
import { Button } from '../../ui/button'
import { Kbd } from '../../ui/kbd'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'
import { SearchInput } from '../../ui/search-input'
import { AddFilterMenu } from './add-filter-menu'
import { ConditionChip } from './condition-chip'
import { DisplayMenu } from './display-menu'
import { ViewsMenu } from './views-menu'

export interface FilterBarHandle {
  focusSearch(): void
  openFilter(): void
}

interface FilterBarProps {
  ref?: Ref<FilterBarHandle>
  boot: ProjectsBoot
  issues: WorkItem[]
  view: ViewState
  onView(view: ViewState): void
  /** conditions of the page, which aren't shown */
  fixed?: FilterCond[]
  /**
   * Fields to keep out of the add-filter menu; a condition the view already has on such a field
   * still gets its chip.
   */
  hide?: FilterField[]
  hideGroups?: string[]
  /** how many items show */
  count: number
  viewId?: string
  /** with it people can save views; without a view it closes the open one */
  onOpenView?(id?: string, view?: ViewState): void
  /**
   * Without it the keyboard button isn't rendered.
   */
  onKeys?(): void
}

/**
 * One shared array for the defaults, so fixed keeps its identity between renders; a fresh [] each
 * time would rerun the memos of the value picker that depend on it.
 */
const NONE: never[] = []

/**
 * Saved views need both onOpenView and a staff member. Chips are keyed by field, which relies on a
 * view having one condition per field at most. Clear drops the conditions and the search text in
 * one call, but keeps the display.
 */
export function FilterBar({
  ref,
  boot,
  issues,
  view,
  onView,
  fixed = NONE,
  hide = NONE,
  hideGroups = NONE,
  count,
  viewId = '',
  onOpenView,
  onKeys,
}: FilterBarProps) {
  // Controlled here instead of inside the popover, so that openFilter can open it from outside.
  const [isFiltering, setFiltering] = useState(false)
  const search = useRef<HTMLInputElement>(null)
  // Without a dependency list the handle is rebuilt on each render; that is harmless, as its
  // functions use only a ref and a state setter.
  useImperativeHandle(ref, () => ({
    focusSearch() {
      search.current?.focus()
      // Selects the old text, so that typing replaces it.
      search.current?.select()
    },
    openFilter: () => setFiltering(true),
  }))
  const common = { boot, issues, view, fixed, onView }
  // Rendered in two places, of which the breakpoint classes show one at a time.
  const counted = plural(count, 'item')
  return (
    <div className="mb-3 grid gap-2">
      <div className="flex items-center gap-2">
        <TitleSearch ref={search} view={view} onView={onView} />
        <Popover open={isFiltering} onOpenChange={setFiltering}>
          <PopoverTrigger asChild>
            <Button variant="outline" size="sm">
              <ListFilter />
              <span className="max-sm:sr-only">Filter</span>
            </Button>
          </PopoverTrigger>
          <PopoverContent align="start" className="w-[290px] p-0">
            <AddFilterMenu {...common} hide={hide} onClose={() => setFiltering(false)} />
          </PopoverContent>
        </Popover>
        <span role="status" className="num ml-auto text-muted text-xs max-sm:hidden">
          {counted}
        </span>
        {onOpenView && boot.me.staff && (
          <ViewsMenu boot={boot} view={view} viewId={viewId} onOpenView={onOpenView} />
        )}
        <DisplayMenu
          boot={boot}
          display={view.display}
          hideGroups={hideGroups}
          onDisplay={display => onView({ ...view, display })}
        />
        {onKeys && (
          <Button
            variant="ghost"
            size="icon"
            aria-label="Keyboard shortcuts"
            title="Keyboard shortcuts (?)"
            onClick={onKeys}
            className="size-8 max-md:hidden"
          >
            <Keyboard />
          </Button>
        )}
      </div>
      {(view.conds.length > 0 || view.q) && (
        <div className="flex flex-wrap items-center gap-1.5">
          {view.conds.map(cond => (
            <ConditionChip key={cond.f} {...common} cond={cond} />
          ))}
          <Button
            variant="ghost"
            size="sm"
            className="h-7"
            onClick={() => onView({ ...view, conds: [], q: '' })}
          >
            Clear
          </Button>
          <span className="num ml-auto text-muted text-xs sm:hidden">{counted}</span>
        </div>
      )}
    </div>
  )
}

/**
 * Milliseconds without a further key before the text goes to the view.
 */
const TYPED_AFTER = 220

interface TitleSearchProps {
  ref: Ref<HTMLInputElement>
  view: ViewState
  onView(view: ViewState): void
}

/** The list follows a moment after the last key. */
function TitleSearch({ ref, view, onView }: TitleSearchProps) {
  // text is what the box shows; of is the view's search text at the time it was typed.
  const [typed, setTyped] = useState({ text: view.q, of: view.q })
  // When the view's text changes from elsewhere, as with Clear, the box takes it over. Setting
  // state during render makes React render again at once, and since of then equals view.q it
  // happens once per change.
  if (typed.of !== view.q) setTyped({ text: view.q, of: view.q })
  const { text } = typed

  useEffect(() => {
    if (text === view.q) return
    // Each key clears the timer before it: with keys at 0 and 150 ms, the view changes once, at
    // 370 ms. The effect also restarts when the view changes, so a condition picked during the
    // wait isn't overwritten by an older view.
    const timer = setTimeout(() => onView({ ...view, q: text }), TYPED_AFTER)
    return () => clearTimeout(timer)
  }, [text, view, onView])

  return (
    <div className="relative w-56 min-w-0 max-sm:w-auto max-sm:grow">
      <Search
        aria-hidden="true"
        className="pointer-events-none absolute top-1/2 left-2.5 size-3.5 -translate-y-1/2 text-faint"
      />
      <SearchInput
        ref={ref}
        aria-label="Filter by title"
        placeholder="Filter by title"
        value={text}
        onChange={text => setTyped({ text, of: view.q })}
        onKeyDown={event => {
          if (event.key !== 'Escape') return
          // Escape empties the box; the view follows after the same delay as for typing.
          setTyped({ text: '', of: view.q })
          event.currentTarget.blur()
        }}
        className="pl-8"
      />
      {!text && (
        <span className="pointer-events-none absolute top-1/2 right-1.5 -translate-y-1/2 max-md:hidden">
          <Kbd>/</Kbd>
        </span>
      )}
    </div>
  )
}
