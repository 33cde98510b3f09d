/*
 * Holds the shapes that input for outreach must have: plans with their steps, settings,
 * connections and the filters of the lists. Each schema sets lengths and ranges, and those for
 * saving are checked against the model's types by the compiler. Rules that need stored records are
 * left to the functions that save.
 */
import { z } from 'zod'
import type { ChannelSave } from '../../model/outreach/methods'
import type { OutreachPlan, OutreachSettings } from '../../model/outreach/plan'
import { isTime } from '../../model/time/pattern-arithmetic'
import { DAY, PAGE } from '../kernel/arguments'

const WORDS = z.string().max(4000)

/**
 * What a step needs for its channel isn't checked here: a call without a purpose has a valid
 * shape.
 */
const STEP = z.object({
  id: z.string().min(1).max(40),
  channel: z.enum(['call', 'whatsapp', 'email']),
  waitMin: z.int().min(0).max(525_600),
  onlyIf: z.enum(['always', 'not_reached']),
  channelId: z.string().max(80).optional(),
  purpose: WORDS.optional(),
  params: z.array(z.string().max(500)).max(20).optional(),
  subject: z.string().max(300).optional(),
  body: WORDS.optional(),
})

/**
 * The name is trimmed before its length is checked, so spaces alone are refused. Steps with the
 * ids a, b and a are refused too, as the set holds 2 ids for 3 steps.
 */
export const PLAN = z.object({
  id: z.string().max(80).optional(),
  rev: z.int().optional(),
  name: z.string().trim().min(1, 'Name the plan.').max(80),
  audience: z.enum(['candidates', 'leads']),
  active: z.boolean(),
  auto: z.object({
    on: z.boolean(),
    jobs: z.array(z.string().max(80)).max(500),
    sources: z.array(z.string().max(200)).max(500),
  }),
  steps: z
    .array(STEP)
    .min(1, 'Add at least one step.')
    .max(30)
    .refine(steps => new Set(steps.map(({ id }) => id)).size === steps.length, 'Two steps have the same id.'),
}) satisfies z.ZodType<OutreachPlan>

const TIME = z.string().refine(isTime, 'Write a time of the day.')

export const SETTINGS = z
  .object({
    ...{ on: z.boolean(), voiceOn: z.boolean(), identify: z.boolean(), callFrom: TIME, callTo: TIME },
    skipDaysOff: z.boolean(),
    dailyCap: z.int().min(1, 'Enter a whole number of 1 or more.').max(100_000),
  })
  .partial() satisfies z.ZodType<Partial<OutreachSettings>>

/**
 * The key may be left out, since a connection that exists can be saved without pasting it again.
 */
export const CHANNEL = z.object({
  id: z.string().max(80).optional(),
  kind: z.enum(['voice', 'whatsapp']),
  provider: z.string().max(40),
  name: z.string().max(60),
  config: z.record(z.string().max(60), z.string().max(1000)),
  secret: z.string().max(2000).optional(),
}) satisfies z.ZodType<ChannelSave>

const FILTER = z.string().max(200)
/**
 * The filters are required, yet may be empty, which stands for no filter.
 */
export const RUNS_ASKED = z.object({ planId: FILTER, status: FILTER, q: FILTER, ...PAGE })
export const ATTEMPTS_ASKED = RUNS_ASKED.extend({ channel: FILTER, from: DAY.optional(), to: DAY.optional() })
