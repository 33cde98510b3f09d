import { MONTH_ABBR, parseIsoDate, WEEKDAY_ABBR, WEEKDAY_NAMES, weekdayOf } from '../dates'
import { withDayCapitals } from '../day-capitals'

/**
 * A message as its writer would have typed it with more time: words that were only begun, capitals and stops. What it
 * says stays as it is, and so do links, code and numbers. `names` are what colleagues are called.
 */
export function tidyMessage(text: string, names: string[] = []) {
  // "an" and "so" are names as well
  const called = names.filter(({ length }) => length > 2)
  // "jahanaras machine"
  const theirs = called
    .filter(({ length }) => length > 4)
    .map(name => [`${name.toLowerCase()}s`, `${name}'s`] as const)
  const known = new Map([...theirs, ...called.map(name => [name.toLowerCase(), name] as const), ...WORDS])
  for (const word of ALSO_WORDS) for (const form of [word, `${word}s`]) known.delete(form)
  const lines = text
    .replaceAll('\r', '')
    .replaceAll(/[ \t\u00a0]+/g, ' ')
    .split('\n')
    .map(line => tidyLine(line.trim(), known))
  return withStop(
    lines
      .join('\n')
      .replaceAll(/\n{3,}/g, '\n\n')
      .trim(),
  )
}

