import { shortDate } from '../../../model/dates'
import type { Party } from '../../../model/money/party'
import type { ReportLine } from '../../../model/money/reports'
import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import { lowerFirst } from '../../../model/words'
import type { Work } from '../../kernel/skill'
import { taka } from './taka'

interface Standing {
  told: string
  /** what they owe the company, below 0 where it owes them */
  open: Poisha
  /** how much of what they owe is late; null where that isn't known */
  late: Poisha | null
}

/** What is open between them and the company, now or at the end of a day that is over. */
export async function standing(work: Work, { id, name }: Party, day?: string): Promise<Standing> {
  const [toUs, weOwe, directors] = await Promise.all(
    (['owed_us', 'owed_we', 'directors'] as const).map(kind =>
      work.ask('acc.report.get', kind, day ? { to: day } : {}),
    ),
  )
  const paidAhead = await advancesPaid(work, day)
  const theirs = (report = toUs) => report?.lines.find(({ key }) => key === `party:${id}`)?.values_p ?? []
  // what a director lent or paid for the company is in neither of both
  const [, , , dueToDirector] = theirs(directors)
  // a landlord who keeps a deposit owes nothing yet
  const held = poisha(Math.max(0, paidAhead.get(id) ?? 0))
  const open = poisha((theirs()[0] ?? 0) - held - (theirs(weOwe)[0] ?? 0) - (dueToDirector ?? 0))
  const [is, owes, holds, then] = day
    ? ['was', 'owed', 'held', ` on ${shortDate(day)}`]
    : ['is', 'owes', 'holds', '']
  const keeps = held
    ? `${name} ${holds} **${taka(held)}** that the company paid as a deposit or an advance. `
    : ''
  if (!open)
    return {
      told: `${keeps}Nothing ${held ? 'else ' : ''}${is} open between ${name} and the company${then}.`,
      open,
      late: poisha(0),
    }
  if (open < 0)
    return {
      told: `${keeps}The company ${owes} ${name} **${taka(poisha(-open))}**${then}.`,
      open,
      late: null,
    }
  const [whole, , ...ages] = theirs()
  // what they paid ahead or lent the company is set off against no bill of its own
  const late = open === whole ? totalOf(ages, part => part ?? poisha(0)) : null
  const howLate = lateText(theirs(), toUs?.columns ?? []) || ', none of it late'
  const inAll = late && late !== open ? `: ${taka(late)} ${is} late in all` : ''
  return {
    told: `${keeps}${name} ${owes} the company **${taka(open)}**${then}${howLate}${inAll}.`,
    ...{ open, late },
  }
}

/** Deposits as well: the books keep both on one account. */
export const ADVANCES = '1220'

/** What each contact holds of it, by their id */
export async function advancesPaid(work: Work, day = work.today) {
  const { rows } = await work.ask(
    'acc.drill.summary',
    { accounts: [ADVANCES], sign: 1, from: '2000-01-01', to: day, hwm: Number.MAX_SAFE_INTEGER, label: '' },
    'party',
  )
  return new Map(rows.map(({ key, value_p }) => [key, value_p]))
}

/** How late the oldest part of a debt is, by the columns of its report. */
export function lateText([, ...ages]: ReportLine['values_p'], columns: { label: string }[]) {
  const late = ages.findLastIndex(part => part)
  return late > 0 ? `, some of it ${ageText(columns[late + 1]?.label)}` : ''
}

/** "31–60" is a column of days late. */
const ageText = (column = '') => (/late/.test(column) ? column : `${lowerFirst(column)} days late`)
