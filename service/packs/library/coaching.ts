/*
 * Describes coaching and training centres as data: what they file, how an enquiry becomes an
 * admission, and how a new teacher starts. Each filing written out here has its own condition,
 * because a language school, a skills centre and a computer school answer to different offices.
 * The condition travels with the filing and is shown as its eligibility, so the reader decides
 * whether it concerns them; nothing here filters by the segments. Sales and joining steps are
 * built by shared helpers, so this pack supplies wording, order and counts.
 */
import { before, day1, months, signOff, week1, weeks } from '../../journeys'
import type { Pack } from './pack'
import { TRADEMARK } from './shared-filings'
import { writeSales } from './write-sales'

/**
 * How sure a filing is decides what the finding says. The check on school teachers is medium, so
 * it gets confidence 3 and its code 'Y 01-31' as due_rule; the skills registration is low, so it
 * gets 2, the caveat about whether it applies, and an empty due_rule. The values of rep have to be
 * keys of DUE_FREQUENCIES, or the rows of filingsOf lose their frequency. In the messages, braces
 * without a dollar sign stay plain text in a template literal, so {first name} is still there to
 * be filled in, and the blank line after the greeting is part of the message.
 */
export const coaching: Pack = {
  id: 'coaching',
  name: 'Coaching centre',
  blurb:
    'For coaching, language and skills centres: who may teach, trial classes, and teachers who are watched kindly.',
  segments: [
    'tuition',
    'training centre',
    'language school',
    'IELTS',
    'admission coaching',
    'computer courses',
  ],
  group: 'Building and services',
  icon: 'graduation-cap',
  filings: [
    {
      t: 'Check that no school teacher coaches their own pupils',
      confidence: 'medium',
      auth: 'Ministry of Education',
      site: 'https://moedu.gov.bd',
      rep: 'Yearly',
      rule: 'Y 01-31',
      due: 'By 31 January, when the school year begins',
      appliesIf: 'Teachers of schools or colleges teach with you',
      why: 'The policy of 2012 forbids teachers to coach pupils of their own school, and limits how many others they may take.',
      miss: 'The teacher can lose their salary or their post, and the centre its name.',
      needs: 'A list of your teachers with their schools, and of their pupils.',
      paper: 'Signed list of teachers',
    },
    {
      t: 'Renew the registration as a skills training provider',
      confidence: 'low',
      auth: 'Skills authority (NSDA)',
      site: 'https://nsda.gov.bd',
      rep: 'Every 3 years',
      due: 'Before the registration ends',
      appliesIf: 'You teach trades or skills for work',
      why: 'Whoever trains people for work registers, so that their certificates count.',
      miss: 'Your certificates aren’t recognised.',
      needs: 'Rooms, equipment, trainers’ certificates, and the courses that you give.',
      paper: 'NSDA registration',
    },
    {
      t: 'Renew the affiliation for computer and technical courses',
      confidence: 'low',
      auth: 'Technical Education Board (BTEB)',
      site: 'https://bteb.gov.bd',
      rep: 'Yearly',
      due: 'Before the affiliation ends',
      appliesIf: 'Your students sit the board’s examinations',
      why: 'Only affiliated centres can send students to the board’s examinations.',
      miss: 'Students can’t sit the examination for which they paid.',
      needs: 'The old affiliation, the list of students and teachers, and the fee.',
      paper: 'BTEB affiliation',
    },
    TRADEMARK,
  ],
  sales: writeSales({
    style: 'meeting',
    word: 'Trial class',
    stages: [
      ['Enquiry', 'Find out class, subject, goal and when they have time.'],
      ['Trial class', 'Let them sit in, and talk with the parents afterwards.'],
    ],
    closing: {
      t: 'Admission',
      goal: 'Agree on batch and fee, and keep the seat.',
      steps: [['Level tested', 'They are in the batch that fits them.']],
    },
    customer: ['Student', 'They are in class. Tell the parents each month how it goes.'],
    sources: ['Referral', 'Facebook', 'Walk-in', 'School visit', 'Leaflet', 'Phone call'],
    messages: {
      intro: {
        subject: 'Classes at {company}',
        body: `Assalamu alaikum {first name}, this is {my name}[ from {company}].

Thank you for {their enquiry}. Which class and subject is it for, and on which days is there time? The first class is free.`,
      },
      after: {
        subject: 'After the {meeting word}',
        body: `Thank you for coming to the {meeting word}, {first name}.

I will call you {when}. Until then the seat stays free for you.`,
      },
    },
  }),
  people: {
    documents: ['NID', 'Two photos', 'Certificates of study', 'Name of the school where they teach, if any'],
    trainings: [
      'How we treat children, and whom to tell when something is wrong',
      'Planning a class that everybody follows',
      'Ways out, and how a class leaves the building',
    ],
    steps: [
      before('coa-batch', 'M', 'task', 'Decide on their batches and rooms'),
      day1('coa-sit', 'J', 'practice', 'Sit in classes of others', { count: 2, reviewer: 'B' }),
      week1('coa-plan', 'J', 'task', 'Plan your first two weeks, class by class'),
      week1('coa-first', 'J', 'practice', 'Teach with somebody at the back who tells you what worked', {
        count: 3,
        reviewer: 'M',
      }),
      weeks('coa-parents', 'B', 'meeting', 'Talk with parents together'),
      weeks('coa-alone', ...signOff('Teaches a batch of their own', 'Teaches a batch of their own')),
      months('coa-results', 'J', 'task', 'Compare the first test with the second, student by student'),
    ],
  },
}
