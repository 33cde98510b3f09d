import { JUST_MADE, JUST_SAID, type Skill, type Slot } from '../../../kernel/skill'
import { hourInPlaceOf, isOnlyHour, TIME_OF_DAY } from '../../../kernel/time-of-day'
import { FEW, GOES_ON, goesOnWhole, isOneMore, withoutOthers } from '../after-answer/follow-up'
import { isDone, isJustBefore, isOpen, isWaiting, lastUses } from '../after-answer/how-it-stands'
import { lastSkill } from '../after-answer/last-used'
import { changes } from '../changes'
import { clockOf } from '../days/company-clock'
import { dayAndHour } from '../days/day-and-hour'
import { withMonthNamed } from '../days/days-put-right'
import { daysIn, oneAfterAnother } from '../days/read-days'
import type { Piece, Said, Use } from '../engine'
import { forOtherReaders } from '../messages/readers-corrected'
import { writesToOthers } from '../messages/says-nothing'
import { holdsFigure, withDayNumber, withHour, withRight } from '../messages/text-corrected'
import { peopleNamed } from '../names/people-named'
import { beginsWithChoice, choiceInFull } from '../reading/choices'
import { ALMOST_NOTHING, asFor } from '../reading/match-skill'
import type { Request } from '../reading/read-request'
import { IS_OPEN } from '../reading/read-values'
import { comparable, wordsOf } from '../reading/read-words'
import { slotsOf, timesOf, toUse } from '../reading/slots-of'
import { inSpan, isAmong, isFreeText, isTime, type Span } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { begunWith } from './begun-with'
import { rightIn } from './what-is-right'

/** "No, Karim", "not today, tomorrow", "robibar na, sombar": the last again, with that in place of what was wrong. */
export function otherThan(thinking: Thinking): Use[] {
  const { call, turn, request, index, readOn } = thinking
  const last = begunForNamed(thinking)
  const skill = lastSkill(thinking)
  const renamed = withOtherWord(thinking, skill)
  if (renamed.length) return renamed
  const readers = forOtherReaders(thinking)
  if (readers.length) return readers
  const both = atOtherTime(thinking, skill)
  if (both.length) return both
  const due = dayGiven(thinking, skill)
  if (due) return otherThan(thinking.asIf(due))
  const right =
    forAnother(thinking, skill) ||
    oneNotOther(call, request.text) ||
    rightIn(request.text) ||
    (last &&
    (isOnlyFor(last, thinking) ||
      isLessOf(last, thinking) ||
      isOnlyOneOf(last, thinking) ||
      didAfterAll(last, thinking) ||
      isHourForWhy(thinking))
      ? request.text
      : '')
  if (!last || !skill || !right || goesOnWhole(skill)) return []
  // "Add a task for Babul" (done), "wait, tell Hasina to come at 8" is no other task
  if (!writesToOthers(skill) && TELLS_SOMEBODY.test(right)) return []
  const plain = right.replace(TAKES_IT, '').replace(ONLY_THAT, '')
  const hour = hourAnew(skill, last, plain, turn.messages)
  // "On 3 January at 10", "11": the day or the hour
  if (right === request.text && isNumberAlone(right) && (hour?.isOpen || isDayAndHour(skill, last))) return []
  const isOver = isDone(last, turn.messages)
  const isNotBegun = !isOver && changes(call, skill) && !isOpen(last, turn.messages)
  if (isNotBegun && (wasNotCorrected(turn) || !isJustBefore(turn, last))) return []
  const [chosen = plain] = slotsOf(skill).flatMap(
    ([, { options = {} }]) => choiceInFull(options, plain) ?? [],
  )
  const meant = readOn(withMonthOfLast(call, chosen, skill, last), skill)
  const told = hour?.values ?? toldAnew(skill, plain)
  const found = told ? { misses: 0, values: told } : asFor(call, index, meant, skill)
  const anew = found && {
    ...found,
    values: endingThen(call, skill, last, forThen(skill, last, forWhom(skill, last, found.values, right))),
  }
  const isAll = anew && !meant.isQuestion && anew.misses < ALMOST_NOTHING && Object.keys(anew.values).length
  if (!isAll) return withTextRight(thinking, skill, plain)
  const isUnsaid = Object.keys(anew.values).every(
    name => !last.values[name] && timesOf(skill).some(([time]) => time === name),
  )
  // "she wants the price by Monday" stands in a note, and no day was given beside it
  const rewritten = isUnsaid ? withTextRight(thinking, skill, plain) : []
  if (rewritten.length) return rewritten
  // "Approve October's salary" came to nothing: the same is asked for anew
  if (isNotBegun)
    return alikeIn(turn.messages, last, Object.keys(anew.values)).map(({ values }) =>
      toUse(skill, { ...withoutSame(skill, values, anew.values, meant, request.text), ...anew.values }),
    )
  const inPlaceOf = (use: Use) =>
    toUse(skill, {
      ...withoutSame(skill, use.values, anew.values, meant, request.text),
      ...anew.values,
      ...(skill.takes.corrects && { corrects: whatIsCorrected(use, turn.messages) }),
    })
  if (!isOver)
    return alikeIn(turn.messages, last, Object.keys(anew.values)).map(use => ({
      ...inPlaceOf(use),
      insteadOf: use.id,
    }))
  const other = inPlaceOf(last)
  const others = anew.values.who ? withoutOthersDone(thinking, last, other) : []
  if (others.length) return others
  if (skill.takes.corrects) return [other]
  const together = writesToOthers(skill) ? alikeIn(turn.messages, last, Object.keys(anew.values)) : [last]
  return [...takenBack(together), ...together.map(inPlaceOf)]
}

