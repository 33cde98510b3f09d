import { monthLater, todayBd } from '../../../model/dates'
import { salariesPaid } from '../../compliance'
import type { ReadCall } from '../../kernel/call'

/** Wages are paid by the 7th: who has no task of it is taken to have done so. */
const PAID_BY = '07'

/** Whether people have their pay of a month by now. */
export const isPaidOut = (call: ReadCall, month: string) =>
  salariesPaid(call, month) ?? todayBd(call.now) > `${monthLater(month, 1)}-${PAID_BY}`
