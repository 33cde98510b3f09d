import type { Skill } from '../../kernel/skill'
import { type Marks, marksOf, partsOfExample, wordMarks } from './marks'
import type { SkillIndex } from './reading/skill-index'

/** Sentences that mean nothing which anything here is for; "nothing" is no skill's name. */
export const NOTHING = 'nothing'

/** What tells sentences apart, and how much of it speaks for each skill. */
export interface Learned {
  /** the names of the skills, and `NOTHING` */
  names: string[]
  /** each mark as a number, by which `tells` has a row for it */
  marks: Uint32Array
  /** how rare each is */
  rarity: Float32Array
  /** a row for each mark, with a column for each name */
  tells: Int8Array
  /** what one step in a row comes to */
  scale: Float32Array
  /** how rare a mark is that hardly any example has */
  most: number
  /** the words of each one's own examples, by what they mean and how they sound */
  said: Uint32Array[]
  /** the same for two: whoever wants to know something, and whoever wants it done */
  wishes: Pick<Learned, 'tells' | 'scale'>
  /** how much speaks for a skill in most of what people ask for it with */
  enough: number
}

const ROUNDS = 7
/** What is learned in the last rounds counts alike: the order of the examples matters less then. */
const KEPT = 5
const RATE = 8
/** People say less than a sentence, or other things in it. */
const LEFT_OUT = 0.3

/**
 * Learns from examples which marks tell one skill from the others: a word that many share, such as "where", hardly counts
 * beside one that two of them have.
 */
export function learn(
  { kindsOf }: SkillIndex,
  skills: readonly Skill[],
  sayings: ReadonlyMap<string, string[]>,
): Learned {
  const names = [...skills.map(({ name }) => name), NOTHING]
  const examples = names.flatMap((name, place) => {
    const { asked = [], title = [], takes = {} } = skills[place] ?? {}
    const texts = [asked, title, sayings.get(name) ?? []].flat()
    return texts.map(text => ({
      place,
      own: numberOf(`${name} ${text}`),
      parts: partsOfExample(takes, text),
    }))
  })
  const words = countOf(examples.map(({ parts }) => parts.flatMap(wordMarks)))
  const known = { kindsOf, has: (mark: string) => (words.get(mark) ?? 0) > FEW }
  const marked = examples.map(({ parts }) => marksOf(parts, known))
  const counts = [...countOf(marked.map(marks => [...marks.keys()]))].filter(([, count]) => count > FEW)
  const all = {
    marks: Uint32Array.from(counts, ([mark]) => numberOf(mark)),
    rarity: Float32Array.from(counts, ([, count]) => Math.log(1 + examples.length / count)),
    most: Math.log(1 + examples.length),
  }
  const read = readerOf(all, new Map(Array.from(all.marks, (mark, place) => [mark, place])))
  const lessons = examples.map(({ place, own }, at) => ({ place, own, ...read(marked[at] as Marks) }))
  const said = names.map((_, place) => {
    const own = examples.filter(example => example.place === place)
    return Uint32Array.from(new Set(own.flatMap(({ parts }) => parts.flatMap(wordMarks))), numberOf)
  })
  const tells = taught(lessons, counts.length, names.length)
  const isClear = ({ place }: Lesson) => skills[place] && !skills[place].guides
  const wishes = lessons
    .filter(isClear)
    .map(lesson => ({ ...lesson, place: Number(skills[lesson.place]?.changes === true) }))
  const enough = ENOUGH * usualSupport(lessons, tells, names.length)
  return {
    ...{ names, ...all, said, enough, ...inBytes(tells, names.length) },
    wishes: inBytes(taught(wishes, counts.length, 2), 2),
  }
}

/** So many sentences may have a mark by chance. */
const FEW = 3

/** Fresh questions have this share of what their skill's own examples have; hardly half of those that no skill is for do. */
const ENOUGH = 0.62

function usualSupport(lessons: Lesson[], tells: Float32Array, many: number) {
  const all = lessons.map(({ place, at, weight }) =>
    at.reduce(
      (sum, mark, each) => sum + (weight[each] as number) * (tells[mark * many + place] as number),
      0,
    ),
  )
  return all.toSorted((one, other) => one - other)[Math.floor(all.length / 2)] ?? 0
}

function countOf(sentences: string[][]) {
  const counts = new Map<string, number>()
  for (const marks of sentences)
    for (const mark of new Set(marks)) counts.set(mark, (counts.get(mark) ?? 0) + 1)
  return counts
}

/** Which marks a sentence has, by their row, and how much each counts. */
interface Row {
  at: Uint32Array
  weight: Float32Array
}

interface Lesson extends Row {
  place: number
  /** of this sentence alone, so that another one changes nothing of when and how it is learned */
  own: number
}

