import { monthLater, todayBd } from '../../../model/dates'
import { salariesPaid } from '../../compliance'
import type { ReadCall } from '../../kernel/call'
import { paysSalariesOf } from '../../money'

/** Wages are paid by the 7th: who has no task of it is taken to have done so. */
const PAID_BY = '07'

/** Whether people have their pay of a month by now: nobody has to tick what the books show as paid. */
export const isPaidOut = (call: ReadCall, month: string) =>
  provesPaid(call, month) || isTakenToBePaid(call, month)

/** Where this doesn't tell, somebody is asked: tasks are ticked late, and payments reach the books later still. */
export const provesPaid = (call: ReadCall, month: string) =>
  paysSalariesOf(call, month) || salariesPaid(call, month) === true

/** By whoever wasn't asked. */
export const isTakenToBePaid = (call: ReadCall, month: string) =>
  salariesPaid(call, month) ?? todayBd(call.now) > `${monthLater(month, 1)}-${PAID_BY}`
