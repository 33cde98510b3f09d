import { sumOf } from '../../../../model/numbers'
import type { ReadCall } from '../../../kernel/call'
import type { Skill, Slot } from '../../../kernel/skill'
import { changes } from '../changes'
import { type Likely, likelySkillsFor } from '../learned'
import { isAboutAll, isAboutMe, isForOne, seesOthers } from '../names/whose'
import { doesSay, isTelling, isToldToDo } from '../speaks-for'
import { explain, SPAN } from './explain'
import { type Compared, type Filled, fill, isForAnyDay } from './fill-slots'
import type { Request } from './read-request'
import { asks, isOwn, saysLittle, type Word } from './read-words'
import { daysSaid, type Phrase, type SkillIndex } from './skill-index'
import { toUse, withNamesRead } from './slots-of'
import { inSpan, isAmong } from './spans'

/** A skill that a request may mean. */
export interface Match {
  skill: Skill
  values: Record<string, string>
  /** how well both fit each other, from 0 to 1 */
  score: number
  /** how much of the request it leaves unexplained */
  misses: number
  /** how likely people mean it who say such a thing */
  chance: number
  /** it is what was meant, beyond doubt */
  isSure: boolean
  /** they ask about another time or somebody else than the skill knows */
  isOther: boolean
  /** they ask about everybody, and it tells of one person */
  isOfAll: boolean
  /** it tells of the asker alone, who didn't say that it's about them */
  isTakenAsOwn: boolean
  /** the same, where somebody who answers for others may as well have asked about them */
  isAnybodys: boolean
  /** it holds words that may be anything: what the skill takes as it is typed, or doesn't know */
  isOpen: boolean
}

/** So many phrases that share most with a request are looked at closely. */
const MOST_LOOKED_AT = 60
/** Of a text with more words than that, only what somebody writes down could fit. */
const LONG = 100
const FEW_LOOKED_AT = 10

/** How much of a request a skill has to explain, and how much of the way in which it is asked for must be there. */
const ENOUGH = { ofRequest: 0.7, ofPhrase: 0.5 }
/** "Tanvir phone": whom or what people name tells the rest. */
const ENOUGH_WITH_NAMES = 0.4

/** What a word that people filled in takes from a match, up to so many. */
const FILLED_IN = 0.06
const MANY = 5
const ENOUGH_TO_CHANGE = 0.7
/** What may stay unexplained of a request that changes something, or goes on with the last. */
export const ALMOST_NOTHING = 0.3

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
    .filter(([{ skill }, weight]) => weight > all / 4 || takesSome('text', skill))
    .map(([phrase, weight]) => ({ phrase, share: weight / (phrase.weight + 0.1) }))
    .sort((one, other) => other.share - one.share)
    .slice(0, request.words.length > LONG ? FEW_LOOKED_AT : MOST_LOOKED_AT)

  const best = new Map<Skill, Match>()
  for (const { phrase } of closest) {
    const match = compare({ call, index, request, meant, phrase })
    const earlier = best.get(phrase.skill)
    if (!earlier || byFit(match, earlier) < 0) best.set(phrase.skill, match)
  }
  // "How many hours of overtime did the operators do?" isn't about anybody's own, whatever "how many hours" is said for
  const isOwnOfOne = ({ skill }: Likely) => request.groups.length > 0 && best.get(skill as Skill)?.isOfAll
  const left = likelySkillsFor(index, request).filter(one => !isOwnOfOne(one))
  const rest = sumOf(left, ({ chance }) => chance) || 1
  const likely = left.map(one => ({ ...one, chance: one.chance / rest }))
  const chanceOf = new Map(likely.map(({ skill, chance }) => [skill, chance]))
  const isStrange = (match: Match) => {
    const { skill, score, isOpen, chance, isTakenAsOwn } = match
    const isFarBehind =
      (isOpen || score < ALL_BUT_WHOLE) && ((likely[0]?.chance ?? 0) - chance > FAR_BEHIND || chance < NEVER)
    // whoever sees only their own asks about that, with or without "my", unless they ask for the rules
    // whoever does the salaries may lead nobody, and asks “was that deducted?” of others' pay
    const isOwn =
      isTakenAsOwn && !seesOthers(call) && !likely[0]?.skill?.guides && (chance > NEVER || !likely[0]?.skill)
    const isOfStranger = likely[0]?.skill && asksOfStranger(request, match)
    // "I approved Rubel's leave" asks nobody who approves it
    const isNothing = likely[0] && !likely[0].skill && likely[0].chance > BEYOND_DOUBT && chance < NEVER
    return (
      !changes(call, skill) &&
      !isOwn &&
      !isOfStranger &&
      (isFarBehind || isNothing || (isOpen && chance < HARDLY))
    )
  }
  const isForAll = (one: Match) =>
    ![one.isTakenAsOwn, one.isOther, one.isOpen, changes(call, one.skill)].some(Boolean)
  const others = seesOthers(call) ? [...best.values()].filter(isForAll) : []
  return Array.from(best.values(), found => {
    const one = withReaders(request, found)
    const match = { ...one, chance: chanceOf.get(one.skill) ?? 0 }
    const isAnybodys = match.isTakenAsOwn && others.some(({ score }) => match.score - score < AS_WELL)
    return { ...match, isAnybodys, isSure: match.isSure && !isAnybodys && !isStrange(match) }
  }).sort(byFit)
}

