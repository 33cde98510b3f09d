/*
 * Edits how applications are judged: blind review, the number of reviewers and the pass score. It
 * holds no state; each control copies the rules with one field changed and hands them up.
 */
import type { ReviewRules } from '../../../../model/hiring/job'
import { scoreOutOfFive } from '../../../../model/hiring/scores'
import { ChoicePills } from '../../../ui/form/choice-pills'
import { TipField } from '../../../ui/form/tip-field'
import { ToggleRow } from '../../../ui/inputs/toggle-row'

interface ReviewSettingsProps {
  review: ReviewRules
  /**
   * Gets the complete rules, criteria included, so the caller can store them as they come.
   */
  onChange(review: ReviewRules): void
}

/**
 * The pass score is stored as a number such as 70 and turned into its out-of-five form for display
 * alone. A job with 75 is offered 60, 70, 75, 80 and 90, so its own value can be shown as chosen;
 * with 70 the set drops the duplicate and four remain.
 */
export const ReviewSettings = ({ review, onChange }: ReviewSettingsProps) => (
  <div data-tour="hr-settings" className="grid gap-4">
    <ToggleRow
      label="Blind review"
      hint="Hide name, photo, email and phone until a decision."
      on={review.blind}
      onChange={blind => onChange({ ...review, blind })}
    />
    <TipField
      label="Reviewers needed"
      tip="An application is ready to decide once this many people have scored it. Each scores before seeing the others."
    >
      <ChoicePills
        label="Reviewers needed"
        items={[1, 2, 3].map(n => [n, String(n)] as const)}
        value={review.minReviewers}
        onChange={minReviewers => onChange({ ...review, minReviewers })}
      />
    </TipField>
    <TipField
      label="Pass score"
      tip="The average rubric score (out of 5) that counts as a pass. 3.5 is a common bar: better than “can do the job with help”."
    >
      <ChoicePills
        label="Pass score"
        dropdown={false}
        items={passScores(review.passScore).map(score => [score, scoreOutOfFive(score)] as const)}
        value={review.passScore}
        onChange={passScore => onChange({ ...review, passScore })}
      />
    </TipField>
  </div>
)

/** The usual ones, and the job's own where that is another. */
const passScores = (own: number) => [...new Set([60, 70, 80, 90, own])].sort((one, other) => one - other)
