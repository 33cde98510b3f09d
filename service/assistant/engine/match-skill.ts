import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import type { Skill, Slot } from '../../kernel/skill'
import { isWithin, type Request, type Span } from './read-request'
import { changes, choiceIn } from './read-values'
import { asks, denies, meansOther, saysLittle, type Word, wordsOf } from './read-words'
import type { Phrase, SkillIndex } from './skill-index'

/** A skill that a request may mean. */
export interface Match {
  skill: Skill
  values: Record<string, string>
  /** how well both fit each other, from 0 to 1 */
  score: number
  /** how much of the request it leaves unexplained */
  misses: number
  /** it is what was meant, beyond doubt */
  isSure: boolean
}

/** So many phrases that share most with a request are looked at closely. */
const MOST_LOOKED_AT = 40
/** Of a text with more words than that, only what somebody writes down could fit. */
const LONG = 100
const FEW_LOOKED_AT = 10

/** How much of a request a skill has to explain, and how much of the way in which it is asked for must be there. */
const ENOUGH = { ofRequest: 0.7, ofPhrase: 0.4 }
const ALMOST_ALL = 0.75
const ENOUGH_TO_CHANGE = 0.7

/** The skills that a request may mean, the best first. */
export function matches(call: ReadCall, index: SkillIndex, request: Request): Match[] {
  const meant = meanings(index, request)
  const shared = new Map<Phrase, number>()
  for (const stem of new Set([...meant.values()].flat()))
    for (const phrase of index.with(stem)) {
      const word = phrase.words.find(one => one.stem === stem) as Word
      shared.set(phrase, (shared.get(phrase) ?? 0) + index.weightOf(word))
    }
  const open = request.words.filter(word => !inSpan(request, word))
  const told = new Map(open.map(word => [word.typed, index.weightOf(word, meant.get(word)?.[0])]))
  const all = sumOf([...told.values()])
  const closest = [...shared]
    // of a long text most would stay unexplained
    .filter(([{ skill }, weight]) => weight > all / 4 || takesText(skill))
    .map(([phrase, weight]) => ({ phrase, share: weight / (phrase.weight + 0.1) }))
    .sort((one, other) => other.share - one.share)
    .slice(0, request.words.length > LONG ? FEW_LOOKED_AT : MOST_LOOKED_AT)

  const best = new Map<Skill, Match>()
  for (const { phrase } of closest) {
    const match = compare({ call, index, request, meant, phrase })
    const earlier = best.get(phrase.skill)
    if (!earlier || byFit(match, earlier) < 0) best.set(phrase.skill, match)
  }
  return [...best.values()].sort(byFit)
}

const takesText = ({ takes }: Skill) => Object.values<Slot>(takes).some(({ kind }) => kind === 'text')

const byFit = (one: Match, other: Match) =>
  Number(other.isSure) - Number(one.isSure) || other.score - one.score

/** What a request says for a skill that is known already. */
export const asFor = (call: ReadCall, index: SkillIndex, request: Request, skill: Skill) =>
  (index.phrasesOf.get(skill) ?? [])
    .map(phrase => compare({ call, index, request, meant: meanings(index, request), phrase }))
    .sort((one, other) => one.misses - other.misses)[0]

function meanings(index: SkillIndex, { words }: Request) {
  const meant = new Map(words.map(word => [word.typed, word]))
  const known = new Map(Array.from(meant, ([typed, word]) => [typed, index.meant(word)]))
  return new Map(words.map(word => [word, known.get(word.typed) ?? []]))
}

interface Compared {
  call: ReadCall
  index: SkillIndex
  request: Request
  /** what each word of the request may be among those of the phrases */
  meant: ReadonlyMap<Word, readonly string[]>
  phrase: Phrase
}

