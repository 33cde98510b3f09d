import type { VexoTask } from '../../../../model/assistant/conversation'
import type { VexoPage } from '../../../../model/assistant/page'
import { recordOnPage } from '../../../../model/assistant/record-on-page'
import { addDays, daysBetween, isDay, shortDay } from '../../../../model/dates'
import { numbersSaid } from '../../../../model/numbers-said'
import { upperFirst } from '../../../../model/words'
import type { ReadCall } from '../../../kernel/call'
import { type Skill, type Slot, Unclear } from '../../../kernel/skill'
import { departmentNames, everyone } from '../../../people'
import { changes } from '../changes'
import { clockOf } from '../days/company-clock'
import { type Clock, type Named, oneDay } from '../days/named-days'
import { daysIn, eitherOfThem, type NamedDays, oneAfterAnother } from '../days/read-days'
import { asLastSaid } from '../messages/text-corrected'
import { groupAsked } from '../names/groups-named'
import { namedAlike, peopleNamed } from '../names/people-named'
import { choiceIn, stemsIn } from './choices'
import { asks, comparable, saysLittle, type Word, wordsOf } from './read-words'
import { isFreeText, isTime } from './spans'
import { writtenSo } from './written-so'

interface Context {
  page: VexoPage
  /** what was attached to the request */
  task?: VexoTask | undefined
}

interface Asked {
  call: ReadCall
  skill: Skill
  name: string
  slot: Slot
  /** all that was said, by name */
  said: Record<string, unknown>
  context: Context
}

/**
 * Finds out whom and what the words for a skill mean, whether people or a model chose them. Asks where more than one is
 * meant, or where something is missing that the skill can't do without.
 */
export function readValues(call: ReadCall, skill: Skill, raw: Record<string, unknown>, context: Context) {
  const values: Record<string, unknown> = {}
  for (const [name, slot] of Object.entries<Slot>(skill.takes)) {
    const asked = { call, skill, name, slot, said: raw, context }
    const given =
      slot.kind === 'record' || !isBlank(raw[name]) ? READERS[slot.kind](asked, raw[name]) : undefined
    if (given !== undefined) values[name] = given
    else if (slot.question) throw new Unclear(name, { question: slot.question, options: optionsOf(slot) })
  }
  return values
}

const isBlank = (raw: unknown) =>
  raw === undefined || raw === null || (typeof raw === 'string' && !raw.trim())

const READERS: Record<Slot['kind'], (asked: Asked, raw: unknown) => unknown> = {
  person: readPerson,
  group: (asked, raw) => groupAsked(asked.call, textOf(raw)) ?? askAgain(asked, raw),
  days: (asked, raw) => {
    const { day: _, ...days } = readDays(asked, raw)
    return { ...days, ...(days.from === days.to && IS_OPEN.test(textOf(raw)) && { isOpen: true }) }
  },
  day: (asked, raw) => {
    const { day, from, to } = readDays(asked, raw)
    // "Sunday and Monday" is no one day, while something may be due "this week"
    return day ?? (from !== to && asked.slot.question ? askAgain(asked, raw) : to)
  },
  month: (asked, raw) => {
    const { from, to } = readDays(asked, raw)
    // "this year" isn't its January
    if (daysBetween(from, to) > 31) throw new Unclear(asked.name, { question: 'Which month?', options: [] })
    return from.slice(0, 7)
  },
  text: ({ call, skill, slot }, raw) =>
    isFreeText(slot) && changes(call, skill) ? asLastSaid(textOf(raw)) : textOf(raw),
  number: (asked, raw) => readNumber(raw) ?? askAgain(asked, raw),
  choice: readChoice,
  record: readRecord,
}

const MOST_OPTIONS = 8
const MYSELF = /^(me|myself|i|my|mine|self|ami|amar|amake|আমি|আমার|আমাকে)$/i

