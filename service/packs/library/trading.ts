/*
 * Provides the Pack for importers, wholesalers and distributors: papers for the port and the
 * scales, a sales process that wins dealers, and steps that lead new staff to taking orders and
 * money alone. IMPORT_EXPORT is a pointer into the compliance library, PRODUCT_MARK a full entry
 * shared with the online shop, and the remaining filings belong to this trade. The object is
 * complete as soon as the module has loaded, because writeSales and the step helpers run during
 * import. Credit is a thread through it all: it is agreed in closing, practised with cheques in
 * the trainings, and followed up in trd-due.
 */
import { before, day1, months, signOff, week1, weeks } from '../../journeys'
import type { Pack } from './pack'
import { IMPORT_EXPORT, PRODUCT_MARK } from './shared-filings'
import { writeSales } from './write-sales'

/**
 * Order matters among the papers: the import and export registration asks for a valid chamber
 * membership, so a membership that lapses also blocks the registration and the letter of credit.
 * None of the filings written here has a rule, since their days follow from a membership, a stamp
 * or a first sale. Scales stamped on 8 March are due again on 8 March a year later. The steps
 * written as practice pass a count and a reviewer, such as 10 visits or 3 new dealers. Step ids
 * begin with 'trd-', which keeps them apart from the 'tra-' ids of the travel pack.
 */
export const trading: Pack = {
  id: 'trading',
  name: 'Trading and import',
  blurb:
    'For importers, wholesalers and distributors: registrations for the port, and dealers who order again.',
  segments: ['importer', 'exporter', 'wholesale', 'distributor', 'dealer', 'indenting', 'C&F', 'shop'],
  group: 'Making and trading',
  icon: 'ship',
  filings: [
    IMPORT_EXPORT,
    {
      t: 'Renew the chamber or association membership',
      confidence: 'medium',
      auth: 'Your chamber or trade association',
      rep: 'Yearly',
      due: 'Before the membership ends, for many with the calendar year',
      why: 'The import and export registration asks for a valid membership.',
      miss: 'The registration isn’t renewed, and with it no letter of credit.',
      needs: 'The trade licence and proof of the tax return.',
      paper: 'Membership certificate',
    },
    PRODUCT_MARK,
    {
      t: 'Have scales and measures verified',
      confidence: 'medium',
      auth: 'Standards and Testing (BSTI)',
      site: 'https://bsti.gov.bd',
      rep: 'Yearly',
      due: 'A year after the last stamp',
      appliesIf: 'You sell by weight, length or volume',
      why: 'Scales and measures used in trade carry a stamp that is renewed each year.',
      miss: 'A fine, and scales that are taken away.',
      needs: 'The scales, and the last certificate.',
      paper: 'Verification certificate',
    },
    {
      t: 'Register the goods that you pack',
      confidence: 'low',
      auth: 'Standards and Testing (BSTI)',
      site: 'https://bsti.gov.bd',
      rep: 'Once',
      due: 'Before the first packet is sold',
      appliesIf: 'You pack goods under your own name',
      why: 'Packets show weight, price, maker and dates, and whoever packs them is registered.',
      miss: 'Goods are taken off the shelves.',
      needs: 'The design of the packet, and the trade licence.',
      paper: 'Registration as a packer',
    },
  ],
  sales: writeSales({
    style: 'meeting',
    word: 'Visit',
    stages: [
      ['New dealer', 'Find out what they sell, how much, and who supplies them today.'],
      ['Visit', 'Show samples and the price list, and see their shop.'],
    ],
    closing: {
      t: 'First order',
      goal: 'Agree on prices, credit and delivery, and take a small first order.',
      steps: [
        ['Agree on credit', 'How much, for how many days, and against which cheque.'],
        ['Samples delivered', 'They have what they want to show their customers.'],
      ],
    },
    customer: ['Dealer', 'Call before they run out.'],
    sources: ['Market visit', 'Referral', 'Phone call', 'Trade fair', 'Facebook', 'Old customer'],
    messages: {
      intro: {
        subject: 'Our price list',
        body: `Assalamu alaikum {first name}, this is {my name}[ from {company}].

Thank you for {their enquiry}. Which goods do you need, and how many a month? I'll send you the price for that quantity.`,
      },
      after: {
        subject: 'Your first order',
        body: `Thank you for your time, {first name}.

I will send you the prices that we talked about {when}. Begin with a small order, and see how it sells.`,
      },
    },
  }),
  people: {
    documents: ['NID', 'Two photos', 'Two guarantors with their NID', 'Driving licence, for drivers'],
    trainings: [
      'Goods, prices and who may give a discount',
      'Cash and cheques: receipt first, then the next customer',
      'Lifting and stacking without getting hurt',
    ],
    steps: [
      before('trd-area', 'M', 'task', 'Decide on their market or their part of the store'),
      day1('trd-stock', 'B', 'meeting', 'A round through the store: what sells, what breaks'),
      week1('trd-visits', 'J', 'practice', 'Visit dealers with your buddy', { count: 10, reviewer: 'B' }),
      week1('trd-challan', 'J', 'practice', 'Write delivery notes that match the goods', {
        count: 5,
        reviewer: 'M',
      }),
      weeks('trd-due', 'M', 'meeting', 'Who owes what, and how to ask for it'),
      weeks('trd-alone', ...signOff('Takes orders and money alone', 'Takes orders and money alone')),
      months('trd-new', 'J', 'practice', 'Win a new dealer', { count: 3, reviewer: 'M' }),
    ],
  },
}
