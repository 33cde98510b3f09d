import { lowerFirst } from '../../../model/words'
import type { Skill, Slot } from '../../kernel/skill'
import { GOES_ON } from './after-answer/follow-up'
import { refusalOf } from './after-answer/just-refused'
import { justLookedUp } from './after-answer/last-used'
import { namesNoThing } from './after-answer/names-no-thing'
import { neededBefore } from './after-answer/needed-before'
import { placeAlone } from './after-answer/some-of-those'
import { isOfStaff } from './after-answer/staff-counted'
import { isOfLast, saysNoThing } from './after-answer/still-about'
import { ASK_IN_FULL } from './asked-back'
import { changes } from './changes'
import { withBothTimes } from './days/both-times'
import { type Piece, type Use, WHOM_TO_ASK } from './engine'
import { examplesFor } from './examples'
import { isAllButSure, isOfSomethingElse } from './how-sure'
import {
  beginsWithName,
  isAnotherTime,
  isCalledOff,
  isOfOthers,
  isPlainWish,
  isToldWhole,
  namesStranger,
  withoutReason,
} from './in-other-words'
import { isSupported, likelySkillsFor, subjectsOf, wantsItDone } from './learned'
import { CANT_TELL, isTurnedAround } from './left-out'
import { tellsToDo } from './messages/message-first'
import { toldApplicant } from './messages/told-applicant'
import { withKnownNames } from './names/called-by-name'
import { courseAskedAfter } from './names/course-asked'
import { isOfNobodyKnown, WHOM_MEANT } from './names/nobody-known'
import { somebodyAskedAfter } from './names/somebody-asked'
import { isAboutMe, isForAnother } from './names/whose'
import { workAskedAfter } from './names/work-asked'
import { wayAsked } from './reading/asks-way'
import { choiceIn, stemsIn } from './reading/choices'
import { isWish } from './reading/is-wish'
import { ALMOST_NOTHING, asFor, type Match } from './reading/match-skill'
import { isInOwnWords } from './reading/meant'
import { type Request, tellsOfBefore } from './reading/read-request'
import { asks, counts, denies, isNot, isOwn, saysLittle, saysMuch, type Word } from './reading/read-words'
import { halvesOf } from './reading/says-why'
import { asksFirst, slotsOf, toUse } from './reading/slots-of'
import { inSpan, isTime } from './reading/spans'
import { isAskedSo, isStillToCome } from './reading/way-of-asking'
import { isOthersOrOpen, tellsToChange } from './reading/wishes'
import { writtenSo } from './reading/written-so'
import { FOUND_FOR, wordsThatFind } from './search-instead'
import { isOfTheWorld } from './small-talk'
import type { Thinking } from './thinking'
import { ofBothCompared } from './to-each-called'
import { notOfExcepted } from './twists'
import { usesOf } from './understand'
import { whichOf } from './which-of-both'
import { isForColleagues, whoMayKnow } from './who-may-know'

export const IN_COURSE = 'I can’t tell you that myself, but a course that you were given speaks of it:'

