import type { SearchKind } from '../../../model/shell/search'
import type { Skill } from '../../kernel/skill'
import { changes } from './changes'
import { eachOfSuch } from './each-of-such'
import type { Use } from './engine'
import { isKnownWord } from './learned'
import { tellsToDo } from './messages/message-first'
import { withoutEndings } from './names/called-by-name'
import { isHeard, meantByName } from './names/meant-by-name'
import { wayBetween, wayHeld } from './reading/held-together'
import { asFor } from './reading/match-skill'
import { BETWEEN } from './reading/question-alone'
import { asks, comparable, denies, meansOther, saysLittle, wordsOf } from './reading/read-words'
import { TELLS_OF_THEM } from './reading/says-why'
import { slotsOf, takesPlace, toUse } from './reading/slots-of'
import { inSpan, isAmong, isTime, isWithin } from './reading/spans'
import { writtenSo } from './reading/written-so'
import type { Thinking, UsesFor } from './thinking'

/**
 * "Call Nasrin and Azad tomorrow", "call Golam tomorrow and Azad on Sunday", "what do Jamuna and Nakshi owe us?": what takes one record is
 * asked of each of them, and where it changes something, each gets a card. Only a search knows where such names begin and end.
 */
export async function toEachCalled(thinking: Thinking, whole: Use[], usesFor: UsesFor): Promise<Use[]> {
  const { call, turn, request, asIf } = thinking
  const { text } = request
  const both = ofBothCompared(thinking, whole)
  if (both.length) return both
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
  const [slot, { names = [], question }] = slotsOf(skill).find(([, one]) => one.names) ?? ['', {}]
  const isChange = skill !== undefined && changes(call, skill)
  const kind = names.find(one => !isChange || CHANGED_ALONE.has(one))
  const gaps = Array.from(text.matchAll(isChange ? AND : OR), ({ 0: gap, index }) => ({
    at: index,
    end: index + gap.length,
  }))
  if (!use || more.length || !skill) return whole
  if (!kind || !(question || use.values[slot]))
    return isChange
      ? whole
      : eachOfSuch(thinking, skill, use).flatMap(one => alsoOfSuch(thinking, skill, one))
  if (!gaps.length || gaps.length >= MOST_NAMED) return whole

  const named: (Named & { rest: string })[] = []
  for (const [place, at] of [0, ...gaps.map(({ end }) => end)].entries()) {
    const part = { at, end: gaps[place]?.at ?? text.length }
    const last = named.at(-1)
    const isNext = last && ENDING.test(text.slice(last.end, gaps[place - 1]?.at))
    const name =
      (await nameIn(thinking, skill, kind, part, place > 0)) ??
      // "what do Jamuna and Aarong owe us?": they hear that nobody is called Aarong
      (isNext && !isChange && HAS_OWN_NAME.has(kind) ? strangerIn(thinking, part) : undefined)
    if (name) named.push({ ...name, rest: text.slice(name.end, part.end) })
    // "…, no answer" goes on about whoever stands before
    else if (last) last.rest = text.slice(last.end, part.end)
  }
  const [first, last] = [named[0], named.at(-1)]
  if (!first || !last || new Set(named.map(({ id }) => id)).size < 2) return whole
  // "Ask Imran about the care labels and the packing list", "fire doors and exit signs": that is one text, or one name
  const isInText = ([name, { kind, names }]: ReturnType<typeof slotsOf>[number]) =>
    kind === 'text' && !names && String(use.values[name] ?? '').includes(text.slice(last.at, last.end))
  if (slotsOf(skill).some(isInText)) return whole
  if (await searched(thinking, kind, text.slice(first.at, last.end))) return whole
  const uses: Use[] = []
  for (const { name, rest } of named) {
    const said = [rest, last.rest, first.rest].find(one => /[\p{L}\p{N}]/u.test(one)) ?? ''
    const asked = text.slice(0, first.at) + name + said
    const [day, ...days] = request.days
    // "How much more did Jamuna buy than Nakshi in November?" is about November for both
    const isThen = !isChange && day && !days.length && !asIf(asked).request.days.length
    const alone = asIf(isThen ? `${asked} ${text.slice(day.at, day.end)}` : asked)
    const own = (await usesFor(alone)).uses.find(one => one.skill === use.skill)
    // “call Golam at 4” may be taken for something else without its day
    const { values } = own ?? asFor(thinking.call, thinking.index, alone.request, skill) ?? use
    // "… tomorrow at 3 and Golam at 4" are on one day
    uses.push({ ...use, values: { ...uses.at(-1)?.values, ...values, [slot]: name } })
  }
  const besides = new Set(uses.map(({ values }) => JSON.stringify({ ...values, [slot]: '' })))
  // of each in a month of its own, or of one beside the other, there is nothing to add up
  return skill.takes[slot].takesSeveral && besides.size === 1 && !wayBetween(text)
    ? [{ ...use, values: { ...uses[0]?.values, [slot]: named.map(({ name }) => name).join(' and ') } }]
    : uses
}

