import { monthYear, todayBd, WEEKDAY_ABBR } from '../../../model/dates'
import { givenName } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import { numbersSaid } from '../../../model/numbers-said'
import type { ReadCall } from '../../kernel/call'
import { namedIn, WITHOUT } from '../../kernel/left-out'
import { saysState } from '../../kernel/settled'
import { type Skill, somePart } from '../../kernel/skill'
import { ANY_TIME_OF_DAY } from '../../kernel/time-of-day'
import { JOINED_ENDING } from '../../people'
import { askedNext } from './after-answer/asked-next'
import { countedAgain } from './after-answer/counted-again'
import { firstDayIn } from './after-answer/day-told'
import { GOES_ON } from './after-answer/follow-up'
import { isJustBefore } from './after-answer/how-it-stands'
import { saysByHowMuch } from './cards/moved-by'
import { rightIn } from './cards/what-is-right'
import { changes } from './changes'
import { countOf, MODDHE, weekdayCalled } from './days/day-words'
import { type Said, type Turn, type Use, WAITS } from './engine'
import { isKnownWord, isSaidFor, likelySkillsFor, meantBy, subjectsOf } from './learned'
import { emptyGroupIn, groupNamed, isOwnTeam, strangeGroupIn } from './names/groups-named'
import { isHeard } from './names/meant-by-name'
import { isAddressing } from './names/people-named'
import { teamLeftOut } from './names/their-team'
import { isForAnother } from './names/whose'
import { inTitles } from './names/work-words'
import { choiceIn, stemsIn } from './reading/choices'
import { asFor } from './reading/match-skill'
import { toldBeforePlan } from './reading/planned-days'
import { BETWEEN, questionAlone } from './reading/question-alone'
import type { Request } from './reading/read-request'
import {
  asks,
  comparable,
  isMereVerb,
  isNot,
  joins,
  meansOther,
  saysLittle,
  saysMuch,
  type Word,
  withoutCase,
  wordsOf,
} from './reading/read-words'
import { halvesOf, onlySaysWhy } from './reading/says-why'
import { daysSaid } from './reading/skill-index'
import { slotsOf, takesPlace, toUse } from './reading/slots-of'
import { inSpan, isAmong, isTime, type Span } from './reading/spans'
import { writtenSo } from './reading/written-so'
import { isSorted, pointsIn } from './sorted-as-asked'
import { type Thinking, think } from './thinking'
import { twistIn } from './twists'
import { chosenOf, isChoice } from './which-of-both'
import { limitIn } from './within-limit'
import { TELLS_NONE } from './without-those-named'

/**
 * An answer that tells nothing of a part of the question says so: "Who was absent more than 3 days?" isn't answered by all who
 * were absent.
 */
export function withWordsIgnored(call: ReadCall, turn: Turn, answer: string) {
  const { messages } = turn
  const now = messages.slice(messages.findLastIndex(({ who }) => who === 'person'))
  const done = new Set(now.flatMap(said => (said.who === 'skill' ? said.use : [])))
  // an answer to what was asked back goes on with an earlier request
  const began = messages.findIndex(said => said.who === 'vexo' && said.uses?.some(({ id }) => done.has(id)))
  const before = messages.slice(0, Math.max(0, began))
  const asked = before.findLast(said => said.who === 'person')
  const said = messages[began]
  const use = said?.who === 'vexo' && said.uses ? inOne(call, turn, said.uses) : undefined
  if (!asked || !use) return answer
  const stays = stillIn(turn, asked, use, answer)
  if (stays) {
    const isIntroduced = now.some(({ who, text }) => who === 'vexo' && text)
    return `${isIntroduced ? cantLeaveOut(stays) : cantLeave(stays)}\n\n${answer}`
  }
  // what was found by most of their words is only the nearest
  if (use.isGuess && !turn.skills.some(skill => skill.name === use.skill && changes(call, skill)))
    return answer
  // what a card leaves out was said above it, before their yes
  if (now.some(({ who, text }) => who === 'vexo' && (text.startsWith(CANT_TELL) || text.endsWith(WAITS))))
    return answer
  const chosen = chosenOf(call, { ...turn, messages: before }, asked)
  if (!chosen && isChoice(asked)) return answer
  // as things stood then: "no, the day after" is after the day that was on the card
  const read = chosen?.thinking ?? { ...think(call, { ...turn, messages: before }, asked), turn }
  const skill = turn.skills.find(({ name }) => name === use.skill)
  // "and on the 14th?" lies where the answer took it to be
  const thinking = skill ? { ...read, request: read.readOn(read.request.text, skill) } : read
  const wish = skill && changes(call, skill) ? skill : undefined
  const question = wish ? undefined : leftQuestion(thinking, use, answer)
  if (question) return `I can't tell you “${question}”. This is what I can tell:\n\n${answer}`
  if (!wish && isWithoutWhen(thinking, use, answer))
    return `I can't tell you when. This is what I can tell:\n\n${answer}`
  if (!wish && isWithoutHowMuch(thinking, use, answer))
    return `I left out how much: ask me for that by itself.\n\n${answer}`
  const left = wish
    ? leftOfTalk(read, thinking, wish, use, now)
    : (leftOut(thinking, use, answer, now) ?? stillLeftOut(thinking, use))
  // what is only the nearest has been introduced as that
  const isIntroduced = now.some(said => said.who === 'vexo' && said.text)
  const can = isIntroduced ? '' : ` This is what I can ${wish ? 'do' : 'tell'}:`
  return left ? `${cantTake(left)}${can}\n\n${answer}` : answer
}

