import { daysBetween } from '../../../../model/dates'
import { sumOf } from '../../../../model/numbers'
import { OF_WHOM_IT_IS_SO, type Skill, type Slot, someNot } from '../../../kernel/skill'
import { isStillBefore } from '../asked-back'
import { changes } from '../changes'
import { clockOf } from '../days/company-clock'
import { timeOf } from '../days/time-before'
import type { Use } from '../engine'
import { isHalfMeant, likelySkillsFor, meantBy, subjectsOf } from '../learned'
import { groupNamed, isOfNames } from '../names/groups-named'
import { isAboutMe } from '../names/whose'
import { asFor } from '../reading/match-skill'
import { tellsOfBefore } from '../reading/read-request'
import { asks, counts, saysLittle, saysMuch, type Word } from '../reading/read-words'
import { saidFor } from '../reading/said-for'
import { slotsOf, takesPlace, timesOf, toUse } from '../reading/slots-of'
import { inSpan, isTime, namesSomething } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { FEW, GOES_ON } from './follow-up'
import { lastUses } from './how-it-stands'
import { lastSkill } from './last-used'
import { namesNoThing } from './names-no-thing'
import { neededBefore } from './needed-before'
import { isOfStaff } from './staff-counted'

/**
 * What a question leaves open, as it goes on from the last. "What is Nadia's number", "and email?", "since when?": still hers. "How
 * much did we earn in October?", "what were the expenses?": still then.
 */
export function stillAbout(thinking: Thinking, use: Use): Use {
  const skill = thinking.turn.skills.find(({ name }) => name === use.skill)
  if (!skill || changes(thinking.call, skill)) return use
  const values = {
    ...allBefore(thinking, skill),
    ...neededBefore(thinking, skill, {
      isOpen: leavesOpen(thinking) && !WHOLE.test(thinking.request.text),
    }),
    ...whoseBefore(thinking, skill),
    ...whereBefore(thinking, skill, use),
    ...whenBefore(thinking, skill, use),
    ...choicesBefore(thinking, skill),
    ...use.values,
  }
  return { ...use, values: withoutWhoDid(thinking, skill, values) }
}

/** "Who passed the course?", "and who hasn't started?", "remind those": no longer who passed */
function withoutWhoDid({ request: { text } }: Thinking, skill: Skill, values: Use['values']) {
  const did = slotsOf(skill).find(([, { about }]) => about === OF_WHOM_IT_IS_SO)?.[0]
  return did && someNot.form?.test(text)
    ? Object.fromEntries(Object.entries(values).filter(([name]) => name !== did))
    : values
}

/** "What did delivery cost in December?", "for whom?": asks for nothing new, and so not for all costs. */
function allBefore(thinking: Thinking, skill: Skill) {
  const { last, request } = thinking
  const isOpen = request.words.every(word => saysLittle(word) || asks(word)) && !WHOLE.test(request.text)
  return isOpen && !request.days.length && toldBefore(thinking)?.skill === skill ? last?.values : undefined
}

/** "How much does Jamuna owe?", "since when?": nothing but the last answer tells what that is about. */
export function isOfLast(thinking: Thinking, use: Use) {
  if (!isOfStaff(thinking, use.skill)) return false
  const { skill: name } = use
  const before = toldBefore(thinking)?.skill
  const skill = thinking.turn.skills.find(one => one.name === name)
  const { messages } = thinking.turn
  const isAgain = lastUses(messages).some(use => use.skill === name)
  if (skill && isAskedAnew(thinking, skill)) return true
  if (messages.length > 1 && !isAgain && namesNoThing(thinking.request)) return false
  // "who leads it?" isn't one's own manager
  if (skill && WHO_DOES_IT.test(thinking.request.text) && thinking.index.isForAsker(skill)) return false
  // "koy din?" after a holiday asks for nobody's own attendance
  if (skill && isOnlyOfAsker(thinking, skill)) return false
  if (!before || !skill) return true
  // why salaries are lower says nothing of the profit
  if (ONLY_WHY.test(thinking.request.text)) return skill.module === before.module
  return !(saysNoThing(thinking) || speaksOfOther(thinking, skill)) || Boolean(isOneKind(before, skill))
}

