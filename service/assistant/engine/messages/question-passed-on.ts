import type { ReadCall } from '../../../kernel/call'
import type { Turn } from '../engine'
import { peopleNamed } from '../names/people-named'
import { isName } from '../names/said-re'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'

/**
 * "Can Rubel start cutting on Sunday? Ask Tanvir", "Monday dile hobe? Imran bhai ke jiggesh koro": whoever is asked comes first, as all that
 * reads messages expects. In Bangla the mark at the end of “Imran ke jiggesh koro kobe lagbe?” is a part of what is asked, and makes no
 * question of the order.
 */
export const withQuestionPassedOn = (call: ReadCall, turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map(said =>
    said.who === 'person' && /[?？]/.test(said.text) ? { ...said, text: passedOn(call, said.text) } : said,
  ),
})

function passedOn(call: ReadCall, text: string) {
  const { asked = '', whom, to = '' } = ASKED_LAST.exec(text)?.groups ?? {}
  if (whom) {
    const { does = '', who = '', rest = '' } = DOES.exec(asked)?.groups ?? {}
    const isTheirs = /^(?:him|her)$/i.test(whom)
    if (isTheirs && peopleNamed(call, who).people.length === 1)
      return `ask ${who} if ${/^him$/i.test(whom) ? 'he' : 'she'} ${does.toLowerCase()} ${rest}`
    return !isTheirs && isName(call, whom) ? `ask ${whom}: ${asked}?` : text
  }
  if (to)
    return isName(call, to)
      ? `${to}${/[\u0980-\u09ff]/.test(to) ? 'কে জিজ্ঞেস করো' : ' ke jiggesh koro'} ${withoutMark(asked)}`
      : text
  const read = comparable(text)
  const { reader = '', asks } = (ORDERED.exec(read) ?? ORDERED_IN_ENGLISH.exec(read))?.groups ?? {}
  if (!isName(call, reader)) return text
  const order = text.replace(/\s*[?？]+\s*$/, '')
  return asks ? withoutMark(order) : order
}

/** "Monday korte parbo?" asks by its mark alone. */
const withoutMark = (asked: string) =>
  ASKS_BY_WORD.test(comparable(asked)) ? asked : `${asked} ${/[\u0980-\u09ff]/.test(asked) ? 'কিনা' : 'kina'}`
const ASKS_BY_WORD = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:ki|ke|kina|naki|keno|kobe|kokhon|kothay|kemne|kivabe|k[ao]r|kake|kon\\S*|koto\\S*|koy\\S*',
  '|কি|কী|কে|কিনা|নাকি|কেন|কবে|কখন|কোথায়|কিভাবে|কীভাবে|কার|কাকে|কোন\\S*|কত\\S*|কয়\\S*)(?![\\p{L}\\p{M}])(?! (?:jig|bol|জিগ|জিজ্ঞ|বল))',
)

const CALLED = '[\\p{L}\\p{M}]+(?: (?:bh?ai|vai|apa|apu|sir|madam|ভাই|আপা|আপু|স্যার|ম্যাডাম))?'
const ASKS = 'jig+[ea]sh?a? kor(?:o|en|un)|jigao|জিজ্ঞ(?:েস|াসা) কর(?:ো|েন|ুন)'
const ASKED_LAST = writtenSo(
  `^(?<asked>[^?]{6,200})\\?+\\s*(?:(?:(?:can|could) you|please|pls|so|then|just|and) )*`,
  `(?:ask (?<whom>${CALLED})(?: (?:please|pls|then|about it|for me))*|(?<to>${CALLED}) ?(?:ke|কে) (?:(?:ektu|একটু) )?(?:${ASKS}))[\\s.!।]*$`,
)
const DOES =
  /^(?:.*[,.;] )?(?<does>can|could|will|would|may|should|is|has) (?<who>\p{L}+(?: (?:bh?ai|vai|apa|apu))?) (?<rest>.+)$/iu
/** "Can you ask Farhana if the papers are ready?" */
const ORDERED_IN_ENGLISH =
  /^(?:(?:can|could|will|would) you |please |pls )*ask (?<reader>\p{L}+(?: (?:bh?ai|vai|apa|apu|sir|madam))?) (?:if|whether|when|what|why|where|who|which|how|to) [^?]+\?\s*$/iu
const ORDERED = writtenSo(
  `^(?<reader>${CALLED}) ?(?:ke|কে) (?:(?:ektu|একটু) )?(?:(?<asks>${ASKS})|bol(?:o|en|un)|বল(?:ো|েন|ুন)) .+\\?\\s*$`,
)