export const cantLeaveOut = (what: string) => `I can't leave “${what}” out here.`
export const cantLeave = (what: string) => `${cantLeaveOut(what)} This is what I can tell:`

/** "Costs without rent": a sum that still has it, or is only the rent, would be taken for what was asked. */
function stillIn({ skills }: Turn, { text }: Said, use: Use, answer: string) {
  const isSum = skills.some(({ name, comparedBy }) =>
    comparedBy ? [name, comparedBy.skill].includes(use.skill) : false,
  )
  const [without] = isSum ? (WITHOUT.exec(comparable(text)) ?? []) : []
  const what = without && namedIn(without)
  const isTold =
    /\bwithout (?!them\b|it\b)/i.test(answer) ||
    (TAKEN_OFF.test(what ?? '') && /\bbefore (?:tax|VAT)\b/i.test(answer))
  return what && answer.includes('৳') && !isTold ? what : undefined
}
const TAKEN_OFF = /^(?:(?:any|income|salary) )?(?:tax|deduction|vat|kor|কর|ট্যাক্স|ভ্যাট)/iu

/** "2 hours off tomorrow", "Which kind of leave?", "casual, only the morning": of all that they said */
function leftOfTalk(read: Thinking, readOn: Thinking, wish: Skill, use: Use, [answered]: Said[]) {
  const { asked, turn } = read
  const wasAsked = answered?.who === 'person' && answered !== asked
  const left =
    (leftOfWish(read, wish, use, wasAsked) && leftOfWish(readOn, wish, use, wasAsked)) ||
    (wasAsked ? amountLeft(answered.text.replace(/^.*\? /s, ''), wish, use) : undefined)
  // "You said 3 days, and these are 5": they know
  const since = turn.messages.slice(turn.messages.indexOf(asked))
  const isSettled = since.some(({ who, text }) => left && who === 'vexo' && text.includes(left))
  return isSettled ? undefined : left
}

/** What was done for each of several days or people holds all of them together. */
function inOne(call: ReadCall, { skills }: Turn, [use, ...others]: Use[]): Use | undefined {
  if (!use || !others.length) return use
  const skill = skills.find(({ name }) => name === use.skill)
  if (!skill || !changes(call, skill) || others.some(other => other.skill !== use.skill)) return undefined
  const values = slotsOf(skill).map(([name]) => [
    name,
    [use, ...others].flatMap(one => one.values[name] ?? []).join('\n'),
  ])
  return { ...use, values: Object.fromEntries(values) }
}

/** Before whom to ask instead, which holds nothing of the question. */
export const CANT_TELL = "I can't tell you that."

const cantTake = (left: string) => `I can't take “${left}” into account here.`
const LEFT_BEFORE = /I can't take “(.+?)” into account here\./

/** "Total overtime pay in November?", "and October?": what the first answer couldn't take into account, this one can't either. */
function stillLeftOut({ turn, last, request }: Thinking, use: Use) {
  const isNext = last?.skill === use.skill && isJustBefore(turn, last)
  const saysNoMore = request.words.every(word => inSpan(request, word) || saysLittle(word))
  if (!isNext || !(GOES_ON.test(request.text) || saysNoMore)) return undefined
  // “the jacket” was said of another record
  const skill = turn.skills.find(({ name }) => name === use.skill)
  const isOfAnother = slotsOf(skill).some(
    ([name, { kind, names }]) => kind === 'text' && names && use.values[name] !== last.values[name],
  )
  if (isOfAnother) return undefined
  const before = turn.messages.findLast(({ who, text }) => who === 'vexo' && text)
  return LEFT_BEFORE.exec(before?.text ?? '')?.[1]
}

/** "I need Sunday and Tuesday off", "2 hours off tomorrow", "give it to Karim and Lipi": what the card doesn't hold. */
function leftOfWish(
  { request: { text, days, people }, turn }: Thinking,
  skill: Skill,
  use: Use,
  wasAsked: boolean,
) {
  // "mark the overtime plan done, PRO-9", "give Nadia's costing to Rakib"
  const isShown = (said: string) =>
    (turn.cards ?? []).some(({ title, details }) => `${title} ${details}`.includes(said))
  if (slotsOf(skill).some(([name, slot]) => slot === somePart && use.values[name])) return undefined
  // "kal" is tomorrow on the card, though "jor hoise" tells what was
  const isOnCard = (span: Span) =>
    // "every Monday, first time 4 January"
    (EACH.test(text.slice(0, span.at)) && isGiven(use, 'weekly')) ||
    [span.text, text.slice(span.at, span.end)].some(said =>
      // "from Monday to Wednesday" may be two days, each with a place of its own
      said
        .replace(/^(?:by|on|in|due|until|till?|from|of|for) /i, '')
        .replace(BY_THEN, '')
        .split(' to ')
        .every(part => isGiven(use, withoutCase(part))),
    )
  // "not tomorrow, Monday"
  const right = text.length - rightIn(text).length
  const isMeant = ({ at, end }: Span) =>
    (right === text.length || at >= right) && !onlySaysWhy(text, text.slice(at, end))
  const said = days.filter(isMeant)
  // "this week", and then which days of it
  const isNarrowed = wasAsked && days.length === 1
  const day = isNarrowed ? undefined : said.find(one => (!one.isToday || days.length > 1) && !isOnCard(one))
  return (
    (day && (toldBeforePlan({ text, days }, day) ?? day.text)) ??
    people.find(
      person =>
        isMeant(person) &&
        !isOnCard(person) &&
        // "tell them he is ill": his first name stands there
        !isGiven(use, givenName(person.text)) &&
        !isGivenInShort(skill, use, person) &&
        !isShown(`${person.text} →`),
    )?.text ??
    text.match(CODES)?.find(code => !isGiven(use, code) && !isShown(code)) ??
    amountLeft(text, skill, use, days)
  )
}

