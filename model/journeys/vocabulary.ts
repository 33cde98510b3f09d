/*
 * Holds the fixed words of journeys under the letters and ids that steps carry, and turns those
 * keys into kinds, labels and lists of stages. The key types are derived from the tables, so a new
 * entry widens its type as well. The functions take plain strings and have a fallback for letters
 * and ids that the tables don't know, so a step with an unknown owner or stage still gets a text.
 */
import type { JourneyStage, LegalBasis } from './journey'

export const STEP_KINDS = {
  task: { label: 'To-do', hint: 'Something to get done' },
  document: { label: 'Document', hint: 'A form to sign or hand in' },
  meeting: { label: 'Meeting', hint: 'A sit-down or a call' },
  course: { label: 'Course', hint: 'Lessons to finish' },
  quiz: { label: 'Quiz', hint: 'A short test' },
  practice: { label: 'Practice', hint: 'Do it a few times' },
  review: { label: 'Sign-off', hint: 'Someone checks it' },
  milestone: { label: 'Milestone', hint: 'A first sale or shift' },
  gate: { label: 'Checkpoint', hint: 'Opens the next part' },
} as const
export type StepKind = keyof typeof STEP_KINDS

/**
 * `Object.hasOwn` leaves out inherited names: with `in`, a type of `toString` would pass for a
 * kind.
 */
const isStepKind = (type: string): type is StepKind => Object.hasOwn(STEP_KINDS, type)

/** Who does a step; `Sys` ones go on by themselves. */
export const STEP_OWNERS = {
  J: 'Joiner',
  M: 'Manager',
  A: 'People admin',
  B: 'Buddy',
  O: 'Owners',
  Sys: 'Automatic',
} as const
export type OwnerLetter = keyof typeof STEP_OWNERS

/** Who checks a step, or signs a checkpoint. */
export const REVIEWER_CHOICES = { M: 'Manager', A: 'People admin', B: 'Buddy', O: 'Owners' } as const
export type ReviewerLetter = keyof typeof REVIEWER_CHOICES

/** What a signed checkpoint opens: as designers choose it, and as everybody reads it. */
export const CHECKPOINT_UNLOCKS = {
  W: { label: 'The rest of VexoKX', short: 'VexoKX' },
  L: { label: 'Live leads', short: 'Live leads' },
  H: { label: 'Hot leads', short: 'Hot leads' },
  E: { label: 'Production access', short: 'Production' },
  O: { label: 'Client work on their own', short: 'Client work' },
  X: { label: 'Nothing: marks progress', short: 'Checkpoint' },
} as const
export type CheckpointLetter = keyof typeof CHECKPOINT_UNLOCKS

export const ROLE_FAMILIES = {
  sales: { t: 'Sales and customers', icon: 'phone' },
  tech: { t: 'Tech', icon: 'code' },
  ops: { t: 'Operations', icon: 'settings' },
  other: { t: 'Other roles', icon: 'user' },
} as const

export const ROLE_ICONS = [
  ...['phone', 'code', 'settings', 'truck', 'store', 'users', 'user', 'wallet', 'megaphone', 'headphones'],
  ...['package', 'shield', 'utensils', 'stethoscope', 'hard-hat', 'briefcase', 'graduation-cap', 'headset'],
  ...['handshake', 'bike', 'phone-call', 'message-circle', 'trending-up', 'clipboard-list', 'file-text'],
  ...['calculator', 'factory', 'heart', 'wrench', 'shopping-bag', 'sparkles', 'building', 'pen', 'scale'],
]

/**
 * Their order is the order in which `planStages` hands them out. The ids are also the keys of the
 * day offsets in `step-words`: under another id, a stage would lose its fixed day and be counted
 * from the one before it.
 */
