import { sumOf } from '../../../model/numbers'
import { rememberedOf } from '../../../model/remembered'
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

const ROUNDS = 8
const LEFT_OUT = 0.3
const RATE = 8

/**
 * Learns from all sentences which of their marks tell one skill from the others: a word that many share, such as "where", hardly
 * counts beside one that two of them have.
 */
const learnedFrom = rememberedOf((index: SkillIndex) => {
  const skills = [...index.phrasesOf.keys()]
  const sentences = [
    ...skills.flatMap((skill, place) =>
      (index.phrasesOf.get(skill) ?? []).map(phrase => ({
        place,
        marks: marksIn(index, partsOfPhrase(phrase)),
      })),
    ),
    ...NOT_KNOWN_HERE.map(text => ({
      place: skills.length,
      marks: marksIn(index, partsOfPhrase(readPhrase(NOTHING, text))),
    })),
  ]
  const held = new Map<string, number>()
  for (const { marks } of sentences)
    for (const mark of marks.keys()) held.set(mark, (held.get(mark) ?? 0) + 1)
  const placeOf = new Map(Array.from(held.keys(), (mark, place) => [mark, place]))
  const rarity = (mark: string) => Math.log(1 + sentences.length / (held.get(mark) ?? 1))
  const read = (marks: Marks) => {
    const weighed = Array.from(marks, ([mark, weight]) => ({ mark, weight: weight * rarity(mark) }))
    const length = Math.sqrt(sumOf(weighed, ({ weight }) => weight ** 2)) || 1
    return weighed.flatMap(({ mark, weight }) => {
      const place = placeOf.get(mark)
      return place === undefined ? [] : { place, weight: weight / length }
    })
  }

  const many = skills.length + 1
  const told = Array.from(placeOf, () => new Float32Array(many))
  const chances = (marks: ReturnType<typeof read>) => {
    const sums = new Float32Array(many)
    for (const { place, weight } of marks) {
      const tells = told[place] as Float32Array
      for (let each = 0; each < many; each++)
        sums[each] = (sums[each] as number) + weight * (tells[each] as number)
    }
    const most = Math.max(...sums)
    const raised = sums.map(sum => Math.exp(sum - most))
    const all = sumOf([...raised])
    return raised.map(one => one / all)
  }

  const next = randomNumbers()
  const lessons = sentences.map(({ place, marks }) => ({ place, marks: read(marks) }))
  for (let round = 0; round < ROUNDS; round++) {
    const rate = RATE / (1 + round / 3)
    for (const { place, marks } of shuffled(lessons, next)) {
      // people say less than a sentence, or other things in it
      const some = marks.filter(() => next() > LEFT_OUT)
      const found = chances(some)
      for (let each = 0; each < many; each++) {
        const off = (found[each] as number) - (each === place ? 1 : 0)
        if (Math.abs(off) < 0.001) continue
        for (const { place: mark, weight } of some) {
          const tells = told[mark] as Float32Array
          tells[each] = (tells[each] as number) - rate * off * weight
        }
      }
    }
  }
  return { skills, read, chances }
})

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
