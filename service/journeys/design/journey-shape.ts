/*
 * Sets the limits of what may be saved as a journey: which fields its stages, steps and roles
 * have, and how long or how many they may be. The smaller shapes are put together in JOURNEY, and
 * each is held against its type in the model when compiled. Only the form is checked here, not
 * whether a step's stage or the steps it depends on exist.
 */
import { z } from 'zod'
import {
  type JourneyRole,
  type JourneyStage,
  type JourneyStep,
  MOST_STAGES,
} from '../../../model/journeys/journey'
import type { JourneySave } from '../../../model/journeys/methods'
import {
  CHECKPOINT_UNLOCKS,
  REVIEWER_CHOICES,
  STEP_KINDS,
  STEP_OWNERS,
} from '../../../model/journeys/vocabulary'
import { keysOf, type ShapeOf } from '../../kernel/arguments'

const id = z.string().min(1).max(80)
/**
 * Sets only a greatest length: an empty text passes, and spaces are kept.
 */
const line = (longest: number) => z.string().max(longest)

const STAGE = z.object({ id, t: line(40), hint: line(80) } satisfies ShapeOf<JourneyStage>)

/**
 * Zod drops keys that a shape doesn't list, so a new field of a step has to be added here too, or
 * it is lost on saving.
 */
const STEP = z.object({
  key: id,
  track: id,
  owner: keysOf(STEP_OWNERS),
  type: keysOf(STEP_KINDS),
  anchor: z.enum(['', 'start', 'approved', 'offer', 'gate_L', 'gate_H', 'probation_end']),
  due: z.number().int().min(-400).max(400),
  unit: z.enum(['work', 'cal']),
  deps: z.array(id).max(100),
  t: line(200),
  course: line(80),
  count: z.number().int().min(0).max(50),
  review: z.boolean(),
  reviewer: keysOf(REVIEWER_CHOICES),
  gate: keysOf({ '': '', ...CHECKPOINT_UNLOCKS }),
  optional: z.boolean(),
  stage: id,
  unlocks: line(80).optional(),
  why: line(300).optional(),
  ownerLabel: line(80).optional(),
  legal: z.enum(['', 'required', 'required-if', 'good-practice']).optional(),
  ...{ lawShort: line(120).optional(), law: line(1000).optional(), appliesWhen: line(500).optional() },
  checklist: z.array(line(300)).max(20).optional(),
  from: line(80).optional(),
} satisfies ShapeOf<JourneyStep>)

/**
 * The share is a fraction, so half is 0.5 and not 50. Weeks may come in any order.
 */
const RAMP = z
  .array(z.object({ week: z.number().int().min(0).max(52), pct: z.number().min(0).max(1) }))
  .max(20)

/**
 * Metric and probation can be left out altogether, but the lists must be there, even if empty.
 */
const ROLE = z.object({
  id,
  ...{ t: line(60), icon: line(40), family: line(40), from: line(80) },
  functions: z.array(line(80)).max(50),
  titles: z.array(line(80)).max(12),
  metric: z
    .object({
      ...{ name: line(40), unit: line(20), base: z.number().int().min(0).max(100_000) },
      ...{ source: z.enum(['', 'leads']), ramp: RAMP, note: line(500).optional() },
    })
    .optional(),
  probation: z.object({ months: z.union([z.literal(3), z.literal(6)]), note: line(500) }).optional(),
  mistakes: z.array(line(300)).max(20),
} satisfies ShapeOf<JourneyRole>)

/**
 * The name is trimmed before it is measured, so one of spaces alone is refused. Stages may be
 * missing, while tasks and roles may not.
 */
export const JOURNEY = z.object({
  id: id.optional(),
  version: z.number().int().optional(),
  name: z.string().trim().min(1, 'Give the journey a name.').max(80),
  data: z.object({
    stages: z.array(STAGE).max(MOST_STAGES, `A journey can have ${MOST_STAGES} stages at most.`).optional(),
    tasks: z.array(STEP).max(400),
    roles: z.array(ROLE).max(40),
    ramp: RAMP.optional(),
  }),
}) satisfies z.ZodType<JourneySave>