function readPerson({ call, skill, name }: Asked, raw: unknown) {
  const typed = textOf(raw)
  const { me } = call
  const { nameOf } = everyone(call)
  if (MYSELF.test(typed) || typed === me.id) return { id: me.id, name: nameOf(me.id) || me.name }

  const { people, isSure, isOther } = peopleNamed(call, typed)
  const [only, ...others] = people
  if (!only) {
    const each = typed.split(AND, MOST_OPTIONS).map(one => peopleNamed(call, one).people)
    const areKnown = each.length > 1 && each.every(({ length }) => length)
    throw new Unclear(name, {
      question: areKnown
        ? 'This can be for one person alone. Who is it?'
        : `I can't find anybody called “${typed.slice(0, 60)}”. Who is it?`,
      options: offered(call, areKnown ? each.flat() : namedAlike(call, typed)),
    })
  }
  // a name with a slip does to look something up, not to change it
  if (!others.length && (isSure || !(isOther || changes(call, skill))))
    return { id: only.id, name: nameOf(only.id) }

  const more = people.length - MOST_OPTIONS
  throw new Unclear(name, {
    question: others.length
      ? `Which ${upperFirst(typed)} do you mean?${more > 0 ? ` ${more} more have that name: type more of it.` : ''}`
      : `Do you mean ${nameOf(only.id)}?`,
    options: offered(call, people),
  })
}

const AND = /\s*(?:,|&|(?<!\S)(?:and|ar|আর|ও|এবং)(?!\S))\s*/iu

function offered(call: ReadCall, people: ReturnType<typeof peopleNamed>['people']) {
  const departments = departmentNames(call)
  return people.slice(0, MOST_OPTIONS).map(({ id, jobTitle, departmentIds }) => {
    const description = [jobTitle, ...departmentIds.map(department => departments.get(department))]
      .filter(Boolean)
      .join(', ')
    return { label: everyone(call).nameOf(id), ...(description && { description }) }
  })
}

function readDays(asked: Asked, raw: unknown) {
  const { call, skill, slot } = asked
  const { from, to = from, label } = isRecord(raw) ? raw : {}
  if (typeof from === 'string' && typeof to === 'string' && isDay(from) && isDay(to) && from <= to)
    return { from, to, label: typeof label === 'string' ? label : spanLabel(from, to), day: undefined }
  const text = comparable(textOf(raw))
  const clock = clockFor(call, skill, slot, asked.said)
  const isLookedUp = slot.kind === 'days' && !changes(call, skill)
  const inTurn = oneAfterAnother(text, daysIn(text, clock))
  const [named] = isLookedUp ? eitherOfThem(text, inTurn, clock.today) : inTurn
  if (!named || wordsOf(text).some(word => !isOfDays(word, named))) return askAgain(asked, raw)
  const said = isLookedUp ? named : { ...named, ...named.itself }
  const isPlanned = slot.isDue || slot.isAhead || (slot.isWanted && clock.tense === 'lately' && !isLookedUp)
  const days =
    isPlanned && isTodayByName(text, said, clock) ? { ...said, ...oneDay(addDays(said.to, 7)) } : said
  return {
    from: days.from,
    to: days.to,
    label: withYear(days, clock.today),
    day: days.day,
    ...(days.again && { again: days.again }),
  }
}

/** On a Thursday, "remind me on Thursday" is the next one: what is for today is said to be. */
const isTodayByName = (text: string, { from, to, isWeekday }: Named, { today }: Clock) =>
  Boolean(isWeekday) && from === today && to === today && !THIS_ONE.test(text)
const THIS_ONE = writtenSo('(?<!\\p{L})(?:this|today|ei|aj|ajke|এই|আজ|আজকে)(?![\\p{L}\\p{M}])')

/** "From 1 Jan to 31 Jan" of another year than this one says which. */
const withYear = ({ label, from, to }: Named, today: string) =>
  /^from .*\p{L}$/u.test(label) && [from, to].some(day => day.slice(0, 4) !== today.slice(0, 4))
    ? `${label} ${to.slice(0, 4)}`
    : label

/** "Sick leave on the 20th" was that day; whoever needs it off as somebody is sick means the next. */
function isUnplanned(skill: Skill, { orOver }: Slot, said: Record<string, unknown>) {
  const beside = Object.entries(said).flatMap(([name, value]) => (skill.takes[name]?.aside ? [] : [value]))
  return orOver instanceof RegExp && orOver.test(comparable(beside.join(' ')))
}

/** "From 1 February", "robibar theke" */
export const IS_OPEN = /^\s*(?:from|starting|beginning)\s(?!.*\s(?:to|till|until)\s)|\s(?:theke|থেকে)\s*$/iu

/** "Who is off tomorrow?" names a day, and is no answer to "Which days?". */
const isOfDays = (word: Word, { at, end }: NamedDays) =>
  (at <= word.at && word.end <= end) || saysLittle(word) || AROUND_DAYS.has(word.typed)