const isCalledByName = (said: string, name: string) => {
  const names = wordsOf(comparable(name))
  return wordsOf(comparable(said)).some(word => names.some(own => isHeard(word, own)))
}

/** "Fahimer lead gula tasnimke dao": each is known by all of their name, and was given by the first. */
const isGivenInShort = (skill: Skill, use: Use, { text }: Span) =>
  slotsOf(skill).some(
    ([name, { kind }]) =>
      kind === 'person' &&
      text
        .toLowerCase()
        .split(' ')
        .includes(String(use.values[name] ?? '').toLowerCase()),
  )

/** "Robibarer moddhe" was given as that Sunday, as was "robibar porjonto". */
const BY_THEN = new RegExp(
  `(?: ?e?r| ?এর|ে?র)? (?:${MODDHE}|porjonto|পর্যন্ত|sh?okale?|dupure?|bi[ck]h?ale?|সকালে?|দুপুরে?|বি[কখ]ালে?|বিকেলে?)$`,
  'iu',
)
const EACH = /(?<![\p{L}\p{M}])(?:every|each|pro?ti|প্রতি)\s+$/iu

function amountLeft(text: string, skill: Skill, use: Use, days: Request['days'] = []) {
  // "an hour later": the card has the new time
  if (saysByHowMuch(text)) return undefined
  // of “sokal 10 tay”, the morning may be read as a part of the day
  const time = ANY_TIME_OF_DAY.exec(text.replace(COUNTED, ''))?.[0].replace(PART_OF_DAY, '')
  const isTaken = slotsOf(skill).some(([, { form }]) => form?.test(time ?? ''))
  // the time of a day that they named isn't told by that day
  const texts = slotsOf(skill).flatMap(([name, { kind }]) => (kind === 'text' ? [use.values[name]] : []))
  // "half a day", or as many days as they named
  const isChosen = (amount: string) =>
    slotsOf(skill).some(
      ([name, { options = {} }]) => use.values[name] && choiceIn(options, stemsIn(amount)),
    ) ||
    (/(?:days?|din|দিন)$/i.test(amount) &&
      countOf(amount.split(' ')[0]) === sumOf(days, ({ length }) => length))
  return (
    AMOUNTS.exec(text)?.find(amount => !isGiven(use, amount) && !isChosen(amount)) ??
    (time && !isTaken && !texts.some(told => comparable(String(told)).includes(time)) ? time : undefined)
  )
}

/** "3 ta door" are no time of day. */
const COUNTED = /(?<![\p{L}\p{M}\p{N}:.])[\d০-৯]{1,2} ?(?:ta|টা)(?= (?!baj|r |er |বাজ)\p{L})/giu

const PART_OF_DAY = /^(?:sh?okal|dupur|bikal|rat|সকাল|দুপুর|বিকাল|বিকেল|রাত)(?:e|ে)? (?=[\d০-৯])/iu

/** "Mark PRO-9 as done and look at PRO-10" */
const CODES = /\b[A-Z][A-Z\d]*-\d{1,9}\b/g

const AMOUNTS =
  /(?<![\p{L}\p{M}\p{N}.,:-])(?:(?:an?|one|ek|এক)(?= ?(?:hour|hr|gh[ao]nta|ঘণ্টা|ঘন্টা))|[\d০-৯][\d০-৯,.]{0,15}|half an?|two|three|four|five|six|ten|dui|tin|char|দুই|তিন|চার)\s?(?:hours?|hrs?|minutes?|days?|gh[ao]nta|din|taka|tk|lakh|hajar|hazar|ঘণ্টা|ঘন্টা|দিন|টাকা|লাখ|হাজার)(?![\p{L}\p{M}])/iu

/** "What is our bank balance and how much came in?": one of two questions, of which the answer has not a word. */
function leftQuestion(thinking: Thinking, use: Use, answer: string) {
  const skill = tellingSkill(thinking, use)
  const parts = thinking.request.text.split(BETWEEN).filter(part => part.trim())
  if (!skill || parts.length !== 2) return undefined
  const told = new Set(wordsOf(comparable(answer)).map(({ stem }) => stem))
  const isLeft = (part: string) => {
    // "which is bigger, the power bill or the rent?"
    if (HOLDS_AGAINST.test(part.trim())) return false
    const request = thinking.read(part)
    const words = request.words.filter(word => saysMuch(word) && !inSpan(request, word))
    const isAnswered = (word: Word) =>
      told.has(word.stem) || isExplained({ ...thinking, request }, skill, use, word)
    return (request.isQuestion || request.words.some(asks)) && words.length > 0 && !words.some(isAnswered)
  }
  // “what do I have to finish, most urgent first” and “is it approved yet? have to tell the doctor” ask one thing
  const areBoth = parts.every(part => {
    const { isQuestion, words, text } = thinking.read(part)
    return (isQuestion || words.some(asks)) && !HAVE_TO.test(text)
  })
  return areBoth ? parts.find(isLeft)?.trim() : undefined
}

const HAVE_TO = /^(?:have|need|got) to /i

/** "When do we pay salary tax?" isn't answered by how much that is. */
const isWithoutWhen = (thinking: Thinking, use: Use, answer: string) =>
  tellingSkill(thinking, use) !== undefined &&
  ASKS_WHEN.test(thinking.request.text) &&
  !TELLS_WHEN.test(answer)

