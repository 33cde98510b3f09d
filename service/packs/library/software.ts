import { before, day1, months, signOff, week1, weeks } from '../../journeys'
import type { Pack } from './pack'
import { TRADEMARK } from './shared-filings'
import { writeSales } from './write-sales'

/**
 * Four of the five filings are optional, TRADEMARK among them; the BTRC registration isn't, and
 * appliesIf limits it to call centres and internet access. The BASIS membership comes first
 * because the cash incentive asks for its certificate. That incentive has 'M+1 Dlast', a month
 * later than the 'M+0 Dlast' of the pharmacy's shelf check: what came in during March is due by 30
 * April. In the messages the space stands inside '[ from {company}]', so the sentence still closes
 * cleanly if that part is left out. Text inside the backticks keeps its line breaks, and indenting
 * it would put spaces into the message.
 */
export const software: Pack = {
  id: 'software',
  name: 'Software and IT services',
  blurb:
    'For software firms, agencies and IT support: memberships that clients ask for, demos, and code that is reviewed.',
  segments: [
    'software company',
    'SaaS',
    'web agency',
    'app development',
    'outsourcing',
    'BPO',
    'call centre',
  ],
  group: 'Building and services',
  icon: 'code',
  filings: [
    {
      t: 'Renew the BASIS membership',
      confidence: 'medium',
      auth: 'Software association (BASIS)',
      site: 'https://basis.org.bd',
      rep: 'Yearly',
      due: 'Before the membership ends',
      why: 'Public tenders ask for it, and so does the bank for the cash incentive on exports.',
      miss: 'Tenders and incentives that you can’t apply for.',
      needs: 'The trade licence, the TIN and the list of directors.',
      paper: 'Membership certificate',
      optional: true,
    },
    {
      t: 'Ask for the cash incentive on exports',
      confidence: 'low',
      auth: 'Your bank, for Bangladesh Bank',
      site: 'https://www.bb.org.bd',
      rep: 'Monthly',
      rule: 'M+1 Dlast',
      due: 'Each month for what came in; a payment is lost after some months',
      appliesIf: 'Clients abroad pay you through a bank',
      why: 'The state adds a share to what IT exports bring in. Rates and terms change each year.',
      miss: 'The money is lost once the time for a payment has passed.',
      needs: 'Contract, invoice, the bank’s proof of the payment, and the BASIS certificate.',
      paper: 'Application for the incentive',
      optional: true,
    },
    {
      t: 'Register the copyright of your software',
      confidence: 'medium',
      auth: 'Copyright Office',
      site: 'https://copyrightoffice.gov.bd',
      rep: 'Once',
      due: 'Before you license it to others',
      appliesIf: 'You sell software of your own',
      why: 'It is yours without registration too, but the certificate proves since when.',
      miss: 'A dispute about who wrote it is harder to win.',
      needs: 'A description, parts of the code, and the agreements with whoever wrote it.',
      paper: 'Copyright certificate',
      optional: true,
    },
    TRADEMARK,
    {
      t: 'Renew the BTRC registration',
      confidence: 'low',
      auth: 'Telecom regulator (BTRC)',
      site: 'https://btrc.gov.bd',
      rep: 'Yearly',
      due: 'Before the registration ends',
      appliesIf: 'You run a call centre, or give others internet access',
      why: 'Call centres and internet providers work with a registration or licence of the regulator.',
      miss: 'Lines are cut off.',
      needs: 'The old certificate, the trade licence, and how your network is built.',
      paper: 'BTRC registration',
    },
  ],
  sales: writeSales({
    style: 'demo',
    word: 'Demo',
    stages: [
      ['First talk', 'Find out what they do by hand today, and what it costs them.'],
      ['Demo', 'Show how their own work would look, not every feature.'],
    ],
    closing: {
      t: 'Trial and offer',
      goal: 'Let them try it with their data, and agree on price and scope.',
      steps: [
        ['Send the proposal', 'What you build or set up, by when, and what it costs.'],
        ['Agreement signed', 'Scope, payments, and who owns the code.'],
      ],
    },
    customer: ['Client', 'They pay. Ask each quarter what else would help.'],
    sources: ['Website', 'Referral', 'LinkedIn', 'Upwork', 'Tender', 'Event'],
    messages: {
      intro: {
        subject: 'Your enquiry with {company}',
        body: `Hello {first name}, this is {my name}[ from {company}].

Thank you for {their enquiry}. What would you like to make easier, and who does it today? Twenty minutes are enough for a first talk.`,
      },
      after: {
        subject: 'After our {meeting word}',
        body: `Thank you for your time, {first name}.

I will send you {when} what we talked about: what we would do first, how long it takes, and what it costs.`,
      },
    },
  }),
  people: {
    documents: ['NID', 'Last certificate', 'Signed agreement on secrecy and on who owns the code'],
    trainings: [
      'Passwords, two-step sign-in and false mails',
      'How we review code, and how we release it',
      'Clients’ data: what never leaves their system',
    ],
    steps: [
      before('sof-laptop', 'A', 'task', 'Prepare a laptop, a mail address and access to the code'),
      day1(
        'sof-run',
        'J',
        'task',
        'Get the project running on your laptop, and mend the guide where it’s wrong',
      ),
      week1('sof-first', 'J', 'milestone', 'Your first small change is released'),
      week1('sof-client', 'M', 'meeting', 'Who uses it, and what they complain about'),
      weeks('sof-review', 'J', 'practice', 'Review changes of others', { count: 5, reviewer: 'B' }),
      weeks('sof-alone', ...signOff('Releases on their own', 'Releases on their own')),
      months('sof-own', 'J', 'task', 'Look after one part of the product'),
    ],
  },
}
