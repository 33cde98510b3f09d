/*
 * Draws the navigation between document views and shelves, once as a column and once as a row of
 * chips. Both read the current filter from the hub, change it through its show function and take
 * their list of views from offeredViews. In the column, views, shelves and modules end up as the
 * same ViewRow, with ShelfRows grouping the shelves and modules under a heading. Counts come from
 * boot, so they are only as fresh as the boot passed in.
 */
import type { ReactNode } from 'react'
import type { DocumentShelf, DocumentsBoot, DocumentView } from '../../../model/documents/hub'
import { FilterChip } from '../../ui/form/filter-chip'
import { HScroll } from '../../ui/hscroll'
import { mergeClasses } from '../../ui/merge-classes'
import type { Hub } from './use-hub'
import { offeredViews, VIEWS } from './views'

interface HubViewsProps {
  hub: Hub
  boot: DocumentsBoot
  /** somebody goes to another view */
  onLeave(): void
}

/** Everything there is to go through, beside the list. */
export function HubViews({ hub, boot, onLeave }: HubViewsProps) {
  const { filter, show } = hub
  const { view, shelf, module, person } = filter
  // A view row is current only while no shelf, module or person narrows the list. With a shelf
  // chosen, view is all, yet the shelf's row is marked and the one for all is not.
  const isWholeView = !shelf && !module && !person
  // The shelf keyed other drops out at a count of zero. Other shelves stay in the list even when
  // empty; their row then shows no number.
  const shelves = boot.shelves.filter(({ key, count }) => key !== 'other' || count)
  return (
    <nav data-tour="docs-views" aria-label="Documents" className="sticky top-6 grid gap-6 self-start">
      <ul className="grid gap-0.5">
        {offeredViews(view, boot).map(key => {
          const { label, icon: Icon } = VIEWS[key]
          // Colour appears only while something is counted: 3 under review gives the violet class
          // for icon and number, 0 gives undefined and the muted look.
          const urgent = boot.counts[key] > 0 ? URGENT[key] : undefined
          return (
            <ViewRow
              key={key}
              current={view === key && isWholeView}
              count={key === 'all' ? 0 : boot.counts[key]}
              className={urgent}
              onClick={() => {
                // The view goes in without a shelf, module or person. Only these rows call onLeave
                // afterwards; choosing a shelf or module calls show alone.
                show({ view: key })
                onLeave()
              }}
            >
              <Icon className={mergeClasses('size-4 shrink-0 text-muted', urgent)} aria-hidden="true" />
              {label}
            </ViewRow>
          )
        })}
      </ul>
      <ShelfRows
        title="Shelves"
        shelves={shelves}
        chosen={shelf}
        onChoose={key => show({ view: 'all', shelf: key })}
      />
      {boot.modules.length > 0 && (
        <ShelfRows
          title="From other sections"
          shelves={boot.modules}
          chosen={module}
          onChoose={key => show({ view: 'all', module: key })}
        />
      )}
    </nav>
  )
}

/**
 * A view without an entry here gets no colour. The constant stands below HubViews but is read only
 * during rendering, when the module has finished loading.
 */
const URGENT: Partial<Record<DocumentView, string>> = { review: 'text-violet-ink', expiring: 'text-bad' }

interface ShelfRowsProps {
  title: string
  shelves: DocumentShelf[]
  chosen: string | undefined
  onChoose(key: string): void
}

function ShelfRows({ title, shelves, chosen, onChoose }: ShelfRowsProps) {
  return (
    <section>
      <h2 className="mb-1 px-2.5 font-medium text-muted text-xs">{title}</h2>
      <ul className="grid gap-0.5">
        {shelves.map(({ key, label, count }) => (
          <ViewRow key={key} current={key === chosen} count={count} onClick={() => onChoose(key)}>
            {label}
          </ViewRow>
        ))}
      </ul>
    </section>
  )
}

interface ViewRowProps {
  current: boolean
  count: number
  /** of a count that asks for something */
  className?: string | undefined
  onClick(): void
  children: ReactNode
}

/**
 * A count of 0 draws no number, which is how a caller hides it. The className goes on the number
 * only, not on the button or its text.
 */
function ViewRow({ current, count, className, onClick, children }: ViewRowProps) {
  return (
    <li>
      <button
        type="button"
        aria-current={current ? 'page' : undefined}
        onClick={onClick}
        className="no-hit flex h-8 w-full items-center gap-2.5 rounded-md px-2.5 text-left text-sm transition-colors hover:bg-hover aria-[current]:bg-surface aria-[current]:font-medium"
      >
        {children}
        {count > 0 && (
          <span
            className={mergeClasses(
              'num ml-auto text-muted text-xs',
              className && ['font-semibold', className],
            )}
          >
            {count}
          </span>
        )}
      </button>
    </li>
  )
}

/** The same where there is no room beside the list. */
export function HubViewChips({ hub, boot }: Pick<HubViewsProps, 'hub' | 'boot'>) {
  const { filter, show } = hub
  return (
    <HScroll data-tour="docs-views" className="-mx-4 mb-4 flex gap-2 px-4">
      {offeredViews(filter.view, boot).map(key => {
        // The view all is given 0 so that no number follows its label; any other view with a count
        // of 3 reads as its label, a space and 3.
        const count = key === 'all' ? 0 : boot.counts[key]
        return (
          <FilterChip key={key} on={filter.view === key} onClick={() => show({ view: key })}>
            {VIEWS[key].label}
            {count > 0 && ` ${count}`}
          </FilterChip>
        )
      })}
    </HScroll>
  )
}
