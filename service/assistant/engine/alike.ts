import { sumOf } from '../../../model/numbers'
import { rememberedOf } from '../../../model/remembered'
import type { Skill, Slot } from '../../kernel/skill'
import { inSpan, isAmong, isTime } from './fill-slots'
import type { Request } from './read-request'
import { isOwn, saysLittle, soundOf, type Word } from './read-words'
import { kindNamed, type Phrase, type SkillIndex } from './skill-index'

/** A skill by how much its own sentences are like a request, from 0 to 1. */
export interface Alike {
  skill: Skill
  likeness: number
}

/** A longer text is no question in other words. */
const MOST_WORDS = 30

/**
 * The skills whose sentences are most like a request, the most alike first. It needs no word-for-word fit: what a skill gains by
 * one more sentence in `asked` holds for all that people say in a similar way.
 */
export function alikeSkills(index: SkillIndex, request: Request): Alike[] {
  if (request.words.length > MOST_WORDS) return []
  const { sentences, holding, rarity } = sentencesOf(index)
  const likeness = new Float32Array(sentences.length)
  for (const [mark, weight] of evened(marksOf(index, partsOf(request)), rarity))
    for (const [place, other] of holding.get(mark) ?? [])
      likeness[place] = (likeness[place] ?? 0) + weight * other

  const best = new Map<Skill, [first: number, second: number]>()
  for (const [place, { skill }] of sentences.entries()) {
    const like = likeness[place] ?? 0
    const [first, second] = best.get(skill) ?? [0, 0]
    if (like > first) best.set(skill, [like, first])
    else if (like > second) best.set(skill, [first, like])
  }
  return Array.from(best, ([skill, [first, second]]) => ({
    skill,
    likeness: (first + SECOND * second) / (1 + SECOND),
  })).sort((one, other) => other.likeness - one.likeness)
}

/** Two sentences that are alike tell more than one. */
const SECOND = 0.3

export type Marks = Map<string, number>

/** All sentences by what marks them, worked out once. */
const sentencesOf = rememberedOf((index: SkillIndex) => {
  const sentences = [...index.phrasesOf.values()].flat()
  const marked = sentences.map(phrase => marksOf(index, partsOfPhrase(phrase)))
  const known = new Map<string, number>()
  for (const marks of marked) for (const mark of marks.keys()) known.set(mark, (known.get(mark) ?? 0) + 1)
  const rarity = (mark: string) => Math.log(1 + sentences.length / (known.get(mark) ?? 1))

  const holding = new Map<string, [place: number, weight: number][]>()
  for (const [place, marks] of marked.entries())
    for (const [mark, weight] of evened(marks, rarity)) {
      const others = holding.get(mark)
      if (others) others.push([place, weight])
      else holding.set(mark, [[place, weight]])
    }
  return { sentences, holding, rarity }
})

/** As long as any other, so that long sentences don't win by their length. */
function evened(marks: Marks, rarity: (mark: string) => number) {
  const weighed = Array.from(marks, ([mark, weight]) => [mark, weight * rarity(mark)] as const)
  const length = Math.sqrt(sumOf(weighed, ([, weight]) => weight ** 2)) || 1
  return weighed.map(([mark, weight]) => [mark, weight / length] as const)
}

/** What people name is the same whoever, whenever and whatever it is: a word that no sentence has may be the name of something. */
const [WHO, WHEN, NAMED] = ['{who}', '{when}', '{named}']

export const partsOf = (request: Request) => [
  ...request.words.flatMap((word, place, words) => {
    if (!inSpan(request, word)) return word
    const isNew = !request.people.some(
      span => isAmong([span], word) && words[place - 1] && isAmong([span], words[place - 1] as Word),
    )
    return isAmong(request.people, word) && isNew ? WHO : []
  }),
  ...(request.days.length ? [WHEN] : []),
  ...request.things.map(({ kind }) => `{${kind}}`),
]

export function partsOfPhrase({ parts, days, skill }: Phrase) {
  const slotOf = (part: string) => skill.takes[part] as Slot
  const isWhen = days.length > 0 || parts.some(part => typeof part === 'string' && isTime(slotOf(part).kind))
  return [
    ...parts.flatMap(part => (typeof part !== 'string' ? part : standsFor(slotOf(part)))),
    ...(isWhen ? [WHEN] : []),
  ]
}

const standsFor = (slot: Slot) =>
  slot.kind === 'person'
    ? WHO
    : slot.kind === 'text'
      ? [kindNamed(slot), ...(slot.names ?? []).map(kind => `{${kind}}`)]
      : []

const [PAIR, SOUNDS] = [0.8, 0.5]

/** "My overtime" is another question than that of all. */
const weightOf = (word: Word) => (isOwn(word) ? 2 : saysLittle(word) ? 0.3 : 1)

/**
 * What a sentence shares with others that mean the same: its words, whichever way they are written, those that stand side by
 * side, and groups of the sounds in them, which bear with any spelling.
 */
export function marksOf(index: SkillIndex, parts: (Word | string)[]) {
  const marks: Marks = new Map()
  const add = (mark: string, weight: number) => marks.set(mark, (marks.get(mark) ?? 0) + weight)
  let before: string[] = []
  for (const part of parts) {
    const isWord = typeof part !== 'string'
    const meant = isWord
      ? meaningsOf(index, part)
      : [...new Set([part, ...(part === WHO || part === WHEN ? [] : [NAMED])])]
    const tells = isWord ? weightOf(part) : 1
    for (const one of meant) {
      add(one, tells / Math.sqrt(meant.length))
      for (const other of before) add(`${other} ${one}`, PAIR / Math.sqrt(meant.length * before.length))
    }
    before = meant
    const groups = isWord ? groupsOf(soundOf(part.typed).sounds) : []
    for (const group of groups) add(`~${group}`, (SOUNDS * tells) / Math.sqrt(groups.length))
  }
  return marks
}

/** "Khoroch" may be খরচ or করেছ: it counts as a part of each. */
function meaningsOf(index: SkillIndex, word: Word) {
  if (isOwn(word)) return ['me']
  const known = index.meant(word)
  const meant = known.length ? known : index.formsOf(word)
  const kinds = meant.flatMap(stem => index.kindsOf.get(stem) ?? [])
  return meant.length
    ? [...new Set([...meant, ...kinds, ...(kinds.length ? [NAMED] : [])])]
    : [saysLittle(word) ? word.stem : NAMED]
}

/** Two to four sounds each, with where a word begins and ends. */
function groupsOf(sounds: string) {
  const all = sounds && `^${sounds}$`
  return [2, 3, 4].flatMap(length =>
    Array.from({ length: Math.max(0, all.length - length + 1) }, (_, at) => all.slice(at, at + length)),
  )
}
