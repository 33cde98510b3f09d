import { justLookedUp } from '../after-answer/last-used'
import { comparable, saysLittle } from '../reading/read-words'
import { isAmong } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'

/** "How much leave do I have left?", "ok then I take 2 days from Sunday", "তাহলে রবিবার নিব": of that leave, without saying so again. */
export function withLeaveThen(thinking: Thinking): Thinking {
  const { index, asked, asIf } = thinking
  const before = justLookedUp(thinking)
  if (before?.skill.module !== 'time' || !/\b(?:leave|holidays)\b/i.test(before.skill.title)) return thinking
  const text = comparable(asked.text).trim()
  const {
    wants,
    days = '',
    lacks,
    time = '',
  } = TAKEN.map(said => said.exec(text)?.groups).find(Boolean) ?? {}
  // "who is off this week?", "I want next week": the same list of that
  const isOwn = index.isForAsker(before.skill) && [undefined, 'me'].includes(before.values.who as string)
  if ((wants || lacks) && !isOwn) return thinking
  const kind = (isOwn && before.values.kind) || 'leave'
  const wish = days ? `i need ${kind} ${days.replace(/^the /, 'on $&')}` : `${time} ${kind} lagbe`
  return saysOnlyWhen(asIf(days || time)) ? asIf(wish) : thinking
}

const saysOnlyWhen = ({ request: { days, numbers, words } }: Thinking) =>
  days.length > 0 &&
  words.every(word => isAmong([...days, ...numbers], word) || saysLittle(word) || IN_DAYS.test(word.typed))

const IN_DAYS = writtenSo('^(?:days?|din|দিন)$')

const THEN =
  '(?:(?:ok(?:ay)?|so|then|fine|good|great|and|ar|tah?ole|taile|ac?cha|thik ac?h?e|আর|তাহলে|তাইলে|আচ্ছা|ঠিক আছে)[\\s,.]+)*'
const TAKEN = [
  writtenSo(
    `^${THEN}(?:(?:i|i['’]?ll|i will|(?:can|could|may) i|i can|i['’]?d like to|i want to|let me) )?(?:take|have|use|book|(?<wants>want|need)) `,
    '(?<days>.+?)(?: (?:off|then|please|pls))*[\\s.!?]*$',
  ),
  writtenSo(
    `^${THEN}(?:(?:ami|আমি) )?(?<time>.+?) (?:n[ie]bo?|nite chai|nichh?i|নিবো?|নেবো?|নিতে চাই|নিচ্ছি|(?<lacks>lagbe|chai|লাগবে|চাই))`,
    '(?: (?:tah?ole|তাহলে))?[\\s.!।]*$',
  ),
]