function compare(compared: Compared): Match {
  const { call, index, request, phrase } = compared
  const { skill } = phrase
  const { values, taken, explained } = fill(compared)
  const isExplained = (part: { at: number; end: number }) => explained.some(span => isWithin(part, span))

  const open = request.words.filter(word => !isExplained(word))
  const known = index.wordsOf.get(skill) ?? new Set<string>()
  const isOwn = phrase.words.some(({ typed }) => OWN.has(typed))
  let [fits, misses] = [0.3 * explained.length, 0]
  for (const word of open.filter(one => !inSpan(request, one))) {
    const weight = index.weightOf(word, compared.meant.get(word)?.[0])
    if (wordIn(compared, word)) fits += weight
    else if (tellsMuch(word)) misses += 1
    else if (asks(word)) misses += 0.15
    else if (compared.meant.get(word)?.some(stem => known.has(stem))) fits += weight / 2
    else if (OWN.has(word.typed)) misses += isOwn ? 0 : 0.4
    else misses += weight
  }
  for (const { at, end, text } of [...request.people, ...request.days, ...request.numbers])
    if (!isExplained({ at, end })) {
      if (phrase.days.includes(text.toLowerCase())) fits += 0.3
      else misses += 0.6
    }

  const ofRequest = fits / (fits + misses || 1)
  const rest = request.words.filter(word => !taken.some(span => isWithin(word, span)))
  const there = phrase.words.filter(one => rest.some(word => means(compared, word, one)))
  const ofPhrase = there.reduce((sum, word) => sum + index.weightOf(word), 0) / (phrase.weight || 1)
  const isWhole = Object.entries<Slot>(skill.takes).every(
    ([name, slot]) =>
      slot.kind !== 'choice' || !slot.question || !phrase.parts.includes(name) || values[name],
  )
  const missing = phrase.words.filter(word => !there.includes(word) && !saysLittle(word) && !asks(word))
  // "Which notices are unread?" isn't "Which documents are unread?"
  const isOther = missing.length > 0 && misses >= 0.6
  return {
    skill,
    values,
    misses,
    score:
      (2 * ofRequest * ofPhrase) / (ofRequest + ofPhrase || 1) +
      forRecord(skill, request) -
      0.02 * explained.length * Number(misses > 0),
    isSure:
      isWhole &&
      !isOther &&
      isTelling(compared, there, known, values) &&
      ofRequest >= ENOUGH.ofRequest &&
      ofPhrase >= ENOUGH.ofPhrase &&
      (!changes(call, skill) || (misses < 0.3 && ofPhrase >= ENOUGH_TO_CHANGE && isTold(compared, open))),
  }
}

/** "Help me with this" is for the part of the product that the record belongs to. */
function forRecord({ takes, module }: Skill, { record }: Request) {
  if (!Object.values<Slot>(takes).some(({ kind }) => kind === 'record')) return 0
  if (module === record?.source) return 0.05
  return module === 'core' ? 0 : -0.1
}

/**
 * Whether more than "I need a …" or a single word speaks for a phrase: where people fill in anything, what they fill in has
 * to be a thing of this skill, or the rest has to be there.
 */
function isTelling(
  { call, index, phrase, request }: Compared,
  there: Word[],
  known: ReadonlySet<string>,
  values: Match['values'],
) {
  const typed = Object.entries<Slot>(phrase.skill.takes).flatMap(([name, { kind }]) =>
    kind === 'text' && values[name] ? wordsOf(values[name]) : [],
  )
  const isStranger = (name: string) =>
    phrase.skill.takes[name]?.kind === 'person' && !request.people.some(({ text }) => text === values[name])
  const tells = there.some(word => !saysLittle(word) && !asks(word))
  const isTime = (name: string) => /^(days?|month)$/.test(phrase.skill.takes[name]?.kind)
  const isWhole =
    sumOf(there, word => index.weightOf(word)) >= ALMOST_ALL * phrase.weight &&
    phrase.parts.every(
      part => typeof part !== 'string' || isTime(part) || (values[part] && !isStranger(part)),
    )
  if (!typed.length || (isWhole && !changes(call, phrase.skill))) return isWhole || tells
  const isKnown = typed.some(word => !saysLittle(word) && known.has(word.stem))
  const isAsked = !phrase.words.some(asks) || request.words.some(asks)
  return isAsked && (isKnown || there.some(word => !saysLittle(word)))
}

