/*
 * Answers how a month went with up to three lines: money, sales and people. `run` settles the
 * month and its days, asks for the three parts at once and joins those that came back. A part
 * gives undefined where the person can't open its source or there is nothing to tell, and its line
 * is left out. With no line at all, the answer says that they see no figures.
 */
import { monthEnd, monthYear } from '../../../model/dates'
import { monthsBetween } from '../../../model/periods'
import { plural } from '../../../model/words'
import { skill, someMonth, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { resultOfMonth } from '../../money'

/** Each part is there for whoever may open its page. */
export const companyMonth = skill({
  name: 'company_month',
  title: 'Look how a month went',
  module: 'insights',
  by: 'projects.dashboard',
  asked: [
    'Give me the main figures of {month}',
    'How was the month for the company?',
    'How did {month} go?',
    'Summarise {month} for me',
    'Show the key numbers of {month}',
    '{month} মাসে কোম্পানি কেমন করেছে?',
    '{month} মাসের সারসংক্ষেপ দাও',
  ],
  takes: { month: someMonth('the month; without it, this one') },
  async run(work, { month = work.today.slice(0, 7) }) {
    const last = monthEnd(`${month}-01`)
    // On 2026-12-25, December runs to the 25th and November to the 30th. Days are compared as
    // text, which works as year, month and day stand in that order.
    const days = { from: `${month}-01`, to: last < work.today ? last : work.today }
    const parts = await Promise.all([money(work, month), sales(work, days), people(work, month)])
    const name = monthYear(month)
    const lines = parts.flatMap(part => part ?? [])
    return lines.length
      ? { text: [`**${name}**${last < work.today ? '' : ' so far'}:`, ...lines].join('\n'), found: name }
      : { text: `You see no figures of the company for ${name}: those who lead others do.` }
  },
})

interface Days {
  from: string
  to: string
}

async function money(work: Work, month: string) {
  // The card only tells whether the person has any places there; the figure itself comes from
  // `resultOfMonth`.
  const card = await whereOpen(work.ask('acc.homecard.get'))
  if (!card?.places.length) return undefined
  return `- ${work.link('Money', 'money.reports', { kind: 'pl' })}: ${await resultOfMonth(work, month)}.`
}

async function sales(work: Work, days: Days) {
  const figures = await whereOpen(work.ask('leads.figures.get', days))
  if (!figures) return undefined
  const { funnel, customers } = figures
  return `- ${work.link('Sales', 'leads.team')}: ${plural(funnel.in, 'new lead')}, ${plural(customers.won, 'customer')} won.`
}

async function people(work: Work, month: string) {
  // Counts back from this month and includes it: October, asked for in December, needs 3. A month
  // still to come gives less than 1, and so no line.
  const months = monthsBetween(`${month}-01`, work.today) + 1
  if (months < 1 || months > MOST_MONTHS) return undefined
  const seen = await whereOpen(work.ask('insights.people', { months, brief: true, heads: true }))
  // The answer covers all the months back to the one asked for, so that one is picked out of them.
  const then = seen?.headcount.find(one => one.month === month)
  if (!seen || !then) return undefined
  const page = work.link(seen.scope === 'company' ? 'People' : 'Your people', 'insights')
  return `- ${page}: ${then.headcount}. ${then.joined} joined and ${then.left} left.`
}

const MOST_MONTHS = 24
