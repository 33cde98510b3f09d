/*
 * Joins Compliance to the rest of the program: its methods, records, daily job, notices, search
 * and skills are handed over in one object. Events of other areas, such as a held meeting or
 * changed holidays, come in through `on` and lead to changes in the tasks. In the other direction,
 * a person's own tasks go out to their work list and badge, both by way of `dueTasks`. The task
 * records are what nearly all of this turns on.
 */
import { HAS_COMPLIANCE } from '../../model/compliance/rights'
import { addDays, longDayText, todayBd } from '../../model/dates'
import type { MyWorkTask } from '../../model/projects/my-work'
import { plural } from '../../model/words'
import type { ReadCall } from '../kernel/call'
import type { Module, SearchSource } from '../kernel/module'
import { hasRight } from '../kernel/rights'
import { everyone } from '../people'
import { AccessRequests } from './access-requests'
import { TaskFiles } from './files/file-records'
import { linkPlacedPaper, placeFiledPaper, unlinkPlacedPaper } from './files/placed-papers'
import { closeEarlierReturns } from './files/tax-returns'
import { methods } from './methods'
import { dailyReminders } from './reminders'
import { Requests } from './requests/request-records'
import { Runs, Suggestions } from './research/research-records'
import { isOwner } from './rights'
import { Rules } from './rules/rules'
import { sample } from './sample'
import { Settings } from './settings'
import { companyDetail } from './skills/company-skill'
import { filingActSkills } from './skills/filing-act-skills'
import { filingSkills } from './skills/filing-skills'
import { addFilingTasks, dropFilingTasks } from './tasks/filing-tasks'
import { followHeldVat, followLaw } from './tasks/follow-law'
import { lacksPapers } from './tasks/lacking-papers'
import { followGeneralMeetings, moveOffHolidays } from './tasks/make-tasks'
import { closeMeetingTasks, reopenMeetingTasks } from './tasks/meeting-tasks'
import { markBacklog } from './tasks/missed-tasks'
import { takeBackEtdsFiles } from './tasks/salary-files'
import { saveTask } from './tasks/save-task'
import { seenTask } from './tasks/seen-tasks'
import { Activities, type Task, Tasks } from './tasks/task-records'

/**
 * How tasks are found by search: a hit leads to the page of tasks with that task as its parameter.
 */
const search: SearchSource<Task> = {
  key: 'compliance',
  label: 'Compliance',
  listedBy: 'legacy:apiKxBoot',
  kind: Tasks,
  among: () => [{}],
  last: { isOpen: false },
  day: 'due',
  // An open task shows its due day and any other its status. Blank parts are dropped before
  // joining, so an open task without a due day shows the owner's name alone, with no stray dot.
  hit: (call, { id, t, due, owner, st, isOpen }) => ({
    id,
    title: t,
    sub: [isOpen ? due && `Due ${longDayText(due)}` : st, everyone(call).nameOf(owner)]
      .filter(Boolean)
      .join(' · '),
    page: 'compliance.tasks',
    params: { task: id },
  }),
}

/** The caller's own that are due within the month, or late; to the company's owners also that others have nobody. */
function ownTasks(call: ReadCall): MyWorkTask[] {
  // Without a right to the area the answer is an empty list and not a refusal, so the rest of
  // somebody's work can still be shown.
  if (!hasRight(call, HAS_COMPLIANCE)) return []
  // Thirty days ahead, and as far back as there are open tasks, since `dueTasks` sets no earliest
  // day.
  const own = dueTasks(call, call.me.id, 30).map(({ id, t, due, st }) => ({
    ...{ source: 'compliance' as const, page: 'compliance.tasks', when: '' },
    ...{ id, title: t, due, status: st, params: { task: id } },
  }))
  // as many as the list that it opens
  const ownerless = isOwner(call) ? dueTasks(call, '', 60) : []
  // The list is sorted by due day, so the first is the most urgent and lends its day to the single
  // line that stands for all of them. For somebody who isn't an owner the list is empty, and that
  // line is left out.
  const [first] = ownerless
  if (!first) return own
  const title = `Choose who looks after ${plural(ownerless.length, 'filing')}`
  return [
    ...own,
    {
      ...{ source: 'compliance', page: 'compliance.tasks', when: '' },
      ...{ id: 'ownerless', title, due: first.due, status: 'No owner', params: { f: 'noowner' } },
    },
  ]
}