/** Where it isn't sure what is meant: why it does nothing, what it found by the words, or what it can help with. */
export async function* otherwise(thinking: Thinking): AsyncGenerator<Piece> {
  const { call, turn, close, asked, request, index } = thinking
  const [best] = close
  const [likeliest] = likelySkillsFor(index, request)
  const near = nearest(thinking)
  if (isNotOurs(thinking))
    return yield { text: `${ONLY_THE_COMPANY}\n${examplesFor(turn.skills, { page: asked.page, most: 2 })}` }
  const toApplicant = await toldApplicant(thinking)
  if (toApplicant) return yield { text: toApplicant }
  if (turn.messages.length > 1 && (ONLY_NEXT.test(request.text) || namesNoThing(request)))
    return yield { text: ASK_IN_FULL }
  // nothing was listed line by line
  if (placeAlone(request.text) !== undefined) return yield { text: WHICH_ONE }
  const somebody = await somebodyAskedAfter(thinking)
  if (somebody?.as === 'to be reached') return yield { use: somebody.use }
  if (somebody && somebody.as !== 'asked after')
    return yield* shown(thinking, somebody.as === 'told of' ? CAN_NOTE_IT : ONLY_TO_COLLEAGUES, [
      somebody.use,
    ])
  const closed = closedTo(thinking)
  // "How many hours did I work?", "is that enough?" asks nothing of the company's money, nor does "why less?" after one's own sales
  if (closed && (saysNoThing(thinking) || isOfSomethingElse(thinking, closed, toUse(closed, {}))))
    return yield { text: ASK_IN_FULL }
  const instead = closed && inPlaceOf(thinking, closed)
  if (instead) return yield* shown(thinking, '', [instead])
  if (closed) {
    yield {
      text: refusalOf(lowerFirst(closed.title.replace(LOOKS, 'see'))),
    }
    if (near.length) yield whichOf(near)
    return
  }
  if (best && turn.skills.includes(best.skill) && isNearlyWish(thinking, best)) {
    const how = examplesFor([best.skill], {}) || examplesFor(turn.skills, { page: asked.page, near })
    return yield {
      text: `I changed nothing, as I'm not sure that you want me to. Tell me what to do in a few words, for example:\n${how}`,
    }
  }
  const way = wayAsked(request.text)
  const [change] = near
  if ((way === 'how' || way === 'should') && change && change === likeliest?.skill && changes(call, change))
    // some things are only done on their page, and then that is the answer
    return yield change.guides
      ? { use: toUse(change, asFor(call, index, request, change)?.values ?? {}) }
      : { text: `${TELL_ME_SO} “${howToSay(change)}”. I changed nothing yet.` }
  const work = await workAskedAfter(thinking)
  if (work) return yield* shown(thinking, work.isSure ? '' : TAKES_IT_SO, work.uses)
  if (somebody) return yield* shown(thinking, TAKES_IT_SO, [somebody.use])
  const page = pageCalled(thinking)
  if (page) return yield { use: { id: 'open_page', skill: 'open_page', values: { page } } }
  const course = await courseAskedAfter(thinking)
  if (course) {
    yield { text: course.isNamed ? TAKES_IT_SO : IN_COURSE }
    return yield { use: course.use }
  }
  const tellsNothing = request.words.every(word => !saysMuch(word) || counts(word) || isOwn(word))
  const isNamed = request.words.every(word => saysLittle(word) || denies(word) || inSpan(request, word))
  const isLikely = near.some(skill => skill === likeliest?.skill) && (likeliest?.chance ?? 0) > HALF
  const isSearched = !tellsNothing && (isNamed || !isLikely) && !GOES_ON.test(request.text)
  const words = isSearched ? await wordsThatFind(thinking) : undefined
  const why = whyNothing(thinking)
  const isLong = request.words.length > MOST_GUESSED
  const where = why === DOES_NOTHING && !near.some(skill => changes(call, skill)) && whereItIsDone(thinking)
  if (where) {
    yield { text: why }
    return yield { use: where }
  }
  const [first] = near
  const isOpen = !first || first.name === WHOM_TO_ASK
  const whom = isOpen && !isLong ? whoMayKnow(thinking) : undefined
  // "Can I swap my shift with Ripon?" isn't answered by who Ripon is
  if (words && !(whom && (request.people.length || isTopicOf(thinking, whom, words)))) {
    yield { text: `${why} ${FOUND_FOR} “${words}”:` }
    return yield { use: { id: 'find', skill: 'find', values: { words } } }
  }
  const likely = tellsNothing || isLong || saysNoThing(thinking) ? undefined : likelyMeant(thinking, near)
  const guessed = likely && isOfLast(thinking, likely) ? likely : undefined
  if (guessed && isOfNobodyKnown(thinking, [guessed])) return yield { text: WHOM_MEANT }
  const both = guessed ? ofBothCompared(thinking, [guessed]) : []
  if (both.length) return yield* shown(thinking, '', both)
  if (guessed)
    return yield* shown(
      thinking,
      guessed.isGuess ? CAN_DO_IT : isAllButSure(thinking, guessed) ? '' : TAKES_IT_SO,
      withBothTimes(thinking, [guessed]),
    )
  if (whom) {
    const { who } = whom.values
    // nothing was refused where just that was asked for
    if (who) yield { text: `${CANT_TELL} ${who} should know:` }
    else if (likeliest?.skill?.name !== whom.skill) yield { text: why === NOT_UNDERSTOOD ? CANT_TELL : why }
    return yield { use: whom }
  }
  if (first && !tellsNothing) {
    // to look it up says more than to ask whether it is meant
    const isOnlyOne = near.length === 1 && first === likeliest?.skill && likeliest.chance > HALF
    const chance = likeliest?.chance ?? 0
    // "if I take Monday off, how much leave is left?": what takes only another year tells the same whatever other days are named
    const isWhenever = chance > ALL_BUT_CERTAIN && request.isQuestion && takesOwnDays(first)
    // "taxes to pay" may sound like a wish, and is surely asked of those
    const isLookedUp = isWhenever || (!tellsToChange(request) && chance > BEYOND_DOUBT)
    const isShown = isOnlyOne && !changes(call, first) && (isLookedUp || !isWish(index, request))
    const looks = isShown && (isWhenever || !isOfAnotherTime(thinking, first)) ? usesOf(thinking, first) : []
    if (looks.length && looks.every(use => isOfLast(thinking, use) && !asksFirst(first, use.values)))
      return yield* shown(thinking, looks.every(use => isAllButSure(thinking, use)) ? '' : TAKES_IT_SO, looks)
    const isOffered =
      first === likeliest?.skill &&
      likeliest.chance > (near.length > 1 ? SURELY : HALF) &&
      changes(thinking.call, first)
    // they said what to do and all that it takes: a card says more than a question whether they mean it
    const asked = isOffered && likeliest.chance > BEYOND_DOUBT && isToldToDo(thinking, first)
    const match = asked ? asFor(call, index, request, first) : undefined
    if (match) return yield* shown(thinking, '', [{ ...toUse(first, match.values), isGuess: true }])
    yield { text: isOffered ? CAN_DO_IT : why }
    return yield whichOf(isOffered ? [first] : near)
  }
  // "Who owes us the most?", "why?"
  if (tellsNothing && (request.isQuestion || request.words.some(asks)) && justLookedUp(thinking))
    return yield { text: ASK_IN_FULL }
  const begin = tellsNothing ? WHAT_THEY_WANT : `${why} Here you can ask me`
  const examples = examplesFor(turn.skills, { page: asked.page, near })
  yield {
    text: examples
      ? `${begin}, for example:\n${examples}`
      : "I'm not sure what you mean, and there is nothing that I can look up for you yet.",
  }
}

