/*
 * Shows the status, priority and assignee of an item as small marks that open a picker. A pick
 * goes to patch from useProjects with the item's id and the one field that changes, and nothing
 * here waits for the answer. Cards and rows share these marks, and what they show comes from the
 * item they are given.
 */
import type { ReactNode } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { WorkItem } from '../../../model/projects/work'
import { findById } from '../../core/find-by-id'
import { useProjects } from '../data/use-projects'
import { PersonAvatar } from '../glyphs/person-avatar'
import { PickerPopover } from '../glyphs/picker-popover'
import { PriorityIcon } from '../glyphs/priority-icon'
import { StatusIcon } from '../glyphs/status-icon'
import { categoryOf } from '../lib/item-state'
import { AssigneeMenu } from '../pickers/assignee-picker'
import { PriorityPicker } from '../pickers/priority-picker'
import { StatusPicker } from '../pickers/status-picker'
import { isTemporary } from './item-handlers'

/**
 * Without a size each mark takes its own, 15 for the icons and 22 for the avatar, as rows have
 * them; cards ask for smaller ones.
 */
interface PropertyProps {
  item: WorkItem
  boot: ProjectsBoot
  size?: number
}

/** Each is changed where it stands, at once; the list keeps its place. */
export function ItemStatus({ item, boot, size = 15 }: PropertyProps) {
  // Everybody may change the status, unlike the other two, which need staff. The states are those
  // of the item's own team; where boot doesn't have that team, the picker gets an empty list.
  const { patch } = useProjects()
  return (
    <StatusPicker
      trigger={<Hit>{<StatusIcon cat={categoryOf(boot, item)} size={size} />}</Hit>}
      states={findById(boot.teams, item.teamId)?.states ?? []}
      value={item.stateId}
      disabled={isTemporary(item)}
      onPick={({ id }) => void patch([item.id], { stateId: id })}
    />
  )
}

/**
 * Disabled for people who aren't staff, and for everybody while the item is temporary, since patch
 * goes by its id.
 */
export function ItemPriority({ item, boot, size = 15 }: PropertyProps) {
  const { patch } = useProjects()
  return (
    <PriorityPicker
      trigger={<Hit>{<PriorityIcon priority={item.priority} size={size} />}</Hit>}
      value={item.priority}
      disabled={!boot.me.staff || isTemporary(item)}
      onPick={priority => void patch([item.id], { priority })}
    />
  )
}

export function ItemAssignee({ item, boot, size = 22 }: PropertyProps) {
  // There may be no such person in boot, so the avatar gets the name from the item as well.
  const person = findById(boot.people, item.assigneeId)
  return (
    <PickerPopover
      label="Assignee"
      width={300}
      align="end"
      disabled={!boot.me.staff || isTemporary(item)}
      trigger={<PersonAvatar person={person} name={item.assigneeName} size={size} />}
    >
      {close => <ItemAssigneeMenu item={item} boot={boot} onDone={close} />}
    </PickerPopover>
  )
}

/** Reads the whole list only once it's open, to say how much everybody has. */
function ItemAssigneeMenu({ item, boot, onDone }: PropertyProps & { onDone(): void }) {
  // Read here and not in ItemAssignee, which is drawn for each row and card while its menu is
  // still closed.
  const { patch, issues } = useProjects()
  return (
    <AssigneeMenu
      boot={boot}
      issues={issues}
      due={item.due}
      value={item.assigneeId}
      onPick={assigneeId => {
        // Closes before the change is sent, so the menu doesn't stay open until the service
        // answers.
        onDone()
        void patch([item.id], { assigneeId })
      }}
    />
  )
}

/** A small mark that is easy to hit. */
const Hit = ({ children }: { children: ReactNode }) => (
  <span className="grid size-6 place-items-center rounded-sm hover:bg-hover coarse:size-8">{children}</span>
)