/** "Remind me on Monday to call the doctor", "Tuesday at 3", "না, শনিবার ৯টায়": another day, and another hour */
function atOtherTime(thinking: Thinking, skill: Skill | undefined): Use[] {
  const { call, turn, last, request, asIf } = thinking
  const clock = clockOf(call, 'coming')
  const then = dayAndHour(rightIn(request.text) || request.text, clock)
  if (!then || !last || !skill || !changes(call, skill) || !isJustBefore(turn, last)) return []
  if (!isOpen(last, turn.messages) || !isWaiting(last, turn.messages)) return []
  const { day, hour } = then
  const rewritten = withTextRight(thinking, skill, `${day} ${hour}`)
  if (rewritten.length) return rewritten
  const isTime = ({ form }: Slot) => form?.test('17:00') && !form.test(OPEN)
  const [time] = slotsOf(skill).find(([, slot]) => isTime(slot)) ?? []
  const [title] = slotsOf(skill).find(([, slot]) => slot.question && isFreeText(slot)) ?? []
  return otherThan(asIf(`no, ${day}`)).map(use => {
    const { values } = use
    const said = String((title && values[title]) ?? '')
    const anew = time
      ? { [time]: hour }
      : title && said && { [title]: withRight(said, hour, clock) ?? withHour(said, hour) }
    return { ...use, values: { ...values, ...anew } }
  })
}

/** "Leave from 14 to 16 February", "no, 15 to 17": of the same month */
function withMonthOfLast(call: Thinking['call'], text: string, skill: Skill, { values }: Use) {
  const [slot = ''] = slotsOf(skill).find(([, { kind }]) => kind === 'days') ?? []
  const [days] = daysIn(comparable(String(values[slot] ?? '')), clockOf(call))
  return days && days.from < days.to ? withMonthNamed(call, text, values[slot]) : text
}

const TELLS_SOMEBODY = writtenSo(
  '^(?:(?:please|pls|just) )*(?:tell|inform|message|text) [\\p{L}\\p{M}]+ (?:that |to )?\\S+ \\S',
  '|^[\\p{L}\\p{M}]+ ?(?:ke|কে) (?:bol|janai?|বল|জানা)[\\p{L}\\p{M}]+ \\S+ \\S',
)

/** "I called Azad, no answer" (done), "he did pick up" */
function didAfterAll(last: Use, { turn, request }: Thinking) {
  const skill = turn.skills.find(({ name }) => name === last.skill)
  return (
    DID.test(request.text) &&
    isDone(last, turn.messages) &&
    isJustBefore(turn, last) &&
    skill !== undefined &&
    toldAnew(skill, request.text) !== undefined
  )
}
const DID = /^(?:but )?(?:s?he|they) did(?! ?n['’o]?t) /i

/** "I called Azad, no answer", "no, he did pick up, he is interested": what came of it is told anew, and only of “him”. */
function toldAnew(skill: Skill, text: string) {
  const told = skill.readsAll?.(text)
  const { values = {} } = (told && toUse(skill, told)) || {}
  const isOf = (kind: 'names' | 'options') =>
    slotsOf(skill).filter(([name, slot]) => slot[kind] && name in values)
  if (!told || isOf('names').length || !isOf('options').length) return undefined
  // what was noted stays, unless something else is
  const isLeft = ([name, value]: [string, unknown]) => value === undefined && skill.takes[name]?.aside
  return Object.fromEntries(Object.entries(values).filter(one => !isLeft(one)))
}

/** "Tell Shirin and Sumi …", "not Shirin, Moriom": hers is wrong, and not Sumi's, which came last. */
function begunForNamed({ call, turn, last, request }: Thinking) {
  const idOf = (name: unknown) => peopleNamed(call, String(name ?? '')).people[0]?.id
  const named = request.people.length > 1 ? request.people.map(({ text }) => idOf(text)) : []
  const theirs = ({ skill, values }: Use) => skill === last?.skill && named.includes(idOf(values.who) ?? '')
  return (last && named.length && begunWith(turn.messages, last).find(theirs)) || last
}

/**
 * "… by Saturday", "give her until Sunday", "na robibar porjonto time dao", "push it to Monday": that day alone is new on the card, and
 * "put it on Sunday" also changes what was just done.
 */
function dayGiven({ turn, last, request }: Thinking, skill: Skill | undefined) {
  const { text, words, days, isQuestion } = request
  const [day, ...others] = days
  const isDue = skill && timesOf(skill).length === 1 && timesOf(skill)[0]?.[1].kind === 'day'
  if (!isDue || !last || !day || others.length || isQuestion || text === day.text) return ''
  const isOver = isDone(last, turn.messages) && PUTS_IT.test(text)
  const isOnCard = isOpen(last, turn.messages) && isWaiting(last, turn.messages)
  if (!(isOver || isOnCard) || !isJustBefore(turn, last)) return ''
  const isGiven = words.every(word => inSpan(request, word) || GIVES_TIME.test(word.typed))
  return isGiven ? `${isOver ? 'no, ' : ''}${day.text}` : ''
}
const PUTS_IT = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?:put|set|move|shift|push|postpone) (?:it|that)|(?:eta|ota|এটা|ওটা) .+ (?:d(?:ao|en|in)|kor(?:o|un|en)|দ(?:াও|েন|িন)|কর(?:ো|ুন|েন)))(?![\\p{L}\\p{M}])',
)
const GIVES_TIME = writtenSo(
  '^(?:no|na|ok(?:ay)?|please|pls|then|so|actually|sorry|give|let|allow|have|him|her|them|it|its|that|until|till?|by|to|on|for|up|the|a|bit',
  '|more|time|deadline|due|date|day|extend|push|move|shift|postpone|make|change|set|put|is|will|be|ok|fine|enough|better|good|do|instead',
  '|oke|take|tare|ore|unake|eta|ota|porjonto|porzonto|moddhe|somoy|shomoy|e|te|r|er|d(?:ao|en|in|eo|io|ile|ite)|hobe|cholbe|kor(?:o|un|en|e)|koro|aro|ektu|tahole',
  '|না|তাহলে|ওকে|তাকে|উনাকে|এটা|ওটা|পর্যন্ত|মধ্যে|সময়|টাইম|আরো|একটু|দ(?:াও|েন|িন|িও|িলে)|হবে|চলবে|কর(?:ো|ুন|েন|ে))$',
)

