/*
 * Answers what one person has to do: their open items first, then the leads and the Compliance
 * filings that fall to them. The run settles the span of days before anything else, because all
 * three kinds are narrowed by it. Leads and filings come back as lines of text, empty where there
 * are none, so they can be added to either answer, with items or without.
 */
import { byDue, isTaskOpen } from '../../../model/compliance/task'
import { addDays, dayOfMoment, shortDay } from '../../../model/dates'
import { dueText } from '../../../model/due-date-text'
import type { WorkItem } from '../../../model/projects/work'
import { plural, pluralWord } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { filingLine, filingsOf } from '../../compliance'
import { pointsOf } from '../../kernel/points'
import { needed, oneOf, skill, somebody, someDays, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { asksBegin, itemLink, soonest } from './find-item'
import { leadsDue } from './leads-due'
import { taskLine } from './my-work-skills'

/** "Fahim er ajke ki ki ase": what they have to do, and not whether they are here */
const HAS_WHAT = writtenSo(
  '^(?!(?:ama|apna|আমা|আপনা))(?<who>[\\p{L}\\p{M}]+?(?: [\\p{L}\\p{M}]{3,}?)??) ?(?:er|r|ের|র) (?:(?<when>(?:aa?j|kal|porsh?u|আজ|কাল|পরশু)(?:ke|কে)?) )?',
  '(?:ki ki|কী কী|কি কি|কী|কি) (?:(?:kaj|কাজ) )?(?:ac?hh?e|ase|আছে)[^\\p{L}\\p{M}]*$',
)

export const personWork = skill({
  name: 'person_work',
  title: 'Look what somebody is working on',
  module: 'projects',
  by: 'projects.issues',
  asked: [
    'How many tasks does {who} have?',
    'What is {who} working on?',
    'What is {who} doing?',
    'What does {who} have to do {when}?',
    "What is on {who}'s plate?",
    "Show {who}'s tasks",
    'How busy is {who}?',
    '{who} এখন কী কাজ করছে?',
    'What has {who} got to do?',
    '{who} এর হাতে কী কী কাজ আছে?',
    'What does {who} have on the table?',
    '{who} এর কী কী কাজ বাকি?',
    'Which tasks does {who} have?',
    'What is left for {who} to do?',
    '{who} এর কাজ কতদূর?',
    'Which tasks of {who} are late?',
    'Which tasks of {who} are due {when}?',
    'What is due for {who} {when}?',
    '{who} এর কোন কাজ দেরি হয়ে গেছে?',
  ],
  hears(text) {
    // “fahim er ajke ki ki ase” gives `who` “fahim” and `when` “ajke”. A sentence that starts with
    // “amar” is turned down by the first lookahead, since it is about the asker.
    const { who, when } = HAS_WHAT.exec(text)?.groups ?? {}
    return who ? { who, ...(when && { when }) } : undefined
  },
  takes: {
    who: needed(somebody('whose work'), 'Whose work?'),
    when: someDays('only what is due on these days'),
    only: oneOf('only what is past its day', { late: ['overdue', 'delayed', 'deri', 'দেরি', 'লেট'] }),
  },
  async run(work, { who, when: asked, only }) {
    // `only` wins over any days they named. Days are compared as text, so “1” stands before every
    // day of a year that begins with 1 or 2, and the span runs from there to yesterday.
    const when = only ? { from: '1', to: addDays(work.today, -1), label: 'before today' } : asked
    const open = (await work.ask('projects.issues', { of: who.id })) as WorkItem[]
    // Within a span, an item without a day drops out; without a span it stays.
    const due = when ? open.filter(({ due }) => due && due >= when.from && due <= when.to) : open
    const late = open.filter(({ due }) => due && due < work.today)
    const name = work.person(who.id, who.name)
    const days = when ? ` due ${when.label}` : ''
    // Zero where no span was given, as `due` is then all of `open`, and the sentence about the
    // others is left out.
    const others = open.length - due.length
    const until = when?.to ?? work.today
    // A span that ended before today brings no leads, unless they asked for what is late: then
    // leads up to yesterday are wanted too.
    const leads = only || until >= work.today ? await leadsFor(work, who.id, until) : []
    const more = [...leads, ...(await filingsFor(work, who.id, when))]
    if (!due.length)
      return {
        text: [
          `${name} has no open item${days} that you can see.${others ? ` ${plural(others, 'other')} ${pluralWord(others, 'is', 'are')} open.` : ''}`,
          ...more,
        ].join('\n'),
      }
    // Printed only without a span, so the late ones are counted among the same items as the number
    // before them.
    const isLate = !late.length ? '' : open.length === 1 ? ', which is late' : `, ${late.length} of them late`
    return {
      text: [
        `${name} has ${plural(due.length, 'open item')}${days || isLate}:`,
        ...pointsOf(
          [...due].sort(soonest),
          item => {
            const { due, startedAt } = item
            const day = due && dueText(due, work.today)
            // Asked about beginning, each item says when it was begun or that it wasn't. Otherwise
            // only a started one says so.
            const since = asksBegin(work.asked)
              ? startedAt
                ? `begun on ${shortDay(dayOfMoment(startedAt), true)}`
                : 'not begun yet'
              : startedAt && 'started'
            // Empty parts are dropped, so an item with neither fact is its link alone, without a
            // colon.
            return [itemLink(work, item), [since, day].filter(Boolean).join(', ')].filter(Boolean).join(': ')
          },
          work.link('Items', 'projects.issues'),
        ),
        ...more,
      ].join('\n'),
      found: plural(due.length, 'item'),
      isWritten: true,
    }
  },
})

/** Sellers have leads rather than items. What is late is to be done today as well. */
async function leadsFor(work: Work, owner: string, until: string) {
  const due = await leadsDue(work, owner, until)
  return due.length
    ? [
        `${plural(due.length, 'lead')} to call or follow up:`,
        ...pointsOf(due.sort(byDue), taskLine(work), work.link('Leads', 'leads.team')),
      ]
    : []
}

/** Their part of Compliance, for whoever sees it. */
async function filingsFor(work: Work, owner: string, when?: { from: string; to: string }) {
  const boot = await whereOpen(filingsOf(work))
  // Both ends of the span count, and without a span each of their open filings does.
  const isDue = ({ due }: { due: string }) => !when || (due >= when.from && due <= when.to)
  // Where `boot` is missing this is an empty list, and the answer simply goes without filings.
  const own = (boot?.tasks ?? []).filter(task => isTaskOpen(task) && task.owner === owner && isDue(task))
  return boot && own.length
    ? [
        `${plural(own.length, 'filing')} in Compliance:`,
        ...pointsOf(
          own.sort(byDue),
          filingLine(work, boot),
          work.link('Compliance', 'compliance.tasks', { f: 'open' }),
        ),
      ]
    : []
}