/** Days that are named in a form of their own, and no others */
function takesOwnDays(skill: Skill) {
  const times = slotsOf(skill).filter(([, { kind }]) => isTime(kind))
  return times.length > 0 && times.every(([, { form }]) => form !== undefined)
}

/**
 * "Moriom won't come on Saturday, fever. Enter a sick day for her", "… the machine didn't take it, fix it": one half is a plain order, and the
 * rest only tells why. "Fix her pay, her leave was approved" approves nothing.
 */
function isToldToDo({ call, index, request, read }: Thinking, skill: Skill) {
  const values = asFor(call, index, request, skill)?.values ?? {}
  const isOpen = isOthersOrOpen(read(request.text.replace(SAID_THEY_WONT, '')))
  if (asksFirst(skill, values) || isOpen || IS_DONE.test(request.text)) return false
  const isGiven = ({ typed }: Word) =>
    Object.values(values).some(value => value.toLowerCase().includes(typed))
  return halvesOf(request.text).some(half => {
    const order = read(half, request.people[0]?.text)
    const match = asFor(call, index, order, skill)
    const subjects = subjectsOf(index, order).filter(({ word }) => !isGiven(word))
    return (
      match !== undefined &&
      (subjects.length ? isWish(index, order) : tellsToChange(order)) &&
      isPlainWish(index, order, match) &&
      subjects.every(({ module }) => module === skill.module)
    )
  })
}

