import type { Skill } from '../../../kernel/skill'
import { isSaidFor } from '../learned'
import type { Request } from './read-request'
import { wordsOf } from './read-words'
import type { SkillIndex } from './skill-index'
import { timesOf } from './slots-of'

/**
 * "Who took an advance?" isn't "How do I get an advance?", though all else is the same: nobody asks for that skill with "who".
 */
export const isAskedSo = (index: SkillIndex, request: Request, skill: Skill, { words, text } = request) =>
  !(skill.guides && IS_IT_DONE.test(text)) &&
  !isOnlyGuided(index, request, skill) &&
  !isStillToCome(text, skill) &&
  WAYS.every(
    way =>
      !words.some(({ stem }) => way.some(one => one.stem === stem)) ||
      way.some(
        word =>
          isSaidFor(index, word, skill) ||
          index.phrasesOf.get(skill)?.some(({ stems }) => stems.has(word.stem)),
      ),
  )

/** "Does Jahanara have an appointment letter?" isn't answered with where one is written. */
const isOnlyGuided = (index: SkillIndex, { text, people }: Request, skill: Skill) =>
  skill.guides === true &&
  people.length > 0 &&
  WHETHER.test(text) &&
  !index.phrasesOf.get(skill)?.some(({ words: [first] }) => WHETHER.test(first?.typed ?? ''))

const WHETHER = /^(?:does|did|has|is|was)(?!\p{L})/iu

const WAYS = ['who whose whom', 'where', 'why'].map(wordsOf)

/** "Ami kal 2 ghonta beshi thakbo" isn't answered with yesterday, which "kal" is as well. */
export const isStillToCome = (text: string, skill: Skill) =>
  (I_WILL.test(text) || IS_AHEAD.test(text)) && timesOf(skill).some(([, { isOver }]) => isOver)
/** "What is planned for Saturday?", "can Jahanara work on Saturday?" */
const IS_AHEAD =
  /(?<!\p{L})(?:planned|scheduled|upcoming|coming up)(?!\p{L})|^(?:can|could|will|should) (?!you )(?:\p{L}+ ){1,3}?(?:work|stay|come)(?!\p{L})/iu

const I_WILL = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:(?<!check )kor|ho|ash?|ja|thak|bero|(?<!চেক )কর|হ|আস|যা|থাক|বেরো)(?:bo|বো?)(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Is my account changed yet?" isn't answered with how to change it. */
const IS_IT_DONE = new RegExp(
  '(?<!\\S)(?:(?:ki|কি) (?:hoise|hoiche|hoyeche|hoye ge(?:ch|s)e|হয়েছে|হয়ে গেছে)(?!\\S)|(?:is|are|was|has|have|did) .* (?:done|changed|approved|confirmed|deducted|cut|taken off|corrected|entered|through|ready|yet)(?!\\S))'.normalize(
    'NFKC',
  ),
  'iu',
)