/** "Late yesterday" has more of "Was I late {when}?" than of "How many people were late {when}?", and may mean either. */
const AS_WELL = 0.25

/**
 * "What's in the till?" has the words of "What does a {obligation} need?", as anything may be an obligation: yet people who say
 * that mean another skill.
 */
const [FAR_BEHIND, HARDLY, NEVER, BEYOND_DOUBT] = [0.6, 0.1, 0.01, 0.95]

/** "Hasina apa koto ghonta kaj korse" is about somebody, though nobody here is called so: they are asked who it is. */
export const asksOfStranger = (request: Request, { skill, values }: Match) =>
  Object.entries<Slot>(skill.takes).some(([name, { kind }]) => {
    const named = kind === 'person' && values[name]
    return named && named !== 'me' && !request.people.some(({ text }) => text === named)
  })
/** "Overdue invoices" are asked for with just that, though "Overdue" alone is about work. */
const ALL_BUT_WHOLE = 0.85

/** Of two that fit alike, the one that people mean more often, and before that the one about whoever asks. */
const [AS_A_WHOLE, AS_OWN] = [0.04, 0.05]
const fitOf = ({ score, chance, isTakenAsOwn }: Match) =>
  score + AS_A_WHOLE * chance + (isTakenAsOwn ? AS_OWN : 0)

/** "Who was her manager last year?": a skill that knows only how things are now would answer with that. */
const isOfOtherDays = ({ days, skill }: Phrase, request: Request, { taken }: Filled) =>
  !isForAnyDay(skill) &&
  request.days.some(day => !day.isToday && !isAmong(taken, day) && !days.includes(daysSaid(day.text)))

/** "When did Moriom come?" isn't "When did I come?", also where nobody knows a Moriom. */
function isOfAnother({ request, meant, phrase, index }: Compared, { taken, values }: Filled) {
  const { words, people } = request
  if (!isForOne(phrase, values, index)) return false
  if (isAboutAll(index, request, phrase, taken)) return true
  if (words.some(isOwn)) return false
  const [first] = words
  const isStranger =
    first &&
    !meant.get(first)?.length &&
    !saysLittle(first) &&
    !asks(first) &&
    !inSpan(request, first) &&
    !isAmong(taken, first)
  return isStranger || people.some(person => !isAmong(taken, person))
}

/** "How much leave do Karim and Lipi have?" isn't answered with Karim's alone, nor "Is Karim in the office?" by its hours. */
const leavesSomebodyOut = ({ people }: Request, { taken }: Filled) =>
  people.some(person => !isAmong(taken, person))

const takesSome = (wanted: Slot['kind'], { takes }: Skill) =>
  Object.values<Slot>(takes).some(({ kind }) => kind === wanted)

const byFit = (one: Match, other: Match) =>
  Number(other.isSure) - Number(one.isSure) || fitOf(other) - fitOf(one)

/** "IT team ke bolo …" has all words of what is told to everybody: whom else it is for, the skill's own form reads. */
function withReaders<Read extends Pick<Match, 'skill' | 'values'>>(request: Request, match: Read): Read {
  const { text } = request
  const { skill, values } = match
  const all = skill.readsAll?.(text)
  if (all) {
    const read = Object.entries({ ...values, ...withNamesRead(request, skill, all) }).filter(
      ([, value]) => value !== undefined,
    )
    return { ...match, values: toUse(skill, Object.fromEntries(read)).values }
  }
  const said = skill.takes.whom && !values.whom ? skill.hears?.(text) : undefined
  return said?.whom ? { ...match, values: { ...values, ...said } } : match
}

