/*
 * Puts the verb of a question to one reader into the form that asks about the reader: “sheet ta
 * approve korse kina” becomes “… korsen kina”. The text is split into what stands before its last
 * verb, the verb and the ending, and each part is tested against the word lists below. Any doubt
 * about the reader, the question or who else may be meant returns the use unchanged.
 */
import { isSomebody } from '../../../../model/chat/others-named'
import { WHENS } from '../../../../model/chat/request-in-bangla'
import { isSameName } from '../../../../model/names'
import type { Use } from '../engine'
import { peopleNamed } from '../names/people-named'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { WRITES } from './those-listed'

/**
 * "Farhana apa ke jiggesh koro sheet ta approve korse kina": Bangla leaves out who, and she would read “has he approved it?”. Where somebody
 * else was spoken of or is named, it is as likely theirs.
 */
export function withReaderAsked({ call, spoken }: Thinking, use: Use): Use {
  // Another skill or a text that is too long leaves said empty; then no verb is found, and the use
  // goes back as it is.
  const { who, what } = use.values
  const said = use.skill === WRITES && typeof what === 'string' && what.length < LONG ? what : ''
  const { early = '', verb = '', end = '' } = DONE_OR_NOT.exec(said)?.groups ?? {}
  const [reader, ...others] = verb ? peopleNamed(call, String(who)).people : []
  if (!reader || others.length || spoken?.likely.some(name => !isSameName(name, reader.name))) return use
  const words = early.trim().split(/\s+/).filter(Boolean)
  const isOfThing = OF_THING.test(early) && DOES.test(verb)
  const isPlain = words.every(word => [ONLY_WHEN, ASKS, DOES_WHAT].some(form => form.test(word)))
  const isAsked = /\p{L}/u.test(end) || words.some(word => ASKS.test(word))
  const isSure = isAsked && (isOfThing || (isPlain && (COMES.test(verb) || DOES.test(verb))))
  const isColleague = (word: string) => {
    const { people, isSure } = word.length > 3 ? peopleNamed(call, word) : { people: [], isSure: false }
    return isSure && people.length > 0
  }
  const isNamed = words.some(word => isSomebody(word) || DOERS.test(word) || isColleague(word))
  return isSure && !isNamed
    ? { ...use, values: { ...use.values, what: `${early}${verb}${/[a-z]$/i.test(verb) ? 'n' : 'ন'}${end}` } }
    : use
}
const LONG = 300
const DONE_OR_NOT = writtenSo(
  '^(?:(?:je|j|যে) )?(?<early>.*?)(?<verb>[\\p{L}\\p{M}]+(?:[cs]h?h?e|be|ছে|বে))(?<end>(?: (?:ki ?na|naki|কি ?না|নাকি))?[\\s?.!।]*)$',
)
/**
 * One of these before the verb makes it a question even without “kina”: “kobe ashbe” becomes “kobe
 * ashben”.
 */
const ASKS = writtenSo('^(?:keno|kobe|kokhon|koto\\S*|ko[iy]ta|কেন|কবে|কখন|কত\\S*|কয়টা)$')
/** "Keno deri korse" */
const DOES_WHAT = writtenSo('^(?:deri|phone|call|late|দেরি|ফোন|কল|লেট)$')
/**
 * With a thing marked so, the other words need not be plain, but the verb must be one of DOES.
 */
const OF_THING = writtenSo('(?:ta|gul[ao]|টা|গুল(?:া|ো)) ')
const DOES = writtenSo(
  '^(?:kor|d[ie]|diye|pa[iy]?|paiya|dekh|patha[iy]?|ni|niye|bol|jana[iy]?|likh|an|rakh|khul|gun|map|ka[iy]t|kat|কাট|কর|দি|দিয়ে|পা|পাই|পেয়ে|দেখ|পাঠা|পাঠিয়ে|নি|নিয়ে|বল|জানা|লিখ|আন|রাখ|করে|দেখে|এনে|কেটে)(?:[cs]h?h?e|be|ছে|বে)$',
)
/**
 * Only the ending “be” counts here, so “ashbe kina” is changed and “ashse kina” is not.
 */
const COMES = writtenSo('^(?:ash?|ja|thak|par|আস|যা|থাক|পার)(?:be|বে)$')
const ONLY_WHEN = writtenSo(`^(?:${WHENS}|[\\p{L}\\p{M}]{2,}(?:te|তে))$`)
/**
 * These can do a thing as well as the reader can: “bank loan ta dibe kina” stays as it is, though
 * it has a marked thing and a fitting verb.
 */
const DOERS = writtenSo('^(?:bank|factory|company|office|ব্যাংক|কোম্পানি|ক্রেতা|বায়ার|কাস্টমার|সাপ্লায়ার)(?:e?r|ের)?$')
