import { formatTaka } from '../../../model/money-text'
import { approvedIncentives } from '../../incentives'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { StoredLine } from './month-records'

/** What the salaries of a month pay people from Incentives, in taka by person. */
export function incentivesOf(call: ReadCall, month: string) {
  const found = approvedIncentives(call, month)
  const people = found?.withSalary ? found.people.filter(({ total }) => total > 0) : []
  return new Map(people.map(({ person, total }) => [person, total]))
}

type Line = Pick<StoredLine, 'amounts' | 'bonusSplit' | 'incentive' | 'total'>

/** The line with this much of it from Incentives, as a commission within the bonus. */
export function withIncentive<Of extends Line>(line: Of, incentive: number): Of {
  const more = incentive - (line.incentive ?? 0)
  if (!more) return line
  const { amounts, bonusSplit, total } = line
  const { comm: before = 0, ...others } = bonusSplit
  const comm = before + more
  return {
    ...{ ...line, incentive, total: total + more },
    amounts: { ...amounts, bonus: amounts.bonus + more },
    bonusSplit: { ...others, ...(comm && { comm }) },
  }
}

/** Approved there, it is neither changed nor left out here. */
export function checkHoldsIncentive({
  name,
  bonusSplit,
  incentive = 0,
}: Pick<StoredLine, 'name' | 'bonusSplit' | 'incentive'>) {
  if ((bonusSplit.comm ?? 0) >= incentive) return
  refuse(
    `${formatTaka(incentive)} of ${name}’s bonus is commission from Incentives, which this month’s salary pays. Leave it on the line, or choose in Incentives › Statements to pay it separately.`,
  )
}
