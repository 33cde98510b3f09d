import { upperFirst } from '../../../../model/words'
import { isJustBefore } from '../after-answer/how-it-stands'
import { lastSkill } from '../after-answer/last-used'
import { peopleNamed } from '../names/people-named'
import { comparable } from '../reading/read-words'
import { slotsOf } from '../reading/slots-of'
import { isFreeText } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { writesToOthers } from './says-nothing'

/** "Tell Tahmina not to cut Lipi's day", "Moriom's too": said of her as well, and nothing for her to read. */
export function theirsToo({ call, asked }: Thinking) {
  const typed = comparable(asked.text).trim()
  const { whose = '', too = '' } = WHOSE_TOO.map(form => form.exec(typed)?.groups).find(Boolean) ?? {}
  if (!whose || !peopleNamed(call, whose).people.length) return undefined
  return upperFirst(too) + (/['’]s$/.test(too) ? ' too' : '')
}

/** "Ask Rubel if Babul can work on Saturday", "Shahin too": asked of him, or about him. */
export function eitherToo(thinking: Thinking): string[] {
  const { call, turn, asked, last, read } = thinking
  const [, name = ''] = NAME_TOO.exec(comparable(asked.text).trim()) ?? []
  const skill = name ? lastSkill(thinking) : undefined
  if (!skill || !last || !writesToOthers(skill) || !isJustBefore(turn, last)) return []
  const [slot = ''] = slotsOf(skill).find(([, one]) => one.question && isFreeText(one)) ?? []
  const text = String(last.values[slot] ?? '')
  // of “his leave is approved”, he is whoever reads it
  const isOfOthers = text !== '' && read(text, '').people.length > 0
  return isOfOthers && peopleNamed(call, name).people.length
    ? [`Tell ${upperFirst(name)} too`, `Add to the message: ${upperFirst(name)} too`]
    : []
}

const NAME_TOO = /^(?:(?:and|also) )?(\p{L}+(?: \p{L}+)?) (?:too|as well|also)[\s.!]*$/iu
const WHOSE_TOO = [
  "^(?:(?:and|also|plus) )?(?<too>(?<whose>\\p{L}+(?: \\p{L}+)?)['’]s(?: one)? (?:too|as well|also))[\\s.!]*$",
  "^(?:and|also|plus) (?<too>(?<whose>\\p{L}+(?: \\p{L}+)?)['’]s)[\\s.!]*$",
  // "moriom er tao", "মরিয়মেরটাও"
  '^(?:(?:ar|and|আর) )?(?<too>(?<whose>\\p{L}+) (?:e?r)(?: ?ta)? ?o)[\\s.!]*$',
  '^(?:আর )?(?<too>(?<whose>[\\p{L}\\p{M}]+?)(?:ে?র| এর)(?: ?টা)? ?ও)[\\s.!।]*$',
].map(form => writtenSo(form))
