import { sumOf } from '../../../model/numbers'
import type { Skill, Slot } from '../../kernel/skill'
import { askedNext } from './after-answer/asked-next'
import { GOES_ON } from './after-answer/follow-up'
import { isJustBefore } from './after-answer/how-it-stands'
import { OF_THEM } from './after-answer/of-them'
import { isAskedAnew } from './after-answer/still-about'
import { changes } from './changes'
import { timesCompared } from './days/times-compared'
import type { Use } from './engine'
import { isHalfMeant, isKnownWord, likelySkillsFor, meantBy } from './learned'
import { leftWords, strangeWords } from './left-out'
import { isAboutMe } from './names/whose'
import { withNamed } from './reading/doubted'
import { asks, saysLittle, type Word } from './reading/read-words'
import type { SkillIndex } from './reading/skill-index'
import { slotsOf, takesPlace } from './reading/slots-of'
import { inSpan } from './reading/spans'
import { writtenSo } from './reading/written-so'
import type { Thinking } from './thinking'
import { twistIn } from './twists'

/**
 * Where neither what was learned nor the words speak clearly for an answer, it is shown as the nearest: among what was held back,
 * nearly all wrong answers were such.
 */
export function isOnlyNearest(thinking: Thinking, [use, ...others]: Use[]) {
  const { call, turn, index, request, close } = thinking
  const skill = turn.skills.find(({ name }) => name === use?.skill)
  if (!use || !skill || changes(call, skill)) return false
  if (isOfSomethingElse(thinking, skill, use)) return true
  // what is asked in a skill's own form is meant so
  if (skill.hears?.(request.text)) return false
  if (SAID_ABOUT.test(request.text) && slotsOf(skill).every(([, { kind }]) => kind !== 'text')) return true
  // "no, from Friday to Sunday" is about what was asked for just before
  if (use.insteadOf || askedNext(thinking).length) return false
  // of two questions, places, people or times, each says less of what is meant
  if (others.some(other => other.skill !== use.skill || isElsewhere(skill, use, other))) return false
  const compared = timesCompared(request)
  if (compared && (others.length || !compared.what)) return false
  if (turnsElsewhere(thinking, skill, use)) return true
  // what goes on with the last says little by itself
  if (GOES_ON.test(request.text) || (thinking.last && request.words.length < FEW)) return false
  // "november er ta koto chilo total" after December's: the last again, for another time
  const saysNoMore = request.words.every(word => inSpan(request, word) || saysLittle(word) || asks(word))
  if (saysNoMore && thinking.last?.skill === skill.name) return false
  // "which of them are hot?" of some leads
  const isNarrowed = slotsOf(skill).some(
    ([name, { kind }]) => kind === 'choice' && use.values[name] && !thinking.last?.values[name],
  )
  if (isNarrowed && thinking.last?.skill === skill.name && OF_THEM.test(request.text)) return false
  // a record that was found by its name is what they mean
  const isFound = slotsOf(skill).some(
    ([name, { names }]) => names && use.values[name] && !request.text.includes(String(use.values[name])),
  )
  if (isFound) return false
  const score = close.find(one => one.skill === skill)?.score ?? 0
  if (chanceOf(thinking, skill, use) < HARDLY && score < SURELY) return true
  if (skill.guides || isAllButSure(thinking, use)) return false
  return score < FITS || strangeWords(thinking, skill, use).some(word => isSaidOfOthers(index, word))
}

/** What somebody notes about a person isn't what they write to them: only what looks for words tells of it. */
const SAID_ABOUT =
  /(?<!\p{L})(?:wr[io]te|written|writes|notes?|noted|sa(?:y|ys|id)) (?:(?:down|anything|something) )?about (?:me|us|him|her|them)(?!\p{L})/iu

/**
 * Whether hardly anybody who says such things means anything else. Among what was held back no answer was wrong of which so much was
 * certain, so it is told without a word on that; what it leaves out, `left-out.ts` names.
 */
export function isAllButSure(thinking: Thinking, use: Use) {
  const skill = thinking.turn.skills.find(({ name }) => name === use.skill)
  const chance = skill ? chanceOf(thinking, skill, use) : 0
  if (!skill || chance < LIKELY) return false
  if (chance > BEYOND_DOUBT) return true
  const left = leftWords(thinking, skill, use)
  return chance < ALL_BUT_SURE
    ? isWholeQuestion(thinking) &&
        !skill.guides &&
        !left.length &&
        !twistIn(thinking, skill) &&
        isOfModule(thinking, skill)
    : !left.some(word => isSaidOfOthers(thinking.index, word))
}

/** "Ke age?" has too little to tell by, also where it is read anew with what was told before. */
const isWholeQuestion = ({ last, request }: Thinking) => !last && request.words.length >= FEW

