import { groupBy } from '../../../model/group-by'
import { sumOf } from '../../../model/numbers'
import { DOES_SALARIES } from '../../../model/payroll/rights'
import { poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import type { Rec } from '../../kernel/store/kind'
import { callerOf } from '../rights'
import { salaryEntries } from './booked-salaries'
import type { Line } from './ledger-records'

/** Entries whose single lines tell whoever may not see salaries what people earn; what a file says, anybody may read. */
export const unseenPay = (call: ReadCall) =>
  new Set(callerOf(call) && hasRight(call, DOES_SALARIES) ? [] : salaryEntries(call))

/** Of those, one line for each account: by department, they tell what somebody earns who is alone there, or new. */
export const withoutPay = (lines: Rec<Line>[], unseen: Set<string>) =>
  [
    ...groupBy(lines, ({ id, journal, account }) =>
      unseen.has(journal) ? `${journal} ${account}` : id,
    ).values(),
  ].flatMap(([first, ...others]) =>
    first && others.length
      ? { ...first, dept: '', party: '', text: '', net: poisha(first.net + sumOf(others, ({ net }) => net)) }
      : (first ?? []),
  )
