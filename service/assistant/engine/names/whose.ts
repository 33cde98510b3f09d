import type { ReadCall } from '../../../kernel/call'
import type { Skill, Slot } from '../../../kernel/skill'
import { reachOf } from '../../../people'
import { likelySkillsFor } from '../learned'
import type { Request } from '../reading/read-request'
import { isOwn, meansAll, type Word, wordsOf } from '../reading/read-words'
import type { Phrase, SkillIndex } from '../reading/skill-index'
import { isAmong, type Span } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import { isAboutMe, isSaidOfMe } from './about-me'

export { isAboutMe }

/**
 * "Ei mashe koto overtime korsi" has all the words of what is asked of everybody: there the "I" that the verb says is heard as if
 * it stood before it. Whoever gives or sells something may do so for the company.
 */
export function withSpeaker(index: SkillIndex, request: Request): Request {
  const { words } = request
  const place = words.findIndex(word => isSaidOfMe(word) && !GIVES.test(word.typed))
  const verb = words[place]
  if (!verb || words.some(word => isOwn(word) || WE.test(word.typed))) return request
  const [likeliest] = likelySkillsFor(index, request)
  if (!likeliest?.skill || !isOfSeveral(likeliest.skill)) return request
  const [me] = wordsOf(/^[a-z]/.test(verb.typed) ? 'ami' : 'আমি') as [Word]
  return { ...request, words: words.toSpliced(place, 0, { ...me, at: verb.at, end: verb.at }) }
}

const WE = /^(?:amra|amader|আমরা|আমাদের)$/
const GIVES = /^(?:d[ie]|bech|দ[িে]|বেচ)/

/** It tells of a team or of everybody, and never of one person. */
export function isOfSeveral({ takes }: Skill) {
  const kinds = Object.values<Slot>(takes).map(({ kind }) => kind)
  return kinds.includes('group') && !kinds.includes('person')
}

/** "Everybody's attendance", "how many sick days did people take", "কার কত ছুটি বাকি", and "phone list" where nobody says "my" */
export const isAboutAll = (index: SkillIndex, request: Request, phrase: Phrase, taken: Span[]) =>
  isAboutGroup(index, request, phrase) ||
  (WE_PAY.test(request.text) && !isAboutMe(request)) ||
  request.words.some(
    word =>
      (meansAll(word) ||
        (/^whos?$/.test(word.stem) && !isAboutMe(request)) ||
        PEOPLE.test(word.typed) ||
        (LISTS.test(word.typed) && !isAboutMe(request))) &&
      !phrase.stems.has(word.stem) &&
      !isAmong(taken, word),
  )

/** "My guys' overtime" isn't one's own, and what knows groups tells of them. */
const isAboutGroup = (index: SkillIndex, { groups, words }: Request, { skill }: Phrase) =>
  groups.length > 0 &&
  !Object.values<Slot>(skill.takes).some(({ kind }) => kind === 'group') &&
  !words.some(word => isAmong(groups, word) && !isOwn(word) && index.wordsOf.get(skill)?.has(word.stem))

/** "How much do we pay in house rent?" isn't what one gets of it; the day on which something is paid is the same for all. */
const WE_PAY = writtenSo(
  '(?<!\\bwhen )\\b(?:do|did) we (?:all |still )?pay\\b|\\b(?:does|did) the company pay\\b',
  '|(?<![\\p{L}\\p{M}])(?:amra|আমরা) (?:\\S+ ){1,8}?(?:d(?:e?i|ii|[ie]chh?i|isi|ilam)|দ(?:েই|িই|িচ্ছি|িয়েছি|িলাম))(?![\\p{L}\\p{M}])',
)
const PEOPLE = /^(?:people|staff|employees|workers|operators)$/
const LISTS = /^(?:all|s(?:h)?ob|সব|list|talika|তালিকা)$/

/** "I need a NOC for Hasina": what people get for themselves alone isn't for her. */
export const isForAnother = ({ request, index }: { request: Request; index: SkillIndex }, skill: Skill) =>
  request.people.length > 0 &&
  index.isForAsker(skill) &&
  !Object.values<Slot>(skill.takes).some(({ kind }) => kind === 'person')

/** Whether a skill tells of one person: of whoever asks, where nobody is named. */
export function isForOne(
  { words, parts, skill }: Phrase,
  values: Record<string, unknown>,
  index: SkillIndex,
) {
  const whose = Object.entries<Slot>(skill.takes).find(([, { kind }]) => kind === 'person')?.[0]
  if (whose && values[whose]) return false
  return words.some(isOwn) || Boolean(whose && (parts.includes(whose) || index.isForAsker(skill)))
}

/** Whether somebody sees more than their own: then "late yesterday" may be about any of them. */
export const seesOthers = (call: ReadCall) => reachOf(call)?.in.length !== 1
