/*
 * Checks the form and size of a course that is to be saved. `COURSE` covers its settings and
 * lessons, `BLOCKS` the content, a flat list in which each block names its lesson by id. Fields
 * are checked one by one: whether a named lesson exists, and whether the course is fit to publish,
 * is settled in `saveCourse`. `z.object` drops keys that it doesn't name, so a field has to be
 * listed here to be kept.
 */
import { z } from 'zod'
import { BLOCK_KINDS, type BlockData, type BlockType, type CourseBlock } from '../../../model/training/blocks'
import type { CourseLesson, CourseRules } from '../../../model/training/course'
import type { CourseSave } from '../../../model/training/methods'
import type { ShapeOf } from '../../kernel/arguments'

const ID = z.string().min(1).max(80)
const line = (longest: number) => z.string().max(longest)
/**
 * Both ends count: `percent` takes 0 and 100, but neither 101 nor 49.5.
 */
const wholeUpTo = (most: number) => z.number().int().min(0).max(most)
const percent = wholeUpTo(100)

/**
 * Shared by the rules of a course and those of a single lesson, so a changed bound applies to
 * both. `passAvg` may be a fraction such as 7.5; the counts may not.
 */
const REVIEWED = {
  reviewers: z.enum(['M', 'O', 'A', 'B', 'M,O']).optional(),
  minReviewers: z.number().int().min(1).max(5).optional(),
  passAvg: z.number().min(1).max(10).optional(),
  eachReviewer: z.boolean().optional(),
  maxAttempts: wholeUpTo(999).optional(),
}
const RULES = z.object({
  ...REVIEWED,
  noBelow: wholeUpTo(10).optional(),
  consecutive: z.number().int().min(1).max(10).optional(),
  cooldownH: wholeUpTo(1000).optional(),
  reviewSlaH: wholeUpTo(1000).optional(),
  dueDays: wholeUpTo(1000).optional(),
  cert: z
    .object({
      off: z.boolean().optional(),
      text: line(400).optional(),
      noScore: z.boolean().optional(),
      noTime: z.boolean().optional(),
    })
    .optional(),
} satisfies ShapeOf<CourseRules>)
/**
 * A lesson may lack a title, and messages then call it “Untitled lesson”. Ids in `requires` that
 * match no lesson pass here and are dropped on saving.
 */
const LESSON = z.object({
  id: ID,
  t: line(200),
  test: z.object({ passMark: z.number().int().min(1).max(100), draw: wholeUpTo(500).optional() }).optional(),
  lock: z.enum(['passed', 'submitted']).optional(),
  requires: z.array(ID).max(200).optional(),
  rules: z.object(REVIEWED).optional(),
} satisfies ShapeOf<CourseLesson>)

/**
 * An empty `id` is allowed because it asks for a new course. `trim` runs before `min`, so a title
 * of spaces is refused as missing.
 */
export const COURSE = z.object({
  id: z.string().max(80),
  kind: z.enum(['course', 'evaluation']),
  title: z.string().trim().min(1, 'Give it a title first.').max(120),
  titleBn: line(120).optional(),
  summary: line(400),
  track: line(80),
  jobId: z.string().max(80).optional(),
  jobTitle: line(200).optional(),
  passMark: percent,
  rules: RULES,
  lessons: z.array(LESSON).min(1).max(200),
  updatedAt: z.string().max(40),
} satisfies ShapeOf<CourseSave>) satisfies z.ZodType<CourseSave>

/** A learner's browser opens these. */
const LINK = line(2000).refine(
  link => !link || /^https?:\/\//i.test(link),
  'Links begin with https://, as browsers show them.',
)
/**
 * One shape serves all types of block, and each field at its top is optional, so half-written
 * drafts can be saved. Answers may come without an `id`, as saving gives them one.
 */
const DATA = z.object({
  t: line(50_000).optional(),
  summary: line(5000).optional(),
  url: LINK.optional(),
  name: line(300).optional(),
  ...{ q: line(5000).optional(), scenario: line(5000).optional(), reviewerNote: line(5000).optional() },
  kind: z.enum(['single', 'multi', 'tf']).optional(),
  options: z
    .array(
      z.object({
        ...{ id: line(20).optional(), t: line(1000), ok: z.boolean().optional(), why: line(1000).optional() },
      }),
    )
    .max(10)
    .optional(),
  points: wholeUpTo(1000).optional(),
  mustKnow: z.boolean().optional(),
  minutes: wholeUpTo(1000).optional(),
  rubric: z
    .array(
      z.union([
        line(300),
        z.object({
          name: line(300),
          gate: z.boolean().optional(),
          levels: z.array(line(200)).max(10).optional(),
        }),
      ]),
    )
    .max(20)
    .optional(),
  ...{ max: z.number().int().min(2).max(10).optional(), levels: z.array(line(200)).max(10).optional() },
  ...{ maxSec: z.number().int().min(1).max(3600).optional(), items: z.array(line(300)).max(30).optional() },
  ...{ required: z.boolean().optional(), timeSec: wholeUpTo(86_400).optional() },
  ...{ reviewLesson: z.string().max(80).optional(), watchPct: percent.optional() },
} satisfies ShapeOf<Omit<BlockData, 'draw'>>)
/**
 * The limit is for the whole course, not for a lesson. Types follow the keys of `BLOCK_KINDS`,
 * with `video` accepted beside them.
 */
export const BLOCKS = z
  .array(
    z.object({
      ...{ id: ID, lesson: ID, data: DATA },
      type: z.enum([...(Object.keys(BLOCK_KINDS) as BlockType[]), 'video']),
    }),
  )
  .max(2000) satisfies z.ZodType<CourseBlock[]>
