import { RUNS_OUTREACH } from '../../model/outreach/rights'
import type { ReadCall } from '../kernel/call'
import { hasRight } from '../kernel/rights'

/** Builds plans, and connects the accounts that send. */
export const runsOutreach = (call: ReadCall) => hasRight(call, RUNS_OUTREACH)