/** What a request says for a skill that is known already. */
export function asFor(call: ReadCall, index: SkillIndex, request: Request, skill: Skill) {
  const meant = meanings(index, request)
  const [best] = (index.phrasesOf.get(skill) ?? [])
    .map(phrase => compare({ call, index, request, meant, phrase }))
    // of ways that explain as much, the one that takes what is new
    .sort((one, other) => one.misses - other.misses || saidIn(other) - saidIn(one))
  return best && withReaders(request, best)
}

const saidIn = ({ values }: Match) => Object.keys(values).length

function meanings(index: SkillIndex, { words }: Request) {
  const meant = new Map(words.map(word => [word.typed, word]))
  const known = new Map(Array.from(meant, ([typed, word]) => [typed, index.meant(word)]))
  return new Map(words.map(word => [word, known.get(word.typed) ?? []]))
}

function compare(compared: Compared): Match {
  const { call, index, request, phrase } = compared
  const { skill } = phrase
  const filled = fill(compared)
  const { fits, misses, little } = explain(compared, filled)
  const rest = request.words.filter(word => !isAmong(filled.taken, word))
  const there = phrase.words.filter(one => rest.some(word => doesSay(compared, word, one)))
  const ofRequest = fits / (fits + misses + little || 1)
  const ofPhrase = sumOf(there, word => index.weightOf(word)) / (phrase.weight || 1)
  const isOther =
    isOfOtherDays(phrase, request, filled) ||
    isOfAnother(compared, filled) ||
    leavesSomebodyOut(request, filled) ||
    // "fix my attendance" is nobody else's
    (phrase.isOfOther && changes(call, skill) && !request.people.length && request.words.some(isMy))
  const isMeant =
    !isOther &&
    ofRequest >= ENOUGH.ofRequest &&
    ofPhrase >= (filled.taken.length ? ENOUGH_WITH_NAMES : ENOUGH.ofPhrase) &&
    !isSwapped(phrase, there, misses) &&
    isTelling(compared, filled, there, ofPhrase)
  return {
    skill,
    values: filled.values,
    misses,
    chance: 0,
    isOther,
    isOfAll:
      (takesSome('person', skill) || index.isForAsker(skill)) &&
      isForOne(phrase, filled.values, index) &&
      isAboutAll(index, request, phrase, filled.taken),
    isAnybodys: false,
    isTakenAsOwn: takesSome('person', skill) && isForOne(phrase, filled.values, index) && !isAboutMe(request),
    isOpen: misses > 0 || filled.taken.some(span => !inSpan(request, span)),
    score:
      (2 * ofRequest * ofPhrase) / (ofRequest + ofPhrase || 1) +
      forRecord(skill, request) -
      (!changes(call, skill) && lacks(skill, filled) ? ASKS_BACK : 0) -
      // what names more of the request in its own words fits better than what lets people fill it in
      FILLED_IN * Math.min(MANY, request.words.filter(word => isAmong(filled.taken, word)).length),
    isSure:
      isMeant &&
      (!changes(call, skill) ||
        (misses < ALMOST_NOTHING && ofPhrase >= ENOUGH_TO_CHANGE && isToldToDo(compared, filled))),
  }
}

/** "What did we earn?" is answered by the books, rather than asking whose salary is meant. */
const ASKS_BACK = 0.15

const isMy = ({ typed }: Word) => /^(?:my|amar|আমার)$/.test(typed)

const lacks = ({ takes }: Skill, { values }: Filled) =>
  Object.entries<Slot>(takes).some(
    ([name, { kind, question }]) => question && kind !== 'record' && !values[name],
  )

/** "Which notices are unread?" isn't "Which documents are unread?" */
const isSwapped = ({ words }: Phrase, there: Word[], misses: number) =>
  misses >= 2 * SPAN && words.some(word => !there.includes(word) && !saysLittle(word) && !asks(word))

/** "Help me with this" is for the part of the product that the record belongs to. */
function forRecord({ takes, module }: Skill, { record }: Request) {
  if (!Object.values<Slot>(takes).some(({ kind }) => kind === 'record')) return 0
  if (module === record?.source) return 0.05
  return module === 'core' ? 0 : -0.1
}
