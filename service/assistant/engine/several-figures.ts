import { dayRangeText, monthEnd, monthStart, monthYear, shortDate } from '../../../model/dates'
import { durationText } from '../../../model/durations'
import { formatMoney } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { poisha } from '../../../model/poisha'
import { plural, upperFirst } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { type Figure, HOURS, PERCENT, TAKA } from '../../kernel/figure'
import { WITHOUT } from '../../kernel/left-out'
import type { Skill, Slot } from '../../kernel/skill'
import { everyone } from '../../people'
import { WITH } from './after-answer/counted-again'
import { GOES_ON } from './after-answer/follow-up'
import { usesIn } from './after-answer/how-it-stands'
import { pointsTold } from './after-answer/points-told'
import { unlinked } from './after-answer/told-again'
import { changes } from './changes'
import { clockOf } from './days/company-clock'
import { timeOf } from './days/time-before'
import type { Said, Turn, Use } from './engine'
import { type FigureAsked, figureTold } from './figure-told'
import { groupNamed } from './names/groups-named'
import { peopleNamed } from './names/people-named'
import {
  HOW_MUCH,
  tellingIn,
  type WayHeld,
  wayBetween,
  wayBetweenTimes,
  wayHeld,
} from './reading/held-together'
import { comparable, type Word } from './reading/read-words'
import { isTime } from './reading/spans'
import { writtenSo } from './reading/written-so'

/**
 * "How much did Tasnim and Fahim sell together?", "who sold more?" right after both: what several answers of a kind come to, or which is
 * more. Where that isn't sure it is said, as nobody should take one of them for the answer.
 */
export function figuresHeld(call: ReadCall, { messages, skills }: Turn): string | undefined {
  const place = messages.findLastIndex(({ who }) => who === 'person')
  const asked = messages[place]?.text ?? ''
  const since = messages.slice(place)
  const uses = usesIn(since)
  const skill = skills.find(({ name }) => name === uses[0]?.skill)
  const slot = slotApart(uses)
  const taken = slot ? skill?.takes[slot] : undefined
  const isOfNamed = taken?.names !== undefined || taken?.kind === 'person'
  const ofTimes = taken && isTime(taken.kind) ? wayBetweenTimes(asked) : undefined
  const way =
    ofTimes ??
    wayHeld(asked) ??
    (isOfNamed ? wayBetween(asked) : undefined) ??
    // "together", "without salaries", "and with salaries"
    (uses.length > 1 && changesWhatCounts(asked) ? wayBefore(messages.slice(0, place)) : undefined)
  if (!way || !slot || !skill || changes(call, skill)) return undefined
  const answers = uses.map(
    ({ id }) => since.find(one => one.who === 'skill' && one.use === id) ?? { text: '' },
  )
  const told = answers.map(({ text }) => text)
  const about = withoutThose(whatIsAsked(messages), skill.takes[slot]?.kind === 'text' ? uses : [], slot)
  const figures = answers.flatMap(answer => (about && figureTold(answer, about)) || [])
  const [first, ...others] = figures
  const isOfKind =
    figures.length === uses.length &&
    told.every((text, at) => isMainFigure(skill.takes[slot], uses[at]?.values[slot], text, figures[at])) &&
    others.every(({ unit, of }) => unit === first?.unit && of === first.of)
  const which = first?.of ? ` (${first.of})` : ''
  // both stand there with their times, and of a month that is only half kept nothing is more or less
  if (way === ofTimes && !(isOfKind && told.every(text => !IN_PART.test(text)))) return undefined
  if (
    first &&
    isOfKind &&
    way.isSum &&
    !ADDS_TO_NOTHING.has(first.of) &&
    addsUp(call, { skills, skill, slot, uses, told }, first)
  )
    return `Together: ${told.some(text => /\babout \*\*/.test(text)) ? 'about ' : ''}**${textOf({ ...first, size: sumOf(figures, ({ size }) => size) })}**${which}`
  if (first && isOfKind && !way.isSum && !(NOW.test(asked) && areOver(call, skills, uses))) {
    const named = figures.map((figure, at) => ({
      ...figure,
      name: nameOf(call, skills, slot, uses[at] as Use),
    }))
    return heldApart(way, named)?.concat(which)
  }
  // beside other words, “total” may ask for something else
  return way.isOnlyAlone && tellingIn(asked).length ? undefined : way.isSum ? CANT_ADD : CANT_COMPARE
}