/** "How much more does Imran earn than Nadia?", "kar beton beshi, imran na nadia": what tells it of one is looked up for both. */
export function ofBothCompared(
  { call, turn, request: { text, people } }: Thinking,
  [use, ...more]: Use[],
): Use[] {
  const [one, other, ...others] = people
  const asked = turn.skills.find(({ name }) => name === use?.skill)
  if (!use || !asked || more.length || !one || !other || others.length || one.text === other.text) return []
  if (changes(call, asked) || !(wayBetween(text) ?? wayHeld(text))) return []
  // "nusrat's people or rubel's?"
  const place = THEIR_PEOPLE.test(text) && slotsOf(asked).find(([, slot]) => takesPlace(slot))?.[0]
  if (place) {
    const rest = Object.entries(use.values).filter(([name]) => asked.takes[name]?.kind !== 'person')
    return [one, other].map(({ text }) =>
      toUse(asked, { ...Object.fromEntries(rest), [place]: `${text}'s team` }),
    )
  }
  const whose = (skill: Skill | undefined) => slotsOf(skill).find(([, { kind }]) => kind === 'person')?.[0]
  const skill = whose(asked) ? asked : turn.skills.find(({ name }) => name === asked.ofOne)
  const slot = whose(skill)
  if (!skill || !slot) return []
  const values = Object.fromEntries(
    Object.entries(use.values).filter(([name]) => skill === asked || isTime(skill.takes[name]?.kind)),
  )
  return [one, other].map(person => toUse(skill, { ...values, [slot]: person.text }))
}

const THEIR_PEOPLE = writtenSo(
  "(?:['’]?s|er|r|র|এর|ের) (?:people|team|line|side|staff|workers|operators|lok(?:jon|era)?|লোক(?:জন|েরা)?|টিম|লাইন)(?![\\p{L}\\p{M}])",
)

/** "How much went on travel in November, and on rent?" */
function alsoOfSuch({ request }: Thinking, skill: Skill, use: Use): Use[] {
  const [slot, { such = [] }] = slotsOf(skill).find(([name, one]) => one.such && use.values[name]) ?? ['', {}]
  const gap = Array.from(request.text.matchAll(AND)).at(-1)
  const words = request.words.filter(word => gap && word.at >= gap.index + gap[0].length && !saysLittle(word))
  const [first, last] = [words[0], words.at(-1)]
  const also = first && last ? request.text.slice(first.at, last.end) : ''
  const isSuch = also && such.some(one => comparable(one.toLowerCase()) === also.toLowerCase())
  return isSuch && !String(use.values[slot]).includes(also)
    ? [use, { ...use, values: { ...use.values, [slot]: also } }]
    : [use]
}

/** "Meet Azad tomorrow at 3 and call Golam on Sunday" */
const MEETS = /^\s*(?:call|phone|ring|meet|visit|follow up)\s/i

/** What is changed by itself, with a card for each */
const CHANGED_ALONE = new Set<SearchKind>(['leads', 'candidates', 'items'])
/** These are called by names, and never by common words alone. */
const HAS_OWN_NAME = new Set<SearchKind>(['leads', 'candidates', 'contacts'])