/** "Rafi kal ashbe na bolse, …": why, and no order of his */
const SAID_THEY_WONT = writtenSo('(?<= (?:na|না)) (?:bol(?:e?ch?h?|s)e|বলে?(?:ছে|সে))(?=[,;।])')

const IS_DONE = writtenSo(
  '(?<!\\p{L})(?:was|were|been|already|got) (?:\\p{L}+ )?\\p{L}+ed(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:kora|de[wy]?a|ne[wy]?a|করা|দেওয়া|নেওয়া) (?:chh?ilo|silo|a[cs]h?e|ase|ho(?:i|ye)(?:s|chh?)e|ছিল|আছে|হয়েছে|হইছে)',
)

const ALL_BUT_CERTAIN = 0.95

const CAN_NOTE_IT = 'I did nothing with that yet. I can write it down:'
const ONLY_TO_COLLEAGUES = 'I wrote nothing, as I can only write to colleagues. This is how to reach them:'

const WHICH_ONE = 'I’m not sure which one you mean. Ask me again with its name.'

/** "And before that?", "and then?", "ar tar age?" wants nothing done, and only the last answer could tell it. */
const ONLY_NEXT = writtenSo(
  "^(?:(?:and|but|so|ar|আর) )*(?:(?:what|who)(?:[’']?s| is| was| comes| came)? )?(?:(?:the )?(?:one|ones|time) )?(?:then|(?:before|after)(?: (?:that|this|it))?|(?:(?:tar|er|তার|এর) )?(?:age|por|pore|আগে|পর|পরে))[^\\p{L}\\p{M}\\p{N}]*$",
)

/** "How do I add a lead?" wants none added yet. */
const TELL_ME_SO = 'You can do that here by telling me, such as'

const howToSay = ({ asked: [said = ''] }: Skill) => said.replaceAll(/\{\w+\}/g, '…')

/** "How many pieces did we sew?" is for whoever leads the sewing, not for what has "pieces" in its name. */
function isTopicOf({ turn }: Thinking, { skill, values }: Use, words: string) {
  const { options = {} } = turn.skills.find(({ name }) => name === skill)?.takes.topic ?? {}
  return values.topic !== undefined && choiceIn(options, stemsIn(words)) === values.topic
}

/**
 * To look something up costs nobody anything, and what is prepared waits for a yes: where only one thing is likely, it is begun
 * rather than offered.
 */
function likelyMeant(thinking: Thinking, near: Skill[]): Use | undefined {
  const { call, index, request } = thinking
  const [likeliest] = likelySkillsFor(index, request)
  const skill = likeliest?.skill
  if (!skill || near[0] !== skill || !isSupported(index, request, skill)) return undefined
  const isChange = changes(call, skill)
  if (likeliest.chance < (isChange ? SURELY : HALF)) return undefined
  const match = asFor(call, index, request, skill)
  // where something is seen holds for everybody's as well
  if (!match || (match.isOfAll && !skill.guides)) return undefined
  if (isChange && isToldWhole(request, skill)) return { ...toUse(skill, match.values), isGuess: true }
  // "I have a fever, I don't need leave"
  if (!request.isQuestion && !request.words.some(asks) && withoutReason(request, match).some(isNot))
    return undefined
  const use = toUse(skill, isChange ? match.values : { ...neededBefore(thinking, skill), ...match.values })
  if (isChange) {
    const isPlain = isPlainWish(index, request, match) && !isOfOthers(index, request, match)
    return isPlain && !isInOwnWords(match) ? { ...use, isGuess: true } : undefined
  }
  // on which page bills are kept holds for whatever bill
  if (skill.guides)
    return isAskedSo(index, request, skill) || !isOfOthers(index, request, match) ? use : undefined
  // "How much bonus does Lipi get?" isn't answered by one's own
  const isHers = index.isForAsker(skill) && request.people.length > 0
  const isOther =
    isOfAnotherTime(thinking, skill) ||
    isStillToCome(request.text, skill) ||
    isHers ||
    beginsWithName(index, request) ||
    namesStranger(index, request, match)
  return isOther || isWish(index, request) || isTurnedAround(thinking, skill) ? undefined : use
}