const tidyLine = (line: string, known: Map<string, string>) =>
  line
    .split(UNTOUCHED)
    .map((part, place) => (place % 2 ? part : tidyWords(part, known)))
    .join('')
    .replace(/^([-*•] )?(\p{Ll}+)(?=[\s,.!?'’]|$)/u, (_all, bullet = '', word) => bullet + capital(word))
    .replaceAll(/([.!?] )(\p{Ll}+)(?=[\s,.!?'’]|$)/gu, (all, stop, word, at: number, line: string) =>
      SHORT_FORM.test(line.slice(0, at + 1)) ? all : stop + capital(word),
    )

/** Code, addresses, people who are called, hashtags. Addresses are looked for once a word: this runs at each key press. */
const UNTOUCHED = /(`[^`]*`|(?<!\S)\S*:\/\/\S+|(?<!\S)\S+@\S+|[@#][\p{L}\p{M}\w-]+)/u
const SHORT_FORM =
  /(\b(e\.g|i\.e|etc|vs|no|mr|mrs|ms|dr|md|st|tk|pcs?|approx|dept|ltd|a\.m|p\.m)|\d|…|\.\.)[.!?]$/i

const tidyWords = (text: string, known: Map<string, string>) =>
  withDayCapitals(text)
    .replaceAll(/ +([,.!?;।])(?!\d)/g, '$1')
    .replaceAll(/([!?।,])\1+/g, '$1')
    .replaceAll(/([,;!?।])(?=\p{L})/gu, '$1 ')
    .replaceAll(/\b(the|an?|to|of|and|we|our|my|for)( \1)+\b/gi, '$1')
    .replaceAll(ARE, 'are')
    .replaceAll(/(?<![\p{L}\d])U(?= are )/gu, 'You')
    .replaceAll(/(?<![\p{L}\d'’])i(?=['’](?:m|d|ll|ve)(?!\p{L}))/gu, 'I')
    // "ur late" is no "your late"
    .replaceAll(/\bur(?= (?!late|right|wrong|welcome|sick|going|coming))/g, 'your')
    .replaceAll(WHOLE_WORD, (word, at: number, all: string) =>
      word === 'i' && ALREADY.test(all.slice(0, at)) ? word : (known.get(word) ?? word),
    )

/** "Aj i pathaben" is “today already” in Bangla. */
const ALREADY = /(?<![\p{L}\p{M}])(?:aj(?:ke)?|kal(?:ke)?|porshu|[ae]khon|sh?ob) $/iu
/** A "u-turn", "r&d" and "i/o" stay. */
const WHOLE_WORD = /(?<![\p{L}\p{M}\d'’&/_-])[a-z]+(?![\p{L}\p{M}\d'’]|[&/_-][\p{L}\d])/gu
/** "u r late", "r u there": alone, it may be a size or a row. */
const ARE =
  /(?<=\b(?:you|u|we|they|who) )r(?= )|(?<![\p{L}\p{M}\d'’&/_-])r(?= (?:you|u|we|they|ready|here|late|done|coming|not|still|back)\b)/giu

/** Only a text of some words is a sentence: "ok" and "on my way" are finished without a stop. */
function withStop(text: string) {
  const last = text.split('\n').at(-1) ?? ''
  const words = last.split(' ')
  if (words.length < 4 || !/[\p{L}\p{M}\d]$/u.test(last) || /^[-*•] /.test(last)) return text
  const sentence = last.split(/[.!?।] /).at(-1) ?? ''
  const isBangla = /[\u0980-\u09ff]$/.test(last)
  const [asks, mayAsk] = isBangla ? [ASKS_IN_BANGLA, MAY_ASK_IN_BANGLA] : [ASKS, MAY_ASK]
  if (asks.test(sentence)) return `${text}?`
  // "Do not open the gate" is no question, and "who comes at three" may be one: its writer knows
  if (mayAsk.test(sentence)) return text
  return text + (isBangla ? '।' : '.')
}

const SUBJECT =
  '(?:i|you|we|they|he|she|it|this|that|these|those|there|the|my|your|our|his|her|their|any(?:one|body)?|every(?:one|body))'
const ASKS = new RegExp(
  `^(?:(?:(?:what|where|why|when|how|who) )?(?:can|could|would|will|is|are|was|were|does|did|has) ${SUBJECT}|(?:did|does) (?!not)\\p{L}+|(?:do|have|should|may|shall) (?:i|we|they)|(?:do|have) you|any (?:news|updates?|ideas?|chance))\\b`,
  'iu',
)
const MAY_ASK =
  /^(who|what|when|where|why|how|which|can|could|would|will|is|are|was|were|do|does|did|should|shall|may|have|has|any)\b/i
const ASKS_IN_BANGLA = /(^|\s)কি(\s|$)/u
const MAY_ASK_IN_BANGLA = /(^|\s)(কী|কে|কেন|কখন|কোথায়|কোথায়|কত|কবে|কোন)(\s|$)/u

const capital = (word: string) => word.slice(0, 1).toUpperCase() + word.slice(1)

const WORDS = new Map(
  `
i:I im:I'm ive:I've u:you pls:please plz:please thx:thanks tnx:thanks tmrw:tomorrow tmr:tomorrow
tomorow:tomorrow tommorow:tomorrow tommorrow:tomorrow msg:message bcz:because coz:because asap:ASAP
ppl:people dont:don't cant:can't didnt:didn't doesnt:doesn't isnt:isn't wasnt:wasn't
couldnt:couldn't shouldnt:shouldn't wouldnt:wouldn't havent:haven't thats:that's recieve:receive
recieved:received seperate:separate definately:definitely occured:occurred untill:until wich:which
teh:the adress:address meting:meeting comming:coming bcoz:because wont:won't befor:before
thier:their becuase:because plese:please
`
    .trim()
    .split(/\s+/)
    .map(pair => pair.split(':') as [string, string]),
)

/** Names that mean something else in a sentence. */
export const isAlsoWord = (word: string) => ALSO_WORDS.includes(word)
const ALSO_WORDS =
  'happy lucky joy moon rose hope sunny sky star shine mine will mark bill may june grace beauty baby prince apple lemon ruby pearl rain'.split(
    ' ',
  )

/** A weekday and a date that don't fit each other, with the two days that may have been meant. */
export function doubtfulDay(text: string, today: string) {
  for (const match of text.matchAll(DATED)) {
    const [said, weekday = '', dayFirst, monthAfter, monthFirst, dayAfter, year] = match
    const month = MONTH_ABBR.findIndex(name => isAbout(monthAfter ?? monthFirst, name)) + 1
    const named = WEEKDAY_ABBR.findIndex(name => isAbout(weekday, name))
    const day = nearest(Number(dayFirst ?? dayAfter), month, today, year)
    if (!day || weekdayOf(day) === named) continue
    const away = ((named - weekdayOf(day) + 10) % 7) - 3
    const other = new Date(parseIsoDate(day).getTime() + away * 86_400_000).toISOString().slice(0, 10)
    return { said, meant: [day, other].map(dayInWords) as [string, string] }
  }
  return undefined
}

const MONTHS = MONTH_ABBR.join('|')
const DATED = new RegExp(
  `\\b((?:${WEEKDAY_ABBR.join('|')})[a-z]*),? (?:the )?(?:(\\d{1,2})(?:st|nd|rd|th)?(?: of)? ((?:${MONTHS})[a-z]*)|((?:${MONTHS})[a-z]*) (\\d{1,2})(?:st|nd|rd|th)?)\\b(?=(?:,? (20[2-4]\\d)\\b)?)`,
  'gi',
)

const isAbout = (word = '', abbreviation: string) =>
  word.slice(0, 3).toLowerCase() === abbreviation.toLowerCase()

/** In the year that stands behind it, else in which it lies closest to today. */
function nearest(day: number, month: number, today: string, written?: string) {
  const year = Number(today.slice(0, 4))
  const two = (part: number) => String(part).padStart(2, '0')
  const distance = (date: string) => Math.abs(parseIsoDate(date).getTime() - parseIsoDate(today).getTime())
  return (written ? [Number(written)] : [year - 1, year, year + 1])
    .map(one => `${one}-${two(month)}-${two(day)}`)
    .filter(date => parseIsoDate(date).getUTCDate() === day)
    .toSorted((one, other) => distance(one) - distance(other))[0]
}

const dayInWords = (day: string) =>
  `${WEEKDAY_NAMES[weekdayOf(day)]} ${Number(day.slice(8))} ${MONTH_ABBR[Number(day.slice(5, 7)) - 1]}`
