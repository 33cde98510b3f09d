/*
 * Describes factories that sew for buyers as data: licences of the floor, the way from sample to
 * order, and the first months on the line. Its filings come in three kinds side by side: shared
 * ones, one that points to a rule of the compliance library, and trade filings written out here.
 * addPack sorts them by isKnown, so the library rule is switched on while the written ones are
 * suggested. Their order in the list matters only for display, where it gives the ids.
 */
import { before, day1, months, signOff, week1, weeks } from '../../journeys'
import type { Pack } from './pack'
import { ENVIRONMENT, FIRE_LICENCE, IMPORT_EXPORT } from './shared-filings'
import { writeSales } from './write-sales'

/**
 * The filing with rule 'OB-040' has no title, authority or frequency of its own, as filingsOf
 * looks them up through obligation; only its confidence, due text and condition are set here. It
 * can be 'high' because it never reaches SURENESS, which the membership and the boiler do with
 * 'medium', for confidence 3. It stands third, so its row has the id '3'. The boiler has no site,
 * which leaves its sources empty. The documents and trainings aren't steps themselves:
 * joiningSteps makes each list the checklist of one step, 'garments-papers' and
 * 'garments-trainings', around the seven written here.
 */
export const garments: Pack = {
  id: 'garments',
  name: 'Knitwear and garments',
  blurb: 'For factories that sew for buyers: licences of the floor, from first sample to repeat order.',
  segments: ['garments factory', 'knitwear', 'woven', 'sweater', 'textile', 'buying house', 'RMG'],
  group: 'Making and trading',
  icon: 'shirt',
  filings: [
    FIRE_LICENCE,
    { ...IMPORT_EXPORT, appliesIf: 'You import or export under your own name' },
    {
      rule: 'OB-040',
      confidence: 'high',
      due: 'Every 3 years, counted from the licence’s own day',
      appliesIf: 'You bring in fabric or accessories without paying duty',
    },
    ENVIRONMENT,
    {
      t: 'Renew the BGMEA or BKMEA membership',
      confidence: 'medium',
      auth: 'BGMEA or BKMEA',
      site: 'https://bgmea.com.bd',
      rep: 'Yearly',
      due: 'Before the membership certificate ends',
      appliesIf: 'You export garments',
      why: 'The associations issue the utilisation declarations with which duty-free material is cleared.',
      miss: 'No declaration, so material waits at the port.',
      needs: 'The old certificate, the trade licence, and the export registration.',
      paper: 'Membership certificate',
    },
    {
      t: 'Have the boiler inspected',
      confidence: 'medium',
      auth: 'Chief Inspector of Boilers',
      rep: 'Yearly',
      due: 'Before the boiler’s certificate ends',
      appliesIf: 'You have a steam boiler, such as for ironing',
      why: 'A boiler runs only with a certificate, which an inspector renews after looking at it.',
      miss: 'A fine, and an insurer that may not pay after an accident.',
      needs: 'The old certificate, a clean and cold boiler, and its operator’s papers.',
      paper: 'Boiler certificate',
    },
  ],
  sales: writeSales({
    style: 'meeting',
    word: 'Sample review',
    stages: [
      ['Enquiry', 'Find out style, quantity, target price and delivery date.'],
      ['Sample', 'Make the sample, show it and note every comment.'],
    ],
    closing: {
      t: 'Price and order',
      goal: 'Agree on price, payment and delivery, and get the order in writing.',
      steps: [
        ['Send the costing', 'Fabric, trims, making and margin, with the date until which it holds.'],
        ['Sample approved', 'The buyer signed the sample after which the order is sewn.'],
      ],
    },
    customer: ['Buyer', 'Orders are running. Ask early for the next season.'],
    sources: ['Buying house', 'Trade fair', 'Referral from a buyer', 'LinkedIn', 'Website', 'Email'],
    messages: {
      intro: {
        subject: 'Your enquiry with {company}',
        body: `Dear {first name}, this is {my name}[ from {company}].

Thank you for {their enquiry}. Could you send me the tech pack or a photo, the quantity, and the date by which you need it? Then I can work out a price.`,
      },
      after: {
        subject: 'Your comments on the sample',
        body: `Thank you for the {meeting word}, {first name}.

We are working on your comments. I will get back to you {when} with the corrected sample and the price.`,
      },
    },
  }),
  people: {
    documents: [
      'NID or birth certificate, which also shows their age',
      'Four photos',
      'Proof of address from the union or ward',
      'Bank or mobile account for the salary',
      'Certificate of the last factory, if any',
    ],
    trainings: [
      'Fire drill and ways out',
      'Safe use of their machine, with needle guard and eye guard',
      'Masks, first aid and whom to tell about harassment',
    ],
    steps: [
      before('gar-fit', 'A', 'document', 'Have the doctor confirm that they are fit for the work'),
      day1('gar-line', 'M', 'meeting', 'Show them their line, their machine and their supervisor'),
      week1('gar-needle', 'J', 'practice', 'Change a needle and hand in every broken piece', {
        count: 3,
        reviewer: 'M',
      }),
      week1('gar-quality', 'M', 'meeting', 'Go through the faults that inspectors look for'),
      weeks('gar-pace', 'J', 'practice', 'Sew your operation to the sample, with nothing to redo', {
        count: 5,
        reviewer: 'M',
      }),
      weeks('gar-alone', ...signOff('Works alone on the line', 'Works alone on the line')),
      months('gar-second', 'M', 'task', 'Teach them a second operation'),
    ],
  },
}
