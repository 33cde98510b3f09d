import type { ReadCall } from '../../../kernel/call'
import { peopleTold } from '../after-answer/people-listed'
import { toldRightBefore } from '../after-answer/points-told'
import type { Turn } from '../engine'
import { writtenSo } from '../reading/written-so'

/** "Who has the fire doors?", "set up a meeting with them at 3": “they” is the only one who was told. */
export function withThemAlone(call: ReadCall, turn: Turn): Turn {
  const said = turn.messages.at(-1)
  if (said?.who !== 'person' || !MEETS_THEM.test(said.text) || !toldRightBefore(turn.messages)) return turn
  const [only, ...others] = peopleTold(call, turn)
  if (!only || others.length) return turn
  return { ...turn, messages: turn.messages.with(-1, { ...said, text: said.text.replace(MEETS_THEM, only) }) }
}

const MEETS_THEM = writtenSo(
  '(?<=(?<!\\p{L})(?:meeting|call|chat|talk|sit-?down|catch-?up) with )them(?!\\p{L})',
)
