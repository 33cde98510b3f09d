import type { ComplianceBoot, ComplianceChanges } from '../../model/compliance/boot'
import { AREAS, COMPANY_RECORDS } from '../../model/compliance/rule'
import { addDays, todayBd } from '../../model/dates'
import { complianceOf } from '../../model/people/access-levels'
import type { ReadCall } from '../kernel/call'
import { Details } from '../kernel/company-details'
import type { Kind, Rec } from '../kernel/store/kind'
import { everyone, People } from '../people'
import { companyHolidays, Holidays } from '../time'
import { AccessRequests, accessRequest } from './access-requests'
import { companyFacts } from './company-facts'
import { TaskFiles } from './files/file-records'
import { fileView, MOST_MB, seesFiles } from './files/files'
import { Requests } from './requests/request-records'
import { requestView } from './requests/requests'
import { researchState } from './research/research'
import { Runs, Suggestions } from './research/research-records'
import { complianceStaff, isOwner, may } from './rights'
import { Rules, rulesOf } from './rules/rules'
import { Settings, settings, setupAnswers } from './settings'
import { mayAnswer } from './setup'
import { seesTasks, taskView } from './tasks/seen-tasks'
import { type Task, Tasks } from './tasks/task-records'

const SHOWN: Kind[] = [
  Tasks,
  Requests,
  TaskFiles,
  Rules,
  Settings,
  AccessRequests,
  Suggestions,
  Runs,
  Details,
  Holidays,
  People,
]

/** All that the screens of Compliance show; for somebody who has it already, only the tasks, files and requests that changed since. */
export function complianceBoot(
  call: ReadCall,
  since = '',
): ComplianceBoot | ComplianceChanges | { same: true } {
  const whose = [call.me.id, call.me.permissions.join('+')].join('|')
  const seq = Math.max(...SHOWN.map(kind => call.company.lastWrite(kind)))
  const verC = `${whose}|${todayBd(call.now)}|${seq}`
  if (since === verC) return { same: true }
  const known = since.startsWith(`${whose}|`) ? Number(since.split('|').at(-1)) : 0
  const { gone, ...lists } = listsSince(call, known || 0)
  const boot = { ...lists, ...around(call), names: namesIn(call, lists), verC }
  return known ? { ...boot, partly: true, gone } : boot
}

function listsSince(call: ReadCall, seq: number) {
  const seesTask = seesTasks(call)
  const seen = new Map<string, boolean>()
  const seesTaskOf = (id: string) => {
    const known = seen.get(id)
    if (known !== undefined) return known
    const task = call.records(Tasks).get(id)
    seen.set(id, task !== undefined && seesTask(task))
    return seen.get(id) as boolean
  }
  const gone: string[] = []
  const read = <T, View>(
    kind: Kind<T>,
    isSeen: (record: Rec<T>) => boolean,
    view: (record: Rec<T>) => View,
    older: Rec<T>[] = [],
  ) => {
    const { written, removed } = call.records(kind).since(seq)
    const changed = [...new Map([...older, ...written].map(record => [record.id, record])).values()]
    gone.push(...removed, ...changed.filter(record => !isSeen(record)).map(({ id }) => id))
    return changed.filter(isSeen).map(view)
  }
  const isTaskSeen = (task: Rec<Task>) => {
    const isSeen = seesTask(task)
    seen.set(task.id, isSeen)
    return isSeen
  }
  const tasks = read(Tasks, isTaskSeen, taskView)
  // what lies on a task comes into sight with it, and goes with it
  const task = { in: seq && !may(call, 'see_all') ? [...seen.keys()] : [] }
  const reqs = read(
    Requests,
    request => seesTaskOf(request.task),
    requestView,
    call.records(Requests).find({ task }),
  )
  const files = read(TaskFiles, seesFiles(call, seesTaskOf), fileView, call.records(TaskFiles).find({ task }))
  return { tasks, reqs, files, gone }
}

/** Also of people who left since: closed tasks go on naming them. */
function namesIn(call: ReadCall, { tasks, reqs, files }: Pick<ComplianceBoot, 'tasks' | 'reqs' | 'files'>) {
  const { nameOf } = everyone(call)
  const people = new Set([
    ...tasks.flatMap(({ owner, doneBy, createdBy }) => [owner, doneBy, createdBy]),
    ...reqs.flatMap(({ by, people }) => [by, ...people.map(({ person = '' }) => person)]),
    ...files.map(({ by }) => by),
  ])
  return Object.fromEntries([...people].flatMap(id => (id ? [[id, nameOf(id)]] : [])))
}

function around(call: ReadCall): Omit<ComplianceBoot, 'tasks' | 'reqs' | 'files' | 'names' | 'verC'> {
  const answers = setupAnswers(call)
  const admin = isOwner(call)
  const today = todayBd(call.now)
  const ai = researchState(call)
  return {
    me: { id: call.me.id, admin, perms: call.me.permissions },
    today,
    rules: rulesOf(call).map(({ guide: _guide, isOwn: _own, ...rule }) => rule),
    team: complianceStaff(call).map(person => ({
      id: person.id,
      name: everyone(call).nameOf(person.id),
      role: person.jobTitle,
      kx: complianceOf(person).length > 0,
    })),
    accessReqs: call
      .records(AccessRequests)
      .find(admin ? { st: 'Pending' } : { by: call.me.id })
      .map(accessRequest),
    company: companyFacts(call),
    setup: { needed: !answers, can: mayAnswer(call), ...(answers && { answers }) },
    cats: [...AREAS, ...settings.get(call).areas],
    holidays: Object.fromEntries([...companyHolidays(call)].filter(([day]) => day > addDays(today, -400))),
    records: COMPANY_RECORDS,
    ...(ai && { ai }),
    maxMb: MOST_MB,
  }
}
