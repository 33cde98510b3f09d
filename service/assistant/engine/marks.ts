import { weekStart } from '../../../model/dates'
import type { Slot } from '../../kernel/skill'
import type { Clock } from './days/named-days'
import { daysIn } from './days/read-days'
import type { Request } from './reading/read-request'
import { comparable, isOwn, saysLittle, soundOf, type Word, withoutCase, wordsOf } from './reading/read-words'
import { isAmong, isTime, numbersIn, type Span } from './reading/spans'

/** By what sentences are told apart, each with how much it tells. */
export type Marks = Map<string, number>

/** A word, or what stands for all that people name: it is the same whoever, whenever and whatever they name. */
export type Part = Word | string

const [WHO, WHEN, NUMBER] = ['{who}', '{when}', '{number}']
export const NAMED = '{named}'

/** Whoever writes more has said by then what they want. */
const MOST_WORDS = 60

/** A request as its words, with what is named in one piece. */
export const partsOf = ({ words, groups, people, days, numbers, things, firms, named = [] }: Request) =>
  inPieces(withTeam(words.slice(0, MOST_WORDS), groups), [
    { stands: WHO, spans: people },
    { stands: WHEN, spans: days },
    { stands: NUMBER, spans: numbers },
    { stands: NAMED, spans: [...things, ...firms, ...named] },
  ])

/** "My guys" and "amar lokjon" are one's team. */
function withTeam(words: Word[], groups: Span[]) {
  const own = groups.find(group => words.some(word => isOwn(word) && isAmong([group], word)))
  if (!own) return words
  const place = words.findIndex(word => isAmong([own], word))
  const rest = words.filter(word => !isAmong([own], word))
  return rest.toSpliced(place, 0, ...MY_TEAM.map(word => ({ ...word, at: own.at, end: own.end })))
}

const MY_TEAM = wordsOf('my team')

/** The same of a sentence that stands as an example: "How much leave does {who} have left?" */
export function partsOfExample(takes: Record<string, Slot>, example: string) {
  const text = comparable(
    example.replaceAll(/\{(\w+)\}/g, (slot, name) => (isWhen(takes, name) ? 'today' : slot)),
  )
  const days = daysIn(text, ANY_TIME)
  const words = wordsOf(text)
  const slots = words.filter(({ at }) => text[at - 1] === '{')
  const isWho = ({ typed }: Word) => typed === 'who' || takes[typed]?.kind === 'person'
  const isNumber = ({ typed }: Word) => takes[typed]?.kind === 'number'
  return inPieces(words, [
    { stands: WHO, spans: slots.filter(isWho) },
    { stands: NAMED, spans: slots.filter(slot => !isWho(slot) && !isNumber(slot)) },
    { stands: WHEN, spans: days },
    { stands: NUMBER, spans: [...numbersIn(text, days), ...slots.filter(isNumber)] },
  ])
}

const isWhen = (takes: Record<string, Slot>, name: string) =>
  name === 'when' || isTime(takes[name]?.kind ?? 'text')

/** Only where days stand is asked, not which they are. */
const ANY_TIME: Clock = { today: '2026-01-01', weekStart, isOpen: () => true }

function inPieces(words: Word[], named: { stands: string; spans: Pick<Span, 'at' | 'end'>[] }[]): Part[] {
  let last: object | undefined
  return words.flatMap(word => {
    const kind = named.find(({ spans }) => isAmong(spans, word))
    const span = kind?.spans.find(one => isAmong([one], word))
    const isSame = span && span === last
    const isOfLast = last !== undefined && !span && OF.test(word.typed)
    last = span
    return isSame || isOfLast ? [] : (kind?.stands ?? word)
  })
}

/** "Rafi er payslip" is রাফির পে স্লিপ: in Bangla letters it belongs to the name. */
const OF = /^(?:er|r|এর)$/

const [SOUND, KIND, PAIR, PIECES] = [0.7, 0.6, 0.4, 1.2]

interface Known {
  /** the kinds of things that a word names: "VAT" is a filing */
  kindsOf: ReadonlyMap<string, readonly string[]>
  /** whether several examples have the word: others may be the name of something */
  has(mark: string): boolean
}

/**
 * The words of a sentence, those that stand side by side, and pieces of them: these bear with slips, and with the spelling of
 * Bangla in Latin letters, which nobody agrees on. As sounds, both ways to write it are one.
 */
export function marksOf(parts: Part[], { kindsOf, has }: Known) {
  const marks: Marks = new Map()
  const add = (mark: string, weight: number) => marks.set(mark, (marks.get(mark) ?? 0) + weight)
  let before: string[] = ['^', '^']
  for (const part of parts) {
    const [stem, sound] = wordMarks(part)
    const both = has(stem) || has(sound) ? [stem, sound] : [NAMED, NAMED]
    const tells = typeof part === 'string' ? 0.7 : weightOf(part)
    add(both[0] as string, tells)
    add(both[1] as string, SOUND * tells)
    for (const kind of kindsOf.get(stem) ?? []) add(kind, KIND)
    for (const [place, mark] of both.entries()) add(`${before[place]} ${mark}`, PAIR)
    const pieces = typeof part === 'string' ? [] : piecesOf(part.typed, sound)
    for (const piece of pieces) add(piece, (PIECES * tells) / Math.sqrt(pieces.length))
    before = both
  }
  add(`${before[0]} $`, PAIR)
  return marks
}

/** What a word means, and how it sounds. */
export const wordMarks = (part: Part): [stem: string, sound: string] =>
  typeof part === 'string' ? [part, part] : [part.stem, `=${heardAs(part.typed)}`]

/** "My overtime" is another question than that of all. */
const weightOf = (word: Word) => (isOwn(word) ? 1.2 : saysLittle(word) ? 0.5 : 1)

/** "Hoiche" and "hoise" are one. */
const heardAs = (typed: string) =>
  (soundOf(withoutCase(typed)).sounds || typed).replaceAll('č', 's').replaceAll(/(.)\1+/g, '$1')

const piecesOf = (typed: string, sound: string) => [
  ...cut(sound.slice(1), [2, 3, 4], '~'),
  ...(/^[a-z]+$/.test(typed) ? cut(typed, [3, 4], '-') : []),
]

function cut(word: string, lengths: number[], sign: string) {
  const all = `^${word}$`
  return lengths.flatMap(length =>
    Array.from(
      { length: Math.max(0, all.length - length + 1) },
      (_, at) => sign + all.slice(at, at + length),
    ),
  )
}
