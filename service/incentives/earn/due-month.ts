import type { RuleOf } from '../../../model/incentives/rules'

/** When a one-off bonus is paid: in its month; or, for who stays until a day, in that day's month, if it's the later one. */
export const dueMonth = ({ month, stayUntil }: RuleOf<'one_off'>) =>
  stayUntil.slice(0, 7) > month ? stayUntil.slice(0, 7) : month
