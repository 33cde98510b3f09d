/*
 * Draws tasks as rows of a bordered list, each with its title, its due wording, whose it is and a
 * way to act on it. The list hands its shared settings to its rows; a row takes the compliance
 * data from useCompliance, works out the status as of `boot.today` and picks dot, ink and words by
 * that status. Passing `onPick` turns rows from opening a task into selecting it, and the done
 * button then goes away. The selection itself is kept by the caller, who gives the picked ids and
 * is told the id that was pressed.
 */
import { Check } from 'lucide-react'
import { hasProof } from '../../../model/compliance/boot'
import {
  type ComplianceTask,
  daysUntil,
  isTaskOpen,
  TASK_STATUS,
  taskStatus,
} from '../../../model/compliance/task'
import { dueWords } from '../../../model/dates'
import { dueDateText } from '../../../model/due-date-text'
import { plural } from '../../../model/words'
import { Checkbox } from '../../ui/checkbox'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { passFocusOn } from '../../ui/pass-focus-on'
import { useCompliance } from '../data/use-compliance'
import { useToggleDone } from '../data/use-task-update'
import { STATUS_LOOKS } from './status-look'

interface TaskRowProps {
  task: ComplianceTask
  /** beside something else, where there is little room */
  compact?: boolean
  /** ticked by pressing it, in place of opening the task */
  picked?: boolean | undefined
  /**
   * Its presence alone switches a row to selecting. `picked` without it only tints the row.
   */
  onPick?: ((id: string) => void) | undefined
  tour?: string | undefined
}

/**
 * Title and due wording form one button, which picks or opens. The checkbox and the done button
 * stand beside it and not inside, since a button may not hold another control. The dot is hidden
 * from screen readers, so the status is read out after the title instead. In a compact row the due
 * wording stands before the owner at every width; otherwise it does so on small screens only and
 * moves to the right on wider ones.
 */
export function TaskRow({ task, compact = false, picked = false, onPick, tour }: TaskRowProps) {
  const { boot, nameOf, openTask } = useCompliance()
  const status = taskStatus(task, boot.today)
  const { dot, ink } = STATUS_LOOKS[status]
  const label = TASK_STATUS[status].t
  const when = whenText(task, boot.today)
  // A backlog task takes the ink only once its day has passed: at -1 it is urgent, at 0 it stays
  // muted. A late one is urgent whatever the count.
  const isUrgent = status === 'late' || (status === 'backlog' && daysUntil(task.due, boot.today) < 0)
  return (
    <li
      ref={passFocusOn}
      data-tour={tour}
      className={mergeClasses(
        'flex items-center gap-3 px-4 transition-colors hover:bg-hover',
        picked && 'bg-violet-soft hover:bg-violet-soft',
      )}
    >
      {onPick ? (
        <Checkbox checked={picked} onCheckedChange={() => onPick(task.id)} aria-label={`Select ${task.t}`} />
      ) : (
        <span
          title={label}
          aria-hidden="true"
          className={mergeClasses('size-2 shrink-0 rounded-full', dot)}
        />
      )}
      <button
        type="button"
        onClick={() => (onPick ? onPick(task.id) : openTask(task.id))}
        className="no-hit flex min-w-0 grow items-center gap-4 py-3 text-left"
      >
        <span className="min-w-0 grow">
          <span
            className={mergeClasses(
              'font-medium text-sm',
              compact ? 'line-clamp-2' : 'line-clamp-2 sm:line-clamp-1',
            )}
          >
            <OutsideText>{task.t}</OutsideText>
            <span className="sr-only">, {label}</span>
          </span>
          <span className="mt-0.5 block text-compact text-muted">
            <span className={mergeClasses(!compact && 'sm:hidden', isUrgent && ink)}>{when} · </span>
            <Belongs task={task} name={nameOf(task.owner)} />
          </span>
        </span>
        {!compact && (
          <span className={mergeClasses('shrink-0 text-compact text-muted max-sm:hidden', isUrgent && ink)}>
            {when}
          </span>
        )}
      </button>
      {!onPick && <DoneButton task={task} />}
    </li>
  )
}

