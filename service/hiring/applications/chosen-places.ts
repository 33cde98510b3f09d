/*
 * Turns the option ids of a stored answer into positions among the block's options; answers to
 * other blocks than quiz and scenario pass as they are.
 */
import type { AnswerValue } from '../../../model/hiring/application'
import type { StepBlock } from '../../../model/hiring/steps'
import type { StoredAnswer } from './answer-sheets'

/** Choices are kept by their options' ids, and shown by their places. */
export function placesOf(block: StepBlock | undefined, answer: StoredAnswer['answer']): AnswerValue {
  const { type, kind, options = [] } = block ?? {}
  if (type !== 'quiz' && type !== 'scenario') return answer as AnswerValue
  // One id, a list or nothing all become a list, and ids without an option drop out.
  const places = [answer ?? []].flat().flatMap(id => {
    const place = options.findIndex(option => option.id === id)
    return place < 0 ? [] : place
  })
  // With options a, b, c, an answer of c gives 2, or [2] where several may be chosen; no match
  // gives null or an empty list.
  return kind === 'multi' ? places : (places[0] ?? null)
}
