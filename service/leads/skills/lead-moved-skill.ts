/*
 * Answers a request to set a lead's stage with an explanation of what moves it, and changes
 * nothing. `hears` takes the lead's name out of the sentence through `MOVED`, and `run` looks it
 * up to tell its present stage and to use its name in the example. Without exactly one open match,
 * the same explanation is given in general terms.
 */
import { STAGE_SAID } from '../../../model/leads/stage-said'
import { skill, someName } from '../../kernel/skill'
import { linkTo } from './find-lead'

/** Nobody sets the stage of a lead by hand. */
export const leadMoved = skill({
  name: 'lead_moved',
  title: 'Find how a lead gets to another stage',
  module: 'leads',
  by: 'legacy:apiLogCall',
  guides: true,
  changes: false,
  asked: [
    'Move the lead {lead} to reached',
    'How does a lead get to the next stage?',
    'Change the stage of the lead {lead}',
    '{lead} লিডকে পরের ধাপে নাও',
  ],
  // The two forms in `MOVED` need group names of their own, so `whom` falls back on `lead`. "Move
  // Shahidul Alam to reached" fills `lead`; the form with "ke" fills `whom`.
  hears(text) {
    const { lead, whom = lead } = MOVED.exec(text)?.groups ?? {}
    return whom ? { lead: whom } : undefined
  },
  takes: {
    lead: someName('name, business or phone number of a lead', ['leads']),
  },
  async run(work, { lead: typed }) {
    const found = typed ? (await work.ask('leads.find.list', typed)).filter(({ closed }) => !closed) : []
    const [only, ...others] = found
    // Several matches count as none here: the answer is useful without a lead, so nobody is asked
    // which one they mean.
    const lead = only && !others.length ? only : undefined
    // A stage is stored with a digit and a dot in front, which are cut off before it is quoted.
    return {
      text: `${lead ? `${linkTo(work, lead)} is on “${lead.stage.replace(/^\d · /, '')}”. ` : ''}The stage of a lead follows from its calls and meetings: it is on “Reached” once a call was answered. Tell me what came of it, such as “I called ${lead?.name ?? 'Karim Traders'}: interested”, and I log the call.`,
      isWritten: true,
    }
  },
})

/** "Move Shahidul Alam to reached", "Shahidul Alam ke reached e nao" */
const MOVED = new RegExp(
  [
    `^(?:please )?(?:move|put|set|change|shift|mark) (?:the lead )?(?<lead>[^,:]{2,60}?) (?:to|on|in|into|as) (?:the )?(?:stage )?${STAGE_SAID}(?: stage)?[\\s.!]*$`,
    `^(?<whom>[^,:]{2,60}?) ?(?:ke|কে|er stage|এর স্টেজ) ${STAGE_SAID} ?(?:(?:stage|স্টেজ) ?)?(?:e|te|এ|ে)? ?(?:nao|nen|niye|koro|koren|kore|rakho|dao|den|নাও|নেন|নিয়ে|করো|করেন|করে|রাখো|দাও|দেন)(?: \\S+)?[\\s.!।]*$`,
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)
