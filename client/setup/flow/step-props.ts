import type { GivenAnswer, OnboardState, StepValues } from '../../../model/setup/setup'

/** What the body of a question works with. */
export interface StepProps {
  state: OnboardState
  /** what it was answered with before */
  saved: StepValues
  /** an answer is being saved */
  busy: boolean
  /** saves it and shows the next question */
  answer(kind: GivenAnswer, values?: StepValues): unknown
}
