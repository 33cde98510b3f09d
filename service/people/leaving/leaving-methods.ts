/*
 * Declares the calls for leaving checklists and for deleting, listing and restoring people: what
 * each takes, who may use it and which function does the work. Most calls that change a checklist
 * save first and answer afterwards, with the checklist read anew by checklistNow. Clearing one,
 * deleting and restoring have no such answer.
 */
import { z } from 'zod'
import type { LeavingChecklist } from '../../../model/people/leaving'
import type { LeavingMethods } from '../../../model/people/methods'
import { as, DAY, day, flag, id, optional, person, reason, text } from '../../kernel/arguments'
import type { ReadCall } from '../../kernel/call'
import { change, danger, type MethodsOf, read } from '../../kernel/method'
import { passOn, takersOf } from './hand-over'
import {
  cancelLeaving,
  changeLeaving,
  finishLeaving,
  leavingChecklist,
  startLeaving,
  tickLeavingTask,
} from './leaving'
import { bringBack, rehire, removedPeople, removePerson } from './removal'

const admins = { area: 'people', role: 'admin' } as const

/**
 * Gives `run` a result of the right type. checklistNow ignores it, so 'Leaving' says nothing about
 * the person, who is 'Left' after a finish.
 */
const CHANGED: LeavingChecklist = {
  name: '',
  status: 'Leaving',
  lastDay: '',
  reason: '',
  items: [],
  ready: false,
}

/** What every module has with somebody, and owes them, is looked up once it is saved: nobody else’s save waits for that. */
const checklistNow = async (call: ReadCall, _changed: LeavingChecklist, [id]: [id: string, ...unknown[]]) =>
  call.company.db.snapshot(() => leavingChecklist(call, id))

/**
 * A method that answers with checklistNow must take the person first, because that is the argument
 * it reads the id from.
 */
export const leavingMethods: MethodsOf<LeavingMethods> = {
  'people.offboard': read({
    title: 'Open a leaving checklist',
    may: admins,
    takes: [person('person')],
    run: leavingChecklist,
  }),
  'people.offboard.start': change({
    title: 'Start a leaving checklist',
    may: admins,
    takes: [person('person'), day('last day'), text('reason')],
    run(call, id, lastDay, reason) {
      startLeaving(call, id, lastDay, reason)
      return CHANGED
    },
    answer: checklistNow,
  }),
  'people.offboard.update': change({
    title: "Change somebody's last day",
    may: admins,
    takes: [person('person'), as('details', z.object({ lastDay: DAY, reason: z.string().trim().max(500) }))],
    // Both details are written each time, so an empty reason clears the one on record.
    run(call, id, { lastDay, reason }) {
      changeLeaving(call, id, lastDay, reason)
      return CHANGED
    },
    answer: checklistNow,
  }),
  'people.offboard.tick': change({
    title: 'Tick an item of a leaving checklist',
    may: admins,
    takes: [person('person'), id('item'), flag('done')],
    run(call, id, item, done) {
      tickLeavingTask(call, id, item, done)
      return CHANGED
    },
    answer: checklistNow,
  }),
  'people.offboard.takers': read({
    title: 'See who can take over from somebody who leaves',
    may: admins,
    takes: [person('person'), id('item')],
    run: takersOf,
  }),
  'people.offboard.pass': change({
    title: 'Pass on what somebody who leaves answers for',
    may: admins,
    takes: [person('person'), id('item'), person('successor')],
    // `item` is the key of a hand-over such as 'leads' or 'team'. The key of a task ticked by
    // hand, like 'task1', ends in a refusal.
    run(call, id, item, successor) {
      passOn(call, id, item, successor)
      return CHANGED
    },
    answer: checklistNow,
  }),
  'people.offboard.finish': danger({
    title: 'End the access of somebody who leaves',
    may: admins,
    takes: [person('person')],
    // The checklist stays on the record after this, so the answer still lists its items, now with
    // the status 'Left'.
    run(call, id) {
      finishLeaving(call, id)
      return CHANGED
    },
    answer: checklistNow,
  }),
  'people.offboard.cancel': change({
    title: 'Clear a leaving checklist',
    may: admins,
    takes: [person('person'), reason('reason'), as('options', z.object({ undo: z.boolean() }).optional())],
    // Options may be left out altogether, which counts as no undo: the manager and the People
    // admins are then told that the person stays.
    run: (call, id, why, { undo = false } = {}) => cancelLeaving(call, id, why, undo),
  }),
  'people.remove': danger({
    title: 'Delete somebody from People',
    may: admins,
    takes: [person('person'), optional(as('how', z.object({ notReal: z.boolean().optional() })))],
    // Only an explicit `notReal: true` counts; leaving out `how` or the flag asks for an ordinary
    // deletion.
    run: (call, id, how) => removePerson(call, id, Boolean(how?.notReal)),
  }),
  'people.removed': read({
    title: 'See who was taken off the directory',
    may: admins,
    takes: [],
    run: removedPeople,
  }),
  'people.restore': danger({
    title: 'Rehire somebody or bring them back',
    may: admins,
    takes: [person('person'), as('how', z.object({ reason: z.string(), rehire: z.boolean() }))],
    // Inside the object the reason is only known to be a string, so it is put through the same
    // check as a reason that is an argument of its own, before either path uses it.
    run(call, id, how) {
      const why = reason('reason').check(how.reason)
      if (how.rehire) rehire(call, id, why)
      else bringBack(call, id, why)
    },
  }),
}
