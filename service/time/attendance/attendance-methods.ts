/*
 * Maps the names of the attendance calls to the right they need, the checks of their arguments and
 * the function that does the work. What `takes` lists reaches `run` in the same order after the
 * call, so the two change together. The role under `may` is just the least one needed; whose day
 * or request somebody may touch is decided further in, as with `checkAnswersFor`.
 */
import { z } from 'zod'
import type { AttendanceMethods } from '../../../model/time/attendance'
import { isTime } from '../../../model/time/pattern-arithmetic'
import { as, day, flag, id, listOf, MONTH, optional, PAGE, person, text, UNDO } from '../../kernel/arguments'
import { change, type MethodsOf, read } from '../../kernel/method'
import { refuse } from '../../kernel/refusal'
import { reviewLater } from '../reviews/review-jobs'
import { checkAnswersFor, seesTimeOf } from '../rights'
import { Fixes } from './attendance-records'
import { checkStillSo, correctDay, dayHistory } from './correct-day'
import { askForFix, decideFix, fixView, undoFix, withdrawFix } from './fixes'
import { importDays, importState, prepareImport, undoImport } from './import-days'
import { monthSheet } from './month-sheet'
import { dayOverview, dayRegister } from './register'

const area = 'time'
const NAME = z.string().max(120)
/** Empty for none. */
const PART = z.object({ dept: NAME, team: NAME, personId: NAME, ...PAGE })
/**
 * Empty passes on purpose: a correction with both times empty means “not in”, and a request may
 * give just the time that is missing.
 */
const TIME = z.string().refine(text => !text || isTime(text), 'Give a time such as 09:00.')
const time = (name: string) => as(name, TIME)
/**
 * Looser than `TIME`: a time such as “9.00” gets through here, so that the import can skip that
 * row with a reason instead of refusing the whole list.
 */
const ROW = z.object({
  who: z.string().trim().max(254),
  day: z.string().trim().max(40),
  in: z.string().max(5),
  out: z.string().max(5),
})

export const attendanceMethods: MethodsOf<AttendanceMethods> = {
  'time.attendance.day': read({
    title: 'See who came in on a day',
    may: { area, role: 'member' },
    takes: [day('day')],
    run: (call, on) => ({ rows: dayRegister(call, on) }),
  }),
  'time.attendance.overview': read({
    title: 'See how many came in on a day',
    may: { area, role: 'member' },
    takes: [day('day'), flag('others')],
    run: dayOverview,
  }),
  'time.attendance.edit': change({
    title: "Correct somebody's day",
    may: { area, role: 'manager' },
    takes: [
      person('person'),
      day('day'),
      time('came in'),
      time('left'),
      text('why', 200),
      optional(as('times seen', z.object({ in: z.string(), out: z.string() }))),
    ],
    // All checks come before the day is written. Without `seen` there is no comparison with what
    // the caller had on screen, and the correction goes ahead whatever the day holds by now. The
    // review is asked for last, as it concerns the corrected day.
    run(call, personId, on, came, left, why, seen) {
      checkAnswersFor(call, personId)
      if (!why) refuse('Say why, for the history.')
      if (seen) checkStillSo(call, personId, on, seen)
      correctDay(call, { personId, day: on, in: came, out: left }, why)
      reviewLater(call, personId, on)
    },
  }),
  'time.attendance.history': read({
    title: "See how somebody's day was corrected",
    may: { area, role: 'member' },
    takes: [person('person'), day('day')],
    run(call, personId, on) {
      // Either right is enough: whoever may see these times goes straight on, the others must pass
      // the same check as for an edit.
      if (!seesTimeOf(call, personId)) checkAnswersFor(call, personId)
      return dayHistory(call, personId, on)
    },
  }),
  'time.attendance.month': read({
    title: 'See the month sheet',
    may: { area, role: 'member' },
    takes: [as('month', MONTH), as('people', z.literal('').or(PART))],
    run: monthSheet,
  }),
  'time.attendance.import': change({
    title: 'Import attendance',
    may: { area, role: 'admin' },
    takes: [listOf(as('row', ROW), 20_000)],
    takesRows: true,
    // Works on the rows ahead of `run`, which finds the result in `call.prepared`.
    prepare: (call, [rows]) => prepareImport(call, rows),
    // One argument, an empty list, in place of up to 20,000 rows; `run` therefore can't look for
    // them among its arguments.
    keeps: () => [[]],
    run: call => importDays(call, call.prepared),
  }),
  'time.attendance.import.get': read({
    title: 'See what came of an import of attendance',
    may: { area, role: 'admin' },
    takes: [id('import')],
    run: importState,
  }),
  'time.attendance.import.undo': change({
    title: 'Undo an import of attendance',
    may: { area, role: 'admin' },
    takes: [id('import')],
    run: undoImport,
  }),
  'time.fix.request': change({
    title: 'Ask to fix a day',
    may: { area, role: 'member' },
    takes: [day('day'), time('came in'), time('left'), text('reason', 500)],
    run: (call, on, came, left, why) =>
      fixView(call, askForFix(call, { day: on, in: came, out: left, reason: why })),
  }),
  'time.fix.mine': read({
    title: "See one's own requests to fix a day",
    may: { area, role: 'member' },
    takes: [],
    // Filters by the caller's own id, the latest day first.
    run: call =>
      call
        .records(Fixes)
        .find({ personId: call.me.id }, { by: 'day', down: true })
        .map(fix => fixView(call, fix)),
  }),
  'time.fix.withdraw': change({
    title: 'Withdraw a request to fix a day',
    may: { area, role: 'member' },
    takes: [id('request'), as('options', z.object({ undo: z.boolean() }).optional())],
    // The options may be missing altogether, hence the second default.
    run: (call, request, { undo = false } = {}) => withdrawFix(call, request, undo),
  }),
  'time.fix.decide': change({
    title: 'Approve or decline a fix of a day',
    may: { area, role: 'member' },
    takes: [id('request'), as('decision', z.enum(['approve', 'reject'])), text('note', 300), UNDO],
    run: (call, request, decision, note, { undo } = {}) =>
      decideFix(call, request, decision === 'approve', note, undo),
  }),
  'time.fix.undo': change({
    title: 'Undo an approval of a fix',
    may: { area, role: 'member' },
    takes: [id('request')],
    run: undoFix,
  }),
}
