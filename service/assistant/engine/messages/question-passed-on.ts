import type { ReadCall } from '../../../kernel/call'
import type { Turn } from '../engine'
import { peopleNamed } from '../names/people-named'
import { isName } from '../names/said-re'
import { CALLED, POLITE } from '../reading/ke-bolo'
import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'

/**
 * "Can Rubel start cutting on Sunday? Ask Tanvir", "Monday dile hobe? Imran bhai ke jiggesh koro": whoever is asked comes first, as all that
 * reads messages expects. In Bangla the mark at the end of “Imran ke jiggesh koro kobe lagbe?” is a part of what is asked, and makes no
 * question of the order.
 */
export const withQuestionPassedOn = (call: ReadCall, turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map((said, place, messages) => {
    if (said.who !== 'person') return said
    const before =
      ONLY_ASKS.test(said.text) && messages.slice(0, place).findLast(({ who }) => who === 'person')
    const whole =
      before && ASKS_TO_DO.test(before.text) ? `${before.text.replace(ENDS, '')}? ${said.text}` : ''
    const passed = whole && passedOn(call, whole)
    if (passed && passed !== whole) return { ...said, text: passed }
    return /[?？]|, ask \p{L}+[\s.!]*$/iu.test(said.text)
      ? { ...said, text: passedOn(call, said.text) }
      : said
  }),
})

function passedOn(call: ReadCall, text: string) {
  // "Hasina ki aj thakte parbe? ektu jiggesh koro" asks her
  const { asked = '', whom, bangla, to = bangla ? 'o' : '' } = ASKED_LAST.exec(text)?.groups ?? {}
  const isOne = (name: string) => peopleNamed(call, name).people.length === 1
  const isSame = (one: string, other: string) => one.split(' ')[0]?.toLowerCase() === other.toLowerCase()
  if (whom) {
    const { before = '', does = '', who = '', rest = '' } = DOES.exec(asked)?.groups ?? {}
    const isTheirs = /^(?:him|her)$/i.test(whom)
    if (isTheirs && isOne(who))
      return `ask ${who} if ${/^him$/i.test(whom) ? 'he' : 'she'} ${does.toLowerCase()} ${rest}`
    if (isTheirs || !isName(call, whom)) return text
    const isOfReader = ANYBODY.test(who) || isSame(whom, who)
    return `ask ${whom}: ${isOfReader ? `${before}${does} you ${rest}` : asked.replace(WHO_CAN, '$1 you ')}?`
  }
  if (to) {
    const { who = '', rest = '' } = DOES_IN_BANGLA.exec(asked)?.groups ?? {}
    const isTheirs = HIM_IN_BANGLA.test(to)
    if (isOne(who) && (isTheirs || isSame(to, who)))
      return `${who} ke jiggesh koro ${/[\u0980-\u09ff]/.test(rest) ? 'ও' : 'o'} ${withoutMark(rest)}`
    return !isTheirs && isName(call, to)
      ? `${to}${/[\u0980-\u09ff]/.test(to) ? 'কে জিজ্ঞেস করো' : ' ke jiggesh koro'} ${withoutMark(asked)}`
      : text
  }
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

const ASKS = 'jig+[ea]sh?a? kor(?:o|en|un)|jigao|জিজ্ঞ(?:েস|াসা) কর(?:ো|েন|ুন)'
const ASKED_LAST = writtenSo(
  `^(?<asked>[^?]{6,200})(?:\\?+|(?<=^(?:when|what|where|who|how|which|why|is|are|can|will|does|did|has|have) [^?]*),)\\s*(?:(?:(?:can|could) you|please|pls|so|then|just|and) )*`,
  `(?:ask (?<whom>${CALLED})(?: (?:please|pls|then|about it|for me))*|(?:(?<to>${CALLED}) ?(?:ke|কে) )?(?:(?:ektu|একটু) )?(?<bangla>${ASKS}))[\\s.!।]*$`,
)
const DOES = writtenSo(
  `^(?<before>.*[,.;] )?(?<does>can|could|will|would|may|should|is|has) (?<who>${CALLED}) (?<rest>.+)$`,
)
/** "Can somebody cover her?", "who can take my shift?": whoever is asked says whether they can. */
const ANYBODY = /^(?:some|any)(?:body|one)$/i
const WHO_CAN = /(?<=^|[,.;] )(?:so |and )?who (can|could|will|would) /i
/** "Jahanara ki robibar amar jaygay kaj korte parbe" */
const DOES_IN_BANGLA = writtenSo(`^(?<who>[\\p{L}\\p{M}]+)(?: ${POLITE})? (?:ki |কি )?(?<rest>\\S.*)$`)
const HIM_IN_BANGLA = writtenSo('^(?:ta|o|u?na|one?|তা|ও|উনা|ওনা)$')

/** "Ask her", "moriom ke jiggesh koro", said alone after what only they can tell: whether they can, or will */
const ONLY_ASKS = writtenSo(
  `^\\s*(?:(?:so|then|ok|and|please|pls|can you|tahole|তাহলে)[\\s,]+)*(?:ask ${CALLED}(?: (?:please|pls|then|about it|for me))*|${CALLED} ?(?:ke|কে) (?:(?:ektu|একটু) )?(?:${ASKS}))[\\s.!।]*$`,
)
const ASKS_TO_DO = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?:can|could|will|would) \\p{L}+|who (?:can|could|will|would)) \\p{L}',
  '|(?:parb(?:e|en|o)|(?:kor|dekh|ash|as|di|ni)be?n?|পারব(?:ে|েন|ো)?|(?:কর|দেখ|আস|দি|নি)বে(?:ন)?)(?: (?:ki|kina|naki|কি|কিনা|নাকি))?[\\s?]*$',
)
const ENDS = /[\s.!?？।]+$/u
/** "Can you ask Farhana if the papers are ready?" */
const ORDERED_IN_ENGLISH = writtenSo(
  `^(?:(?:can|could|will|would) you |please |pls )*ask (?<reader>${CALLED}) (?:if|whether|when|what|why|where|who|which|how|to) [^?]+\\?\\s*$`,
)
const ORDERED = writtenSo(
  `^(?<reader>${CALLED}) ?(?:ke|কে) (?:(?:ektu|একটু) )?(?:(?<asks>${ASKS})|bol(?:o|en|un)|বল(?:ো|েন|ুন)) .+\\?\\s*$`,
)
