import { type Use, WAITS } from './engine'
import { inFull } from './reading/in-full'
import { asks, comparable, isNot, saysMuch, wordsOf } from './reading/read-words'
import { writtenSo } from './reading/written-so'
import { ENDS, HANGS, isBare, wordedAlone } from './taken-apart'

/** Whether an answer has all that a part of the question speaks of, or what it asks for with “and when?” alone */
export function isTold(text: string, part: string) {
  const told = new Set(wordsOf(comparable(text)).map(({ stem }) => stem))
  const words = wordsOf(wordedAlone(part).replace(HANGS, ''))
  // no card answers “who makes it?”
  if (text.endsWith(WAITS) && words.some(asks)) return HOW.test(part)
  const all = words.filter(word => saysMuch(word) && !isNot(word) && !ENDS.test(word.typed))
  const named = all.filter(({ typed }) => !/^the[ym]$/.test(typed))
  const much = named.length ? named : all
  // "… and for how much in total" names nothing
  const isAmount = much.every(({ typed }) => typed === 'much')
  return !isAmount && much.length > (WHY.test(part) ? 1 : 0)
    ? much.every(({ stem }) => told.has(stem))
    : TOLD.some(([asked, tells]) => asked.test(part) && tells.test(text))
}

/** "Have we paid Meghna for January, and what's the bill number?": an answer that comes of both still has to hold such a thing. */
export const lacksWhatIsAsked = (text: string, part: string) =>
  TOLD.some(([asked, tells]) => asked.test(part) && !tells.test(text))

const inWords = (words: string) => writtenSo(`(?<![\\p{L}\\p{M}])(?:${words})(?![\\p{L}\\p{M}])`)
export const WHY = writtenSo('^(?:(?:and|ar|r|আর) )?(?:why|keno|কেন)(?![\\p{L}\\p{M}])')
const HOW = inWords('how (?:do|can|should)|ki(?:v|bh)abe|কীভাবে|কিভাবে')
const TOLD: [RegExp, RegExp][] = [
  [inWords('how many (?:people|ppl)'), /\d\*{0,2} (?:people|person|others?)(?!\p{L})/u],
  [inWords('buy|bought'), /bought|^Sales /im],
  [
    inWords('when|since|what time|kobe|kokhon|koyta(?:y|e)|কবে|কখন|কয়টায়'),
    /\d (?:jan|feb|mar|apr|may|jun|jul|aug|sep|oct|nov|dec)|\d:\d\d|(?<!\p{L})when /iu,
  ],
  [inWords('how (?:much|many)|koto(?:tuku)?|কত(?:টুকু)?'), /৳|\d/],
  [inWords('(?:number|nombor|no|নম্বর|নাম্বার)'), /\p{L}-\d|\d{5}/u],
  [inWords('paid'), /paid|৳/],
  [inWords("what(?:['’]?s| is) (?:holding|stopping|blocking)"), /^- late: |waits for|blocked/im],
  [inWords('par ho(?:ye|y|i)|পার হ(?:য়ে|ই)'), /was due|late/],
  [HOW, /\]\(|waits for your yes/],
  [inWords('why|keno|kano|কেন'), /because|reason| off for | so that | as (?:it|they|the) /i],
  [
    inWords('whom?|whose|ke|kar|kara|kake|কে|কার|কারা|কাকে'),
    /\]\(people:| with \p{Lu}|(?:[·:,-]|by|or|and) \p{Lu}\p{Ll}+ \p{Lu}/u,
  ],
]

/** "Who is off tomorrow and who can fill in?": whoever is off, nobody asks for twice. */
export const asksForOthers = (last: string, part: string) =>
  [last, part].every(text => WHO.test(text)) && !isBare(part)
const WHO = inWords('who|ke|kara|কে|কারা')

/** "… challan no koto?", where “challan S-2027-01” stands there already */
export function isFigureTold(text: string, part: string) {
  const [word, ...others] = wordsOf(comparable(inFull(part))).filter(saysMuch)
  return word && !others.length && new RegExp(`${word.typed} (?:no\\.? )?\\S*\\d`, 'iu').test(text)
}

/** It stands on a card, such as in what somebody is to read. */
export const holds = (uses: Use[], part: string) =>
  uses.some(({ values }) => {
    const given = squeezed(Object.values(values).join(' '))
    const all = wordsOf(comparable(part))
    const words = all.filter(word => saysMuch(word) && !(ENDS.test(word.typed) || WHOM.test(word.typed)))
    // "… and give him the list" names nothing, so it has to stand there just so
    return words.length
      ? words.every(({ typed }) => given.includes(squeezed(typed)))
      : all.length > 0 && given.includes(all.map(({ typed }) => typed).join(''))
  })

/** "Cancel Rafi's leave and tell him why: shipment": by his name */
const WHOM = writtenSo('^(?:him|her|them|(?:ta|o)(?:der)?ke|(?:তা|ও)(?:দের)?কে)$')
/** “koyta” and “koy ta” are the same. */
export const isIn = (text: string, value: unknown) =>
  comparable(text)
    .toLowerCase()
    .includes(comparable(String(value)).toLowerCase())
const squeezed = (text: string) => comparable(text).toLowerCase().replace(/\s+/gu, '')

/** Where there is none, nobody asks since when or why. */
export const isOfNone = (text: string) => NONE.test(text) && !/^.*:\s*$/m.test(text.split('\n')[0] ?? '')
const NONE =
  /^(?:Nobody|None|Nothing|No|You have no) |\*\*nothing|there is none|isn['’]t (?:counted|set up yet)/

/** "Is Arif in today and when is he back?" is answered once. */
export const covers = (one: Use, other: Use) =>
  one.skill === other.skill &&
  Object.entries(other.values).every(([name, value]) => holdsValue(one.values[name], value))

/** “Tasnim Ferdous” is “tasnim”, as she was called in the second half. */
const holdsValue = (one: unknown, other: unknown) =>
  one === other ||
  (typeof one === 'string' &&
    typeof other === 'string' &&
    ` ${one.toLowerCase()} `.includes(` ${other.toLowerCase()} `))
