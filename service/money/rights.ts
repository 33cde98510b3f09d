import type { ReadCall } from '../kernel/call'
import { whoMay } from '../people'
import type { MoneyRequest } from './ledger/requests'

/** Nobody when a job does it. */
export const callerOf = (call: ReadCall) => (call.caller.way === 'member' ? call.me.id : '')

/** Who a second person can be. */
export const approversOf = (call: ReadCall, kind: MoneyRequest['kind']) => whoMay(call, APPROVED_BY[kind])

const APPROVED_BY = {
  manual: 'acc.manual.approve',
  closed: 'acc.review.approve',
  reopen: 'acc.period.reopenApprove',
} as const

/** Whoever has nobody else to ask opens a closed month alone. */
export const hasNobodyToAsk = (call: ReadCall) => approversOf(call, 'reopen').every(id => id === call.me.id)