/** "Everybody's attendance this month" isn't answered by who came today. */
function isOfAnotherTime({ call, index, request }: Thinking, skill: Skill) {
  const match = asFor(call, index, request, skill)
  const { days } = request
  return match !== undefined && days.length > 0 && days.every(day => isAnotherTime(match, day))
}

/** "Look what somebody earns", though not "Look at a document" */
const LOOKS = /^Look(?= (?:wh|how|from))/

/** Words: what is longer was copied from somewhere, and takes long to compare. */
const MOST_GUESSED = 60

export const TAKES_IT_SO = 'This is the nearest that I know:'

/** What they seem to mean and may not have. It may be taken for that by mistake, so nobody is told that they can't do the thing itself. */
function closedTo({ turn, close, index, request }: Thinking) {
  const [best] = close
  const [likeliest] = likelySkillsFor(index, request)
  const isMeant = best?.isSure && likeliest?.skill === best.skill && !isInOwnWords(best)
  const skill = isMeant || (likeliest && likeliest.chance > BEYOND_DOUBT) ? likeliest?.skill : undefined
  return skill && !turn.skills.includes(skill) && isSupported(index, request, skill) ? skill : undefined
}

/** "Goto masher beton koto chilo" is about one's own, "how much were salaries" isn't. */
const OF_THE_COMPANY = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:salaries|payroll|wages|we|our|company|total|everybody|everyone|all|sh?obar|sh?ob|mot|মোট|সবার|সব|আমরা|কোম্পানির?)(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * "How much did we sell?" is answered by the books, and for whoever may not see those by what sellers won: it fits as well. What the
 * company pays in salaries isn't answered by one's own.
 */
function inPlaceOf({ call, turn, close, index, request }: Thinking, closed: Skill): Use | undefined {
  const { skill: name, about } = closed.elseBy ?? {}
  const instead = turn.skills.find(skill => skill.name === name)
  const asked = asFor(call, index, request, closed)
  // "koto bonus pabe Sumi": nobody's own answers that
  const isOfOther = instead?.ofOther && asked?.values.who && asked.values.who !== 'me'
  // "did I read the leave policy?", but not "who hasn't read it?"
  if (instead && !isOfOther && (about || !ASKS_WHO.test(request.text)) && asked?.values.about === about)
    return toUse(instead, {
      ...namedAs(closed, instead, asked?.values ?? {}),
      ...asFor(call, index, request, instead)?.values,
    })
  const best = close.find(({ skill }) => skill === closed)
  const other = close.find(
    ({ skill, score, misses, isOther, isOpen, isTakenAsOwn }) =>
      turn.skills.includes(skill) &&
      !changes(call, skill) &&
      // “who earns the most?” asks for no customers, and the tax on salaries would be taken for them
      (closed.module !== 'payroll' || skill.module === 'payroll') &&
      // how an advance is given tells nobody what Nusrat earns
      !skill.guides &&
      (!OF_THE_COMPANY.test(request.text) || isAboutMe(request) || !index.isForAsker(skill)) &&
      ![misses, isOther, isOpen, isTakenAsOwn].some(Boolean) &&
      score > (best?.score ?? 1) - ALIKE,
  )
  return other && toUse(other.skill, other.values)
}

/** "Has Banani Traders paid?": who may see no customers of the books asks about the lead that is called so. */
function namedAs(closed: Skill, instead: Skill, values: Use['values']): Use['values'] {
  const [from, to] = [closed, instead].map(one => slotsOf(one).find(([, { names }]) => names)?.[0])
  return from && to && values[from] ? { [to]: values[from] } : {}
}

const ALIKE = 0.1
const ASKS_WHO = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:who(?:se|m)?|how many (?:people|of us|(?:on|in|from) (?:my|our))|everybody|everyone|anybody|anyone|ke|kara?|kader|koy ?jon|koto ?jon|sh?obai|কে|কারা?|কাদের|কয় ?জন|কত ?জন|সবাই)(?![\\p{L}\\p{M}])',
)

