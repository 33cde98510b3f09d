import type { Slot } from '../../kernel/skill'
import { nextOf } from './after-answer/asked-next'
import { asksWhoApproves, choiceAsked, stateAsked } from './after-answer/asked-of-it'
import { WHOLE } from './after-answer/still-about'
import { changes } from './changes'
import { comparedInOne } from './days/both-times'
import { clockOf } from './days/company-clock'
import { timeOf } from './days/time-before'
import { timesCompared } from './days/times-compared'
import type { Use } from './engine'
import { isOnlyNearest } from './how-sure'
import { inOtherWords } from './in-other-words'
import { isSaidFor, isSupported, likelySkillsFor } from './learned'
import { groupNamed } from './names/groups-named'
import { BETWEEN, HOW_LONG } from './reading/question-alone'
import { type Request, tellsOfBefore } from './reading/read-request'
import { asks, counts, isOwn, joins, saysLittle, saysMuch, type Word, wordsOf } from './reading/read-words'
import { slotsOf, takesPlace, timesOf } from './reading/slots-of'
import { inSpan, isAmong, isTime } from './reading/spans'
import { hasCondition } from './reading/wishes'
import { writtenSo } from './reading/written-so'
import type { Thinking, UsesFor } from './thinking'
import { understand } from './understand'

const MOST = 3

/**
 * "Is Sharmin in today, and when does her leave start?": each question by itself, where all of them are understood so; else
 * `whole`, as the text was understood at once.
 */
export async function usesForEach(thinking: Thinking, whole: Use[], usesFor: UsesFor): Promise<Use[]> {
  if (whole.length === 1 && takesThemTogether(thinking, whole[0])) return whole
  const details = await ofOnePerson(thinking, usesFor)
  if (details.length) return details
  const places = await inEachPlace(thinking, usesFor)
  if (places.length) return places
  const records = await ofEachRecord(thinking, usesFor)
  if (records.length) return records
  const more = await withChoiceAsked(thinking, usesFor)
  if (more.length) return more
  if (whole.length > 1) {
    const each = questionsIn(thinking)
    const held =
      each.length === whole.length
        ? whole.map((use, at) => wentOn(each[at], whole[0], use) ?? withHeld(each[at], whole[0], use))
        : whole
    return held.filter(
      (use, at) =>
        !held.slice(0, at).some(one => covers(one, use)) &&
        !(at && [asksWhoComes, isTheirTotal, isTheirState].some(isTold => isTold(each[at], held[0]))),
    )
  }
  if (isHeardAtOnce(thinking, whole[0])) return whole
  const both = ofBothNamed(thinking, whole[0])
  if (both.length) return both
  const questions = questionsIn(thinking)
  const [first, ...others] = questions
  if (!first || !others.length) return whole
  if (isOneQuestion(thinking, whole[0]) && !isOneOf(questions, whole[0])) return whole
  const uses = (await usesFor(first)).uses.filter(use => isAskedFor(first, use))
  const compared = others.length === 1 ? heldAgainstFirst(others[0] as Thinking, uses[0]) : undefined
  if (compared) return [compared]
  const found = [...uses]
  let isAll = uses.length > 0
  for (const typed of others) {
    const question = aboutFirst(typed, uses[0])
    if (isToldWith(question, uses[0])) continue
    const next = nextOf(question, uses)
    if (next.length) {
      found.push(...next.filter(use => !found.some(one => covers(one, use))))
      continue
    }
    const theirs = (await usesFor(question)).uses
    // "Which training do I still have, and by when must I finish it?": the second names nothing, as it is about the first
    if (uses[0] && theirs.some(use => lacksWhat(question, use))) continue
    const isOfSame = (use: Use) => question !== typed && isAboutSame(question, uses[0], use)
    const more = theirs.filter(use => isOfSame(use) || isAskedFor(question, use))
    isAll &&= more.length > 0
    const then = more.map(use => withHeld(question, uses[0], use))
    found.push(...then.filter(use => !found.some(one => covers(one, use))))
  }
  return isAll || !whole.length ? withDaysAtEnd(thinking, questions, found) : whole
}

