/*
 * Describes what a job's editor may send, as zod schemas built up from small ones: rules into
 * questions, options into blocks, blocks into test steps, and all of them into JOB. The checks
 * limit lengths, counts and ranges, while completeness is left to publishing, so an unfinished
 * draft can be saved. Most schemas are held against their model type with satisfies, so a field
 * that no longer fits its type fails when types are checked.
 */
import { z } from 'zod'
import { JOB_SLUG } from '../../../model/hiring/careers'
import {
  type JobQuestion,
  type JobSettings,
  QUESTION_KINDS,
  type QuestionKind,
  type ReviewRules,
} from '../../../model/hiring/job'
import type { JobSave } from '../../../model/hiring/job-methods'
import {
  type BlockKind,
  type BlockOption,
  CALL_MODES,
  type CallMode,
  type CallStep,
  STEP_BLOCK_KINDS,
  type StepBlock,
  type TestStep,
} from '../../../model/hiring/steps'
import { sumOf } from '../../../model/numbers'
import type { RichDoc, RichNode } from '../../../model/rich/rich-doc'
import { DAY_OR_NONE, EMAIL, keysOf, RICH_DOC, type ShapeOf } from '../../kernel/arguments'
import { MEETING_LINK_OR_NONE } from '../calls/meeting-link'

const id = z.string().max(80)
/**
 * An empty string passes, which lets a draft be saved before its title is written.
 */
const line = (longest: number) => z.string().max(longest)
/**
 * Left out and false are both accepted and stay distinct after parsing.
 */
const flag = z.boolean().optional()
/**
 * Whole amounts only. Nothing here compares a lowest salary with a highest: 45,000 to 30,000 can
 * be saved, and publishing refuses it.
 */
const taka = z.number().int().min(0).max(1e9)

/**
 * The literal flag is either true or absent; false is refused. The same holds for blind and hrOnly
 * of a question.
 */
const RULE = z.object({
  when: line(2000),
  flag: z.literal(true).optional(),
  reason: line(120),
  note: line(300).optional(),
})

/**
 * A knockout has the same shape as the entries in rules, but there is at most one of it and up to
 * four of them.
 */
const QUESTION = z.object({
  id,
  kind: keysOf<QuestionKind>(QUESTION_KINDS),
  label: line(140),
  required: z.boolean(),
  help: line(160).optional(),
  options: z.array(line(300)).max(20).optional(),
  bn: line(300).optional(),
  blind: z.literal(true).optional(),
  hrOnly: z.literal(true).optional(),
  rules: z.array(RULE).max(4).optional(),
  knockout: RULE.optional(),
} satisfies ShapeOf<JobQuestion>)

const OPTION = z.object({
  id: id.optional(),
  t: line(1000),
  ok: flag,
  pts: z.number().min(0).max(100).optional(),
} satisfies ShapeOf<BlockOption>)

/**
 * Shared by the time limits of a block, so none can be longer than an hour.
 */
const seconds = z.number().int().min(0).max(3600).optional()
/**
 * One flat shape serves every kind of block. Only id, type and q are required, since the other
 * fields matter to some kinds and not to others.
 */
const BLOCK = z.object({
  id,
  type: keysOf<BlockKind>(STEP_BLOCK_KINDS),
  q: line(2000),
  bn: line(600).optional(),
  required: flag,
  points: z.number().int().min(1).max(100).optional(),
  guide: line(600).optional(),
  kind: z.enum(['single', 'multi']).optional(),
  options: z.array(OPTION).max(10).optional(),
  unit: line(40).optional(),
  text: line(600).optional(),
  lang: z.enum(['en', 'bn']).optional(),
  limitSec: seconds,
  targetWpm: z.number().int().min(1).max(200).optional(),
  minAccuracy: z.number().int().min(1).max(100).optional(),
  words: z.tuple([z.number().int().min(0), z.number().int().max(5000)]).optional(),
  prepSec: seconds,
  answerSec: seconds,
  attempts: z.number().int().min(1).max(5).optional(),
  accept: line(100).optional(),
} satisfies ShapeOf<StepBlock>)

/**
 * A plain set of fields, not a schema, so that both kinds of step can spread it into their own
 * object.
 */
const STEP = { id, t: line(60), minutes: z.number().int().min(1).max(240).optional() }
const TEST_STEP = z.object({
  ...STEP,
  kind: z.literal('assessment'),
  blocks: z.array(BLOCK).max(100),
  passMark: z.number().int().min(1).max(100).optional(),
  randomise: flag,
  intro: line(400).optional(),
  introBn: line(600).optional(),
} satisfies ShapeOf<TestStep>)
/**
 * The empty tuple accepts nothing but an empty array, so a call step can't carry blocks. Its
 * literal kind is what lets JOB choose between this schema and TEST_STEP.
 */
