/*
 * Turns roles written in short form into full templates, and offers the helpers that they are
 * written with. The helpers return questions and blocks without ids; `family` hands each role to
 * `templateOf`, which numbers them, lays defaults under what the role says and adds up the
 * minutes. Defaults are spread first and ids last, so a role can change the former but not the
 * latter. It all runs while the role lists load, so an unknown criterion stops the import.
 */
import { formMinutes } from '../../../model/hiring/form-minutes'
import type { JobQuestion, JobSettings, RubricCriterion } from '../../../model/hiring/job'
import type { RoleTemplate } from '../../../model/hiring/role-template'
import { type JobStep, type StepBlock, stepMinutes, type TestStep } from '../../../model/hiring/steps'
import { SUGGESTED_CRITERIA } from '../../../model/hiring/suggested-criteria'
import { sumOf } from '../../../model/numbers'

/** A role as it is written down here: ids and usual settings are added when a job begins with it. */
interface Role {
  /**
   * Becomes `roleId` in the template.
   */
  id: string
  name: string
  /**
   * Falls back on `name` when left out.
   */
  title?: string
  fn: string
  blurb: string
  words: string
  about: string
  form: Question[]
  steps: Step[]
  /** names of usual criteria, or lines of its own */
  criteria: (string | Criterion)[]
  /**
   * Laid over the usual settings key by key, so a role names only what differs.
   */
  settings?: JobSettings
}

/**
 * `required` may be left out, as `templateOf` makes a question required unless it says otherwise.
 */
type Question = Omit<JobQuestion, 'id' | 'required'> & { required?: boolean }
type Block = Omit<StepBlock, 'id'>
type Step = Omit<TestStep, 'id' | 'kind' | 'blocks'> & { blocks: Block[] }
type Criterion = Omit<RubricCriterion, 'id'>

export const family = (name: string, roles: Role[]): RoleTemplate[] =>
  roles.map(role => templateOf(name, role))

/**
 * The role's `name` is taken out as `t`, because `name` already means the family here; `title = t`
 * works since `t` is read before it.
 */
function templateOf(
  name: string,
  { id, name: t, title = t, fn, blurb, words, about, ...role }: Role,
): RoleTemplate {
  // `required: true` comes before the question, so that `cv` can still say false; the id comes
  // after it and wins. The first question gets `f1`.
  const form = role.form.map((question, at) => ({ required: true, ...question, id: `f${at + 1}` }))
  // Blocks carry the number of their step and their own: the second block of the first step is
  // `b12`. As with questions, a block's own `required` wins over the default.
  const steps: JobStep[] = role.steps.map((step, at) => ({
    ...step,
    ...{ id: `s${at + 1}`, kind: 'assessment' },
    blocks: step.blocks.map((block, own) => ({ required: true, ...block, id: `b${at + 1}${own + 1}` })),
  }))
  // `about` is trimmed because the texts begin with a line break after the backtick. The form
  // counts by its number of questions, whatever their kind, and each step adds its own minutes.
  return {
    ...{ roleId: id, t, family: name, blurb, words, title, fn, about: about.trim(), form, steps },
    review: { criteria: role.criteria.map(criterionOf), blind: false, minReviewers: 1, passScore: 70 },
    settings: { aiPolicy: 'spelling', attempts: 2, tabSwitchLog: true, ...role.settings },
    minutes: formMinutes(form.length) + sumOf(steps, stepMinutes),
  }
}

/**
 * A text is looked up by its exact title, an object is used as it is. Either way a copy gets the
 * id, so usual criteria shared between roles stay unchanged.
 */
function criterionOf(line: string | Criterion, at: number): RubricCriterion {
  const own = typeof line === 'string' ? SUGGESTED_CRITERIA.find(({ t }) => t === line) : line
  // Without this a misspelt name would give a criterion that has only an id.
  if (!own) throw new Error(`There is no usual criterion ${line}`)
  return { ...own, id: `c${at + 1}` }
}

