/*
 * Types the calls that read and change a company's setup; each answers with the whole
 * `OnboardState`, so callers needn't ask again after a change.
 */
import type { Traits } from '../traits'
import type { GivenAnswer, OnboardState, SetupModule, SetupSectionId, StepValues } from './setup'

export interface SetupMethods {
  'onboard.get'(): OnboardState
  'onboard.step'(section: SetupSectionId, step: string, answer: GivenAnswer, values: StepValues): OnboardState
  /** before all questions are answered */
  'onboard.open'(section: SetupModule): OnboardState
}

export const setupTraits = {} as const satisfies Traits<SetupMethods>
