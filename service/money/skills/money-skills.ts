import { monthEnd, monthStart, monthYear, shortDate } from '../../../model/dates'
import { dueDateText } from '../../../model/due-date-text'
import { accountLabel, CHART } from '../../../model/money/chart'
import type { DrillSpec } from '../../../model/money/drill'
import { runwayText } from '../../../model/money/overview'
import { placeAsOfText } from '../../../model/money/place'
import { formatMoney } from '../../../model/money-text'
import { plainName } from '../../../model/names'
import { type Poisha, poisha } from '../../../model/poisha'
import { lowerFirst } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { skill, someDays, someMonth, someText, Unclear, type Work } from '../../kernel/skill'

const cash = skill({
  name: 'money_cash',
  title: 'Look how much money there is',
  module: 'money',
  by: 'acc.places.summary',
  asked: [
    'How much is in the bank?',
    'How much cash do we have?',
    'What is our bank balance?',
    'How much money does the company have?',
    'ব্যাংকে কত টাকা আছে?',
  ],
  takes: {},
  async run(work) {
    const { places, cash_p, warnings } = await work.ask('acc.places.summary')
    const open = places.filter(({ closed_on, kind }) => !closed_on && kind !== 'personal')
    const page = work.link('Accounts', 'money.places')
    if (!open.length)
      return { text: `No bank account or cash box is in the books yet. Add one under ${page}.` }
    return {
      text: [
        `The company has **${taka(cash_p)}**.`,
        ...pointsOf(
          open.map(place => {
            const amount = taka(place.balance_p)
            return `${work.link(place.name, 'money.place', { id: place.id })}: ${amount} (${lowerFirst(placeAsOfText(place))})`
          }),
          page,
        ),
        ...warnings,
      ].join('\n'),
      found: taka(cash_p),
    }
  },
})

const runway = skill({
  name: 'money_runway',
  title: 'Look how long the money lasts',
  module: 'money',
  by: 'acc.homecard.get',
  asked: [
    'How long will our money last?',
    'What is our runway?',
    'How much do we spend a month?',
    'আমাদের টাকা কত দিন চলবে?',
  ],
  takes: {},
  async run(work) {
    const { runway, cash_p } = await work.ask('acc.homecard.get')
    const { enough, positive, months_x10, burn_p, history_from } = runway
    const has = `There is ${taka(cash_p)} now`
    if (!enough)
      return {
        text: `${has}. How long that lasts can be told once the books hold three whole months, from ${monthYear(history_from)} on.`,
      }
    const costs = `a month costs ${taka(burn_p)}`
    if (positive || months_x10 === null)
      return { text: `${has}, and the money coming in covers the running costs: ${costs}.` }
    return {
      text: `At today’s spending the money lasts **${runwayText(months_x10)}**. ${has}, and ${costs}.`,
    }
  },
})

const owedToUs = skill({
  name: 'money_owed_to_us',
  title: 'Look who owes the company',
  module: 'money',
  by: 'acc.report.get',
  asked: [
    'Who owes us money?',
    'Which customers haven’t paid yet?',
    'How much are we owed?',
    'কার কাছে আমরা টাকা পাই?',
  ],
  takes: {},
  run: work =>
    owed(work, 'owed_us', { nobody: 'Nobody owes the company anything.', total: 'The company is owed' }),
})