/** The answer to the first question holds that to the next. */
export const isToldWith = (question: Thinking, first: Use | undefined) =>
  [isAnsweredBy, asksWhoComes, isTheirTotal, isTheirState].some(isTold => isTold(question, first))

/** "How many invoices are open, and how old is the oldest?": the skill that tells the first knows what goes on with it. */
const wentOn = (question: Thinking | undefined, first: Use | undefined, use: Use) =>
  question && first && use !== first ? nextOf(question, [first])[0] : undefined

/** "How much profit this year, more than last year?": what the first was about, at both times */
function heldAgainstFirst(question: Thinking, first: Use | undefined): Use | undefined {
  const compared = timesCompared(question.request)
  const skill = question.turn.skills.find(({ name }) => name === first?.skill)
  if (!first || !skill || !compared || compared.what) return undefined
  const [time] = timesOf(skill).flatMap(([name]) => first.values[name] ?? [])
  const now = time ?? compared.usual ?? compared.running
  return now
    ? comparedInOne(question, skill, first.values, { now: String(now), than: compared.than })
    : undefined
}

/** "How many joined and how many left this year?": where both are over, the days at the end are those of the first as well. */
function withDaysAtEnd({ turn, request }: Thinking, [first, ...others]: Thinking[], uses: Use[]) {
  const [days, ...more] = request.days
  const isAtEnd = days && !more.length && !/[\p{L}\p{N}]/u.test(request.text.slice(days.end))
  const isNow = IS_NOW.test(others.at(-1)?.request.text ?? '')
  const [use, ...rest] = uses
  const slot = slotsOf(turn.skills.find(({ name }) => name === use?.skill)).find(
    ([, { kind }]) => kind === 'days',
  )?.[0]
  return use && slot && !use.values[slot] && isAtEnd && first && isOver(first.request) && !isNow
    ? [{ ...use, values: { ...use.values, [slot]: days.text } }, ...rest]
    : uses
}

/** "Is the salary sheet ready? Whose approval does it need?": the second is a choice of what tells the first. */
async function withChoiceAsked({ turn, request, asIf }: Thinking, usesFor: UsesFor): Promise<Use[]> {
  const [first = '', second = '', ...others] = request.text.split(BETWEEN).filter(part => part.trim())
  if (!asksWhoApproves(second.trim()) || others.length) return []
  const [use, ...more] = (await usesFor(asIf(first))).uses
  const choice = choiceAsked(
    turn.skills.find(({ name }) => name === use?.skill),
    second.trim(),
  )
  return use && choice && !more.length ? [{ ...use, values: { ...use.values, ...choice } }] : []
}

/** "Sewing e aj koyjon absent, cutting e koyjon?", "who is late in Production, and in Sales?": the same of each department. */
async function inEachPlace({ call, turn, request, read, asIf }: Thinking, usesFor: UsesFor): Promise<Use[]> {
  const [first = '', ...rest] = request.text
    .split(BETWEEN)
    .flatMap(part => part.split(AND))
    .filter(part => part.trim())
  if (!rest.length || rest.length >= MOST) return []
  const others = rest.map(part => {
    const { days, ...one } = read(part)
    const words = telling({ days, ...one }).filter(
      word => !(counts(word) || ENDING.test(word.typed) || isAmong(days, word)),
    )
    const place = part.slice(words[0]?.at, words.at(-1)?.end)
    return words.length && groupNamed(call, place) ? place : undefined
  })
  if (others.includes(undefined)) return []
  // "how many came in sewing and how many in cutting today?"
  const days = request.days.filter(({ text }) => !first.includes(text)).map(({ text }) => ` ${text}`)
  const [use, ...more] = (await usesFor(asIf(first + days.join('')))).uses
  const skill = turn.skills.find(({ name }) => name === use?.skill)
  const slot = slotsOf(skill).find(([name, slot]) => use?.values[name] && takesPlace(slot))?.[0]
  if (!use || !skill || !slot || more.length || changes(call, skill)) return []
  return [use, ...others.map(place => ({ ...use, values: { ...use.values, [slot]: place } }))]
}

