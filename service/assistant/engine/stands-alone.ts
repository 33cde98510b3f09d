import type { ReadCall } from '../../kernel/call'
import { isChangeFor } from './changes'
import { clockOf } from './days/company-clock'
import { daysIn } from './days/read-days'
import { type Piece, type Said, type Turn, type Use, usedIn } from './engine'
import { isOver, withHeld } from './held-over'
import { isKnownWord } from './learned'
import { tellsOfBefore } from './reading/read-request'
import { comparable, isOwn, saysMuch, wordsOf } from './reading/read-words'
import { asksFirst, slotsOf } from './reading/slots-of'
import { writtenSo } from './reading/written-so'
import { ENDS, wordedAlone } from './taken-apart'
import { type Asked, type Thinking, think } from './thinking'
import { covers, isIn } from './told-already'
import { isLeftOpen } from './work-called-by-words'

export interface Talk {
  call: ReadCall
  /** all that was said, as if each thing of a message had been one of its own */
  turn: Turn
  /** what was said before this message */
  before: Said[]
  said: Asked
  answer(turn: Turn): Promise<Piece[]>
}

export function isUnderstood({ call, turn }: Talk, pieces: Piece[]) {
  const uses = usedIn(pieces)
  if (!uses.length)
    return pieces.length > 0 && pieces.every(piece => 'text' in piece && REFUSES.test(piece.text))
  return (
    isAnswer(pieces) &&
    !isLeftOpen(turn, pieces) &&
    !uses.some(use => isLacking(turn, use) || isChangeFor(call, turn)(use))
  )
}

/** Only the nearest is known, or one of two is meant. */
export const isShown = (piece: Piece) => 'text' in piece && SHOWN.test(piece.text)
const SHOWN = /^(?:This is the nearest that I know|I'm not sure which of these you mean):/
/** What isn't open to them isn't left out. */
export const REFUSES = /^(?:You (?:don['’]t|can['’]t|see only)|Only some people|This needs) /
const FEW = 2

/** "I can't …" and “Which of them?” answer nothing. */
export const isAnswer = (pieces: Piece[]) =>
  pieces.length > 0 &&
  pieces.every(piece => 'use' in piece || ('text' in piece && !SPEAKS_OF_ITSELF.test(piece.text)))

const SPEAKS_OF_ITSELF = /^(?:I|My last|Ask|Tell|Say|Whom?|What|Which)(?!\p{L})/u

export const isLacking = ({ skills }: Turn, { skill: name, values }: Use) =>
  asksFirst(
    skills.find(skill => skill.name === name),
    values,
  )

/** It may be meant of what was asked just before. */
export function isOfLast(
  { call, turn, said }: Talk,
  { last, before, part, uses }: { last: string; before: Use[]; part: string; uses: Use[] },
) {
  const [first] = before
  // what isn't open to them is told
  if (!first || !uses.length) return false
  if (uses.some(use => before.some(told => covers(told, use)))) return true
  const slotsFor = ({ skill: name }: Use) => slotsOf(turn.skills.find(skill => skill.name === name))
  const moduleOf = ({ skill: name }: Use) => turn.skills.find(skill => skill.name === name)?.module
  const isNear = uses.some(use => moduleOf(use) === moduleOf(first))
  // "is Sajid full this week, and what did the buyer say about the collar?"
  const namesOther = (use: Use) =>
    !use.isGuess &&
    slotsFor(use).some(
      ([name, { kind, form }]) =>
        kind === 'text' && !form && use.values[name] && isIn(part, use.values[name]),
    )
  if (!isNear && uses.every(namesOther)) return false
  const [asked, question] = [last, part].map(text => think(call, turn, { ...said, text })) as [
    Thinking,
    Thinking,
  ]
  const { people, groups, days, words } = question.request
  const text = comparable(part)
  const much = words.filter(word => saysMuch(word) && !ENDS.test(word.typed)).length
  const isOwnThing = words.some(isOwn)
  const isNamed = people.length + groups.length + days.length > 0 || isOwnThing
  // "how many in sewing and how many in cutting?", "… and how much comes in?"
  const isSameSkill = uses.some(({ skill }) => before.some(one => one.skill === skill))
  if (much < (isNamed ? FEW : FEW + 1) || (isSameSkill && much <= FEW + 1)) return true
  // "how many joined and how many left since July?"
  const isParallel = HOW_MANY.test(comparable(last)) && HOW_MANY.test(text)
  const isAtEnd = days.some(({ end }) => end > question.request.text.length - 2)
  // "who is off and what is due this week?"
  const isOpen = slotsFor(first).some(([name, { kind }]) => kind === 'days' && !first.values[name])
  const isOfBoth = isAtEnd && isOpen && ASKS_WHO.test(comparable(last))
  if (isOfBoth && !asked.request.days.length && days.length < 2 && much <= FEW + 2) return true
  if (isParallel && much <= FEW + 2 && ((isAtEnd && !asked.request.days.length) || !isNamed)) return true
  // "how many of my people are in, and who is missing without a word?"
  const isOfGroup = asked.request.groups.length > 0 || asked.request.words.some(isOwn)
  const isOfAll = !(people.length || groups.length || isOwnThing)
  if (isNear && much <= FEW + 2 && isOfGroup && isOfAll) return true
  // "is Anika in on Saturday, and how many leads came this week?": everybody's
  const mayBeTheirs = (use: Use) => {
    const skill = turn.skills.find(({ name }) => name === use.skill)
    return skill !== undefined && (isNear || question.index.isForAsker(skill))
  }
  const mayHold = uses.some(use =>
    slotsFor(use).some(
      ([name, { kind, names }]) => ((kind === 'person' && mayBeTheirs(use)) || names) && !use.values[name],
    ),
  )
  const isOfOne = asked.request.people.length > 0 || before.some(use => namesRecord(turn, use))
  const isOfOther =
    people.length + groups.length > 0 ||
    uses.some(use => namesRecord(turn, use)) ||
    isOwnThing ||
    ASKS_WHO.test(text)
  if (isOfOne && !isOfOther && mayHold) return true
  const isHeld = (use: Use) =>
    Object.keys(withHeld(question, first, use).values).length > Object.keys(use.values).length
  return much <= FEW + 1 && !isNamed && !IS_NOW.test(text) && uses.some(isHeld)
}

const IS_NOW = writtenSo('(?<![\\p{L}\\p{M}])(?:still|now|ekhono?|ebar|এখনো?|এবার)(?![\\p{L}\\p{M}])')
const HOW_MANY = writtenSo(
  '^(?:how many|.*(?<![\\p{L}\\p{M}])(?:koto ?jon|koy ?jon|কত ?জন|কয় ?জন))(?![\\p{L}\\p{M}])',
)
const ASKS_WHO = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:who|whose|which|nobody|ke|kara|kar|kake|koyjon|how many|any(?:body|one)?|kono|karo|কোনো|কারো|কে|কারা|কার|কাকে|কয়জন)(?![\\p{L}\\p{M}])',
)