const ASKS_WHEN = writtenSo(
  '^(?:(?:and|so) )?(?:by |since |until |till )?when (?!(?:i|we|he|she|they) )|(?<![\\p{L}\\p{M}])(?:and (?:by |till |until )?when|when and|kobe|kokhon|কবে|কখন)(?![\\p{L}\\p{M}])',
)
/** A day, a time, or that there is none */
const TELLS_WHEN =
  /\d (?:jan|feb|mar|apr|may|jun|jul|aug|sep|oct|nov|dec)|\d:\d\d|\b(?:(?:sun|mon|tues|wednes|thurs|fri|satur)day|today|tomorrow|yesterday|tonight|now|never|when|no|none|nobody|nothing|\d+ (?:days?|weeks?)|weekly|month ends|every|always|can['’]t|not yet|(?:is|are|was)n['’]t (?:known|kept|set|written|planned|decided))\b/i

/** "When is the VAT return due and how much is it?" isn't answered by the day alone. */
const isWithoutHowMuch = (thinking: Thinking, use: Use, answer: string) =>
  tellingSkill(thinking, use) !== undefined &&
  ASKS_HOW_MUCH.test(thinking.request.text) &&
  !TELLS_HOW_MUCH.test(answer)

const ASKS_HOW_MUCH = writtenSo(
  '(?:(?<!\\p{L})and how much(?: (?:is|was) (?:it|that)| it is| (?:do|must|should) (?:we|i) (?:pay|owe))?',
  '|(?:kobe|কবে)(?: [\\p{L}\\p{M}]+){0,3} (?:ar|r|ebong|আর|এবং) (?:koto|কত)(?: (?:taka|টাকা))?)[^\\p{L}\\p{M}\\p{N}]*$',
)
/** An amount or a count, or that there is none */
const TELLS_HOW_MUCH = /৳|\*\*\d|\b(?:no|none|nothing|nobody|how much|can['’]t)\b/i

const HOLDS_AGAINST =
  /^(?:which|what|who)(?: one)? (?:is|was|are|costs?|did|bought|sold|owes|earns) (?:us )?(?:the )?(?:more|less|better|worse|\p{L}{3,}er)$/iu

function leftOut(thinking: Thinking, use: Use, answer: string, now: Said[]) {
  const skill = tellingSkill(thinking, use)
  if (!skill || TELLS_NOTHING.test(answer)) return undefined
  const twist = twistIn(thinking, skill)
  // "the bank minus what we owe" is no place called so
  const isTaken = twist?.startsWith('minus')
    ? Object.values(use.values).some(value => String(value).startsWith('minus'))
    : twist &&
      (isGiven(use, twist) ||
        isToldUntil(use, twist, answer) ||
        isSorted(twist, answer, todayBd(thinking.call.now)))
  if (twist && !isTaken) return twist
  // "Did Imran approve my leave?": a skill that reads just this sentence knows what he is in it
  const isRead = skill.hears?.(thinking.request.text) !== undefined
  const person = thinking.request.people.find(
    ({ text, at, end }) =>
      !isRead &&
      // "the accounts officer hiring" names a job, whoever holds it
      isCalledByName(thinking.request.text.slice(at, end), text) &&
      // of the lead “Nur Jahan Begum”, no colleague called Begum is a part
      ![text, thinking.request.text.slice(at, end)].some(said => isGiven(use, said)) &&
      !answer.includes(text),
  )
  // "Compare October and November": two days in its words, one in those of the request
  const hasTime = isRead && slotsOf(skill).some(([name, { kind }]) => isTime(kind) && use.values[name])
  const limit = now.map(said => (said.who === 'skill' && said.limit) || '').join('')
  const wallet = THROUGH_WALLET.exec(thinking.request.text)?.[0].toLowerCase() ?? ''
  const parts = [
    groupIn(thinking, skill, use, answer),
    hasTime ? undefined : timeIn(thinking, skill, use, answer),
    person?.text,
    answer.toLowerCase().includes(wallet) ? undefined : wallet,
    TELLS_OF_SEXES.test(answer) ? undefined : WOMEN_OR_MEN.exec(thinking.request.text)?.[0],
    /year/i.test(answer) ? undefined : BY_YEAR.exec(thinking.request.text)?.[0],
    // of none, there is none beyond a limit
    limit ||
    TELLS_NONE.test(answer) ||
    slotsOf(skill).some(([name, { kind }]) => kind === 'number' && use.values[name])
      ? undefined
      : limitIn(thinking.request),
    // where there is nothing, there is none of those either
    TELLS_SOME.test(answer) ? onlyIn(thinking, skill, use) : undefined,
    ...RELATIONS.map(([asked, told]) =>
      told.test(answer) ? undefined : asked.exec(thinking.request.text)?.[0],
    ),
    !TELLS_SOME.test(answer) || tellsOfDepartments(thinking, answer)
      ? undefined
      : BY_DEPARTMENT.exec(thinking.request.text)?.[0],
    numberBehind(thinking.request, answer),
    amountNamed(thinking.request, answer),
  ].filter(text => text && !limit.includes(text) && !isGiven(use, text) && !areBothGiven(use, text))
  // “a year” is told with “over a year”
  const whole = [...new Set(parts)].filter(
    part => !parts.some(other => other !== part && other?.includes(part ?? '')),
  )
  if (whole.length) return whole.join('” and “')
  if (isReadAsNext(thinking, use)) return undefined
  const told = new Set(wordsOf(comparable(answer.replace(/\bDr\. /g, 'doctor '))).map(({ stem }) => stem))
  const request = questionAlone(thinking) ?? thinking.request
  // a record that was found by the name of its firm holds nothing of that
  const isFound = slotsOf(skill).some(
    ([name, { names }]) => names && use.values[name] && !request.text.includes(String(use.values[name])),
  )
  const left = (isFound ? topicsOf : leftWords)({ ...thinking, request }, skill, use)
  const last = thinking.turn.messages.at(-1)
  const isSettled = ({ typed }: Word) => last?.who === 'skill' && last.first && saysState(typed)
  const isTold = (word: Word) => [word.stem, ...thinking.index.meant(word)].some(stem => told.has(stem))
  return left.find(word => !isTold(word) && !isChosen(skill, use, word) && !isSettled(word))?.typed
}

/** "Which of my leads is hottest?": only the hot ones are told */
const isChosen = (skill: Skill, use: Use, { typed }: Word) =>
  slotsOf(skill).some(
    ([name, { options }]) =>
      use.values[name] && options && choiceIn(options, stemsIn(typed)) === use.values[name],
  )

/** "What do I have to finish, only the buyer requests", "who is off, just the operators" */
function onlyIn({ request }: Thinking, skill: Skill, use: Use) {
  const [only] = ONLY_THOSE.exec(request.text) ?? []
  const words = only ? wordsOf(comparable(only)).filter(saysMuch) : []
  const isTaken = (word: Word) => isGiven(use, withoutCase(word.typed)) || isChosen(skill, use, word)
  return words.length && !words.some(isTaken) ? only?.trim() : undefined
}

const TELLS_SOME = /^- |\*\*/m

/** How they want it told narrows nothing down. */
const ONLY_THOSE = writtenSo(
  '(?<=[,;] (?:but |and )?)(?!.*(?:number|total|count|name|figure|summary|date|answer))(?:(?:only|just|sh?udhu|শুধু) [^,;.?!।]{2,40}|[^,;.?!।]{2,40} only)(?=[^\\p{L}\\p{M}\\p{N}]*$)',
)

/** "Before the end of March" was given as that, and the answer is of all until then. */
function isToldUntil(use: Use, twist: string, answer: string) {
  const day = /^before (?:the )?(.+)/i.exec(twist)?.[1]
  return day !== undefined && isGiven(use, day) && /\b(?:until|till|by) /.test(answer)
}

/** What isn't open to whoever asks, isn't for any day or part either. */
const TELLS_NOTHING =
  /^(?:You (?:see only|can['’]t see|don['’]t work with)|Only some people here can|.{3,80}['’]s grade is for them|This person doesn['’]t report)/

/** "How many leads came in this month?", "er moddhe koyta kinlo?": the skill that told the first read all of the second. */
function isReadAsNext(thinking: Thinking, use: Use) {
  const { messages } = thinking.turn
  const before = messages.slice(0, messages.findLastIndex(({ who }) => who === 'person') + 1)
  const then = { ...thinking, turn: { ...thinking.turn, messages: before } }
  return [...askedNext(then), ...countedAgain(then)].some(({ skill }) => skill === use.skill)
}

/**
 * "When do I get my commission?" is no question about salaries, though it has all the words of one: what a word that was left out
 * is said of answers it, or nobody does.
 */
export function withoutStrays(thinking: Thinking, uses: Use[]): Use[] {
  const [use, ...others] = uses
  const skill = use && !others.length ? tellingSkill(thinking, use) : undefined
  if (!use || !skill) return uses
  const { call, turn, index } = thinking
  if (isTurnedAround(thinking, skill) && !isToldNot(skill, use)) return []
  const request = questionAlone(thinking) ?? thinking.request
  const subject = subjectsOf(index, request).find(
    ({ word, module }) => module !== skill.module && !isExplained(thinking, skill, use, word),
  )
  if (!subject) return uses
  const owner = likelySkillsFor(index, thinking.request).find(({ skill }) => skill?.module === subject.module)
  if (
    !owner?.skill ||
    owner.chance < MAYBE ||
    !turn.skills.includes(owner.skill) ||
    changes(call, owner.skill)
  )
    return []
  return [toUse(owner.skill, asFor(call, index, request, owner.skill)?.values ?? {})]
}

const MAYBE = 0.1

/** "New leads that nobody picked up" aren't all new leads: only a skill that is asked for with such a word tells of them. */
export const isTurnedAround = ({ index, request }: Thinking, skill: Skill) =>
  TURNS_AROUND.test(request.text) && !knowsOfNone(index, skill, request)

/** "Not reviewed yet" is one of the things that the skill was given. */
const isToldNot = (skill: Skill, { values }: Use) =>
  slotsOf(skill).some(([name, { options }]) =>
    options?.[String(values[name])]?.some(said => wordsOf(comparable(said)).some(isNot)),
  )

function knowsOfNone(index: Thinking['index'], skill: Skill, { words }: Request) {
  // "which are not on time" says nothing of what "nobody" does
  const said = NONE.filter(none => words.some(({ stem }) => stem === none.stem))
  return (
    (said.length ? said : NONE).some(word => isSaidFor(index, word, skill)) ||
    index.phrasesOf.get(skill)?.some(phrase => phrase.words.some(isNot))
  )
}

const NONE = wordsOf(
  "nobody none noone without never not no missing hasn't haven't didn't isn't aren't nai ni নেই নাই",
)

/** "Nobody", "without", "not … yet", "which … didn't", "keu … nai", কেউ … নি */
const TURNS_AROUND =
  /(?<![\p{L}\p{M}])(?:nobody|no ?one|none|without|(?:no|not|\p{L}+n'?t)\s.*\syet|(?:who|which|what|any|that)\s.{0,200}?(?:not|(?:have|has|did|do|does|is|are|was|were)n'?t)|(?:keu|কেউ)\s.*(?:ni|nai|নি|নাই|নেই))(?![\p{L}\p{M}])/iu

/** "Who came for an interview as merchandiser?" may be about the interviews or the job: both skills, where a word asks for another. */
export function alsoMeant(thinking: Thinking, [use, ...others]: Use[]): Skill[] | undefined {
  if (!use || others.length) return undefined
  const { index, turn } = thinking
  const skill = tellingSkill(thinking, use)
  const request = questionAlone(thinking) ?? thinking.request
  for (const word of skill ? topicsOf({ ...thinking, request }, skill, use) : []) {
    const [best] = meantBy(index, word)
    const other = best && best.chance > SURELY ? best.skill : undefined
    if (skill && other && turn.skills.includes(other) && !isForAnother(thinking, other)) return [skill, other]
  }
  return undefined
}

/** Whatever is searched for or opened may have any name, and what changes something shows all that it will do. */
function tellingSkill({ call, turn }: Thinking, use: Use) {
  const skill = turn.skills.find(({ name }) => name === use.skill)
  return skill && !skill.guides && skill.name !== 'find' && !changes(call, skill) ? skill : undefined
}

const isGiven = ({ values }: Use, text: string) =>
  Object.values(values).some(value => comparable(String(value)).toLowerCase().includes(text.toLowerCase()))

/** "Stores n finance" */
const areAllGiven = (use: Use, text: string) =>
  isGiven(use, text) ||
  wordsOf(comparable(text)).every(word => joins(word) || isGiven(use, withoutCase(word.typed)))

/** "From November to December", of which each is held against the other */
const areBothGiven = (use: Use, text: string) => {
  const both = text.replace(/^from /i, '').split(/ (?:to|theke|থেকে) /)
  return both.length === 2 && both.every(part => isGiven(use, withoutCase(part)))
}

/** What is left of a request once the skill and all that it was given are taken away, as far as it names what is asked about. */
const topicsOf = (thinking: Thinking, skill: Skill, use: Use) =>
  leftWords(thinking, skill, use).filter(word => isTopic(thinking.index, word))

/** The same with all that narrows it down: “which of my leads want samples?” isn’t answered by all of them. */
export function leftWords(thinking: Thinking, skill: Skill, use: Use) {
  const limit = limitIn(thinking.request)
  const orElse = OR_ELSE.exec(thinking.request.text)?.index ?? Number.POSITIVE_INFINITY
  return strangeWords(thinking, skill, use).filter(
    word =>
      word.at < orElse &&
      !TELLS_NO_MORE.test(word.typed) &&
      !isOfWhatFor(thinking, word) &&
      !TOLD_BEFORE.test(thinking.request.text.slice(word.at, word.end + 1)) &&
      !meansOther(word) &&
      !isAddressing(word.typed) &&
      !limit?.includes(word.typed) &&
      // “more than 60 days old”
      !(limit && word.typed === 'old') &&
      !ONLY_LINKS.has(word.typed) &&
      !isMereVerb(word.typed) &&
      !THOSE.test(word.typed),
  )
}

/** "Oigular moddhe", "এগুলোর" */
const THOSE = writtenSo('^(?:[eo]i?|sh?ei?|এই?|ওই?|সেই?) ?(?:gul[aoi]|গুল[াোি])(?:r|te|ke|র|তে|কে)?$')

/** Words that say something, and nothing of what the skill is asked for with. */
export const strangeWords = (thinking: Thinking, skill: Skill, use: Use) =>
  thinking.request.words
    .slice(0, MOST_READ)
    .filter(word => saysMuch(word) && !isExplained(thinking, skill, use, word))

/** Whatever it takes, people add such words: how many of whom, and that they want to be told */
const TELLS_NO_MORE = writtenSo(
  '^(?:(?:jon|gul[aoi]|জন|গুল[াোি])(?:ke|te|r|er|কে|তে|র|ের)?|folks?|guys|members?|separately|hisa?b(?:ta|ti)?|হিসাব(?:টা|টি)?',
  '|jana(?:b?en|i[yo]en|o)|জানা(?:বেন|ইয়েন|ও|ন)|ba|বা|kina|কিনা|jei|যেই|lined)$',
)

/** "Is it approved yet or still stuck with Kamal?", "naki ekhono atke ache": the other answer that there may be narrows nothing down. */
const OR_ELSE = writtenSo(
  '(?<=^(?:is|are|was|were|has|have|had|did|does|do|will) .*) or (?:(?:is|are) (?:\\p{L}+ ){0,2})?(?:still|not|yet)(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:naki|নাকি) (?:ekhon[eo]|akhono|এখনো|এখনও)(?![\\p{L}\\p{M}])',
)

/** "Priya wants the 15th off (… chuti chaise), who else is away then?": what stands before the question tells why it is asked. */
const TOLD_BEFORE = writtenSo('(?:(?:s|ch)h?en?|[ছস]েন?)[,;।]$')

/** "January's pay slip, I'll hand it in at the bank": what they do with it is for nobody to look up. */
const I_DO_WITH_IT = writtenSo('(?:d[ie]bo?|korbo|lagbe|দি?ে?বো?|করবো?)[^\\p{L}\\p{M}]*$')
const isOfWhatFor = ({ request: { text } }: Thinking, { typed }: Word) => {
  const halves = halvesOf(text)
  const half = halves.find(one => comparable(one).includes(typed))
  return halves.length > 1 && half !== undefined && half !== halves[0] && I_DO_WITH_IT.test(half)
}

const isExplained = ({ index, request }: Thinking, skill: Skill, use: Use, word: Word) =>
  inSpan(request, word) ||
  isGiven(use, withoutCase(word.typed)) ||
  HERE.test(word.typed) ||
  Object.values(use.values).some(value =>
    // “operatorder” are the operators
    wordsOf(comparable(String(value))).some(
      own =>
        isHeard(word, own) ||
        inTitles(word) === own.stem ||
        (own.typed.length > 3 && word.typed.startsWith(own.typed)),
    ),
  ) ||
  isSaidFor(index, word, skill) ||
  index.meant(word).some(stem => index.wordsOf.get(skill)?.has(stem))

/** “In the whole factory” leaves nobody out. */
const HERE = /^(?:factory|company|ফ্যাক্টরি|কোম্পানি)(?:te|r|তে|র)?$/u

/** Whoever writes more has said by then what they ask about. */
const MOST_READ = 60

/** Few skills are asked for with it, and whoever says it alone means one of them. */
function isTopic(index: Thinking['index'], word: Word) {
  const asked = new Set(index.meant(word).flatMap(stem => index.with(stem).map(({ skill }) => skill)))
  if (index.kindsOf.has(word.stem) && asked.size < MANY) return true
  return asked.size > 0 && asked.size < MANY && (meantBy(index, word)[0]?.chance ?? 0) > SURELY
}

const [MANY, SURELY] = [9, 0.8]

/** "How much did we spend from bKash?" */
const THROUGH_WALLET =
  /(?<=(?:from|by|via|through|with|on) )(?:bkash|nagad|rocket|petty cash)|(?:bkash|nagad|rocket|বিকাশ|নগদ|রকেট)(?= (?:theke|diye|থেকে|দিয়ে))/iu

/** "Who was late 28", "spent 15th": it may be a day, and nothing says so. */
function numberBehind({ text, days, groups, people }: Request, answer: string) {
  const [number] = NUMBER_BEHIND.exec(text) ?? []
  const last = text.replace(/[^\p{L}\p{M}\p{N}]+$/u, '').length
  const isRead = [...days, ...groups, ...people].some(({ end }) => end >= last)
  return number && !isRead && !wordsOf(answer).some(({ typed }) => typed === number) ? number : undefined
}

const NUMBER_BEHIND =
  /(?<=\p{L}\p{M}*\s)(?<!(?<!\p{L})(?:top|first|last|line|লাইন|floor|room|order|style|lot|batch|no\.?)\s)\d{1,2}(?:st|nd|rd|th)?(?=[^\p{L}\p{N}]*$)/iu

/** "What are the 18500 that aren't sorted?", "84500 er 15% vat koto" */
function amountNamed(request: Request, answer: string) {
  if (limitIn(request)) return undefined
  const { text, days } = request
  const told = answer.replaceAll(',', '')
  const amount = numbersSaid(text, days).find(
    ({ isAmount, value = 0 }) => isAmount && value >= SMALLEST_NAMED && !told.includes(String(value)),
  )
  return amount && text.slice(amount.at, amount.end)
}

const SMALLEST_NAMED = 100

/** "Which women are on leave today?" */
const WOMEN_OR_MEN = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:wom[ae]n|females?|men|males?|mohila|purush|মহিলা|নারী|পুরুষ)(?:ra|der|রা|দের)?(?![\\p{L}\\p{M}])',
)

