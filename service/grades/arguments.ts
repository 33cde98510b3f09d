/*
 * Zod schemas for what is sent about grades: a whole framework, a change that is asked for, and
 * its reason. Small schemas for texts, amounts and percentages set the bounds, and the larger ones
 * are built from them. `FRAMEWORK_DATA` is declared with the model's type, so the two can't drift
 * apart without a type error.
 */
import { z } from 'zod'
import {
  type GradeFrameworkData,
  PAY_BASES,
  PAY_MODES,
  SPLIT_PART_CODES,
  SPLIT_RULES,
  type SplitPart,
  type SplitPartCode,
  WORKER_CLASSES,
} from '../../model/grades/framework'
import { CHANGE_KINDS, type ChangeKind } from '../../model/grades/grade-change'
import { GRADE_REASONS, type GradeReason } from '../../model/grades/person-grade'
import { DAY, keysOf, mailedLine } from '../kernel/arguments'

/**
 * Trimmed before it is measured, so where `.min(1)` is added a text of spaces is refused.
 */
const text = (longest: number) => z.string().trim().max(longest)

/** Whole taka a month; nobody earns a hundred crore. */
export const TAKA = z.number().int().min(0).max(1_000_000_000)
/**
 * Fractions are allowed, unlike in `TAKA`: 7.5 passes.
 */
export const PERCENT = z.number().min(0).max(100)
const DAYS = z.number().int().min(0).max(3_660)
/**
 * Only the length is bound, so an empty code passes.
 */
export const CODE = text(12)
export const CODES = z.record(CODE, CODE)
export const NOTE = text(1_000)

/**
 * Null means that a figure isn't set, which is something else than 0: no notice period was
 * decided, against a notice of 0 days.
 */
const LEVEL = z.object({
  code: CODE,
  titles: z.array(mailedLine(300, 'job titles')).max(50),
  description: text(2_000),
  floor: z
    .object({ gross: TAKA, basic: TAKA.nullable(), ref: text(300), of: text(20).optional() })
    .nullable(),
  split: text(60),
  pay: z.object({
    mode: z.enum(PAY_MODES),
    basis: z.enum(PAY_BASES),
    min: TAKA.nullable(),
    mid: TAKA.nullable(),
    max: TAKA.nullable(),
    steps: z.array(TAKA).max(60),
    stepPct: PERCENT.nullable(),
  }),
  probationMonths: z.number().int().min(0).max(120).nullable(),
  noticeEmployee: DAYS.nullable(),
  noticeEmployer: DAYS.nullable(),
  workerClass: z.enum(['', ...WORKER_CLASSES]),
  incrementPct: PERCENT.nullable(),
  benefits: z.object({
    pf: z.boolean(),
    pfPct: PERCENT.nullable(),
    gratuity: z.boolean(),
    festival: z.boolean(),
    overtime: z.boolean(),
    car: z.boolean(),
    phone: z.boolean(),
    insurance: z.boolean(),
  }),
  todo: text(1_000),
  status: text(40),
})

/**
 * `value` is an amount or a percentage, depending on `rule`. The union alone would take 250 for
 * either, so the check after it refuses that for a `pct_` rule, while a fixed 3,000 passes. Null
 * is let through as not filled in yet.
 */
const SPLIT_PART = z
  .object({
    code: keysOf<SplitPartCode>(SPLIT_PART_CODES),
    label: text(60),
    rule: keysOf<SplitPart['rule']>(SPLIT_RULES),
    value: TAKA.or(PERCENT).nullable(),
  })
  .refine(
    ({ rule, value }) => !rule.startsWith('pct_') || (value ?? 0) <= 100,
    'No part is more than 100 percent.',
  )

export const FRAMEWORK_DATA: z.ZodType<GradeFrameworkData> = z.object({
  tracks: z
    .array(z.object({ key: text(60).min(1), name: text(60).min(1), levels: z.array(LEVEL).max(200) }))
    .min(1)
    .max(50),
  splits: z
    .array(
      z.object({
        key: text(60).min(1),
        name: text(60).min(1),
        components: z.array(SPLIT_PART).min(1).max(8),
        basicMinPct: PERCENT,
        note: text(1_000),
      }),
    )
    .min(1)
    .max(50),
  legal: z.boolean(),
  notes: z.array(text(2_000)).max(50),
  sources: z.array(z.object({ title: text(300), url: text(500).optional() })).max(50),
  incrementPct: z.number().min(0).max(50).nullable(),
})

/**
 * Plain fields rather than an object schema, so they can be spread among others. `level` may be
 * left out, but `gross` has to be sent, if only as null.
 */
export const CHANGE_ASKED = {
  kind: keysOf<ChangeKind>(CHANGE_KINDS),
  level: CODE.optional(),
  effective: DAY,
  gross: TAKA.nullable(),
}

export const REASON = keysOf<GradeReason>(GRADE_REASONS)
