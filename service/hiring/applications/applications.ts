import { wallTimeOf } from '../../../model/dates'
import type { ApplicantSource, ApplicationState } from '../../../model/hiring/application'
import type { PromisedGrade } from '../../grades'
import { kind } from '../../kernel/store/kind'
import { seenOfJobs } from '../sight'

/**
 * Somebody who applies for a job: what lists show, sort and count. Its id is short, as reviewers of a blind job know
 * nobody by anything else; what was answered lies in its answer sheet.
 */
export interface StoredApplication extends ForLists {
  /** in the address of the applicant's own page */
  uid: string
  /** who applies, across all companies */
  candidate: string
  job: string
  edition: string
  name: string
  email: string
  phone: string
  /** nobody finds them by name, e-mail or phone until a decision */
  isBlind: boolean
  source: ApplicantSource
  /** the job's link that they came through, or empty */
  link: string
  device: string
  status: ApplicationState
  held: boolean
  /** where they are: "Form", or the title of a step */
  stage: string
  /** steps that they have begun */
  reached: string[]
  startedAt: string
  finishedAt: string
  submittedAt: string
  decidedAt: string
  decidedBy: string
  /** points of a hundred, once something was marked */
  autoScore: number | null
  /** the share of its points that each marked question got */
  marks: Record<string, number>
  reviewScore: number | null
  reviews: number
  /** whoever scored it already sees what the others say */
  scoredBy: string[]
  knockedOut: boolean
  /** signals that reviewers see, such as leaving the page */
  flags: number
  /** who meets them, in a live call or an interview apart from the steps */
  panel: string[]
  /** in People, once hired */
  personId: string
  /** the grade and pay on which they start, once they join */
  promised?: PromisedGrade | undefined
  /** when what tells who they are was removed */
  purgedAt: string
  /** when their recordings were removed, which may be earlier */
  unrecordedAt: string
}

/** What lists are ordered and narrowed by, as the rest of a record tells it. */
export interface ForLists {
  /** empty while nobody is to know who it is: an order would tell */
  byName: string
  /** when it was sent, or begun */
  byTime: string
  /** below all others without a score */
  byAuto: number
  byReview: number
  /** when they began, in Dhaka: 0 is Sunday */
  dow: number
  hour: number
}

/** The record with what lists ask of it. */
export function forLists<Some extends Omit<StoredApplication, keyof ForLists>>(
  application: Some,
): Some & ForLists {
  const { isBlind, name, submittedAt, startedAt, autoScore, reviewScore } = application
  const began = wallTimeOf(new Date(startedAt))
  return {
    ...application,
    byName: isBlind ? '' : name.toLowerCase(),
    byTime: submittedAt || startedAt,
    byAuto: autoScore ?? -1,
    byReview: reviewScore ?? -1,
    dow: began.getUTCDay(),
    hour: began.getUTCHours(),
  }
}

export const Applications = kind<StoredApplication>('application', {
  area: 'hiring',
  seenBy: seenOfJobs,
  history: true,
  onChange: (_before, after) => forLists(after),
  upgrades: [old => forLists({ reached: [], scoredBy: [], unrecordedAt: '', ...old })],
  unique: ['uid'],
  columns: [
    'uid',
    'candidate',
    'job',
    'source',
    'link',
    'status',
    'startedAt',
    'submittedAt',
    'decidedAt',
    'autoScore',
    'reviewScore',
    'personId',
    ...(['held', 'stage', 'device', 'purgedAt', 'unrecordedAt'] as const),
    ...(['byName', 'byTime', 'byAuto', 'byReview', 'dow', 'hour'] as const),
  ],
  lists: ['panel', 'reached', 'scoredBy'],
  indexes: [
    ['candidate'],
    ['personId', 'status'],
    ['link'],
    ['submittedAt'],
    ['startedAt'],
    ['byTime'],
    ['byName'],
    ['byAuto'],
    ['byReview'],
    ['status', 'byTime'],
    ['status', 'held', 'byTime'],
    // holds all that filters ask, so that counting tens of thousands opens none of them
    [
      'status',
      'held',
      'job',
      'stage',
      'source',
      'device',
      'dow',
      'hour',
      'byAuto',
      'startedAt',
      'submittedAt',
    ],
    ['job', 'status', 'held', 'byTime'],
    ['job', 'byTime'],
    ['job', 'status', 'submittedAt'],
    ['purgedAt', 'status', 'decidedAt'],
    ['unrecordedAt', 'decidedAt'],
  ],
  foundBy: { texts: ['name', 'email'], phones: ['phone'], asHeard: true, unless: 'isBlind' },
})
