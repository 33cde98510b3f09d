import { isSameName } from '../../../model/names'
import type { ReadCall } from '../../kernel/call'
import type { Skill } from '../../kernel/skill'
import { askedNext } from './after-answer/asked-next'
import { choiceAsked, stateAsked } from './after-answer/asked-of-it'
import { eachOfThose } from './after-answer/each-of-those'
import {
  followUp,
  forOtherDepartment,
  GOES_ON,
  withOtherChoice,
  withOtherName,
} from './after-answer/follow-up'
import { isJustBefore } from './after-answer/how-it-stands'
import { justLookedUp } from './after-answer/last-used'
import { OF_THEM } from './after-answer/of-them'
import { sharedOut } from './after-answer/shared-out'
import { ofLastReport, ofSomebody, theirsOfThose } from './after-answer/still-about'
import { moreOfIt, otherThan } from './cards/corrections'
import { rightIn } from './cards/what-is-right'
import { changes } from './changes'
import { forBothTimes } from './days/both-times'
import { timesCompared } from './days/times-compared'
import type { Use } from './engine'
import { forEachNamed, MOST_NAMED } from './for-each-named'
import { inOtherWords } from './in-other-words'
import { isSupported, likelySkillsFor } from './learned'
import { leaveOfOthers } from './leave/leave-of-others'
import { refusedSaying } from './leave/refused-saying'
import { ALL_SUCH_DAYS } from './left-out'
import { correctedForMore } from './messages/corrected-for-more'
import { wishesApart } from './messages/end-of-message'
import { oneByOne } from './messages/one-by-one'
import { restOfMessage } from './messages/said-as-well'
import { ALSO } from './messages/tellings'
import { toldOutright } from './messages/told-outright'
import { withWishBefore } from './messages/with-wish-before'
import { withoutAddress } from './names/said-to'
import { isDoubted } from './reading/doubted'
import { areToldApart, heard } from './reading/heard'
import { HOW_MUCH } from './reading/held-together'
import { HARDLY } from './reading/how-likely'
import { asFor, matches } from './reading/match-skill'
import { isInOwnWords, meant, WORD_FOR_WORD } from './reading/meant'
import { besideReason, questionWithReason } from './reading/question-with-reason'
import { denies, saysLittle, saysMuch, type Word, wordsOf } from './reading/read-words'
import { slotsOf, toUse } from './reading/slots-of'
import { isAmong, isTime } from './reading/spans'
import { tellsToChangeInBangla } from './reading/wishes'
import { writtenSo } from './reading/written-so'
import { asksForHelp, isOfTheWorld, smallTalk } from './small-talk'
import { remindedInBangla, remindedOfIt } from './tasks/reminded-in-bangla'
import { remindedOfUndone } from './tasks/reminded-of-undone'
import { taskWithWhy } from './tasks/why-task'
import { type Asked, type Thinking, think } from './thinking'

/** Whether a text asks for something by itself: then it is no answer to what the assistant wanted to know. */
export function isRequest(call: ReadCall, skills: Skill[], text: string) {
  const asked: Asked = { who: 'person', text }
  return (
    Boolean(smallTalk(text)) ||
    asksForHelp(text) ||
    isOfTheWorld(text) ||
    understand(think(call, { messages: [asked], skills }, asked)).length > 0
  )
}

