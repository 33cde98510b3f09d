/*
 * Draws a group's heading as a button that folds or unfolds its people. It keeps no state: the
 * click only reports the group's number, and the arrow turns once the caller passes an item with
 * the new open value.
 */
import { ChevronRight } from 'lucide-react'
import { mergeClasses } from '../../../ui/merge-classes'
import type { GridItem } from './grid-items'
import { GROUP_HEIGHT } from './grid-layout'

interface GroupLineProps {
  item: Extract<GridItem, { kind: 'g' }>
  /** pixels from the top at which it stays while its people scroll by */
  stickyAt?: number
  onToggle(group: number): void
}

export function GroupLine({ item, stickyAt, onToggle }: GroupLineProps) {
  const { group, label, rows, open } = item
  // The inner part sticks to the left at its own width, so the label stays in sight while the days
  // scroll sideways.
  return (
    <div
      role="row"
      className={mergeClasses('border-line border-b bg-surface', stickyAt !== undefined && 'sticky z-10')}
      style={{ top: stickyAt }}
    >
      <div role="rowheader" className="sticky left-0 w-fit">
        <button
          type="button"
          aria-expanded={open}
          onClick={() => onToggle(group)}
          className="no-hit flex items-center gap-2 px-4 font-medium text-sm"
          style={{ height: GROUP_HEIGHT }}
        >
          <ChevronRight
            className={mergeClasses('size-4 text-muted transition-transform', open && 'rotate-90')}
            aria-hidden="true"
          />
          {label} <span className="num font-normal text-muted">{rows.length}</span>
        </button>
      </div>
    </div>
  )
}
