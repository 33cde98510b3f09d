import { ALL_OF_IT, JUST_MADE, JUST_SAID, type Skill } from '../../kernel/skill'
import { DEPARTMENTS_CALLED } from '../../people'
import { changes } from './changes'
import { beginsWithChoice, choiceIn, stemsIn, stemsOf } from './choices'
import { clockOf } from './company-clock'
import { DONE, type Said, type Use, WAITS } from './engine'
import { groupNamed, isOwnTeam } from './groups-named'
import { likelySkillsFor } from './learned'
import { ALMOST_NOTHING, asFor } from './match-skill'
import { peopleNamed } from './people-named'
import type { Request } from './read-request'
import { asks, comparable, saysLittle, wordsOf } from './read-words'
import { inSpan, isAmong, isFreeText, type Span } from './spans'
import { withDayNumber, withRight } from './text-corrected'
import { slotsOf, type Thinking, timesOf, toUse } from './thinking'
import { timesCompared } from './times-compared'
import { isCorrection, rightIn } from './what-is-right'

/** "And next week?", "what about Karim": the last again, with what is new. */
export function followUp(thinking: Thinking): Use[] {
  const { call, turn, last, index } = thinking
  const skill = turn.skills.find(({ name }) => name === last?.skill)
  if (!last || !skill || (changes(call, skill) && !isOneMore(thinking.request))) return []
  // the last answer says nothing of another time that it is held against
  if (timesCompared(thinking.request)) return []
  // "what about" asks for nothing
  const request = thinking.readOn(thinking.request.text.replace(GOES_ON, 'and'), skill)
  const anew = asFor(call, index, request, skill)
  if (!anew) return []
  const whose = slotsOf(skill).find(([, { kind }]) => kind === 'person')?.[0]
  if (whose && request.words.at(-1)?.typed === 'me') anew.values[whose] ??= 'me'
  const isNew = Object.keys(anew.values).length > 0
  const isAboutIt = request.words.some(
    word =>
      !saysLittle(word) &&
      !asks(word) &&
      !isAmong(request.days, word) &&
      index.wordsOf.get(skill)?.has(word.stem),
  )
  const other = isAboutIt ? likelierThan(thinking, skill) : undefined
  if (other) return [toUse(other, asFor(call, index, request, other)?.values ?? {})]
  // "Goto mashe koto chilo?"
  const saysNoMore = request.words.every(word => inSpan(request, word) || saysLittle(word) || asks(word))
  const goesOn = GOES_ON.test(request.text) || request.words.length < FEW || saysNoMore
  const fits =
    (isNew && anew.misses < ALMOST_NOTHING) || (isAboutIt && !changes(call, skill) && anew.misses < ONE_WORD)
  // "and Monday" is one more, and one day, also after "no, 2 days"
  const isNext = skill.takes.corrects && { corrects: undefined, count: undefined }
  const next = toUse(skill, {
    ...withoutOtherTime(skill, last.values, anew.values),
    ...isNext,
    ...anew.values,
  })
  // "Decline Sumi's leave", "Why?", "Shirin's as well": the first is still wanted
  if (goesOn && fits) return changes(call, skill) && isUnanswered(last, turn.messages) ? [last, next] : [next]
  return changes(call, skill) ? [] : aboutAnother(skill, last, request)
}

/** "Salaries of November", "and last year?": a slot for months still has the one, and another takes the year. */
function withoutOtherTime(skill: Skill, before: Use['values'], anew: Use['values']) {
  const kinds = new Set(timesOf(skill).flatMap(([name, { kind }]) => (anew[name] ? kind : [])))
  const others = timesOf(skill).flatMap(([name, { kind }]) => (kinds.size && !kinds.has(kind) ? name : []))
  return Object.fromEntries(Object.entries(before).filter(([name]) => !others.includes(name)))
}