/** "Tell Hasina and Moriom …" (done), "no, only Hasina": hers stays, and only what the others got is taken back. */
function withoutOthersDone({ call, turn }: Pick<Thinking, 'call' | 'turn'>, last: Use, meant: Use): Use[] {
  const whose = ({ values }: Use) => peopleNamed(call, String(values.who ?? '')).people[0]?.id
  const done = begunWith(turn.messages, last).filter(
    use => use.skill === meant.skill && isDone(use, turn.messages),
  )
  const others = done.filter(use => whose(use) !== whose(meant))
  return whose(meant) && others.length && others.length < done.length
    ? others.map(({ values }) => ({ ...UNDO, values: { which: values.who } }))
    : []
}

/** "New lead Rahim Textile", "karim not rahim": what they filled in as they liked, with that word in place of the other. */
function withOtherWord({ call, turn, last, request }: Thinking, skill: Skill | undefined): Use[] {
  const { right = '', wrong = '' } = ONE_NOT_OTHER.exec(rightIn(request.text) || request.text)?.groups ?? {}
  if (!wrong || !last || !skill || !changes(call, skill) || isDone(last, turn.messages)) return []
  if (!isOpen(last, turn.messages) && (wasNotCorrected(turn) || !isJustBefore(turn, last))) return []
  const old = new RegExp(`(?<![\\p{L}\\p{M}\\p{N}])${wrong}(?![\\p{L}\\p{M}\\p{N}])`, 'iu')
  const [only, ...others] = slotsOf(skill).filter(([name]) => old.test(String(last.values[name] ?? '')))
  if (only?.[1].kind !== 'text' || others.length) return []
  const [slot] = only
  const corrects = skill.takes.corrects && { corrects: whatIsCorrected(last, turn.messages) }
  const anew = String(last.values[slot]).replace(old, () => right)
  return alikeIn(turn.messages, last, [slot]).map(use => ({
    ...toUse(skill, { ...use.values, [slot]: anew, ...corrects }),
    insteadOf: use.id,
  }))
}
export const ONE_NOT_OTHER =
  /^(?<right>[\p{L}\p{M}]+(?: [\p{L}\p{M}]+)?),? not (?<wrong>[\p{L}\p{M}]+(?: [\p{L}\p{M}]+)?)[\s.!]*$/iu

/**
 * "Assign it to Priya instead", "eta Priya ke dao", and once it is somebody's, "no Priya": who gets what waits. Of leave, that name would be
 * whose it is.
 */
function forAnother({ turn, last, request }: Thinking, skill: Skill | undefined) {
  const [who, ...others] = request.people
  const isMeant = who && !others.length && last && skill && HAS_ONE_OWNER.has(skill.module)
  if (!isMeant || !isJustBefore(turn, last) || !isOpen(last, turn.messages)) return ''
  const right = rightIn(request.text)
  // of “give Rafi's tasks to Tanvir”, the name alone would be whose they are
  const [owner = '', ...whose] = slotsOf(skill).flatMap(([name, { kind }]) => (kind === 'person' ? name : []))
  const isGiven = last.values[owner] && !whose.length
  const isOther = isGiven && request.text.slice(who.at, who.end) === right.replace(/[\s.!।]+$/u, '')
  return isOther || handsItOn(request.text) ? `for ${who.text}` : ''
}
export const handsItOn = (text: string) => TO_ANOTHER.some(said => said.test(text))

