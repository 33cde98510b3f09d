import { setImmediate as pause } from 'node:timers/promises'
import { sumOf } from '../../../model/numbers'
import type { Skill } from '../../kernel/skill'
import { type Marks, marksOf, partsOf, partsOfPhrase } from './alike'
import { NOT_KNOWN_HERE } from './not-known-here'
import type { Request } from './read-request'
import { saysLittle, soundOf, type Word } from './read-words'
import { readPhrase, type SkillIndex } from './skill-index'

/** A skill by how likely it is what a request means. */
export interface Likely {
  /** none where it's nothing that is known here */
  skill: Skill | undefined
  chance: number
}

/** The skills that a request may mean, the likeliest first. */
export function likelySkillsFor(index: SkillIndex, request: Request): Likely[] {
  const { skills, read, chances } = learnedFrom(index)
  return Array.from(chances(read(marksIn(index, partsOf(request)))), (chance, place) => ({
    skill: skills[place],
    chance,
  })).sort((one, other) => other.chance - one.chance)
}

const learned = new WeakMap<SkillIndex, Learned>()

function learnedFrom(index: SkillIndex) {
  const known = learned.get(index)
  if (known) return known
  const lessons = learning(index)
  for (;;) {
    const { done, value } = lessons.next()
    if (done) return keep(index, value)
  }
}

/** Learns it now, while others are served: it takes the time of some hundred requests. */
export async function learnFrom(index: SkillIndex) {
  if (learned.has(index)) return
  const lessons = learning(index)
  for (;;) {
    const { done, value } = lessons.next()
    if (done) return keep(index, value)
    await pause()
  }
}

function keep(index: SkillIndex, all: Learned) {
  learned.set(index, all)
  return all
}

type Learned = ReturnType<typeof learning> extends Generator<unknown, infer All> ? All : never

interface Lesson {
  place: number
  marks: { at: number; weight: number }[]
}

const ROUNDS = 10
/** What is learned in the last rounds counts alike: the order of the sentences matters less then. */
const KEPT = 4
const RATE = 8
const LEFT_OUT = 0.3
const AT_ONCE = 100

/**
 * Learns from all sentences which of their marks tell one skill from the others: a word that many share, such as "where", hardly
 * counts beside one that two of them have.
 */
function* learning(index: SkillIndex) {
  const skills = [...index.phrasesOf.keys()]
  const many = skills.length + 1
  const sentences = [
    ...skills.flatMap((skill, place) =>
      (index.phrasesOf.get(skill) ?? []).map(phrase => ({ place, phrase })),
    ),
    ...NOT_KNOWN_HERE.map(text => ({ place: skills.length, phrase: readPhrase(NOTHING, text) })),
  ].map(({ place, phrase }) => ({ place, marks: marksIn(index, partsOfPhrase(phrase)) }))
  const { read, count } = readerOf(sentences.map(({ marks }) => marks))
  const lessons: Lesson[] = sentences.map(({ place, marks }) => ({ place, marks: read(marks) }))

  let tells = new Float32Array(count * many)
  const chances = (marks: Lesson['marks']) => likelihoods(tells, many, marks)
  const kept = new Float32Array(count * many)
  const next = randomNumbers()
  for (let round = 0; round < ROUNDS; round++) {
    const rate = RATE / (1 + round / 3)
    for (const [done, { place, marks }] of shuffled(lessons, next).entries()) {
      // people say less than a sentence, or other things in it
      const some = marks.filter(() => next() > LEFT_OUT)
      for (const [each, chance] of chances(some).entries()) {
        const off = rate * (chance - (each === place ? 1 : 0))
        if (Math.abs(off) > 0.005)
          for (const { at, weight } of some)
            tells[at * many + each] = (tells[at * many + each] as number) - off * weight
      }
      if (done % AT_ONCE === 0) yield
    }
    if (round >= ROUNDS - KEPT)
      for (const [at, one] of tells.entries()) kept[at] = (kept[at] as number) + one / KEPT
  }
  tells = kept
  return { skills, read, chances }
}

function likelihoods(tells: Float32Array, many: number, marks: Lesson['marks']) {
  const sums = new Float32Array(many)
  for (const { at, weight } of marks) {
    const first = at * many
    for (let each = 0; each < many; each++)
      sums[each] = (sums[each] as number) + weight * (tells[first + each] as number)
  }
  let most = 0
  for (const sum of sums) if (sum > most) most = sum
  let all = 0
  for (let each = 0; each < many; each++) {
    const raised = Math.exp((sums[each] as number) - most)
    sums[each] = raised
    all += raised
  }
  for (let each = 0; each < many; each++) sums[each] = (sums[each] as number) / all
  return sums
}

/** Marks by their number, the rare ones counting more; those of a single sentence tell nothing of others. */
function readerOf(sentences: Marks[]) {
  const held = new Map<string, number>()
  for (const marks of sentences) for (const mark of marks.keys()) held.set(mark, (held.get(mark) ?? 0) + 1)
  const shared = [...held.keys()].filter(mark => (held.get(mark) ?? 0) > 1)
  const numberOf = new Map(shared.map((mark, at) => [mark, at]))
  const rarity = (mark: string) => Math.log(1 + sentences.length / (held.get(mark) ?? 1))
  const read = (marks: Marks): Lesson['marks'] => {
    const weighed = Array.from(marks, ([mark, weight]) => ({ mark, weight: weight * rarity(mark) }))
    const length = Math.sqrt(sumOf(weighed, ({ weight }) => weight ** 2)) || 1
    return weighed.flatMap(({ mark, weight }) => {
      const at = numberOf.get(mark)
      return at === undefined ? [] : { at, weight: weight / length }
    })
  }
  return { read, count: shared.length }
}

/** With how each word sounds as a whole, also those that no skill is asked for with. */
function marksIn(index: SkillIndex, parts: (Word | string)[]) {
  const marks = marksOf(index, parts)
  for (const part of parts)
    if (typeof part !== 'string' && soundOf(part.typed).sounds)
      marks.set(`=${soundOf(part.typed).sounds}`, saysLittle(part) ? WHOLE / 3 : WHOLE)
  return marks
}

const WHOLE = 0.5

const NOTHING = { takes: { who: { kind: 'person' } } } as unknown as Skill

function shuffled<Each>(list: Each[], next: () => number) {
  const order = list.map(each => ({ each, at: next() }))
  return order.sort((one, other) => one.at - other.at).map(({ each }) => each)
}

/** The same each time, so that everybody is understood alike. */
function randomNumbers() {
  let last = 1
  return () => {
    last = (last * 48_271) % 2_147_483_647
    return last / 2_147_483_647
  }
}
