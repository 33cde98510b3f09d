import type { RoleLibrary } from '../../../model/journeys/role-library'
import { atEnd, before, day1, week1 } from './write-role'

/** What the law or good sense asks of every company when somebody joins. Where a rule isn't certain, the step says whom to ask. */
export const essentials: RoleLibrary['essentials'] = {
  t: 'Legal essentials',
  blurb: 'The papers, registers and talks that every new person needs',
  steps: [
    before('law-letter', 'A', 'document', 'Give them their appointment letter', {
      legal: 'required',
      lawShort: 'Labour Act s.5',
      law: 'Nobody is employed without a letter of appointment.',
      checklist: [
        'Job, grade and first day',
        'Pay with each allowance, and the yearly increment',
        'Working hours, leave and notice',
        'Names of father, mother and spouse, and both home addresses',
      ],
      why: 'It says what you agreed on, for both sides.',
    }),
    before('law-age', 'A', 'document', 'Check their age on the NID or birth certificate', {
      legal: 'good-practice',
      law: 'Somebody under 18 needs more than this: ask a labour adviser before they start.',
    }),
    before('law-nominee', 'J', 'document', 'Name who is paid if something happens to you', {
      legal: 'good-practice',
      checklist: [
        'Name and relation',
        'NID or birth certificate number',
        'Share of each, if there are several',
      ],
      why: 'Your family gets what is owed without a dispute. Write here whom you name, or that those you named when joining still hold.',
    }),
    day1('law-card', 'A', 'task', 'Hand over their identity card with a photo', {
      legal: 'required',
      lawShort: 'Labour Act s.5',
      law: 'Everybody who is employed gets an identity card with their picture.',
    }),
    day1('law-register', 'A', 'task', 'Enter them in the register of workers', {
      legal: 'required',
      lawShort: 'Labour Act s.9',
      law: 'Every employer keeps a register of workers, open to inspectors during working hours.',
    }),
    day1('law-safety', 'M', 'meeting', 'Show the exits, the alarm and the first-aid box', {
      legal: 'good-practice',
      checklist: ['Two ways out from their place', 'Where to gather', 'Who gives first aid on the floor'],
      why: 'Everybody finds the way out when it counts.',
    }),
    week1('law-book', 'A', 'document', 'Open their service book', {
      legal: 'required',
      lawShort: 'Labour Act s.6',
      law: 'The employer keeps a service book for each worker, at the employer’s cost. Ask an adviser who counts as a worker with you.',
    }),
    week1('law-hours', 'M', 'meeting', 'Go through hours, overtime and leave', {
      legal: 'good-practice',
      checklist: ['When the day starts and ends', 'How overtime is agreed and paid', 'How to ask for leave'],
    }),
    week1('law-night', 'A', 'document', 'Ask for written consent to night work', {
      legal: 'required-if',
      lawShort: 'Labour Act s.109',
      law: 'A woman works between 10 at night and 6 in the morning only if she agrees.',
      appliesWhen: 'Her hours lie between 10 pm and 6 am.',
    }),
    week1('law-respect', 'A', 'meeting', 'Say whom to go to about harassment', {
      legal: 'good-practice',
      law: 'The Labour Act has every employer form a committee for this (section 332A). Its rules weren’t out when this was written: ask an adviser for them.',
      why: 'Nobody should have to find out alone.',
    }),
    atEnd('law-confirm', 'A', 'document', 'Confirm them, or talk about what is missing', {
      legal: 'good-practice',
      law: 'Probation ends after three months, or six in clerical work (section 4). Somebody who stays on after it is permanent, also without a letter.',
      checklist: ['Talk with their manager first', 'Write the letter before the last day'],
    }),
  ],
}
