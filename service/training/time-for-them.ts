/*
 * Finds in a sentence, in English or Bangla of either script, until when or by how much a deadline
 * is to move, and works out the day an extension leads to. timeForThem tries the patterns of WAYS
 * in order; a length it hands back as more suits laterBy, along with the old due day. The pattern
 * pieces stand below the functions, as nothing here calls these before the module has loaded.
 */
import { latinDigits } from '../../model/bangla-digits'
import { addDays } from '../../model/dates'
import { anyOf, WHOLE } from '../../model/number-words'
import { writtenSo } from '../assistant'

/** "Give them till next Thursday", "extend the deadline by a week", "oder aro ek soptaho somoy dao": of the course just told of */
export function timeForThem(text: string) {
  const said = WAYS.map(way => way.exec(text)?.groups).find(Boolean)
  if (!said) return undefined
  const { who, due, more } = said
  // A key is there only when its part was said: "give them another week" yields more alone, since
  // "them" names nobody.
  return { ...(who && { who }), ...(due && { due }), ...(more && { more }) }
}

/** "Another week", "aro 3 din", from the day on which it was due */
export function laterBy(more: string, due: string) {
  const { count = '', weeks } = LENGTH.exec(more)?.groups ?? {}
  // No count, a word that is no number, or the digit 0 all come to 1. "2 weeks" moves the day by 2
  // × 7 = 14.
  const many = WHOLE.get(count.toLowerCase()) ?? (Number(latinDigits(count)) || 1)
  return addDays(due, many * (weeks ? 7 : 1))
}

const COUNT = `(?:${anyOf(WHOLE)}|an?|another|[\\d০-৯]{1,2})`
const UNIT = '(?:(?:weeks?|sh?[ao]pt?aho?|hapta|সপ্তাহ)|(?:days?|din|দিন))'
const LENGTH = writtenSo(
  `(?:(?<count>${COUNT}) ?)?(?:more )?(?:(?<weeks>weeks?|sh?[ao]pt?aho?|hapta|সপ্তাহ)|days?|din|দিন)`,
)
/** What it is moved by */
export const MORE_TIME = writtenSo(`(?:${COUNT} ?)?(?:more )?${UNIT}`)

const FIRST = '^(?:(?:ok(?:ay)?|please|pls|then|and|so|just|accha|tah?ole|আচ্ছা|তাহলে)[\\s,]+)*'
/**
 * The lookahead keeps pronouns out of who, so "give me until Friday" matches nothing instead of
 * naming a person called "me".
 */
const THEM =
  '(?:them(?: all)?|all of them|those|these|every(?:one|body)|the (?:rest|others)|him|her|(?!(?:them|those|these|all|everyone|everybody|the|him|her|me|us|it) )(?<who>\\p{L}+))'
const THEIRS = '(?:oder|tader|sh?obai|ওদের|তাদের|সবাই)(?: ?(?:ke|কে))?'
const GIVE = '(?:d(?:ao|en|in|iyo)|বাড়ান|দ(?:াও|েন|িন|িও))'
const WAYS = [
  `${FIRST}(?:give|allow) ${THEM} (?:(?:time|more time) )?(?:until|till|up to) (?<due>.{3,40}?)(?: (?:for (?:it|that)|to (?:finish|do|complete)(?: (?:it|that))?))?[\\s.!]*$`,
  `${FIRST}(?:give|allow) ${THEM} (?<more>${COUNT} (?:more )?(?:days?|weeks?))(?: more)?(?: (?:for (?:it|that)|to (?:finish|do|complete)(?: (?:it|that))?))?[\\s.!]*$`,
  `${FIRST}(?:extend|push|move|put off|postpone) (?:it|that|(?:the|their) (?:deadline|due date|last (?:day|date)|date))(?: back)? (?:(?:to|until|till) (?<due>.{3,40}?)|by (?<more>${COUNT} ${UNIT}))[\\s.!]*$`,
  `${FIRST}${THEIRS} (?<due>.{3,30}?) ?(?:porjonto|porzonto|পর্যন্ত) (?:(?:somoy|time|সময়|টাইম) )?${GIVE}[\\s.!।]*$`,
  `${FIRST}(?:${THEIRS} )?(?:aro|ar|আরও?|আরো) (?<more>${COUNT} ?${UNIT}) (?:er )?(?:somoy|time|সময়|টাইম) ${GIVE}[\\s.!।]*$`,
].map(way => writtenSo(way))
