/*
 * Lays out the scoring side of a job: the rubric on the left, review and test rules on the right.
 * The cards keep nothing of the job here; each edit goes through the editor's change as a whole
 * new review or settings object.
 */
import type { JobTabProps } from '../editor-tabs'
import { ReviewSettings } from './review-settings'
import { Rubric } from './rubric'
import { ScreeningCard } from './screening-card'
import { TestRulesCard } from './test-rules-card'

/** How applicants are scored, and by which rules they are tested. */
export function JobReviewTab({ editor }: JobTabProps) {
  const { job, change } = editor
  const { review, settings } = job
  // The rubric hands back just its criteria, so they are spread into the review to keep the other
  // rules. ownTries counts the blocks, over all steps, that set their own number of attempts.
  return (
    <div className="grid items-start gap-8 lg:grid-cols-[minmax(0,1fr)_360px]">
      <Rubric criteria={review.criteria} onChange={criteria => change({ review: { ...review, criteria } })} />
      <div className="grid gap-4">
        <ReviewSettings review={review} onChange={next => change({ review: next })} />
        <ScreeningCard
          settings={settings}
          ownTries={job.steps.flatMap(({ blocks }) => blocks.filter(({ attempts }) => attempts)).length}
          onChange={next => change({ settings: next })}
        />
        <TestRulesCard settings={settings} onChange={next => change({ settings: next })} />
      </div>
    </div>
  )
}