export const cv: Question = { kind: 'cv', label: 'Your CV', required: false }

/** Out with those who say no, and what reviewers read of it. */
export const must = (label: string, reason: string, bn?: string): Question => ({
  ...{ kind: 'yesno', label, rules: [{ when: 'no', reason }] },
  ...(bn && { bn }),
})

/**
 * `more` is spread last, so it can add a `bn` text or replace what the helper sets.
 */
export const choose = (label: string, options: string[], more: Partial<Question> = {}): Question => ({
  ...{ kind: 'select', label, options },
  ...more,
})

export const howMany = (label: string, more: Partial<Question> = {}): Question => ({
  ...{ kind: 'number', label },
  ...more,
})

/**
 * One object in many forms; `templateOf` copies it before it adds an id.
 */
export const expectedPay = howMany('What monthly salary do you expect, in taka?', {
  bn: 'মাসে কত টাকা বেতন আশা করেন?',
})

export const startDay: Question = { kind: 'date', label: 'From which day can you start?' }

/** The first answer is the right one; applicants see them in the order of `at`. */
function answers([right, ...others]: string[], at = 0) {
  const wrong = others.map(t => ({ t, ok: false }))
  // `toSpliced` returns a new list: with `at` 1, right R and wrong X and Y become X, R, Y. An `at`
  // beyond the end puts R last.
  return wrong.toSpliced(at, 0, { t: right as string, ok: true })
}

export const quiz = (
  q: string,
  options: string[],
  { at = 0, bn }: { at?: number; bn?: string } = {},
): Block => ({
  ...{ type: 'quiz', kind: 'single', q, points: 1, options: answers(options, at) },
  ...(bn && { bn }),
})

/**
 * Built on `quiz`, then overwritten: the type and the two points must come after the spread, while
 * `kind: 'single'` and the ordered options stay.
 */
export const scenario = (q: string, options: string[], more: { at?: number; bn?: string } = {}): Block => ({
  ...quiz(q, options, more),
  ...{ type: 'scenario', points: 2 },
})

/** A sum with its answer, and how far from it still counts. */
export const sum = (
  q: string,
  answer: number,
  { near = 0, bn }: { near?: number; bn?: string } = {},
): Block => ({
  ...{ type: 'number', q, points: 1 },
  options: [{ t: String(answer), ok: true }, ...(near ? [{ t: String(near) }] : [])],
  ...(bn && { bn }),
})

/**
 * `words` is a pair, the fewer first; a role passes its own, such as 30 to 100, for a short text.
 */
export const written = (q: string, guide: string, words: [number, number] = [60, 200]): Block => ({
  ...{ type: 'written', q, guide, words },
})

/**
 * Times are in seconds: 30 to prepare, and two minutes to answer unless a role sets `answerSec`.
 */
export const voice = (
  q: string,
  guide: string,
  { answerSec = 120, bn }: { answerSec?: number; bn?: string } = {},
): Block => ({
  ...{ type: 'voice', q, guide, prepSec: 30, answerSec },
  ...(bn && { bn }),
})

export const video = (q: string, guide: string, answerSec = 90): Block => ({
  ...{ type: 'video', q, guide, prepSec: 30, answerSec },
})

/**
 * The passage goes into `text`, as `q` is the same instruction each time. The language is fixed to
 * English, so a Bangla passage would need more than another text.
 */
export const typing = (text: string, targetWpm = 30): Block => ({
  ...{ type: 'typing', q: 'Type the passage below as quickly and accurately as you can.', text },
  ...{ lang: 'en', limitSec: 60, targetWpm, minAccuracy: 90, points: 2 },
})

/**
 * Optional, against the default of `templateOf`, so that somebody with nothing to show can go on.
 */
export const show = (q: string, guide: string): Block => ({ type: 'link', q, guide, required: false })
