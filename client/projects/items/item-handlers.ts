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

/** A press on a row or card: it opens, or is picked while Shift is held. */
export function pressItem(event: Press, item: WorkItem, { onSelect, onOpen }: ItemHandlers) {
  if (isTemporary(item)) return
  if (event.shiftKey && onSelect) onSelect(event, item)
  else onOpen?.(event, item)
}
