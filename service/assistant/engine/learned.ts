import { existsSync, readFileSync } from 'node:fs'
import { deserialize } from 'node:v8'
import { groupBy } from '../../../model/group-by'
import { sumOf } from '../../../model/numbers'
import { rememberedBy, rememberedOf } from '../../../model/remembered'
import type { SearchKind } from '../../../model/shell/search'
import type { Skill, Slot } from '../../kernel/skill'
import { type Learned, learn, likelihoods, NOTHING, numberOf, readerOf, sharesOf, supportFor } from './learn'
import { marksOf, partsOf, wordMarks } from './marks'
import { isAboutMe } from './names/about-me'
import { isOfSomebody } from './names/of-somebody'
import type { Request } from './reading/read-request'
import { saysMuch, type Word } from './reading/read-words'
import { indexOf, type SkillIndex } from './reading/skill-index'
import { inSpan, isAmong } from './reading/spans'
import { readSayings } from './sayings'

/** A skill by how likely it is what a request means. */
export interface Likely {
  /** none where it's nothing that is known here */
  skill: Skill | undefined
  chance: number
  /** how much of what was said speaks for it, whatever else there is */
  support: number
}

/** The skills that a request may mean, the likeliest first. */
export const likelySkillsFor = rememberedFor((index: SkillIndex, request: Request): Likely[] => {
  const { skills, tells, read, known } = readable(index)
  const support = supportFor(tells, skills.length + 1, read(marksOf(partsOf(request), known)))
  const chances = sharesOf(support)
  if (request.people.length && !isAboutMe(request))
    for (const { own, other } of toldOfOthers(skills)) {
      ;[chances[other], chances[own]] = [at(chances, other) + at(chances, own), 0]
      support[other] = Math.max(at(support, other), at(support, own))
    }
  const subjects = subjectsOf(index, request)
  const left = Array.from(chances, (chance, place) => {
    const skill = skills[place]
    const isOff = ({ word, module }: Subject) =>
      skill && skill.module !== module && !isSaidFor(index, word, skill)
    const isStrange = skill !== undefined && request.people.length > 0 && !takesSomebody(index, skill)
    if (skill && request.things.some(({ kind }) => !takesThing(skill, kind))) return 0
    if (skill && request.firms.length && isOfOthers(skill)) return 0
    return chance * UNFIT ** (subjects.filter(isOff).length + Number(isStrange))
  })
  const all = sumOf(left)
  return left
    .map((chance, place) => ({
      skill: skills[place],
      chance: chance / all,
      support: support[place] as number,
    }))
    .sort((one, other) => other.chance - one.chance)
})

const at = (figures: Float32Array, place: number) => figures[place] ?? 0

/** Skills for whoever asks, and beside each the one that does the same for a colleague. */
const toldOfOthers = rememberedOf((skills: Skill[]) =>
  skills.flatMap(({ ofOther }, own) => {
    const other = ofOther ? skills.findIndex(({ name }) => name === ofOther) : -1
    return other < 0 ? [] : { own, other }
  }),
)

/** Whether it may well be meant, and as well not: of what wasn't found by its own form or by a name, at least. */
export function isHalfMeant(index: SkillIndex, request: Request, skill: Skill) {
  const chance = likelySkillsFor(index, request).find(one => one.skill === skill)?.chance ?? 0
  return chance > BY_CHANCE && chance < PLAINLY
}
const [BY_CHANCE, PLAINLY] = [0.1, 0.97]

/**
 * Whether people who ask for a skill say such things. One is always the likeliest, also for what nothing here is for: then little
 * speaks for it.
 */
export function isSupported(index: SkillIndex, request: Request, skill: Skill, times = 1) {
  const { said, enough } = readable(index)
  const support = likelySkillsFor(index, request).find(one => one.skill === skill)?.support ?? 0
  return support > times * enough || (said.get(skill)?.size ?? 0) < FEW_WORDS
}

/**
 * Whether people who say such things want something done: "put up a job post" isn't answered by the open jobs. It is learned from
 * the wishes for all skills, so it holds also for what nothing here does.
 */
export const wantsItDone = rememberedFor((index: SkillIndex, request: Request) => {
  const tells = (word: Word) => saysMuch(word) && !inSpan(request, word)
  // "approve" says nothing of what
  if (request.words.length < 2 || !request.words.some(tells)) return false
  const { wishes, readWish, known } = readable(index)
  const [, chance = 0] = likelihoods(wishes.tells, 2, readWish(marksOf(partsOf(request), known)))
  return chance > WISHES
})

const WISHES = 0.75

/** Of a skill with fewer it isn't known how people ask for it. */
const FEW_WORDS = 40