const JOINS = 'and|nd?|[&+]|ar|r|o|ebong|আর|র|ও|এবং'
const [AND, OR] = [JOINS, `${JOINS}|or|vs\\.?|than|na(?:ki)?|ba|বা|না(?:কি)?`].map(
  words =>
    new RegExp(
      `(?<!\\s)\\s*,\\s*(?:(?:${words})\\s+)?|(?<!\\s)\\s+(?:${words})\\s+(?:(?:to|from|by|with|for) )?`.normalize(
        'NFKC',
      ),
      'giu',
    ),
) as [RegExp, RegExp]
const [MOST_NAMED, LONGEST_NAME] = [5, 3]

interface Named {
  id: string
  /** its own, where nothing else is called so */
  name: string
  at: number
  end: number
}

/** The longest name that a part has, or, for all but the first, begins with. */
async function nameIn(
  thinking: Thinking,
  skill: Skill,
  kind: SearchKind,
  part: { at: number; end: number },
  isAtBegin: boolean,
): Promise<Named | undefined> {
  const { call, index, request } = thinking
  const text = request.text.slice(part.at, part.end)
  // "… and send the packing list" is another wish, and "…, line 7 is busy" only says why
  if (isAtBegin && (tellsToDo(text) || (changes(call, skill) && TELLS_OF_THEM.test(text)))) return undefined
  const words = request.words.filter(word => isWithin(word, part) && !ARTICLE.test(word.typed))
  const isPart = (word: (typeof words)[number]) =>
    ![saysLittle, asks, denies, meansOther].some(is => is(word)) && !isAmong(request.days, word)
  const runs = words.flatMap((_, start) =>
    Array.from({ length: LONGEST_NAME }, (_, more) => words.slice(start, start + more + 1)).filter(
      (run, more) =>
        run.length > more &&
        run.every(isPart) &&
        (!HAS_OWN_NAME.has(kind) || run.some(word => !isKnownWord(index, word))) &&
        !(isAtBegin && start),
    ),
  )
  for (const run of runs.sort((one, other) => other.length - one.length)) {
    const [at, end] = [run[0]?.at ?? 0, run.at(-1)?.end ?? 0]
    const name = request.text.slice(at, end)
    // "…, buyer changed the fabric" is why, and names no second one
    if (isAtBegin && words.find(word => word.at >= end)?.isPast) return undefined
    const found = await searched(thinking, kind, name)
    // "the fabric test" isn't “Book the shell fabric”
    const next = words.find(word => word.at >= end)
    const isAsked = !next || !isPart(next) || index.wordsOf.get(skill)?.has(next.stem)
    const titled = wordsOf(comparable(found?.title ?? ''))
    // “date” is no “Update the handbook”
    const isCalled =
      HAS_OWN_NAME.has(kind) ||
      /\p{N}/u.test(name) ||
      run.some(word => titled.some(own => isHeard(word, own)))
    // “the machine setup” is “Set up 24 machines”
    if (found && isCalled && (isAsked || meantByName([found.title], title => title, next.typed).length))
      return { ...found, at, end }
  }
  return undefined
}

/** What nobody asks for anything with is a name. */
function strangerIn({ index, request }: Thinking, part: { at: number; end: number }): Named | undefined {
  const words = request.words.filter(word => isWithin(word, part))
  const isStrange = (word: (typeof words)[number]) =>
    !inSpan(request, word) && !saysLittle(word) && !asks(word) && !isKnownWord(index, word)
  const end = words.findIndex(word => !isStrange(word))
  const run = end < 0 ? words : words.slice(0, end)
  const [first, last] = [run[0], run.at(-1)]
  if (!first || !last) return undefined
  const name = request.text.slice(first.at, last.end)
  return { id: name, name, at: first.at, end: last.end }
}

const ENDING = /^(?:['’]s| ?(?:er|r|ke|এর|ের|র|কে))?\s*$/iu

const ARTICLE = /^(?:the|our|my)$/

async function searched({ call }: Thinking, only: SearchKind, typed: string) {
  // "নকশীর", where a name may end like that itself
  for (const name of new Set([typed, withoutEndings(typed), typed.replace(/(?<=[\u09be-\u09cc])র$/u, '')])) {
    const [group] = (await call.ask('search.all', name, { only, limit: 1 })).groups
    const [found] = group?.items ?? []
    if (found) return { id: found.id, title: found.title, name: group?.total === 1 ? found.title : name }
  }
  return undefined
}
