import type { ReadCall } from '../../../kernel/call'
import { OOPS } from '../cards/what-is-right'
import { readRequest } from '../reading/read-request'
import { comparable } from '../reading/read-words'
import { indexOf } from '../reading/skill-index'
import { isAmong } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import { isToldSomebody } from './not-for'
import { readersTold, tellingsIn } from './tellings'
import { toldInBangla } from './told-in-bangla'

/**
 * "Tell Shirin line 2 is down, no wait tell Rubel", "শিরিনকে বলো লাইন ২ বন্ধ, না না রুবেলকে বলো": he reads that, and she nothing. What he is
 * told anew stands by itself.
 */
export function withReaderChanged(call: ReadCall, typed: string): string {
  const { first, oops = '', wish } = CHANGED.exec(toldInBangla(comparable(typed).trim()))?.groups ?? {}
  if (!first || !wish) return typed
  const read = (text: string) => readRequest(call, indexOf(call.modules.skills), { text })
  const [before, after] = [read(first), read(wish)]
  // of several messages, the last is meant
  const tellings = tellingsIn(before)
  if (tellings.length > 1)
    return tellings.with(-1, withReaderChanged(call, `${tellings.at(-1)}, ${oops}${wish}`)).join(' and ')
  const told = readersTold(after)
  const readers = told.length ? told : after.people
  const [from, to] = [readers[0]?.at, readers.at(-1)?.end]
  const names = after.text.slice(from, to)
  // "… no power, no water, tell Rubel" changes nothing
  if (from === undefined || !BEFORE_READER.test(wish.slice(0, wish.indexOf(names)))) return typed
  const isAlone = after.words.every(word => isAmong(after.people, word) || BESIDE_READER.test(word.typed))
  const old = readersTold(before)
  if (!old.length && !isToldSomebody(first)) return typed
  // "… I can't come, sorry, tell Rubel to cover for me" tells both
  if (!isAlone) return told.length && !ONLY_SORRY.test(oops) ? wish : typed
  // "… that Tanvir is away, no, Rubel" may be who is away
  if (!told.length && before.people.length > old.length) return typed
  const [start, end] = [old[0]?.at, old.at(-1)?.end]
  if (start === undefined) return `tell ${names}`
  const whom = AS_WELL.test(wish) ? `${before.text.slice(start, end)} and ${names}` : names
  return before.text.slice(0, start) + whom + before.text.slice(end)
}

const SLIP = `(?:no+|nope|na+h?|না|wait|hold on|rather|tha+k|থাক|[bv]h?ul|ভুল|${OOPS})[\\s,.!…]+`
/** One “no” without a comma belongs to the text: "the answer is no". */
const CHANGED = writtenSo(
  `^(?<first>\\S.{3,400}?)(?<=[^\\s,;.!?।…–-])(?:\\s*[,;.!?।…–-]+\\s*|\\s+(?=(?:${SLIP}){2}|i mean))(?<oops>(?:${SLIP})+)(?<wish>\\S[^?]*)$`,
)
const ONLY_SORRY = writtenSo('^(?:(?:so?r+y|sorr?i|সরি)[\\s,.!]+)+$')
const BEFORE_READER = writtenSo(
  '^(?:(?:please|pls|just|to|for|instead|tell|ask|message|msg|text|inform|remind|let|write|borong|বরং)[\\s,]+)*$',
)
const BESIDE_READER = writtenSo(
  '^(?:please|pls|just|to|for|instead|tell|ask|message|msg|text|inform|remind|let|know|write|that|it|too|also|as|well|and|borong|বরং',
  '|ke|k|re|কে|রে|ar|আর|ও|eta|ota|এটা|ওটা|bol(?:o|e|en|un)|jan(?:ao|an|iye)|d(?:ao|en|in)|বল(?:ো|ে|েন|ুন)|জান(?:াও|ান|িয়ে)|দ(?:াও|েন|িন))$',
)
const AS_WELL = /(?<!\p{L})(?:too|also|as well)(?!\p{L})/iu
