import { isDone, isJustBefore } from '../after-answer/how-it-stands'
import { justLookedUp } from '../after-answer/last-used'
import { comparable, saysLittle } from '../reading/read-words'
import { isAmong } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'

/**
 * "How much leave do I have left?", "ok then I take 2 days from Sunday", "tahole 15 r 16 feb er jonno apply kore dao, bhaiyer biye": of that
 * leave, without saying so again.
 */
export function withLeaveThen(thinking: Thinking): Thinking {
  const { index, asked, asIf } = thinking
  const more = oneMoreDay(thinking)
  if (more) return more
  const before = justLookedUp(thinking)
  if (before?.skill.module !== 'time' || !/\b(?:leave|holidays)\b/i.test(before.skill.title)) return thinking
  const text = comparable(asked.text).trim()
  const {
    wants,
    days = '',
    lacks,
    time = '',
    why = '',
    theirs,
  } = TAKEN.map(said => said.exec(text)?.groups).find(Boolean) ?? {}
  // "who is off this week?", "I want next week": the same list of that
  const isOwn = index.isForAsker(before.skill) && [undefined, 'me'].includes(before.values.who as string)
  if ((wants || lacks) && !isOwn) return thinking
  if (theirs) return saysOnlyWhen(asIf(days)) ? asIf(`put ${theirs} on leave ${days}${why}`) : thinking
  const kind = (isOwn && before.values.kind) || 'leave'
  const wish = days ? `i need ${kind} ${days.replace(/^the /, 'on $&')}` : `${time} ${kind} lagbe`
  return saysOnlyWhen(asIf(days || time)) ? asIf(wish + why) : thinking
}

/** "I need leave on the 22nd" (asked for), "I need the 23rd too", "na, 15 tarikh o lagbe": the same kind on that day as well */
function oneMoreDay({ turn, last, asked, asIf }: Thinking) {
  const isAsked = last?.skill === 'leave_request' && isDone(last, turn.messages) && isJustBefore(turn, last)
  const text = comparable(asked.text).trim()
  const { day, time = day } = (isAsked && ALSO_THEN.map(said => said.exec(text)?.groups).find(Boolean)) || {}
  return time && saysOnlyWhen(asIf(time))
    ? asIf(`i need ${last?.values.kind ?? ''} leave on ${time}`)
    : undefined
}

const saysOnlyWhen = ({ request: { days, numbers, words } }: Thinking) =>
  days.length > 0 &&
  words.every(word => isAmong([...days, ...numbers], word) || saysLittle(word) || IN_DAYS.test(word.typed))

const IN_DAYS = writtenSo('^(?:days?|(?:ek)?din|(?:এক)?দিন)$')

const THEN =
  '(?:(?:ok(?:ay)?|no|na|sorry|না|so|then|fine|good|great|and|ar|tah?ole|taile|ac?cha|thik ac?h?e|আর|তাহলে|তাইলে|আচ্ছা|ঠিক আছে)[\\s,.]+)*'
const TAKEN = [
  writtenSo(
    `^${THEN}(?:(?:i|i['’]?ll|i will|(?:can|could|may) i|i can|i['’]?d like to|i want to|let me|please|pls|can you) )*`,
    '(?:take|have|use|book|(?:apply|put (?:me )?(?:in|down)|ask) for|request|(?<wants>want|need)) (?:(?:one|it) (?:for |on )?)?',
    '(?<days>.+?)(?: (?:off|then|please|pls|for (?:me|(?<theirs>her|him))))*(?<why>, [^?]{4,100}?)?[\\s.!?]*$',
  ),
  writtenSo(
    `^${THEN}(?:(?:ami|আমি) )?(?<time>[^,;?]+?) (?:n[ie]bo?|nei|ni[iy]?|nilam|nite chai|nichh?i|নিবো?|নেবো?|নেই|নিই|নিলাম|নিতে চাই|নিচ্ছি|(?<lacks>lagbe|chai|লাগবে|চাই))`,
    '(?: (?:tah?ole|তাহলে))?(?<why>, [^?]{4,100}?)?[\\s.!।]*$',
  ),
  writtenSo(
    `^${THEN}(?:(?:amar|amake|আমার|আমাকে) )?(?<time>[^,;?]+?)(?: ?(?:er|এর|ের) (?:jonn?[oe]|জন্যে?))? (?:(?:ekta|একটা) )?`,
    '(?:(?:chh?uti|leave|ছুটি|লিভ) )?(?:(?:apply|request|book|dorkhast?o?|ab[ei]don|niye|অ্যাপ্লাই|এপ্লাই|দরখাস্ত|আবেদন|নিয়ে) ?)+(?:(?:kore|করে) )?(?:d|kor|রাখ|দ|কর)[\\p{L}\\p{M}]*(?<why>, [^?]{4,100}?)?[\\s.!।]*$',
  ),
]
const ALSO_THEN = [
  writtenSo(
    `^${THEN}(?:i (?:also )?(?:need|want) )?(?:on )?(?:the )?(?<day>.+?) (?:too|also|as well)(?: please)?[\\s.!]*$`,
  ),
  writtenSo(`^${THEN}(?<time>[^,;?]+?) ?(?:o|ও) (?:lagbe|chai|nibo?|লাগবে|চাই|নিবো?|নেবো?)[\\s.!।]*$`),
]
