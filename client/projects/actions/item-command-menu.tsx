/*
 * Draws a command menu for a set of picked items, either as a searchable list of what can be done
 * or as the picker for one property. The list sets no property itself: a property row calls
 * onKind, and the matching picker is drawn once the kind prop has changed. Both views turn ids
 * into items through actions.itemsOf on each render, so what they mark follows the current items.
 * Changes go out through actions, after onClose has been called, except for labels, where the
 * picker doesn't call onClose.
 */
import {
  Archive,
  CalendarDays,
  CircleDashed,
  Copy,
  FolderInput,
  Link2,
  PanelRight,
  Signal,
  SquareArrowOutUpRight,
  Tag,
  Trash2,
  UserRound,
} from 'lucide-react'
import { type ReactNode, useState } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { WorkItem } from '../../../model/projects/work'
import { CommandSeparator } from '../../ui/command'
import { useProjects } from '../data/use-projects'
import { modKeyLabel } from '../items/mod-key'
import { copyText } from '../lib/copy-text'
import { itemLink } from '../lib/item-link'
import { canDeleteItem } from '../lib/rights'
import { AssigneeMenu } from '../pickers/assignee-picker'
import { DueDateMenu } from '../pickers/due-date-picker'
import { LabelsMenu } from '../pickers/labels-picker'
import { matching } from '../pickers/matching'
import { PickMenu, PickRow } from '../pickers/pick-menu'
import { PriorityMenu } from '../pickers/priority-picker'
import { ProjectMenu } from '../pickers/project-picker'
import { StatusMenu } from '../pickers/status-picker'
import type { ItemActions } from './use-item-actions'

/**
 * A kind added here needs a case in PropertyMenu, whose switch has no default and would draw
 * nothing, and an entry in CommandList if it should be reachable from there.
 */
export type MenuKind = 'menu' | 'status' | 'assignee' | 'priority' | 'labels' | 'due' | 'project'

interface ItemCommandMenuProps {
  boot: ProjectsBoot
  /** what it's open for: everything that can be done, or one property */
  kind: MenuKind
  ids: string[]
  actions: ItemActions
  onKind(kind: MenuKind): void
  onClose(): void
  onOpen(item: WorkItem): void
  onPeek(item: WorkItem): void
}

/**
 * The kind is passed a second time because the check narrows only props.kind, not the whole props
 * object; the spread alone would still carry 'menu' in its type and not fit PropertyMenu.
 */
export const ItemCommandMenu = (props: ItemCommandMenuProps) =>
  props.kind === 'menu' ? <CommandList {...props} /> : <PropertyMenu {...props} kind={props.kind} />

/** One property of the items; what they don't share isn't marked. */
function PropertyMenu({
  boot,
  kind,
  ids,
  actions,
  onClose,
}: ItemCommandMenuProps & { kind: Exclude<MenuKind, 'menu'> }) {
  const { issues } = useProjects()
  const items = actions.itemsOf(ids)
  // Only a lone item lends the pickers its value. With several items, or none found, they get
  // undefined and mark nothing.
  const single = items.length === 1 ? items[0] : undefined
  // Wraps an action so that the menu closes before the change starts, without waiting for the
  // answer. Value is taken from the action passed in, so a picker and its action must agree on the
  // type. The comma in <Value,> keeps TSX from reading it as a tag.
  const then =
    <Value,>(act: (ids: string[], value: Value) => unknown) =>
    (value: Value) => {
      onClose()
      void act(ids, value)
    }
  switch (kind) {
    case 'status':
      return (
        <StatusMenu states={actions.statesFor(ids)} value={single?.stateId} onPick={then(actions.status)} />
      )
    case 'priority':
      return <PriorityMenu value={single?.priority} onPick={then(actions.priority)} />
    case 'assignee':
      return (
        <AssigneeMenu
          boot={boot}
          issues={issues}
          due={single?.due}
          value={single?.assigneeId}
          onPick={then(actions.assignee)}
        />
      )
    case 'due':
      return <DueDateMenu today={boot.today} value={single?.due} onPick={then(actions.due)} />
    case 'project':
      return <ProjectMenu boot={boot} value={single?.projectId} onPick={then(actions.project)} />
    // Not wrapped in then, so several labels can be ticked in one go. The common labels go along
    // as the state before the pick: if the items share a and the picker returns a and b, only b is
    // added to each, and labels that just some of them have stay as they are.
    case 'labels': {
      const common = actions.labelsValue(ids)
      // A team is passed on only when all the items found belong to the same one.
      const teams = new Set(items.map(({ teamId }) => teamId))
      return (
        <LabelsMenu
          boot={boot}
          teamId={teams.size === 1 ? [...teams][0] : ''}
          value={common}
          onPick={labels => actions.labels(ids, common, labels)}
        />
      )
    }
  }
}

