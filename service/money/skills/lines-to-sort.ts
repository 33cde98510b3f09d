/*
 * Gives at most one sentence about bank lines that still wait in a period, and about the costs or
 * income that the books likely lack until then. The likely lines are split by account type, summed
 * for each type, and joined behind the count.
 */
import { monthEnd, monthStart, monthYear } from '../../../model/dates'
import { accountLabel, accountOf, CHART } from '../../../model/money/chart'
import { joinNames } from '../../../model/names'
import { poisha, totalOf } from '../../../model/poisha'
import { lowerFirst, plural } from '../../../model/words'
import type { Work } from '../../kernel/skill'
import { taka } from './taka'

export const OF_RESULT = CHART.flatMap(({ code, type }) =>
  type === 'income' || type === 'expense' ? code : [],
)

/** Most lines that wait are in the books already, typed before the bank told of them: only the others change a figure. */
export async function linesToSort(
  work: Work,
  { from, to }: { from: string; to: string },
  accounts: string[],
) {
  const { count, likely } = await work.ask('acc.review.waiting', from, to)
  if (!count) return []
  const lacks = [
    { type: 'expense', called: 'costs', sign: -1 },
    { type: 'income', called: 'income', sign: 1 },
  ].flatMap(({ type, called, sign }) => {
    const lines = likely.filter(
      ({ account_id }) => accounts.includes(account_id) && accountOf(account_id)?.type === type,
    )
    const kinds = [...new Set(lines.map(({ account_id }) => lowerFirst(accountLabel(account_id))))]
    // Money out comes as a negative amount, so costs are turned round: -500 becomes 500. A sum
    // that isn't above zero is left out.
    const total = poisha(sign * totalOf(lines, ({ amount_p }) => amount_p))
    return total > 0 ? `${taka(total)} of ${called} (${kinds.join('; ')})` : []
  })
  // Only a whole calendar month is called by its name.
  const days = from === monthStart(from) && to === monthEnd(from) ? monthYear(from) : 'these days'
  const waits = `${plural(count, 'bank line')} of ${days} still ${count === 1 ? 'waits' : 'wait'} to be sorted`
  return [`${waits}${lacks.length ? `: until then, the books most likely lack ${joinNames(lacks)}` : ''}.`]
}
