import type { OutreachAttempt } from '../../model/outreach/methods'
import { LONGEST_PAGE } from '../../model/page'
import { plural } from '../../model/words'
import { pointsOf } from '../kernel/points'
import { act, needed, skill, someDays, someName, someText } from '../kernel/skill'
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
    const { items: made, next } = await work.ask('outreach.attempts', {
      ...{ channel: '', planId: '', status: '', q: who, limit: LONGEST_PAGE },
      ...days,
    })
    const page = work.link('Outreach activity', 'outreach.activity')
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

const lineOf = ({ name, plan, status, summary }: OutreachAttempt) =>
  `${name} (${plan || 'test'}): ${CAME_OF_IT[status]}${summary && `, ${summary}`}`

const leaveAlone = skill({
  name: 'outreach_leave_alone',
  title: 'Never call or write to somebody again',
  module: 'outreach',
  by: 'outreach.optout.add',
  asked: [
    'Put {contact} on the do-not-contact list',
    'Stop contacting {contact}',
    '{contact} নম্বরে আর যোগাযোগ করবেন না',
  ],
  takes: {
    contact: needed(someText('phone number or e-mail address'), 'Which phone number or e-mail address?'),
  },
  run: async (_work, { contact }) => ({
    acts: [
      act('outreach.optout.add', [contact, 'Asked the assistant'], {
        title: `Never call or write to ${contact} again`,
        details: [{ k: 'Phone number or e-mail', v: contact }],
        show: { page: 'outreach.setup', params: {} },
        // they would have to ask to be called again
        weight: 'danger',
      }),
    ],
  }),
})

export const skills = [activity, leaveAlone]
