/*
 * Declares the callable methods for taking time off somebody's day, each with the role it asks
 * for, the parsers of its arguments and the function that does the work. What `takes` parses
 * reaches `run` in the same order, after the call. Members may read and reply, managers request
 * and give back, owners approve, undo and decline. Where the function returns a record,
 * deductionView turns it into the answer for this caller.
 */
import { z } from 'zod'
import type { DeductionMethods } from '../../../model/time/deductions'
import { as, DAY, day, id, PAGE, person, text, UNDO } from '../../kernel/arguments'
import { change, type MethodsOf, read } from '../../kernel/method'
import {
  answerDeduction,
  approveDeduction,
  declineDeduction,
  deductionContext,
  deductionView,
  deductTime,
  giveTimeBack,
  undoDeduction,
} from './deduct-time'
import { Deductions } from './deduction-records'

const area = 'time'
/**
 * Trimming comes before the length is measured, so four spaces or "  ok  " are refused. Adding and
 * declining share this rule.
 */
const REASON = z.string().trim().min(4).max(500)
/**
 * Both wholeDay and minutes are optional, and the schema demands neither: deductTime gets them as
 * they were sent. Minutes are whole and end at 1440, which is 24 hours.
 */
const NEW = z.object({
  personId: z.string().max(80),
  day: DAY,
  wholeDay: z.boolean().optional(),
  minutes: z.number().int().min(1).max(1440).optional(),
  reason: REASON,
  reviewId: z.string().max(80).optional(),
})

export const deductionMethods: MethodsOf<DeductionMethods> = {
  'time.deductions.context': read({
    title: 'See what may be taken off a day',
    may: { area, role: 'member' },
    takes: [person('person'), day('day')],
    run: deductionContext,
  }),
  'time.deductions.list': read({
    title: 'List time taken off',
    may: { area, role: 'member' },
    takes: [
      as(
        'filter',
        z.object({
          personId: z.string().optional(),
          status: z.array(z.enum(['pending', 'approved', 'declined', 'withdrawn'])).optional(),
          ...PAGE,
        }),
      ),
    ],
    run(call, { personId, status, ...asked }) {
      // An empty personId is treated as if it was left out, and a list of statuses matches a
      // record that has one of them.
      const where = { personId: personId || undefined, status: status && { in: status } }
      const { items, next } = call.seen(Deductions).page({ where, by: 'day', down: true, ...asked })
      return { items: items.map(item => deductionView(call, item)), next }
    },
  }),
  'time.deductions.get': read({
    title: 'See time taken off',
    may: { area, role: 'member' },
    takes: [id('deduction')],
    // Reading through call.seen keeps a pending deduction from the person it is about, who gets
    // "notfound" instead.
    run: (call, deduction) => deductionView(call, call.seen(Deductions).need(deduction)),
  }),
  'time.deductions.add': change({
    title: "Take time off somebody's day",
    may: { area, role: 'manager' },
    takes: [as('deduction', NEW)],
    run: (call, deduction) => deductionView(call, deductTime(call, deduction)),
  }),
  'time.deductions.approve': change({
    title: 'Approve taking time off a day',
    may: { area, role: 'owner' },
    takes: [id('deduction'), UNDO],
    // The options may be left out altogether; the default keeps the destructuring from failing,
    // and undo is then undefined.
    run: (call, deduction, { undo } = {}) => approveDeduction(call, deduction, undo),
  }),
  'time.deductions.undo': change({
    title: 'Undo an approval of taking time off a day',
    may: { area, role: 'owner' },
    takes: [id('deduction')],
    run: undoDeduction,
  }),
  'time.deductions.decline': change({
    title: 'Decline taking time off a day',
    may: { area, role: 'owner' },
    takes: [id('deduction'), as('reason', REASON)],
    run: (call, deduction, reason) => deductionView(call, declineDeduction(call, deduction, reason)),
  }),
  'time.deductions.withdraw': change({
    title: 'Give time back',
    may: { area, role: 'manager' },
    takes: [id('deduction'), text('reason', 500)],
    run: (call, deduction, reason) => deductionView(call, giveTimeBack(call, deduction, reason)),
  }),
  'time.deductions.reply': change({
    title: 'Add your side to time taken off',
    may: { area, role: 'member' },
    takes: [id('deduction'), as('text', z.string().trim().min(2).max(1000))],
    run: (call, deduction, side) => deductionView(call, answerDeduction(call, deduction, side)),
  }),
}