/** "How much was paid and how much was received in November?": a skill reads just both together. */
export const isAskedAsOne = (talk: Talk, things: string[]) =>
  isDayToldByNext(talk, things) ||
  talk.turn.skills.some(
    ({ hears }) =>
      // "what have we got in the bank? Is it enough for two months?": a sentence of its own
      !/[?？।.]$/u.test(things[0] ?? '') &&
      hears?.(talk.said.text) !== undefined &&
      // of three things, it may only read two together
      things.every(text => [text, talk.said.text.replace(text, '')].every(part => hears(part) === undefined)),
  )

/** "Rubel kal kokhon asche r kokhon geche": only that he left tells that “kal” was yesterday. */
function isDayToldByNext({ call }: Talk, [first = '', ...rest]: string[]) {
  const isOnlyOver = (text: string) =>
    tellsOfBefore(text) && !ASKS_WHO.test(text) && wordsOf(text).filter(saysMuch).length < FEW
  if (tellsOfBefore(first) || !rest.map(wordedAlone).every(isOnlyOver)) return false
  const dayIf = (tense: 'past' | 'coming') => daysIn(first, clockOf(call, tense))[0]?.from
  return dayIf('past') !== dayIf('coming')
}

/** It is told with these days as well: "how many joined and how many left since July?", "who is off and what is due this week?" */
export function withDaysAtEnd({ call, turn, said }: Talk, [first = '', ...rest]: string[]) {
  const last = rest.at(-1) ?? ''
  const request = (text: string) => think(call, turn, { ...said, text }).request
  const { days, words, text } = request(last)
  const [day, ...others] = days
  const isAtEnd = day && !others.length && day.end > text.length - 2
  const begin = request(first)
  const isBoth = HOW_MANY.test(wordedAlone(last))
    ? HOW_MANY.test(wordedAlone(first)) && isOver(begin)
    : ASKS_WHO.test(comparable(first))
  const isShort = words.filter(saysMuch).length <= FEW + 2
  return isAtEnd && isBoth && isShort && !IS_NOW.test(first) && !begin.days.length
    ? `${first} ${day.text}`
    : first
}

export const namesRecord = ({ skills }: Turn, use: Use | undefined) =>
  slotsOf(skills.find(({ name }) => name === use?.skill)).some(
    ([name, { names }]) => names && use?.values[name],
  )

/** The only word that nothing is usually asked with, and that wasn't told */
export function newNameIn({ index, request }: Thinking, told: string) {
  const [name, ...others] = request.words.filter(
    word => saysMuch(word) && !isKnownWord(index, word) && !isIn(told, word.typed),
  )
  return others.length ? undefined : name?.typed
}
