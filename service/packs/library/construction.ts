/*
 * Describes builders, contractors and developers as data: permits and enlistments, the way from
 * enquiry to contract, and the first months on site. Unlike packs that borrow shared filings, it
 * writes out all of its own, each with title, authority and paper. They therefore pass through
 * suggestionsOf and wait for somebody's decision, and rulesIn finds nothing here to switch on.
 * Removing the pack then has no rule to hand over unless its record inherited one from another
 * pack.
 */
import { before, day1, months, signOff, week1, weeks } from '../../journeys'
import type { Pack } from './pack'
import { writeSales } from './write-sales'

/**
 * Five filings give the ids '1' to '5' in filingsOf, from the building permit to the electrical
 * licence. The permit has rep 'Once' and no code, as its date hangs on each site and not on the
 * calendar, while the enlistment has 'Y 06-30' to match 30 June in its due text. Two filings have
 * no site, so their findings come without a source. With the papers in front and the trainings
 * behind, the seven steps make nine entries for tradeSteps. signOff returns the remaining
 * arguments of weeks, which is why its result is spread after the id.
 */
export const construction: Pack = {
  id: 'construction',
  name: 'Construction',
  blurb: 'For builders, contractors and developers: permits, enlistments, and safe first days on site.',
  segments: ['contractor', 'builder', 'real estate', 'developer', 'interior', 'civil works', 'engineering'],
  group: 'Building and services',
  icon: 'hard-hat',
  filings: [
    {
      t: 'Get the building permit',
      confidence: 'medium',
      auth: 'RAJUK, or the authority of your city',
      site: 'https://rajuk.gov.bd',
      rep: 'Once',
      due: 'Before work begins on a site',
      appliesIf: 'You build or change a building for yourself or a client',
      why: 'Nobody may build without land use clearance and an approved plan. Each site needs its own.',
      miss: 'Work is stopped, and parts may have to be pulled down.',
      needs:
        'Papers of the land, land use clearance, soil test, and plans signed by an enlisted architect and engineer.',
      paper: 'Approved plan and building permit',
    },
    {
      t: 'Renew the enlistment as a contractor',
      confidence: 'medium',
      auth: 'PWD, LGED, RHD or whoever enlisted you',
      rep: 'Yearly',
      rule: 'Y 06-30',
      due: 'By 30 June, as public offices count their year',
      appliesIf: 'You build for public offices',
      why: 'Public offices give limited tenders only to contractors on their list.',
      miss: 'You can’t bid until you are on the list again.',
      needs: 'The old enlistment, trade licence, proof of the tax return, and the BIN.',
      paper: 'Enlistment certificate',
    },
    {
      t: 'Renew the e-GP registration',
      confidence: 'medium',
      auth: 'Public procurement (BPPA)',
      site: 'https://eprocure.gov.bd',
      rep: 'Yearly',
      due: 'A year after you last paid',
      appliesIf: 'You bid for public work',
      why: 'Public tenders run through the e-GP portal, which asks for a fee each year.',
      miss: 'The account is closed until you pay, also while a tender runs.',
      needs: 'The login of the company, and a member bank to pay at.',
      paper: 'Receipt of the renewal',
    },
    {
      t: 'Renew the registration as a developer',
      confidence: 'medium',
      auth: 'RAJUK, or the authority of your city',
      site: 'https://rajuk.gov.bd',
      rep: 'Every 5 years',
      due: 'Before the registration ends',
      appliesIf: 'You sell flats or plots',
      why: 'The Real Estate Development and Management Act 2010 lets only registered developers sell.',
      miss: 'A fine or prison, and contracts that buyers can question.',
      needs:
        'The old registration, trade licence, tax papers, and the architects and engineers who work for you.',
      paper: 'Developer’s registration',
    },
    {
      t: 'Renew the electrical contractor licence',
      confidence: 'low',
      auth: 'Electrical licensing board',
      rep: 'Yearly',
      due: 'Before the licence ends',
      appliesIf: 'You do the wiring yourself',
      why: 'Wiring of buildings is done or signed by licensed contractors.',
      miss: 'The building gets no connection until somebody licensed signs.',
      needs: 'The old licence, and the supervisors’ certificates.',
      paper: 'Electrical contractor licence',
    },
  ],
  sales: writeSales({
    style: 'meeting',
    word: 'Site visit',
    stages: [
      ['Enquiry', 'Find out what is to be built, where, by when and for how much.'],
      ['Site visit', 'See the place, measure it and meet whoever decides.'],
    ],
    closing: {
      t: 'Offer and contract',
      goal: 'Agree on scope, price and payment by stages, in writing.',
      steps: [
        ['Send the estimate', 'Quantities and rates, and what isn’t included.'],
        ['Agree on the contract', 'Stages, payments, and what happens when something is late.'],
      ],
    },
    customer: ['Client', 'Work is under way. Keep them posted each week.'],
    sources: ['Referral', 'Architect', 'Signboard on site', 'Facebook', 'Tender', 'Website'],
    messages: {
      intro: {
        subject: 'Your project',
        body: `Assalamu alaikum {first name}, this is {my name}[ from {company}].

Thank you for {their enquiry}. Where is the site, and what would you like to build? If you have a plan or photos, send them here.`,
      },
      after: {
        subject: 'After our {meeting word}',
        body: `Thank you for showing me the site, {first name}.

I will send you the estimate {when}, with quantities and rates, so that you can compare it.`,
      },
    },
  }),
  people: {
    documents: [
      'NID',
      'Two photos',
      'Somebody to call in an emergency',
      'Licence or certificate for drivers, operators, electricians and welders',
    ],
    trainings: [
      'Helmet, shoes and belt, and when each is worn',
      'Work at height and near open edges',
      'Electricity on site, and what to do after an accident',
    ],
    steps: [
      before('con-gear', 'A', 'task', 'Get a helmet, shoes and a vest in their size'),
      day1('con-walk', 'M', 'meeting', 'Walk the site: danger spots, first aid, who is in charge'),
      day1('con-gear-on', 'J', 'task', 'Show that your helmet, shoes and belt fit'),
      week1('con-plans', 'M', 'meeting', 'Read the drawings of the part they work on'),
      weeks('con-daily', 'J', 'practice', 'Write the daily report: people, material, progress', {
        count: 5,
        reviewer: 'M',
      }),
      weeks('con-alone', ...signOff('Works on site without somebody beside them', 'Works alone on site')),
      months('con-handover', 'J', 'task', 'Hand over a finished part with its checklist'),
    ],
  },
}
