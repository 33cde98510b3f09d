/*
 * Stacks the cards and panels about one application in a labelled aside, and decides from the
 * review data which of them appear. The review goes whole to the scoring, courses and timeline
 * parts, while the call, invite and contract cards get just the piece they need. An undecided
 * status keeps the interview invite on show and lets a job's call steps count before any call
 * exists; calls that do exist bring up the live call card whatever the status.
 */
import type { Ref } from 'react'
import { isUndecided } from '../../../model/hiring/application'
import { isCallStep } from '../../../model/hiring/steps'
import { ContractsPanel } from '../contracts/contracts-panel'
import { InterviewInviteCard } from './meetings/interview-invite-card'
import { LiveCallCard } from './meetings/live-call-card'
import type { Meetings } from './meetings/use-meetings'
import { OnboardingCoursesPanel } from './onboarding-courses-panel'
import type { ReviewProps } from './review-props'
import { AutoScore } from './scores/auto-score'
import { EveryonesScores } from './scores/everyones-scores'
import { Scorer } from './scores/scorer'
import type { Drafts } from './scores/use-drafts'
import { Timeline } from './timeline/timeline'

interface SideColumnProps extends ReviewProps {
  /**
   * Goes to the aside element itself, so whoever passes it gets the column's own DOM node.
   */
  ref: Ref<HTMLElement>
  /** none where scoring opens in a sheet */
  drafts: Drafts | undefined
  /**
   * Shared by the live call card and the invite card, so both work on the same object.
   */
  meetings: Meetings
}

/** What was made of the application so far. */
export const SideColumn = ({ ref, review, onChange, drafts, meetings }: SideColumnProps) => (
  <aside ref={ref} aria-label="Scores" className="grid gap-4">
    {hasCalls(review) && <LiveCallCard application={review.row.id} meetings={meetings} />}
    {review.interview && isUndecided(review.row.status) && (
      <InterviewInviteCard invite={review.interview} meetings={meetings} />
    )}
    {drafts && review.canReview && <Scorer review={review} onChange={onChange} drafts={drafts} />}
    <AutoScore review={review} />
    <EveryonesScores review={review} />
    {review.personId && <ContractsPanel application={review.row.id} job={review.job.id} />}
    <OnboardingCoursesPanel review={review} />
    <Timeline review={review} />
  </aside>
)

/** Where none is to come, nothing is said of them. */
const hasCalls = ({ job, calls, row }: ReviewProps['review']) =>
  calls.length > 0 || (isUndecided(row.status) && job.steps.some(isCallStep))
