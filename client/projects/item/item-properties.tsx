/*
 * Shows an item's properties and lets them be changed, as labelled rows on its page or as a line
 * of chips where space is short. Both forms take their pickers from useControls, so a property
 * looks and behaves the same in either. A pick isn't kept here: it goes to onChange as a small set
 * of changes, and the new value shows when the item comes back through the props. Rows for
 * project, milestone, repeat and team are for staff only.
 */
import { CalendarDays, FolderKanban, Plane, Repeat2, Tag } from 'lucide-react'
import type { ReactNode } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { ItemChanges, ItemDetail } from '../../../model/projects/item'
import { priorityName, REPEAT_LABELS } from '../../../model/projects/work'
import { plural } from '../../../model/words'
import { findById } from '../../core/find-by-id'
import { NativeSelect } from '../../ui/form/native-select'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { useProjects } from '../data/use-projects'
import { ColorSquare } from '../glyphs/color-square'
import { DueChip } from '../glyphs/due-chip'
import { LabelChip } from '../glyphs/label-chip'
import { PersonAvatar } from '../glyphs/person-avatar'
import { PriorityIcon } from '../glyphs/priority-icon'
import { StatusIcon } from '../glyphs/status-icon'
import { agoLabel, formatDay } from '../lib/day-words'
import { categoryOf, isOpen, stateOf } from '../lib/item-state'
import { leaveOn } from '../lib/leave-on'
import { workTeams } from '../lib/work-teams'
import { AssigneePicker } from '../pickers/assignee-picker'
import { DueDatePicker } from '../pickers/due-date-picker'
import { LabelsPicker } from '../pickers/labels-picker'
import { PriorityPicker } from '../pickers/priority-picker'
import { ProjectPicker } from '../pickers/project-picker'
import { RepeatPicker } from '../pickers/repeat-picker'
import { StatusPicker } from '../pickers/status-picker'

interface ItemPropertiesProps {
  boot: ProjectsBoot
  item: ItemDetail
  /**
   * Gets only the fields that change, such as a priority alone, and not the whole item.
   */
  onChange(changes: ItemChanges): void
}

/** A row for each property, on the item's own page. */
export function ItemPropertyPanel(props: ItemPropertiesProps) {
  const { boot, item } = props
  const { staff } = boot.me
  const controls = useControls(props)
  // The maker's name is looked up among the people first, then taken from the name stored on the
  // item, and an empty one becomes "someone". How long the work took is added only if the item has
  // both a start and an end, which daysAtWork needs.
  return (
    <dl className="grid grid-cols-[minmax(0,1fr)] gap-0.5 text-sm">
      <Row label="Status">{controls.status}</Row>
      <Row label="Priority">{controls.priority}</Row>
      <Row label="Assignee">{controls.assignee}</Row>
      <LeaveNote {...props} />
      <Row label="Due">{controls.due}</Row>
      <Row label="Labels">{controls.labels}</Row>
      {staff && <Row label="Project">{controls.project}</Row>}
      {staff && <MilestoneRow {...props} />}
      {staff && <Row label="Repeats">{controls.repeat}</Row>}
      {staff && <TeamRow {...props} />}
      <div className="mt-3 grid gap-0.5 border-line border-t pt-3 text-muted text-xs">
        <span>
          Made by {findById(boot.people, item.creatorId)?.name ?? (item.creatorName || 'someone')} ·{' '}
          {agoLabel(item.createdAt)}
        </span>
        {item.startedAt && <span>Started {agoLabel(item.startedAt)}</span>}
        {item.doneAt && (
          <span className="text-good">
            Done {agoLabel(item.doneAt)}
            {item.startedAt && `, ${daysAtWork(item)} after it started`}
          </span>
        )}
      </div>
    </dl>
  )
}

/** The same in a few chips, where there is no room for rows. */
export function ItemPropertyChips(props: ItemPropertiesProps) {
  const { status, priority, assignee, due, labels, project } = useControls(props)
  // The order of the keys is the order of the chips. For readers who aren't staff the spread of
  // false adds nothing, so the project chip is absent, not just disabled.
  const shown = { status, priority, assignee, due, labels, ...(props.boot.me.staff && { project }) }
  return (
    <div className="flex flex-wrap items-center gap-1.5 text-compact">
      {Object.entries(shown).map(([name, control]) => (
        <span key={name} className="inline-flex max-w-full rounded-md border border-line bg-card">
          {control}
        </span>
      ))}
      <LeaveNote {...props} />
    </div>
  )
}

