/*
 * Props shared by the step editor's field groups; set takes just the fields that change.
 */
import type { JourneyStep } from '../../../../model/journeys/journey'
import type { JourneyBuilder } from '../use-journey-builder'

export interface StepFieldsProps {
  step: JourneyStep
  builder: JourneyBuilder
  set(part: Partial<JourneyStep>): void
}
