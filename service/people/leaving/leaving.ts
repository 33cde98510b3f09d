/*
 * Takes somebody into 'Leaving' and from there to 'Left', or back to 'Active' if they stay. Only
 * the tasks done by hand are kept on the person's record, under `leaving`; what the modules count
 * is looked up whenever the checklist is read. Every step after the start goes through `leaver`,
 * which checks the right to decide and the status before anything is written.
 */
import { addDays, shortDate, todayBd } from '../../../model/dates'
import type { LeavingChecklist } from '../../../model/people/leaving'
import { hasStarted, type Leaving, type Person } from '../../../model/people/person'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { endAccess } from '../access/access'
import { checkMayDecideOn } from '../access/standing'
import { withRole } from '../access/with-role'
import { everyone } from '../everyone'
import { tellOwners } from '../owners'
import { People } from '../people'
import { handOvers } from './hand-over'
import { remindOnLastDay } from './last-day'

/**
 * Tasks are saved with their label, and leavingChecklist finds the one that shows dues by it. With
 * another wording here, checklists already started would show none.
 */
const FINAL_PAY = 'Final pay and dues'

/** What is settled by hand when somebody leaves; what they were given stands in the list by name. */
function tasksFor({ equipment }: Person): Leaving['tasks'] {
  // 'Laptop HP 14' and 'SIM card' on two lines become task2 and task3; blank lines are skipped.
  // The keys are saved with the tasks, so changing the equipment later doesn't shift them.
  const given = equipment.split('\n').filter(line => line.trim())
  return [
    'Handover of their work and files',
    ...(given.length ? given : ['laptop, phone and other equipment']).map(
      thing => `Return of ${thing.trim()}`,
    ),
    'Return of ID card and keys',
    'Company accounts and passwords closed',
    FINAL_PAY,
  ].map((label, index) => ({ key: `task${index + 1}`, label }))
}

export function leavingChecklist(call: ReadCall, id: string): LeavingChecklist {
  const { name, status, lastDay, leaving } = call.records(People).need(id)
  // Who has left keeps their checklist and gets it in full below. Without one the list is empty,
  // yet not ready.
  if (!leaving)
    return { name, status, lastDay: status === 'Left' ? lastDay : '', reason: '', items: [], ready: false }
  const { nameOf } = everyone(call)
  // `pass` is a function, so the answer only says that there is one. An item is done at a count of
  // 0 and open again as soon as something new is in their name.
  const automatic = handOvers(call).map(({ key, label, pass, ...handOver }) => {
    const count = handOver.count(call, id)
    return { key, label, done: count === 0, auto: true, count, ...(pass && { passes: true as const }) }
  })
  // `by` is both who ticked it and the sign that it is done. Dues are looked up only while the
  // final pay is open.
  const byHand = leaving.tasks.map(({ key, label, by }) => ({
    key,
    label,
    done: Boolean(by),
    auto: false,
    ...(by && { by: nameOf(by) }),
    ...(!by && label === FINAL_PAY && { dues: duesOf(call, id, lastDay) }),
  }))
  const items = [...automatic, ...byHand]
  return { name, status, lastDay, reason: leaving.reason, items, ready: items.every(({ done }) => done) }
}

const duesOf = (call: ReadCall, person: string, lastDay: string) =>
  call.modules.list.flatMap(module => module.dues?.(call, person, lastDay) ?? [])

export function startLeaving(call: ChangeCall, id: string, lastDay: string, reason: string) {
  const person = call.records(People).need(id)
  checkMayDecideOn(call, person)
  if (person.leaving) refuse('Their leaving checklist has been started already.')
  if (!hasStarted(person))
    refuse(`${person.name} hasn't started yet. Delete them from their profile instead.`)
  checkLastDay(person, lastDay)
  call
    .records(People)
    .change(id, { status: 'Leaving', lastDay, leaving: { reason, tasks: tasksFor(person) } })
  remindOnLastDay(call, id, lastDay, call.me.id)
}