/** What to use for a request; nothing where it isn't certain. */
export function understand(thinking: Thinking): Use[] {
  for (const read of [
    saidToSomebody,
    withWishBehind,
    refusedWithWhy,
    leaveOfOthers,
    eachDone,
    eachSharedOut,
    taskBehindWhy,
    remindedOfUndone,
    remindedOfIt,
    askedNext,
    remindedInBangla,
    asManyThen,
    forOtherDepartment,
    withOneChanged,
    withMoreSaid,
    withOtherChoice,
    withOtherName,
    correctedForMore,
    withAdded,
    otherThan,
    moreOfIt,
    theirsOfThose,
    ofThose,
    forHowMany,
  ]) {
    const uses = read(thinking)
    if (uses.length) return uses
  }
  const known = heard(thinking)
  const ofEach = known ? eachOfHeard(thinking, known) : []
  if (ofEach.length) return ofEach
  const said = meant(thinking, thinking.close)
  const fits = said && isDoubted(thinking, said) ? undefined : said
  // "Tax return joma diye dao" asks for no list of returns
  const isShown = fits && !changes(thinking.call, fits.skill) && !fits.skill.guides
  const isOnlyTold = isShown && tellsToChangeInBangla(thinking.request)
  const best = isOnlyTold ? undefined : fits
  // somebody may ask for one thing in just the words that another also takes for its own
  // "Give Rakib's tasks to Priya" gives him no task “Priya”, though what is to be done may be called anything
  const isOther =
    best &&
    best.score > WORD_FOR_WORD &&
    best.skill !== known?.skill &&
    !(known && areToldApart(known.skill, best.skill)) &&
    !(known && isInOwnWords(best)) &&
    // "when do we pay salary tax?" has all words of "when is salary paid?", and nobody means that by it
    !(
      known &&
      best.chance < HARDLY &&
      likelySkillsFor(thinking.index, thinking.request)[0]?.skill === known.skill
    )
  const asked = isOther ? best : (known ?? best)
  const whole = asked && (ofLastReport(thinking, asked.skill) ?? asked)
  const compares = whole && thinking.index.wordsOf.get(whole.skill)?.has('than')
  const both = compares && timesCompared(thinking.request)?.what ? [] : forBothTimes(thinking)
  if (both.length) return both
  const each = [withWishBefore, oneByOne].map(read => read(thinking, understand)).find(uses => uses.length)
  if (each) return each
  // whatever else it sounds like
  const told = whole && changes(thinking.call, whole.skill) ? [] : toldOutright(thinking)
  if (told.length) return told
  const alone = whole && besideReason(thinking, whole.skill)
  if (alone) return [toUse(alone.skill, alone.values)]
  if (whole) return [toUse(whole.skill, { ...whole.values, ...timeAskedAgain(thinking, whole.skill) })]
  for (const read of [correctedRequest, toEach, forEach, questionWithReason, followUp]) {
    const uses = read(thinking)
    if (uses.length) return uses
  }
  const report = ofLastReport(thinking) ?? ofSomebody(thinking)
  return report ? [toUse(report.skill, report.values)] : []
}

/** "Tanvir bhai, kal casual chuti lagbe" */
function saidToSomebody({ request: { text, people }, asIf }: Thinking): Use[] {
  const rest = withoutAddress(text)
  return rest !== text && people[0]?.at === 0 ? understand(asIf(rest)) : []
}

/** "Tell Shirin line 3 is down and remind me tomorrow to call Mizanur" */
function withWishBehind(thinking: Thinking): Use[] {
  const each = wishesApart(thinking).map(wish => {
    const uses = understand(wish)
    return uses.length ? uses : inOtherWords(wish)
  })
  return each.every(uses => uses.length) ? each.flat() : []
}

/** "Ar robibar ke late?" goes on with "who was late yesterday"; "and who is on leave on Sunday?" says itself when that is. */
function timeAskedAgain({ call, index, last, request: { text }, readOn }: Thinking, skill: Skill) {
  const goesOn = last?.skill === skill.name && GOES_ON.test(text) && !/\b(?:is|are|will)\b/i.test(text)
  const { values = {} } = (goesOn && asFor(call, index, readOn(text, skill), skill)) || {}
  return Object.fromEntries(
    slotsOf(skill).flatMap(([name, { kind }]) =>
      isTime(kind) && values[name] ? [[name, values[name]]] : [],
    ),
  )
}

/** "How many invoices did we send in November?", "and how many in December?": the last again, whatever else is counted. */
function asManyThen(thinking: Thinking): Use[] {
  const { request, asIf } = thinking
  if (!request.days.length || !HOW_MUCH.test(request.text) || !justLookedUp(thinking)) return []
  // "how many are in today?" is about who came
  if (IN_TODAY.test(request.text)) return []
  const rest = request.text.replace(HOW_MUCH, ' ').replace(GETS, '').trim()
  const then = asIf(GOES_ON.test(rest) ? rest : `and ${rest}`)
  const { words, days } = then.request
  return words.every(word => isAmong(days, word) || saysLittle(word)) ? followUp(then) : []
}

/** "December e Sumi koto paise", "january te koto pabe" */
const GETS = writtenSo(
  ' (?:pa(?:b[eo]|is[ei]|y|i)|pe(?:ye(?:chh?[ei])|l[eo]|lam)|পা(?:বে|বো?|ইছে|য়)|পেয়েছে|পেলো?)(?:n|ন)?[^\\p{L}\\p{M}]*$',
)
const IN_TODAY = /\b(?:in|here) (?:today|yesterday|tomorrow|now)\b/i

const refusedWithWhy = (thinking: Thinking) =>
  refusedSaying(thinking, one => {
    const uses = understand(one)
    return uses.length ? uses : inOtherWords(one)
  })

const eachDone = (thinking: Thinking) => eachOfThose(thinking, understand)
const eachSharedOut = (thinking: Thinking) => sharedOut(thinking, understand)