/**
 * Builds a picker for each property, with the current value as its trigger. It calls a hook
 * itself, so it has to be called unconditionally from a component.
 */
function useControls({ boot, item, onChange }: ItemPropertiesProps) {
  const { issues } = useProjects()
  const readOnly = !boot.me.staff
  const state = stateOf(boot, item)
  // The person or project may be missing from the boot data though the item names one; the
  // triggers below then fall back to the stored name or to a general wording.
  const person = findById(boot.people, item.assigneeId)
  const project = findById(boot.projects, item.projectId)
  // An id without a known label turns into an empty list, which flatMap drops. The picker still
  // gets the full labelIds as its value.
  const labels = item.labelIds.flatMap(id => findById(boot.labels, id) ?? [])
  // The status picker isn't disabled for anyone, while the others shown to non-staff are; the
  // repeat picker has no such flag because only the staff rows use it. Picking a project also
  // empties the milestone, as a milestone belongs to one project and the old one wouldn't fit the
  // new. A project id that isn't found reads "Another project", so the item doesn't look as if it
  // had none.
  return {
    status: (
      <StatusPicker
        states={findById(boot.teams, item.teamId)?.states ?? []}
        value={item.stateId}
        onPick={({ id }) => onChange({ stateId: id })}
        trigger={<Value icon={<StatusIcon cat={categoryOf(boot, item)} />}>{state?.name ?? 'To do'}</Value>}
      />
    ),
    priority: (
      <PriorityPicker
        disabled={readOnly}
        value={item.priority}
        onPick={priority => onChange({ priority })}
        trigger={
          <Value icon={<PriorityIcon priority={item.priority} />}>{priorityName(item.priority)}</Value>
        }
      />
    ),
    assignee: (
      <AssigneePicker
        disabled={readOnly}
        boot={boot}
        issues={issues}
        due={item.due}
        value={item.assigneeId}
        onPick={assigneeId => onChange({ assigneeId })}
        trigger={
          <Value icon={<PersonAvatar person={person} name={item.assigneeName} size={18} />}>
            {person?.name || item.assigneeName || 'No one'}
          </Value>
        }
      />
    ),
    due: (
      <DueDatePicker
        disabled={readOnly}
        today={boot.today}
        value={item.due}
        onPick={due => onChange({ due })}
        trigger={
          item.due ? (
            <Value>
              <DueChip due={item.due} today={boot.today} finished={!isOpen(boot, item)} />
            </Value>
          ) : (
            <Value icon={<CalendarDays />} muted>
              No date
            </Value>
          )
        }
      />
    ),
    labels: (
      <LabelsPicker
        disabled={readOnly}
        boot={boot}
        teamId={item.teamId}
        value={item.labelIds}
        onPick={labelIds => onChange({ labelIds })}
        trigger={
          labels.length ? (
            <span className="flex flex-wrap gap-1 px-2 py-1">
              {labels.map(label => (
                <LabelChip key={label.id} label={label} small />
              ))}
            </span>
          ) : (
            <Value icon={<Tag />} muted>
              Labels
            </Value>
          )
        }
      />
    ),
    project: (
      <ProjectPicker
        disabled={readOnly}
        boot={boot}
        teamId={item.teamId}
        value={item.projectId}
        onPick={projectId => onChange({ projectId, milestoneId: '' })}
        trigger={
          <Value icon={project ? <ColorSquare color={project.color} /> : <FolderKanban />} muted={!project}>
            {project ? (
              <OutsideText>{project.name}</OutsideText>
            ) : item.projectId ? (
              'Another project'
            ) : (
              'No project'
            )}
          </Value>
        }
      />
    ),
    repeat: (
      <RepeatPicker
        value={item.repeat}
        onPick={repeat => onChange({ repeat })}
        trigger={
          <Value icon={<Repeat2 />} muted={!item.repeat}>
            {item.repeat ? REPEAT_LABELS[item.repeat] : 'No'}
          </Value>
        }
      />
    ),
  }
}

