/*
 * Draws the mark that goes with a group, chosen by the kind of its head. A person is looked up in
 * boot, while category, priority and colour come with the head itself.
 */
import { CalendarDays } from 'lucide-react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import { findById } from '../../core/find-by-id'
import { ColorSquare } from '../glyphs/color-square'
import { PersonAvatar } from '../glyphs/person-avatar'
import { PriorityIcon } from '../glyphs/priority-icon'
import { StatusIcon } from '../glyphs/status-icon'
import type { GroupHead } from '../lib/group-items'

export function GroupIcon({ boot, group }: { boot: ProjectsBoot; group: GroupHead }) {
  switch (group.kind) {
    case 'status':
      return <StatusIcon cat={group.cat} size={14} />
    // The group of nobody has an empty assignee, so the avatar gets an empty name and not the
    // group's title.
    case 'assignee':
      return (
        <PersonAvatar
          person={findById(boot.people, group.assignee)}
          name={group.assignee && group.title}
          size={18}
        />
      )
    case 'priority':
      return <PriorityIcon priority={group.priority} size={14} />
    case 'project':
      return <ColorSquare color={group.color} />
    case 'team':
    case 'label':
      // Teams and labels get a round mark, which sets them apart from projects.
      return <ColorSquare color={group.color} className="size-2.5 rounded-full" />
    case 'due':
      return <CalendarDays className="size-3.5 text-muted" aria-hidden="true" />
    case 'none':
      return null
  }
}