/** "New lead Rahim Textile", "for Fahim": what is only ever for whoever adds it goes on as it was, and they hear so. */
export function onlyForAsker(thinking: Thinking): Piece[] {
  const { turn, last, request } = thinking
  const skill = lastSkill(thinking)
  const isWhom = FOR_WHOM.test(request.text) || forAnother(thinking, skill)
  const [who, ...others] = request.people
  if (!isWhom || !who || others.length || !last || !skill || !HAS_ONE_OWNER.has(skill.module)) return []
  const [slot, { form } = {}] = slotsOf(skill).find(([, { kind }]) => kind === 'person') ?? []
  if ((slot && !form) || !changes(thinking.call, skill) || !isOpen(last, turn.messages)) return []
  if (slot) return [{ use: { ...toUse(skill, { ...last.values, [slot]: who.text }), insteadOf: last.id } }]
  return [
    { text: `I can only add that for you. Once it is added, say its name, and I give it to ${who.text}.` },
    { use: { ...toUse(skill, last.values), insteadOf: last.id } },
  ]
}
const HAS_ONE_OWNER = new Set<Skill['module']>(['projects', 'leads'])
const NAME = '[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?'
const IT = '(?:(?:eta|ota|seta|kaj ?ta|এটা|ওটা|সেটা|কাজটা) )?'
const TO_ANOTHER = [
  `^(?:(?:please|pls|actually|no|ok)[\\s,]+)*(?:(?:assign|give|hand|pass) (?:it|this|that|the task) (?:over )?to ${NAME}|let ${NAME} do (?:it|this|that))(?: (?:instead|please|pls))*[\\s.!]*$`,
  `^(?:${NAME} instead|instead,? ${NAME})[\\s.!]*$`,
  `^${IT}${NAME} ?(?:ke|কে) (?:assign (?:kor|কর)\\S*|d(?:ao|aw|en|in)|দ(?:াও|েন|িন)|(?:diye|দিয়ে) [dদ]\\S+)[\\s.!।]*$`,
].map(said => new RegExp(said.normalize('NFKC'), 'iu'))

/**
 * "At what time was it?", "5", "no, 6": that hour anew, whatever day is the 6th. Where the day or another hour may be meant as well, the
 * time is left open, so that they are asked for it.
 */
function hourAnew(skill: Skill, { values }: Use, typed: string, messages: Said[]) {
  const isHour = isOnlyHour(typed)
  const right = typed.replace(/^\s*(?:at|around)\s+/i, '')
  if (!isHour && !isNumberAlone(right)) return undefined
  const slots = slotsOf(skill).flatMap(([name, { form }]) => {
    const value = String(values[name] ?? '')
    const takesAny = form?.test('17:00') ?? false
    const isOfDay = form && !form.test(OPEN) && (takesAny || TIME_OF_DAY.test(value))
    const hours = isOfDay ? (value.match(HOUR) ?? []) : []
    return isOfDay ? [{ name, value, takesAny, hours }] : []
  })
  const [hour, ...others] = new Set(slots.flatMap(({ hours }) => hours))
  if (!hour) return undefined
  const digits = (text: string) => text.replace(/[^\d০-৯:]/gu, '')
  const before = messages.slice(0, -1).findLast(({ who }) => who === 'person')?.text ?? ''
  const isSure =
    isHour ||
    (isNumberAlone(rightIn(before) || before) && digits(before) === digits(hour)) ||
    !timesOf(skill).some(([name]) => DAY_NUMBER.test(String(values[name] ?? '')))
  if (others.length || !isSure) {
    const open = slots.find(({ takesAny }) => takesAny)?.name
    // "came 8 left 5": which of both is meant is asked as well
    const choices = slotsOf(skill).filter(([, { kind }]) => others.length && kind === 'choice')
    return {
      isOpen: true,
      values: {
        ...Object.fromEntries(choices.map(([name]) => [name, undefined])),
        ...Object.fromEntries(slots.map(({ name }) => [name, name === open ? OPEN : ''])),
      },
    }
  }
  // "5pm" and "6" is 6pm
  const isWhole = isHour && !isNumberAlone(right)
  const anew = right.replace(/[\s.!।]+$/u, '')
  const inPlace = (value: string) => {
    const old =
      (isWhole && TIME_OF_DAY.exec(value)?.[0]) || (isWhole ? hour : hour.replace(/[^\d০-৯]+$/u, ''))
    return value.replace(old, () => (isWhole ? hourInPlaceOf(old, anew) : anew))
  }
  const told = slots.filter(({ hours }) => hours.length)
  return {
    isOpen: false,
    values: Object.fromEntries(told.map(({ name, value }) => [name, inPlace(value)])),
  }
}
const OPEN = '?'
const HOUR = /[\d০-৯]{1,2}(?:[:.][\d০-৯]{2})?(?:\s?(?:[ap]\.?m\b|tay?\b|টায়|টা))?/giu