export function changeLeaving(call: ChangeCall, id: string, lastDay: string, reason: string) {
  const person = leaver(call, id)
  checkLastDay(person, lastDay)
  // Spreading the old `leaving` keeps the tasks and their ticks.
  call.records(People).change(id, { lastDay, leaving: { ...person.leaving, reason } })
  remindOnLastDay(call, id, lastDay, call.me.id)
  // `person` was read before the change and still has the old day. Moving from 3 to 20 Dec is
  // told, moving from 20 to 3 Dec isn't.
  if (lastDay > person.lastDay) call.tell('person.staysLonger', { person: id, before: person.lastDay })
}

/** Whoever never came worked no day: their last one is that before the first. */
function checkLastDay({ name, startDate }: Person, lastDay: string) {
  // Without a start date this is empty, and no day sorts before that. A start on 2 Feb 2020 allows
  // 1 Feb and refuses 31 Jan.
  const before = startDate && addDays(startDate, -1)
  if (lastDay < before)
    refuse(
      `${name}'s first day is ${shortDate(startDate)}. The last day can't be before that. If they never came, it is ${shortDate(before)}.`,
    )
}

export function tickLeavingTask(call: ChangeCall, id: string, key: string, done: boolean) {
  const { leaving } = leaver(call, id)
  if (!leaving.tasks.some(task => task.key === key))
    refuse('This one ticks itself once nothing is left with them.')
  // Unticking has to overwrite both fields with undefined; an empty mark would leave the old ones
  // in the spread task.
  const mark = done ? { by: call.me.id, at: call.now.toISOString() } : { by: undefined, at: undefined }
  const tasks = leaving.tasks.map(task => (task.key === key ? { ...task, ...mark } : task))
  call.records(People).change(id, { leaving: { ...leaving, tasks } })
}

/** The last step: their access ends at once. */
export function finishLeaving(call: ChangeCall, id: string) {
  const { leaving, name, role } = leaver(call, id)
  // Counted anew at this moment, so work that came to them since the admin last looked still stops
  // it.
  if (!leavingChecklist(call, id).ready) refuse('Every item has to be done first.')
  if (role === 'owner')
    tellOwners(call, `${call.me.name} finished the leaving checklist of ${name}, who was an owner.`)
  call.records(People).change(id, { status: 'Left', signIn: false })
  endAccess(call, id)
  if (!leaving.isTold) call.tell('person.left', { person: id })
}

/** Nobody was told that the checklist was started, so that whoever undoes it tells nobody either. */
export function cancelLeaving(call: ChangeCall, id: string, reason: string, isUndone: boolean) {
  const { name, managerId, lastDay } = leaver(call, id)
  // Dropping `leaving` loses the ticks too. It has to go, since startLeaving refuses anybody who
  // still has one.
  const staying = { status: 'Active', lastDay: '', leaving: undefined, keptOn: todayBd(call.now) } as const
  call.records(People).change(id, staying, reason)
  call.tell('person.back', { person: id })
  // The day comes from before the change, as the record no longer has it.
  call.tell('person.staysLonger', { person: id, before: lastDay })
  if (isUndone) return
  notify(call, {
    to: [managerId, ...withRole(call, 'admin', 'people')],
    kind: 'general',
    event: 'people.staying',
    about: id,
    text: `${name} is staying: ${reason}`,
    link: `people.profile?id=${id}`,
  })
}

function leaver(call: ChangeCall, id: string): Rec<Person> & { leaving: Leaving } {
  const person = call.records(People).need(id)
  checkMayDecideOn(call, person)
  const { status, leaving } = person
  // The status is checked as well because a checklist outlives the finish. The returned copy has
  // `leaving` for certain, so callers needn't test for it.
  if (status !== 'Leaving' || !leaving)
    return refuse(`${person.name} isn't leaving. Open their profile to see more.`)
  return { ...person, leaving }
}
