/*
 * Gathers what the Compliance screens need into one answer and keeps that answer short for a
 * caller who has an earlier one. The caller hands back the verC it got last; if nothing moved, it
 * hears just that. Otherwise tasks, requests and files are read, as changes where the old mark
 * still serves and in full where it doesn't, while everything around them is sent whole each time.
 * Names are collected last, from the lists that are really sent.
 */
import type { ComplianceBoot, ComplianceChanges } from '../../model/compliance/boot'
import { AREAS, COMPANY_RECORDS } from '../../model/compliance/rule'
import { addDays, todayBd } from '../../model/dates'
import { LONGEST_PAGE } from '../../model/page'
import { complianceOf } from '../../model/people/access-levels'
import { Documents } from '../documents'
import type { ReadCall } from '../kernel/call'
import { Details } from '../kernel/company-details'
import { changesSince, knownUpTo, listMark } from '../kernel/known-list'
import type { Kind, Rec } from '../kernel/store/kind'
import type { Where } from '../kernel/store/where'
import { everyone, People } from '../people'
import { companyHolidays, Holidays } from '../time'
import { AccessRequests, accessRequest } from './access-requests'
import { companyFacts } from './company-facts'
import { TaskFiles } from './files/file-records'
import { fileView, MOST_MB, seesFiles } from './files/files'
import { recordsInDocuments } from './files/records-in-documents'
import { knownAnswers } from './known-answers'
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

/**
 * A kind that the boot reads has to be in this list. Otherwise a change to it would leave the mark
 * as it was, and the caller would be told that nothing is new.
 */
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
  Documents,
]

/** All that the screens of Compliance show; for somebody who has it already, only the tasks, files and requests that changed since. */
export function complianceBoot(
  call: ReadCall,
  since = '',
): ComplianceBoot | ComplianceChanges | { same: true } {
  const rights = call.me.permissions
  // days left and holidays depend on the day as well
  const verC = `${listMark(call, SHOWN, rights)} ${todayBd(call.now)}`
  if (since === verC) return { same: true }
  // The mark is the first word and the day the second. On a new day with nothing else changed, the
  // mark still serves, so the lists come back empty and only the rest is fresh.
  const [mark = ''] = since.split(' ')
  const { gone, ...lists } = listsOf(call, knownUpTo(call, mark, rights))
  const boot = { ...lists, ...around(call), names: namesIn(call, lists), verC }
  // An empty gone is still an array and counts as true, so partly is set whenever only changes
  // were read. The whole carries no gone at all.
  return gone ? { ...boot, partly: true, gone } : boot
}

/** All that the caller sees, or what is news since a change, unless that is so much that the whole is shorter. */
function listsOf(call: ReadCall, seq?: number): Lists {
  const seesTask = seesTasks(call)
  // Keeps the verdict on each task looked at, so that requests and files on it needn't ask again.
  const seen = new Map<string, boolean>()
  const isTaskSeen = (task: Rec<Task>) => {
    const isSeen = seesTask(task)
    seen.set(task.id, isSeen)
    return isSeen
  }
  const seesTaskOf = (id: string) => {
    const known = seen.get(id)
    if (known !== undefined) return known
    const task = call.records(Tasks).get(id)
    return task !== undefined && isTaskSeen(task)
  }
  const gone: string[] = []
  let isTooMuch = false
  const read = <T>(kind: Kind<T>, belongs: (record: Rec<T>) => boolean, also: Where<T>[] = []) => {
    if (seq === undefined) return call.records(kind).find().filter(belongs)
    const changes = changesSince(call, kind, { seq, belongs, also, limit: LONGEST_PAGE })
    gone.push(...changes.gone)
    isTooMuch ||= Boolean(changes.next)
    return changes.items
  }
  // Has to run before the other two: it fills seen, and the filter below takes its task ids from
  // there.
  const tasks = read(Tasks, isTaskSeen)
  // what lies on a task comes into sight with it, and goes with it
  const task = { in: may(call, 'see_all') ? [] : [...seen.keys()] }
  // A request that hasn't changed itself is looked at again when its task has.
  const reqs = read(Requests, request => seesTaskOf(request.task), [{ task }])
  const files = read(TaskFiles, seesFiles(call, seesTaskOf), [{ task }])
  // One of the three has more than a page of changes. The second run has no seq and reads
  // everything, so it can't end up here again.
  if (isTooMuch) return listsOf(call)
  return {
    tasks: tasks.map(taskView),
    reqs: reqs.map(requestView),
    files: files.map(fileView),
    ...(seq !== undefined && { gone }),
  }
}

type Lists = Pick<ComplianceBoot, 'tasks' | 'reqs' | 'files'> & Partial<Pick<ComplianceChanges, 'gone'>>

/** Also of people who left since: closed tasks go on naming them. */
function namesIn(call: ReadCall, { tasks, reqs, files }: Pick<ComplianceBoot, 'tasks' | 'reqs' | 'files'>) {
  const { nameOf } = everyone(call)
  const people = new Set([
    ...tasks.flatMap(({ owner, doneBy, createdBy }) => [owner, doneBy, createdBy]),
    ...reqs.flatMap(({ by, people }) => [by, ...people.map(({ person = '' }) => person)]),
    ...files.map(({ by }) => by),
  ])
  // Tasks without an owner and people asked by mail leave an empty id, which gets no entry.
  return Object.fromEntries([...people].flatMap(id => (id ? [[id, nameOf(id)]] : [])))
}

function around(call: ReadCall): Omit<ComplianceBoot, 'tasks' | 'reqs' | 'files' | 'names' | 'verC'> {
  const answers = setupAnswers(call)
  const admin = isOwner(call)
  const can = mayAnswer(call)
  const today = todayBd(call.now)
  const ai = researchState(call)
  // An owner gets the pending access requests, others their own in whatever state. Known answers
  // are offered only before the setup, and only to those who may answer it. With 1 December 2026
  // as today, holidays go back to 28 October 2025.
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
    setup: {
      needed: !answers,
      can,
      ...(answers ? { answers } : can && { known: knownAnswers(call) }),
    },
    cats: [...AREAS, ...settings.get(call).areas],
    holidays: Object.fromEntries([...companyHolidays(call)].filter(([day]) => day > addDays(today, -400))),
    records: COMPANY_RECORDS,
    inDocuments: recordsInDocuments(call),
    ...(ai && { ai }),
    maxMb: MOST_MB,
  }
}
