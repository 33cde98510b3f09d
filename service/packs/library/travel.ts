/*
 * Builds the Pack for agencies that sell tickets, tours, pilgrimages, visas or work abroad. Its
 * six filings are all written here and carry their full text, so none has to be looked up in the
 * compliance library. Four of them depend on what the agency does, and appliesIf says so in words
 * that a person has to judge. writeSales shapes the path from enquiry to traveller, and the step
 * helpers set out the staff's way to issuing tickets alone; both run once, on import. Checks come
 * before money and money before booking, an order that the closing goal and the blurb share.
 */
import { before, day1, months, signOff, week1, weeks } from '../../journeys'
import type { Pack } from './pack'
import { writeSales } from './write-sales'

/**
 * No filing has a rule, because each follows the agency's own papers or a day that somebody else
 * names. A registration that ends on 30 September needs its application by 30 June, and the same
 * again three years later. It also comes before the ATAB membership and the Hajj licence, which
 * both ask for it. Passports have to outlast the trip by six months: back on 10 March means valid
 * until 10 September at least. The 'after' message says that the offer holds for a limited time,
 * so the closing step has to name that time. The word 'Travel talk' differs from the stage
 * 'Planning', so neither can stand in for the other.
 */
export const travel: Pack = {
  id: 'travel',
  name: 'Travel agency',
  blurb:
    'For ticketing, tours, Hajj and visas: the agency’s registrations, and trips that are paid before they’re booked.',
  segments: ['tour operator', 'air ticketing', 'Hajj and Umrah', 'visa processing', 'recruiting agency'],
  group: 'Building and services',
  icon: 'plane',
  filings: [
    {
      t: 'Renew the travel agency registration',
      confidence: 'medium',
      auth: 'Ministry of Civil Aviation and Tourism',
      site: 'https://mocat.gov.bd',
      rep: 'Every 3 years',
      due: 'Apply three months before it ends',
      why: 'Only registered agencies may sell tickets and trips. The rules on deposits were tightened lately: ask what yours has to be.',
      miss: 'Selling without it is an offence, and airlines close the account.',
      needs: 'The old certificate, trade licence, proof of the tax return, and a bank statement.',
      paper: 'Travel agency registration',
    },
    {
      t: 'Renew the ATAB membership',
      confidence: 'medium',
      auth: 'Travel agents’ association (ATAB)',
      rep: 'Yearly',
      due: 'Before the membership ends',
      why: 'Airlines and embassies ask for it, and it helps when a ticket is disputed.',
      miss: 'Some airlines and embassies turn you down.',
      needs: 'The agency’s registration and the trade licence.',
      paper: 'Membership certificate',
      optional: true,
    },
    {
      t: 'Hand in the accounts for the IATA review',
      confidence: 'medium',
      auth: 'IATA',
      site: 'https://www.iata.org',
      rep: 'Yearly',
      due: 'By the day that IATA names after your year ends',
      appliesIf: 'You issue tickets yourself as an IATA agent',
      why: 'IATA looks at the accounts each year, and sets the guarantee by them.',
      miss: 'No more tickets until it is done.',
      needs: 'Audited accounts and the bank guarantee.',
      paper: 'Result of the review',
    },
    {
      t: 'Renew the Hajj or Umrah licence',
      confidence: 'medium',
      auth: 'Ministry of Religious Affairs',
      site: 'https://hajj.gov.bd',
      rep: 'Every 3 years',
      due: 'Before the licence ends, and before registration for the season begins',
      appliesIf: 'You take pilgrims to Hajj or Umrah',
      why: 'Pilgrims travel only with licensed agencies, each with a number of people that it may take.',
      miss: 'No pilgrims this season.',
      needs: 'The old licence, the agency’s registration, tax papers, and the deposit.',
      paper: 'Hajj or Umrah licence',
    },
    {
      t: 'Renew the tour operator registration',
      confidence: 'low',
      auth: 'Ministry of Civil Aviation and Tourism',
      site: 'https://mocat.gov.bd',
      rep: 'Every 3 years',
      due: 'Before the registration ends',
      appliesIf: 'You run tours yourself',
      why: 'The Tour Operator and Tour Guide Act 2021 has tour operators registered apart from travel agencies.',
      miss: 'A fine, and tours that may not leave.',
      needs: 'The trade licence, proof of the tax return, and the names of your guides.',
      paper: 'Tour operator registration',
    },
    {
      t: 'Renew the recruiting licence',
      confidence: 'medium',
      auth: 'Manpower bureau (BMET)',
      site: 'https://bmet.gov.bd',
      rep: 'Every 3 years',
      due: 'Before the licence ends',
      appliesIf: 'You send people to work abroad',
      why: 'The Overseas Employment and Migrants Act 2013 lets only licensed agencies recruit.',
      miss: 'Recruiting without a licence is punished with prison.',
      needs: 'The old licence, the deposit, tax papers, and the list of people whom you sent.',
      paper: 'Recruiting licence',
    },
  ],
  sales: writeSales({
    style: 'meeting',
    word: 'Travel talk',
    stages: [
      ['Enquiry', 'Find out where to, when, how many and for how much.'],
      ['Planning', 'Talk the trip through, and show two or three ways to do it.'],
    ],
    closing: {
      t: 'Booking',
      goal: 'Check passports, take the payment, then book.',
      steps: [
        ['Send the offer', 'Price, what is in it, until when it holds, and what cancelling costs.'],
        ['Passports checked', 'Names as in the passport, and valid for six months after the trip.'],
      ],
    },
    customer: ['Traveller', 'Ask how it was, and write before the next holidays.'],
    sources: ['Facebook', 'Referral', 'Walk-in', 'Company account', 'Travel fair', 'Website'],
    messages: {
      intro: {
        subject: 'Your trip',
        body: `Assalamu alaikum {first name}, this is {my name}[ from {company}].

Thank you for {their enquiry}. When would you like to travel, from where, and how many are you? Then I'll look for the best way.`,
      },
      after: {
        subject: 'Your trip: next steps',
        body: `Thank you for the {meeting word}, {first name}.

I will send you the offer {when}. Fares change by the hour, so it holds only until the time that stands in it.`,
      },
    },
  }),
  people: {
    documents: ['NID', 'Passport, if they travel with groups', 'Two photos', 'Ticketing certificate, if any'],
    trainings: [
      'Booking system: search, hold, issue and cancel',
      'Reading fare rules before somebody pays',
      'Passports and personal data: what is kept, and for how long',
    ],
    steps: [
      before('tra-login', 'A', 'task', 'Open a login of their own for the booking system'),
      day1('tra-files', 'B', 'meeting', 'Follow one booking from the first call to the ticket'),
      week1('tra-names', 'J', 'practice', 'Check names and dates against passports', {
        count: 10,
        reviewer: 'B',
      }),
      weeks('tra-offer', 'J', 'practice', 'Write offers that somebody reads first', {
        count: 5,
        reviewer: 'M',
      }),
      weeks('tra-cancel', 'M', 'meeting', 'Refunds and changes: who pays for what'),
      weeks('tra-alone', ...signOff('Issues tickets alone', 'Issues tickets alone')),
      months('tra-trip', 'J', 'milestone', 'Your first group is back, and happy'),
    ],
  },
}