const CALL_STEP = z.object({
  ...STEP,
  kind: z.literal('call'),
  blocks: z.tuple([]),
  mode: keysOf<CallMode>(CALL_MODES).optional(),
  panel: z.array(id).max(20).optional(),
  extraEmails: z.array(EMAIL).max(20).optional(),
  meetLink: MEETING_LINK_OR_NONE.optional(),
  place: line(160).optional(),
  group: z.object({ max: z.number().int().min(2).max(50) }).optional(),
  inviteText: line(4000).optional(),
} satisfies ShapeOf<CallStep>)

/**
 * Every term is optional, so an empty object is valid. SETTINGS uses it for the contract of a job.
 */
export const TERMS = z.object({
  department: line(120).optional(),
  grade: line(120).optional(),
  probationMonths: z.number().int().min(1).max(24).optional(),
  endDate: DAY_OR_NONE.optional(),
  ...{ basic: taka.optional(), houseRent: taka.optional(), medical: taka.optional() },
  ...{ conveyance: taka.optional(), other: taka.optional() },
  workingHours: line(200).optional(),
  location: line(200).optional(),
  noticePeriod: line(200).optional(),
  employmentClass: line(120).optional(),
})

/**
 * All of it is optional, but a contract that is sent needs both its templateId and its terms.
 */
const SETTINGS = z.object({
  reportsTo: z.array(id).max(20).optional(),
  formIntro: line(400).optional(),
  formIntroBn: line(600).optional(),
  autoReject: flag,
  autoPassMark: z.number().int().min(1).max(100).optional(),
  aiPolicy: z.enum(['none', 'spelling', 'declared']).optional(),
  minAge: z.number().int().min(18).max(60).optional(),
  attempts: z.number().int().min(1).max(5).optional(),
  ...{ askGender: flag, oneAttempt: flag, tabSwitchLog: flag },
  deadlineDays: z.number().int().min(1).max(90).optional(),
  contract: z.object({ templateId: id, terms: TERMS, extra: z.array(id).max(5).optional() }).optional(),
  onboarding: z.object({ courses: z.array(id).max(100), planId: id.optional() }).optional(),
} satisfies ShapeOf<JobSettings>)

/**
 * Each criterion has exactly three anchors. With no criteria the array is empty, which is
 * accepted.
 */
const REVIEW = z.object({
  criteria: z
    .array(z.object({ id, t: line(60), anchors: z.tuple([line(140), line(140), line(140)]) }))
    .max(8),
  blind: z.boolean(),
  minReviewers: z.number().int().min(1).max(3),
  passScore: z.number().int().min(0).max(100),
} satisfies ShapeOf<ReviewRules>)

/**
 * Paragraphs, points, cells and differently formatted words, ten times as many as its longest text has: everybody who opens
 * its page has all of them drawn.
 */
const MOST_PARTS = 3000
/**
 * Counts all nodes below the given one, but not that node itself. A document with two paragraphs,
 * holding three texts and one, gives 2 + 3 + 1 = 6. A node without content adds nothing of its
 * own, which ends the recursion.
 */
const partsOf = ({ content = [] }: RichNode): number => content.length + sumOf(content, partsOf)

/** A job as its editor sends it: what applicants and reviewers are shown keeps to the editor's own limits. */
export const JOB: z.ZodType<JobSave> = z.object({
  id,
  rev: z.number().int().optional(),
  title: line(80),
  roleId: id.optional(),
  fn: line(40).optional(),
  slug: z
    .union([z.literal(''), z.string().regex(JOB_SLUG, 'Use small letters, digits and dashes.')])
    .optional(),
  location: line(60).optional(),
  workType: line(40).optional(),
  closesOn: DAY_OR_NONE.optional(),
  salaryMin: taka.nullable().optional(),
  salaryMax: taka.nullable().optional(),
  salaryShow: flag,
  managerId: id.optional(),
  reviewers: z.array(id).max(50).optional(),
  about: line(6000).optional(),
  aboutDoc: RICH_DOC.pipe(
    z.custom<RichDoc>(
      doc => partsOf(doc as RichDoc) <= MOST_PARTS,
      'The text about the job is too long. Shorten it, then save again.',
    ),
  ).optional(),
  form: z.array(QUESTION).max(60).optional(),
  steps: z
    .array(z.discriminatedUnion('kind', [TEST_STEP, CALL_STEP]))
    .max(8, 'A job has eight steps at most.')
    .optional(),
  review: REVIEW.optional(),
  settings: SETTINGS.optional(),
} satisfies ShapeOf<JobSave>)
