import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { lastSkill } from './last-used'

/**
 * "Who took sick leave?", "how many people?", "how many do we have?" after customers: how many work here is no answer to what names
 * nobody who does, nor to what is asked of those just told. Customers who left aren't colleagues, either.
 */
export function isOfStaff(thinking: Thinking, name: string) {
  const { text } = thinking.request
  if (name === 'people_moves') return !OF_CUSTOMERS.test(text)
  if (!COUNT_STAFF.has(name)) return true
  const before = lastSkill(thinking)
  if (before && ['people', 'insights'].includes(before.module)) return true
  return PEOPLE.test(text) && !(before && ONLY_PEOPLE.test(text))
}

const COUNT_STAFF = new Set(['team_by_department', 'people_mix'])

const OF_CUSTOMERS = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:customers?|clients?|buyers?|leads?|grahok|কাস্টমার|ক্রেতা|বায়ার|গ্রাহক)',
)

/** Whoever works here, as people say it */
const PEOPLE = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:people|persons?|staff|employee|worker|colleague|team|department|dept|head ?count|man ?power|work ?force|strength|compan(?:y|ies)|factory|tenure|here for|(?:wo)?m[ae]n(?![\\p{L}\\p{M}])|(?:fe)?male|ladies|girl|boy|gender|of us|are we(?![\\p{L}\\p{M}])|work(?:s|ing)? (?:here|for us)|stay',
  '|lok|manush|kormi|kormochari|sromik|shromik|jonobol|bibhag|bivag|nari|purush|mohila|meye|chh?ele|amra|(?:koto? ?|koy ?)?jon(?![\\p{L}\\p{M}])',
  '|কোম্পানি|ফ্যাক্টরি|প্রতিষ্ঠান|লোক|মানুষ|কর্মী|কর্মচারী|শ্রমিক|জনবল|বিভাগ|ডিপার্টমেন্ট|স্টাফ|নারী|পুরুষ|মহিলা|মেয়ে|ছেলে|আমরা|(?:কত ?|কয় ?)?জন(?![\\p{L}\\p{M}]))',
)

/** "How many people is that?", "mot koyjon?" */
const ONLY_PEOPLE = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:how many (?:people|persons?)(?: (?:is|was|are|were) (?:it|that|this|they|those|there))?(?: (?:in (?:all|total)|altogether))?',
  '|(?:(?:mot|total|মোট) )?(?:koto?|koy|কত|কয়) ?(?:jon|জন)(?: (?:mot|total|মোট))?)[^\\p{L}\\p{M}]*$',
)
