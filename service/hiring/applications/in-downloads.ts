import { isUndecided } from '../../../model/hiring/application'
import { tellsWho } from '../../../model/hiring/review'
import { remembered } from '../../../model/remembered'
import { Files } from '../../kernel/files/stored-file'
import type { ShownInDownload } from '../../kernel/module'
import type { Rec } from '../../kernel/store/kind'
import { type SentContract, SentContracts } from '../contracts/sent-contracts'
import { JobEditions } from '../jobs/editions'
import { type AnswerSheet, AnswerSheets } from './answer-sheets'
import { Applications, type StoredApplication } from './applications'
import { filesOf } from './remove-applicants'
import { Reviews } from './reviews'

/** Who takes all data along learns no more of applicants than Hiring shows anybody: who they are, and others' scores. */
export const shownInDownload: ShownInDownload = records => {
  const applicationOf = (id: string) => records(Applications).get(id)
  const questionsOf = remembered((edition: string) => records(JobEditions).get(edition)?.form ?? [])

  /** What was told for figures alone is no question of the form. */
  const shownAnswers = (sheet: Rec<AnswerSheet>) => {
    const { edition = '', isBlind = true } = applicationOf(sheet.id) ?? {}
    const shown = new Set(
      questionsOf(edition).flatMap(question => (isBlind && tellsWho(question) ? [] : question.id)),
    )
    const ofShown = <Value>(values: Record<string, Value>) =>
      Object.fromEntries(Object.entries(values).filter(([question]) => shown.has(question)))
    return {
      ...sheet,
      ...{ values: ofShown(sheet.values), files: ofShown(sheet.files) },
      met: sheet.met.filter(({ question }) => shown.has(question)),
    }
  }

  return {
    [Applications.name]: shownApplication,
    [AnswerSheets.name]: shownAnswers,
    [SentContracts.name]: (sent: Rec<SentContract>) =>
      applicationOf(sent.application)?.isBlind ? { ...sent, application: '' } : sent,
    [Reviews.name](review) {
      const application = applicationOf(review.application)
      return application && isUndecided(application.status) ? undefined : review
    },
    // what a file is called may say who sent it
    [Files.name](file) {
      const id = file.owner.split(':')[1] ?? ''
      return file.owner === filesOf(id) && applicationOf(id)?.isBlind ? { ...file, name: '' } : file
    },
  }
}

function shownApplication(application: Rec<StoredApplication>) {
  const { isBlind, status } = application
  return {
    ...application,
    ...(isBlind && { name: '', byName: '', email: '', phone: '' }),
    // by these they are known from what they sent before, or from an offer that was taken back
    ...(isBlind && { uid: '', candidate: '', personId: '' }),
    ...(isUndecided(status) && { reviewScore: null, byReview: -1 }),
  }
}