const weOwe = skill({
  name: 'money_we_owe',
  title: 'Look whom the company owes',
  module: 'money',
  by: 'acc.report.get',
  asked: [
    'What do we owe?',
    'Whom do we still have to pay?',
    'Which bills are unpaid?',
    'আমাদের কার কাছে দেনা আছে?',
  ],
  takes: {},
  async run(work) {
    const [debts, directors, { filings, books_due }] = await Promise.all([
      owed(work, 'owed_we', {
        nobody: 'No bill, salary or bank loan is open in the books.',
        total: 'The company owes',
      }),
      work.ask('acc.director.get'),
      work.ask('acc.overview.get'),
    ])
    const { net_p } = directors.totals
    const besides = [
      ...(net_p > 0 ? [`- ${work.link('Directors', 'money.owed', { tab: 'dir' })}: ${taka(net_p)}`] : []),
      ...filings.flatMap(({ title, amount_p, due_on }) =>
        amount_p ? [`- ${title}: ${taka(amount_p)}, due ${dueDateText(due_on, work.today)}`] : [],
      ),
      ...books_due.map(({ label, amount_p }) => `- ${label}: ${taka(amount_p)}`),
    ]
    if (!besides.length) return debts
    return { ...debts, text: [debts.text, '**Besides that:**', ...besides].join('\n') }
  },
})

/** With its total, as the report of that name has it. */
async function owed(work: Work, kind: 'owed_us' | 'owed_we', says: { nobody: string; total: string }) {
  const { lines, columns } = await work.ask('acc.report.get', kind, {})
  const total = lines.find(({ kind }) => kind === 'total')?.values_p[0]
  if (total == null) return { text: says.nobody }
  const people = lines.filter(({ kind }) => kind === 'line')
  return {
    text: [
      `${says.total} **${taka(total)}**.`,
      ...pointsOf(
        people.map(({ label, values_p: [amount, ...ages] }) => {
          const late = ages.findLastIndex(part => part)
          const age = late > 0 ? `, some of it ${ageText(columns[late + 1]?.label)}` : ''
          return `${label}: ${taka(amount ?? poisha(0))}${age}`
        }),
        work.link('the report', 'money.reports', { kind }),
      ),
    ].join('\n'),
    found: taka(total),
  }
}

/** "31–60" is a column of days late. */
const ageText = (column = '') => (/late/.test(column) ? column : `${lowerFirst(column)} days late`)

const spent = skill({
  name: 'money_spent',
  title: 'Look what was spent',
  module: 'money',
  by: 'acc.drill.summary',
  asked: [
    'What did we spend on {what} in {when}?',
    'How much did {what} cost us {when}?',
    'What were our costs {when}?',
    '{when} {what} বাবদ কত খরচ হয়েছে?',
  ],
  takes: {
    what: someText('the kind of cost, such as “rent”'),
    when: someDays('the days; without it, last month'),
  },
  async run(work, { what = '', when = lastMonth(work) }) {
    const spec: DrillSpec = {
      ...{ accounts: COSTS.map(({ code }) => code), sign: 1, from: when.from, to: when.to },
      // all that is recorded by now
      ...{ hwm: Number.MAX_SAFE_INTEGER, label: when.label },
    }
    const { total_p, rows } = await work.ask('acc.drill.summary', spec, 'account')
    const report = work.link('Profit and loss', 'money.reports', { kind: 'pl' })
    if (!what)
      return total_p
        ? {
            text: [
              `The company spent **${taka(total_p)}** ${during(when)}.`,
              ...pointsOf(
                rows.map(({ label, value_p }) => `${label}: ${taka(value_p)}`),
                report,
              ),
              ...(await missingSalaries(work, when)),
            ].join('\n'),
            found: taka(total_p),
          }
        : { text: `No costs are recorded ${during(when)}.` }
    const accounts = costsCalled(what)
    if (!accounts.length)
      throw new Unclear('what', {
        question: `The books have no costs called “${what}”. Which are they?`,
        options: rows.slice(0, 8).map(({ label }) => ({ label })),
      })
    const { total_p: amount, lines } = await work.ask('acc.drill.page', { ...spec, accounts }, null)
    const names = accounts.map(code => lowerFirst(accountLabel(code))).join(', ')
    if (!lines.length) return { text: `Nothing is recorded for ${names} ${during(when)}.` }
    return {
      text: [
        `The company spent **${taka(amount)}** on ${names} ${during(when)}.`,
        ...pointsOf(
          lines.map(({ journal_id, entry_date, text, party, value_p }) => {
            const entry = work.link(text || party || 'Entry', 'money.entry', { id: journal_id })
            return `${shortDate(entry_date)}, ${entry}: ${taka(value_p)}`
          }),
          report,
        ),
      ].join('\n'),
      found: taka(amount),
      isWritten: true,
    }
  },
})

