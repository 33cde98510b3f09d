import { daysBetween, monthEnd, monthStart } from '../../../model/dates'
import { PAY } from '../../../model/money/chart'
import { poisha } from '../../../model/poisha'
import { lowerFirst } from '../../../model/words'
import type { Work } from '../../kernel/skill'
import type { Days } from './payments'
import { taka } from './taka'
import { UTILITIES } from './utilities-apart'

const RENT = '6020'
/** Each is a cost of the whole month, whatever day it is booked on. */
const ONCE_A_MONTH = [...PAY, RENT, UTILITIES]
/** Paid for a month, though not always in it, while pay is always booked in its own. */
export const isOfMonth = (code: string) => code === RENT || code === UTILITIES

const SHORTEST_MONTH = 27

/** "What did yesterday cost us?", "profit this week" */
export const isPartOfMonth = ({ from, to }: Pick<Days, 'from' | 'to'>) =>
  daysBetween(from, to) < SHORTEST_MONTH

/** “Since 1 January” is all of this month so far, as “this month” is. */
export const withWholeMonths = <Time extends Days>({ today }: Work, when: Time): Time =>
  when.from === monthStart(when.from) && when.to === today && when.label.startsWith('from')
    ? { ...when, to: monthEnd(today) }
    : when

/** What a few days aren't charged with, though it may be booked on one of them. */
export async function costsOfMonth(work: Work, when: Pick<Days, 'from' | 'to'>, leftOut: string[] = []) {
  if (!isPartOfMonth(when)) return { accounts: [], total: poisha(0), notes: [] }
  const accounts = ONCE_A_MONTH.filter(code => !leftOut.includes(code))
  const { from, to } = when
  const spec = { accounts, from, to, sign: 1 as const, hwm: Number.MAX_SAFE_INTEGER, label: '' }
  const { rows, total_p } = await work.ask('acc.drill.summary', spec, 'account')
  const booked = rows.map(({ label, value_p }) => `${lowerFirst(label)} ${taka(value_p)}`).join(', ')
  return {
    accounts,
    total: total_p,
    notes: accounts.length
      ? [
          `Salaries, rent and power are for a whole month, so they aren’t counted here${booked ? `. Booked then: ${booked}` : ''}.`,
        ]
      : [],
  }
}
