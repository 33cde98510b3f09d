import { IN_INCENTIVES } from '../../../model/incentives/rights'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import { runsIncentives } from '../sight'
import { Switches } from './switches'

/** Whether the caller has anything to do with incentives: whoever was never switched on, and leads nobody who was, hasn't. */
export const isShown = (call: ReadCall) =>
  hasRight(call, IN_INCENTIVES) && (runsIncentives(call) || Boolean(call.seen(Switches).first({})))