/** What this person may have and may have meant, the likeliest first. */
export function nearest(thinking: Thinking) {
  const { call, turn, close, index, request } = thinking
  const likely = likelySkillsFor(index, request)
  // most of what nothing here can tell has words of something else
  if (likely[0] && !likely[0].skill && likely[0].chance > MOSTLY) return []
  const near = [
    ...likely.flatMap(({ skill, chance }) => (skill && chance > MAYBE ? skill : [])),
    ...close.flatMap(({ skill, score, chance }) => (score > NEAR && chance > HARDLY ? skill : [])),
  ]
  // "20 jan chuti lagbe na" asks for none
  const isNotNeeded = request.words.some(isNot)
  const meant = near.map(
    skill => (isNotNeeded && turn.skills.find(({ name }) => name === skill.cancelledBy)) || skill,
  )
  return [...new Set(meant)]
    .filter(skill => turn.skills.includes(skill) && !ANYTHING.has(skill.name))
    .filter(({ name }) => name !== WHOM_TO_ASK || isForColleagues(thinking))
    .filter(skill => !isForAnother(thinking, skill) && isOfStaff(thinking, skill.name))
    .filter(skill => !isOnlyTheirs(thinking, skill, near))
    .filter(({ name }) => name !== 'person_warnings' || OF_WARNINGS.test(request.text))
    .filter(
      skill =>
        !changes(call, skill) ||
        !(isCalledOff(index, request, skill) || asksIfDone(request) || WANTS_TO_KNOW.test(request.text)),
    )
    .filter(skill => isSupported(index, request, skill, FAIRLY))
    .slice(0, MOST_OFFERED)
}

/** "গতকাল ৮টায় ঢুকছি, হাজিরা উঠে নাই": who speaks of themselves alone isn't offered the same for somebody else. */
const isOnlyTheirs = ({ index, request }: Thinking, { module, takes }: Skill, near: Skill[]) =>
  isAboutMe(request) &&
  !request.people.length &&
  Object.values<Slot>(takes).some(({ kind, question }) => kind === 'person' && question) &&
  near.some(
    other =>
      other.module === module &&
      index.isForAsker(other) &&
      Object.keys(other.takes).length > 0 &&
      Object.keys(other.takes).every(name => name in takes),
  )

/** "Did Nusrat approve?", "Nusrat approve korse?": nobody who asks that wants to do it. */
const asksIfDone = ({ isQuestion, text }: Request) =>
  isQuestion && (tellsOfBefore(text) || /^(?:has|have)\b/i.test(text))

/** "When does the merchandiser job close?", "merchandiser er abedon kobe bondho hobe" closes none. */
const WANTS_TO_KNOW = writtenSo(
  "^(?:when(?:['’]s)? (?!(?:can|could|may|should|shall) (?:i|we) )|how (?:long|many|much|far) )",
  '|(?<![\\p{L}\\p{M}])(?:kobe|koto ?(?:din|jon|ta)|কবে|কত ?(?:দিন|জন|টা)) (?:[\\p{L}\\p{M}]+ ){0,2}(?:hobe|hobay|hoy|thakbe|ach?he|ase|হবে|হয়|থাকবে|আছে)[^\\p{L}\\p{M}\\p{N}]*$',
)

const [MOST_OFFERED, MOSTLY] = [3, 0.5]
/** What hardly anything speaks for is no choice. */
const FAIRLY = 0.8
/** Nobody is asked whether they mean their warnings who didn't say such a word. */
const OF_WARNINGS = /warn|discipl|show ?cause|sh?[ao]t[ao]rk|ার্নিং|সতর্ক|শোকজ/iu
/** These fit whatever people type. */
const ANYTHING = new Set(['find', 'open_page', 'about_record'])

