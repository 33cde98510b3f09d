import { addDays, todayBd } from '../../model/dates'
import { askDefaults } from '../../model/secretarial/answers'
import type { DecisionAnswers, MeetingRecord, OfficeRole } from '../../model/secretarial/book'
import { bookView } from '../../model/secretarial/book-view'
import { withDecisionSpecs } from '../../model/secretarial/decisions/decisions'
import type { IssueDraft } from '../../model/secretarial/issue/draft'
import { issuePack } from '../../model/secretarial/issue/pack'
import { saveCompanyPapers } from '../kernel/company-details'
import type { Sample, SampleStep } from '../kernel/sample'
import { drawnSignature } from '../letters'
import { People } from '../people'

const OWNER = 'ayesha@padma.example'
const SET_UP = '2026-06-07T05:00:00Z'
const INCORPORATED = '2016-02-14'

interface SampleDirector {
  name: string
  /** their address here, if they are a colleague */
  email?: string
  father: string
  relation: 'daughter of' | 'son of'
  address: string
  occupation: string
  shares: number
  roles: OfficeRole[]
}

const DIRECTORS: SampleDirector[] = [
  {
    name: 'Ayesha Rahman',
    email: OWNER,
    father: 'Mizanur Rahman',
    relation: 'daughter of',
    address: 'House 21, Road 7, Dhanmondi, Dhaka 1205',
    occupation: 'Business',
    shares: 60_000,
    roles: ['director', 'managing_director'],
  },
  {
    name: 'Kamal Hossain',
    email: 'kamal@padma.example',
    father: 'Abul Hossain',
    relation: 'son of',
    address: 'Flat 5B, 44 Green Road, Dhaka 1205',
    occupation: 'Chartered accountant',
    shares: 25_000,
    roles: ['director'],
  },
  {
    name: 'Rokeya Rahman',
    father: 'Nurul Islam',
    relation: 'daughter of',
    address: 'House 21, Road 7, Dhanmondi, Dhaka 1205',
    occupation: 'Retired professor',
    shares: 15_000,
    roles: ['director', 'chairman'],
  },
]

/** The sample company's book: three directors who hold its shares, a board meeting whose minutes are signed, and one called. */
export const companyBookBefore: SampleStep = {
  key: 'secretarial.book',
  async run(sample) {
    const { call, now } = sample
    sample.inside(SET_UP, change =>
      saveCompanyPapers(change, { incorporated: INCORPORATED, yearEnd: '30 June', bank: 'Padma Delta Bank' }),
    )
    await call(OWNER, SET_UP, 'cosec.settings.save', {
      authorised: 50_000_000,
      nominal: 100,
      circulation: 'yes',
      lastNo: { board: 41, circular: 6, agm: 9, egm: 1 },
    })
    const ids: string[] = []
    for (const director of DIRECTORS) ids.push(await addDirector(sample, director))
    const [ayesha = '', kamal = '', rokeya = ''] = ids

    await call(OWNER, SET_UP, 'sign.mine.save', await drawnSignature())
    const held = addDays(todayBd(now), -33)
    const present = { present: [ayesha, kamal], leave: [rokeya], time: '11:00' }
    await issue(sample, held, 'both', held, { ...present, chairId: ayesha, end: '12:10' }, [
      [
        'bank-open',
        { bank: 'Padma Delta Bank', branch: 'Gazipur', signatories: [ayesha, kamal], signerId: ayesha },
      ],
      [
        'policy',
        { what: 'The lease of the second cutting hall', party: 'Konabari Estates', signerId: kamal },
      ],
    ])
    const next = addDays(todayBd(now), 9)
    await issue(sample, addDays(todayBd(now), -1), 'call', next, { time: '11:00', chairId: rokeya }, [
      ['policy', { what: 'The budget for next year', signerId: ayesha }],
    ])
  },
}

async function addDirector({ call, inside }: Sample, director: SampleDirector) {
  const { shares, roles, email, ...person } = director
  const personId = email && inside(SET_UP, change => change.records(People).first({ email })?.id)
  const { id: holderId } = await call(OWNER, SET_UP, 'cosec.person.save', {
    ...person,
    nationality: 'Bangladeshi',
    ...(personId && { personId, email }),
  })
  for (const role of roles)
    await call(OWNER, SET_UP, 'cosec.setup.office', { holderId, role, from: INCORPORATED })
  const holding = { holderId, shares, on: INCORPORATED, subscriber: false, money: 'received' } as const
  await call(OWNER, SET_UP, 'cosec.setup.holding', holding)
  return holderId
}

/** As the editor does, with every paper that is offered. */
async function issue(
  { call }: Sample,
  on: string,
  stage: 'call' | 'both',
  date: string,
  meeting: MeetingRecord,
  decisions: [key: string, answers: DecisionAnswers][],
) {
  const at = `${on}T07:00:00Z`
  const book = await call(OWNER, at, 'cosec.boot')
  const view = bookView(book, on)
  const known = decisions.map(([key, answers], place) => ({ uid: `item${place}`, key, answers }))
  const items = withDecisionSpecs(known).map(({ spec, answers, ...item }) => ({
    ...item,
    title: '',
    wording: '',
    answers: askDefaults(spec, answers, view, { kind: 'board', date, no: book.next.board, certs: [] }),
  }))
  const draft: IssueDraft = { stage, kind: 'board', date, meeting, items }
  const { papers, context } = issuePack(book, draft, { today: on, me: '', seal: false })
  await call(OWNER, at, 'cosec.issue', {
    ...draft,
    no: context.no,
    certs: context.certs,
    papers: papers.filter(paper => paper.on).map(({ key }) => ({ key })),
    seal: false,
    letterhead: true,
    asks: false,
  })
}