function taught(lessons: Lesson[], marks: number, many: number) {
  const tells = new Float32Array(marks * many)
  const kept = new Float32Array(tells.length)
  const all = Uint16Array.from({ length: many }, (_, each) => each)
  // most names are nothing like a sentence: after the first rounds, only those that it may mean are looked at
  const likely = new Map<Lesson, Uint16Array>()
  for (let round = 0; round < ROUNDS; round++) {
    const rate = RATE / (1 + round / 2)
    for (const { lesson, next } of shuffled(lessons, round)) {
      const { place, at, weight } = lesson
      const among = (round >= OF_ALL && likely.get(lesson)) || all
      const some = weight.map(counts => (next() > LEFT_OUT ? counts : 0))
      const wrong = sharesOf(supportFor(tells, many, { at, weight: some }, among))
      likely.set(
        lesson,
        among.filter((name, each) => name === place || (wrong[each] as number) > UNLIKELY),
      )
      ;(wrong[among.indexOf(place)] as number) -= 1
      const off = thoseOff(wrong)
      for (let mark = 0; mark < at.length; mark++) {
        const [first, change] = [(at[mark] as number) * many, rate * (some[mark] as number)]
        if (change)
          for (const each of off)
            (tells[first + (among[each] as number)] as number) -= change * (wrong[each] as number)
      }
    }
    if (round >= ROUNDS - KEPT)
      for (let each = 0; each < kept.length; each++) (kept[each] as number) += tells[each] as number
  }
  return kept.map(sum => sum / KEPT)
}
/** Rounds in which every name is looked at */
const OF_ALL = 2
const UNLIKELY = 0.001

/** A quarter of the room, in every process that answers. */
function inBytes(tells: Float32Array, many: number) {
  const scale = new Float32Array(tells.length / many)
  const bytes = new Int8Array(tells.length)
  for (const row of scale.keys()) {
    const all = tells.subarray(row * many, (row + 1) * many)
    const most = all.reduce((one, other) => Math.max(one, Math.abs(other)), 1e-6)
    scale[row] = most / 127
    bytes.set(
      all.map(each => Math.round((127 * each) / most)),
      row * many,
    )
  }
  return { tells: bytes, scale }
}

/** How likely each of `many` is, by all that speaks for it. */
export const likelihoods = (tells: Float32Array | Int8Array, many: number, row: Row) =>
  sharesOf(supportFor(tells, many, row))

/** How much speaks for each, or for some of them, whatever else there is. */
export function supportFor(
  tells: Float32Array | Int8Array,
  many: number,
  { at, weight }: Row,
  among?: Uint16Array,
) {
  const sums = new Float32Array(among?.length ?? many)
  for (let mark = 0; mark < at.length; mark++) {
    const [first, counts] = [(at[mark] as number) * many, weight[mark] as number]
    if (counts)
      for (let each = 0; each < sums.length; each++)
        (sums[each] as number) += counts * (tells[first + (among ? (among[each] as number) : each)] as number)
  }
  return sums
}

export function sharesOf(support: Float32Array) {
  let most = Number.NEGATIVE_INFINITY
  for (const each of support) most = Math.max(most, each)
  const shares = new Float32Array(support.length)
  let all = 0
  for (let each = 0; each < shares.length; each++) {
    const share = Math.exp((support[each] as number) - most)
    shares[each] = share
    all += share
  }
  for (let each = 0; each < shares.length; each++) (shares[each] as number) /= all
  return shares
}

/** The few that were taken for likelier or less likely than they are: most skills are nothing like a sentence. */
function thoseOff(wrong: Float32Array) {
  const off: number[] = []
  for (let each = 0; each < wrong.length; each++)
    if (Math.abs(wrong[each] as number) > HARDLY_OFF) off.push(each)
  return off
}
const HARDLY_OFF = 0.0005

/** Marks as rows of what was learned, the rare ones counting more, all of them as much as those of any other sentence. */
export function readerOf(
  { rarity, most, scale }: Pick<Learned, 'rarity' | 'most'> & { scale?: Float32Array },
  places: ReadonlyMap<number, number>,
) {
  return (marks: Marks): Row => {
    const found: [place: number, weight: number][] = []
    let sum = 0
    for (const [mark, tells] of marks) {
      const place = places.get(numberOf(mark))
      const weight = tells * (place === undefined ? UNKNOWN * most : (rarity[place] as number))
      sum += weight ** 2
      if (place !== undefined) found.push([place, weight])
    }
    const length = Math.sqrt(sum) || 1
    return {
      at: Uint32Array.from(found, ([place]) => place),
      weight: Float32Array.from(found, ([place, weight]) => (weight / length) * (scale?.[place] ?? 1)),
    }
  }
}

/** A mark that hardly any example has says something else, and may as well be a slip. */
const UNKNOWN = 0.55

/** Two of nearly a hundred thousand that share a number hardly matter. */
export function numberOf(mark: string) {
  let number = 2_166_136_261
  for (let at = 0; at < mark.length; at++) number = Math.imul(number ^ mark.charCodeAt(at), 16_777_619)
  return number >>> 0
}

/** In another order each round, each with random numbers for that round. */
function shuffled(lessons: Lesson[], round: number) {
  const order = lessons.map(lesson => {
    const next = randomNumbers(numberOf(`${lesson.own} ${round}`))
    return { lesson, next, turn: next() }
  })
  return order.sort((one, other) => one.turn - other.turn)
}

/** The same each time, so that everybody is understood alike. */
function randomNumbers(from: number) {
  let last = 1 + (from % 2_147_483_646)
  const next = () => {
    last = (last * 48_271) % 2_147_483_647
    return last / 2_147_483_647
  }
  next()
  return next
}