const ENDING = /^(?:এ|তে|এর)$/

/** "How much did Shapla buy in December and how much Jamuna?": the same of each */
async function ofEachRecord({ call, turn, request, asIf }: Thinking, usesFor: UsesFor): Promise<Use[]> {
  const [first = '', second = '', ...others] = request.text.split(BETWEEN).filter(part => part.trim())
  const name = SO_MUCH_OF.exec(second.trim())?.groups?.name
  if (!name || others.length) return []
  const [use, ...more] = (await usesFor(asIf(first))).uses
  const skill = turn.skills.find(one => one.name === use?.skill)
  const [slot, { names: [only] = [] }] = slotsOf(skill).find(
    ([slot, { names }]) => names && use?.values[slot],
  ) ?? ['', {}]
  if (!use || !skill || !only || more.length || changes(call, skill)) return []
  const { groups } = await call.ask('search.all', name, { only, limit: 1 })
  return groups.length ? [use, { ...use, values: { ...use.values, [slot]: name } }] : []
}
const SO_MUCH_OF =
  /^(?:(?:and|ar) )?(?:how (?:much|many)|what)(?: (?:did|does|do|from|to|for))? (?<name>[\p{L}\p{M}&.-]{3,30}(?: [\p{L}\p{M}&.-]{2,30})?)[^\p{L}\p{N}]*$/iu

/** "Babul's phone and address", "hasina r bank account ar NID number": each of both, where no one skill tells them */
async function ofOnePerson({ call, turn, request, asIf }: Thinking, usesFor: UsesFor): Promise<Use[]> {
  const { people, words, text } = request
  if (people.length !== 1 || words.length > FEW || hasCondition(request)) return []
  const isNamed = (word?: Word) => word && saysMuch(word) && !asks(word) && !inSpan(request, word)
  const place = words.findIndex(
    (word, at) => (joins(word) || word.typed === 'r') && isNamed(words[at - 1]) && isNamed(words[at + 1]),
  )
  if (place < 0) return []
  const begin = words[words.slice(0, place).findLastIndex(word => !isNamed(word)) + 1]?.at
  const next = words.slice(place + 1)
  const end = next[(next.findIndex(word => !isNamed(word)) + 1 || next.length + 1) - 2]?.end
  const parts = [
    text.slice(0, words[place - 1]?.end) + text.slice(end),
    text.slice(0, begin) + text.slice(next[0]?.at),
  ]
  const found = await Promise.all(parts.map(async part => (await usesFor(asIf(part))).uses))
  const [one, other, ...more] = found.flat()
  const isTold = ({ skill: name, values }: Use) =>
    values.who && turn.skills.some(skill => skill.name === name && !changes(call, skill) && !skill.guides)
  if (!one || !other || more.length || !found.flat().every(isTold)) return []
  // what tells all of them tells the one as well
  return covers(one, other) ? [other] : covers(other, one) ? [one] : [one, other]
}
/** Words of whoever only asks for what is on file of somebody */
const FEW = 14

/** "What came in and what went out?": the skill knows that form as one question. */
const isHeardAtOnce = ({ turn, request }: Thinking, use: Use | undefined) =>
  turn.skills.some(({ name, hears }) => name === use?.skill && hears?.(request.text))

/** "Besides rent and salaries", "the total salary of production and sales": the skill reads both as one. */
const takesThemTogether = ({ turn, request }: Thinking, use: Use | undefined) =>
  slotsOf(turn.skills.find(({ name }) => name === use?.skill)).some(
    ([name, slot]) =>
      (slot.form || (takesPlace(slot) && TOTAL.test(request.text))) &&
      wordsOf(String(use?.values[name] ?? ''))
        .slice(1, -1)
        .some(joins),
  )

