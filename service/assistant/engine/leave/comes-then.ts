/*
 * Tells the days on which someone comes from those on which they are off. `withoutDaysAtWork` cuts
 * a message into parts of one day each, has `dayTold` judge them in order, and rewords the message
 * to ask for the days off alone. `dayTheyCome` reads the opposite case, a message that says
 * nothing but that they come. Both give up on a word they don't know, so a message about something
 * else is left alone.
 */
import type { ReadCall } from '../../../kernel/call'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import { comparable, wordsOf } from '../reading/read-words'
import { isAmong } from '../reading/spans'
import { writtenSo } from '../reading/written-so'

/** "Robibar ashbo, shombar ashbo na", "I'm off Monday, not Sunday": they ask for leave on one of those days, and come on the other. So does whoever says “I don’t come on Sunday”. */
export function withoutDaysAtWork(call: ReadCall, text: string) {
  if (!SAYS_BOTH.test(text) || text.includes('?')) return text
  const [before = ''] = SAYS_NO.exec(text) ?? []
  const said: { day: string; isOff: boolean }[] = []
  // The order matters, as each part may lean on the one before: in “i can come on sunday but not
  // on monday”, Sunday is a day at work, and the bare “not” turns Monday into a day off.
  for (const part of text.slice(before.length).split(NEXT)) {
    const one = dayTold(call, part, said.at(-1)?.isOff)
    // One part that can't be read leaves the whole text as it was, rather than asking for some of
    // the days.
    if (!one) return text
    said.push(one)
  }
  const off = said.flatMap(({ day, isOff }) => (isOff ? day : []))
  // Days off alone are not enough: another day must be one at work, or the text must say outright
  // that they don't come.
  return off.length && (off.length < said.length || DOES_NOT_COME.test(text))
    ? `${before}I need leave on ${off.join(' and ')}`
    : text
}

/** "Kal ashbo", "I'll be back on Saturday then": the first day on which they come, where that is all they say. */
export function dayTheyCome(call: ReadCall, text: string) {
  const days = text.includes('?') ? [] : daysIn(comparable(text), clockOf(call, 'coming'))
  const words = wordsOf(comparable(text)).filter(word => !isAmong(days, word))
  // “Na” is in neither pattern, so “kal ashbo na” gives no day here.
  const isSaid = words.every(({ typed }) => COMES_BACK.test(typed) || BESIDE_COMING.test(typed))
  return isSaid && words.some(({ typed }) => COMES_BACK.test(typed)) ? days[0]?.from : undefined
}

/** “Not Monday” is the other of what was said before. */
function dayTold(call: ReadCall, part: string, wasOff: boolean | undefined) {
  const [day, ...others] = daysIn(part, clockOf(call))
  if (!day || others.length) return undefined
  const words = wordsOf(part).filter(word => !isAmong([day], word))
  const has = (form: RegExp) => words.some(({ typed }) => form.test(typed))
  if (!words.every(({ typed }) => [IS_OFF, COMES, DENIES, BESIDE].some(form => form.test(typed))))
    return undefined
  // Words of leave win over words of coming; with neither, the part takes over what was said of
  // the day before.
  const isSaid = has(IS_OFF) ? true : has(COMES) ? false : wasOff
  return isSaid === undefined
    ? undefined
    : { day: part.slice(day.at, day.end).replace(/^on /i, ''), isOff: isSaid !== has(DENIES) }
}

/**
 * The lookahead leaves out plural days: “i dont come on fridays” tells of a habit, not of one day.
 */
const DOES_NOT_COME = writtenSo(
  "(?<![\\p{L}\\p{M}])(?:i do(?:n['’]?t| not) (?:come|work)(?!.*days(?!\\p{L}))|a(?:sh|s)(?:i|te?s[ei]|te?chh?i|chh?i) na|আস(?:ি|ছি|তেছি) না)(?![\\p{L}\\p{M}])",
)
const SAYS_NO = /^(?:(?:no+|na+h?|না|sorry|actually|wait)[\s,.!]+)+/iu
const SAYS_BOTH = writtenSo(
  "(?<![\\p{L}\\p{M}])(?:(?:can|do|wo)(?:n?['’]?t)|cannot|not|na|না)(?![\\p{L}\\p{M}])",
)
/**
 * Groups here must stay non-capturing, or `split` would put their text among the parts. “Not” is
 * only looked at, so that it stays with the day it denies.
 */
const NEXT = writtenSo(
  '\\s*[,;.।]+\\s*(?:(?:and|but|ar|kintu|tobe|আর|কিন্তু|তবে) )?(?=\\S)|\\s+(?:(?:and|but|kintu|tobe|কিন্তু|তবে)\\s+|(?=not ))',
)
const IS_OFF = writtenSo('^(?:off|leave|away|absent|chh?uti|ছুটি)$')
/**
 * “Can't” and “don't” stand here and in `DENIES` too: one such word both speaks of coming and
 * denies it.
 */
const COMES = writtenSo(
  "^(?:come|coming|work|working|in|there|(?:can|do|wo)n?['’]?t|can|cannot|will|a(?:sh|s)(?:bo|i|te|te?si|te?chh?i|chh?i)|par(?:bo|i)|আস(?:বো?|ি|তে|ছি|তেছি)|পার(?:বো?|ি))$",
)
const DENIES = writtenSo("^(?:not|(?:can|do|wo)n?['’]?t|cannot|na|না)$")
const BESIDE = writtenSo(
  "^(?:i|['’]?(?:m|ll)|i['’]?m|i['’]?ll|am|be|able|to|on|the|only|need|want|take|ami|amar|lagbe|chai|nibo|thakbo|e|te|আমি|আমার|লাগবে|চাই|নিবো?|নেবো?|থাকবো?)$",
)
const COMES_BACK = writtenSo(
  '^(?:come|coming|back|return|returning|rejoin|(?:a(?:sh|s)|fir|phir)(?:b[eo]|mu|te|te?si|te?chh?i|chh?i)|(?:আস|ফির)(?:বো?|মু|তে|তেছি|ছি))$',
)
const BESIDE_COMING = writtenSo(
  "^(?:i|['’]?(?:m|ll)|i['’]?m|i['’]?ll|am|will|shall|be|can|able|to|on|from|in|at|the|then|again|and|but|so|ok(?:ay)?|just|work|office|factory|inshal+ah|insha|allah",
  '|ami|abar|tah?ole|ar|kintu|tobe|theke|e|kaje|duty|te|par(?:bo|i)|আমি|আবার|তাহলে|আর|কিন্তু|তবে|থেকে|কাজে|অফিসে|ডিউটিতে|পার(?:বো?|ি)|ইনশাআল্লাহ|ইনশাল্লাহ)$',
)