/** "Who pays my rickshaw fare?" has words of the world, and is asked of the company. */
export function isNotOurs({ asked, index, request }: Thinking) {
  const [likeliest] = likelySkillsFor(index, request)
  return isOfTheWorld(asked.text) && !(likeliest?.skill?.guides && likeliest.chance > SURELY)
}

/** Much of what people ask or want is nothing that anything here is for, and that is said. */
function whyNothing({ index, request }: Thinking) {
  if (tellsToChange(request)) return DOES_NOTHING
  const [likeliest] = likelySkillsFor(index, request)
  if (!likeliest || likeliest.skill || likeliest.chance < SURELY)
    return wantsItDone(index, request) && !request.words.some(asks) ? DOES_NOTHING : NOT_UNDERSTOOD
  return request.isQuestion || request.words.some(asks) ? CANT_TELL : "I can't help with that."
}

const [HALF, SURELY, BEYOND_DOUBT] = [0.5, 0.8, 0.9]

/** "Where do I ask for a certificate?" */
export const CAN_DO_IT = 'I may be able to do that for you.'

export const NOT_UNDERSTOOD = "I'm not sure what you mean."
export const WHAT_THEY_WANT = 'Tell me what you want to know or have done'
export const DOES_NOTHING = "I changed nothing, as I don't know how to do that for you."

const ONLY_THE_COMPANY = "I can't help with that: I only know what is in VexoKX. You can ask me, for example:"

/** "Change the company address to Gazipur": they do that themselves, on its page. Who may do it is told first, where that is known. */
function whereItIsDone({ turn, request }: Thinking) {
  const ways = turn.skills.find(({ name }) => name === 'way_to_do')
  const way = ways?.hears?.(`how do I ${request.text}`)
  // to tell somebody something is understood elsewhere, and much else has its words
  if (ways && way && !tellsToDo(request.text) && !String(way.act).startsWith('tell ')) return toUse(ways, way)
  // "change Nadia's job title to …" is no matter of the page Jobs, nor "Lipi came 20 minutes late" of that of minutes
  if (request.people.length) return undefined
  const skill = turn.skills.find(({ name }) => name === 'where_done')
  const thing = choiceIn(skill?.takes.thing?.options ?? {}, request.stems)
  return skill && thing && !ONLY_LOOKED_AT.has(thing) ? toUse(skill, { thing }) : undefined
}

/** Nothing is changed there, though much that people want changed has their words: "5 jon lagbe" names colleagues. */
const ONLY_LOOKED_AT = new Set([
  ...['people.directory', 'people.payslips', 'insights', 'projects.insights', 'hiring.analytics'],
  ...['money.fs', 'leads.team'],
])

/** "Payroll", and nothing more, is a page. */
function pageCalled({ turn, request }: Thinking) {
  const open = turn.skills.find(({ name }) => name === 'open_page')
  const pages = Object.entries<string[]>(open?.takes.page.options ?? {})
  return pages.find(([, names]) => names.some(name => stemsIn(name) === request.stems))?.[0]
}

/** From there on a skill may be what was meant, by what people say and by its words; those alone tell little. */
const [MAYBE, HARDLY, NEAR] = [0.1, 0.03, 0.4]

/** "Can I get Friday off?" may be a question or a wish. */
const isNearlyWish = ({ call, request }: Thinking, { skill, score, misses }: Match) =>
  changes(call, skill) &&
  score > 1.5 * NEAR &&
  misses < ALMOST_NOTHING &&
  !request.isQuestion &&
  !request.words.some(asks)

export async function* shown(thinking: Thinking, text: string, uses: Use[]): AsyncGenerator<Piece> {
  yield { text }
  for (const use of uses) yield { use: notOfExcepted(thinking, (await withKnownNames(thinking, use)) ?? use) }
}
