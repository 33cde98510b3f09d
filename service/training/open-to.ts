/*
 * Works out at start-up which parts of training somebody is shown. Without the right to be in
 * training the answer is empty, so the client gets no training entry at all.
 */
import { BUILDS_JOURNEYS } from '../../model/journeys/rights'
import type { BootPart } from '../../model/shell/boot'
import { GIVES_COURSES, IN_TRAINING } from '../../model/training/rights'
import { reviewsSteps, stillClosed } from '../journeys'
import type { ReadCall } from '../kernel/call'
import { hasRight } from '../kernel/rights'
import { Courses, mayBuild } from './courses/courses'

export function trainingOpenTo(call: ReadCall): BootPart {
  if (!hasRight(call, IN_TRAINING)) return {}
  const canCreate = mayBuild(call)
  const canReview = hasRight(call, GIVES_COURSES) || reviewsSteps(call)
  // Somebody who may not create courses can still design, if at least one course names them among
  // its designers.
  const canDesign = canCreate || call.records(Courses).count({ designers: { has: call.me.id } }) > 0
  return {
    training: {
      ...{ canReview, canDesign, canCreate, journeys: hasRight(call, BUILDS_JOURNEYS) },
      ...(stillClosed(call, call.me, 'projects') && { onboarding: { locked: true } }),
    },
  }
}
