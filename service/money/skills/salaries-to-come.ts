import { daysBetween, monthEnd, monthStart, monthYear } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { advanceIn, cashPay, grossPay, typedTaka } from '../../../model/payroll/salary-line'
import { inWords, type SentMonth } from '../../../model/payroll/short-names'
import { fromTaka, type Poisha, poisha, totalOf } from '../../../model/poisha'
import { plural } from '../../../model/words'
import type { Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'

export interface SalariesToCome {
  /** that the books lack them, as people read it */
  text: string
  /** what they add to the costs once they are approved; nothing for whoever may not see their sheet */
  cost: Poisha | undefined
  /** the days asked for end before they are booked, so that they count nowhere; by its name */
  later?: string
  /** some have no pay set, so that the cost leaves them out */
  isPart?: boolean
}

/**
 * The salaries of these days that the books don't have yet: a month's result without them looks far better than it is. They are
 * booked on the last day of their month, so that a week or some days of it never have them.
 */
export async function salariesToCome(
  work: Work,
  { from, to }: { from: string; to: string },
): Promise<SalariesToCome[]> {
  const { without_salaries } = await work.ask('acc.ahead.get')
  const now = monthStart(work.today)
  const salaries_to_come = without_salaries.includes(now.slice(0, 7))
  // whoever asks for whole months, up to the one that runs, means its salaries as well
  const isOfMonths = from === monthStart(from) && daysBetween(from, to) >= SHORTEST_MONTH
  const isNearlyOver = daysBetween(work.today, monthEnd(now)) < WEEK
  const last = to < work.today ? to : isOfMonths && isNearlyOver ? monthEnd(now) : work.today
  // beside the end of an earlier month, or as part of a whole one, those of the running month seem to be in as well
  const isCutOff =
    salaries_to_come && (from < now || isOfMonths) && last === work.today && last < monthEnd(now)
  const later = monthYear(now)
  const cutOff: SalariesToCome = {
    text: `The salaries of ${later} aren’t counted here: the books get them on the last day of the month.`,
    ...{ cost: poisha(0), later },
  }
  const toCome = await Promise.all(
    without_salaries
      .map(month => `${month}-01`)
      .filter(first => from <= monthEnd(first) && last >= monthEnd(first))
      .map(async first => {
        const sheet = await whereOpen(work.ask('legacy:apiPayLoad', first.slice(0, 7)))
        const name = `The salaries of ${monthYear(first)} aren’t in the books yet`
        const pay = sheet?.saved ? sheet.run?.totals.cash : undefined
        const waits = sheet?.saved
          ? `: they wait for approval${pay ? `, with **${formatTaka(pay)}** before tax` : ''}`
          : ': they aren’t approved yet'
        const unset = sheet?.missing?.filter(line => !grossPay(inWords(line))).length ?? 0
        const lacks = unset
          ? ` ${plural(unset, 'person has', 'people have')} no pay set: theirs isn’t counted.`
          : ''
        return {
          text: `${name}${first === now ? '' : waits}.${lacks}`,
          cost: sheet && costOf(sheet),
          isPart: unset > 0,
        }
      }),
  )
  return isCutOff ? [...toCome, cutOff] : toCome
}

/** from its first day to its last */
const SHORTEST_MONTH = 27
/** A whole month's salaries against what its first days earned would be a loss that nobody makes. */
const WEEK = 7

/** What a sheet comes to before tax, also while nobody saved it. Of a very long one only a part is here. */
export const payOf = ({ run, lines, rest }: SentMonth) =>
  run?.totals.cash ?? (lines.length && !rest ? sumOf(lines.map(inWords), cashPay) : undefined)

/** As it will be booked: advances are no cost, and incentives are one already. Of a very long sheet only a part is here. */
const costOf = ({ lines, rest }: SentMonth) =>
  lines.length && !rest
    ? fromTaka(
        sumOf(
          lines.map(inWords),
          line => cashPay(line) + typedTaka(line.amounts.pf) - advanceIn(line) - (line.incentive ?? 0),
        ),
      )
    : undefined

/** What a profit (or, by `sign` 1, a cost) comes to with them, to the taka; nothing where none lack, or one isn't known. */
export function withSalaries(booked: Poisha, toCome: SalariesToCome[], sign: 1 | -1) {
  const counted = toCome.filter(({ later }) => !later)
  const costs = counted.flatMap(({ cost }) => cost ?? [])
  if (!costs.length || costs.length < counted.length) return undefined
  return poisha(Math.round((booked + sign * totalOf(costs, cost => cost)) / TAKA) * TAKA)
}

const TAKA = 100

/** A whole month's salaries are missing: to whoever may not see what they come to, a result without them says that first. */
export const lacksPay = (toCome: SalariesToCome[]) => toCome.some(({ later }) => !later)

/** Behind an amount that has them: the books show another. */
export function onceIn(toCome: SalariesToCome[]) {
  const later = toCome.find(one => one.later)?.later
  const which = toCome.some(({ isPart }) => isPart) ? 'the known salaries' : 'all salaries'
  return `once ${which}${later ? ` before ${later}` : ''} are in`
}