const TELLS_OF_SEXES = /(?<!\p{L})(?:(?:fe)?male|(?:wo)?m[ae]n(?!\p{L}))|- Not set \d/iu

/** "How much tax does Rubel pay a year?" isn't told by one month. */
const BY_YEAR =
  /(?<![\p{L}\p{M}])(?:(?:a|per|each|every) year|yearly|annual(?:ly)?|(?:bochh?or|bosh?or)e|বছরে)(?![\p{L}\p{M}])/iu

/** As a share, or on average: a bare figure isn't that. */
const RELATIONS = [
  [
    'per ?cent(?:age)?|%|(?:what|which) (?:share|portion)|(?:koto|কত) ?(?:bh?ag|vag|p[ao]rsh?ent|ভাগ|শতাংশ|পারসেন্ট)',
    /%/,
  ],
  ['(?:on )?average|avg|gore|গড়ে', /average|usual| a (?:day|week|month)/i],
].map(([asked, told]) => [writtenSo(`(?<![\\p{L}\\p{M}])(?:${asked})(?![\\p{L}\\p{M}])`), told] as const) as [
  RegExp,
  RegExp,
][]

const BY_DEPARTMENT = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?:by|per|each|every|which|kon|proti|কোন|প্রতি) (?:department|dept|section|bibhag|বিভাগ|সেকশন|ডিপার্টমেন্ট)|(?:department|dept|section)[ -]?wise|(?:বিভাগ|সেকশন) অনুযায়ী)',
)
const tellsOfDepartments = ({ call }: Thinking, answer: string) =>
  /department/i.test(answer) ||
  answer.split(/\n- |\n|, |: | \d+/).some(part => /^\p{Lu}\p{L}+$/u.test(part) && groupNamed(call, part))

