/*
 * Checks the arguments that come in for incentive schemes: the scheme itself, the inputs of a
 * simulation, entries for a month, answers and months. Small bounded pieces are put together into
 * larger schemas, and each exported one is wrapped with a name by `as`. The `satisfies` clauses
 * tie most of them to the model's types, so that the two can't drift apart unnoticed by the type
 * checker.
 */
import { z } from 'zod'
import { ROLES } from '../../model/access'
import type { NewEntry, SimInputs } from '../../model/incentives/methods'
import type { RuleOf, RulePart } from '../../model/incentives/rules'
import type { SchemeAudience, SchemeBody } from '../../model/incentives/scheme'
import { as, DAY, DAY_OR_NONE, MONTH, type ShapeOf } from '../kernel/arguments'

/**
 * Trimmed before its length is measured, and it may be empty: a rule without a label is shown
 * under the label of its kind.
 */
const NAME = z.string().trim().max(200)
const TAKA = z.number().min(0).max(1e9)
const PERCENT = z.number().min(0).max(100)
/** of a target, which may be passed */
const PART = z.number().min(0).max(10_000)
const COUNT = z.number().int().min(0).max(100_000)
const NUMBER = z.number().min(0).max(1e12)
const ID = z.string().max(80)

/**
 * Left out, it works like “keep”. With “clawback” and 30 days, a sale paid on 1 March can be taken
 * back up to 31 March.
 */
const CANCEL = z.object({ mode: z.enum(['keep', 'clawback']), days: COUNT }).optional()
/**
 * An empty list means every plan, not none.
 */
const PLANS = z.array(ID).max(500)

/**
 * The id can't be empty, because entries and earlier lines are matched to their rule by it.
 */
const COMMON = {
  id: ID.min(1),
  label: NAME,
  cap: TAKA.nullish(),
  floor: TAKA.nullish(),
}

/**
 * The kind picks the shape. In a tiered rule, from is a per cent of the target: 80 with a target
 * of 50 starts at 40. Its rate is taka for each customer, but a per cent when revenue is measured.
 */
const RULE = z.discriminatedUnion('kind', [
  z.object({
    ...COMMON,
    kind: z.literal('plan_rate'),
    rates: z.record(ID, PERCENT),
    timing: z.enum(['every', 'first', 'months']),
    months: COUNT,
    cancel: CANCEL,
  } satisfies ShapeOf<RuleOf<'plan_rate'>>),
  z.object({
    ...COMMON,
    ...{ kind: z.literal('flat_deal'), amount: TAKA, plans: PLANS, cancel: CANCEL },
  } satisfies ShapeOf<RuleOf<'flat_deal'>>),
  z.object({
    ...COMMON,
    kind: z.literal('tiered'),
    measure: z.enum(['customers', 'revenue']),
    target: NUMBER,
    mode: z.enum(['marginal', 'retro']),
    tiers: z
      .array(z.object({ from: PART, rate: TAKA }))
      .min(1)
      .max(8),
    cancel: CANCEL,
  } satisfies ShapeOf<RuleOf<'tiered'>>),
  z.object({
    ...COMMON,
    kind: z.literal('target_bonus'),
    measure: z.enum(['customers', 'revenue', 'kpi']),
    ...{ target: NUMBER, amount: TAKA, prorataFrom: PERCENT.nullable(), kpiName: NAME },
    period: z.enum(['month', 'quarter']),
    lowerIsBetter: z.boolean().optional(),
  } satisfies ShapeOf<RuleOf<'target_bonus'>>),
  z.object({
    ...COMMON,
    ...{ kind: z.literal('spif'), from: DAY, to: DAY, plans: PLANS, amount: TAKA },
    ...{ each: z.boolean(), minCount: COUNT, cancel: CANCEL },
  } satisfies ShapeOf<RuleOf<'spif'>>),
  z.object({
    ...COMMON,
    ...{ kind: z.literal('kpi'), name: NAME, target: NUMBER, threshold: PERCENT, maxPct: PART },
    ...{ amount: TAKA, lowerIsBetter: z.boolean() },
  } satisfies ShapeOf<RuleOf<'kpi'>>),
  z.object({
    ...COMMON,
    ...{ kind: z.literal('per_event'), name: NAME, amount: TAKA },
  } satisfies ShapeOf<RuleOf<'per_event'>>),
  z.object({
    ...COMMON,
    kind: z.literal('pool'),
    source: z.enum(['fixed', 'revenue']),
    ...{ amount: TAKA, percent: PERCENT },
    split: z.enum(['equal', 'contribution']),
  } satisfies ShapeOf<RuleOf<'pool'>>),
  z.object({
    ...COMMON,
    ...{ kind: z.literal('one_off'), amount: TAKA, month: MONTH, stayUntil: DAY_OR_NONE },
  } satisfies ShapeOf<RuleOf<'one_off'>>),
]) satisfies z.ZodType<RulePart>

const AUDIENCE = z.object({
  ...{ everyone: z.boolean(), worksLeads: z.boolean() },
  ...{ fns: z.array(NAME).max(200), teams: z.array(NAME).max(500) },
  ...{ roles: z.array(z.enum(ROLES)).max(5), people: z.array(ID).max(5000) },
} satisfies ShapeOf<SchemeAudience>)

export const BODY = as(
  'scheme',
  z.object({
    ...{ name: NAME, template: ID, audience: AUDIENCE, payout: z.literal('monthly') },
    parts: z.array(RULE).max(40),
    summary: z.string().max(20_000),
    notes: z.string().max(5000).optional(),
  } satisfies ShapeOf<SchemeBody>),
)

/**
 * At most 20 rows of up to 50 deals each, which bounds a simulation to 1,000 deals.
 */
export const INPUTS = as(
  'inputs',
  z.object({
    deals: z.array(z.object({ plan: ID, annual: z.boolean(), count: COUNT.max(50) })).max(20),
    ...{ scores: z.record(ID, NUMBER), events: z.record(ID, NUMBER) },
    keepMonths: z.number().int().min(1).max(12),
  } satisfies ShapeOf<SimInputs>),
)

const OF_ENTRY = { month: MONTH, name: ID.min(1), note: z.string().trim().max(500) }

/**
 * Only an adjustment may be negative, and it is in whole taka. An event's value is multiplied by
 * its rule's amount: 3 at 200 taka pay 600.
 */
export const ENTRY = as(
  'entry',
  z.discriminatedUnion('kind', [
    z.object({ ...OF_ENTRY, kind: z.literal('adjustment'), amount: z.number().int().min(-1e9).max(1e9) }),
    z.object({ ...OF_ENTRY, kind: z.enum(['event', 'score']), scheme: ID, part: ID, value: NUMBER }),
  ]) satisfies z.ZodType<NewEntry>,
)

/**
 * No adjustment has to be said with null; leaving the key out fails.
 */
export const ANSWER = as(
  'answer',
  z.object({
    answer: z.string().trim().max(5000),
    adjustment: z.number().int().min(-1e9).max(1e9).nullable(),
  }),
)

export const month = (name = 'month') => as(name, MONTH)
export const monthOrNone = as('month', z.union([z.literal(''), MONTH]))