const changesWhatCounts = (text: string) => WITHOUT.test(text) || WITH.test(comparable(text).trim())
const wayBefore = (messages: Said[]) =>
  wayHeld(messages.findLast(({ who, text }) => who === 'person' && !changesWhatCounts(text))?.text ?? '')

/** "How much money did we have on 31 December?", "and on 30 November?", "how much less is it now?": neither is now. */
const areOver = (call: ReadCall, skills: Skill[], uses: Use[]) =>
  uses.every(use => (timeOf(call, skills, use)?.to ?? clockOf(call).today) < clockOf(call).today)
const NOW = writtenSo('(?<![\\p{L}\\p{M}])(?:now|today|ekhon|এখন)(?![\\p{L}\\p{M}])')

/** "Sales in December?", "and profit?": the profit is told with the sales, and is the figure that was asked for. */
function isMainFigure(taken: Slot | undefined, value: unknown, text: string, figure?: Figure) {
  if (taken?.kind !== 'choice' && !taken?.form) return true
  const [, main = ''] = /\*\*([^*]+)\*\*/.exec(text) ?? []
  return value !== undefined && figure !== undefined && main.startsWith(textOf(figure))
}

/** "How much did we spend on rent?", "and on delivery?": what they spent */
const withoutThose = (asked: string | undefined, uses: Use[], slot: string) =>
  uses.reduce((rest, { values }) => rest?.replace(String(values[slot]), ''), asked)

const IN_PART = /\b(?:kept since|begin on|so far|no day before|may still be|there is no pay slip)\b/i

const ADDS_TO_NOTHING = new Set<string | undefined>(['on average', 'conversion rate'])
const CANT_ADD = 'I can’t add these up, so here is each by itself:'
const CANT_COMPARE = 'I can’t tell which of these is more, so here is each by itself:'

/** The only thing in which they differ that was asked one after the other. */
export function slotApart(uses: Use[]): string | undefined {
  const names = new Set(uses.flatMap(({ values }) => Object.keys(values)))
  // "my hours yesterday" and "how many hours?" are of the same person
  const valuesOf = (name: string) =>
    new Set(uses.map(({ values }) => String(values[name] ?? 'me').toLowerCase()))
  const [slot, ...others] = [...names].filter(name => valuesOf(name).size > 1)
  const isOfOne = new Set(uses.map(({ skill }) => skill)).size === 1
  return slot && isOfOne && !others.length && valuesOf(slot).size === uses.length ? slot : undefined
}

/** "How many calls did Tasnim make?", "and Fahim?", "who made more?": calls */
export function whatIsAsked(messages: Said[]) {
  const [asked = '', before = ''] = messages
    .flatMap(({ who, text }) => {
      const said = comparable(text).replace(WITHOUT, ' ')
      return who === 'person' && !GOES_ON.test(text) && tellingIn(said).length ? said : []
    })
    .toReversed()
  if (!before) return asked
  // "who was late more?" after their leads asks for another figure
  const known = tellingIn(before).map(({ stem }) => stem)
  const isKnown = ({ typed, stem }: Word) =>
    GETS.test(typed) || known.some(one => one.startsWith(stem) || stem.startsWith(one))
  const telling = tellingIn(asked)
  if (HOW_MUCH.test(asked)) return telling.every(({ typed }) => GETS.test(typed)) ? before : asked
  return telling.every(isKnown) ? before : undefined
}

