/*
 * Describes the clinic trade as one value, with nothing in it that depends on a company. Its three
 * large parts go separate ways when addPack takes it: filings become suggestions or switched-on
 * rules, sales is handed to sellAs, and people becomes the steps of the joining journey. Filings
 * that other trades need too come from the shared ones, and two of them get a condition that fits
 * clinics. The helpers for sales and steps run once, when the module is loaded.
 */
import { before, day1, months, signOff, week1, weeks } from '../../journeys'
import type { Pack } from './pack'
import { CONTROLLED_MEDICINE, ENVIRONMENT, FIRE_LICENCE } from './shared-filings'
import { writeSales } from './write-sales'

/**
 * The id is the key of the pack's record and the start of two step ids, 'clinic-papers' and
 * 'clinic-trainings'. The name goes into the origin of the suggestions and the name of the
 * journey, so after a change of name removePack looks for another origin than the stored
 * suggestions carry. In the shared filings appliesIf stands after the spread, since an earlier one
 * would give way to a condition in the constant. The first filing says its date twice, as 'Y
 * 06-30' and as 30 June in due, and the two have to agree.
 */
export const clinic: Pack = {
  id: 'clinic',
  name: 'Clinic and diagnostics',
  blurb:
    'For clinics, labs and small hospitals: licences of rooms and machines, and patients who are called back.',
  segments: ['hospital', 'diagnostic centre', 'lab', 'dental', 'physiotherapy', 'doctor’s chamber'],
  group: 'Health and food',
  icon: 'stethoscope',
  filings: [
    {
      t: 'Renew the clinic or diagnostic licence',
      confidence: 'medium',
      auth: 'Health services (DGHS)',
      site: 'https://dghs.gov.bd',
      rep: 'Yearly',
      rule: 'Y 06-30',
      due: 'By 30 June; begin in April, as somebody may visit first',
      why: 'Private clinics, hospitals and labs each need a licence from the health directorate.',
      miss: 'The clinic can be closed on the spot.',
      needs:
        'The old licence, trade licence, tax papers, environmental clearance, and the list of doctors and nurses.',
      paper: 'Clinic or diagnostic licence',
    },
    {
      t: 'Renew the radiation licence',
      confidence: 'medium',
      auth: 'Atomic energy regulator (BAERA)',
      site: 'https://baera.gov.bd',
      rep: 'Yearly',
      due: 'Before the licence ends',
      appliesIf: 'You have an X-ray, CT or another machine with radiation',
      why: 'Each machine and its room are licensed, and staff wear badges that measure what they get.',
      miss: 'The machine is sealed.',
      needs: 'The old licence, the machine’s quality test, and the badges’ readings.',
      paper: 'Radiation licence',
    },
    { ...ENVIRONMENT, appliesIf: 'You run a hospital, a clinic with beds, or a lab' },
    {
      t: 'Renew the contract for medical waste',
      confidence: 'medium',
      auth: 'City corporation or municipality',
      rep: 'Yearly',
      due: 'Before the contract ends',
      why: 'Needles, blood and dressings are kept apart and collected by somebody who may burn or bury them.',
      miss: 'A fine, and a licence that isn’t renewed.',
      needs: 'The contract, and the register of what was handed over.',
      paper: 'Contract for medical waste',
    },
    { ...FIRE_LICENCE, appliesIf: 'Patients stay in your building' },
    CONTROLLED_MEDICINE,
  ],
  sales: writeSales({
    style: 'meeting',
    word: 'Appointment',
    stages: [
      ['Asked', 'Find out what they need, and which doctor or test fits.'],
      ['Appointment', 'Give them a time, remind them, and see them.'],
    ],
    closing: {
      t: 'Treatment',
      goal: 'Agree on tests or treatment, its price, and the next date.',
      steps: [['Report handed over', 'They have their report and know whom to show it to.']],
    },
    customer: ['Patient', 'Call them when a check-up is due.'],
    sources: ['Walk-in', 'Referred by a doctor', 'Phone call', 'Facebook', 'Company contract', 'Website'],
    messages: {
      intro: {
        subject: 'Your appointment',
        body: `Assalamu alaikum {first name}, this is {my name}[ from {company}].

Thank you for {their enquiry}. Which day suits you? Please don't write about your illness here; we talk about it when you come.`,
      },
      reminder: {
        subject: 'Your appointment {when}',
        body: `Assalamu alaikum {first name}, your appointment is {when}.

Please bring earlier reports and the names of your medicine. If you can't come, write to me, so that somebody else can have the time.`,
      },
    },
  }),
  people: {
    documents: [
      'NID',
      'Two photos',
      'BMDC, nursing or technologist’s registration',
      'Certificates of study',
      'Proof of hepatitis B vaccination',
    ],
    trainings: [
      'Clean hands, gloves and needles',
      'Sorting waste by the colour of the bin',
      'What patients tell stays here',
    ],
    steps: [
      before('cli-register', 'A', 'document', 'Check their registration and until when it runs'),
      day1('cli-round', 'M', 'meeting', 'A round: rooms, emergency trolley, who is called when'),
      week1('cli-needle', 'M', 'meeting', 'What to do after a prick with a used needle'),
      week1('cli-names', 'J', 'practice', 'Ask for name and age before each test or medicine', {
        count: 10,
        reviewer: 'B',
      }),
      weeks('cli-shift', 'J', 'practice', 'Work shifts beside somebody experienced', {
        count: 5,
        reviewer: 'M',
      }),
      weeks('cli-alone', ...signOff('Works a shift alone', 'Works a shift alone')),
      months('cli-emergency', 'J', 'practice', 'Take part in an emergency drill', {
        count: 1,
        reviewer: 'M',
      }),
    ],
  },
}