/**
 * The label has a fixed width so that the values line up; min-w-0 lets a long value shrink and be
 * cut off instead of widening the row.
 */
const Row = ({ label, children }: { label: string; children: ReactNode }) => (
  <div className="flex min-h-8 items-center gap-2">
    <dt className="w-20 shrink-0 text-muted text-xs">{label}</dt>
    <dd className="min-w-0 grow">{children}</dd>
  </div>
)

/**
 * What a picker shows while it is closed. Muted marks a value that isn't set, such as "No date".
 */
const Value = ({
  icon,
  muted = false,
  children,
}: {
  icon?: ReactNode
  muted?: boolean
  children: ReactNode
}) => (
  <span
    className={mergeClasses(
      'flex min-h-8 min-w-0 items-center gap-1.5 rounded-md px-2 hover:bg-hover [&_svg]:size-3.5 [&_svg]:shrink-0',
      muted && 'text-muted',
    )}
  >
    {icon}
    <span className="truncate">{children}</span>
  </span>
)

function MilestoneRow({ boot, item, onChange }: ItemPropertiesProps) {
  const own = findById(boot.milestones, item.milestoneId)
  // Without a known project there are no milestones to offer. A milestone that is known all the
  // same is shown as plain text, and an unknown one gives no row.
  if (!findById(boot.projects, item.projectId))
    return own ? (
      <Row label="Milestone">
        <OutsideText>{own.name}</OutsideText>
      </Row>
    ) : null
  // Only milestones of the item's own project can be picked. "None" sends an empty id, the same
  // value that a change of project sets.
  return (
    <Row label="Milestone">
      <NativeSelect
        aria-label="Milestone"
        value={item.milestoneId}
        onChange={milestoneId => onChange({ milestoneId })}
        className="h-8 border-transparent bg-transparent pl-2 hover:bg-hover"
      >
        <option value="">None</option>
        {boot.milestones
          .filter(({ projectId }) => projectId === item.projectId)
          .map(({ id, name }) => (
            <option key={id} value={id} data-vexo-outside="">
              {name}
            </option>
          ))}
      </NativeSelect>
    </Row>
  )
}

function TeamRow({ boot, item, onChange }: ItemPropertiesProps) {
  // A select can only show a value it has an option for. An item in a limited team therefore gets
  // that team as a disabled option: it reads as the current team but can't be picked again.
  const team = findById(boot.teams, item.teamId)
  return (
    <Row label="Team">
      <NativeSelect
        aria-label="Team"
        value={item.teamId}
        onChange={teamId => onChange({ teamId })}
        className="h-8 border-transparent bg-transparent pl-2 hover:bg-hover"
      >
        {team?.limited && (
          <option value={team.id} disabled>
            {team.key} · {team.name}
          </option>
        )}
        {workTeams(boot).map(({ id, key, name }) => (
          <option key={id} value={id}>
            {key} · {name}
          </option>
        ))}
      </NativeSelect>
    </Row>
  )
}

/** Whoever has it may be away before it's due. */
function LeaveNote({ boot, item }: ItemPropertiesProps) {
  const person = findById(boot.people, item.assigneeId)
  // The days looked at run from today to the due date, or cover today alone if the item is overdue
  // or has no date. With today the 10th and the item due on the 14th, leave is looked for from the
  // 10th to the 14th; due on the 7th, only on the 10th.
  const last = item.due > boot.today ? item.due : boot.today
  // An assignee who isn't among the people has no leave to look up, so there is no note.
  const leave = person && leaveOn(person, boot.today, last)
  if (!leave) return null
  return (
    <span className="flex items-center gap-1.5 px-2 py-1 text-warn text-xs">
      <Plane className="size-3.5 shrink-0" aria-hidden="true" />
      On leave {formatDay(leave.from)} to {formatDay(leave.to)}
    </span>
  )
}

/**
 * Milliseconds are divided by those of a day, rounded, and raised to at least 1. Five hours round
 * to 0 and count as 1 day; 36 hours are 1.5 and count as 2. Both times must be set, or the result
 * isn't a number.
 */
const daysAtWork = ({ startedAt, doneAt }: ItemDetail) =>
  plural(Math.max(1, Math.round((Date.parse(doneAt) - Date.parse(startedAt)) / 86_400_000)), 'day')