const AROUND_DAYS = new Set(
  'last week day days month date starting beginning until till before after morning evening only theke থেকে porjonto porzonto পর্যন্ত'.split(
    ' ',
  ),
)

const spanLabel = (from: string, to: string) =>
  from === to ? `on ${shortDay(from, true)}` : `from ${shortDay(from)} to ${shortDay(to)}`

/** As days are read that fill a slot, beside all else that was said. */
export const clockFor = (call: ReadCall, skill: Skill, slot: Slot, said: Record<string, unknown>): Clock => ({
  ...clockOf(call, tenseFor(call, skill, slot, said)),
  yearBegins: slot.yearBegins,
  isWanted: slot.isWanted,
  goesOn: slot.kind === 'days' && !changes(call, skill),
})

/** Where days lie that fill a slot, beside all else that was said, by name. */
export function tenseFor(
  call: ReadCall,
  skill: Skill,
  slot: Slot,
  said: Record<string, unknown> = {},
): Clock['tense'] {
  if (isUnplanned(skill, slot, said)) return 'near'
  if (slot.kind === 'month') return slot.orNext && 'soon'
  return slot.isOver ? 'past' : tenseOf(call, skill)
}

/** Whoever approves November's commission means the last one. Whoever wants Friday off means the next one; whoever forgot to check in on Friday means the last. */
export function tenseOf(call: ReadCall, skill: Skill): Clock['tense'] {
  if (Object.values<Slot>(skill.takes).some(({ orOver }) => orOver)) return 'lately'
  const times = Object.values<Slot>(skill.takes).filter(({ kind }) => isTime(kind))
  // of a month that something is done for, the nearest is meant
  const isOfMonth = times.length > 0 && times.every(({ kind }) => kind === 'month')
  if (!changes(call, skill) || isOfMonth) return undefined
  return wordsOf(comparable(skill.asked.join(' '))).some(({ typed }) => TOLD_OF_BEFORE.has(typed))
    ? 'past'
    : 'coming'
}

const TOLD_OF_BEFORE = new Set(
  'forgot forgotten missed was were did worked bhule ভুলে গেছি'.normalize('NFKC').split(' '),
)

/** "1.5 lakh", "৫০ হাজার", "1 lakh 20 hajar taka", which may be long by itself */
function readNumber(raw: unknown) {
  const text = comparable(textOf(raw))
  const [number] = numbersSaid(text)
  return number && isShort(text.slice(0, number.at) + text.slice(number.end)) ? number.value : undefined
}

const MOST_WORDS = 6

/** Names one thing, and isn't a request of its own. */
function isShort(raw: unknown) {
  const words = wordsOf(comparable(textOf(raw)))
  return words.length <= MOST_WORDS && !words.some(asks)
}

function readChoice(asked: Asked, raw: unknown) {
  const { options = {} } = asked.slot
  return (isShort(raw) ? choiceIn(options, stemsIn(textOf(raw))) : undefined) ?? askAgain(asked, raw)
}

/** What a model names, else what was attached, else what lies open on the page. */
function readRecord({ context: { page, task } }: Asked, raw: unknown) {
  const known = task ?? recordOnPage(page)
  if (!isRecord(raw) || typeof raw.id !== 'string' || typeof raw.source !== 'string') return known
  const isKnown = raw.id === known?.id && raw.source === known.source
  return isKnown ? known : { source: raw.source, id: raw.id, title: textOf(raw.title) || 'this' }
}

function askAgain({ name, slot }: Asked, raw: unknown): never {
  throw new Unclear(name, {
    question: slot.question ?? `What do you mean by “${textOf(raw).slice(0, 60)}”?`,
    options: optionsOf(slot),
  })
}

/** Nobody reads through dozens of them: they say it in their own words. */
const optionsOf = ({ options = {} }: Slot) => {
  const all = Object.entries(options)
  return all.length > MOST_OFFERED
    ? []
    : all.map(([key, [word = key.replaceAll('_', ' ')]]) => ({ label: upperFirst(word) }))
}

const MOST_OFFERED = 12

const isRecord = (raw: unknown): raw is Record<string, unknown> => typeof raw === 'object' && raw !== null

/** Models sometimes put a value into an object of its own. */
function textOf(raw: unknown): string {
  if (!isRecord(raw)) return String(raw ?? '').trim()
  return textOf(
    raw.id ?? raw.name ?? raw.value ?? raw.text ?? Object.values(raw).find(value => !isRecord(value)),
  )
}
