/*
 * Draws one task in a panel over the current page: a head with badges and actions, its dates, its
 * properties and four tabs. TaskSheet looks the task up by id in the shared boot data at each
 * render, so the sheet closes by itself once the task leaves that list. A lingering copy feeds the
 * content during closing, while the live task decides whether the sheet is open and what goes into
 * the address. Content loads the detail once and hands it to whichever tab is showing.
 */
import { Ellipsis } from 'lucide-react'
import { useEffect } from 'react'
import { hasProof } from '../../../model/compliance/boot'
import {
  type ComplianceTask,
  daysUntil,
  isTaskOpen,
  TASK_STATUS,
  taskStatus,
} from '../../../model/compliance/task'
import { dueWords, longDayText } from '../../../model/dates'
import { usePresence } from '../../core/presence'
import { rpc } from '../../core/rpc'
import { AskVexoButton } from '../../ui/ask-vexo-button'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { PanelSheet } from '../../ui/form/panel-sheet'
import { PresenceAvatars } from '../../ui/presence'
import { Tabs } from '../../ui/tabs'
import { undoToast } from '../../ui/undo-toast'
import { useLingering } from '../../ui/use-lingering'
import { complianceStore } from '../data/compliance-store'
import { saved } from '../data/save'
import { TASK_SHEET_TABS, type TaskTab, useCompliance } from '../data/use-compliance'
import { UploadStatusStrip } from '../files/upload-status-strip'
import { STATUS_LOOKS } from '../kit/status-look'
import { TASK_SHEET_TOUR } from '../panel-tours'
import { DetailsTab } from './details-tab'
import { DocumentsTab } from './documents-tab'
import { RoadmapTab } from './roadmap-tab'
import { TaskProperties } from './task-properties'
import { UpdatesTab } from './updates-tab'
import { useTaskDetail } from './use-task-detail'

/**
 * Object.entries widens the keys to string, so the cast gives them their type back. The tabs
 * appear in the order of TASK_SHEET_TABS.
 */
const TABS = Object.entries(TASK_SHEET_TABS) as [TaskTab, string][]

interface TaskSheetProps {
  /**
   * The id may name a task that is no longer in the list; the sheet then stays closed, just as
   * with undefined.
   */
  open: { id: string; tab: TaskTab } | undefined
  onTab(tab: TaskTab): void
  onClose(): void
}

/** One task over whichever page is open. */
export function TaskSheet({ open, onTab, onClose }: TaskSheetProps) {
  const { tasks } = useCompliance().boot
  const task = open && tasks.find(({ id }) => id === open.id)
  // Takes the live task and not the lingering one, so a closing sheet no longer writes its id into
  // the address.
  useTaskInAddress(task?.id)
  // it keeps its content while it closes, also when the task is gone
  const shown = useLingering(task)
  // The tab lingers too, or the content would jump to the steps while the sheet closes.
  const tab = useLingering(open?.tab) ?? 'steps'
  return (
    <PanelSheet
      open={Boolean(task)}
      onClose={onClose}
      wide
      detail
      title={shown?.t}
      desc={shown && <When task={shown} />}
      head={shown && <Head task={shown} isOpen={Boolean(task)} onClose={onClose} />}
      tour={TASK_SHEET_TOUR}
    >
      {shown && <Content key={shown.id} task={shown} tab={tab} onTab={onTab} />}
    </PanelSheet>
  )
}

/**
 * TaskSheet keys this by task id, so another task starts with fresh state and a half-written
 * update can't carry over to it. Switching tabs keeps this component mounted, which is why the
 * detail is loaded here and not in the tabs.
 */
function Content({ task, tab, onTab }: { task: ComplianceTask; tab: TaskTab; onTab(tab: TaskTab): void }) {
  const { reqs, files } = useCompliance().boot
  const detail = useTaskDetail(task)
  // Updates count only requests that are still open, documents count every file of the task. Tabs
  // without an entry, and counts of 0, become null further down: two files and no open request
  // give docs 2 and ups null.
  const counts: Partial<Record<TaskTab, number>> = {
    ups: reqs.filter(({ task: id, st }) => id === task.id && st === 'Open').length,
    docs: files.filter(({ task: id }) => id === task.id).length,
  }
  return (
    <>
      <div className="pt-5">
        <ProofCaution task={task} />
        <TaskProperties task={task} guide={detail.guide} />
      </div>
      <div data-tour="ts-tabs" className="sticky top-0 z-10 my-5 bg-background py-1">
        <Tabs
          label="Parts of this task"
          value={tab}
          onChange={id => onTab(id as TaskTab)}
          tabs={TABS.map(([id, label]) => ({ id, label, count: counts[id] || null }))}
          stretch
        />
      </div>
      <UploadStatusStrip />
      {tab === 'steps' && <RoadmapTab task={task} detail={detail} />}
      {tab === 'ups' && <UpdatesTab task={task} detail={detail} />}
      {tab === 'docs' && <DocumentsTab task={task} detail={detail} />}
      {tab === 'info' && <DetailsTab task={task} detail={detail} />}
    </>
  )
}

