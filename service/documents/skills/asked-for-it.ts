/*
 * Catches a follow-up that asks for the paper just talked about, and turns it into `document_ask`
 * with the person and paper known from before. The wording for "if it isn't there" is written once
 * and serves both the whole sentence and the exported pattern.
 */
import { writtenSo } from '../../assistant'

/** "Is Moriom's TIN certificate there?", "na thakle or kache chao": her, for that paper, and only where it is missing */
export function askedForIt(text: string, { who, what }: Record<string, unknown>) {
  // "if not, ask her for it" gives "if not" here; a plain "ask her for it" leaves it undefined.
  const { missing } = ASKS_FOR_IT.exec(text)?.groups ?? {}
  return who && ASKS_FOR_IT.test(text)
    ? { skill: 'document_ask', values: { who, ...(what ? { what } : {}), ...(missing && { missing }) } }
    : undefined
}

const IF_MISSING =
  "(?:if (?:not|(?:it|that)(?:[’']?s| is) (?:not|missing)(?: there)?|(?:it|that) isn[’']?t(?: there)?|we don[’']?t(?: have (?:it|one))?|there isn[’']?t(?: one)?|(?:s?he|they) (?:has|have|did)(?:n[’']?t| not)(?: (?:it|one))?)|(?:jodi )?na thak(?:le|e)|nai? thakle|(?:যদি )?না থাক(?:লে|ে))"
const SO = '(?:(?:and|then|so|ok|please|pls|tah?ole|taile|তাহলে|তাইলে)[\\s,]+)*'
const IT = '(?:it|that|this|one|a copy|a photo|the copy)'

/**
 * Marks count as part of a word beside letters, because Bangla vowel signs are marks: without them
 * a match could end inside a word.
 */
export const ONLY_IF_MISSING = writtenSo(`(?<![\\p{L}\\p{M}])${IF_MISSING}(?![\\p{L}\\p{M}])`)

const ASKS_FOR_IT = writtenSo(
  `^${SO}(?:(?<missing>${IF_MISSING})[\\s,]+)?${SO}(?:${[
    `(?:ask|tell|get|request) (?:her|him|them|\\p{L}+) (?:for|to (?:send|give|bring|upload|submit|hand in)(?: (?:me|us))?) ${IT}`,
    `(?:ask for|request|get) ${IT}(?: from (?:her|him|them))?`,
    '(?:(?:or|tar|[uo]nar|ওর|তার|তাঁর|[উও]নার) (?:ka[sc]h?h?e|কাছে)(?: (?:theke|থেকে))?) (?:(?:[eo]i?ta|copy|ekta copy|এটা|ওটা|কপি) ?(?:ta|টা)? ?)?(?:cha(?:o|n|iba|w)|cheye (?:n|d)\\p{L}+|niye n\\p{L}+|চা(?:ও|ন|ইবেন)|চেয়ে (?:ন|দ)[\\p{L}\\p{M}]+)',
    '(?:oke|take|[uo]nake|ওকে|তাকে|[উও]নাকে) (?:(?:[eo]i?ta|copy|এটা|ওটা|কপি) ?(?:ta|টা)? )?(?:(?:joma )?dite|pathate|(?:জমা )?দিতে|পাঠাতে) (?:bol|বল)[\\p{L}\\p{M}]+',
  ].join('|')})(?: (?:please|pls|then|today|now))*[^\\p{L}\\p{M}\\p{N}]*$`,
)
