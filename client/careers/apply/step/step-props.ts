/*
 * What a step's screens share: the application, the step itself, and the ways out of it.
 */
import type { ApplicationStep } from '../../../../model/careers/candidate'
import type { OwnApplication } from '../use-application'

export interface StepProps {
  own: OwnApplication
  step: ApplicationStep
  isFromReview: boolean
  /** absent on the first screen */
  onBack: (() => void) | undefined
  onNext(): void
}
