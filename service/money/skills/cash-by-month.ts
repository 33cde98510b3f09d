import { addDays, monthEnd, monthLater, monthYear, shortDate } from '../../../model/dates'
import { monthsOf } from '../../../model/periods'
import { type Poisha, poisha } from '../../../model/poisha'
import { writtenSo } from '../../assistant'
import type { Found, Work } from '../../kernel/skill'
import { taka } from './taka'

const MORE_OR_LESS =
  'go(?:ne|ing|es)? (?:up|down)|went (?:up|down)|gr(?:ow(?:n|ing|s)?|ew)|ris(?:en?|ing|es)|rose|shr(?:ink(?:ing)?|[au]nk)|increas\\p{L}*|decreas\\p{L}*|bar(?:chh?|s|t[ei]s)e|ber[ei](?:chh?|s)e|kom(?:echh?|chh?|s|t[ei]s)e|(?:বাড়|বেড়ে|কম|কমে)(?:ছে|তেছে|তেসে)'

/** "Did our money in the bank go up or down?", "ব্যাংকে টাকা বেড়েছে না কমেছে?": what there is now tells neither, and sales are none of it */
export const HAS_GROWN = writtenSo(
  '^(?!.*(?<![\\p{L}\\p{M}])(?:sales?|costs?|expenses?|profits?|loans?|interest|charges?|fees?|bikri|khoroch|la[bv]h?|বিক্রি|খরচ|লাভ|লোন|চার্জ))',
  '(?=.*(?<![\\p{L}\\p{M}])(?:bank|cash|balance|ব্যাংক|ক্যাশ|ব্যালেন্স))',
  `.*(?<![\\p{L}\\p{M}])(?:${MORE_OR_LESS})(?![\\p{L}\\p{M}])`,
)

const MOST_MONTHS = 12

/** What there was at the end of each month, and by how much that is more or less than a month earlier. */
export async function cashByMonth(
  work: Work,
  when: { from: string; to: string } | undefined,
  amountOn: (day: string) => Promise<{ has: Poisha; where: string }>,
): Promise<Found> {
  const { books_from } = await work.ask('acc.ahead.get')
  const last = when && when.to < work.today ? when.to : work.today
  const from = when && when.from < last ? when.from.slice(0, 7) : monthLater(last, -2)
  // what there was before the books began, they don't tell
  const months = monthsOf(from, last.slice(0, 7))
    .filter(month => `${month}-01` > books_from)
    .slice(-MOST_MONTHS)
  if (!months.length)
    return {
      text: `The books begin on ${shortDate(books_from)}: they can’t tell yet whether it became more or less.`,
    }
  const before = addDays(`${months[0]}-01`, -1)
  const ends = months.map(month => (monthEnd(`${month}-01`) < last ? monthEnd(`${month}-01`) : last))
  const [start, ...each] = await Promise.all([before, ...ends].map(amountOn))
  const { where = '' } = each.at(-1) ?? {}
  const [began, ended] = [start?.has ?? poisha(0), each.at(-1)?.has ?? poisha(0)]
  const change = (is: Poisha, was: Poisha) =>
    is === was ? 'as much as' : `**${taka(poisha(Math.abs(is - was)))} ${is > was ? 'more' : 'less'}** than`
  return {
    text: [
      `${taka(ended)} ${last < work.today ? `was in ${where} on ${shortDate(last)}` : `is in ${where}`}, ${change(ended, began)} on ${shortDate(before)}:`,
      ...months.map((month, at) => {
        const [is, was] = [each[at]?.has ?? poisha(0), (at ? each[at - 1]?.has : began) ?? poisha(0)]
        const isOpen = month === work.today.slice(0, 7)
        const moved =
          is === was ? 'no change' : `${taka(poisha(Math.abs(is - was)))} ${is > was ? 'more' : 'less'}`
        return `- ${monthYear(month)}${isOpen ? ' so far' : ''}: ${moved}, ${taka(is)} ${isOpen ? 'now' : 'at its end'}`
      }),
    ].join('\n'),
    found: taka(ended),
  }
}
