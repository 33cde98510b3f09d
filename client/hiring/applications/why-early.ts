import type { ApplicationDetail } from '../../../model/hiring/review'
import { scoreOutOfFive } from '../../../model/hiring/scores'
import { plural } from '../../../model/words'

/** What speaks against hiring somebody yet, by what their job asks of reviewers and scores; empty where nothing does. */
export function whyEarly({
  job: { minReviewers, passScore },
  row: { reviewScore },
  scorers,
}: Pick<ApplicationDetail, 'job' | 'row' | 'scorers'>) {
  const [score, pass] = [reviewScore, passScore].map(scoreOutOfFive) as [string, string]
  return [
    scorers < minReviewers &&
      `${scorers ? `${plural(scorers, 'person has', 'people have')}` : 'Nobody has'} scored them so far, and this job asks for ${plural(minReviewers, 'reviewer')}.`,
    reviewScore !== null &&
      Number(score) < Number(pass) &&
      `Their average score is ${score}, and ${pass} counts as a pass.`,
  ]
    .filter(Boolean)
    .join(' ')
}
