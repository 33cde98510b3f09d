/*
 * Saves one reviewer's scores for an applicant and brings the averages on the application up to
 * date. It first checks that the application is sent and undecided and that the caller may score
 * it, either as a whole or for one live call. The rubric comes from the edition of the job that
 * the application belongs to. The review is written before the averages are taken, so they include
 * it.
 */
import { isUndecided } from '../../../model/hiring/application'
import type { Verdict } from '../../../model/hiring/review'
import { sumOf } from '../../../model/numbers'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { Calls } from '../calls/calls'
import { JobEditions } from '../jobs/editions'
import { Jobs } from '../jobs/jobs'
import { Applications, type StoredApplication } from './applications'
import { Reviews } from './reviews'

interface Scored {
  scores: Record<string, number>
  verdict: Verdict
  note: string
  /** a live call, or empty for the application as a whole */
  step: string
}

/** Keeps what the caller makes of an applicant, in place of what they said before. */
export function saveReview(call: ChangeCall, id: string, { scores, step, ...said }: Scored) {
  const applicant = call.seen(Applications).need(id)
  checkMayScore(call, applicant, step)
  if (applicant.email === call.me.email) refuse('Somebody else scores your own application.', 'forbidden')
  const { criteria } = call.records(JobEditions).need(applicant.edition).review
  // Walks the rubric, not what was sent, so a line left out stops the save, and scores for lines
  // that the rubric lacks are dropped.
  const given = criteria.map(line => scores[line.id] ?? refuse(`Score “${line.t}” as well.`))
  // Scores run to 5, so their mean times 20 is of a hundred: 4 and 3 give 3.5, which is 70. A
  // rubric without lines totals 0 rather than dividing by zero.
  const review = {
    ...said,
    step,
    application: id,
    job: applicant.job,
    reviewer: call.me.id,
    at: call.now.toISOString(),
    scores: Object.fromEntries(criteria.map((line, place) => [line.id, given[place] as number])),
    total: Math.round((sumOf(given) / Math.max(1, given.length)) * 20),
  }
  const reviews = call.records(Reviews)
  // The step is part of what is looked up, so a score for a call doesn't replace the same
  // reviewer's score for the whole application.
  const before = reviews.first({ application: id, reviewer: call.me.id, step })
  if (before) reviews.change(before.id, review)
  else reviews.add(review)
  // Read after the write, so there is at least one total to divide by. Scores for calls weigh as
  // much as those for the whole: 20 and 60 average 40.
  const totals = reviews.find({ application: id }).map(({ total }) => total)
  call.records(Applications).change(id, {
    reviews: totals.length,
    reviewScore: Math.round(sumOf(totals) / totals.length),
    scoredBy: [...new Set([...applicant.scoredBy, call.me.id])],
  })
}

function checkMayScore(call: ChangeCall, applicant: Rec<StoredApplication>, step: string) {
  if (applicant.status === 'started') refuse("They're still applying. Score them once they've sent it.")
  if (!isUndecided(applicant.status)) refuse('This application was decided, so scoring is closed.', 'stale')
  // Leaves before the check on the job, because somebody on the panel of a call may not see the
  // job itself.
  if (step) return checkMet(call, applicant, step)
  if (!call.sees(Jobs)(call.records(Jobs).need(applicant.job)))
    refuse('You only meet them in a call: score that one.', 'forbidden')
}

/** A call is scored by whoever sits on its panel or reviews the job, once the applicant was there. */
function checkMet(call: ChangeCall, { id }: Rec<StoredApplication>, step: string) {
  // One call must fit in full: visible to the caller, still scheduled, of this step, and with this
  // applicant marked as there.
  const met = call
    .seen(Calls)
    .find({ applications: { has: id }, status: 'scheduled' })
    .some(
      ({ stepId, people }) =>
        stepId === step && people.some(({ applicationId, attended }) => applicationId === id && attended),
    )
  if (!met) refuse('Say first that they came to the call.')
}
