/*
 * Shows one saved review: a row of dots for each criterion of the job, then the verdict and the
 * note. The rows follow the job's criteria rather than the review's scores, so a criterion without
 * a score still gets its row, at 0 of 5, and a score for a criterion that isn't passed in doesn't
 * show.
 */
import type { RubricCriterion } from '../../../../model/hiring/job'
import { type CandidateReview, VERDICTS } from '../../../../model/hiring/review'
import { Badge } from '../../../ui/badge'

/** How somebody scored each line, their call and why. */
export const GivenScores = ({
  review: { scores, verdict, note },
  criteria,
}: {
  review: CandidateReview
  criteria: RubricCriterion[]
}) => (
  <>
    <dl className="grid gap-1.5 text-sm">
      {criteria.map(({ id, t }) => (
        <div key={id} className="flex items-center justify-between gap-3">
          <dt className="min-w-0 text-muted">{t}</dt>
          <dd>
            <ScoreDots score={scores[id] ?? 0} />
          </dd>
        </div>
      ))}
    </dl>
    <div className="flex items-start gap-2 text-sm">
      <VerdictBadge verdict={verdict} />
      {note && (
        <p data-vexo-outside="" className="min-w-0 whitespace-pre-line">
          {note}
        </p>
      )}
    </div>
  </>
)

/**
 * Whatever is neither yes nor no takes the warning tone, so a further verdict would need only its
 * words in VERDICTS.
 */
const VerdictBadge = ({ verdict }: Pick<CandidateReview, 'verdict'>) => (
  <Badge tone={verdict === 'yes' ? 'good' : verdict === 'no' ? 'bad' : 'warn'}>{VERDICTS[verdict]}</Badge>
)

/**
 * A score of 3 fills the dots 1 to 3, and 0 fills none.
 */
const ScoreDots = ({ score }: { score: number }) => (
  <span role="img" aria-label={`${score} of 5`} className="flex items-center gap-1">
    {[1, 2, 3, 4, 5].map(dot => (
      <span key={dot} className={`size-2 rounded-full ${dot <= score ? 'bg-violet' : 'bg-line-strong'}`} />
    ))}
    <span className="num ml-1 w-3 text-right text-compact">{score}</span>
  </span>
)
