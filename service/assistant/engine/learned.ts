import { existsSync, readFileSync } from 'node:fs'
import { deserialize } from 'node:v8'
import { rememberedOf } from '../../../model/remembered'
import type { Skill } from '../../kernel/skill'
import { type Learned, learn, likelihoods, numberOf, readerOf } from './learn'
import { marksOf, partsOf, wordMarks } from './marks'
import type { Request } from './read-request'
import type { Word } from './read-words'
import { readSayings } from './sayings'
import { indexOf, type SkillIndex } from './skill-index'

/** A skill by how likely it is what a request means. */
export interface Likely {
  /** none where it's nothing that is known here */
  skill: Skill | undefined
  chance: number
}

/** The skills that a request may mean, the likeliest first. */
export const likelySkillsFor = rememberedFor((index: SkillIndex, request: Request): Likely[] => {
  const { skills, tells, read, known } = readable(index)
  const chances = likelihoods(tells, skills.length + 1, read(marksOf(partsOf(request), known)))
  return Array.from(chances, (chance, place) => ({ skill: skills[place], chance })).sort(
    (one, other) => other.chance - one.chance,
  )
})

/** One request is asked about again and again while it is thought over. */
function rememberedFor(work: (index: SkillIndex, request: Request) => Likely[]) {
  const answers = rememberedOf((index: SkillIndex) =>
    rememberedOf((request: Request) => work(index, request)),
  )
  return (index: SkillIndex, request: Request) => answers(index)(request)
}

/** Whether anybody is known to use a word: others are mostly names. */
export const isKnownWord = (index: SkillIndex, { stem }: Word) => readable(index).places.has(numberOf(stem))

/** Whether people ask for a skill with a word rather than for others. */
export function speaksFor(index: SkillIndex, { stem }: Word, skill: Skill) {
  const { skills, tells, places } = readable(index)
  const place = places.get(numberOf(stem))
  return place !== undefined && (tells[place * (skills.length + 1) + skills.indexOf(skill)] ?? 0) > 0
}

/** Whether a word stands in something that people say for a skill, or one that sounds like it does. */
export const isSaidFor = (index: SkillIndex, word: Word, skill: Skill | undefined) =>
  wordMarks(word).some(mark => readable(index).said.get(skill)?.has(numberOf(mark)))

/** What people want who say a word, by that word alone. */
export function meantBy(index: SkillIndex, word: Word): Likely[] {
  const { skills, tells, read, known } = readable(index)
  const chances = likelihoods(tells, skills.length + 1, read(marksOf([word], known)))
  return Array.from(chances, (chance, place) => ({ skill: skills[place], chance })).sort(
    (one, other) => other.chance - one.chance,
  )
}

const readable = rememberedOf((index: SkillIndex) => {
  const skills = [...index.phrasesOf.keys()]
  const learned = learnedBefore(skills) ?? learnSayings(skills)
  const places = new Map(Array.from(learned.marks, (mark, place) => [mark, place]))
  const known = { kindsOf: index.kindsOf, has: (mark: string) => places.has(numberOf(mark)) }
  const said = new Map(learned.said.map((words, place) => [skills[place], new Set(words)]))
  return { skills, tells: learned.tells, places, read: readerOf(learned, places), known, said }
})

/** Beside the built service; tests learn anew. */
const KEPT = new URL('./learned.bin', import.meta.url)

function learnedBefore(skills: Skill[]) {
  if (!existsSync(KEPT)) return undefined
  const learned = deserialize(readFileSync(KEPT)) as Learned
  // a test may have skills of its own
  return skills.every(({ name }, place) => learned.names[place] === name) ? learned : undefined
}

/** From the sayings beside each module, which only the source has. */
export const learnSayings = (skills: readonly Skill[]) =>
  learn(indexOf(skills), skills, readSayings('service'))