/** "What do we pay Production", "and Sales?": the last again for that department, whatever else "sales" may be. */
export function forOtherDepartment({ call, turn, last, request: { text } }: Thinking): Use[] {
  const skill = turn.skills.find(({ name }) => name === last?.skill)
  const slot = slotsOf(skill).find(
    ([name, { kind, such }]) => last?.values[name] && (kind === 'group' || such === DEPARTMENTS_CALLED),
  )?.[0]
  if (!last || !skill || !slot || changes(call, skill) || !GOES_ON.test(text)) return []
  const other = text.replace(GOES_ON, '').replace(AROUND_DEPARTMENT, '')
  return !isOwnTeam(other) && groupNamed(call, other) ? [toUse(skill, { ...last.values, [slot]: other })] : []
}

/** "How much leave do I have left", "and sick leave?": the last again with that choice, whatever else is asked with such a word. */
export function withOtherChoice({ call, turn, last, index, request, readOn }: Thinking): Use[] {
  const skill = turn.skills.find(({ name }) => name === last?.skill)
  const goesOn = GOES_ON.test(request.text) || request.text.endsWith('?')
  if (!last || !skill || changes(call, skill) || !goesOn || !isJustBefore(turn, last)) return []
  const { words } = readOn(request.text.replace(GOES_ON, ''), skill)
  const telling = words.filter(word => !saysLittle(word))
  // "and who is sick?" is about others
  if (!telling.length || request.words.some(asks)) return []
  for (const [name, { options = {} }] of slotsOf(skill))
    for (const [key, said] of Object.entries(options)) {
      const own = new Set([key, ...said].flatMap(text => stemsIn(text).split(' ')))
      const isNamed = telling.every(word => [word.stem, ...index.meant(word)].some(stem => own.has(stem)))
      if (isNamed && choiceIn(options, stemsOf(words)) === key)
        return [toUse(skill, { ...last.values, [name]: key })]
    }
  return []
}