function Head({ task, isOpen, onClose }: { task: ComplianceTask; isOpen: boolean; onClose(): void }) {
  const { boot } = useCompliance()
  const status = taskStatus(task, boot.today)
  // A task without a matching rule has no authority to show. The empty object keeps the
  // destructuring from throwing, and filter(Boolean) below then leaves the category alone, without
  // a stray dot.
  const { auth } = boot.rules.find(({ id }) => id === task.rid) ?? {}
  // The head outlasts the open sheet for a moment, so isOpen decides whether presence still goes
  // by this task's name.
  const { people } = usePresence(isOpen ? `task:${task.id}` : '')
  return (
    <div className="mb-2.5 flex flex-wrap items-center gap-2">
      <Badge tone={STATUS_LOOKS[status].tone}>{TASK_STATUS[status].t}</Badge>
      <Badge>{[task.cat, auth].filter(Boolean).join(' · ')}</Badge>
      <PresenceAvatars people={people} />
      <AskVexoButton
        compact
        item={{ source: 'compliance', id: task.id, title: task.t, what: 'compliance task' }}
      />
      {mayDelete(boot, task) && (
        <DropdownMenu>
          <DropdownMenuTrigger asChild>
            <Button variant="ghost" size="icon" aria-label="More for this task">
              <Ellipsis />
            </Button>
          </DropdownMenuTrigger>
          <DropdownMenuContent align="end">
            <DropdownMenuItem className="text-bad" onSelect={() => deleteTask(task, onClose)}>
              Delete this task (added by mistake)
            </DropdownMenuItem>
          </DropdownMenuContent>
        </DropdownMenu>
      )}
    </div>
  )
}

type Boot = ReturnType<typeof useCompliance>['boot']

/**
 * Deleting is for tasks made by hand: no rule behind it, still open, and either created by the
 * reader or seen by an admin. One file or one open request is enough to rule it out, while
 * requests in other states don't count. The remaining fields are gathered into `task` because
 * isTaskOpen needs the state.
 */
const mayDelete = ({ me, files, reqs }: Boot, { id, rid, createdBy, ...task }: ComplianceTask) =>
  !rid &&
  isTaskOpen(task) &&
  (me.admin || createdBy === me.id) &&
  !files.some(file => file.task === id) &&
  !reqs.some(request => request.task === id && request.st === 'Open')

/**
 * Closing comes first because TaskSheet shows its task whenever the open id is found in the list;
 * with that id kept, bringing the task back would open the sheet again. Hide and restore work on
 * the store, and `run` alone makes the delete call.
 */
function deleteTask(task: ComplianceTask, close: () => void) {
  close()
  undoToast({
    done: `Deleted: ${task.t}`,
    hide: () => complianceStore.hide(task.id),
    restore: () => complianceStore.bringBack(task.id),
    run: () => saved(rpc('legacy:apiKxTaskDelete', task.id)),
  })
}

/**
 * A closed task tells its outcome, day, person and former due date; an open one tells how near its
 * due date is. The opening day is added only while it lies ahead, so a task that opens today no
 * longer mentions it.
 */
function When({ task }: { task: ComplianceTask }) {
  const { boot, nameOf } = useCompliance()
  const { today } = boot
  if (!isTaskOpen(task)) {
    // Without a name for whoever closed it, the "by" part is dropped.
    const by = nameOf(task.doneBy)
    const closed = task.st === 'Done' ? 'Done' : 'Closed as not needed'
    return (
      <>
        {closed} {longDayText(task.doneOn)}
        {by && ` by ${by}`}
        {task.due && ` · was due ${longDayText(task.due)}`}
      </>
    )
  }
  if (!task.due) return 'No due date'
  const days = daysUntil(task.due, today)
  return (
    <>
      Due {longDayText(task.due)} ·{' '}
      <span className={STATUS_LOOKS[taskStatus(task, today)].ink}>{dueWords(days)}</span>
      {task.opens && task.opens > today && ` · opens ${longDayText(task.opens)}`}
    </>
  )
}

/** A task that is closed without anything to show for it. */
function ProofCaution({ task }: { task: ComplianceTask }) {
  const { boot } = useCompliance()
  if (isTaskOpen(task) || hasProof(boot, task)) return null
  // The first text names the gap and the second how to fill it. Done calls for proof of filing,
  // any other closed state only for a written reason.
  const [what, then] =
    task.st === 'Done'
      ? [
          'Marked done without proof.',
          'Upload the challan, acknowledgement or receipt in Documents, or add a reference note in Details, so anyone checking later can see it was really filed.',
        ]
      : ['Closed as not needed with no reason.', 'Add a note in Details saying why.']
  return (
    <p className="mb-4 rounded-md bg-warn-soft px-3 py-2.5 text-sm">
      <strong className="font-semibold">{what}</strong> {then}
    </p>
  )
}

/** While a task is open, the address leads to it, to be copied or opened again. */
function useTaskInAddress(id: string | undefined) {
  useEffect(() => {
    if (!id) return
    // the sheet puts an entry of its own into the history first
    const timer = setTimeout(() => {
      // Read inside the timer, so that it is the address of the history entry the sheet has added
      // by then.
      const address = new URL(location.href)
      if (address.searchParams.get('task') === id) return
      address.searchParams.set('task', id)
      // Replacing adds no further step for the Back button, and passing on history.state keeps
      // what the current entry already carries.
      history.replaceState(history.state, '', address)
    }, 50)
    // Closing the sheet or changing the task within the 50 ms cancels the write, so an outdated id
    // never lands in the address.
    return () => clearTimeout(timer)
  }, [id])
}