const taskBehindWhy = (thinking: Thinking) => taskWithWhy(thinking, understand)

const withAdded = (thinking: Thinking) =>
  restOfMessage(thinking, text => {
    const asked: Asked = { who: 'person', text }
    return understand(think(thinking.call, { messages: [asked], skills: thinking.turn.skills }, asked))
  })

/** "How much do customers owe us?", "and suppliers?": the last question with that in its place. */
function withOneChanged(thinking: Thinking): Use[] {
  const { turn, index, request, asIf } = thinking
  if (!GOES_ON.test(request.text) || !justLookedUp(thinking)) return []
  const [word, ...others] = request.words.filter(saysMuch)
  const isOf = (sort: Set<string>, word: Word) =>
    [word.stem, ...index.meant(word)].some(stem => sort.has(stem))
  const sort = SORTS.find(one => word && isOf(one, word))
  const before = turn.messages.slice(0, -1).findLast(({ who }) => who === 'person')
  if (!word || !sort || others.length || !before) return []
  const { text, words } = asIf(before.text).request
  if (GOES_ON.test(text)) return []
  const old = words.find(one => isOf(sort, one))
  if (!old) return []
  const asked = asIf(`${text.slice(0, old.at)}${word.typed}${text.slice(old.end)}`)
  const uses = understand(asked)
  return uses.length ? uses : inOtherWords(asked)
}

/** "How many leads", "open", or "kobe beton pabo", "keno deri": the last question with that added, where its module knows of it. */
function withMoreSaid({ call, turn, last, request: { text }, asIf }: Thinking): Use[] {
  const skill = turn.skills.find(({ name }) => name === last?.skill)
  const before = turn.messages.slice(0, -1).findLast(({ who }) => who === 'person')
  if (!skill || !before || changes(call, skill) || !isJustBefore(turn, last)) return []
  const tellsWhy = slotsOf(skill).some(([, { options = {} }]) =>
    Object.values(options).flat().includes('why'),
  )
  const choice = choiceAsked(skill, text)
  if (choice) return [toUse(skill, { ...last?.values, ...choice })]
  const state = stateAsked(text) ?? (tellsWhy ? WHY.exec(text)?.[0] : undefined)
  if (!state) return []
  const uses = understand(asIf(`${before.text.replace(/[\s?.!।]+$/u, '')} ${state}`))
  const isNear = ({ skill: name }: Use) =>
    turn.skills.some(one => one.name === name && one.module === skill.module && !changes(call, one))
  // what takes no notice of it would only say the same again
  const isSame = (use: Use) =>
    use.skill === last?.skill &&
    Object.entries(use.values).every(([name, value]) => last?.values[name] === value)
  return uses.every(isNear) && !uses.every(isSame) ? uses : []
}

const WHY =
  /^(?:(?:but|and|so) )?(?:why|keno|কেন)(?: (?:is it|so|eto|এত))*(?: (?:late|delay(?:ed)?|deri|দেরি)(?: (?:hocche|hochhe|হচ্ছে))?)?(?=[^\p{L}\p{N}]*$)|^(?:eto |এত )?(?:deri|late|দেরি) (?:hocche |hochhe |হচ্ছে )?(?:keno|কেন)(?=[^\p{L}\p{N}]*$)/iu

/** "How much did we pay in October?", "for how many people?": asks the last again, where that tells it. */
function forHowMany(thinking: Thinking): Use[] {
  const before = FOR_HOW_MANY.test(thinking.request.text) ? justLookedUp(thinking) : undefined
  const tellsIt = before?.skill.asked.some(said => /^how many people/i.test(said))
  return before && tellsIt ? [toUse(before.skill, before.values)] : []
}

