import type { CertificateLine, DecisionAnswers } from '../../../model/secretarial/book'

/** A passed item, as far as the book learns from it. */
export interface Decided {
  key: string
  answers: DecisionAnswers
  /** id of the event */
  event: string
  /** of the decision */
  date: string
  certs: CertificateLine[]
}
