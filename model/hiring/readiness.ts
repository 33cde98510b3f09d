/*
 * Turns the content of a job into a list of checks, each with its outcome and the editor tab that
 * it belongs to. Every check is computed afresh from the content passed in, and nothing is stored.
 * Text counts only once trimmed, so blanks alone fill nothing in.
 */
import { stepBlockProblems } from './block-problems'
import type { JobContent, JobQuestion } from './job'
import { isCallStep } from './steps'

export interface ReadinessItem {
  id: string
  label: string
  /**
   * False on the pay item whenever that is listed: it appears only while the highest salary is
   * under the lowest. Equal amounts, or one left null, add no item.
   */
  ok: boolean
  /** of the editor, where it is put right */
  tab: 'details' | 'form' | 'steps' | 'review'
}

/** What a job needs before it can be published: the editor shows it, and the service holds to it. */
export const publishChecklist = ({
  title,
  managerId,
  about,
  form,
  steps,
  review,
  salaryMin,
  salaryMax,
}: JobContent): ReadinessItem[] => [
  { id: 'title', label: 'A job title', ok: isWritten(title), tab: 'details' },
  { id: 'manager', label: 'A hiring manager', ok: managerId !== '', tab: 'details' },
  { id: 'about', label: 'A few lines about the job', ok: about.trim().length >= 40, tab: 'details' },
  // a job may say nothing of its pay
  ...(isTurned(salaryMin, salaryMax)
    ? [{ id: 'pay', label: 'A highest salary above the lowest', ok: false, tab: 'details' } as const]
    : []),
  { id: 'form', label: 'Every form question has a label', ok: form.every(isWhole), tab: 'form' },
  {
    id: 'steps',
    label: 'At least one step, each with a block',
    ok: steps.length > 0 && steps.every(step => isCallStep(step) || step.blocks.length > 0),
    tab: 'steps',
  },
  {
    id: 'blocks',
    label: 'Every block is filled in',
    ok: steps.every(({ blocks }) => blocks.every(block => !stepBlockProblems(block).length)),
    tab: 'steps',
  },
  {
    id: 'rubric',
    label: 'A rubric to score with',
    ok: review.criteria.length > 0 && review.criteria.every(({ t }) => isWritten(t)),
    tab: 'review',
  },
]

/** "৳45,000 to ৳30,000" */
export const isTurned = (lowest: number | null, highest: number | null) =>
  lowest !== null && highest !== null && highest < lowest

const isWritten = (text: string) => text.trim() !== ''

/**
 * Only `select` and `multi` need choices, and at least two that aren't blank: "Yes" and " " count
 * as one, so that question fails. Absent options count as none.
 */
function isWhole({ label, kind, options = [] }: JobQuestion) {
  const needsChoices = kind === 'select' || kind === 'multi'
  return isWritten(label) && (!needsChoices || options.filter(isWritten).length >= 2)
}
