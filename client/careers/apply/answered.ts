/*
 * Decides what counts as an answer, for the fields of the form and for the blocks of a step. The
 * list of missing fields builds on the same test, so a question can't be filled in one place and
 * empty in another.
 */
import type { CandidateApplication } from '../../../model/careers/candidate'
import type { StepAnswer } from '../../../model/hiring/application'
import { isFileQuestion } from '../../../model/hiring/job'

type Given = StepAnswer['answer'] | string[] | undefined

export function isFilled(value: Given) {
  // Only these three are empty: a 0 or a false is an answer.
  if (value === null || value === undefined || value === '') return false
  if (Array.isArray(value)) return value.length > 0
  // A text of nothing but spaces is empty, unless cantType is set.
  if (typeof value === 'object') return Boolean(value.cantType || value.text.trim())
  return true
}

/**
 * A file is enough, whatever the answer beside it holds.
 */
export const isAnswered = (answer: StepAnswer | undefined) =>
  Boolean(answer && (answer.file || isFilled(answer.answer)))

/** What the form still asks for: files once the service has them. */
export const missingFields = ({ form, values, files }: CandidateApplication) =>
  form.filter(
    ({ id, kind, required }) => required && !(isFileQuestion(kind) ? files[id] : isFilled(values[id])),
  )
