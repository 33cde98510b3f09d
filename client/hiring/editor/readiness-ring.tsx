/*
 * Shows how many of a job's publishing checks are met and leads to what is missing. The count
 * opens a popover with the list; an unmet check has a Fix button that asks the caller to open the
 * right tab, then scrolls to the field and focuses it after a short wait. The list is exported so
 * it can also stand without the popover.
 */
import { Check, TriangleAlert } from 'lucide-react'
import type { ReadinessItem } from '../../../model/hiring/readiness'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { ChecksPopover } from '../../ui/workplace/checks-popover'
import type { EditorTab } from './editor-tabs'

interface ReadinessProps {
  items: ReadinessItem[]
  /**
   * Expected to switch the editor to this tab; finding the field on it is done here.
   */
  onFix(tab: EditorTab): void
}

/** How much of what a job needs is there, and what is missing. */
export function ReadinessRing({ items, onFix }: ReadinessProps) {
  // Both the count and the title follow from this. 3 of 5 shows "3/5" and "Before you publish"; an
  // empty list counts as ready.
  const held = items.filter(({ ok }) => ok).length
  const isReady = held === items.length
  return (
    <ChecksPopover
      data-tour="hj-ready"
      aria-label={`${held}/${items.length} ready to publish`}
      checks={items}
      count={
        <span className="num max-md:hidden">
          {held}/{items.length}
        </span>
      }
      title={isReady ? 'Ready to publish' : 'Before you publish'}
    >
      {close => (
        <ReadinessList
          items={items}
          onFix={tab => {
            // The popover goes first, so it no longer lies over the tab when the field is focused.
            close()
            onFix(tab)
          }}
        />
      )}
    </ChecksPopover>
  )
}

/**
 * Met checks stay in the list, muted, and lose their Fix button.
 */
export const ReadinessList = ({ items, onFix }: ReadinessProps) => (
  <ul className="grid gap-1 text-sm">
    {items.map(({ id, label, ok, tab }) => (
      <li key={id} className="flex min-h-8 items-center gap-2">
        {ok ? (
          <Check aria-hidden="true" className="size-4 shrink-0 text-good" />
        ) : (
          <TriangleAlert aria-hidden="true" className="size-4 shrink-0 text-warn" />
        )}
        <span className={mergeClasses('grow', ok && 'text-muted')}>{label}</span>
        {!ok && (
          <Button
            variant="ghost"
            size="sm"
            aria-label={`Fix: ${label}`}
            onClick={() => {
              // The field may not exist until the tab has been drawn, so looking for it is put off
              // by a timer. The check's id travels as the timer's extra argument.
              onFix(tab as EditorTab)
              setTimeout(showField, SHOWN_AFTER, id)
            }}
          >
            Fix
          </Button>
        )}
      </li>
    ))}
  </ul>
)

/** ms until the tab stands there, and what lay over it has gone */
const SHOWN_AFTER = 250
/**
 * From a check's id to the data-tour mark of its field. Renaming either side breaks the jump
 * without an error; a check not listed here still opens its tab.
 */
const FIELDS: Record<string, string> = { title: 'hd-title', manager: 'hd-people', about: 'hd-about' }

/** On a long tab, the field itself comes into view. */
function showField(id: string) {
  // An id without an entry matches no element, and the optional calls below then do nothing.
  const field = document.querySelector(`[data-tour="${FIELDS[id]}"]`)
  field?.scrollIntoView({ block: 'center', behavior: 'smooth' })
  // Takes the first match in page order. Buttons with an aria-label are passed over unless they
  // open a popup. Focusing without scrolling leaves the smooth scroll undisturbed.
  field
    ?.querySelector<HTMLElement>(
      'input, select, [contenteditable=true], button[aria-haspopup], button:not([aria-label])',
    )
    ?.focus({ preventScroll: true })
}