/** Whether it can be about somebody who is named: texts may name anybody, unless they are for oneself, such as one's own letter. */
const takesSomebody = (index: SkillIndex, skill: Skill) => {
  const kinds = Object.values<Slot>(skill.takes).map(({ kind }) => kind)
  return kinds.includes('person') || (kinds.includes('text') && !index.isForAsker(skill))
}

/** "Is OFF-7 late?" has the words of "Is {project} late?", and names an item. */
const takesThing = ({ takes }: Skill, kind: SearchKind) =>
  Object.values<Slot>(takes).some(one => one.kind === 'text' && (!one.names || one.names.includes(kind)))

/** "Jamuna Stores er phone number dao": a customer in the books is no lead and no applicant. */
const isOfOthers = ({ takes }: Skill) => {
  const names = Object.values<Slot>(takes).flatMap(({ names = [] }) => names)
  return names.length > 0 && names.every(kind => kind !== 'contacts' && isOfSomebody(kind))
}

interface Subject {
  word: Word
  module: Skill['module']
}

/**
 * "When do I get my commission?" has all the words of a question about salaries but one, and that one is said of nothing but
 * incentives.
 */
export const subjectsOf = (index: SkillIndex, request: Request): Subject[] =>
  request.words.slice(0, MOST_READ).flatMap(word => {
    const isTelling = index.meant(word).some(stem => index.with(stem).length > 0)
    if (!isTelling || !saysMuch(word) || inSpan(request, word) || isAmong(request.firms, word)) return []
    const [best] = groupBy(meantBy(index, word), ({ skill }) => skill?.module)
    const share = best ? sumOf(best[1], ({ chance }) => chance) : 0
    return best?.[0] && share > ONLY_THERE ? { word, module: best[0] } : []
  })

/** What is left of a skill's chance by a word that is said of other parts of the product alone, or by somebody it can't tell of. */
const UNFIT = 0.2
/** So much of what a word means has to be in one part of the product. */
const ONLY_THERE = 0.95
const MOST_READ = 60

/** One request is asked about again and again while it is thought over. */
function rememberedFor<Answer>(work: (index: SkillIndex, request: Request) => Answer) {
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
export const meantBy = (index: SkillIndex, word: Word): Omit<Likely, 'support'>[] => wordsMeant(index)(word)

const wordsMeant = rememberedOf((index: SkillIndex) => {
  const { skills, tells, read, known } = readable(index)
  return rememberedBy(
    ({ typed }) => typed,
    (word: Word) => {
      const chances = likelihoods(tells, skills.length + 1, read(marksOf([word], known)))
      return Array.from(chances, (chance, place) => ({ skill: skills[place], chance })).sort(
        (one, other) => other.chance - one.chance,
      )
    },
  )
})

const readable = rememberedOf((index: SkillIndex) => {
  const skills = [...index.phrasesOf.keys()]
  const learned = learnedBefore(skills) ?? learnedHere(skills)
  const places = new Map(Array.from(learned.marks, (mark, place) => [mark, place]))
  const known = { kindsOf: index.kindsOf, has: (mark: string) => places.has(numberOf(mark)) }
  const said = new Map(learned.said.map((words, place) => [skills[place], new Set(words)]))
  return {
    skills,
    tells: learned.tells,
    places,
    read: readerOf(learned, places),
    wishes: learned.wishes,
    readWish: readerOf({ ...learned, scale: learned.wishes.scale }, places),
    known,
    said,
    enough: learned.enough,
  }
})

/** Beside the built service; a test that runs alone learns anew. */
const KEPT = new URL('./learned.bin', import.meta.url)

function learnedBefore(skills: Skill[]) {
  if (!existsSync(KEPT)) return undefined
  const learned = deserialize(readFileSync(KEPT)) as Learned
  // a test may have skills of its own, and an earlier build knew less
  return learned.wishes !== undefined && skills.every(({ name }, place) => learned.names[place] === name)
    ? learned
    : undefined
}

/** Tests open company after company with the same skills. */
const learnedHere = rememberedBy(
  (skills: readonly Skill[]) => JSON.stringify(skills.map(({ name, asked }) => [name, asked])),
  // with some of their own beside all others, which takes minutes to learn, a few sayings of each are enough
  skills => learnSayings(skills, existsSync(KEPT) && skills.length > MANY ? A_FEW : undefined),
)
const [MANY, A_FEW] = [100, 30]

/** From the sayings beside each module, which only the source has. */
export function learnSayings(skills: readonly Skill[], most?: number) {
  const sayings = [...readSayings('service')].map(
    ([name, lines]) => [name, name === NOTHING ? lines : lines.slice(0, most)] as const,
  )
  return learn(indexOf(skills), skills, new Map(sayings))
}
