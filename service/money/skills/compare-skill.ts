import { addDays, daysBetween, MONTH_ABBR, monthEnd, monthStart } from '../../../model/dates'
import { isPay } from '../../../model/money/chart'
import { sumOf } from '../../../model/numbers'
import { type Poisha, poisha } from '../../../model/poisha'
import { oneOf, pastDays, skill, someText, Unclear, type Work } from '../../kernel/skill'
import { COSTS, costsCalled, costsMeant } from './costs-called'
import { beforeBooks, during, notInBooks } from './result-skills'
import { taka } from './taka'

interface Days {
  from: string
  to: string
}

export const compare = skill({
  name: 'money_compare',
  title: 'Compare months or years',
  module: 'money',
  by: 'acc.report.get',
  asked: [
    'Are our sales going up?',
    'Did our costs go up?',
    'Did our costs go up {when}?',
    'Compare the sales of {when} and {other}',
    'Compare {when} with {other}',
    'Profit {when} vs {other}',
    'Sales {when} vs {other}',
    'Did we sell more in {when} than in {other}?',
    'Did we earn more in {when} than in {other}?',
    'Did we spend more on {what} in {when} than in {other}?',
    'Was {when} better than {other}?',
    'Were our costs higher in {when} than in {other}?',
    'What was our best month?',
    'Did we lose money in any month?',
    'Are we making profit every month?',
    'Are we spending more than we earn?',
    'Which month had the highest costs?',
    'Which month had the most sales?',
    'Sales by month',
    'Average sales per month',
    'Profit of each month',
    'কোন মাসে লাভ বেশি হয়েছে?',
    'আগের মাসের চেয়ে বিক্রি কি বেড়েছে?',
  ],
  hears(text) {
    const [, kind = '', named = '', cost = '', when = '', second = ''] = TWO_MONTHS.exec(text) ?? []
    const about = /^(?:profit)/i.test(named) ? 'profit' : /^(?:cost|expense)/i.test(named) ? 'costs' : 'sales'
    const what = cost || (about === 'costs' ? kind : '')
    const isKnown = what && costsCalled(what).length
    const other = /before$/i.test(second) ? BEFORE[when.toLowerCase()] : second
    if (!when || !other || (cost && !isKnown)) return undefined
    return { about, ...(isKnown && { what }), when, other }
  },
  takes: {
    about: oneOf('what is compared; without it, sales', {
      profit: [
        'profit',
        'profitable',
        'earn',
        'more than we earn',
        'lose',
        'loss',
        'labh',
        'lav',
        'lokshan',
        'লাভ',
        'লোকসান',
      ],
      costs: ['costs', 'spend', 'spent', 'expenses', 'khoroch', 'খরচ'],
      sales: ['sales', 'sell', 'sold', 'revenue', 'bikri', 'বিক্রি'],
    }),
    what: someText('the kind of cost, such as “electricity”, where they compare one'),
    by: oneOf('where they ask for one month of several, or for each', {
      each_month: [
        'which month',
        'best month',
        'any month',
        'each month',
        'every month',
        'by month',
        'average',
        'kon mash',
        'kon mashe',
        'কোন মাস',
        'কোন মাসে',
      ],
    }),
    when: pastDays('the first time; without it, the last six months'),
    other: pastDays('the time it is compared with; without it, the one before'),
  },
  async run(work, { about = 'sales', what: typed = '', by, when, other }) {
    const what = /^(?:(?:doing |business )?(?:better|worse)|higher|lower|good|bad)$/i.test(typed) ? '' : typed
    const accounts = what ? costsMeant(work, what) : COSTS.map(({ code }) => code)
    if (!accounts.length)
      throw new Unclear('what', {
        question: `The books have no costs called “${what}”. Which are they?`,
        options: [],
      })
    const compared = what ? 'costs' : about
    const times =
      other && when
        ? [when, other]
        : when && !by && !isUntilNow(work, when)
          ? timesAround(work, when)
          : await monthsOf(work, when)
    for (const time of times) {
      const before = await beforeBooks(work, time)
      if (before) return before
    }
    const hasSalaries = compared !== 'sales' && accounts.some(isPay)
    const figures = await Promise.all(
      times.map(async time => ({
        ...time,
        amount: await (compared === 'costs' ? costsIn(work, time, accounts) : resultOf(work, time, compared)),
        lacks: await notInBooks(work, time, hasSalaries),
      })),
    )
    const [first = poisha(0), second = poisha(0)] = figures.map(({ amount }) => amount)
    const name = what ? `Spent on ${what}` : { sales: 'Sales', profit: 'Profit', costs: 'Costs' }[compared]
    const lacks = new Set(figures.flatMap(one => one.lacks))
    // a month that still runs may be the highest by now, never the lowest, and what it earns isn't known yet
    const over = figures.filter(({ to }) => to < work.today)
    const [most] = inOrder(compared === 'profit' ? over : figures)
    const least = inOrder(over).at(-1)
    const listed = inOrder(figures)
    const isOfAll = most?.amount === listed[0]?.amount && least?.amount === listed.at(-1)?.amount
    const isKnown = times.length > 2 && over.length > 0 && !over.some(one => one.lacks.length)
    return {
      text: [
        `${name}, by the ${work.link('books', 'money.reports', { kind: 'pl' })}:`,
        ...figures.map(one => `- ${nameOf(work, one)}: **${taka(one.amount)}**`),
        ...(times.length === 2 ? [differenceText(poisha(first - second), lacks.size > 0)] : []),
        ...(isKnown && most && least && most.amount !== least.amount
          ? [
              `${isOfAll ? '' : 'Of those that are over, '}${nameOf(work, most)} was the highest, ${nameOf(work, least)} the lowest.`,
            ]
          : []),
        ...(isKnown
          ? [
              `**${taka(poisha(Math.round(sumOf(over, ({ amount }) => amount) / over.length)))}** a month on average, of those that are over.`,
            ]
          : []),
        ...lacks,
      ].join('\n'),
      found: taka(first),
    }
  },
})