/** Whose it is, its area, and what else is worth a word. */
function Belongs({ task, name }: { task: ComplianceTask; name: string }) {
  const { boot } = useCompliance()
  const isOpen = isTaskOpen(task)
  // A task may have no obligation behind it, as a one-off has an empty `rid`. The fallback leaves
  // `ns` at 0, and the steps are then left out below.
  const { ns = 0 } = boot.rules.find(({ id }) => id === task.rid) ?? {}
  const requests = boot.reqs.filter(({ task: id, st }) => id === task.id && st === 'Open').length
  // Parts that don't apply are false or empty and get filtered out before joining, so no separator
  // stands beside a gap. An open task without an owner gives an empty part, because the warning
  // says so in red; a closed one gets a dash. With 2 of 5 steps ticked, an open task reads "2/5
  // steps".
  const parts = [
    name || (isOpen ? '' : '—'),
    task.cat,
    task.st === 'In progress' && 'In progress',
    task.st === 'Waiting on someone' && 'Waiting',
    isOpen && ns > 0 && `${task.sd.length}/${ns} steps`,
    requests > 0 && `${plural(requests, 'request')} open`,
  ]
  // The two warnings exclude each other: an owner matters while the task is open, proof once it is
  // closed.
  const warning = isOpen ? !task.owner && 'No owner' : !hasProof(boot, task) && 'No proof'
  return (
    <>
      {parts.filter(Boolean).join(' · ')}
      {warning && (
        <>
          {' · '}
          <span className="text-bad">{warning}</span>
        </>
      )}
    </>
  )
}

function DoneButton({ task }: { task: ComplianceTask }) {
  const toggle = useToggleDone(task)
  // Without a toggle, an empty box of the button's size keeps the rows aligned.
  if (!toggle) return <span className="size-6 shrink-0" />
  const isDone = task.st === 'Done'
  return (
    <button
      type="button"
      aria-label={`${isDone ? 'Reopen' : 'Mark done'}: ${task.t}`}
      onClick={toggle}
      className={mergeClasses(
        'hit grid size-6 shrink-0 place-items-center rounded-full border transition-colors',
        isDone
          ? 'border-transparent bg-good-fill text-white'
          : 'border-line-strong text-transparent hover:border-good hover:text-good',
      )}
    >
      <Check className="size-3.5" strokeWidth={3} aria-hidden="true" />
    </button>
  )
}

/**
 * Puts the due day into words, with the finished states answered first because the deadline no
 * longer counts for them. A done task without a `doneOn` falls back to its due date. With the day
 * three days past, a backlog task reads "Was due" and the date, while a late one gets
 * `dueWords(-3)`.
 */
function whenText(task: ComplianceTask, today: string) {
  const status = taskStatus(task, today)
  if (status === 'done') return `Done ${dueDateText(task.doneOn || task.due, today)}`
  if (status === 'na') return 'Not needed'
  const days = daysUntil(task.due, today)
  // Must come before the return below, so that a missing date is never worded as a number of days.
  if (!task.due) return 'No due date'
  return status === 'backlog' && days < 0 ? `Was due ${dueDateText(task.due, today)}` : dueWords(days)
}

/**
 * Only the settings that are the same for the whole list are taken from the row. `picked` differs:
 * a set of ids here, a yes or no there.
 */
interface TaskListProps extends Pick<TaskRowProps, 'compact' | 'onPick' | 'tour'> {
  tasks: ComplianceTask[]
  picked?: ReadonlySet<string>
}

export function TaskList({ tasks, picked, tour, ...row }: TaskListProps) {
  // No tasks means no empty bordered box. A caller who wants words in its place has to show them.
  if (!tasks.length) return null
  // The tour mark goes to the first row alone, as `place` is 0 only there, so a tour finds a
  // single target in the list.
  return (
    <ul className="divide-y divide-line overflow-clip rounded-lg border border-line bg-card">
      {tasks.map((task, place) => (
        <TaskRow
          key={task.id}
          task={task}
          picked={picked?.has(task.id)}
          tour={place ? undefined : tour}
          {...row}
        />
      ))}
    </ul>
  )
}
