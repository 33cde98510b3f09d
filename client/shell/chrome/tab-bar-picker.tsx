/*
 * Lets a person choose the tabs of the bottom bar in a sheet. TabChoice keeps a draft of page
 * names, each TabRow switches one of them, and nothing is stored until one of the two buttons
 * calls finish. Closing the sheet any other way leaves the saved tabs as they were.
 */
import { Check } from 'lucide-react'
import { useState } from 'react'
import { toggled } from '../../core/toggled'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { Sheet, SheetContent, SheetDescription, SheetFooter, SheetHeader, SheetTitle } from '../../ui/sheet'
import { MOST_TABS, type Tab, useTabs } from './use-tabs'

export function TabBarPicker({ open, onClose }: { open: boolean; onClose(): void }) {
  // The parent owns the open state, so just the wish to close is passed on.
  return (
    <Sheet open={open} onOpenChange={next => !next && onClose()}>
      <SheetContent side="bottom" className="mx-auto max-w-lg">
        <SheetHeader>
          <SheetTitle>Choose your tabs</SheetTitle>
          <SheetDescription>
            Home stays first. Pick up to four more for the bar at the bottom; the rest stay in the menu and in
            search.
          </SheetDescription>
        </SheetHeader>
        <TabChoice onClose={onClose} />
      </SheetContent>
    </Sheet>
  )
}

function TabChoice({ onClose }: { onClose(): void }) {
  const { tabs, enabled, save } = useTabs()
  // Copied from the saved tabs at mount. From then on the draft goes its own way, and a later
  // change to the tabs doesn't overwrite it.
  const [selected, setSelected] = useState(() => tabs.map(({ page }) => page))
  const toggle = (page: string) => setSelected(toggled(selected, page))
  // Called without a choice, it saves undefined, which stands for the usual tabs. Both buttons
  // therefore call it through an arrow function: used directly as a click handler, it would take
  // the click event for the choice.
  const finish = (choice?: string[]) => {
    save(choice)
    onClose()
  }
  return (
    <>
      <div className="-mx-2">
        {enabled.map(tab => (
          <TabRow
            key={tab.page}
            tab={tab}
            checked={selected.includes(tab.page)}
            full={selected.length >= MOST_TABS}
            onToggle={() => toggle(tab.page)}
          />
        ))}
      </div>
      <p className="num text-compact text-muted">{selected.length} of 5 slots used.</p>
      <SheetFooter>
        <Button variant="ghost" onClick={() => finish()}>
          Use the usual tabs
        </Button>
        <Button onClick={() => finish(selected)}>Save</Button>
      </SheetFooter>
    </>
  )
}

interface TabRowProps {
  tab: Tab
  checked: boolean
  /** no other fits on the bar */
  full: boolean
  /**
   * Not reached for a disabled row, which is how Home stays chosen and the limit holds; TabChoice
   * itself checks neither.
   */
  onToggle(): void
}

function TabRow({ tab: { page, label, icon: Icon }, checked, full, onToggle }: TabRowProps) {
  // Home can't be switched at all. Other rows lock when they are unchecked and the bar is full,
  // while checked ones stay usable so that a place can be freed: at a limit of 5 with 5 chosen,
  // one must be unchecked before a sixth page can be picked.
  const isHome = page === 'home'
  return (
    <button
      type="button"
      role="checkbox"
      aria-checked={checked}
      disabled={isHome || (!checked && full)}
      onClick={onToggle}
      className="no-hit flex h-12 w-full items-center gap-3 rounded-md px-2 text-left hover:bg-hover disabled:opacity-50"
    >
      <Icon className="size-5 text-muted" />
      <span className="grow">{label}</span>
      {isHome && <span className="text-muted text-xs">always</span>}
      <span
        className={mergeClasses(
          'grid size-5 place-items-center rounded-full border border-line-strong',
          checked && 'border-violet bg-violet text-on-violet',
        )}
      >
        {checked && <Check className="size-3" strokeWidth={3} />}
      </span>
    </button>
  )
}