/** Words that narrow nothing down */
const ONLY_LINKS = new Set(
  [
    'among ones compared after before since until till per much many yet only else last left once time times anyone anybody',
    'finish be being been go goes going hold held come must bigger smaller higher lower',
    'whole planned deducted deadline payment form forms close closed through req over ahead sit sitting saved wondering bother',
    'k kake kader accha kotha kothha erpor erpore samne shamne moto কাকে আচ্ছা কথা এরপর এরপরে সামনে মতো',
    'chakrir ekhono akhono eider moddhe modhe majhe niye korano shudhu sudhu obostha status shesh sesh ses jay jabe',
    'চাকরির এখনো এখনও মধ্যে মাঝে জমে দেয় দেন নিয়ে করানো শুধু অবস্থা শেষ গেল গেলো যায় যাবে হিসাব তারপরের ঠিক',
  ]
    .join(' ')
    .normalize('NFKC')
    .split(' '),
)

/**
 * "Which bills are due this week?": a skill that knows no days answers for all of them, unless it is asked for with just these. "Not
 * this month" needs no answer.
 */
function timeIn({ call, request, index }: Thinking, skill: Skill, use: Use, answer: string) {
  const known = index.phrasesOf.get(skill)?.flatMap(({ days }) => days)
  const left = request.days.find(
    ({ isToday, isNow, isOneDay, begins, period, text, at, end }) =>
      !isToday &&
      // “in December 2026”, which the answer named itself
      !(period.from.endsWith('-01') && answer.includes(` in ${monthYear(period.from)}`)) &&
      // where nothing waits now, nothing of this week does
      !(isNow && WAITS_FOR_NONE.test(answer)) &&
      !isThatWeekday(request.text.slice(at, end), answer) &&
      !isAllThen(period, answer, todayBd(call.now)) &&
      // "is my leave on the 17th approved?", of which the answer tells among others
      !(isOneDay && new RegExp(`(?<!\\d)${begins}`).test(answer)) &&
      // "kal er attendance": the skill was given "kal", which the whole sentence has as a date
      ![text, request.text.slice(at, end)].some(said => isGiven(use, said)) &&
      !known?.includes(daysSaid(text)) &&
      !(/\bnot (?:in )?$/i.test(request.text.slice(0, at)) || NOT_THEN.test(request.text.slice(end))),
  )
  const said = request.text.slice(left?.at, left?.end)
  return left && (ALL_SUCH_DAYS.test(said) ? said : left.text)
}
const WAITS_FOR_NONE = /^No(?:body|thing)?(?: \p{L}+)? waits /u
/** "Fridays" are more than the last one. */
export const ALL_SUCH_DAYS = /(?:sun|mon|tues|wednes|thurs|fri|satur)days$/iu

