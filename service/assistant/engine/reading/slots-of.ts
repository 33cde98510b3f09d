import type { Skill, Slot } from '../../../kernel/skill'
import { DEPARTMENTS_CALLED } from '../../../people'
import { isAlong } from '../cards/second-thoughts'
import type { Use } from '../engine'
import type { Request } from './read-request'
import {
  asks,
  comparable,
  counts,
  denies,
  joins,
  meansOther,
  saysLittle,
  type Word,
  wordsOf,
} from './read-words'
import { isTime } from './spans'
import { writtenSo } from './written-so'

export const slotsOf = (skill?: Skill) => Object.entries<Slot>(skill?.takes ?? {})

/** Whether a skill would first have to ask for something, such as whom it is about. */
export const asksFirst = (skill: Skill | undefined, values: Record<string, unknown> = {}) =>
  slotsOf(skill).some(([name, { question }]) => question && !values[name])

/** A name may be cut short, or spelled in several ways in Bangla letters: whose it is was found out where it stands. */
export const withNamesRead = (
  { text, people }: Request,
  skill: Skill,
  said: Record<string, string | undefined>,
) =>
  Object.fromEntries(
    Object.entries(said).map(([name, value]) => {
      const isName = skill.takes[name]?.kind === 'person' && value
      // "Tanvir and Rafi" are two
      const whose = isName
        ? people.find(({ at, end }) => text.startsWith(value, at) && at + value.length <= end)
        : undefined
      return [name, whose?.text ?? value]
    }),
  )

/** "Production", "my team" */
export const takesPlace = ({ kind, such }: Slot) => kind === 'group' || such === DEPARTMENTS_CALLED

export const timesOf = (skill?: Skill) => slotsOf(skill).filter(([, { kind }]) => isTime(kind))

export function toUse(skill: Skill, values: Record<string, unknown>): Use {
  const named = Object.entries(values).flatMap(([name, value]) => {
    const slot = skill.takes[name]
    if (slot?.kind !== 'text' || typeof value !== 'string') return [[name, value]]
    const text = isLookedFor(slot) ? value.replace(AROUND_NAME, '') : value
    return namesNone(slot, text) ? [] : [[name, text]]
  })
  return { id: skill.name, skill: skill.name, values: Object.fromEntries(named) }
}

/** What people call a record or a kind of thing, and nothing that others are to read */
const isLookedFor = ({ form, names, such }: Slot) => !form && Boolean(names ?? such)

/** Nothing can be found by such words; a message may say them, and “undo the first one” has a form for them. */
const namesNone = ({ question, names, such, form, goesOn }: Slot, text: string) =>
  !form &&
  // "tell her to rest"
  !(goesOn && /^rest$/i.test(text)) &&
  (POINTS_AT.test(text) ||
    HOW_FAR.test(text) ||
    (question && WISHES_ONLY.test(text)) ||
    (wordsOf(text).length > 0 &&
      wordsOf(comparable(text)).every(word => meansOther(word) || ((names || such) && isNoName(word)))) ||
    (names && ASKS_WHICH.test(text)) ||
    ((!question || names || such) && isAnyOfThem(text)))

/** "Amar project er kon kaj gulo late": what stands behind the project asks for its work, and is no name of it. */
const ASKS_WHICH = writtenSo(
  '^(?:(?:er|r|এর|ের|র) )?(?:kon|ki ki|koyta|koto ?(?:gul[ao]|ta)|kar kar|কোন|কী কী|কি কি|কয়টা|কত ?(?:গুল[োা]|টা)|কার কার) ',
)

/** "No he did pick up": nobody is called “no”, though a search finds Noor Fashion by it. */
const isNoName = (word: Word) => [asks, denies, joins, isAlong].some(is => is(word))

/** "How many applied for each job?", "protita course", "the last notice" */
function isAnyOfThem(text: string) {
  const words = wordsOf(comparable(text))
  const isAny = (word: Word) => ANY.has(word.stem) || asks(word) || counts(word)
  return words.some(isAny) && words.every(word => isAny(word) || RECORDS.has(word.stem) || saysLittle(word))
}

/** "কারা এখনো পড়েনি?": no paper is called “yet” */
export const HOW_FAR = new RegExp(
  '^(?:yet|already|now|please|pls|plz|till|until|so|far|[ea]kh?on(?:[oi]|o?)|moddh?e|এখন(?:ও|ো|ই)?|মধ্যে)$'.normalize(
    'NFKC',
  ),
)
/** "কারা এখনো ছুটির নীতিমালা পড়েনি?" */
const AROUND_NAME = writtenSo(
  '^(?:(?:already|yet|still|moddhe|মধ্যে|[ea]kh?ono|এখন(?:ও|ো)) )+| (?:already|yet|again|as (?:an? )?(?:pdf|file|copy)|[ea]kh?ono|এখন(?:ও|ো))+$',
)

const stemsOf = (text: string) => new Set(wordsOf(comparable(text)).map(({ stem }) => stem))

const ANY = stemsOf(
  `each every all any everybody which other last latest newest new current best worst next porer protita protiti protitar protyek prottek sob shob
  sobgulo shobgulo notun shesh boro choto বড় ছোট তুলনায় প্রতি প্রতিটা প্রতিটি প্রত্যেক প্রত্যেকটা সব সবগুলো সকল কোন কোনো নতুন শেষ পরের`,
)
const RECORDS = stemsOf(
  'job applicant application course training notice project customer supplier lead department team document',
)

/** "Ekta project shuru korte chai", "job ta bondho korte hobe": what stands behind the record wants something, and names nothing. */
const WISHES_ONLY = writtenSo(
  '^\\s*(?:(?:ta|ti|টা|টি) )?(?:(?:(?:shuru|start|bondho|close|add|create|open|শুরু|বন্ধ|অ্যাড|যোগ) )?(?:korte|করতে)|khulte|banate|খুলতে|বানাতে) (?:chai|hobe|lagbe|চাই|হবে|লাগবে)[^\\p{L}\\p{N}]*$',
)

/** "Mark the first as done", "baki der mone koriye dao" name nothing that can be found by its words, or be done. */
const POINTS_AT =
  /^\s*(?:(?:for|about) )?(?:the |this |that )?(?:rest|others|baki ?(?:der|ra)|বাকি ?(?:দের|রা)|first|second|third|last|next|other|same|it|this|that|these|those|them|me|myself|he|she|they|one|person|people|eta|seta|oita|ota|এটা|সেটা|ওটা)(?: ones?)?\s*$/i