export const DEFAULT_STAGES: JourneyStage[] = [
  { id: 'pre', t: 'Before you start', hint: 'Paperwork and set-up' },
  { id: 'day1', t: 'Day 1', hint: 'Welcome and access' },
  { id: 'week1', t: 'Week 1', hint: 'Learn the basics' },
  { id: 'cert', t: 'Getting ready', hint: 'Practice and sign-off' },
  { id: 'live', t: 'Doing the job', hint: 'First real work' },
  { id: 'review', t: 'First 90 days', hint: 'Settle in and confirm' },
]

const FINISHED = { id: 'done', t: 'Finished' }
/**
 * `done` has a title here but isn't among the default stages, so a journey without stages of its
 * own doesn't get a stage called Finished.
 */
const STAGE_NAMES = new Map([...DEFAULT_STAGES, FINISHED].map(({ id, t }) => [id, t]))

/** The usual stages in a word or two, where a colleague's name stands beside them. */
export const JOINER_STAGE_LABELS: Record<string, string> = {
  pre: 'Before day 1',
  day1: 'Day 1',
  week1: 'Week 1',
  cert: 'Getting ready',
  live: 'Doing the job',
  review: 'First 90 days',
  done: 'Done',
}

/** A step is a checkpoint by what it opens, whatever its kind says. */
export const stepKindOf = ({ gate, type }: { gate: string; type: string }): StepKind =>
  gate ? 'gate' : isStepKind(type) ? type : 'task'

/**
 * The checkpoint goes first: a `task` with a course counts as `course`, but with a gate as well it
 * stays `gate`.
 */
export const planStepKindOf = (step: { gate: string; type: string; courseId: string }): StepKind =>
  !step.gate && step.courseId ? 'course' : stepKindOf(step)

/** With a name, such as that of the person or a job, the role stands behind it. */
export function ownerLabel(owner: string, name = '') {
  const label = (STEP_OWNERS as Record<string, string>)[owner]
  // An unknown letter falls back in two ways: to People admin behind a name, to Joiner without
  // one.
  return name ? `${name} (${label ?? STEP_OWNERS.A})` : (label ?? STEP_OWNERS.J)
}

export function legalBasisLabel(basis: LegalBasis | '' | undefined, citation = '') {
  if (basis === 'good-practice') return 'Good practice'
  if (!basis) return ''
  // Whatever basis is left at this point, other than `required`, reads as conditional. Only these
  // two labels carry the citation; good practice drops it.
  const label = basis === 'required' ? 'Required by law' : 'Required if it applies'
  return citation ? `${label} · ${citation}` : label
}

export function unlockLabel(gate: string, unlocks = '') {
  const { short } = (CHECKPOINT_UNLOCKS as Record<string, { short: string }>)[gate] ?? CHECKPOINT_UNLOCKS.X
  // Only `X` takes words of its own. A letter outside the table, or none, also reads `Checkpoint`,
  // but its `unlocks` is ignored because the test is on the letter itself.
  return gate === 'X' && unlocks ? unlocks : short
}

/** Also those that only steps name; without any, the usual ones. */
export function planStages({
  stages,
  tasks,
}: {
  stages?: JourneyStage[] | undefined
  tasks: { stage: string }[]
}): JourneyStage[] {
  // Copied because the loop below appends: otherwise the caller's list or the shared defaults
  // would grow with each call.
  const all = [...(stages?.length ? stages : DEFAULT_STAGES)]
  // The check runs against the growing list, so two steps that name the same missing stage add it
  // once, at the end.
  for (const { stage: id } of tasks)
    if (!all.some(stage => stage.id === id)) all.push({ id, t: STAGE_NAMES.get(id) ?? id, hint: '' })
  return all
}

/**
 * With `||`, an empty title falls through too: first the journey's own title, then the usual one,
 * then the bare id.
 */
export const stageTitleOf = (stages: { id: string; t: string }[] | undefined, id: string) =>
  stages?.find(stage => stage.id === id)?.t || STAGE_NAMES.get(id) || id