const AROUND_DEPARTMENT = /^\s+(?:(?:in|for|of|from|the)\s+)*|(?:'s|\s+(?:er|e|te|r|এর|এ))?[^\p{L}\p{M}]*$/giu

/** "And costs?" after the profit of a month: not that profit again, though it has the word. */
function likelierThan({ call, turn, request, index }: Thinking, skill: Skill) {
  const [{ skill: best, chance = 0 } = {}] = likelySkillsFor(index, request)
  const isOther = best !== skill && chance > HALF && [best, skill].every(one => timesOf(one).length)
  return isOther && best && turn.skills.includes(best) && !changes(call, best) ? best : undefined
}

export const FEW = 4
const HALF = 0.5

/** Nothing was said in between, such as a question that wasn't understood. */
export function isJustBefore({ messages }: Thinking['turn'], last: Use | undefined) {
  const found = messages.findLastIndex(said => said.who === 'skill' && said.use === last?.id)
  return messages.slice(found + 1).filter(({ who }) => who === 'person').length === 1
}

/** "How much does Jamuna owe us", "and Nakshi Bazar?": the last again, with that in place of what they had named. */
function aboutAnother(skill: Skill, { values }: Use, { text, words }: Request): Use[] {
  const [named, ...others] = slotsOf(skill).flatMap(([name, { kind }]) =>
    kind === 'text' && values[name] ? name : [],
  )
  const other = text
    .replace(GOES_ON, '')
    .replace(/^\s*the\b|[\s?.!]+$/gi, '')
    .trim()
  const isName =
    other && words.length <= FEW + 2 && wordsOf(other).length <= FEW && !wordsOf(other).some(asks)
  return named && !others.length && GOES_ON.test(text) && isName
    ? [toUse(skill, { ...values, [named]: other })]
    : []
}

/** "What about sick leave?" is told by the whole list, though it knows no "sick". */
const ONE_WORD = 0.9

export const GOES_ON =
  /^(?:(?:ok|so)[\s,]+)*(?:and|what about|how about|wat about|hw about|also|a?r|আর)(?![\p{L}\p{M}])/iu

/** "I need Sunday off", "cancel the leave": that one */
export function asJustShown({ turn, last, request }: Thinking, use: Use): Use {
  const shown = turn.skills.find(({ name }) => name === last?.skill)
  const time = timesOf(shown)[0]?.[0]
  const isSame = shown?.cancelledBy === use.skill && !request.days.length && isJustBefore(turn, last)
  return last && time && isSame
    ? { ...use, values: { ...use.values, [time]: last.values[time], whole: ALL_OF_IT } }
    : use
}

/** "And tell Rakib too", "no wait, tell Rakib instead": the same as was written to Nadia. */
export function sameAgain({ turn, last, request }: Thinking, use: Use): Use {
  const isInstead = INSTEAD.test(request.text)
  if (!isInstead && !GOES_ON.test(request.text) && !AS_WELL.test(request.text)) return use
  const skill = turn.skills.find(({ name }) => name === use.skill)
  const before = last?.skill === use.skill ? last.values : {}
  const values = { ...use.values }
  for (const [name, { kind, question }] of slotsOf(skill))
    if (kind === 'text' && question && ONLY_AS_WELL.test(String(values[name] ?? ''))) {
      delete values[name]
      if (before[name] && !wasCorrected(turn.messages, last)) values[name] = before[name]
    }
  const isInItsPlace = isInstead && last?.skill === use.skill && isOpen(last, turn.messages)
  return { ...use, values, ...(isInItsPlace && { insteadOf: last.id }) }
}

/** "Tell Nadia it costs 4.20", "no, less": what came of that may be wrong, so it isn't written to anybody else. */
const wasCorrected = (messages: Said[], last: Use | undefined) => {
  const begun = messages.findLastIndex(
    said => said.who === 'vexo' && said.uses?.some(({ id }) => id === last?.id),
  )
  return messages.slice(begun + 1, -1).some(({ who, text }) => who === 'person' && isCorrection(text))
}

const AS_WELL = /(?<![\p{L}\p{M}])(?:too|also|as well)(?![\p{L}\p{M}])/iu
const INSTEAD =
  /^(?:no+|nope|wait|sorry|oops|actually|i mean(?:t)?|instead|na|না|সরি)(?![\p{L}\p{M}])|(?<!\p{L})instead[\s.!]*$/iu
/** It belongs to the order, and is nothing to read. */
const ONLY_AS_WELL = /^(?:(?:too|also|as well|the same|instead|that|it)(?:[\s.!]+|$))*$/i

/** "And Karim", "also on Monday": nothing but whom or when else. */
export const isOneMore = (request: Request) =>
  GOES_ON.test(request.text) &&
  !request.isQuestion &&
  request.words.every(word => inSpan(request, word) || ONE_MORE.has(word.typed))

const ONE_MORE = new Set('and also for to on the too please pls ar o আর ও'.split(' '))

/** "No, Karim", "not today, tomorrow", "robibar na, sombar": the last again, with that in place of what was wrong. */
export function otherThan(thinking: Thinking): Use[] {
  const { call, turn, last, request, index, readOn } = thinking
  const skill = turn.skills.find(({ name }) => name === last?.skill)
  const right =
    nameNotOther(call, request.text) ||
    rightIn(request.text) ||
    (last && isOnlyFor(last, thinking) ? request.text : '')
  if (!last || !skill || !right) return []
  const isOver = isDone(last, turn.messages)
  const isNotBegun = !isOver && changes(call, skill) && !isOpen(last, turn.messages)
  if (isNotBegun && (wasNotCorrected(turn) || !isJustBefore(turn, last))) return []
  const meant = readOn(right.replace(TAKES_IT, '').replace(ONLY_THAT, ''), skill)
  const anew = asFor(call, index, meant, skill)
  const isAll = anew && !meant.isQuestion && anew.misses < ALMOST_NOTHING && Object.keys(anew.values).length
  if (!isAll) return isNotBegun ? [] : withTextRight(thinking, skill, right)
  // "Approve October's salary" came to nothing: the same is asked for anew
  if (isNotBegun)
    return [toUse(skill, { ...withoutSame(skill, last.values, anew.values, meant), ...anew.values })]
  const inPlaceOf = (use: Use) =>
    toUse(skill, {
      ...withoutSame(skill, use.values, anew.values, meant),
      ...anew.values,
      ...(skill.takes.corrects && { corrects: whatIsCorrected(use, turn.messages) }),
    })
  if (!isOver)
    return alikeIn(turn.messages, last, Object.keys(anew.values)).map(use => ({
      ...inPlaceOf(use),
      insteadOf: use.id,
    }))
  const other = inPlaceOf(last)
  return skill.takes.corrects
    ? [other]
    : [{ ...UNDO, values: { instead: JUST_MADE }, isForNext: true }, other]
}

/** "Sorry, Jahanara not Hasina" */
export function nameNotOther(call: Thinking['call'], text: string) {
  const [right = '', wrong = '', ...others] = (rightIn(text) || text).split(/,? not /i)
  const isName = (one: string) => wordsOf(one).length <= 2 && peopleNamed(call, one).people.length === 1
  return !others.length && isName(right) && isName(wrong) ? right : ''
}

/** "Ask Nusrat and Rubel to meet at 3", "no, at 4": what was wrong for one was for each that was told the same. */
function alikeIn(messages: Said[], last: Use, slots: string[]) {
  const uses = usedWith(messages, last).filter(
    use =>
      use.skill === last.skill &&
      isOpen(use, messages) &&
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
  const isHour = HOUR_ALONE.test(text) && usedWith(messages, last).every(use => use.skill === last.skill)
  const isWhom = people.length === 1 && FOR_WHOM.test(text)
  const isOther = words.length <= FEW && / instead[\s.!]*$/i.test(text)
  return (
    (isHour || (isAlone && (isTime || isWhom || isOther || isNumberAlone(text)))) &&
    isOpen(last, messages) &&
    isWaiting(last, messages) &&
    isJustBefore(turn, last)
  )
}

const ONLY = /^(?:only|just|sh?udhu|শুধু)$/i
const HOUR_ALONE = /^\s*(?:at )?[\d০-৯]{1,2}(?:[:.][\d০-৯]{2})? ?(?:[ap]\.?m\.?|tay|টায়)[\s.!।]*$/iu
const FOR_WHOM = /^(?:it'?s |that'?s )?for \p{L}+(?: \p{L}+)?[\s.!]*$/iu

/** More digits may be the number of an order. */
export const isNumberAlone = (text: string) => /^\s*[\d০-৯]{1,2}(?:[:.][\d০-৯]{2})?[\s.!।]*$/u.test(text)

/** "Tell Nadia and Priya the price is 4.20", "wait, it's 4.50": what each of them reads, with that in its place. */
function withTextRight({ call, turn, last }: Thinking, skill: Skill, right: string): Use[] {
  if (!changes(call, skill)) return []
  const { messages } = turn
  const together = messages.findLast(
    said => said.who === 'vexo' && said.uses?.some(({ id }) => id === last?.id),
  )
  const uses = (together?.who === 'vexo' && together.uses) || []
  const each = uses.flatMap(use => {
    const anewIn = (slots: typeof all, read: typeof withRight) => {
      const said = slots.filter(([name]) => use.skill === skill.name && use.values[name])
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
  if (!uses.some(use => isDone(use, messages))) return each
  const [only, ...others] = each.map(({ insteadOf: _, ...use }) => use)
  if (!only || others.length) return []
  return skill.takes.corrects ? [only] : [{ ...UNDO, values: { instead: JUST_MADE }, isForNext: true }, only]
}

/** "2 din lagbe", "half day" after "I need Sunday off", or the days where those were asked for: that wish, with more said of it. */
export function moreOfIt({ call, turn, last, request, index, readOn }: Thinking): Use[] {
  const skill = turn.skills.find(({ name }) => name === last?.skill)
  const before = turn.messages.at(-2)
  const isAsked = before?.who === 'vexo' && before.text.endsWith('?')
  if (!last || !skill?.takes.corrects || isDone(last, turn.messages) || wasNotCorrected(turn)) return []
  if (!isAsked && !isJustBefore(turn, last)) return []
  const time = timesOf(skill)[0]?.[0] ?? ''
  const { days, words, people, isQuestion } = request
  if (isQuestion || people.length || words.length > MOST_MORE) return []
  if (days.length && last.values[time] && !isAsked && !UNTIL.test(request.text)) return []
  const said = readOn(request.text.replace(ONLY_THAT, ''), skill)
  // "casual, Sunday and Tuesday" with the first of them alone
  const [first, ...others] = said.days
  const end = others.at(-1)?.end
  const one = first && end ? readOn(said.text.slice(0, first.end) + said.text.slice(end), skill) : said
  const anew = asFor(call, index, one, skill)
  if (!anew || anew.misses >= ALMOST_NOTHING || !Object.keys(anew.values).length) return []
  const values = { ...withoutSame(skill, last.values, anew.values, said), ...anew.values }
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
function withoutSame(skill: Skill, before: Use['values'], anew: Use['values'], { days }: Request) {
  const told = slotsOf(skill).filter(([name]) => anew[name])
  // how many there were, or which half of one
  const isOfOtherDays = days.some(({ isOneDay }) => !isOneDay)
  const isSame = ([name, value]: [string, unknown]) =>
    skill.takes[name]?.kind === 'text' &&
    (skill.takes[name].form
      ? isOfOtherDays || told.some(([, { form }]) => form?.test(String(value)))
      : told.some(([, { options = {} }]) => beginsWithChoice(options, wordsOf(comparable(String(value))))))
  return Object.fromEntries(Object.entries(before).filter(one => !isSame(one)))
}

/** "Earned leave instead", "shudhu kal" */
const ONLY_THAT = /^(?:only|just|sh?udhu|শুধু)\s+|\s+(?:instead|only)(?=[\s.!]*$)/giu

/** "Kalke full day nei" */
const TAKES_IT = /\s+(?:n[ei]i|n[ei]bo|নিই|নেই|নিব|নেব|নিবো|নেবো)(?=[\s.!।]*$)/iu

/** "Decline Sumi's leave", "no, approve it": of two decisions about one request only the last stays on its card. */
export function decidedAnew({ call, turn, last }: Thinking, use: Use): Use {
  const [decides, decided] = [use, last].map(one => turn.skills.find(({ name }) => name === one?.skill)?.by)
  const [whose, before] = [use, last].map(one => peopleNamed(call, String(one?.values.who ?? '')).people[0])
  const isOther = last && last.skill !== use.skill && whose && whose === before
  const isSame = isOther && decides === decided && decides?.endsWith('.decide')
  return last && (isSame || choosesAnew(turn.skills, use, last)) && isOpen(last, turn.messages)
    ? { ...use, insteadOf: last.id }
    : use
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

/** On a card, and not only asked about. */
export const isWaiting = ({ id }: Use, messages: Said[]) =>
  messages.some(said => said.who === 'skill' && said.use === id && said.text.endsWith(WAITS))

/** Whether what was to be changed still waits for an answer or a yes. */
export const isOpen = ({ id }: Use, messages: Said[]) =>
  // what is said along with a card comes before it
  messages.findLast(said => said.who === 'skill' && said.use === id)?.text.endsWith(WAITS) ?? true

/** What was last begun holds something that they ruled out, so nothing is built on it. */
export function wasNotCorrected({ messages }: Thinking['turn']) {
  const begun = messages.findLastIndex(said => said.who === 'vexo' && said.uses?.length)
  return messages.slice(begun + 1).some(({ who, text }) => who === 'vexo' && text.endsWith(CANT_CORRECT))
}

/** "Tell Nila the fabric is late", "no, the trims" */
export const CANT_CORRECT =
  "I can't change that on the card, so I took it away: nothing of it is done or sent. Tell me the whole of it again, as it should be."

const isUnanswered = ({ id }: Use, messages: Said[]) =>
  messages.every(said => said.who !== 'skill' || said.use !== id)

const isDone = ({ id }: Use, messages: Said[]) =>
  messages.some(said => said.who === 'skill' && said.use === id && said.text.startsWith(DONE))
