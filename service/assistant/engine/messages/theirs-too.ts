import { givenName } from '../../../../model/names'
import { upperFirst } from '../../../../model/words'
import { everyone } from '../../../people'
import { isJustBefore } from '../after-answer/how-it-stands'
import { lastSkill } from '../after-answer/last-used'
import { ownManager, peopleNamed } from '../names/people-named'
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

/**
 * "Tell Shirin to take Jahanara's place", "tell Tanvir too": whoever leads the one who asks is rather to know of it than to do it as well.
 */
export function doesOrKnows({ call, turn, asked, last }: Thinking): string[] {
  const { who = '', what = '' } = last?.skill === 'message_send' ? last.values : {}
  const typed = comparable(asked.text).trim()
  const name = TELL_TOO.map(form => form.exec(typed)?.groups?.name).find(Boolean)
  if (!name || !isJustBefore(turn, last)) return []
  const [boss, ...others] = peopleNamed(call, name).people
  const doer = peopleNamed(call, String(who)).people[0]
  if (!boss || !doer || others.length || everyone(call).nameOf(boss.id) !== ownManager(call)) return []
  const toDo = String(what).replace(/^to /i, '')
  const [told, first] = [boss, doer].map(one => givenName(one.name))
  const said = turn.messages.flatMap(one => (one.who === 'person' && one.text.includes(toDo) ? one.text : []))
  // “late” ends as a Bangla order does
  if (IN_BANGLA.test(toDo) && said.some(text => TOLD_IN_BANGLA.test(text)))
    return /[\u0980-\u09ff]/.test(toDo)
      ? [`${told} কে বলো আমি ${first} কে ${toDo} বলেছি`, `${told} কে বলো ${toDo}`]
      : [`${told} ke bolo ami ${first} ke ${toDo} bolechi`, `${told} ke bolo ${toDo}`]
  return said.some(text => text.includes(` to ${toDo}`))
    ? [`Tell ${told} that I asked ${first} to ${toDo}`, `Tell ${told} to ${toDo}`]
    : []
}
const IN_BANGLA = /(?:te|তে)[\s.!।]*$/iu
const TOLD_IN_BANGLA = /(?:ke|re|কে|রে) ?(?:bol|jana|বল|জানা)/iu
const TELL_TOO = [
  '^(?:(?:and|also|please|pls) )*(?:tell|inform|ask|let) (?<name>\\p{L}+(?: \\p{L}+)??)(?: know)? (?:too|as well|also)[\\s.!]*$',
  '^(?:(?:ar|and|আর) )?(?<name>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)??) ?(?:ke ?o|কে ?ও) (?:bol|jana|বল|জানা)[\\p{L}\\p{M}]+[\\s.!।]*$',
].map(form => writtenSo(form))

const NAME_TOO = /^(?:(?:and|also) )?(\p{L}+(?: \p{L}+)?) (?:too|as well|also)[\s.!]*$/iu
const WHOSE_TOO = [
  "^(?:(?:and|also|plus) )?(?<too>(?<whose>\\p{L}+(?: \\p{L}+)?)['’]s(?: one)? (?:too|as well|also))[\\s.!]*$",
  "^(?:and|also|plus) (?<too>(?<whose>\\p{L}+(?: \\p{L}+)?)['’]s)[\\s.!]*$",
  // "moriom er tao", "মরিয়মেরটাও"
  '^(?:(?:ar|and|আর) )?(?<too>(?<whose>\\p{L}+) (?:e?r)(?: ?ta)? ?o)[\\s.!]*$',
  '^(?:আর )?(?<too>(?<whose>[\\p{L}\\p{M}]+?)(?:ে?র| এর)(?: ?টা)? ?ও)[\\s.!।]*$',
].map(form => writtenSo(form))
