/*
 * Fills the sample company with its own papers by drawing each as a letter and sending it through
 * the ordinary upload and save calls. Dates are kept as day offsets and worked out from the day of
 * the run, so deadlines stay equally near whenever the sample is made. The listed papers get a
 * type and dates; two more uploads are left without either. Calls run one after another, as a save
 * needs the id that its upload returned.
 */
import { addDays, todayBd } from '../../model/dates'
import type { DocumentAccess } from '../../model/documents/hub'
import type { SampleStep } from '../kernel/sample'
import { drawLetter } from '../kernel/sample-letter'

const OWNER = 'ayesha@padma.example'
const COMPANY = 'Padma Garments'

interface CompanyPaper {
  name: string
  type: string
  from: string
  text: string
  /** days from today */
  issued: number
  /**
   * Counted from today as well, not from the day of issue; left out for papers that never run out.
   */
  expires?: number
  access?: DocumentAccess
}

/**
 * Both offsets together give the term: the fire licence has 344 + 21 = 365 days, the lease 610 +
 * 1215 = 1825. The environmental clearance, at -6, has already run out.
 */
const PAPERS: CompanyPaper[] = [
  {
    name: 'Certificate of incorporation',
    type: 'incorporation',
    from: 'Registrar of Joint Stock Companies and Firms',
    issued: -3120,
    text: `certifies that ${COMPANY} Limited is this day incorporated under the Companies Act, 1994.`,
  },
  {
    name: 'Trade licence 2026-27',
    type: 'trade_licence',
    from: 'Gazipur City Corporation',
    issued: -160,
    expires: 205,
    text: `${COMPANY} may carry on business as a maker of garments at Board Bazar, Gazipur.`,
  },
  {
    name: 'Fire licence',
    type: 'fire_licence',
    from: 'Fire Service and Civil Defence',
    issued: -344,
    expires: 21,
    text: 'The factory building of six floors has been inspected. This licence is valid for one year.',
  },
  {
    name: 'Environmental clearance',
    type: 'environment',
    from: 'Department of Environment',
    issued: -371,
    expires: -6,
    text: 'Clearance for an orange category industry, to be renewed each year.',
  },
  {
    name: 'Factory lease',
    type: 'lease',
    from: 'Rahman Estates',
    issued: -610,
    expires: 1215,
    text: 'Floors one to six of the building at Board Bazar are let for five years.',
  },
  {
    name: 'Leave and attendance policy',
    type: 'policy',
    from: COMPANY,
    issued: -90,
    access: 'everyone',
    text: 'Everybody has ten days of casual leave and fourteen days of sick leave a year, and earned leave by days worked.',
  },
  {
    name: 'Minutes of the June board meeting',
    type: 'minutes',
    from: COMPANY,
    issued: -185,
    text: 'The board approved the accounts and the purchase of 40 sewing machines.',
  },
]

/** What came in this week and nobody has sorted yet. */
const UPLOADS = [
  ['Group insurance 2027.pdf', 'Green Delta', 'The lives of 312 workers are insured until 31 December 2027.'],
  [
    'scan0041.pdf',
    'Titas Thread Ltd',
    'Invoice 2211: 600 cones of polyester thread, Tk 84,000, due in 30 days.',
  ],
]

/** The company's own papers, as its founder keeps them. */
export const papers: SampleStep = {
  key: 'documents.papers',
  async run({ now, call }) {
    const today = todayBd(now)
    for (const { name, type, from, text, issued, expires, access } of PAPERS) {
      const day = addDays(today, issued)
      const letter = await drawLetter({ title: name, from, day, text })
      // older papers were brought over together
      const at = `${addDays(today, Math.max(issued, -190))}T05:00:00Z`
      // The incorporation paper, issued 3120 days ago, is uploaded 190 days ago; the policy, at
      // -90, on its own day.
      const added = await call(OWNER, at, 'documents.upload', { ...letter, type })
      // Without an id there is no document to save dates on, so the loop goes on with the next
      // paper.
      if (!('id' in added)) continue
      await call(OWNER, at, 'documents.save', {
        id: added.id,
        issued: day,
        ...(expires && { expires: addDays(today, expires) }),
        ...(access && { access }),
      })
    }
    for (const [name = '', from = '', text = ''] of UPLOADS) {
      const letter = await drawLetter({
        title: name.replace('.pdf', ''),
        from,
        day: addDays(today, -3),
        text,
      })
      // The file name replaces the one of the drawn letter, so scan0041.pdf stays as unhelpful as
      // it came. No type is passed and no save follows, which leaves the paper unsorted.
      await call(OWNER, `${addDays(today, -1)}T05:00:00Z`, 'documents.upload', { ...letter, name })
    }
  },
}
