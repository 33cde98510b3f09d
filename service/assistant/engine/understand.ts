import { isSameName } from '../../../model/names'
import type { ReadCall } from '../../kernel/call'
import { AMONG_OTHERS, type Skill, type Slot } from '../../kernel/skill'
import { choiceAsked, stateAsked } from './after-answer/asked-of-it'
import { eachOfThose } from './after-answer/each-of-those'
import {
  followUp,
  forOtherDepartment,
  GOES_ON,
  withOtherChoice,
  withOtherName,
} from './after-answer/follow-up'
import { isJustBefore, lastUses } from './after-answer/how-it-stands'
import { justLookedUp, lastSkill } from './after-answer/last-used'
import { OF_THEM } from './after-answer/of-them'
import { ofLastReport, ofSomebody, theirsOfThose } from './after-answer/still-about'
import { moreOfIt, otherThan, usesOn } from './cards/corrections'
import { rightIn } from './cards/what-is-right'
import { changes } from './changes'
import { clockOf } from './days/company-clock'
import { daysIn } from './days/read-days'
import { timesCompared } from './days/times-compared'
import type { Use } from './engine'
import { inOtherWords } from './in-other-words'
import { isSupported, likelySkillsFor, wantsItDone } from './learned'
import { leaveOfOthers } from './leave/leave-of-others'
import { refusedSaying } from './leave/refused-saying'
import { addedToIt } from './messages/added-to-it'
import { correctedForMore } from './messages/corrected-for-more'
import { wishesApart } from './messages/end-of-message'
import { tellsToDo } from './messages/message-first'
import { isToldSomebody } from './messages/not-for'
import { writesToOthers } from './messages/says-nothing'
import { ALSO, namedTogether, tellingsIn } from './messages/tellings'
import { groupNamed } from './names/groups-named'
import { withoutAddress } from './names/said-to'
import { isAboutMe, isForAnother, seesOthers } from './names/whose'
import { HOW_MUCH } from './reading/held-together'
import { ALMOST_NOTHING, asFor, asksOfStranger, type Match, matches } from './reading/match-skill'
import { BETWEEN, HOW_LONG, questionAlone } from './reading/question-alone'
import type { Request } from './reading/read-request'
import {
  asks,
  denies,
  joins,
  meansOther,
  saysLittle,
  isOwn as saysMine,
  saysMuch,
  type Word,
  wordsOf,
} from './reading/read-words'
import { asksFirst, slotsOf, timesOf, toUse } from './reading/slots-of'
import { isAmong, isFreeText, isTime, spanOf } from './reading/spans'
import { isAskedSo } from './reading/way-of-asking'
import { hasCondition, isWishFrom, tellsToChange, tellsToChangeInBangla } from './reading/wishes'
import { asksForHelp, isOfTheWorld, smallTalk } from './small-talk'
import { remindedInBangla, remindedOfIt } from './tasks/reminded-in-bangla'
import { tasksIn } from './tasks/tasks-apart'
import { taskWithWhy } from './tasks/why-task'
import { type Asked, type Thinking, think } from './thinking'
import { exceptionIn } from './twists'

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
    taskBehindWhy,
    remindedOfIt,
    remindedInBangla,
    askedNext,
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
    !(known && isInOwnWords(best))
  const asked = isOther ? best : (known ?? best)
  const whole = asked && (ofLastReport(thinking, asked.skill) ?? asked)
  const compares = whole && thinking.index.wordsOf.get(whole.skill)?.has('than')
  const both = compares && timesCompared(thinking.request)?.what ? [] : forBothTimes(thinking)
  if (both.length) return both
  const each = [withWishBefore, oneByOne].map(read => read(thinking)).find(uses => uses.length)
  if (each) return each
  const alone = whole && besideReason(thinking, whole.skill)
  if (alone) return [toUse(alone.skill, alone.values)]
  if (whole) return [toUse(whole.skill, { ...whole.values, ...timeAskedAgain(thinking, whole.skill) })]
  for (const read of [correctedRequest, toEach, forEach, oneAfterTheOther, questionWithReason, followUp]) {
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

/** "How much did customers pay?", "and how much did we pay out?": the skill that told the first knows what tells the second. */
export function askedNext(thinking: Thinking): Use[] {
  const { turn, request } = thinking
  const text = request.days
    .toReversed()
    .reduce((rest, { at, end }) => `${rest.slice(0, at)}${rest.slice(end)}`, request.text)
    .replace(/\s+/g, ' ')
    .trim()
  if (!isJustBefore(turn, thinking.last)) return []
  // of two questions at once, either may go on
  const [next] = lastUses(turn.messages)
    .toReversed()
    .flatMap(({ skill: told, values }) => {
      return turn.skills.find(({ name }) => name === told)?.next?.(text, values) ?? []
    })
  const skill = turn.skills.find(({ name }) => name === next?.skill)
  return next && skill ? [toUse(skill, { ...next.values, ...saidFor(thinking, skill, isTime) })] : []
}

/** "How many invoices did we send in November?", "and how many in December?": the last again, whatever else is counted. */
function asManyThen(thinking: Thinking): Use[] {
  const { request, asIf } = thinking
  if (!request.days.length || !HOW_MUCH.test(request.text) || !justLookedUp(thinking)) return []
  const rest = request.text.replace(HOW_MUCH, ' ').trim()
  const then = asIf(GOES_ON.test(rest) ? rest : `and ${rest}`)
  const { words, days } = then.request
  return words.every(word => isAmong(days, word) || saysLittle(word)) ? followUp(then) : []
}

const refusedWithWhy = (thinking: Thinking) =>
  refusedSaying(thinking, one => {
    const uses = understand(one)
    return uses.length ? uses : inOtherWords(one)
  })

const eachDone = (thinking: Thinking) => eachOfThose(thinking, understand)

const taskBehindWhy = (thinking: Thinking) => taskWithWhy(thinking, understand)

const withAdded = (thinking: Thinking) =>
  addedToIt(thinking, text => {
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
  const asked = asIf(`${text.slice(0, old.at)} ${word.typed} ${text.slice(old.end)}`)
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

/** The words fit, and yet people who type such a thing mean something else. */
function isDoubted(thinking: Thinking, match: Match) {
  const { skill, score, isTakenAsOwn } = match
  const { call, index, request, turn, last } = thinking
  const likely = likelySkillsFor(index, request)
  const [best] = likely
  // whoever sees only their own asks about that, with or without "my", unless somebody has to be named or they ask for the rules
  const isOwn =
    isTakenAsOwn && !seesOthers(call) && !best?.skill?.guides && !slotsOf(skill).some(isWhomItIsFor)
  // "amar kon training baki ase" isn't answered by everybody's, in whatever words those are asked for
  const isOfAsker =
    request.words.some(word => saysMine(word)) &&
    !request.groups.length &&
    best?.skill &&
    best.chance > SURELY &&
    index.isForAsker(best.skill) &&
    !index.isForAsker(skill)
  if (isOfAsker && !changes(call, skill)) return true
  if (!best || score > WORD_FOR_WORD || isOwn) return false
  if (isOtherChange(thinking, match)) return true
  // those take a plain wish anyway, and may hold a message about anything
  if (changes(call, skill) || (best.skill && asksOfStranger(request, match))) return false
  if (!isAskedSo(index, request, skill)) return true
  // what goes on with the last says little by itself, such as "lav?", and whatever is searched for may have any name
  const isNext = request.words.length < 3 && best.skill === skill && isJustBefore(turn, last)
  const isShort = isNext || GOES_ON.test(request.text) || skill.name === 'find'
  if (!isShort && !isSupported(index, withNamed(request, match), skill)) return true
  // "Pay Jamuna 5,000" isn't answered with what they got before
  if (!best.skill && tellsToChange(request)) return true
  const chance = likely.find(one => one.skill === skill)?.chance ?? 0
  // "How much do we owe?" names no supplier
  if (asksFirst(skill, match.values) && inOtherWords(thinking).some(use => use.skill !== skill.name))
    return true
  if (chance > DOUBTED * best.chance) return false
  // "Can I have Friday off?" may be a wish, and asks nothing about the roster
  if (best.skill && changes(call, best.skill)) return best.chance > LIKELY
  return best.skill ? inOtherWords(thinking).length > 0 : best.chance > SURELY
}

const isWhomItIsFor = ([, { kind, question }]: ReturnType<typeof slotsOf>[number]) =>
  kind === 'person' && question !== undefined

/** "Reject Ashraf's leave request" turns down no applicant: nearly all who say such a thing want another change. */
function isOtherChange({ call, index, request }: Thinking, { skill, values }: Match) {
  // "Tell Karim I need Friday off": a message may be about anything
  if (
    slotsOf(skill).some(([name, { kind, names, form }]) => kind === 'text' && !names && !form && values[name])
  )
    return false
  const likely = likelySkillsFor(index, request)
  const [best] = likely
  if (!changes(call, skill) || !best?.skill || !changes(call, best.skill) || best.chance < SURELY)
    return false
  // "I forgot to check out, please fix it" names nobody whose day that was
  const isOfNobody = slotsOf(skill).some(slot => isWhomItIsFor(slot) && !values[slot[0]])
  return (likely.find(one => one.skill === skill)?.chance ?? 0) < (isOfNobody ? DOUBTED : HARDLY)
}

/** "What did Rafi say about labels?": whatever they name for a skill says nothing against it. */
export function withNamed(
  request: Request,
  { skill, values }: { skill: Skill; values: Record<string, unknown> },
): Request {
  const named = slotsOf(skill).flatMap(([name, { kind }]) => {
    const text = kind === 'text' && values[name] ? String(values[name]) : undefined
    const at = text ? request.text.indexOf(text) : -1
    return text && at >= 0 ? [spanOf(text, at)] : []
  })
  return named.length ? { ...request, named } : request
}

const ALL_OF_THEM = 'sobai shobai সবাই team line section টিম লাইন সেকশন'.split(' ')

const [DOUBTED, LIKELY, SURELY, HARDLY] = [0.3, 0.5, 0.9, 0.02]

/** A skill that knows its own form of request. */
function heard(thinking: Thinking) {
  const { call, turn, request } = thinking
  for (const skill of turn.skills) {
    const said = skill.hears?.(request.text)
    const values = said && withNamesRead(request, skill, said)
    if (!values || isOfGroup(call, skill, values)) continue
    const isWish = changes(call, skill)
    const beside = { ...thinking, request: besideForms(request, skill, said) }
    const isMisheard = isWish
      ? hasCondition(beside.request) ||
        isForAnother({ ...thinking, request: withoutNamed(request, skill, values) }, skill) ||
        mayBeForOther(thinking, skill) ||
        isTurned(before(beside, said), skill, said)
      : isUnlikely(thinking, skill) || isForReader(request)
    if (isMisheard) continue
    // "What did production cost in November?": such a form tells of whom, and the days stand beside it, as a team may
    const isBeside = (kind: Slot['kind']) => isTime(kind) || kind === 'group'
    return { skill, values: isWish ? values : { ...saidFor(thinking, skill, isBeside), ...values } }
  }
  return undefined
}

/** "Tell Jahanara if she doesn't come I cut her pay": she is to read that, and nobody asks what it costs. */
const isForReader = ({ text, people }: Request) => people.length > 0 && isToldSomebody(text)

/** "Does Sumi have leave on Sunday?", "robibar chuti diye dao": whoever leads others and doesn't say “me” may mean her. */
const mayBeForOther = ({ call, turn, last, earlier, request, index }: Thinking, skill: Skill) =>
  earlier !== undefined &&
  index.isForAsker(skill) &&
  seesOthers(call) &&
  isJustBefore(turn, last) &&
  GIVE_AT_END.test(request.text) &&
  !isAboutMe(request)

/** "Approve all leave except Rubel's": what a skill takes in a form of its own is no condition. */
function besideForms(request: Request, skill: Skill, said: Record<string, string | undefined>): Request {
  const { text, words } = request
  const forms = slotsOf(skill).flatMap(([name, slot]) => {
    const value = said[name]
    // "reject Shakil Ahmed, he didn't pass the test": what is written down at the end is no condition either
    const at = value ? text.lastIndexOf(value) : -1
    const isLast = value && !/[\p{L}\p{N}]/u.test(text.slice(at + value.length))
    const isTold = isLast && isFreeText(slot) && TOLD_LAST.test(text.slice(0, at))
    return value && text.includes(value) && (slot.form || isTold)
      ? [spanOf(value, isTold ? at : text.indexOf(value))]
      : []
  })
  const why = WHY_BESIDE.exec(text)
  if (why) forms.push(spanOf(why[0], why.index))
  return forms.length ? { ...request, words: words.filter(word => !isAmong(forms, word)) } : request
}

const TOLD_LAST = /[,;:]\s+(?:(?:because|as|since) )?$/i
const WHY_BESIDE = /[,;] (?:karon|because|কারণ) .+$/isu

/** "I called Nasrin from Little Star School": a lead may be called as a colleague is. */
const withoutNamed = (request: Request, skill: Skill, values: Record<string, string | undefined>) => ({
  ...request,
  // as it was typed: of the lead Tania Sultana, “Sultana” may be Shirin Sultana
  people: request.people.filter(({ at, end }) => {
    const typed = request.text.slice(at, end)
    return !slotsOf(skill).some(([name, { names }]) => names && values[name]?.includes(typed))
  }),
})

/** "Taka dewa baki" and "taka baki" are opposites in nearly the same words: of two skills that hear such forms, one did. */
const areToldApart = (one: Skill, other: Skill) =>
  one.module === other.module && one.hears !== undefined && other.hears !== undefined

/** A name may be cut short, or spelled in several ways in Bangla letters: whose it is was found out where it stands. */
const withNamesRead = ({ text, people }: Request, skill: Skill, said: Record<string, string | undefined>) =>
  Object.fromEntries(
    Object.entries(said).map(([name, value]) => {
      const isName = skill.takes[name]?.kind === 'person' && value
      // "Tanvir and Rafi" are two
      const whose = isName
        ? people.find(({ at, end }) => text.startsWith(value, at) && at + value.length <= end)
        : undefined
      return [name, whose?.text ?? value]
    }),
  )

/** "How much leave did Production take?" is heard as if that were somebody. */
const isOfGroup = (call: ReadCall, skill: Skill, values: Record<string, string | undefined>) =>
  slotsOf(skill).some(([name, { kind }]) => kind === 'person' && groupNamed(call, values[name] ?? ''))

/** "Post a notice that the lift won't work": what it is to say turns nothing around, nor does what is to be done. */
function before(thinking: Thinking, { title, text = title }: Record<string, string | undefined>): Thinking {
  const { request } = thinking
  // "remind me to send it tomorrow to the bank": a day may have been taken out of its middle
  const at = text ? request.text.indexOf(text.split(' ', 2).join(' ')) : -1
  if (!text || at < 0) return thinking
  // "… check korar task add koro": what it is to say stands first
  const isWish = (word: Word) => (at ? word.end <= at : word.at >= text.length)
  const words = request.words.filter(isWish)
  return at || words.length ? { ...thinking, request: { ...request, words } } : thinking
}

/** "Where is my training certificate?" reads like a paper of one's own, and nearly all who ask that mean another skill. */
function isUnlikely({ index, request }: Thinking, skill: Skill) {
  const likely = likelySkillsFor(index, request)
  const [best] = likely
  const own = likely.find(one => one.skill === skill)
  // "kal asbo na, casual chuti den" asks for leave either way
  const isSameThing = skill.cancelledBy !== undefined && best?.skill?.cancelledBy === skill.cancelledBy
  return (
    !isSameThing &&
    skill.name !== 'open_page' &&
    best?.skill !== undefined &&
    !areToldApart(skill, best.skill) &&
    best.chance > SURELY &&
    isSupported(index, request, best.skill) &&
    (own?.chance ?? 0) < HARDLY
  )
}

/** Such a form may stand in a sentence that wants no change: "Karim asked for a letter", "never ask for a letter". */
function isTurned({ request, index }: Thinking, skill: Skill, values: Record<string, string | undefined>) {
  const { words, days, people, isQuestion } = request
  // "Tareq Aziz ke reject koro" asks for nobody
  const named = Object.values(values).flatMap(value => value?.toLowerCase().split(' ').at(-1) ?? [])
  const isWhom = ({ typed }: Word, place: number) =>
    /^(?:ke|কে)$/.test(typed) && [...named, ...ALL_OF_THEM].includes(words[place - 1]?.typed ?? '')
  // "Never call them again" is a wish of its own
  const isNever = index.phrasesOf.get(skill)?.some(phrase => phrase.words.some(denies))
  const turns = (word: Word, place: number) =>
    (asks(word) && !isWhom(word, place)) || (denies(word) && !isNever)
  if (isQuestion || hasCondition(request) || words.some(turns)) return true
  const first = words.find(word => !saysLittle(word) && !isAmong(days, word))
  if (!first) return false
  const isOwn = index.phrasesOf
    .get(skill)
    ?.some(phrase => phrase.words.some(({ typed }) => typed === first.typed))
  // "Give Karim's tasks to Rafi", "give Karim leave on Sunday" and "let Rafi take them" tell nothing of him
  const isGiven =
    words[0]?.typed === 'let' ||
    GIVE_AT_END.test(request.text) ||
    IN_THEIR_NAME.test(request.text) ||
    (tellsToChange(request) && (first !== words[0] || /^'s\b/.test(request.text.slice(first.end))))
  const tellsOfHim = isAmong(people, first) && !isGiven
  // "Tell the supervisors that …", "let my team know …"
  const isOrder = TO_TELL.test(request.text) || isWishFrom(request, first)
  return meansOther(first) || tellsOfHim || (first.isPast && !isOwn) || !isOrder
}

/** "Sob operator ke bolo mask porte" as well */
const TO_TELL = /^(?:tell|let .{2,80}? know)(?!\p{L})|^(?:sh?ob|সব) .{2,40}?(?:ke|কে) (?:bol|jana|বল|জানা)/iu

/** "Fahim er lead gulo Tasnim ke dao", "Nusrat er jonno ekta kaj dao: …" */
const GIVE_AT_END = /\s(?:dao|daw|den|din|দাও|দেন|দিন)(?:\s?:|[\s.!।]*$)/iu

/** "Nadia r naam e ekta task banao" */
const IN_THEIR_NAME = /(?:r|র) (?:na+m ?e|নামে) .*(?:task|kaj|টাস্ক|কাজ)/iu

const WORD_FOR_WORD = 0.95

/** Two changes that fit nearly alike leave it open which is meant. */
const NEARLY = 0.05

function meant({ call, turn }: Pick<Thinking, 'call' | 'turn'>, close: Match[]) {
  const sure = close.filter(({ isSure }) => isSure)
  const isFor = ({ skill }: Match) => turn.skills.includes(skill)
  const [best, next] = sure
  if (!best || isWeak(call, best, close)) return undefined
  // of two that fit alike, such as for a team and for everybody, the one that they may have
  if (!isFor(best))
    return sure.find(one => isFor(one) && best.score - one.score < NEARLY && !changes(call, one.skill))
  // "Tell Karim I will be late" has the words of a question about him, and says what to do
  const told = sure.find(one => isFor(one) && changes(call, one.skill))
  if (told && !changes(call, best.skill) && best.score - told.score < 2 * NEARLY) return told
  const isOpen =
    next && best.score - next.score < NEARLY && [best, next].every(({ skill }) => changes(call, skill))
  return isOpen ? undefined : best
}

/**
 * Where little fits, whatever fits as well may be meant: "Whose salary is pending?" isn't "Whose salary went up?" And "Whose
 * leave is left?" isn't about requests, as it is asked in the words of one's own leave.
 */
const isWeak = (call: ReadCall, best: Match, close: Match[]) =>
  best.score < TOO_WEAK ||
  close.some(
    one =>
      one !== best &&
      !changes(call, one.skill) &&
      (one.isOther
        ? best.isOpen && one.score > best.score + NEARLY && one.chance > best.chance
        : best.score < WEAK &&
          one.score > best.score - NEARLY &&
          one.misses - best.misses < ALMOST_NOTHING &&
          !one.isAnybodys &&
          !isInOwnWords(one)),
  )

/** Anything may be what people fill in in their own words. */
export const isInOwnWords = ({ skill, values }: Match) =>
  slotsOf(skill).some(([name, { kind }]) => kind === 'text' && values[name])

const [TOO_WEAK, WEAK] = [0.56, 0.7]

/** "No, who is off tomorrow?": what begins with a no only looks something up. */
function correctedRequest({ call, turn, index, request, read }: Thinking): Use[] {
  const right = rightIn(request.text)
  const whole = right && meant({ call, turn }, matches(call, index, read(right)))
  return whole && !changes(call, whole.skill) ? [toUse(whole.skill, whole.values)] : []
}

/** "More than last month?": looked up for both times, one below the other. */
function forBothTimes(thinking: Thinking): Use[] {
  const { call, turn, index, request, last, read } = thinking
  const compared = timesCompared(request)
  if (!compared) return []
  const { what, than } = compared
  const before = isJustBefore(turn, last) ? lastSkill(thinking) : undefined
  // "late kom?" after a question about who is late is about them, too
  // it holds any two times against each other, so only what is asked tells which figures
  const isComparer = turn.skills.some(({ comparedBy }) => comparedBy?.skill === before?.name)
  const goesOn =
    before &&
    !(isComparer && what) &&
    wordsOf(what).every(word => saysLittle(word) || index.wordsOf.get(before)?.has(word.stem))
  const anew = what ? meant({ call, turn }, matches(call, index, read(`${what} ${than}`))) : undefined
  // after rent, “less on electricity than in November?” names another cost
  const isSame = last && anew?.skill.name === last.skill
  const asked = goesOn ? (isSame ? { ...last, values: { ...last.values, ...anew.values } } : last) : anew
  const skill = turn.skills.find(one => one === asked?.skill || one.name === asked?.skill)
  const time = slotsOf(skill).find(([, { kind }]) => isTime(kind))?.[0]
  if (!asked || !skill || !time || changes(call, skill)) return []
  // "Salaries in October?", "more than last month?": October was asked about
  const told = goesOn && asked.values[time] ? String(asked.values[time]) : undefined
  const now =
    compared.now ?? (told && !isSameTime(call, told, than) ? told : (compared.usual ?? compared.running))
  const [, other] = timesOf(skill).map(([name]) => name)
  if (isComparer && goesOn && now && other)
    return [toUse(skill, { ...asked.values, [time]: now, [other]: than })]
  const inOne = now && comparedInOne(thinking, skill, asked.values, { now, than })
  if (inOne) return [inOne]
  return [now, than].map(when => toUse(skill, { ...asked.values, ...(when && { [time]: when }) }))
}

/** Where a skill holds both times against each other, it tells each of them as well. */
export function comparedInOne(
  thinking: Thinking,
  { comparedBy }: Skill,
  asked: Use['values'],
  { now, than }: Record<'now' | 'than', string>,
): Use | undefined {
  const compares = thinking.turn.skills.find(({ name }) => name === comparedBy?.skill)
  if (!compares) return undefined
  const said = saidFor(thinking, compares, kind => kind === 'choice')
  const before = slotsOf(compares).flatMap(([name, { options }]) => {
    const value = asked[name]
    return value && (!options || options[String(value)]) ? [[name, value]] : []
  })
  const values = { about: comparedBy?.about, ...Object.fromEntries(before), ...said }
  const [when = '', other = ''] = timesOf(compares).map(([name]) => name)
  return toUse(compares, { ...values, [when]: now, [other]: than })
}

/** "Ei mashe koyta lead jitsi goto masher tulonay": the same of what was understood in other words */
export function withBothTimes(thinking: Thinking, uses: Use[]): Use[] {
  const { call, turn, index, request } = thinking
  const [use, ...others] = uses
  const compared = timesCompared(request)
  const skill = turn.skills.find(({ name }) => name === use?.skill)
  const time = slotsOf(skill).find(([, { kind }]) => isTime(kind))?.[0]
  if (!use || others.length || !compared?.what || !skill || !time) return uses
  // "Did we spend less on rent in December than in November?"
  const inOne =
    compared.now && comparedInOne(thinking, skill, use.values, { now: compared.now, than: compared.than })
  if (inOne) return [inOne]
  if (skill.comparedBy || turn.skills.some(one => one.comparedBy?.skill === skill.name)) return uses
  if (changes(call, skill) || index.wordsOf.get(skill)?.has('than')) return uses
  const now = compared.now ?? compared.usual ?? compared.running
  return [now, compared.than].map(when => toUse(skill, { ...use.values, ...(when && { [time]: when }) }))
}

/** "Did we earn more than last month?": that is held against this one. */
export function heldAgainst(thinking: Thinking, use: Use): Use {
  const { turn, request } = thinking
  const { what = '', usual, than = '', now: named } = timesCompared(request) ?? {}
  const now = named ?? (than && toldInstead(thinking, use, { what, than })) ?? usual
  const isFor = turn.skills.some(({ comparedBy }) => comparedBy?.skill === use.skill)
  if (!now || !isFor || use.values.other) return use
  const [when = '', other = ''] = timesOf(turn.skills.find(({ name }) => name === use.skill)).map(
    ([name]) => name,
  )
  return { ...use, values: { ...use.values, [when]: now, [other]: than } }
}

/** "What did Sumi get in November?", "why less than October?": November, as nothing but why is asked */
function toldInstead(thinking: Thinking, use: Use, { what, than }: { what: string; than: string }) {
  const before = justLookedUp(thinking)
  const [time] = timesOf(before?.skill).flatMap(([name]) => before?.values[name] ?? [])
  const isOfLast = before?.skill.comparedBy?.skill === use.skill
  const isOnlyWhy = wordsOf(what).every(word => saysLittle(word) || asks(word))
  return time && isOfLast && isOnlyWhy && !isSameTime(thinking.call, String(time), than)
    ? String(time)
    : undefined
}

function isSameTime(call: ReadCall, ...times: string[]) {
  const [one, other] = times.map(time => daysIn(time, clockOf(call))[0])
  return one !== undefined && one.from === other?.from && one.to === other.to
}

const MOST_NAMED = 5

/** "How much leave do Karim and Rahim have?", "Who is off today and on Sunday?": looked up for each of them. */
function forEach(thinking: Thinking): Use[] {
  const { call, turn, index, request } = thinking
  const named = request.people.length > 1 ? 'people' : 'days'
  const spans = request[named]
  // "Friday, not Thursday" asks for one of them
  if (spans.length < 2 || spans.length > MOST_NAMED || request.words.some(denies)) return []
  // "How long did Sumi and Hasina work?" is one question
  const isOneList = spans.every(
    ({ at }, place) => !place || ALSO.test(request.text.slice(spans[place - 1]?.end, at)),
  )
  if (!isOneList && asksForTwoThings(thinking)) return []
  const each = spans.map(span => {
    const words = request.words.filter(word => isAmong([span], word) || !isAmong(spans, word))
    return meant({ call, turn }, matches(call, index, { ...request, [named]: [span], words }))
  })
  const [first] = each
  return first && !changes(call, first.skill) && each.every(one => one?.skill === first.skill)
    ? each.flatMap(one => (one ? toUse(one.skill, one.values) : []))
    : []
}

/** "Who is late today and who is on leave tomorrow?" */
const asksForTwoThings = (thinking: Thinking) => oneAfterTheOther(thinking).length > 1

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

/** `wishFor` knows what is wanted where only the first of those who are named one after the other, or of the days, is there. */
function forEachNamed(thinking: Thinking, wishFor: (first: Thinking) => Use | undefined): Use[] {
  const { call, turn, request, asIf } = thinking
  for (const [kind, spans] of [['person', request.people] as const, ['days', request.days] as const]) {
    const named = namedTogether(request.text, spans)
    const [first, last] = [named[0], named.at(-1)]
    if (!first || !last || named.length < 2 || named.length > MOST_NAMED) continue
    const use = wishFor(asIf(request.text.slice(0, first.end) + request.text.slice(last.end)))
    const skill = turn.skills.find(({ name }) => name === use?.skill)
    const slot = slotsOf(skill).find(([, one]) => one.kind === kind)?.[0]
    if (!use || !skill || !slot || use.values[slot] !== first.text) continue
    if (!changes(call, skill)) {
      // "… and who is late?" is another question
      const asksMore = request.words.some(
        (word, place, words) => word.at > last.end && asks(word) && joins(words[place - 1] ?? word),
      )
      if (kind === 'person' && !asksMore) return usesOn(skill, use, slot, named)
      continue
    }
    const among = kind === 'person' && skill.takes.among && { among: AMONG_OTHERS }
    if (OF_EACH.has(skill.module))
      return usesOn(skill, { ...use, values: { ...use.values, ...among } }, slot, named)
    // they are asked which of them
    const all = request.text.slice(first.at, last.end)
    if (kind === 'person') return [{ ...use, values: { ...use.values, [slot]: all } }]
  }
  return []
}

/** There people get something of their own; a lead or a piece of work has one owner. */
const OF_EACH = new Set<Skill['module']>(['chat', 'time', 'documents', 'training', 'people'])

/**
 * "Tell Mahmud I can't come and ask Fahim to take my calls", "finish the first one and move the second to Monday": each wish by itself,
 * where all of them are understood.
 */
function oneByOne({ call, turn, request, asIf }: Thinking): Use[] {
  if (request.isQuestion) return []
  const isChange = ({ skill, values }: Use, isLast: boolean) =>
    turn.skills.some(
      one =>
        one.name === skill &&
        changes(call, one) &&
        // what somebody is to read or do may go on with any wish
        (isLast || !slotsOf(one).some(([name, slot]) => isFreeText(slot) && values[name])),
    )
  for (const [texts, isWritten] of [
    [tellingsIn(request), true],
    [tasksIn(request), true],
    [ordersIn(request.text), false],
  ] as const) {
    if (texts.length < 2 || texts.length > MOST_WISHES) continue
    // "give PRO-9 to Shirin and make it due on Sunday" goes on with the first, and not with an earlier card
    const each = texts.map((text, place) => understand({ ...asIf(text), ...(place && { last: undefined }) }))
    const isAll = each.every(
      (uses, place) =>
        uses.length && uses.every(use => isChange(use, isWritten || place === each.length - 1)),
    )
    if (isAll) return each.flat()
  }
  return []
}

/** "Imran leave ok, tell him to enjoy it", "need leave tomorrow, inform Nusrat": both are wanted, where "I am sick" only says why. */
function withWishBefore({ call, turn, index, request, asIf }: Thinking): Use[] {
  const wish = request.before ? asIf(request.before) : undefined
  if (!wish) return []
  const { text, words } = wish.request
  // "Can't come tomorrow, tell Nusrat": where that alone prepares something, telling somebody doesn't take its place
  const isDated = (skill: Skill, values: Use['values']) =>
    slotsOf(skill).some(([name, { kind }]) => isTime(kind) && values[name])
  const prepared = turn.skills.flatMap(skill => {
    const values = skill.guides && skill.hears?.(text)
    return values && isDated(skill, values) ? [toUse(skill, values)] : []
  })
  if (!prepared.length)
    prepared.push(
      ...understand(wish).filter(use =>
        turn.skills.some(
          one => one.name === use.skill && one.guides && index.isForAsker(one) && isDated(one, use.values),
        ),
      ),
    )
  if (prepared[0]) {
    const [reader] = request.people
    const letter = reader ? `message ${reader.text}: ${request.before}` : request.text
    return [prepared[0], ...understand(asIf(letter))]
  }
  const isOnlyTold = !tellsToDo(text) && (words.some(({ isPast }) => isPast) || TELLS_HOW_IT_IS.test(text))
  if (isOnlyTold || !(wantsItDone(index, wish.request) || DECIDES.test(text))) return []
  const understood = understand(wish)
  const wanted = understood.length ? understood : inOtherWords(wish)
  const isWanted = ({ skill }: Use) =>
    turn.skills.some(
      one =>
        one.name === skill &&
        one.module !== 'chat' &&
        changes(call, one) &&
        // "I'm sick today, tell Nusrat"
        !(index.isForAsker(one) && one.hears?.(text)),
    )
  const told = wanted.length && wanted.every(isWanted) ? understand(asIf(request.text)) : []
  // nobody reads that Shirin's leave is ok where none of hers waits
  const isOfOthers = wanted.every(use =>
    turn.skills.some(one => one.name === use.skill && !index.isForAsker(one)),
  )
  return told.length
    ? [...wanted, ...told.map(use => (isOfOthers ? { ...use, isOnlyAfter: true as const } : use))]
    : []
}

/** "Rafi is sick today, let his manager know", "she forgot to check out, tell her" */
const TELLS_HOW_IT_IS =
  /(?<!\p{L})(?:(?:is|are|am|was|were|has)(?! (?:ok|okay|fine)(?!\p{L}))|forgot|osust?ho|অসুস্থ)(?!\p{L})/iu
const DECIDES = /(?<!\p{L})(?:approve|reject|decline)(?!\p{L})/iu

/** "Finish MER-5, MER-9 too", "approve Sumi's leave and decline Hasina's": what is left out the second time is that of the first. */
function ordersIn(text: string) {
  const [first = '', ...others] = text.split(BETWEEN).filter(part => part.trim())
  // "Approve all leave except Sumi's and Hasina's": hers is left out as well
  if (exceptionIn(first) && others.some(part => ONLY_WHOSE.test(part) && !tellsToDo(part))) return []
  const [, verb = '', itsWhat] = /^\s*(\S+)(?:.*?['’]s (\p{L}+))?/su.exec(first) ?? []
  // "Approve Imran's and Salma's leave", "approve Imran and Salma's leave": his is leave as well, and nothing else that waits
  const lacksWhat = !itsWhat && (ONLY_WHOSE.test(first) || DECIDES_FOR_ONE.test(first))
  const [, what = ''] = lacksWhat ? (/['’]s (\p{L}.*)/su.exec(others.at(-1) ?? '') ?? []) : ['', itsWhat]
  const begin = lacksWhat && what ? `${first.replace(/(?:['’]s)?\s*$/, "'s")} ${what}` : first
  const each = others.map(part => {
    const whole = ONLY_WHOSE.test(part) ? `${part} ${what}` : part
    if (tellsToDo(part)) return whole
    return ONLY_WHOSE.test(part) || BEGINS_WITH_THING.test(part) ? `${verb} ${whole}` : ''
  })
  return each.every(Boolean) ? [begin, ...each] : []
}

const DECIDES_FOR_ONE = /^\s*(?:approve|reject|decline|accept) [\p{L}\p{M}]+(?: [\p{L}\p{M}]+)?\s*$/iu

/** "MER-9 …", "Moriom's letter" */
const BEGINS_WITH_THING = /^(?:[A-Z][A-Z\d]*-\d|(?!(?:it|that|s?he|let|wh\w+|there)['’])\p{L}+['’]s )/iu

const MOST_WISHES = 4

const isOfFirst = (word: Word) =>
  meansOther(word) || /^(?:it|its|seta|setar|oitar|সেটা|সেটার|ওটার|তাদের|তাদেরকে)$/.test(word.typed)

/** "Who is off and what is due this week" */
function oneAfterTheOther(thinking: Thinking): Use[] {
  const { call, index, request, read } = thinking
  const parts = request.text.split(BETWEEN).filter(part => part.trim())
  if (parts.length < 2 || parts.length > MOST_WISHES) return []
  // "Who is my manager and what's her number?"
  let about = thinking.earlier ?? request.people[0]?.text
  let first: Skill | undefined
  const each = parts.flatMap((part, place) => {
    const one = read(part, about)
    about = one.people[0]?.text ?? about
    // "Which job has most applicants, and who is its manager?": nobody knows whose before the first is answered
    if (place && !one.people.length && one.words.some(isOfFirst)) return [undefined]
    // "My boss shouts at me, what should I do?" is one question
    if (place && one.words.every(word => saysLittle(word) || asks(word) || HOW_LONG.test(word.typed)))
      return []
    const found = meant(
      thinking,
      matches(call, index, { ...one, isQuestion: one.isQuestion || request.isQuestion }),
    )
    // "When is her interview, and who takes it?" asks for nobody's leave
    const likely = likelySkillsFor(index, one).find(({ skill }) => skill === found?.skill)
    const isDoubtful = (likely?.chance ?? 0) < DOUBTED || (ONLY_WHOSE.test(part) && found?.skill !== first)
    if (place && found && isDoubtful) return [undefined]
    first ??= found?.skill
    return found
  })
  const sure = each.filter(one => one !== undefined)
  if (!sure.length || sure.length < each.length) return []
  const letter = sure[0] && letterToEnd(thinking, sure[0])
  if (letter) return [letter]
  // "Who is off and what is due this week": days at the end are those of all
  const last = JOINED.test(request.text) ? read(parts.at(-1) ?? '').days[0]?.text : undefined
  // "… and tell her to come back on Tuesday": those that she reads are hers alone
  const isWritten = ([name, { kind }]: ReturnType<typeof slotsOf>[number]) =>
    kind === 'text' && last !== undefined && sure.at(-1)?.values[name]?.includes(last)
  const days = slotsOf(sure.at(-1)?.skill).some(isWritten) ? undefined : last
  return sure.map(({ skill, values }) => {
    const slot = slotsOf(skill).find(([, { kind }]) => kind === 'days')?.[0]
    return toUse(skill, { ...(days && slot && { [slot]: days }), ...values })
  })
}

/** "Message Nusrat: I have a fever, I can't come": behind a colon, all is hers to read. */
function letterToEnd({ request: { text, before } }: Thinking, { skill, values }: Match): Use | undefined {
  const slot = writesToOthers(skill) && slotsOf(skill).find(([, { goesOn }]) => goesOn)?.[0]
  const at = slot ? text.indexOf(String(values[slot])) : -1
  return slot && at > 0 && (before || text.slice(0, at).includes(':'))
    ? toUse(skill, { ...values, [slot]: text.slice(at) })
    : undefined
}

/** "Approve Rafi's leave, reject Lipi's": hers is leave as well, and no application. */
const ONLY_WHOSE = /['’]s[\s.!?]*$/

const JOINED = /(?<!\S)(?:and|also|plus|ar|ebong|আর|এবং)(?!\S)/i

/** "When will I get my salary, I have to pay house rent": why they ask may name something else that can be looked up. */
function besideReason(thinking: Thinking, skill: Skill) {
  const { call, index } = thinking
  const question = changes(call, skill) ? undefined : questionAlone(thinking)
  if (!question) return undefined
  const found = meant(thinking, matches(call, index, question))
  const [likeliest] = likelySkillsFor(index, question)
  const isSure = likeliest?.skill === found?.skill && (likeliest?.chance ?? 0) > SURELY
  return found && found.skill !== skill && isSure && !changes(call, found.skill) ? found : undefined
}

/** "Is my probation over? My landlord asks": the question alone. */
function questionWithReason(thinking: Thinking): Use[] {
  const question = questionAlone(thinking)
  if (!question) return []
  const reason = thinking.request.text.replace(question.text, ' ')
  const whole = meant(thinking, matches(thinking.call, thinking.index, question))
  const uses = whole ? [toUse(whole.skill, whole.values)] : inOtherWords({ ...thinking, request: question })
  // "He shouts at me, what can I do?" asks about just that
  const likely = likelySkillsFor(thinking.index, thinking.request)
  const [likeliest] = likely
  const isWhole =
    whole &&
    whole.score > WORD_FOR_WORD &&
    // "Someone is hurt, who do I call?" asks for no lead
    likely.some(({ skill, chance }) => skill === whole.skill && chance > HARDLY)
  const other = !isWhole && likeliest && likeliest.chance > HALF ? likeliest.skill : undefined
  const whatElse = other && isSupported(thinking.index, thinking.request, other) ? other.name : undefined
  const isOfNothing = likeliest && !likeliest.skill && likeliest.chance > HALF
  return uses.flatMap(use => {
    const skill = thinking.turn.skills.find(one => one.name === use.skill && !changes(thinking.call, one))
    const isMeant =
      skill &&
      (!whatElse || whatElse === use.skill) &&
      (!isOfNothing || isSupported(thinking.index, thinking.request, skill))
    if (!isMeant) return []
    // "My overtime is too low, whom do I talk to?": what it is about stands in the reason
    const chosen = saidFor(thinking, skill, kind => kind === 'choice')
    return { ...use, values: { ...chosen, ...use.values, ...saidInForm(skill, reason) } }
  })
}

/** "Which leads have gone quiet, no contact for 2 weeks?": that is no reason, but says which. */
const saidInForm = (skill: Skill, reason: string) =>
  Object.fromEntries(
    slotsOf(skill).flatMap(([name, { kind, form }]) => {
      const said = kind === 'text' ? form?.exec(reason)?.[0] : undefined
      return said ? [[name, said]] : []
    }),
  )

/** What a request says for those slots of a skill. */
export function saidFor(
  { call, index, request }: Thinking,
  skill: Skill,
  isMeant: (kind: Slot['kind']) => boolean,
) {
  const values = asFor(call, index, request, skill)?.values ?? {}
  return Object.fromEntries(
    slotsOf(skill).flatMap(([name, { kind }]) =>
      isMeant(kind) && values[name] ? [[name, values[name]]] : [],
    ),
  )
}

const HALF = 0.5