/** "Saturday" may have been read as the last one, where the answer tells of the next. */
function isThatWeekday(typed: string, answer: string) {
  const weekday = WEEKDAY_ABBR[weekdayCalled(typed)]
  return weekday !== undefined && !/\d/.test(typed) && new RegExp(`\\b${weekday} \\d`).test(answer)
}

/** "Who has to finish a course this month?": all that are told are due then. */
function isAllThen({ from, to }: { from: string; to: string }, answer: string, today: string) {
  const points = pointsIn(answer)
  return (
    points.length > 0 &&
    points.every(point => {
      const day = firstDayIn(point, today)
      return day !== undefined && from <= day && day <= to
    })
  )
}

const NOT_THEN = /^\s(?:na|noy|না|নয়)(?![\p{L}\p{M}])/iu

/** "How many women work in Production?", "Which courses has my team finished?" */
function groupIn(thinking: Thinking, skill: Skill, use: Use, answer: string) {
  const { call, index, request } = thinking
  const [group] = request.groups
  // "how many in cutting and how many in sewing": told of one of them
  const other = request.groups.find(({ text }) => !areAllGiven(use, text))
  const isOfOne = slotsOf(skill).some(([name, slot]) => takesPlace(slot) && use.values[name])
  if (other && isOfOne) return other.text
  if (!group)
    return (
      teamLeftOut(thinking, use) ??
      emptyGroupIn(call, request) ??
      NUMBERED_LINE.exec(request.text)?.[0] ??
      strangeGroupIn(request, word => inSpan(request, word) || isKnownWord(index, word))
    )
  const takesGroup = slotsOf(skill).some(([, { kind }]) => kind === 'group')
  const own = request.words.filter(word => isAmong([group], word) && !saysLittle(word))
  const isSaid =
    (!takesGroup || isOwnTeam(group.text)) &&
    // “the sales team” isn't told by what all sold
    !(/ team$/i.test(group.text) && /^The company['’]s /.test(answer)) &&
    own.some(word => isSaidFor(index, word, skill))
  // "my department" isn't said where all departments are told
  const isTold =
    (isSaid && (!isOwnTeam(group.text) || skill.asked.some(isOwnTeam))) ||
    areAllGiven(use, group.text.replace(JOINED_ENDING, ''))
  // "- Sales: 4" tells it among others, and whom they leave out is told apart
  const isListed =
    new RegExp(`^- ${own[0]?.typed}: `, 'imu').test(answer) ||
    (isOwnTeam(group.text) && / of the \p{L}+ team(?!\p{L})/u.test(answer))
  const isLeftOut = takesGroup && WITHOUT.exec(request.text)?.[0].includes(group.text)
  return isTold || isListed || isLeftOut ? undefined : group.text
}

/** "Line 2 te koyjon kom", where no group is called so */
const NUMBERED_LINE = /(?<![\p{L}\p{M}])(?:line|লাইন) ?(?:no\.? ?)?[\d০-৯]{1,3}(?![\d০-৯])/iu