/** Of hours worked and days late, either tells of the other: only what is told elsewhere makes it doubtful. */
const isOfModule = ({ index, request }: Thinking, { module }: Skill) =>
  sumOf(likelySkillsFor(index, request), ({ skill, chance }) => (skill?.module === module ? chance : 0)) >
  FITS

/**
 * By the words as they are, or with what they name called what it is. Of “how much of my tax was deducted?”, what speaks for what is kept back
 * from all speaks for one's own pay.
 */
function chanceOf({ index, request }: Thinking, skill: Skill, { values }: Use) {
  const names = [skill.name, isAboutMe(request) && skill.ofEverybody]
  const chances = [request, withNamed(request, { skill, values })].map(read =>
    sumOf(likelySkillsFor(index, read), one =>
      one.skill && names.includes(one.skill.name) ? one.chance : 0,
    ),
  )
  return Math.max(...chances)
}

/** "What is late in my team?", "who has the most to do?": whoever took most leave has little to do with that. */
function turnsElsewhere(thinking: Thinking, skill: Skill, { values }: Use) {
  const { turn, last, index, request } = thinking
  const before = turn.skills.find(({ name }) => name === last?.skill)
  if (!before || before.module === skill.module || !isJustBefore(turn, last)) return false
  // "How much leave does Nila have left?", "salary?" is still about her
  if (values.who && values.who === last?.values.who) return false
  return isHalfMeant(index, request, skill) && !isAskedAnew(thinking, skill)
}

/** "When is the next holiday?", "is it paid?": one's own pay isn't even the nearest to that. */
export const isOnlyOwn = (thinking: Thinking, uses: Use[]) =>
  uses.length > 0 &&
  uses.every(use => {
    const skill = thinking.turn.skills.find(({ name }) => name === use.skill)
    return (
      skill !== undefined &&
      thinking.index.isForAsker(skill) &&
      !isAboutMe(thinking.request) &&
      (isOfSomethingElse(thinking, skill, use) || isOfOne(thinking, use))
    )
  })

/** "Who is the manager of the first one?", where none was listed: that isn't whoever asks */
const isOfOne = ({ request: { text } }: Thinking, { values: { who } }: Use) =>
  (!who || who === 'me') && ONE_OF_THOSE.test(text)
const ONE_OF_THOSE = writtenSo(
  '(?<!\\p{L})the (?:first|second|third|last|other) (?:one|person)(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:prothom|ditiyo|sh?esh(?:er)?|প্রথম|দ্বিতীয়|শেষের?) ?(?:jon|জন)',
)

/** "When is tax due?", "has it been paid?": where the salaries stand is no answer to that. */
export function isOfSomethingElse({ turn, last, request }: Thinking, skill: Skill, use: Use) {
  const before = turn.skills.find(({ name }) => name === last?.skill)
  const isNamed = slotsOf(skill).some(
    ([name, { kind, form }]) => NAMES_IT.has(kind) && !form && use.values[name],
  )
  return before?.module !== skill.module && !isNamed && !request.record && MEANS_THE_LAST.test(request.text)
}
const NAMES_IT = new Set<Slot['kind']>(['person', 'group', 'text'])
export const MEANS_THE_LAST = writtenSo(
  '^(?:(?:and|but|so) )?(?:(?:when|why) )?(?:is|are|was|were|has|have|did|do|does|will) (?:it|that|this|they|these|those) ',
  '|^(?:(?:ar|আর) )?(?:eta|ota|oita|etar|otar|এটা|ওটা|এটার|ওটার) ',
)

const isElsewhere = (skill: Skill, use: Use, other: Use) =>
  slotsOf(skill).some(
    ([name, slot]) =>
      (takesPlace(slot) || slot.kind === 'person' || slot.names) && use.values[name] !== other.values[name],
  )

/** "Which bills did we pay late?" isn't answered by those that are to be paid. */
const isSaidOfOthers = (index: SkillIndex, word: Word) =>
  isKnownWord(index, word) && !COUNTS.test(word.typed) && (meantBy(index, word)[0]?.chance ?? 0) > MOSTLY

/** "Our five biggest suppliers" */
const COUNTS = /^(?:two|three|four|five|six|ten|jon|tarikhe?|biggest|sh?obcheye)$/

const FEW = 5
const [HARDLY, FITS, SURELY, MOSTLY] = [0.5, 0.8, 0.85, 0.6]
/** From the first on where nothing is left out; beyond the last also where a word in it is mostly said of other things */
const [LIKELY, ALL_BUT_SURE, BEYOND_DOUBT] = [0.6, 0.85, 0.95]