/**
 * One row of the list. Its name is shown, searched, and used as the row's key and id, so no two
 * entries may share a name.
 */
interface Entry {
  name: string
  icon: ReactNode
  /**
   * Only text for the side of the row. This component binds no keys, so changing a hint changes no
   * shortcut.
   */
  hint?: string
  bad?: boolean
  run(): void
}

function CommandList({ boot, ids, actions, onKind, onClose, onOpen, onPeek }: ItemCommandMenuProps) {
  const [text, setText] = useState('')
  const items = actions.itemsOf(ids)
  const single = items.length === 1 ? items[0] : undefined
  // For entries that end the menu's work. The property entries go without it, since they need the
  // menu to stay open while onKind switches it to a picker.
  const closing = (run: () => void) => () => {
    onClose()
    run()
  }
  const { staff } = boot.me
  // Status is offered to everyone; the other properties only when boot.me.staff is set.
  const changes: Entry[] = [
    { name: 'Status', icon: <CircleDashed />, hint: 'S', run: () => onKind('status') },
    ...(staff
      ? [
          { name: 'Assignee', icon: <UserRound />, hint: 'A', run: () => onKind('assignee') },
          { name: 'Priority', icon: <Signal />, hint: 'P', run: () => onKind('priority') },
          { name: 'Labels', icon: <Tag />, hint: 'L', run: () => onKind('labels') },
          { name: 'Due date', icon: <CalendarDays />, hint: 'D', run: () => onKind('due') },
          { name: 'Move to project', icon: <FolderInput />, hint: 'M', run: () => onKind('project') },
        ]
      : []),
  ]
  // These need exactly one item, as they open it or copy its own key or link. With several picked
  // the group is empty and falls away below.
  const ofThis: Entry[] = single
    ? [
        {
          name: 'Open',
          icon: <SquareArrowOutUpRight />,
          hint: 'Enter',
          run: closing(() => onOpen(single)),
        },
        { name: 'Peek', icon: <PanelRight />, hint: 'Space', run: closing(() => onPeek(single)) },
        {
          name: `Copy ${single.key}`,
          icon: <Copy />,
          hint: modKeyLabel('.'),
          run: closing(() => void copyText(single.key, `${single.key} copied.`)),
        },
        {
          name: 'Copy link',
          icon: <Link2 />,
          run: closing(() => void copyText(itemLink(single), 'Link copied.')),
        },
      ]
    : []
  // Archiving takes all the picked ids at once, while deleting is offered for a single item only,
  // and then only if canDeleteItem agrees.
  const away: Entry[] = [
    ...(staff
      ? [
          {
            name: 'Archive',
            icon: <Archive />,
            hint: modKeyLabel('⌫'),
            run: closing(() => void actions.archive(ids)),
          },
        ]
      : []),
    ...(staff && single && canDeleteItem(boot, single)
      ? [{ name: 'Delete…', icon: <Trash2 />, bad: true, run: closing(() => actions.remove(single)) }]
      : []),
  ]
  // Groups left empty by the typed text are dropped before drawing. If only the second group has
  // matches it comes first, at place 0, and so gets no separator above it.
  const groups = [changes, ofThis, away]
    .map(entries => matching(entries, text, ({ name }) => name))
    .filter(entries => entries.length)
  return (
    <PickMenu
      placeholder={single ? `${single.key}: do what?` : `${ids.length} picked: do what?`}
      empty="Nothing by that name."
      text={text}
      onText={setText}
      tall
    >
      {groups.map((entries, place) => (
        <div key={entries[0]?.name}>
          {place > 0 && <CommandSeparator alwaysRender className="my-1" />}
          {entries.map(({ name, icon, hint, bad, run }) => (
            <PickRow key={name} id={name} icon={icon} aside={hint} onPick={run}>
              <span className={bad ? 'text-bad' : undefined}>{name}</span>
            </PickRow>
          ))}
        </div>
      ))}
    </PickMenu>
  )
}