const FOR_HOW_MANY = new RegExp(
  '^(?:and |ar |আর )?(?:(?:for|to) how many(?: (?:people|persons?|employees|workers))?|(?:koto? ?|koy ?)jon(?:er|ke)(?: jonn?o)?|(?:কত|কয়) ?জন(?:ের|কে)(?: জন্য)?)[^\\p{L}\\p{N}]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Which of them are late?", "এদের মধ্যে কাকে এখনো দেখা হয়নি?": of those that were just told, or what else that part of the product tells. */
function ofThose(thinking: Thinking): Use[] {
  const { call, turn, index, request, readOn } = thinking
  const before = OF_THEM.test(request.text) ? justLookedUp(thinking) : undefined
  if (!before) return []
  const { skill } = before
  const rest = readOn(
    request.text
      .replace(OF_THEM, ' ')
      .replace(/\balready\b/i, '')
      .replaceAll(/\s+/g, ' ')
      .trim(),
    skill,
  )
  const { values = {} } = asFor(call, index, rest, skill) ?? {}
  if (slotsOf(skill).some(([name, { kind }]) => kind === 'choice' && values[name]))
    return [toUse(skill, { ...before.values, ...values })]
  const [other] = likelySkillsFor(index, rest).flatMap(one =>
    one.skill?.module === skill.module && !one.skill.guides && !changes(call, one.skill) ? one.skill : [],
  )
  if (!other || !turn.skills.includes(other) || !(other === skill || isSupported(index, rest, other)))
    return []
  return [toUse(other, other === skill ? before.values : (asFor(call, index, rest, other)?.values ?? {}))]
}

/** What people ask about in the same words. */
const SORTS = [
  'customer supplier',
  'invoice bill',
  'late absent leave',
  'joined left',
  'sales revenue costs expenses profit earn spend',
].map(words => new Set(wordsOf(words).map(({ stem }) => stem)))

/** "No, who is off tomorrow?": what begins with a no only looks something up. */
function correctedRequest({ call, turn, index, request, read }: Thinking): Use[] {
  const right = rightIn(request.text)
  const whole = right && meant({ call, turn }, matches(call, index, read(right)))
  return whole && !changes(call, whole.skill) ? [toUse(whole.skill, whole.values)] : []
}

/** "How much leave do Karim and Rahim have?", "Who is off today and on Sunday?": looked up for each of them. */
function forEach(thinking: Thinking): Use[] {
  const { call, turn, index, request } = thinking
  const named = request.people.length > 1 ? 'people' : 'days'
  const spans = request[named]
  // "Friday, not Thursday" asks for one of them
  if (spans.length < 2 || spans.length > MOST_NAMED || request.words.some(denies)) return []
  // "Fridays in December" are neither the last Friday nor all of December: the answer says that it leaves them out
  const lasting = spans.filter(({ at, end }) => !ALL_SUCH_DAYS.test(request.text.slice(at, end)))
  const each = (lasting.length === 1 ? lasting : spans).map(span => {
    const words = request.words.filter(word => isAmong([span], word) || !isAmong(spans, word))
    return meant({ call, turn }, matches(call, index, { ...request, [named]: [span], words }))
  })
  const [first] = each
  return first && !changes(call, first.skill) && each.every(one => one?.skill === first.skill)
    ? each.flatMap(one => (one ? toUse(one.skill, one.values) : []))
    : []
}

/** "Did Tanvir and Nusrat read the visitor notice?": a form that names one person is looked up for each of them. */
function eachOfHeard({ call, request: { people, text } }: Thinking, { skill, values }: Heard): Use[] {
  const whose = slotsOf(skill).find(([name, { kind }]) => kind === 'person' && values[name])?.[0]
  const isOneList = people.every(
    ({ at }, place) => !place || ALSO.test(text.slice(people[place - 1]?.end, at)),
  )
  if (!whose || changes(call, skill) || people.length < 2 || people.length > MOST_NAMED || !isOneList)
    return []
  return people.some(one => one.text === values[whose])
    ? people.map(one => toUse(skill, { ...values, [whose]: one.text }))
    : []
}
type Heard = NonNullable<ReturnType<typeof heard>>

/** "Tell Fahim and Tasnim to call the late leads first", "Sunday and Tuesday off", "সুমি আর হাসিনা আজ কয়টায় ঢুকছে?": for each of them. */
const toEach = (thinking: Thinking) =>
  forEachNamed(thinking, first => inOneMessage(first, understand(first)) ?? inOtherWords(first)[0])

/** "Tell Rubel and Nusrat we start at 7, and ask them who can come": the second is for them as well. */
function inOneMessage({ turn, request: { text } }: Thinking, [first, ...others]: Use[]): Use | undefined {
  const skill = turn.skills.find(({ name }) => name === first?.skill)
  const slot = slotsOf(skill).find(([, { goesOn }]) => goesOn)?.[0]
  const at = slot ? text.indexOf(String(first?.values[slot])) : -1
  const reader = String(first?.values.who)
  const isToSame =
    others.length > 0 && others.every(({ values: { who = reader } }) => isSameName(String(who), reader))
  return first && slot && isToSame && at > 0
    ? { ...first, values: { ...first.values, [slot]: text.slice(at) } }
    : first
}

/** A skill that they chose, for all that they had asked before. */
export function usesOf(thinking: Thinking, skill: Skill): Use[] {
  const as = ({ call, index, request }: Thinking) =>
    toUse(skill, asFor(call, index, request, skill)?.values ?? {})
  const each = forEachNamed(thinking, as)
  return each.length ? each : [as(thinking)]
}