/** Asked why a time is to change, "6" is that time, and no reason. */
const isHourForWhy = ({ turn, request: { text } }: Thinking) =>
  isTimeAlone(text) && /\bwhy\b/i.test(turn.messages.at(-2)?.text ?? '')

export const isTimeAlone = (text: string) => isNumberAlone(text) || isOnlyHour(text)

/** "Give my work to Imran", "no, Rakib": a name alone is whom it goes to. Whose it is would be “Rakib's”. */
function forWhom(skill: Skill, last: Use, anew: Use['values'], right: string): Use['values'] {
  const people = slotsOf(skill).flatMap(([name, { kind }]) => (kind === 'person' ? name : []))
  const [named, ...others] = people.filter(name => anew[name])
  const whom = people.findLast(name => last.values[name])
  if (!named || !whom || named === whom || others.length || WHOSE.test(right)) return anew
  const { [named]: who, ...rest } = anew
  return { ...rest, [whom]: who }
}

/** "Move the meeting with Nila to Monday", "no, Tuesday": the day that it is moved to, and not the one on which it is now. */
function forThen(skill: Skill, last: Use, anew: Use['values']): Use['values'] {
  const days = slotsOf(skill).flatMap(([name, { kind }]) => (kind === 'day' ? name : []))
  const [named, ...others] = days.filter(name => anew[name])
  const told = days.findLast(name => last.values[name])
  if (!named || !told || named === told || others.length) return anew
  const { [named]: day, ...rest } = anew
  return { ...rest, [told]: day }
}

