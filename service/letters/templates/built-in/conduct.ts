import { askDate, askLong, askText, type BuiltInLetter, toThem } from './built-in'
import { wording } from './wording'

/** Written so that they stand in an inquiry: what happened and when, the time to answer, and no verdict before it. */
export const conduct: BuiltInLetter[] = [
  {
    key: 'show-cause',
    name: 'Show-cause notice',
    descr: 'Asks for an explanation, with the seven days the Labour Act gives',
    code: 'SCN',
    subject: 'Notice to show cause',
    body: wording(
      'Dear {name},',
      'It has been reported that on {incidentDate}:',
      '{incident}',
      'If this is true, it may be misconduct under section 23 of the Bangladesh Labour Act, 2006.',
      'Please explain in writing by **{answerBy}** why no disciplinary action should be taken. You may add papers and name people who can speak for you, and say whether you want to be heard in person.',
      'No decision has been made. If we hear nothing from you by that day, we will go on with what we have before us.',
    ),
    asks: [
      askDate('incidentDate', 'When it happened'),
      askLong('incident', 'What was reported', { hint: 'Facts only: what, where, who was there' }),
      askDate('answerBy', 'Answer by', {
        def: 'today+8',
        hint: 'At least seven full days after they receive it (section 24). After more than ten days away without leave: ten days to explain and return, then seven more; who stays away then has resigned (section 27).',
      }),
    ],
    opts: toThem({ sign: 'receipt', ack: true }),
  },
  {
    key: 'warning',
    name: 'Written warning',
    descr: 'Names what went wrong and what is expected from now on',
    code: 'WRN',
    subject: 'Written warning',
    body: wording(
      'Dear {name},',
      'On {incidentDate}, the following happened:',
      '{incident}',
      'We have considered your explanation of {explainedOn}.',
      'This is a written warning. From now on we expect:',
      '{expected}',
      'If this happens again, further action may follow under the Bangladesh Labour Act, 2006 and the company’s service rules. If something makes it hard for you to meet this, please talk to us. We want to help.',
    ),
    asks: [
      askDate('incidentDate', 'When it happened'),
      askLong('incident', 'What happened'),
      askDate('explainedOn', 'Their explanation came on', { optional: true }),
      askLong('expected', 'What is expected from now on'),
    ],
    opts: toThem({ sign: 'receipt', ack: true }),
  },
  {
    key: 'suspension',
    name: 'Suspension during an inquiry',
    descr: 'Keeps somebody away from work while an inquiry runs',
    code: 'SUS',
    subject: 'Suspension pending inquiry',
    body: wording(
      'Dear {name},',
      'An inquiry is under way into the following charge against you:',
      '{charge}',
      'You are suspended from work from **{suspendedFrom}** until the inquiry ends, for no longer than 60 days. This is not a punishment, and nothing has been decided.',
      'During the suspension you receive the subsistence allowance that section 24 of the Bangladesh Labour Act, 2006 provides: half of your basic and dearness pay, and your other allowances in full. Please stay reachable and come to the inquiry when you are called.',
      'You may name a co-worker to be present with you. Your contact for all questions is {contact}.',
    ),
    asks: [
      askLong('charge', 'The charge'),
      askDate('suspendedFrom', 'Suspended from'),
      askText('contact', 'Contact person'),
    ],
    opts: toThem({ sign: 'receipt', ack: true }),
  },
]
