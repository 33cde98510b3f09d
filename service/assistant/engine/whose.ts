import { rememberedOf } from '../../../model/remembered'
import type { ReadCall } from '../../kernel/call'
import type { Slot } from '../../kernel/skill'
import { reachOf } from '../../people'
import type { Request } from './read-request'
import { isOwn, meansAll } from './read-words'
import type { Phrase, SkillIndex } from './skill-index'
import { isAmong, type Span } from './spans'

/** "Koto din chuti nisi" says "I" by its verb alone. */
const BY_ITS_VERB = /^(?:[a-z]{2,}(?:lam|chh?i|[aeiou]si|[kr]si)|[\u0980-\u09ff]{2,}(?:লাম|ছি))$/

/** Asked again for each word of a text, however long it is. */
export const isAboutMe = rememberedOf(({ words }: Request) =>
  words.some(word => isOwn(word) || BY_ITS_VERB.test(word.typed)),
)

/** "Everybody's attendance", "how many sick days did people take", "কার কত ছুটি বাকি", and "phone list" where nobody says "my" */
export const isAboutAll = (index: SkillIndex, request: Request, phrase: Phrase, taken: Span[]) =>
  isAboutGroup(index, request, phrase) ||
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

const PEOPLE = /^(?:people|staff|employees|workers|operators)$/
const LISTS = /^(?:all|s(?:h)?ob|সব|list|talika|তালিকা)$/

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