/** "How much does Sumi earn?", "and Hasina?", "ke beshi pay?": whatever that was */
const GETS = writtenSo('^(?:gets?|got|has|have|pay|pae|paye|pache|pacche|পায়|পাচ্ছে|পেয়েছে)$')

export const textOf = ({ size, unit }: Figure) =>
  unit === PERCENT
    ? `${size}%`
    : unit === TAKA
      ? formatMoney(poisha(size), { decimals: size % 100 ? 2 : 0 })
      : unit === HOURS
        ? durationText(size)
        : plural(size, unit, unit === 'person' ? 'people' : undefined)

interface Told {
  skills: Skill[]
  skill: Skill
  slot: string
  uses: Use[]
  told: string[]
}

/** What was there at the end of two months doesn't add up, and nothing counts twice. */
function addsUp(call: ReadCall, { skills, skill, slot, uses, told }: Told, { of = '' }: FigureAsked) {
  const taken = skill.takes[slot]
  if (!taken || taken.kind === 'choice') return false
  // the costs without rent are among all costs
  if (taken.form) return false
  if (taken.kind === 'text') {
    const lines = told.flatMap(text => [...new Set(pointsTold(text).map(unlinked))])
    return new Set(lines).size === lines.length
  }
  if (taken.kind === 'group') {
    const people = uses.flatMap(({ values }) => groupNamed(call, String(values[slot]))?.people() ?? [])
    return new Set(people).size === people.length
  }
  if (!isTime(taken.kind)) return true
  const times = uses
    .flatMap(use => timeOf(call, skills, use) ?? [])
    .toSorted((one, other) => (one.from < other.from ? -1 : 1))
  const isApart = times.every(({ from }, at) => !at || from > (times[at - 1]?.to ?? ''))
  const isOverTime = (taken.yearBegins || taken.orNext) !== undefined || /^paid /.test(of)
  return isOverTime && times.length === uses.length && isApart
}

function heldApart({ isLess }: WayHeld, figures: (Figure & { name: string })[]) {
  const [first, second, ...others] = figures.toSorted((one, other) =>
    isLess ? one.size - other.size : other.size - one.size,
  )
  if (!first || !second) return undefined
  const more = {
    size: Math.abs(first.size - second.size),
    // 50% more than 50% is 75%
    unit: first.unit === PERCENT ? 'point' : first.unit,
  }
  const isNamed = first.name && second.name
  if (!more.size)
    return `${isNamed ? `${first.name} and ${second.name}: the` : 'Both are the'} same, **${textOf(first)}**`
  // "How much money do we have?", "and on 31 December?"
  if (!isNamed) return others.length ? undefined : `The difference is **${textOf(more)}**`
  const way = isLess ? 'less' : 'more'
  return others.length
    ? `${first.name}: **${textOf(first)}**, the ${isLess ? 'least' : 'most'} of those`
    : `${first.name}: **${textOf(more)}** ${way} than ${second.name}`
}

export function nameOf(call: ReadCall, skills: Skill[], slot: string, use: Use) {
  const kind = skills.find(({ name }) => name === use.skill)?.takes[slot]?.kind
  const typed = String(use.values[slot] ?? (kind === 'person' ? 'me' : ''))
  if (kind === 'person') {
    const [person] = peopleNamed(call, typed).people
    return typed === 'me' ? 'You' : person ? everyone(call).nameOf(person.id) : upperFirst(typed)
  }
  const time = kind && isTime(kind) ? timeOf(call, skills, use) : undefined
  // "and on delivery?", and a choice such as `came_in`
  if (!time) return upperFirst(typed.replace(/^(?:on|for|in) /i, '').replaceAll('_', ' '))
  const { from, to } = time
  return from === monthStart(from) && to === monthEnd(from)
    ? monthYear(from)
    : from === to
      ? shortDate(from)
      : dayRangeText(from, to)
}
