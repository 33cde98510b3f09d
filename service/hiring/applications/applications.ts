import type { ApplicantSource, ApplicationState } from '../../../model/hiring/application'
import { kind } from '../../kernel/store/kind'
import { seenOfJobs } from '../sight'

/**
 * Somebody who applies for a job: what lists show, sort and count. Its id is short, as reviewers of a blind job know
 * nobody by anything else; what was answered lies in its answer sheet.
 */
export interface StoredApplication {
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
  knockedOut: boolean
  /** signals that reviewers see, such as leaving the page */
  flags: number
  /** who meets them in a live call */
  panel: string[]
  /** in People, once hired */
  personId: string
  /** when what tells who they are was removed */
  purgedAt: string
}

export const Applications = kind<StoredApplication>('application', {
  area: 'hiring',
  seenBy: seenOfJobs,
  history: true,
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
  ],
  lists: ['panel'],
  indexes: [
    ['uid'],
    ['candidate'],
    ['personId'],
    ['link'],
    ['submittedAt'],
    ['startedAt'],
    ['status', 'submittedAt'],
    ['job', 'status', 'submittedAt'],
    ['job', 'submittedAt'],
  ],
  foundBy: { texts: ['name', 'email'], phones: ['phone'], asHeard: true, unless: 'isBlind' },
})