const means = ({ meant }: Compared, word: Word, other: Word) => Boolean(meant.get(word)?.includes(other.stem))
const wordIn = ({ meant, phrase }: Compared, word: Word) =>
  Boolean(meant.get(word)?.some(stem => phrase.stems.has(stem)))

const inSpan = ({ people, days, numbers }: Request, word: Word) =>
  [people, days, numbers].some(spans => spans.some(span => isWithin(word, span)))

/** Who isn't on leave, or why somebody is, is another question than who is. */
const tellsMuch = (word: Word) => denies(word) || LIMITS.has(word.typed) || meansOther(word)

/** What somebody asks for themselves isn't what all do. */
const OWN = new Set(['i', 'my', 'mine', 'ami', 'amar', 'আমি', 'আমার'])

const LIMITS = new Set(
  'if unless except only but or until without instead why keno কেন'.normalize('NFKC').split(' '),
)

/**
 * Whether somebody tells the assistant to do it: neither asks about it, nor says that it was done, nor speaks of what
 * others do.
 */
function isTold(compared: Compared, open: Word[]) {
  const { request, phrase } = compared
  // "Remind everybody who hasn't answered" asks nothing
  if (request.isQuestion || open.some(word => asks(word) && !wordIn(compared, word))) return false
  const isBangla = phrase.words.some(({ typed }) => /^[\u0980-\u09ff]/.test(typed))
  const verb = isBangla ? phrase.words.at(-1) : phrase.words.find(({ typed }) => !BEFORE_VERBS.has(typed))
  const place = verb ? open.findIndex(word => means(compared, word, verb)) : -1
  const said = open[place]
  if (!verb || !said || said.isPast !== verb.isPast) return false
  return isBangla || open.slice(0, place).every(word => saysLittle(word) || inSpan(request, word))
}

const BEFORE_VERBS = new Set(['i', 'please', 'can', 'you', 'we'])

/** What a request says for a skill, and which parts of it that explains. */
function fill(compared: Compared) {
  const { request, phrase } = compared
  const takes = Object.entries<Slot>(phrase.skill.takes)
  const values: Record<string, string> = {}
  /** what people fill in, and isn't a word of the phrase */
  const taken: Span[] = []
  const named: Span[] = []
  const take = (name: string, span: Span | undefined) => {
    if (!span) return
    values[name] = span.text
    taken.push(span)
  }
  const free = (spans: Span[]) => spans.find(span => !taken.some(other => isWithin(span, other)))

  for (const [name, { kind }] of takes)
    if (kind === 'text') take(name, free(request.quotes) ?? freeText(compared, name))
  for (const [name, { kind, options = {}, question }] of takes) {
    if (kind === 'person') {
      const somebody = free(request.people) ?? unknownName(compared, name, taken)
      take(name, somebody)
      if (!somebody && question && request.words.some(({ typed }) => ME.has(typed))) values[name] = 'me'
    } else if (kind === 'days' || kind === 'day' || kind === 'month') take(name, free(request.days))
    else if (kind === 'number') take(name, free(request.numbers))
    else if (kind === 'choice') {
      const key = choiceIn(options, request.stems)
      if (!key) continue
      values[name] = key
      const said = new Set([key, ...(options[key] ?? [])].flatMap(text => text.toLowerCase().split(/[\s_]+/)))
      named.push(...request.words.filter(({ typed }) => said.has(typed)).map(spanOfWord))
    } else if (kind === 'record') {
      const { what = '' } = request.record ?? {}
      named.push(...request.words.filter(({ typed }) => what.split(' ').includes(typed)).map(spanOfWord))
    }
  }
  return { values, taken, explained: [...taken, ...named] }
}

const ME = new Set(['me', 'myself', 'my', 'amake', 'amar', 'আমাকে', 'আমার'])

const spanOfWord = ({ typed, at, end }: Word): Span => ({ text: typed, at, end })