const A_MONTH = `(?:(?:in|of) )?(?:${MONTH_ABBR.join('|')})[a-z]*(?: 20\\d\\d)?|(?:this|last) month`
/**
 * "Compare the sales of November and December", "our rent this month with last month": both months, not the time from one to the
 * other.
 */
const TWO_MONTHS = new RegExp(
  `^(?:compare|difference (?:in|of|between)) (?:the |our )?(?:(?:([a-z]+) )?(sales|revenue|profit|costs?|expenses) |([a-z]+) )??(?:(?:for|between) )?(${A_MONTH}) (?:and|with|to|vs\\.?) (${A_MONTH}|the month before)[^\\p{L}\\p{N}]*$`,
  'iu',
)
const BEFORE: Record<string, string> = { 'this month': 'last month', 'last month': 'the month before last' }

const inOrder = <One extends { amount: Poisha }>(figures: One[]) =>
  [...figures].sort((one, other) => other.amount - one.amount)

/** A month that lacks something, such as its salaries, may be no better than the other in the end. */
function differenceText(more: Poisha, isOpen: boolean) {
  if (!more) return isOpen ? 'Both are the same so far.' : 'Both are the same.'
  const difference = `The first is ${taka(poisha(Math.abs(more)))} ${more > 0 ? 'higher' : 'lower'}`
  return `${difference}${isOpen ? ' so far, which isn’t final:' : '.'}`
}

/** "November 2026", "1 Jan 2026 to 24 Dec 2026" */
const nameOf = (work: Work, time: Days) => during(work, time).replace(/^(?:in|from|on) /, '')

const MOST = 6

/** The newest first, as far as the books go back: the running one may be the best of them. */
async function monthsOf(work: Work, when?: Days): Promise<Days[]> {
  const { books_from } = await work.ask('acc.ahead.get')
  const { from, to } = when ?? { from: monthStart(work.today, -MOST), to: work.today }
  const months: Days[] = []
  let first = monthStart(to < work.today ? to : work.today)
  do {
    months.push({ from: first, to: monthEnd(first) })
    first = monthStart(first, -1)
  } while (monthEnd(first) >= from && monthEnd(first) >= books_from)
  return months
}

/** "The last three months", "since last month": how each of them stands beside the others */
const isUntilNow = ({ today }: Work, { from, to }: Days) =>
  to === today && from === monthStart(from) && from < monthStart(today)

/** "More than in October?" may ask about November, "how was October?" about September: both stand beside it. */
function timesAround({ today }: Work, { from, to }: Days): Days[] {
  const isMonth = from === monthStart(from) && to === monthEnd(from)
  const beside = (steps: -1 | 0 | 1): Days => {
    const first = monthStart(from, steps)
    if (isMonth) return { from: first, to: monthEnd(first) }
    const days = steps * (daysBetween(from, to) + 1)
    return { from: addDays(from, days), to: addDays(to, days) }
  }
  return [beside(1), beside(0), beside(-1)].filter(time => time.from <= today)
}

async function resultOf(work: Work, { from, to }: Days, about: 'sales' | 'profit'): Promise<Poisha> {
  const { lines } = await work.ask('acc.report.get', 'pl', { from, to })
  return lines.find(({ key }) => key === (about === 'sales' ? 'g:rev' : 'profit'))?.values_p[0] ?? poisha(0)
}

const costsIn = async (work: Work, { from, to }: Days, accounts: string[]) =>
  (
    await work.ask(
      'acc.drill.summary',
      { accounts, sign: 1, from, to, hwm: Number.MAX_SAFE_INTEGER, label: '' },
      'account',
    )
  ).total_p
