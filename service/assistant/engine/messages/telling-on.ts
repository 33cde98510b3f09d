import type { ReadCall } from '../../../kernel/call'
import { isJustBefore, lastUses } from '../after-answer/how-it-stands'
import type { Turn } from '../engine'
import { isName } from '../names/said-re'
import { writtenSo } from '../reading/written-so'
import { writesToOthers } from './says-nothing'

/** "Tell Shirin that Rahima starts on the 16th", "and Nusrat that she should show her around": told as well, though only the first says so. */
export function withTellingOn(call: ReadCall, turn: Turn): Turn {
  const { messages, skills } = turn
  const said = messages.at(-1)
  const { whom = '', what = '' } = (said?.who === 'person' && ON.exec(said.text)?.groups) || {}
  const last = lastUses(messages).at(-1)
  const isMessage = skills.some(skill => skill.name === last?.skill && writesToOthers(skill))
  if (!said || !isMessage || !isJustBefore(turn, last) || !isName(call, whom)) return turn
  return { ...turn, messages: [...messages.slice(0, -1), { ...said, text: `tell ${whom} ${what}` }] }
}

const ON = writtenSo(
  '^\\s*(?:and|also|plus) (?<whom>\\p{L}{3,30}) (?<what>(?:that|to|not to|if|when) \\p{L}.*[^?\\s])\\s*$',
)