/** "What needs me?", "how many came?": what takes nothing but how it is asked would list the same once more. */
export function isAskedAnew(thinking: Thinking, skill: Skill) {
  const { call, index, request } = thinking
  const before = toldBefore(thinking)?.skill
  return (
    before !== undefined &&
    slotsOf(before).every(([, { form }]) => form) &&
    !changes(call, skill) &&
    request.words.length > 2 &&
    request.words.some(word => saysMuch(word) && !counts(word)) &&
    (likelySkillsFor(index, request).find(one => one.skill === skill)?.chance ?? 0) > SURELY
  )
}

/** What else the part of the product that was just spoken of tells, where that may be meant. */
export function likelyOfLast(thinking: Thinking): Use[] {
  const { call, turn, index, request, last } = thinking
  const before = toldBefore(thinking)?.skill
  if (!before || changes(call, before)) return []
  const near = namesNoThing(request)
    ? undefined
    : likelySkillsFor(index, request).find(
        ({ skill, chance }) =>
          skill?.module === before.module && chance > HARDLY && turn.skills.includes(skill),
      )?.skill
  // what was told of somebody's meetings says how many came as well
  const isOfOther = subjectsNamed(index, request).some(({ module }) => module !== before.module)
  if (!near) return request.words.some(counts) && !isOfOther ? [toUse(before, last?.values ?? {})] : []
  return near.guides || changes(call, near)
    ? []
    : [toUse(near, asFor(call, index, request, near)?.values ?? {})]
}
const HARDLY = 0.03

/** "How many calls did I make?", "koyta baki?": nothing in that speaks of leave, though what is left of it is often asked for so. */
function speaksOfOther({ turn, index, request }: Thinking, skill: Skill) {
  const { text, words } = request
  const telling = words.filter(
    word => saysMuch(word) && !counts(word) && !LEFT_OVER.test(word.typed) && !inSpan(request, word),
  )
  // "how many this year?" after the holidays names nothing but a time
  const isNamed = namesSomething({ ...request, days: telling.length ? request.days : [] })
  if (isNamed || words.length > FEW || skill.module === 'core' || skill.hears?.(text)) return false
  const told = lastUses(turn.messages).flatMap(
    use => turn.skills.find(({ name }) => name === use.skill) ?? [],
  )
  // of two that were just answered, the first, too
  if (told.includes(skill)) return false
  // "ar koyta baki?" after one's calls is far likelier about more of these
  const [likeliest] = likelySkillsFor(index, request)
  const isOfTold = told.some(({ module }) => module === likeliest?.skill?.module && module !== skill.module)
  if (isOfTold && (likeliest?.chance ?? 0) > SURELY) return true
  const subjects = subjectsNamed(index, request)
  // "How many meetings did Rafi have?", "how many came?": people say just that of those who came to work as well
  if (isHalfMeant(index, request, skill) && !subjects.some(({ module }) => module === skill.module))
    return true
  // "When do I get my salary?", "overtime koto dhora hoise": that is of no salary either, so it is asked anew
  if (subjects.some(({ module }) => !told.some(one => one.module === module))) return false
  const shareOf = (word: Word) =>
    sumOf(
      meantBy(index, word).filter(one => one.skill?.module === skill.module),
      ({ chance }) => chance,
    )
  return telling.every(word => shareOf(word) < SOME)
}

/** Of anything something may be left, though of money most say so. */
const subjectsNamed = (...asked: Parameters<typeof subjectsOf>) =>
  subjectsOf(...asked).filter(({ word }) => !LEFT_OVER.test(word.typed))
const LEFT_OVER = writtenSo('^(?:left|remain(?:s|ing)?|baki|বাকি)$')

/** What tells of whoever asks, though they neither say so nor were told of themselves before */
function isOnlyOfAsker({ turn, index, request }: Thinking, skill: Skill) {
  const { text, words } = request
  const isOfAsker = (name: string) => turn.skills.some(one => one.name === name && index.isForAsker(one))
  return (
    index.isForAsker(skill) &&
    !skill.guides &&
    !isAboutMe(request) &&
    !request.people.length &&
    !request.groups.length &&
    words.length <= FEW &&
    !words.some(word => saysMuch(word) && !counts(word) && !inSpan(request, word)) &&
    !skill.hears?.(text) &&
    !lastUses(turn.messages).some(use => isOfAsker(use.skill) || use.values.who === 'me')
  )
}
const [SOME, SURELY] = [0.2, 0.8]