/** What stands in the request where a phrase has the slot, in people's own words. */
function freeText(compared: Compared, name: string): Span | undefined {
  const { index, phrase } = compared
  const own = between(compared, phrase, name)
  if (own) return own
  for (const other of index.phrasesOf.get(phrase.skill) ?? []) {
    const { before, after } = around(other, name)
    if (other !== phrase && [before, after].some(word => word && !saysLittle(word))) {
      const found = between(compared, other, name, true)
      if (found) return found
    }
  }
  return undefined
}

/** "How much leave does Xyz have left?": nobody they know, so they are asked who it is. */
function unknownName(compared: Compared, name: string, taken: Span[]): Span | undefined {
  const { index, phrase, request, meant } = compared
  const isUnknown = (word: Word) =>
    !meant.get(word)?.length &&
    !saysLittle(word) &&
    !asks(word) &&
    !meansOther(word) &&
    !inSpan(request, word) &&
    !taken.some(span => isWithin(word, span))
  for (const other of [phrase, ...(index.phrasesOf.get(phrase.skill) ?? [])]) {
    const found = between(compared, other, name)
    const words = found ? request.words.filter(word => isWithin(word, found)) : []
    if (found && words.length < 4 && words.every(isUnknown)) return found
  }
  const { words, text } = request
  const first = words.findIndex(
    (word, place) =>
      isUnknown(word) &&
      (BEFORE_NAMES.test(words[place - 1]?.typed ?? '') || /^'s\b/.test(text.slice(word.end))),
  )
  const after = words.findIndex((word, place) => place > first && !isUnknown(word))
  const last = words.at(after < 0 ? -1 : after - 1)
  const start = words[first]
  return start && last ? { text: text.slice(start.at, last.end), at: start.at, end: last.end } : undefined
}

const BEFORE_NAMES = /^(does|do|did|is|was|has|for|of|to)$/

function around({ parts }: Phrase, name: string) {
  const place = parts.indexOf(name)
  const isWord = (part: Word | string) => typeof part !== 'string'
  return place < 0
    ? {}
    : { before: parts.slice(0, place).findLast(isWord), after: parts.slice(place + 1).find(isWord) }
}

/** `strictly` goes by words that tell something: "for" and "to" stand everywhere. */
function between(compared: Compared, phrase: Phrase, name: string, strictly = false): Span | undefined {
  const { request } = compared
  const { words, text } = request
  const { before, after } = around(phrase, name)
  if (!before && !after) return undefined
  const placeOf = (wanted: Word, from = 0) =>
    words.findIndex((word, place) => place >= from && means(compared, word, wanted))

  const start = before && !(strictly && saysLittle(before)) ? placeOf(before) + 1 : 0
  const end = after ? placeOf(after, start) : words.length
  if (end < 0 || (!start && !after)) return undefined
  let found = words.slice(start, end)
  // without what stands before it, only the words right before what follows
  if (!start) {
    const last = found.findLastIndex(
      word => saysLittle(word) || asks(word) || inSpan(request, word) || wordIn(compared, word),
    )
    found = found.slice(last + 1)
  }
  const isDay = (word: Word) => request.days.some(day => isWithin(word, day))
  const takesDays = Object.values<Slot>(phrase.skill.takes).some(({ kind }) =>
    /^(day|days|month)$/.test(kind),
  )
  while (takesDays && found[0] && isDay(found[0])) found.shift()
  while (takesDays && found.at(-1) && isDay(found.at(-1) as Word)) found.pop()
  const place = phrase.parts.indexOf(name)
  const isPerson = (part: Word | string | undefined) =>
    typeof part === 'string' && (phrase.skill.takes[part] as Slot | undefined)?.kind === 'person'
  const isName = (word?: Word) => word && request.people.some(person => isWithin(word, person))
  while (isPerson(phrase.parts[place - 1]) && isName(found[0])) found.shift()
  while (isPerson(phrase.parts[place + 1]) && isName(found.at(-1))) found.pop()
  if (/^(to|that)$/.test(found[0]?.typed ?? '')) found.shift()
  if (found.length < 4 && /^(a|an|the)$/.test(found[0]?.typed ?? '')) found.shift()
  const [first, last] = [found[0], found.at(-1)]
  if (!first || !last) return undefined
  return { text: text.slice(first.at, last.end), at: first.at, end: last.end }
}
