/*
 * Sums up the last 7 days in up to four lines: project items, people, filings and money. `run`
 * asks for them all at once, and the lines keep that order whichever answer comes first. People,
 * filings and money drop out where their source isn't open to the person or, for the last two,
 * holds nothing. The line on project items has no such way out, so the text has at least that one.
 */
import { countTaskStatuses } from '../../../model/compliance/task'
import { addDays } from '../../../model/dates'
import { formatMoney } from '../../../model/money-text'
import { plural } from '../../../model/words'
import { filingsOf } from '../../compliance'
import { skill, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { ledBy } from './my-work-skills'

/** Each part is there for whoever may open its page. */
export const companyWeek = skill({
  name: 'company_week',
  title: 'Look how the week went',
  module: 'insights',
  by: 'projects.dashboard',
  asked: [
    'Summarise this week across the company',
    'How did this week go?',
    'Summarise this week',
    'Give me the weekly summary',
    'How is the company doing?',
    'What did my team finish this week?',
    'What happened in the company this week?',
    'এই সপ্তাহে কোম্পানির কী অবস্থা?',
    'What is going on in the company?',
    'এই সপ্তাহে কোম্পানিতে কী কী হলো?',
    'Give me a picture of how we did',
    'How are we doing?',
    'কোম্পানি কেমন চলছে?',
    'How was this week?',
    'এই সপ্তাহ কেমন গেল?',
    'How was the week?',
  ],
  takes: {},
  async run(work) {
    const parts = await Promise.all([workDone(work), people(work), filings(work), money(work)])
    return { text: parts.flatMap(part => part ?? []).join('\n'), found: 'the last 7 days' }
  },
})

/**
 * Keyed by the scope that `workDone` settles on, which also goes into the link, so the words and
 * the page tell of the same people.
 */
const WHOSE = {
  me: 'Your work',
  team: 'Project items of you and your team',
  company: 'Project items of the company',
}

async function workDone(work: Work) {
  // Whoever leads nobody gets their own work. For them the late and coming counts are taken from
  // `ownDue`, while the finished ones still come from the dashboard; for a team or the company all
  // four come from the dashboard.
  const scope = ledBy(work.me) ?? 'me'
  const { done7, done7prev, ...items } = (await work.ask('projects.dashboard', scope)).counts
  const { overdue, week } = scope === 'me' ? await ownDue(work) : items
  const page = work.link(WHOSE[scope], 'projects.insights', { scope })
  return `- ${page}: ${plural(done7, 'item')} finished in the last 7 days, ${done7prev} in the 7 before. ${overdue} late, ${week} due in the next 7.`
}

/** As on Home, where courses, notices and filings are due beside one's project items */
async function ownDue(work: Work) {
  const { overdue, today, week } = (await work.ask('projects.home')).mine
  // Home counts what is due today apart from the rest of the week: 1 today and 3 in the week are
  // told as 4.
  return { overdue, week: today + week }
}

async function people(work: Work) {
  const seen = await whereOpen(work.ask('insights.people', { months: 1, brief: true, heads: true }))
  if (!seen) return undefined
  const { headcount, onLeaveToday, joinedThisMonth, leftThisMonth } = seen.kpis
  const page = work.link(seen.scope === 'company' ? 'People' : 'Your people', 'insights')
  return `- ${page}: ${headcount}, of whom ${onLeaveToday} on leave today. ${joinedThisMonth} joined and ${leftThisMonth} left this month.`
}

async function filings(work: Work) {
  const boot = await whereOpen(filingsOf(work))
  if (!boot?.tasks.length) return undefined
  // Today is one of the 7 days, hence 6 back: on 2026-12-25 this is 2026-12-19, and a filing done
  // on that day still counts.
  const since = addDays(work.today, -6)
  const done = boot.tasks.filter(({ st, doneOn }) => st === 'Done' && doneOn >= since).length
  const { late, soon } = countTaskStatuses(boot.tasks, work.today)
  return `- ${work.link('Filings', 'compliance.overview')}: ${done} done in the last 7 days, ${late} late, ${soon} due in the next 7.`
}

async function money(work: Work) {
  const card = await whereOpen(work.ask('acc.homecard.get'))
  // A card without places would leave no money to speak of, so it is treated like no card.
  if (!card?.places.length) return undefined
  return `- ${work.link('Money', 'money.home')}: ${formatMoney(card.cash_p, { decimals: 0 })} in cash and at the bank.`
}