const COSTS = CHART.filter(({ type }) => type === 'expense')

/** What people say in place of an account's own name. */
const OTHER_WORDS: Record<string, string[]> = {
  '6010': ['salary', 'wages', 'বেতন'],
  '6020': ['ভাড়া'],
  '6030': ['utilities', 'power', 'desco', 'dpdc', 'বিদ্যুৎ', 'গ্যাস', 'পানি'],
  '6040': ['mobile', 'broadband', 'wifi', 'ইন্টারনেট', 'ফোন'],
  '6060': ['advertising', 'ads', 'বিজ্ঞাপন'],
  '6070': ['taxi', 'fuel', 'petrol', 'যাতায়াত'],
  '6080': ['lunch', 'snacks', 'tea', 'খাবার'],
  '6110': ['legal', 'audit', 'consultants'],
}

function costsCalled(what: string) {
  const asked = plainName(what.normalize()).replace(/^(the|our|office) /, '')
  const isCalled = (name: string) => {
    const words = plainName(name.normalize()).split(/[\s,]+/)
    return (
      words.includes(asked) ||
      plainName(name) === asked ||
      asked.split(' ').some(word => word.length > 3 && words.includes(word))
    )
  }
  return COSTS.flatMap(({ code, label }) =>
    [label, ...(OTHER_WORDS[code] ?? [])].some(isCalled) ? code : [],
  )
}

const profit = skill({
  name: 'money_profit',
  title: 'Look what the company earned',
  module: 'money',
  by: 'acc.report.get',
  asked: [
    'Did we make a profit in {month}?',
    'How much did we earn in {month}?',
    'What was our revenue in {month}?',
    '{month} মাসে কত লাভ হয়েছে?',
  ],
  takes: { month: someMonth('the month; without it, the last one') },
  async run(work, { month = monthStart(work.today, -1).slice(0, 7) }) {
    const from = `${month}-01`
    const { lines, stamp } = await work.ask('acc.report.get', 'pl', { from, to: monthEnd(from) })
    const figure = (key: string) => lines.find(line => line.key === key)?.values_p[0] ?? poisha(0)
    const [earned, left] = [figure('g:rev'), figure('profit')]
    const result = left < 0 ? 'loss' : 'profit'
    return {
      text: [
        `${monthYear(month)} ended with a ${result} of **${taka(Math.abs(left) as Poisha)}**, on a revenue of ${taka(earned)}.`,
        ...(await missingSalaries(work, { from, to: monthEnd(from) })),
        ...(stamp ? [`${stamp}.`] : []),
        `All of it is in ${work.link('Profit and loss', 'money.reports', { kind: 'pl' })}.`,
      ].join('\n'),
      found: taka(left),
    }
  },
})

/** To the poisha, where there are any. */
const taka = (amount: Poisha) => formatMoney(amount, { decimals: amount % 100 ? 2 : 0 })

/** Their month costs more than the books say until they are approved. */
async function missingSalaries(work: Work, { from, to }: { from: string; to: string }) {
  const { month, lacks_salaries } = (await work.ask('acc.overview.get')).result
  return lacks_salaries && from <= monthEnd(month) && to >= month
    ? [`The salaries of ${monthYear(month)} aren’t in it yet: they wait for approval.`]
    : []
}

const lastMonth = ({ today }: Work) => {
  const from = monthStart(today, -1)
  return { from, to: monthEnd(from), label: 'last month' }
}

/** "in November 2026" for a month, else its days. */
const during = ({ from, to }: { from: string; to: string }) =>
  from === monthStart(from) && to === monthEnd(from)
    ? `in ${monthYear(from)}`
    : `from ${shortDate(from)} to ${shortDate(to)}`

export const moneySkills = [cash, runway, owedToUs, weOwe, spent, profit]
