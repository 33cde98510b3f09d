import { report } from '../../kernel/log'
import { answerTo } from '../../kernel/receive'
import { Refusal } from '../../kernel/refusal'

/** What people and the engine hear of what didn't work; a fault of ours is reported. */
export function sentenceOf(error: unknown, what: string) {
  if (!(error instanceof Refusal)) report(what, error)
  const told = answerTo(error)
  return told.ok ? '' : told.error
}
