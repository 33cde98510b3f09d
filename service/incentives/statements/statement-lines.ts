import type { IncentiveLine } from '../../../model/incentives/statement'
import { formatTaka } from '../../../model/money-text'
import type { ReadCall } from '../../kernel/call'
import { Leads } from '../../leads'
import type { EarnedLine } from '../earn/earned-line'
import { seesStatementOf } from '../sight'
import { approvedMonth } from './approved-incentives'
import { FixedStatements } from './month-records'
import { workedOut } from './open-months'

/** As they were approved, else as they stand. */
export function linesOf(call: ReadCall, month: string, person: string): readonly EarnedLine[] {
  if (!approvedMonth(call, month)) return workedOut(call, month).lines.get(person) ?? []
  return call.records(FixedStatements).first({ month, person })?.lines ?? []
}

export function lineView(call: ReadCall, line: EarnedLine): IncentiveLine {
  const { schemeName, partLabel, text, paidOn, cancelledOn, amount, type } = line
  return { schemeName, partLabel, ...customerOf(call, line), text, paidOn, cancelledOn, amount, type }
}

/** How a question names the line that it is about. */
export const lineTitle = (call: ReadCall, line: Pick<EarnedLine, 'partLabel' | 'lead' | 'amount'>) =>
  [line.partLabel, customerOf(call, line).customer, formatTaka(line.amount)].filter(Boolean).join(' · ')

/** Names as they are now: what was erased since is gone here too. */
function customerOf(call: ReadCall, { lead }: Pick<EarnedLine, 'lead'>) {
  const { name = '', biz = '' } = (lead && call.records(Leads).get(lead)) || {}
  return { customer: name, biz }
}

/** A month's lines of everybody whose statement the caller may see, by person. */
export function linesSeen(call: ReadCall, month: string): [person: string, lines: readonly EarnedLine[]][] {
  if (approvedMonth(call, month))
    return call
      .seen(FixedStatements)
      .find({ month })
      .map(({ person, lines }) => [person, lines])
  const sees = seesStatementOf(call)
  return [...workedOut(call, month).lines].filter(([person]) => sees(person))
}
