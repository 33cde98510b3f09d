import type { Goal } from '../../../model/projects/project'
import { isBehind } from '../../../model/projects/rate-project'

/** Whether a goal keeps up with its time; nothing where that can't be told. */
export function paceOf({ status, progress, expected }: Pick<Goal, 'status' | 'progress' | 'expected'>) {
  if (status !== 'active' || expected == null) return undefined
  return isBehind(progress, expected) ? 'behind' : 'on'
}

/** "1,50,000.46" */
export const formatGoalNumber = (value: number) => value.toLocaleString('en-IN', { maximumFractionDigits: 2 })

/** What a number field keeps of what is typed or pasted. */
export const numberText = (typed: string) => typed.replaceAll(/[^\d.-]/g, '')

/** Nothing for a text that doesn't read as a number, such as a lone minus sign. */
export function numberIn(text: string) {
  const number = Number(text)
  return text.trim() && Number.isFinite(number) ? number : null
}
