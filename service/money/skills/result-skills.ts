import { monthEnd, monthStart, monthYear, shortDate } from '../../../model/dates'
import { accountLabel, CHART } from '../../../model/money/chart'
import type { DrillSpec } from '../../../model/money/drill'
import { plainName } from '../../../model/names'
import { type Poisha, poisha } from '../../../model/poisha'
import { lowerFirst } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { skill, someDays, someMonth, someText, Unclear, type Work } from '../../kernel/skill'
import { taka } from './taka'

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
              ...pointsOf(rows, ({ label, value_p }) => `${label}: ${taka(value_p)}`, report),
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
          lines,
          ({ journal_id, entry_date, text, party, value_p }) => {
            const entry = work.link(text || party || 'Entry', 'money.entry', { id: journal_id })
            return `${shortDate(entry_date)}, ${entry}: ${taka(value_p)}`
          },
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

export const resultSkills = [spent, profit]
