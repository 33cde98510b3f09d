/*
 * Describes a medicine shop as a Pack: licences that build on one another, a short sales path from
 * request to regular customer, and the training of staff until they serve alone. Importing the
 * module runs writeSales and the step helpers once, and PACKS then hands out that single object.
 * The three parts support each other: the monthly filing clears expired medicine, and a staff step
 * looks three months ahead for what comes next. The prescription check returns in the sales stage,
 * the closing step and the practice, so a change to that rule has to be made in all three.
 */
import { before, day1, months, signOff, week1, weeks } from '../../journeys'
import type { Pack } from './pack'
import { CONTROLLED_MEDICINE } from './shared-filings'
import { writeSales } from './write-sales'

/**
 * The filings depend on each other. The drug licence needs the pharmacist's registration, and the
 * permit in CONTROLLED_MEDICINE asks for the drug licence, so one lapse holds up the next. Only
 * the shelf check has a rule: 'M+0 Dlast' goes with 'By the end of each month', which is the 30th
 * in April and the 31st in May. The licences end on a day of their own and are described in words
 * alone. For the fridge, two readings a day reach the count of 6 after three days. signOff is
 * spread behind the id, so its result must fit the remaining parameters of weeks in their order.
 */
export const pharmacy: Pack = {
  id: 'pharmacy',
  name: 'Pharmacy',
  blurb: 'For medicine shops: the drug licence, regular customers, and staff who hand out the right thing.',
  segments: ['medicine shop', 'drug store', 'chemist', 'model pharmacy', 'medicine wholesaler'],
  group: 'Health and food',
  icon: 'pill',
  filings: [
    {
      t: 'Renew the drug licence',
      confidence: 'medium',
      auth: 'Drug Administration (DGDA)',
      site: 'https://dgda.gov.bd',
      rep: 'Every 2 years',
      due: 'Before the licence ends',
      why: 'Medicine is only sold with a drug licence, which names the shop and its pharmacist.',
      miss: 'The shop can be closed, and its owner fined.',
      needs: 'The old licence, the trade licence, and the pharmacist’s registration.',
      paper: 'Drug licence',
    },
    {
      t: 'Renew the pharmacist’s registration',
      confidence: 'low',
      auth: 'Pharmacy Council',
      site: 'https://pcb.gov.bd',
      rep: 'Yearly',
      due: 'Before the registration card ends',
      why: 'The drug licence depends on a registered pharmacist who works in the shop.',
      miss: 'The drug licence isn’t renewed.',
      needs: 'The pharmacist’s card and certificate.',
      paper: 'Pharmacist’s registration',
    },
    CONTROLLED_MEDICINE,
    {
      t: 'Take expired medicine off the shelves',
      confidence: 'medium',
      auth: 'Drug Administration (DGDA)',
      site: 'https://dgda.gov.bd',
      rep: 'Monthly',
      rule: 'M+0 Dlast',
      due: 'By the end of each month',
      why: 'Inspectors look for expired and unregistered medicine first, and patients come to harm by it.',
      miss: 'A fine on the spot, and patients who don’t come back.',
      needs: 'The stock list with batches and dates.',
      paper: 'List of what was taken off',
    },
  ],
  sales: writeSales({
    style: 'direct',
    word: 'Visit',
    stages: [['Asked for medicine', 'Check the prescription and whether everything is in stock.']],
    closing: {
      t: 'Order',
      goal: 'Tell the price, agree on delivery or pick-up, and take the payment.',
      steps: [['Check the prescription', 'A pharmacist reads it before anything is packed.']],
    },
    customer: ['Regular customer', 'Remind them before their monthly medicine runs out.'],
    sources: ['Walk-in', 'Phone call', 'WhatsApp', 'Doctor nearby', 'Facebook', 'Referral'],
    messages: {
      intro: {
        subject: 'Your medicine',
        body: `Assalamu alaikum {first name}, this is {my name}[ from {company}].

Thank you for {their enquiry}. Please send a photo of the prescription, and I'll tell you what we have and what it costs.`,
      },
      later: {
        subject: 'Your monthly medicine',
        body: `Thank you for telling me, {first name}. I will ask again {when}, before your medicine runs out.

If you need something earlier, just write to me.`,
      },
    },
  }),
  people: {
    documents: ['NID', 'Two photos', 'Pharmacy Council registration, for pharmacists', 'Last certificate'],
    trainings: [
      'Reading a prescription, and when to call the doctor',
      'Medicine that is only given on prescription',
      'The cold chain for insulin and vaccines',
    ],
    steps: [
      before('pha-card', 'A', 'document', 'Check their registration, and add a copy to the licence file'),
      day1('pha-shelves', 'B', 'meeting', 'Go through the shelves: groups, look-alikes, the fridge'),
      week1('pha-watch', 'J', 'practice', 'Pack prescriptions that a pharmacist checks', {
        count: 20,
        reviewer: 'M',
      }),
      week1('pha-fridge', 'J', 'practice', 'Write down the fridge’s temperature, morning and evening', {
        count: 6,
        reviewer: 'B',
      }),
      weeks('pha-expiry', 'J', 'task', 'Find everything that expires within three months'),
      weeks('pha-alone', ...signOff('Serves customers alone', 'Serves customers alone')),
      months('pha-order', 'J', 'task', 'Order stock for a week by what was sold'),
    ],
  },
}