/** "Since when?", "late?": of what was told last, whatever else can be late. */
export function saysNoThing(thinking: Thinking) {
  const before = toldBefore(thinking)?.skill
  const { text } = thinking.request
  if (ONLY_WHY.test(text)) return before !== undefined
  return before !== undefined && (SINCE_WHEN.test(text) || (ONLY_HOW.test(text) && !isOfPeople(before)))
}

const WHO_DOES_IT =
  /^(?:(?:and|so) )?who (?:leads|runs|manages|heads|owns|has|does|handles|made|started) (?:it|this|that|them|these|those)[^\p{L}]*$/iu

/** Colleagues come late, and so do payments, calls and tasks. */
const isOfPeople = ({ module }: Skill) => ['time', 'people', 'insights'].includes(module)

const ONLY_HOW =
  /^(?:(?:and|so|ar|আর) )?(?:how (?:much|many) of (?:it|that|this|them|those) (?:is|are) )?(?:(?:wh(?:o|ich)(?: one)?(?:['’]s| is| are) (?:the )?most|(?:(?:is|are) )?any|kon(?:o|) ?ta|কোনো? ?টা|the|how|too|very|koto|sh?obcheye|সবচেয়ে) )?(?:late(?:st)?|early|most|least|more|less|worst|best|highest|lowest|overdue|deri|besh?i|kom|লেট|দেরি|বেশি|কম)[^\p{L}\p{M}]*$/iu

const MORE_OR_LESS =
  '(?:less|more|lower|higher|low|high|down|up|so|eto|kom|kome|besh?i|bere|এত|কম|কমে|বেশি|বেড়ে)'
/** "Why less?", "eto kom keno" */
const ONLY_WHY = new RegExp(
  `^(?:(?:and|but|so|ar|আর) )?(?:why(?: (?:is|was) (?:it|that))?(?: ${MORE_OR_LESS}){1,2}|(?:${MORE_OR_LESS} ){1,2}(?:keno|কেন)|(?:keno|কেন)(?: ${MORE_OR_LESS}){1,2})[^\\p{L}\\p{M}]*$`.normalize(
    'NFKC',
  ),
  'iu',
)

const SINCE_WHEN =
  /^(?:(?:and|ar|আর) )?(?:(?:since|from|until|till) when|(?:for )?how long|kobe theke|ko(?:to|y) ?din(?: dhore)?|koto ?k(?:kh?|h)on|কবে থেকে|(?:কত|কয়) ?দিন(?: ধরে)?|কত ?ক্ষণ)[^\p{L}\p{M}]*$/iu

/** The last answer and the time it was for, where nothing was said since. */
function toldBefore(thinking: Thinking) {
  const { last } = thinking
  const skill = lastSkill(thinking)
  const [time] = timesOf(skill).flatMap(([name]) => last?.values[name] ?? [])
  return skill && isStillBefore(thinking) ? { skill, time: time && String(time) } : undefined
}

/** A short question right after an answer about such things. */
const isNextOfKind = (thinking: Thinking, skill: Skill) =>
  isOneKind(toldBefore(thinking)?.skill, skill) && thinking.request.words.length <= SHORT

const SHORT = 8

function whoseBefore(thinking: Thinking, skill: Skill) {
  const { request, earlier, last, spoken } = thinking
  const whose = slotsOf(skill).find(([, { kind }]) => kind === 'person')?.[0]
  const isOfAll = request.words.some(({ typed, stem }) => [typed, stem].some(word => OF_ALL.has(word)))
  if (!whose || !earlier || isAboutMe(request) || isOfAll) return {}
  const isOfLastAnswer = Object.values(last?.values ?? {}).includes(earlier)
  // "is Tasnim in?", "how many leads came from Facebook?", "and the website?" has no more to do with her
  const isSpokenOf = isOfLastAnswer || spoken?.likely.includes(earlier)
  const isShort = request.words.length < FEW || OF_THAT.test(request.text)
  const goesOn = GOES_ON.test(request.text) || (isShort && toldBefore(thinking))
  // "how many calls did Fahim make?", "show the leads from referral": everybody's
  // "how much tax was kept back in November?" is asked of all pay, and "how many leave days are left?" of her
  const isOpen = leavesOpen(thinking) || thinking.index.isForAsker(skill)
  const isOfSame = isOfLastAnswer && isOpen && isOfPeopleOrPay(skill) && isNextOfKind(thinking, skill)
  return (isSpokenOf && goesOn) || isOfSame ? { [whose]: earlier } : {}
}

/** "How many days was Moriom absent?", "সেটার টাকা কাটা হয়েছে?": hers, however much follows */
const OF_THAT = writtenSo(
  '^(?:(?:and|so|ar|আর) )*(?:(?:[eo]|sh?e|[eo]i|sh?ei)(?:tar|gul[ao]r)|(?:এ|ও|সে|এই|ওই|সেই)(?:টার|গুল[োা]র))(?![\\p{L}\\p{M}])',
)

export const isOfPeopleOrPay = ({ module }: Skill) => module !== 'leads' && module !== 'projects'

/** "Who pays tax?", "কার বেতন কাটা যাবে?" and "how much tax did we pay?" are about nobody by name. */
const OF_ALL = new Set(
  'who whose whos everybody everyone all person we us our company total mot amra amader sob shob sobai shobai sobar shobar মোট আমরা আমাদের সব সবাই সবার'.split(
    ' ',
  ),
)

/**
 * "How many came in Sewing?", "who was late more than twice this month?": a question that says all that it asks is asked of everybody.
 * "And yesterday?", "who came late?", "how many are off there?" still go on with the last.
 */
const leavesOpen = ({ request: { text, words, days } }: Thinking) =>
  GOES_ON.test(text) || THERE.test(text) || WHY_MORE.test(text) || (!days.length && words.length <= FEW)

/** "Why less than September?" */
const WHY_MORE = writtenSo(
  `^(?:(?:and|but|so|ar|আর) )?(?:why|keno|কেন)(?: (?:is|was) (?:it|that))? ${MORE_OR_LESS}(?![\\p{L}\\p{M}])|(?<![\\p{L}\\p{M}])${MORE_OR_LESS} (?:keno|কেন)[^\\p{L}\\p{M}]*$`,
)

/** "Who is late there?", and not "is there anybody late?" */
const THERE = writtenSo(
  '(?<!(?:^|\\s)(?:is|are|was|were) )(?<![\\p{L}\\p{M}])(?:there|(?:o|s[eh]+)i?kh?ane|(?:ও|সে|ওই)খানে)(?! (?:is|are|was|were) )(?![\\p{L}\\p{M}])',
)

/** "How many are absent in Production?", "and who came late?": there */
function whereBefore(thinking: Thinking, skill: Skill, { values }: Use) {
  const { last, request } = thinking
  if (!leavesOpen(thinking)) return {}
  const told = toldBefore(thinking)?.skill
  const slot = slotsOf(skill).find(([, { kind }]) => kind === 'group')?.[0]
  const before = slotsOf(told).find(([, one]) => takesPlace(one))?.[0]
  // of "operator", more than one are a group
  const named = String((before && last?.values[before]) ?? '')
  const where = [named, `${named}s`].find(one => named && groupNamed(thinking.call, one))
  const isOpen = !request.people.length && !request.groups.length && !WHOLE.test(request.text)
  // "which of them were sick?", "who is on leave today?" is asked of everybody again
  if (isOfNames(named) && !GOES_ON.test(request.text)) return {}
  const isAboutSomebody = slotsOf(skill).some(([name, { kind }]) => kind === 'person' && values[name])
  return slot && where && isOpen && !isAboutSomebody && isNextOfKind(thinking, skill) ? { [slot]: where } : {}
}

/** All of the company, whatever group was spoken of */
export const WHOLE =
  /(?<![\p{L}\p{M}])(?:all|every(?:body|one|where)|company|factory|overall|total|whole|we|sob(?:ai)?|shob(?:ai)?|mot|pura|puro|সব|সবাই|মোট|পুরো|ফ্যাক্টরি|কোম্পানি)(?:te|r|er|তে|র|ের)?(?![\p{L}\p{M}])/iu

/** "Which customers haven't paid?", "who owes the most?": of those, though others owe as well */
function choicesBefore(thinking: Thinking, skill: Skill) {
  const { last, request } = thinking
  const before = toldBefore(thinking)?.skill
  if (!before || !leavesOpen(thinking) || !RANKS.test(request.text) || WHOLE.test(request.text)) return {}
  // "How many sick leaves did we have?", "who took the most?": another skill that tells the same kinds apart
  const choices = slotsOf(skill).filter(
    ([name, { options }]) =>
      options && last?.values[name] && keysOf(options) === keysOf(before.takes[name]?.options),
  )
  return Object.fromEntries(choices.map(([name]) => [name, last?.values[name] ?? '']))
}

const keysOf = (options: Slot['options'] = {}) => Object.keys(options).join()

const RANKS =
  /(?<![\p{L}\p{M}])(?:most|least|biggest|largest|highest|smallest|lowest|sh?obch[ea]y?e|সবচেয়ে)(?![\p{L}\p{M}])/iu

function whenBefore(thinking: Thinking, skill: Skill, { values }: Use) {
  const { call, request } = thinking
  const told = toldBefore(thinking) && latestTold(thinking)
  const time = told && timesOf(lastSkill(thinking)).flatMap(([name]) => told.use.values[name] ?? [])[0]
  const times = timesOf(skill)
  const isNamed =
    request.days.length > 0 || times.some(([name]) => values[name]) || FOR_LONG.test(request.text)
  if (!time || isNamed || !(isNextOfKind(thinking, skill) || areBothOfSales(thinking, skill))) return {}
  const isPast =
    tellsOfBefore(request.text) || request.words.some(word => word.isPast || LEFT.has(word.typed))
  const tellsOfNow = times.some(([, { orNow }]) => orNow)
  // "are we open on Sunday?", "and Eid?" is on another day
  const isSingle = told?.days?.from === told?.days?.to
  if (namesHoliday({ skill: skill.name, values }) && (isSingle || told?.use.skill !== skill.name)) return {}
  // "which customers haven't paid us yet?" isn't about the month of the profit above, nor is “no call yet” about a week
  if ((tellsOfNow && YET.test(request.text)) || isNotOnceYet(request.text)) return {}
  // "what did they buy last year?", "when did they last pay?"
  if (ASKS_LATEST.test(request.text)) return {}
  // "who was late yesterday?", "how late?"
  const isSame = [ONLY_HOW, ONLY_HOW_OFTEN].some(one => one.test(request.text))
  const isNow = !isSame && (OF_NOW.test(request.text) || tellsOfNow)
  // "how much do we spend on rent?" is asked of no month
  const goesOn =
    isSame || GOES_ON.test(request.text) || (leavesOpen(thinking) && reportsWith(skill) !== undefined)
  const clock = clockOf(call)
  const days = told?.days
  const isToCome = days && days.from > clock.today
  if (!days || (isPast ? isToCome : isNow || !goesOn)) return {}
  const length = daysBetween(days.from, days.to) + 1
  // nobody is late several times on one day
  if (length === 1 && HOW_OFTEN.test(request.text)) return {}
  const isHeld = { days: true, month: length <= 31, day: length === 1 }
  const slot = times.find(
    ([, { kind, isOver }]) => isHeld[kind as keyof typeof isHeld] && !(isOver && isToCome),
  )?.[0]
  return slot ? { [slot]: time } : {}
}

/** "How often was I late in January, and how long is Eid?": that has a day of its own. */
export const namesHoliday = ({ skill, values }: Pick<Use, 'skill' | 'values'>) =>
  skill === 'holidays' && Boolean(values.name)

/** "How much did we sell in January?", "who sold the most?": those of the books, and then those who won them */
const areBothOfSales = ({ turn, last, request }: Thinking, { module }: Skill) =>
  module === 'leads' &&
  lastSkill({ turn, last })?.module === 'money' &&
  [request.text, turn.messages.filter(({ who }) => who === 'person').at(-2)?.text ?? ''].every(text =>
    OF_SALES.test(text),
  )
const OF_SALES = writtenSo('(?<![\\p{L}\\p{M}])(?:s[eo]ll|sold|sales?|bi[ck]ri|bikr[iy]|বিক্রি)')

/** "How many did we win this month vs last?", "who sold the most?": this month, though last month was told behind it */
function latestTold({ call, turn, last }: Thinking) {
  const [latest] = lastUses(turn.messages)
    .filter(({ skill }) => skill === last?.skill)
    .map(use => ({ use, days: timeOf(call, turn.skills, use) }))
    .sort((one, other) => (other.days?.to ?? '').localeCompare(one.days?.to ?? ''))
  return latest
}

/** "Which leads has nobody called for long?" says itself since when. */
const FOR_LONG = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?:for|in) (?:(?:so|very|a|too) )*(?:long|while|ages|weeks|months)|(?:onek|bohu) ?din|(?:অনেক|বহু) ?দিন)',
)

/** "Who was absent yesterday?", "who left early?": then as well, though leave may be left. */
const LEFT = new Set(['left', 'forgot', 'missed'])

const OFTEN = '(?:how often|how many (?:times|days)|(?:koto|koy) ?(?:bar|din)|(?:কত|কয়) ?(?:বার|দিন))'
const HOW_OFTEN = writtenSo(`(?<![\\p{L}\\p{M}])${OFTEN}(?![\\p{L}\\p{M}])`)
/** "How many times?", "koto din?" of what was just told */
const ONLY_HOW_OFTEN = writtenSo(`^(?:(?:and|ar|আর) )?${OFTEN}[^\\p{L}\\p{M}]*$`)

/** "When did they last pay?" asks for a day, and "is it paid yet?" how it stands by now. */
const OF_NOW =
  /(?<![\p{L}\p{M}])(?:now|still|yet|current(?:ly)?|when|last|latest|ha(?:s|ve)(?:n'?t)?(?! to )|kobe|kokhon|ekhono?|ache|achhe|sh?esh|এখনও?|এখনো|কবে|কখন|আছে|শেষ)(?![\p{L}\p{M}])/iu

const ASKS_LATEST = writtenSo(
  '(?<!\\p{L})when did (?:\\S+ ){1,4}last \\p{L}|(?<!\\p{L})(?:last|sh?esh)(?: (?:bar|time))? kobe(?!\\p{L})|শেষ(?: ?বার)? কবে(?![\\p{L}\\p{M}])',
)

/** "No call yet", "ekhono call jay nai": in all this time */
export const isNotOnceYet = (text: string) => YET.test(text) && NOT_ONCE.test(text)

const NOT_ONCE = writtenSo(
  '(?<!\\p{L})(?:no|never|not one|without an?) (?:calls?|visits?|meetings?|answers?|messages?)(?!\\p{L})',
  '|(?:call|phone|কল|ফোন) (?:ja[iy]? ?n[ai]i?|kora ho[iy] ?n[ai]i?|যায় ?(?:নি|নাই)|করা হয় ?(?:নি|নাই))',
)
const YET = /(?<![\p{L}\p{M}])(?:yet|still|ekhono|এখনও|এখনো)(?![\p{L}\p{M}])/iu

/**
 * "Salaries in October?", "how much tax?": what is kept back from those, though the books know more taxes. "VAT in October?", "and
 * the sales?": those of the books, and not who sold.
 */
export function ofLastReport(thinking: Thinking, skill?: Skill) {
  const { call, turn, index, request, close, last } = thinking
  const before = toldBefore(thinking)
  const tellsOfSomebody = (one: Skill) => slotsOf(one).some(([, { kind }]) => kind === 'person')
  // "Imran december e koydin chuti nise", "ar koydin baki": his, and not everybody's
  const isOfOne = slotsOf(before?.skill).some(([name, { kind }]) => kind === 'person' && last?.values[name])
  const [word, ...others] = request.words.filter(one => saysMuch(one) && !HOW_MUCH.test(one.typed))
  // "and Sumi?" says whose, and not what; "my leave" is no report on everybody's
  if (!before?.time || !word || others.length || inSpan(request, word) || isAboutMe(request)) return undefined
  const isOther = skill && !isOneKind(before.skill, skill) && !GOES_ON.test(request.text)
  if (isOther || skill?.module === before.skill.module || (skill && changes(call, skill))) return undefined
  const reports = close.filter(
    ({ skill: one, misses, values }) =>
      !misses &&
      turn.skills.includes(one) &&
      !changes(call, one) &&
      !index.isForAsker(one) &&
      isReport(one) &&
      (!isOfOne || tellsOfSomebody(one)) &&
      slotsOf(one).every(([name, { question }]) => !question || values[name]),
  )
  const own = reports.find(one => one.skill.module === before.skill.module)
  return own ?? (skill ? undefined : reports.find(one => isOneKind(before.skill, one.skill)))
}

/** "Who has no contract on file?", "sumir ache?", "does Sumi have one?" */
const HAS_ONE = writtenSo(
  '(?: (?:has|have|got)(?: (?:one|it))?| (?:er )?(?:(?:ki|কি) )?(?:ache|ase|achhe|আছে))(?: (?:ki|কি))?[^\\p{L}\\p{M}]*$',
)

/** "Salaries in October", "and Sumi?": what tells the same of one person */
export function ofSomebody(thinking: Thinking) {
  const { call, turn, request } = thinking
  const before = toldBefore(thinking)
  const [who, ...others] = request.people
  const isAll = request.words.every(word => inSpan(request, word) || saysLittle(word))
  if (!before || !who || others.length || !isAll) return undefined
  const same = turn.skills.find(({ name }) => name === before.skill.ofOne)
  if (!GOES_ON.test(request.text) && !(same && HAS_ONE.test(request.text))) return undefined
  if (same) {
    const [whose, when] = (['person', 'days'] as const).map(
      kind => slotsOf(same).find(([, slot]) => slot.kind === kind)?.[0] ?? '',
    ) as [string, string]
    const then = saidFor(thinking, same, isTime)[when] ?? before.time ?? 'today'
    return { skill: same, values: { [whose]: who.text, [when]: then } }
  }
  if (!before.time) return undefined
  for (const skill of turn.skills) {
    const whose = slotsOf(skill).find(([, { kind, question }]) => kind === 'person' && question)?.[0]
    if (whose && skill.module === before.skill.module && isReport(skill) && !changes(call, skill))
      return { skill, values: { [whose]: who.text } }
  }
  return undefined
}

/** "Which leads did nobody call?", "Fahim er koyta?", "how many of them are Fahim's?": those of him, whatever else he has. */
export function theirsOfThose(thinking: Thinking): Use[] {
  const { call, last, request } = thinking
  const skill = toldBefore(thinking)?.skill
  const whose = slotsOf(skill).find(([, { kind }]) => kind === 'person')?.[0]
  const [who, ...others] = request.people
  if (!last || !skill || !whose || !who || others.length || changes(call, skill) || isOfPeople(skill))
    return []
  const count = HOW_MANY.exec(request.text)
  const isCount = ({ at }: Word) => count && at >= count.index && at < count.index + count[0].length
  const isAll = request.words.every(word => inSpan(request, word) || saysLittle(word) || isCount(word))
  return count && isAll ? [toUse(skill, { ...last.values, [whose]: who.text })] : []
}

const HOW_MANY = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:how many(?: of (?:them|these|those))?|(?:koy|koto) ?(?:ta|ti|gul[ao])|(?:কয়|কত) ?(?:টা|টি|গুলো|গুলা))(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)

const HOW_MUCH = /^(?:much|many)$/

/** It tells of some time, and not only how things stand now. */
const isReport = (skill: Skill) => timesOf(skill).length > 0 && !timesOf(skill).some(([, { orNow }]) => orNow)

const isOneKind = (one: Skill | undefined, other: Skill) =>
  one !== undefined && (one.module === other.module || reportsWith(one)?.includes(other.module))

const reportsWith = ({ module }: Skill) => REPORTS.find(kind => kind.includes(module))

/** What tells of the same months: a figure of one is held against those of the others. */
const REPORTS: Skill['module'][][] = [
  ['money', 'payroll', 'incentives'],
  ['people', 'insights'],
  ['leads', 'incentives'],
]