/** "I need leave from 3 to 5 January", "no, from the 4th": still until the 5th. */
function endingThen(call: Thinking['call'], skill: Skill, last: Use, anew: Use['values']): Use['values'] {
  const [slot = ''] = slotsOf(skill).find(([name, { kind }]) => kind === 'days' && anew[name]) ?? []
  const daysOf = (value: unknown) => {
    const text = comparable(String(value ?? ''))
    return oneAfterAnother(text, daysIn(text, clockOf(call)))[0]
  }
  const [before, start] = [daysOf(last.values[slot]), daysOf(anew[slot])]
  if (!before || !start || !IS_OPEN.test(String(anew[slot]))) return anew
  const isWithin = before.from < before.to && start.from === start.to && start.to <= before.to
  return isWithin ? { ...anew, [slot]: `${anew[slot]} until ${before.to}` } : anew
}
const WHOSE = /['’]s?(?!\p{L})|\p{L}(?: ?er| r|ের| এর| র)(?![\p{L}\p{M}])/iu

const isDayAndHour = (skill: Skill, { values }: Use) =>
  timesOf(skill).some(([name]) => DAY_NUMBER.test(String(values[name] ?? ''))) &&
  Object.values(values).some(value => HOUR_BESIDE.test(String(value)))
const DAY_NUMBER = /(?<![\d:.])\d{1,2}(?![\d:.]| ?(?:[ap]\.?m|tay|টায়))/iu
const HOUR_BESIDE = /\d ?(?:[ap]\.?m|tay|টায়)|\d:\d\d/iu

/** "Sorry, Jahanara not Hasina", "Fri not Thu", "sonibar, kal na" */
export function oneNotOther(call: Thinking['call'], text: string) {
  const [right = '', wrong = '', ...others] = (rightIn(text) || text)
    .replace(NOT_IN_BANGLA, ' not $1')
    .split(/,? not /i)
  if (!wrong || others.length) return ''
  const isName = (one: string) => wordsOf(one).length <= 2 && peopleNamed(call, one).people.length === 1
  const isDay = (one: string) => {
    const [day, ...more] = daysIn(one, clockOf(call))
    return !more.length && day?.at === 0 && /^[\s.!।]*$/u.test(one.slice(day.end))
  }
  return [isName, isDay].some(is => is(right) && is(wrong)) ? right : ''
}

const NOT_IN_BANGLA = /(?<=\S),? ([^\s,]+) (?:na|noy|না|নয়)[\s.!।]*$/iu

/** "Ask Nusrat and Rubel to meet at 3", "no, at 4": what was wrong for one was for each that was told the same. */
function alikeIn(messages: Said[], last: Use, slots: string[]) {
  const standsAs = (use: Use) => [isDone(use, messages), isOpen(use, messages)].join()
  const uses = begunWith(messages, last).filter(
    use =>
      use.skill === last.skill &&
      standsAs(use) === standsAs(last) &&
      slots.every(name => last.values[name] && use.values[name] === last.values[name]),
  )
  return uses.length ? uses : [last]
}

const usedWith = (messages: Said[], { id }: Use) =>
  messages.flatMap(said => (said.who === 'vexo' && said.uses?.some(use => use.id === id) ? said.uses : []))

/** What changes something that was made still changes that, however often it is corrected before the yes. */
const whatIsCorrected = (use: Use, messages: Said[]) =>
  isDone(use, messages) || use.values.corrects === JUST_MADE ? JUST_MADE : JUST_SAID

/** "Come at 7 tomorrow", "8", or "approve November", "December": right after a single card, nothing else is meant. */
function isOnlyFor(last: Use, { turn, request }: Thinking) {
  const { messages } = turn
  const { text, days, words, people } = request
  const isTime =
    days.length === 1 &&
    !GOES_ON.test(text) &&
    words.every(word => inSpan(request, word) || ONLY.test(word.typed))
  const isAlone = usedWith(messages, last).length === 1
  const isHour =
    isOnlyHour(text.replace(ONLY_UNTIL_THEN, 'at ')) &&
    usedWith(messages, last).every(use => use.skill === last.skill)
  const isWhom = people.length === 1 && FOR_WHOM.test(text)
  const isOther = words.length <= FEW && / instead[\s.!]*$/i.test(text)
  return (
    (isHour || (isAlone && (isTime || isWhom || isOther || isNumberAlone(text)))) &&
    isOpen(last, messages) &&
    isWaiting(last, messages) &&
    isJustBefore(turn, last)
  )
}

/** "Stay till 8", "only till 7" */
const ONLY_UNTIL_THEN = /^(?:only |just )?(?:till?|until) /i

/** "Tell Hasina and Moriom …" (done), "only Hasina": it was for her as well. */
const isOnlyOneOf = (last: Use, { call, turn, request: { text, words, people } }: Thinking) =>
  people.length === 1 &&
  ONLY_WHOM.test(text) &&
  words.every(
    word => isAmong(people, word) || ONLY.test(word.typed) || /^(?:to|for|ke|কে)$/.test(word.typed),
  ) &&
  isDone(last, turn.messages) &&
  isJustBefore(turn, last) &&
  withoutOthersDone({ call, turn }, last, { ...last, values: { who: people[0]?.text } }).length > 0
const ONLY_WHOM = writtenSo('^(?:only|just|sh?udhu|শুধু) | only[\\s.!]*$')

/** "I need leave from 10 to 14 January" (done), "only till Tuesday", "half day", "one day less": less of just that */
function isLessOf(last: Use, { turn, request: { text, days } }: Thinking) {
  const { takes } = turn.skills.find(({ name }) => name === last.skill) ?? {}
  if (!takes?.corrects || !takes.count || !isDone(last, turn.messages) || !isJustBefore(turn, last))
    return false
  const [count = ''] = takes.count.form?.exec(text) ?? []
  const isCount = count && ONLY_ALONE.test(text.replace(count, ''))
  return isCount || HALF_DAY.test(text) || (days.length === 1 && ONLY_UNTIL.test(text))
}
const ONLY_ALONE = writtenSo('^[\\s.!।]*(?:only|just|sh?udhu|শুধু)?[\\s.!।]*$')
const HALF_DAY = writtenSo(
  '^(?:(?:only|just|sh?udhu|শুধু) )?(?:(?:a )?half(?: a)?[ -]?day|adha ?(?:bela|din)|আধা ?(?:বেলা|দিন))(?: only)?[\\s.!।]*$',
)
const ONLY_UNTIL = writtenSo(
  '^(?:only|just|sh?udhu|শুধু) [^,.?]{2,30}$|^(?:until|till?) [^,.?]{2,20}$|^[^,.?]{2,20} (?:porjonto|পর্যন্ত)[\\s.!।]*$',
)

/** "Add a task: count the needles", "due Friday" */
const ONLY = /^(?:only|just|due|sh?udhu|শুধু)$/i
export const FOR_WHOM = /^(?:it'?s |that'?s )?for \p{L}+(?: \p{L}+)?[\s.!]*$/iu

/** More digits may be the number of an order. */
export const isNumberAlone = (text: string) => /^\s*[\d০-৯]{1,2}(?:[:.][\d০-৯]{2})?[\s.!।]*$/u.test(text)

/** "Tell Nadia and Priya the price is 4.20", "wait, it's 4.50": what each of them reads, with that in its place. */
function withTextRight({ call, turn, last }: Thinking, skill: Skill, right: string): Use[] {
  if (!changes(call, skill)) return []
  const { messages } = turn
  const uses = begunWith(messages, last)
  const each = uses.flatMap(use => {
    const anewIn = (slots: typeof all, read: typeof withRight) => {
      const said = slots.filter(
        ([name]) =>
          use.skill === skill.name && holdsFigure(String(use.values[name] ?? ''), right, clockOf(call)),
      )
      const anew = said.map(([name]) => [name, read(String(use.values[name]), right, clockOf(call))] as const)
      return anew.length && anew.every(([, text]) => text) ? [Object.fromEntries(anew)] : []
    }
    const all = slotsOf(skill)
    const [anew, ...others] = [
      ...anewIn(
        all.filter(([, slot]) => isFreeText(slot)),
        withRight,
      ),
      ...anewIn(timesOf(skill), withDayNumber),
    ]
    // "check line 7 on the 12th", "no, 8" may be either
    if (!anew || others.length) return []
    const corrects = skill.takes.corrects && { corrects: whatIsCorrected(use, messages) }
    return { ...use, values: { ...use.values, ...anew, ...corrects }, insteadOf: use.id }
  })
  // of several, one that stayed as it was would go out with what is wrong
  if (!each.length || each.length < uses.length) return []
  const isOver = uses.some(use => isDone(use, messages))
  if (!isOver && uses.some(use => isOpen(use, messages))) return each
  const anew = each.map(({ insteadOf: _, ...use }) => use)
  // "Tell Nusrat we meet at 10", "no" to its card, "make it 11"
  if (!isOver) return anew
  if (skill.takes.corrects) return anew.length > 1 ? [] : anew
  return anew.length > 1 && !skill.takes.who ? [] : [...takenBack(uses), ...anew]
}

/** "2 din lagbe", "half day" after "I need Sunday off", or the days where those were asked for: that wish, with more said of it. */
export function moreOfIt(thinking: Thinking): Use[] {
  const { call, turn, last, request, index, readOn } = thinking
  const skill = lastSkill(thinking)
  const before = turn.messages.at(-2)
  const isAsked = before?.who === 'vexo' && before.text.endsWith('?')
  if (!last || !skill?.takes.corrects || isDone(last, turn.messages) || wasNotCorrected(turn)) return []
  if (!isAsked && !isJustBefore(turn, last)) return []
  const time = timesOf(skill)[0]?.[0] ?? ''
  const { days, words, people, isQuestion } = request
  if (isQuestion || people.length || words.length > MOST_MORE) return []
  // "and Monday" is another day, also while it asks for the kind of leave
  if (days.length && last.values[time] && (!isAsked || isOneMore(request)) && !UNTIL.test(request.text))
    return []
  const said = readOn(request.text.replace(ONLY_THAT, ''), skill)
  // "casual, Sunday and Tuesday" with the first of them alone
  const [first, ...others] = said.days
  const end = others.at(-1)?.end
  const one = first && end ? readOn(said.text.slice(0, first.end) + said.text.slice(end), skill) : said
  const anew = asFor(call, index, one, skill)
  if (!anew || anew.misses >= ALMOST_NOTHING || !Object.keys(anew.values).length) return []
  const values = { ...withoutSame(skill, last.values, anew.values, said, request.text), ...anew.values }
  const use = {
    ...toUse(skill, { ...values, corrects: whatIsCorrected(last, turn.messages) }),
    insteadOf: last.id,
  }
  return others.length ? usesOn(skill, use, time, said.days) : [use]
}

/** One for each of several days or people; "2 days, Sunday and Wednesday" are those two. */
export function usesOn(skill: Skill, use: Use, slot: string, [only, ...others]: Span[]): Use[] {
  const isCount = ([name, value]: [string, unknown]) =>
    others.length &&
    skill.takes[slot]?.kind === 'days' &&
    skill.takes[name]?.form &&
    /(?:days?|din|দিন)$/i.test(String(value))
  const values = Object.fromEntries(Object.entries(use.values).filter(one => !isCount(one)))
  return (only ? [only, ...others] : []).map(({ text }) => ({ ...use, values: { ...values, [slot]: text } }))
}

const MOST_MORE = 8
/** How long it lasts is said of the days that are known. */
const UNTIL = /(?<![\p{L}\p{M}])(?:until|till?|porjonto|পর্যন্ত)(?![\p{L}\p{M}])/iu

/** "Check-out to 18:00", "no, 19:00": what is new takes the place of the old, by whatever name that was told. */
function withoutSame(
  skill: Skill,
  before: Use['values'],
  anew: Use['values'],
  { days }: Request,
  typed: string,
) {
  const told = slotsOf(skill).filter(([name]) => anew[name])
  // how many there were, or which half of one
  const isOfOtherDays = days.some(({ isOneDay }) => !isOneDay)
  // "2 days from Sunday", "no, only Sunday"
  const isOneOfThem = days.length === 1 && ONLY_THEN.test(typed)
  // "put it off by 2 days", "no, to the 8th"
  const isDayItself = told.some(([, { kind }]) => kind === 'day')
  const isSame = ([name, value]: [string, unknown]) =>
    skill.takes[name]?.kind === 'text' &&
    (skill.takes[name].form
      ? isOfOtherDays ||
        (isDayItself && LENGTH_OF_TIME.test(String(value))) ||
        (isOneOfThem && name === 'count' && MANY_DAYS.test(String(value))) ||
        told.some(([, { form }]) => form?.test(String(value)))
      : told.some(([, { options = {} }]) => beginsWithChoice(options, wordsOf(comparable(String(value))))))
  return Object.fromEntries(Object.entries(withoutOthers(before, anew)).filter(one => !isSame(one)))
}

const ONLY_THEN = writtenSo('(?<![\\p{L}\\p{M}])(?:only|just|sh?udhu|শুধু)(?![\\p{L}\\p{M}])')
const MANY_DAYS = writtenSo('(?:days|(?<!adha ?|আধা ?)(?:din|দিন))$')
const LENGTH_OF_TIME = writtenSo('(?:days?|weeks?|din|sh?optaho?|দিন|সপ্তাহ)$')

/** "Earned leave instead", "shudhu kal" */
const ONLY_THAT = /^(?:only|just|due(?: on| by)?|sh?udhu|শুধু)\s+|\s+(?:instead|only)(?=[\s.!]*$)/giu

/** "Kalke full day nei" */
const TAKES_IT = /\s+(?:n[ei]i|n[ei]bo|hobe|lagbe|হবে|লাগবে|নিই|নেই|নিব|নেব|নিবো|নেবো)(?=[\s.!।]*$)/iu

/** "Decline Sumi's leave", "no, approve it": of two decisions about one request only the last stays on its card. */
export function decidedAnew({ call, turn, last }: Thinking, use: Use): Use {
  const [decides, decided] = [use, last].map(one => turn.skills.find(({ name }) => name === one?.skill)?.by)
  const [whose, before] = [use, last].map(one => peopleNamed(call, String(one?.values.who ?? '')).people[0])
  const isOther = last && last.skill !== use.skill && whose && whose === before
  const isSame = isOther && decides === decided && decides?.endsWith('.decide')
  if (!last || !(isSame || choosesAnew(turn.skills, use, last)) || !isOpen(last, turn.messages)) return use
  // "Decline Sumi's leave on 5 January", "sorry, approve it": that one, whatever else she asks for
  const skill = turn.skills.find(({ name }) => name === use.skill)
  const which = slotsOf(skill).flatMap(([name, { kind }]) =>
    (isTime(kind) || kind === 'choice') && last.values[name] ? [[name, last.values[name]]] : [],
  )
  return { ...use, values: { ...(isSame && Object.fromEntries(which)), ...use.values }, insteadOf: last.id }
}

/** "Reject Sumaiya", "hire Sumaiya": the same of the same, but for what is chosen */
function choosesAnew(skills: Skill[], use: Use, last: Use) {
  const slots = slotsOf(skills.find(({ name }) => name === use.skill))
  // "Sumaiya" is “Sumaiya Haque” once she was found
  const isSame = (...values: unknown[]) => {
    const [few = [], many = []] = values
      .map(value => wordsOf(String(value ?? '')).map(({ typed }) => typed.toLowerCase()))
      .toSorted((one, other) => one.length - other.length)
    return few.length > 0 === many.length > 0 && few.every(word => many.includes(word))
  }
  const differ = slots.filter(([name]) => !isSame(use.values[name], last.values[name]))
  const isNamed = slots.some(([name, { kind }]) => kind !== 'choice' && use.values[name])
  return (
    use.skill === last.skill &&
    isNamed &&
    differ.length > 0 &&
    differ.every(([name, { kind }]) => kind === 'choice' && use.values[name] && last.values[name])
  )
}

/** Takes back what was done last. */
export const UNDO: Use = { id: 'undo_last', skill: 'undo_last', values: {} }
/** The same before what is right takes its place. */
export const TAKEN_BACK: Use = { ...UNDO, values: { instead: JUST_MADE }, isForNext: true }
/** Of what several got, each by whom it went to. */
export const takenBack = (uses: Use[]): Use[] =>
  uses.length > 1
    ? uses.map(({ values }) => ({ ...TAKEN_BACK, values: { which: values.who } }))
    : [TAKEN_BACK]

/** What was last begun holds something that they ruled out, so nothing is built on it. */
export function wasNotCorrected({ messages }: Thinking['turn']) {
  const begun = messages.findLastIndex(said => said.who === 'vexo' && said.uses?.length)
  return messages.slice(begun + 1).some(({ who, text }) => who === 'vexo' && text.endsWith(CANT_CORRECT))
}

/** "Tell Nila the fabric is late", "no, the trims" */
export const CANT_CORRECT =
  "I can't change that on the card, so I took it away: nothing of it is done or sent. Tell me the whole of it again, as it should be."

/** "Tell Nila the fabric is late", "no, the trims": who gets it is known, so that only the text is asked for anew. */
export function askedAnew({ skills, messages }: Thinking['turn']): Use | undefined {
  const [use, ...others] = lastUses(messages)
  const skill = skills.find(({ name }) => name === use?.skill)
  if (!use || !skill || others.length || !writesToOthers(skill) || !isOpen(use, messages)) return undefined
  const texts = slotsOf(skill).filter(([, slot]) => isFreeText(slot))
  const isNeeded = texts.filter(([, { question }]) => question).length === 1
  const rest = Object.entries(use.values).filter(([name]) => !texts.some(([text]) => text === name))
  return isNeeded ? { ...toUse(skill, Object.fromEntries(rest)), insteadOf: use.id } : undefined
}

export const ASKS_ANEW = "I can't change that on the card, so I took it away: nothing was sent."
