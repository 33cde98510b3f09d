/*
 * Gives the assistant two skills: one tells what outreach did, the other offers to put somebody on
 * the do-not-contact list. The first only reads, through work.ask. The second changes nothing by
 * itself either: it returns an act with a title and details to confirm, after contactOf has turned
 * what was typed into one number or address.
 */
import type { OutreachAttempt } from '../../model/outreach/methods'
import { leftAlone } from '../../model/outreach/never-again'
import { LONGEST_PAGE } from '../../model/page'
import { plural } from '../../model/words'
import { pointsOf } from '../kernel/points'
import { act, needed, skill, someDays, someName, someText, Unclear, type Work } from '../kernel/skill'
import { whereOpen } from '../kernel/where-open'
import { CAME_OF_IT, gotThrough } from './runs/settle'

const activity = skill({
  name: 'outreach_activity',
  title: 'Look what outreach did',
  module: 'outreach',
  by: 'outreach.attempts',
  asked: [
    'What did outreach do {when}?',
    'Whom did the AI call {when}?',
    'How many AI calls went out {when}?',
    'Did anybody answer the AI calls {when}?',
    'AI {when} কাকে কল করেছে?',
    'What did the AI caller hear from {who}?',
    'What did {who} tell the AI caller?',
    'Did the AI reach {who}?',
    'AI কে {who} কী বলেছে?',
    'What came of the AI calls {when}?',
    'Which calls did the AI caller make {when}?',
    'What did people tell the AI caller {when}?',
    'How are the automatic calls going?',
    'AI কল থেকে কী জানা গেছে {when}?',
    'How many people did outreach reach {when}?',
    '{when} কয়টা AI কল হয়েছে?',
  ],
  takes: {
    when: someDays('days to look at'),
    who: someName('one applicant or lead whom it called', ['candidates', 'leads']),
  },
  async run(work, { when, who = '' }) {
    const days = when && { from: when.from, to: when.to }
    // One page is all that is fetched. If next says that there is more, the text speaks of “The
    // latest”, and the number that answered is counted within that page alone.
    const { items: made, next } = await work.ask('outreach.attempts', {
      ...{ channel: '', planId: '', status: '', q: who, limit: LONGEST_PAGE },
      ...days,
    })
    const page = work.link('Outreach activity', 'outreach.activity')
    // A name goes before the days: asked about Mou and last week, it says that nothing went out to
    // Mou. With neither, it says “yet”.
    if (!made.length)
      return {
        text: `Nothing went out ${who ? `to ${who}` : (when?.label ?? 'yet')}, as far as you can see in ${page}.`,
      }
    const reached = made.filter(gotThrough).length
    return {
      text: [
        `${next ? 'The latest ' : ''}**${plural(made.length, 'call and message', 'calls and messages')}**, ${reached} answered:`,
        ...pointsOf(made, lineOf, page),
      ].join('\n'),
      found: plural(made.length, 'attempt'),
      isWritten: true,
    }
  },
})

/**
 * An attempt that belongs to no plan is shown as “test”, and the comma comes only with a summary.
 */
const lineOf = ({ name, plan, status, summary }: OutreachAttempt) =>
  `${name} (${plan || 'test'}): ${CAME_OF_IT[status]}${summary && `, ${summary}`}`

const leaveAlone = skill({
  name: 'outreach_leave_alone',
  title: 'Put somebody on the do-not-contact list',
  module: 'outreach',
  by: 'outreach.optout.add',
  asked: [
    'Put {contact} on the do-not-contact list',
    'Stop contacting {contact}',
    'Never call {contact} again',
    'Never write to {contact} again',
    '{contact} নম্বরে আর যোগাযোগ করবেন না',
  ],
  // Catches wishes worded otherwise than the sentences above; undefined means that this text holds
  // none.
  hears(text) {
    const contact = leftAlone(text)
    return contact ? { contact } : undefined
  },
  takes: {
    contact: needed(
      someText('phone number or e-mail address, or the name of a lead or an applicant'),
      'Which phone number or e-mail address?',
    ),
  },
  async run(work, { contact: typed }) {
    const { name, contact } = await contactOf(work, typed)
    // The name is empty when a number or address was typed, and then the title shows that instead.
    // The details carry what will really be listed, so that it can be checked before confirming.
    return {
      acts: [
        act('outreach.optout.add', [contact, 'Asked the assistant'], {
          title: `Never call or write to ${name || contact} again`,
          details: [{ k: 'Phone number or e-mail', v: contact }],
          show: { page: 'outreach.setup', params: {} },
          // they would have to ask to be called again
          weight: 'danger',
        }),
      ],
      ...(name && { isWritten: true }),
    }
  },
})

/** The list holds numbers and addresses alone. */
async function contactOf(work: Work, typed: string) {
  // An @ or six digits, each followed by at most one space or hyphen, pass as a contact without a
  // search. \p{N} takes Bangla digits too. “01711-000001” passes, “Unit 12” is looked up as a
  // name.
  if (/@|(?:\p{N}[ -]?){6}/u.test(typed)) return { name: '', contact: typed }
  // Either search may come back with nothing at all, which then counts as nobody found there.
  const [leads = [], applicants] = await Promise.all([
    whereOpen(work.ask('leads.find.list', typed)),
    whereOpen(work.ask('hiring.apps', { q: typed, limit: 20 })),
  ])
  // People without a phone number drop out here, even if they have an e-mail address.
  const found = [...leads, ...(applicants?.items ?? [])].flatMap(({ name, phone }) =>
    phone ? { name, contact: phone } : [],
  )
  // Only the first entry for each number stays, so somebody who is both a lead and an applicant
  // with one phone brings up no question.
  const [only, ...others] = found.filter(
    ({ contact }, place) => found.findIndex(one => one.contact === contact) === place,
  )
  if (only && !others.length) return only
  // Reached with nobody or with several. Only several give options, at most 8, with the number as
  // label so that people of the same name can be told apart.
  throw new Unclear('contact', {
    question: only
      ? `Which “${typed}” do you mean?`
      : `I can't find “${typed}” among the leads and applicants that you see. Which phone number or e-mail address is it?`,
    options: (only ? [only, ...others] : [])
      .slice(0, 8)
      .map(({ name, contact }) => ({ label: contact, description: name })),
  })
}

export const skills = [activity, leaveAlone]