/** "Any applicants or interviews today?", "who joined or left?": where two skills tell of them, neither is dropped. */
function ofBothNamed(thinking: Thinking, whole: Use | undefined): Use[] {
  const { call, turn, request, asIf } = thinking
  const { words, text } = request
  const isNamed = (word?: Word) => word && saysMuch(word) && !asks(word) && !inSpan(request, word)
  const place = words.findIndex(
    (word, place) => joins(word) && isNamed(words[place - 1]) && isNamed(words[place + 1]),
  )
  const [one, other] = [words[place - 1], words[place + 1]]
  if (!one || !other || words.length > LONG || hasCondition(request) || isOneQuestion(thinking, whole))
    return []
  const each = [text.slice(0, one.end) + text.slice(other.end), text.slice(0, one.at) + text.slice(other.at)]
  const uses = each.flatMap(part => plainlyAsked(asIf(part)) ?? [])
  const isLookedUp = ({ skill: name }: Use) =>
    turn.skills.some(skill => skill.name === name && !changes(call, skill))
  const [first, second] = uses
  return first && second && first.skill !== second.skill && uses.every(isLookedUp) ? uses : []
}

/** Words: in a longer text, two that are joined are no question by themselves. */
const LONG = 40

/** "When is the next VAT return and how much do we owe?" is all in one answer. */
const isOneQuestion = ({ close }: Thinking, use: Use | undefined) =>
  close.some(
    ({ skill, isSure, score, misses }) =>
      skill.name === use?.skill && isSure && score > ALIKE && misses < HARDLY_ANYTHING,
  )

const [ALIKE, HARDLY_ANYTHING, LIKELY] = [0.8, 0.35, 0.5]

/** "How much do we owe and who owes us?": each half is understood by itself, and `use` answers only one. */
function isOneOf(questions: Thinking[], use: Use | undefined) {
  const each = questions.flatMap(
    question => plainlyAsked(question) ?? plainlyAsked(question, inOtherWords(question)) ?? [],
  )
  return use !== undefined && each.length === questions.length && each.some(one => !covers(use, one))
}

/** "Who was late in cutting yesterday and who was absent?" is about that day and those people, "how many applied as merchandiser, and whose CV is unread?" about that job. */
export const withHeld = (question: Thinking | undefined, first: Use | undefined, use: Use): Use =>
  question && use !== first ? { ...use, values: { ...heldOver(question, first, use), ...use.values } } : use

function heldOver({ call, turn, request }: Thinking, first: Use | undefined, { skill: name }: Use) {
  const [before, skill] = [first?.skill, name].map(one => turn.skills.find(({ name }) => name === one))
  const isNear = before?.module === skill?.module
  if (!first || !before || !skill) return {}
  const isOfOthers = request.people.length > 0 || request.groups.length > 0 || WHOLE.test(request.text)
  // "Who was late yesterday and who is on leave?" asks for two days
  const isToCome = (timeOf(call, turn.skills, first)?.from ?? '') > clockOf(call).today
  const isThen = before === skill || !(isToCome || IS_NOW.test(request.text))
  return Object.fromEntries(
    slotsOf(skill).flatMap(([slot, { kind, names, isOver: isPast }]) => {
      const isHeld =
        kind === 'group' || names
          ? isNear && !isOfOthers
          : // "How many joined last month, and how many left?"
            isTime(kind) && isThen && !request.days.length && (isNear || isPast || isOver(request))
      // a day fits where days are asked for, and not the other way round
      const fits = (other: Slot) =>
        names
          ? Boolean(other.names?.every(name => names.includes(name)))
          : other.kind === kind || (kind === 'days' && isTime(other.kind))
      const same = isHeld
        ? slotsOf(before).find(([name, slot]) => fits(slot) && first.values[name])
        : undefined
      return same ? [[slot, first.values[same[0]]]] : []
    }),
  )
}

const isOver = ({ words, text }: Request) => words.some(({ isPast }) => isPast) || tellsOfBefore(text)

const IS_NOW = /(?<![\p{L}\p{M}])(?:is|are|now|will|ache|achhe|ase|ekhon|আছে|আছেন|এখন)(?![\p{L}\p{M}])/iu