/**
 * Open tasks of one owner, earliest first, up to `days` from today and with the late ones. A blank
 * `owner` finds tasks that nobody has. Tasks without a due day are left out. With `days` at 0 on
 * 10 March, those of 10 March and before remain; with 30, those up to 9 April.
 */
const dueTasks = (call: ReadCall, owner: string, days: number) =>
  call
    .records(Tasks)
    .find({ owner, isOpen: true }, { by: 'due' })
    .filter(({ due }) => due && due <= addDays(todayBd(call.now), days))

/**
 * Spread into the notices that concern people who work in the area. `compliance.asked` goes
 * without it, because even a guest can be asked for something and open it through `req.open`.
 */
const inArea = { may: HAS_COMPLIANCE } as const

export const compliance: Module = {
  name: 'compliance',
  methods,
  kinds: [Tasks, Activities, TaskFiles, Requests, Rules, Settings, AccessRequests, Suggestions, Runs],
  jobs: [dailyReminders],
  // a new name for each change of the library's days
  catchUp: {
    'compliance.law_2026_12': followLaw,
    'compliance.held_vat': followHeldVat,
    'compliance.tax_returns': closeEarlierReturns,
    'compliance.company_days': moveOffHolidays,
    'compliance.meeting_days': followGeneralMeetings,
    'compliance.backlog': markBacklog,
  },
  // The key is left out altogether for somebody without permissions, so its presence alone tells
  // that they have a part in Compliance.
  boot(call) {
    const perms = call.me.permissions
    return perms.length ? { me: { compliance: perms } } : {}
  },
  tasks: ownTasks,
  // Zero days ahead: the badge counts what is due today or late, while the work list looks a month
  // further.
  badges: call => ({ 'compliance.tasks': dueTasks(call, call.me.id, 0).length }),
  notifies: {
    assigned: { 'compliance.assigned': { label: 'Somebody gives you a compliance task', ...inArea } },
    due: { 'compliance.due': { label: 'A compliance task of yours is due soon', ...inArea } },
    mention: { 'compliance.posted': { label: 'Somebody tells you of a compliance task', ...inArea } },
    documents: {
      'compliance.asked': { label: 'Somebody asks you for something for a filing' },
      'compliance.answered': { label: 'Somebody answers what you asked for', ...inArea },
    },
    review: {
      'compliance.access': { label: 'Somebody asks for more access in Compliance', may: 'owner' },
    },
    decision: { 'compliance.access-decided': { label: 'Your access in Compliance is decided' } },
  },
  on: {
    'document.filed': placeFiledPaper,
    'document.placed': linkPlacedPaper,
    'document.unplaced': unlinkPlacedPaper,
    'holidays.changed': moveOffHolidays,
    'meeting.held': closeMeetingTasks,
    'meeting.undone': reopenMeetingTasks,
    'payroll.filesOutdated': (call, { document }) => takeBackEtdsFiles(call, document),
    'secretarial.filings': addFilingTasks,
    'secretarial.filings.dropped': (call, { event }) => dropFilingTasks(call, event),
  },
  handOvers: [
    {
      key: 'compliance',
      label: 'Hand over their compliance tasks',
      // The filter is the same as in `release`, so the number shown beforehand is the number of
      // tasks let go. Change both together.
      count: (call, person) => call.records(Tasks).count({ owner: person, isOpen: true }),
      release(call, person) {
        // Closed tasks keep their owner, so the record of who did them stays. The open ones get a
        // blank owner and so turn up in the line that `ownTasks` shows to the company's owners.
        // `saveTask` is used so that this passes through the same steps as other changes of a
        // task.
        for (const task of call.records(Tasks).find({ owner: person, isOpen: true }))
          saveTask(call, task, { owner: '' })
      },
    },
  ],
  proven: { comp_task: Tasks },
  lacksPapers,
  meetings: { task: { openedBy: 'legacy:apiKxDetail', need: seenTask } },
  search: [search],
  skills: [...filingSkills, ...filingActSkills, companyDetail],
  sample,
}
