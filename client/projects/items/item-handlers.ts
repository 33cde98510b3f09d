import type { KeyboardEvent, MouseEvent } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { WorkItem } from '../../../model/projects/work'

type Press = MouseEvent | KeyboardEvent

/** What a list does with its rows. The same functions serve all of them, so that a row is drawn anew only when it changed. */
export interface ItemHandlers {
  onSelect?(event: Press, item: WorkItem): void
  onOpen?(event: Press, item: WorkItem): void
  /** in a panel beside the list */
  onPeek?(item: WorkItem): void
  /** the menu of everything that can be done */
  onContext?(event: MouseEvent, item: WorkItem): void
}

export interface ItemProps extends ItemHandlers {
  item: WorkItem
  boot: ProjectsBoot
  selected?: boolean
  /** the list's keys are on it */
  focused?: boolean
}

/** Still on its way to the service. */
export const isTemporary = ({ id }: Pick<WorkItem, 'id'>) => id.startsWith('tmp-')

/** What a row or card hears: a press opens it, or picks it while Shift is held, and the other button opens its menu. */
export function itemEvents(item: WorkItem, { onSelect, onOpen, onContext }: ItemHandlers) {
  const press = (event: Press) => {
    if (event.shiftKey && onSelect) onSelect(event, item)
    else onOpen?.(event, item)
  }
  if (isTemporary(item)) return {}
  return {
    onClick: press,
    onKeyDown(event: KeyboardEvent) {
      if (event.key === 'Enter' && event.target === event.currentTarget) press(event)
    },
    onContextMenu(event: MouseEvent) {
      if (!onContext) return
      event.preventDefault()
      onContext(event, item)
    },
  }
}
