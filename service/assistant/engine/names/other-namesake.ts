/*
 * Replaces "the other Sumi" or "wrong Sumi" in what people wrote, judged by the skill uses before
 * each message. A text changes only if the name fits several people and an earlier use settled on
 * one of them. Earlier messages are read as they came in, not as rewritten here.
 */
import type { ReadCall } from '../../../kernel/call'
import { usesIn } from '../after-answer/how-it-stands'
import type { Said, Turn } from '../engine'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import { peopleNamed } from './people-named'

/** "Tell Sumi …" went to one of two, "sorry, the other Sumi": by her full name, everything reads whom they mean. */
export const withOtherNamesake = (call: ReadCall, turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map((said, place) =>
    said.who === 'person' ? { ...said, text: inFull(call, said.text, turn.messages.slice(0, place)) } : said,
  ),
})

function inFull(call: ReadCall, text: string, before: Said[]) {
  const { begin = '', name = '', wrong = '', end = '' } = OTHER.exec(comparable(text))?.groups ?? {}
  const called = name || wrong ? peopleNamed(call, name || wrong).people : []
  if (called.length < 2) return text
  const uses = usesIn(before)
  const named = uses.map(({ values }) => peopleNamed(call, String(values.who ?? '')).people)
  // The latest use that means exactly one of these namesakes; uses about anybody else are passed
  // over.
  const last = named.findLast(([one, ...more]) => one && !more.length && called.includes(one))
  const [other, ...others] = called.filter(one => one !== last?.[0])
  if (!last || !other) return text
  // of three, they are asked which
  const whom = others.length ? name || wrong : other.name
  // After Sumi Akter, with Sumi Khatun left, "sorry, the other Sumi" is "no, Sumi Khatun", but
  // "tell the other Sumi to come" keeps its words around the name.
  return wrong || ONLY_SAYS_WHOM.test(begin + end) ? `no, ${whom}` : `${begin}${whom}${end}`
}

/**
 * Lazy, so that an ending written onto the name stays out of it: "sumike" gives "sumi".
 */
const NAME = '[\\p{L}\\p{M}]{2,30}?'
const ENDS = '(?: ?(?:ke|কে))?[\\s.!।]*$'
const OTHER = writtenSo(
  `^(?:(?:no|sorry|oops|na|না|সরি)[\\s,.!]+)*(?:(?:(?:that|it)(?: was|['’]?s)? |to )?(?:the )?wrong|[bv]h?ul|ভুল) (?<wrong>${NAME})${ENDS}`,
  `|^(?<begin>.{0,200}?)(?<![\\p{L}\\p{M}])(?:(?:the |that )?other|onn?[yi]?o|অন্য) (?<name>${NAME})(?<end>(?: ?(?:ke|কে))?(?![\\p{L}\\p{M}]).*)$`,
)
const ONLY_SAYS_WHOM = writtenSo(
  '^(?:(?:no|sorry|oops|na|না|সরি|i|mean|meant|it|that|was|is|for|to)[\\s,.!]*)*(?: ?(?:ke|কে))?[\\s.!।]*$',
)
