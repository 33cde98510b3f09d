/*
 * Puts together the Pack for restaurants and caterers, with duties around food, fire and gas, a
 * sales process for events, and the first months of a new colleague. Filings mix three sources:
 * FIRE_LICENCE points into the compliance library, TRADEMARK is shared with other packs, and the
 * rest are written out here. A reader has to pass them through isKnown before using t, auth or
 * why, which FIRE_LICENCE lacks. writeSales turns the event stages and messages into the sales
 * part during import. Sales are about bookings, not about single meals, so stages, closing and
 * messages speak of a day, a number of guests and an advance.
 */
import { before, day1, months, signOff, week1, weeks } from '../../journeys'
import type { Pack } from './pack'
import { FIRE_LICENCE, TRADEMARK } from './shared-filings'
import { writeSales } from './write-sales'

/**
 * Conditions in appliesIf are sentences, and their limits lie in the wording: 30 seats are enough
 * for the restaurant licence, but ten cylinders need no gas licence and eleven do. 'Q+0 Dlast'
 * matches 'By the end of each quarter', so the first check of a year falls on 31 March. Health
 * examinations have no rule, since they count from the last one: staff examined on 12 May are due
 * again on 12 May. The day is promised only against the advance, in the closing step and in the
 * 'after' message alike; keep the two in agreement. Both res-uniform and res-round come before any
 * practice in the kitchen.
 */
export const restaurant: Pack = {
  id: 'restaurant',
  name: 'Restaurant',
  blurb:
    'For restaurants, cafés and caterers: food safety, table and event bookings, and a clean first shift.',
  segments: ['café', 'catering', 'fast food', 'bakery', 'cloud kitchen', 'sweet shop', 'food'],
  group: 'Health and food',
  icon: 'utensils',
  filings: [
    FIRE_LICENCE,
    {
      t: 'Renew the restaurant licence',
      confidence: 'low',
      auth: 'Deputy Commissioner’s office',
      rep: 'Yearly',
      due: 'Before the licence ends',
      appliesIf: 'You have seats for 30 guests or more',
      why: 'The Hotel and Restaurant Act 2014 has larger restaurants registered and licensed by the district.',
      miss: 'A fine, or a closed door.',
      needs: 'The old licence, the trade licence, and health certificates of the staff.',
      paper: 'Restaurant licence',
    },
    {
      t: 'Have kitchen and serving staff examined',
      confidence: 'medium',
      auth: 'City corporation or municipality',
      rep: 'Yearly',
      due: 'A year after the last examination',
      why: 'Whoever touches food needs to be free of illness that passes on with it. Inspectors ask for the papers.',
      miss: 'A fine, and guests who fall ill.',
      needs: 'A list of the people, and a doctor or the health office.',
      paper: 'Health certificates of the staff',
    },
    {
      t: 'Check the kitchen against the food safety rules',
      confidence: 'medium',
      auth: 'Food Safety Authority (BFSA)',
      site: 'https://bfsa.gov.bd',
      rep: 'Quarterly',
      rule: 'Q+0 Dlast',
      due: 'By the end of each quarter',
      why: 'The authority grades restaurants, and fines them for dirt, old oil and food without a date.',
      miss: 'Fines under the Food Safety Act 2013, often in front of guests.',
      needs: 'The authority’s checklist, and half an hour before the kitchen opens.',
      paper: 'Filled-in checklist',
    },
    {
      t: 'Renew the licence to store gas cylinders',
      confidence: 'low',
      auth: 'Department of Explosives',
      site: 'https://explosives.gov.bd',
      rep: 'Yearly',
      due: 'Before the licence ends',
      appliesIf: 'You keep more than ten LPG cylinders',
      why: 'From a certain amount on, gas may only be stored with a licence.',
      miss: 'A fine, and an insurer that may not pay after a fire.',
      needs: 'The old licence, and a plan of where the cylinders stand.',
      paper: 'Licence to store gas',
    },
    TRADEMARK,
  ],
  sales: writeSales({
    style: 'meeting',
    word: 'Tasting',
    stages: [
      ['Event enquiry', 'Find out the day, the number of guests and the budget.'],
      ['Tasting', 'Let them taste the menu and see the place.'],
    ],
    closing: {
      t: 'Booking',
      goal: 'Agree on menu, price and advance, and keep the day free.',
      steps: [
        ['Send the menu', 'Dishes, price for each guest, and what comes on top.'],
        ['Advance received', 'The day is theirs once it’s paid.'],
      ],
    },
    customer: ['Guest', 'Thank them, and ask again before the same day next year.'],
    sources: ['Walk-in', 'Facebook', 'Phone call', 'Referral', 'Food delivery app', 'Company order'],
    messages: {
      intro: {
        subject: 'Your event with {company}',
        body: `Assalamu alaikum {first name}, this is {my name}[ from {company}].

Thank you for {their enquiry}. For which day and how many guests? Tell me what you like, and I'll put a menu together.`,
      },
      after: {
        subject: 'Your menu',
        body: `Thank you for coming, {first name}. I hope you liked it.

I will send you the final menu and price {when}. With the advance, the day is yours.`,
      },
    },
  }),
  people: {
    documents: ['NID', 'Two photos', 'Health certificate', 'Address of their family'],
    trainings: [
      'Clean hands, hair and uniform',
      'Raw and cooked food apart, and everything with a date',
      'Gas, hot oil and the fire blanket',
    ],
    steps: [
      before('res-uniform', 'A', 'task', 'Get two uniforms in their size'),
      day1('res-round', 'B', 'meeting', 'A round: kitchen, store, hand wash, gas tap'),
      day1('res-menu', 'J', 'task', 'Learn the menu: what is in it, what is hot, what has nuts'),
      week1('res-shadow', 'J', 'practice', 'Work busy hours beside your buddy', { count: 4, reviewer: 'B' }),
      week1('res-close', 'J', 'practice', 'Close the kitchen by the list', { count: 2, reviewer: 'M' }),
      weeks('res-complaint', 'M', 'meeting', 'What to say when a guest isn’t happy'),
      weeks('res-alone', ...signOff('Has a section of their own', 'Has a section of their own')),
      months('res-idea', 'J', 'task', 'Suggest one thing that would save time or waste'),
    ],
  },
}
