import { changes } from './changes'
import type { Use } from './engine'
import { isKnownWord } from './learned'
import { BETWEEN } from './question-alone'
import { asks, denies, saysLittle } from './read-words'
import { isAmong, isWithin } from './spans'
import { slotsOf, type Thinking, type UsesFor } from './thinking'

/**
 * "Call Nasrin and Azad tomorrow", "call Golam tomorrow and Azad on Sunday": a lead or an applicant is changed by itself, so each of
 * them gets a card. Only a search knows where such names begin and end.
 */
export async function toEachCalled(thinking: Thinking, whole: Use[], usesFor: UsesFor): Promise<Use[]> {
  const { call, turn, request, asIf } = thinking
  const { text } = request
  const orders = text.split(BETWEEN)
  if (orders.length > 1 && orders.length <= MOST_NAMED && orders.every(order => MEETS.test(order))) {
    // "Meet Azad tomorrow at 3 and call Golam" is all to be done tomorrow
    const [day] = request.days
    const onDay = (order: string) =>
      !day || asIf(order).request.days.length ? order : `${order} ${day.text}`
    const each = await Promise.all(orders.map(async order => (await usesFor(asIf(onDay(order)))).uses))
    if (each.every(uses => uses.length)) return each.flat()
  }
  const [use, ...more] = whole
  const skill = turn.skills.find(({ name }) => name === use?.skill)
  const [slot, { names = [] }] = slotsOf(skill).find(([, one]) => one.question && one.names) ?? ['', {}]
  const kind = OF_SOMEBODY.find(one => names.includes(one))
  const gaps = Array.from(text.matchAll(AND), ({ 0: gap, index }) => ({ at: index, end: index + gap.length }))
  if (!use || more.length || !skill || !kind || !changes(call, skill)) return whole
  if (!gaps.length || gaps.length >= MOST_NAMED) return whole

  const named: { name: string; at: number; end: number; rest: string }[] = []
  for (const [place, at] of [0, ...gaps.map(({ end }) => end)].entries()) {
    const part = { at, end: gaps[place]?.at ?? text.length }
    const name = await nameIn(thinking, kind, part, place > 0)
    const last = named.at(-1)
    if (name) named.push({ ...name, rest: text.slice(name.end, part.end) })
    // "…, no answer" goes on about whoever stands before
    else if (last) last.rest = text.slice(last.end, part.end)
  }
  const [first, last] = [named[0], named.at(-1)]
  if (!first || !last || first === last) return whole
  const uses: Use[] = []
  for (const { name, rest } of named) {
    const own = await usesFor(asIf(text.slice(0, first.at) + name + (rest.trim() ? rest : last.rest)))
    const { values } = own.uses.find(one => one.skill === use.skill) ?? use
    // "… tomorrow at 3 and Golam at 4" are on one day
    uses.push({ ...use, values: { ...uses.at(-1)?.values, ...values, [slot]: name } })
  }
  return uses
}

/** "Meet Azad tomorrow at 3 and call Golam on Sunday" */
const MEETS = /^\s*(?:call|phone|ring|meet|visit|follow up)\s/i

const OF_SOMEBODY = ['leads', 'candidates'] as const

const AND = /\s*,\s*(?:(?:and|ar|আর)\s+)?|(?<!\s)\s+(?:and|nd?|&|ar|r|ebong|আর|ও|এবং)\s+/giu
const [MOST_NAMED, LONGEST_NAME] = [5, 3]

/** The longest name that a part has, or, for all but the first, begins with. */
async function nameIn(
  { call, index, request }: Thinking,
  only: (typeof OF_SOMEBODY)[number],
  part: { at: number; end: number },
  isAtBegin: boolean,
) {
  const words = request.words.filter(word => isWithin(word, part))
  const isPart = (word: (typeof words)[number]) =>
    !saysLittle(word) && !asks(word) && !denies(word) && !isAmong(request.days, word)
  const runs = words.flatMap((_, start) =>
    Array.from({ length: LONGEST_NAME }, (_, more) => words.slice(start, start + more + 1)).filter(
      (run, more) =>
        run.length > more &&
        run.every(isPart) &&
        run.some(word => !isKnownWord(index, word)) &&
        !(isAtBegin && start),
    ),
  )
  for (const run of runs.sort((one, other) => other.length - one.length)) {
    const [at, end] = [run[0]?.at ?? 0, run.at(-1)?.end ?? 0]
    const name = request.text.slice(at, end)
    const { groups } = await call.ask('search.all', name, { only, limit: 1 })
    if (groups.length) return { name, at, end }
  }
  return undefined
}