const lacksWhat = ({ turn }: Thinking, { skill, values }: Use) =>
  slotsOf(turn.skills.find(({ name }) => name === skill)).some(
    ([name, { kind, question }]) => kind === 'text' && question && !values[name],
  )

function plainlyAsked(question: Thinking, [use] = understand(question)) {
  const [likely] = likelySkillsFor(question.index, question.request)
  return use && likely?.skill?.name === use.skill && likely.chance > LIKELY ? use : undefined
}

function questionsIn({ request, read, asIf }: Thinking): Thinking[] {
  // "Kal kokhon asche r kokhon geche": only both tell that it was yesterday
  const text = request.days.reduceRight(
    (whole, day) => whole.slice(0, day.at) + day.text + whole.slice(day.end),
    request.text,
  )
  const parts = text.split(BETWEEN).flatMap(part => part.split(AND))
  const said = parts
    .filter(part => part.trim() && !OF_THE_SAME.test(part))
    .map(part => (isAskedAtEnd(text, part) && !read(part).isQuestion ? `${part.trim()}?` : part))
  if (said.length < 2 || said.length > MOST || hasCondition(request)) return []
  let whom = request.people[0]?.text
  const isQuestion = said.every(part => {
    const { people, words, isQuestion } = read(part, whom)
    whom = people[0]?.text ?? whom
    return isQuestion || words.some(asks)
  })
  return isQuestion
    ? said.map(part => asIf(part, request.people[0]?.text)).filter(({ request }) => telling(request).length)
    : []
}

/** "Beton dite parbo to?", "পাব কিনা": in Bangla, nothing else may tell that it is asked. */
const isAskedAtEnd = (text: string, part: string) =>
  ASKED_AT_END.test(part) || /^\s*[?？]/u.test(text.slice(text.indexOf(part) + part.length))
const ASKED_AT_END = writtenSo('(?<![\\p{L}\\p{M}])(?:to|kina|ki na|naki|তো|কিনা|কি না|নাকি)\\s*$')

/** "Who owes us money and is late?" asks once. */
const OF_THE_SAME = /^\s*(?:is|are|was|were) (?:(?:still|also|already|now|very) )*\p{L}+\s*$/iu

/** "r" is "and" between two questions, and a mere ending elsewhere. */
const AND = / r /

/** "Which bills are due and which are overdue?": the second goes on with the first. */
const isAnsweredBy = (question: Thinking, use: Use | undefined) => {
  const { index, turn, request } = question
  const [word, ...others] = telling(request)
  const skill = turn.skills.find(({ name }) => name === use?.skill)
  if (word && !others.length && SAYS_NO_MORE.test(word.typed)) return true
  const isShort = word && !others.length && !inSpan(request, word) && isSaidFor(index, word, skill)
  if (!isShort || !use || OF_THOSE.test(request.text)) return Boolean(isShort)
  const other = plainlyAsked(question) ?? plainlyAsked(question, inOtherWords(question))
  return !other || covers(use, other)
}

/** "What is Sumi's basic, and the total salary?": that is hers as well, and stands in the same answer. */
function isTheirTotal(question: Thinking | undefined, use: Use | undefined) {
  const skill = question?.turn.skills.find(({ name }) => name === use?.skill)
  const isOfSomebody = slotsOf(skill).some(([name, { kind }]) => kind === 'person' && use?.values[name])
  if (!question || !isOfSomebody || !TOTAL.test(question.request.text)) return false
  const { index, request } = question
  const rest = request.text.replace(TOTAL, '')
  return (
    !request.people.length &&
    !request.groups.length &&
    !WHOLE.test(rest) &&
    !request.words.some(isOwn) &&
    telling(request).every(word => TOTAL.test(word.typed) || isSaidFor(index, word, skill))
  )
}
const TOTAL = /(?<![\p{L}\p{M}])(?:total|gross|mot|মোট|টোটাল)(?![\p{L}\p{M}])/iu

/** "How much does Nordic Knit owe us, and what's overdue?": theirs alone */
function isTheirState(question: Thinking | undefined, use: Use | undefined) {
  const [word, ...others] = question ? telling(question.request) : []
  return namesRecord(question, use) && !others.length && stateAsked(word?.typed ?? '') !== undefined
}

