import type { Ref } from 'react'
import { ApplicantContractCard } from '../contracts/applicant-contract-card'
import type { ReviewProps } from './review-props'
import { AutoScore } from './scores/auto-score'
import { EveryonesScores } from './scores/everyones-scores'
import { Scorer } from './scores/scorer'
import type { Drafts } from './scores/use-drafts'
import { Timeline } from './timeline/timeline'

interface SideColumnProps extends ReviewProps {
  ref: Ref<HTMLElement>
  /** none where scoring opens in a sheet */
  drafts: Drafts | undefined
}

/** What was made of the application so far. */
export const SideColumn = ({ ref, review, onChange, drafts }: SideColumnProps) => (
  <aside ref={ref} aria-label="Scores" className="grid gap-4">
    {drafts && review.canReview && <Scorer review={review} onChange={onChange} drafts={drafts} />}
    {review.personId && <ApplicantContractCard application={review.row.id} job={review.job.id} />}
    <AutoScore review={review} />
    <EveryonesScores review={review} />
    <Timeline review={review} />
  </aside>
)