const namesRecord = (question: Thinking | undefined, use: Use | undefined) =>
  slotsOf(question?.turn.skills.find(({ name }) => name === use?.skill)).some(
    ([name, slot]) => slot.names && use?.values[name],
  )

/** "… and who is the latest?", "… and until when?" */
const SAYS_NO_MORE =
  /^(?:until|till|latest|newest|oldest|most|least|biggest|smallest|highest|lowest|first|last|best|worst|beshi|kom|বেশি|কম)$/

/** "Fire training kobe, ke ke jabe?": to that, and not on leave */
const asksWhoComes = (question: Thinking | undefined, use: Use | undefined) =>
  WHO_COMES.test(question?.request.text ?? '') && namesRecord(question, use)
const WHO_COMES = writtenSo(
  '^(?:(?:and|ar|আর) )?(?:(?:ke ke|kara|ke|কে কে|কারা|কে) (?:ja|thak|as|ash|যা|থাক|আস)(?:be|বে)|who(?: all)? (?:(?:will|has to|must|should) )?(?:goes|go|attends?|comes?|takes? part|is going|is coming))[^\\p{L}\\p{N}]*$',
)

/** "… and which are overdue?" asks of the first's; "… and who is on leave?" doesn't. */
const OF_THOSE = /^\W*(?:which|how many) (?:is|are|was|were)\b/i

/** "And when does it end?" is about what the first was about. */
const pointsBack = ({ typed }: Word) =>
  /^(?:it|its|this|they|them|their|(?:e|se|oi|o)ta(?:r|ke)?|(?:এ|সে|ও)টা(?:র|কে)?)$/.test(typed)

/** "How far is the sixth floor project, and what's overdue on it?": on that project */
function aboutFirst(question: Thinking, first: Use | undefined) {
  const { turn, request, asIf } = question
  const named = slotsOf(turn.skills.find(({ name }) => name === first?.skill)).find(
    ([name, { names }]) => names && first?.values[name],
  )?.[0]
  const text = named && request.text.replace(IT, `$1${first?.values[named]}`)
  return text && text !== request.text ? asIf(text) : question
}
/** It names the record that the first was about, as “it” did */
const isAboutSame = ({ call, turn }: Thinking, first: Use | undefined, use: Use) =>
  turn.skills.some(
    skill =>
      skill.name === use.skill &&
      !changes(call, skill) &&
      slotsOf(skill).some(
        ([name, { names }]) =>
          names && use.values[name] && Object.values(first?.values ?? {}).includes(use.values[name]),
      ),
  )
const IT = /(?<![\p{L}\p{M}])((?:on|in|of|for|with|about) )(?:it|that|this|that one)(?=[^\p{L}\p{N}]*$)/iu

const isAskedFor = (question: Thinking, use: Use) => {
  const { call, index, turn, request } = question
  const skill = turn.skills.find(({ name }) => name === use.skill)
  return (
    skill !== undefined &&
    !changes(call, skill) &&
    // "… and how many joined this month?" points at no answer
    !request.words.some(word => pointsBack(word) && !isAmong(request.days, word)) &&
    isSupported(index, request, skill) &&
    !isOnlyNearest(question, [use])
  )
}

const telling = (request: Request) =>
  request.words.filter(
    word => inSpan(request, word) || !(saysLittle(word) || asks(word) || HOW_LONG.test(word.typed)),
  )

/** "Is Arif in today and when is he back?" is answered once. */
export const covers = (one: Use, other: Use) =>
  one.skill === other.skill &&
  Object.entries(other.values).every(([name, value]) => holdsValue(one.values[name], value))

/** “Tasnim Ferdous” is “tasnim”, as she was called in the second half. */
const holdsValue = (one: unknown, other: unknown) =>
  one === other ||
  (typeof one === 'string' &&
    typeof other === 'string' &&
    ` ${one.toLowerCase()} `.includes(` ${other.toLowerCase()} `))
