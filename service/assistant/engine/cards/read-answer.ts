import type { VexoQuestion } from '../../../../model/assistant/conversation'
import { withoutTelling } from '../../../../model/chat/told-why'
import type { ReadCall } from '../../../kernel/call'
import type { Skill } from '../../../kernel/skill'
import { GOES_ON, isOneMore } from '../after-answer/follow-up'
import { changes } from '../changes'
import { clockOf } from '../days/company-clock'
import { dayAlone } from '../days/day-alone'
import type { Use } from '../engine'
import { likelySkillsFor } from '../learned'
import { toldThem } from '../leave/refused-saying'
import { tellsToDo } from '../messages/message-first'
import { writesToOthers } from '../messages/says-nothing'
import { readersTold } from '../messages/tellings'
import { toSeveral } from '../messages/those-listed'
import { placeIn } from '../names/item-named'
import { meantByName } from '../names/meant-by-name'
import { peopleNamed } from '../names/people-named'
import { asFor } from '../reading/match-skill'
import type { Request } from '../reading/read-request'
import { asks, comparable, denies, isOwn, joins, saysLittle, type Word, wordsOf } from '../reading/read-words'
import { indexOf } from '../reading/skill-index'
import { slotsOf } from '../reading/slots-of'
import { inSpan, isAmong, isFreeText, isTime } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import { asksForHelp, doesIt, isOnlyYes, saysToOthers, smallTalk, YES_FIRST } from '../small-talk'
import { type Asked, type Thinking, think } from '../thinking'
import { isRequest, understand } from '../understand'
import { FOR_WHOM, handsItOn, isTimeAlone, ONE_NOT_OTHER, UNDO } from './corrections'
import { wantedInstead } from './dropped-first'
import { secondThought } from './second-thoughts'
import { isCorrection, rightIn } from './what-is-right'

/** What a text answers to a question about what `waits`; nothing where it says or asks something else. */
export function answerIn(
  call: ReadCall,
  skills: Skill[],
  text: string,
  question: VexoQuestion,
  waits: Use | undefined,
  slot = '',
) {
  const thinking = think(call, { messages: [], skills }, { who: 'person', text })
  const { request } = thinking
  // "What should Tahmina read?", "tell Salma": a message of its own, though one of those names her
  const isForSomebody = readersTold(request).length > 0 || TELLS_THEM.test(text)
  if ((slot === 'exact' || question.options.length > 0) && isForSomebody && !isOffered(question, text))
    return undefined
  const [picked, ...more] = pickedOf(question, text)
  if (picked) return more.length ? text : picked.label
  const { days, words } = request
  const slots = slotsOf(skills.find(({ name }) => name === waits?.skill))
  const asked = slots.find(([name]) => name === slot)
  // "New lead: …" (asked how it was found), "give it to Fahim": that lead
  const takesReceiver = slots.some(([, { kind, form }]) => kind === 'person' && form?.test(text))
  if (takesReceiver && handsItOn(comparable(text).trim())) return text
  // "his number is 01733445588"
  if (slots.some(([name, { aside }]) => name === 'phone' && aside?.(text))) return text
  const isForTime = asked !== undefined && isTime(asked[1].kind)
  const isTimeAlone = days.length > 0 && words.every(word => isAmong(days, word) || saysLittle(word))
  // "Sunday and Tuesday" is more than one answer, and no kind of leave
  if (question.options.length && (days.length > 1 || (isTimeAlone && !isForTime))) return undefined
  // "until Sunday" says when, whatever may be asked for with as little
  if (isForTime && days.length === 1 && isTimeAlone && !GOES_ON.test(request.text)) return text
  // "casual, only 2 hours"
  const isDenied = words.some(denies)
  const [first, ...others] = isDenied ? [] : pickedOf(question, text.split(/,| but /i)[0] ?? '')
  if (first && !others.length) return first.label
  // "Referral not cold call" picks one; "Karim not Rahim", "for Fahim" put right what was said before
  const { right } = ONE_NOT_OTHER.exec(text)?.groups ?? {}
  const [chosen, ...rest] = right ? pickedOf(question, right) : []
  if (chosen && !rest.length) return chosen.label
  if (question.options.length && (right || FOR_WHOM.test(text))) return undefined
  // "and also Hasina" is no reason
  if (isOneMore(request)) return undefined
  // "tell both of them …" is for others than whoever is to read one of these
  if (question.options.length && toSeveral(text)) return undefined
  // "Which course?", "Babul's leave": no such thing is called by somebody's name
  const isNameless = asked?.[1].kind === 'text' && !asked[1].names
  if (isNameless && request.people.length && isLookedUp(thinking)) return undefined
  if (slot === 'exact' && tellsOfOthers(call, request, question, waits)) return undefined
  if (isCorrection(text)) return undefined
  const isAsTheyLike = !question.options.length && (!asked || isFreeText(asked[1]))
  if (!isAsTheyLike && saysOfThem(call, skills, text, waits)) return text
  if (isRequest(call, skills, text) && !saysAgain(call, skills, text, waits)) return undefined
  // where something was to be picked, whatever sounds like a request is one
  const isAsked = words.some((word, place) => asks(word) && (!place || ASKS_INSIDE.test(word.typed)))
  if (question.options.length) return isAsked || beginsWithVerb(call, words) ? undefined : text
  // "Which item?", "fahim ei mashe koyta deal close korse": no record, nobody and no day is called so
  return isAsked && asked && !isFreeText(asked[1]) ? undefined : text
}

/** "Tell her it's urgent" is none of what was offered, and nothing that she is to read. */
const TELLS_THEM =
  /^(?:(?:and|also|then|please) )*(?:tell|ask|inform|message|let) (?:her|him|them)(?!\p{L})/iu

/** "What should Sumi read?", "Imran didn't sign his contract, ask him": a sentence about somebody whom nothing here names. */
function tellsOfOthers(call: ReadCall, { people, words }: Request, { options }: VexoQuestion, waits?: Use) {
  const idsIn = (name: string) => peopleNamed(call, name).people.map(({ id }) => id)
  const asked = [waits?.values.who, ...options.map(({ label }) => label)].join(' ')
  const known = new Set(wordsOf(asked).flatMap(({ typed }) => idsIn(typed)))
  return words.length > MOST_TO_NAME && people.some(({ text }) => idsIn(text).some(id => !known.has(id)))
}
const MOST_TO_NAME = 3

/** "Erpor amar hate ar ki ki ache": Bangla asks in the middle, where "Priya ke" names somebody. */
const ASKS_INSIDE = /^(?!ke$)(?:k[a-z]+|(?!কে$)ক.+)$/u

/** "Sick, 2 days", "2 din lagbe": what else an answer says of what waits for it. */
export function alsoSaid(
  call: ReadCall,
  skill: Skill,
  text: string,
  { question, slot, isForOne, isBeside }: PendingAnswer,
) {
  // what they fill in as they like, such as a message, is all of it
  if (isOffered(question, text) || placeIn(text) !== undefined) return {}
  if (!question.options.length && !isBeside) return {}
  const { index, request } = think(
    call,
    { messages: [], skills: [skill] },
    { who: 'person', text: saidAfterAll(text) },
  )
  const said = asFor(call, index, request, skill)?.values ?? {}
  return Object.fromEntries(
    slotsOf(skill).flatMap(([name, { kind, form, aside }]) =>
      name !== slot && said[name] && ((isTime(kind) && isForOne) || kind === 'choice' || form || aside)
        ? [[name, said[name]]]
        : [],
    ),
  )
}

const isOffered = ({ options }: VexoQuestion, text: string) =>
  options.some(({ label }) => label.toLowerCase() === text.trim().toLowerCase())

interface PendingAnswer {
  question: VexoQuestion
  /** what it fills in */
  slot: string
  /** not for each of several days */
  isForOne: boolean
  /** it stands behind the answer, and is none of it */
  isBeside?: boolean
}

export const saysWhen = (call: ReadCall, skill: Skill, text: string) =>
  think(call, { messages: [], skills: [skill] }, { who: 'person', text }).request.days.length > 0

/** What was offered that somebody means who types instead of tapping. */
export function pickedOf({ options }: VexoQuestion, text: string) {
  if (options.length === 1 && (YES_FIRST.test(text) || DO_SO.test(comparable(text).trim()))) return options
  // "2", unless that is a number of its own there
  const [, digit] = options.some(({ label }) => /\d/.test(label)) ? [] : (ONE_DIGIT.exec(text) ?? [])
  const place = placeIn(digit ? `number ${digit}` : text)
  const placed = place !== undefined && options.length > 1 ? options.at(place) : undefined
  if (placed) return [placed]
  const ruledOut = ruledOutOf(options, text)
  if (ruledOut) return options.filter(one => one !== ruledOut)
  const said = saidAfterAll(text).replace(ALONE, '')
  if (wordsOf(comparable(said)).some(denies)) return []
  const named = meantByName(options, ({ label }) => label, inWords(said))
  return named.length ? named : describedSo(options, said)
}

/** "Do you mean this? (Correct somebody's check-in)", "thik kore dao" */
const DO_SO = writtenSo(
  '^(?:(?:please|pls|ok|then|tah?ole|তাহলে)[\\s,]+)*(?:(?:do|fix|enter|correct) (?:it|that|this)|(?:(?:[eo]ta|এটা|ওটা) )?(?:thik |ঠিক )?(?:kore|করে) (?:d(?:ao|en|in)|দ(?:াও|েন|িন)))[^\\p{L}\\p{M}]*$',
)

/** "Rubel only", "shudhu Rubel" */
const ALONE = writtenSo('^(?:only|just|sh?udhu|শুধু) |[\\s,]+(?:only|alone|sh?udhu|eka|শুধু|একা)[^\\p{L}\\p{N}]*$')
const ONE_DIGIT = /^\s*([1-9১-৯])[\s.!।]*$/u

/** "Not Sumi Akter", "prothom ta na": one of them, and nothing more. */
function ruledOutOf(options: Option[], text: string) {
  const { name, other = name } = NOT_THIS.exec(comparable(text).trim())?.groups ?? {}
  if (!other) return undefined
  const place = placeIn(other)
  const [only, ...others] =
    place === undefined ? meantByName(options, ({ label }) => label, other) : options.slice(place).slice(0, 1)
  return others.length ? undefined : only
}
const NOT_THIS = writtenSo(
  '^(?:(?:no|na|না)[\\s,]+)?(?:not (?<name>[\\p{L}\\p{M}\\d. ]+?)|(?<other>[\\p{L}\\p{M}\\d. ]+?) (?:na|noy|না|নয়))[^\\p{L}\\p{N}]*$',
)

/** "The one in sewing", "quality er jon": by what stands below a name, such as their job. */
function describedSo(options: Option[], said: string) {
  const telling = comparable(said).trim().replace(THE_ONE, '').replace(ONE_LAST, '').replace(OF_IT, '')
  return meantByName(
    options.filter(({ description }) => description),
    ({ label, description }) => `${label} ${description}`,
    telling,
  )
}
type Option = VexoQuestion['options'][number]
const THE_ONE = writtenSo(
  '^(?:(?:the )?(?:one|person|girl|guy|lady|man|woman)(?: who| that)?(?: (?:is|works?))?(?: (?:in|from|at|with))? |(?:je|jeta|jini|যে|যেটা|যিনি) )',
)
const ONE_LAST = writtenSo(' (?:one|person|girl|guy|lady|man|woman|jon|জন)[^\\p{L}\\p{N}]*$')
const OF_IT = writtenSo('(?<=[\\p{L}\\p{M}]{2})য়ের(?![\\p{L}\\p{M}])')

/** "Not casual, sick", "not casual sick" */
const saidAfterAll = (text: string) => rightIn(comparable(text)) || text.replace(NOT_ONE, '')
const NOT_ONE = /^not \S+ (?:leave )?(?!leave\b)(?=\S)/i

/** "2nd half" */
const inWords = (text: string) =>
  text.replaceAll(/\b(?:1st|2nd|3rd)\b/gi, nth => ORDINALS[nth.toLowerCase()] ?? nth)
const ORDINALS: Record<string, string> = { '1st': 'first', '2nd': 'second', '3rd': 'third' }

/** Asked why, or what something is to say, people may type anything. */
export const isInOwnWords = (call: ReadCall, skill: Skill, slot: string, { options }: VexoQuestion) => {
  const [, taken] = slotsOf(skill).find(([name]) => name === slot) ?? []
  return changes(call, skill) && !options.length && taken !== undefined && isFreeText(taken)
}

/** "Priya ke", "Rubel instead", "বরং রুবেলকে": whom an answer names, where it says nothing else. */
export function onlyWhom(call: ReadCall, skill: Skill, text: string) {
  const said = comparable(text).trim()
  const { whom = '', other: who = whom } = ONLY_WHOM.map(form => form.exec(said)?.groups).find(Boolean) ?? {}
  const takesSomebody = slotsOf(skill).some(([, { kind }]) => kind === 'person')
  return takesSomebody && who && peopleNamed(call, who).people.length ? who : undefined
}

/** "Whom?", "Nusrat and Rubel": each of them, where it says nothing else. */
export function isSeveralPeople(call: ReadCall, skill: Skill, text: string) {
  const { people, words } = think(call, { messages: [], skills: [skill] }, { who: 'person', text }).request
  return people.length > 1 && words.every(word => isAmong(people, word) || joins(word) || saysLittle(word))
}

const NAME = '[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)??'
const INSTEAD = '(?:instead|borong|(?:(?:tar|or|er) )?(?:bodole|jaygay)|বরং|(?:(?:তার|ওর|এর) )?(?:বদলে|জায়গায়))'
const ONLY_WHOM = [
  `(?:${INSTEAD}[\\s,]+)?(?<whom>${NAME}) ?(?:ke|কে)(?: ${INSTEAD})?`,
  `(?:to |tell |for )?(?<whom>${NAME}),? (?:${INSTEAD}|then)|${INSTEAD}[\\s,]+(?:to |tell )?(?<other>${NAME})`,
  `(?:to|for) (?<whom>${NAME})`,
].map(form => writtenSo(`^(?:${form})[\\s.!।]*$`))

/** Whether a text can hardly be anything else than the answer to what was asked before something else was looked up. */
export function isPlainAnswer(
  call: ReadCall,
  skills: Skill[],
  text: string,
  question: VexoQuestion,
  { use, slot }: { use: Use; slot: string },
) {
  const { request } = think(call, { messages: [], skills }, { who: 'person', text })
  const { days, words } = request
  if (request.isQuestion || text.includes('?') || isOneMore(request) || GOES_ON.test(comparable(text).trim()))
    return false
  const telling = words.filter(word => !saysLittle(word))
  const { options } = question
  if (options.length) {
    // "2" and "the second one" may be of what was just listed, and a yes is to that
    const [picked, ...more] =
      options.length > 1 && placeIn(text) === undefined ? pickedOf(question, text) : []
    const isAll = picked && !more.length && telling.length <= wordsOf(picked.label).length
    return isAll === true && !ONE_DIGIT.test(text)
  }
  const kind = slotsOf(skills.find(({ name }) => name === use.skill)).find(([name]) => name === slot)?.[1]
    .kind
  return kind !== undefined && isTime(kind) && days.length > 0 && telling.every(word => isAmong(days, word))
}

/** More than a name, a day or “only women”, which may go on with what was just looked up, and no question. */
export function saysSomething(call: ReadCall, skills: Skill[], text: string) {
  const { request } = think(call, { messages: [], skills }, { who: 'person', text })
  const telling = request.words.filter(word => !saysLittle(word) && !inSpan(request, word))
  const isAsked = request.isQuestion || text.includes('?') || request.words.some(asks)
  return telling.length > 1 && !isAsked && !isOneMore(request) && !GOES_ON.test(comparable(text).trim())
}

/** "Too few people, tell Shirin as well", "late, but let me check first": not all of it is why. */
const ASKS_US = writtenSo(
  '(?:^|[,;.] ?|(?<!\\p{L})(?:but|and) )(?:first )?(?:(?:show|let) me |(?:tell|inform) \\p{L}+(?: (?:apa|bh?ai|vai|apu|sir))? (?:as well|too)(?!\\p{L}))',
)

/** "Remind them" (what should it say?), "me too?" */
const ALSO_FOR = /^(?:and )?(?:me|us|her|him|them|mine|hers|his|theirs) (?:too|as well)[^\p{L}]*$/iu

/** How such words are meant: as the answer, as another wish or question, or as either. */
export function meantAs(
  call: ReadCall,
  skills: Skill[],
  text: string,
  { question }: VexoQuestion,
  waits: Use,
): 'answer' | 'wish' | 'either' {
  const asked: Asked = { who: 'person', text }
  const before = { who: 'vexo' as const, text: question, uses: [waits] }
  const thinking = think(call, { messages: [before, asked], skills }, asked)
  const { request } = thinking
  if (IS_ADDRESS.test(text)) return 'answer'
  if (putsDayRight(call, skills, text, waits)) return 'wish'
  // "yes" to a card that was taken away is nothing for others to read
  if (waits.insteadOf && (isOnlyYes(text) || doesIt(text))) return 'wish'
  if (toldThem(question) && withoutTelling(text) !== text) return 'answer'
  const isWhy = WHY.test(question)
  if (!isWhy && tellsAnother(call, skills, request, waits)) return 'wish'
  if (saysToOthers(text) && (!isWhy || request.words.length >= SAYS_WHY)) return 'answer'
  if (smallTalk(text) || asksForHelp(text) || isOneMore(request) || takesItBack(text)) return 'wish'
  if (wantedInstead(text) || skills.some(one => one.name === UNDO.skill && one.hears?.(text))) return 'wish'
  if (ALSO_FOR.test(text)) return 'either'
  // "and I left at 5 yesterday", "and to Nur Jahan"
  if (GOES_ON.test(comparable(text).trim()) && !request.isQuestion)
    return isLikelyChange(thinking) ? 'wish' : 'either'
  const thought = secondThought(text)
  if (isWhy && isTimeAlone(text)) return 'wish'
  if (isWhy && ASKS_US.test(comparable(text))) return 'either'
  if (isWhy && AWAY.test(text)) return 'either'
  // a document may well be deleted as it was a mistake, and a message may say that something is approved
  if (thought === 'unclear' || (thought === 'mistaken' && DELETED.test(question))) return 'either'
  if (thought) return isWhy || thought === 'drops' || thought === 'mistaken' ? 'wish' : 'either'
  const uses = understand(thinking)
  const isAsked = request.isQuestion || request.words.some((_, place) => asksAt(request, place))
  // "what's the salary of Sumi" is no second wish to write to her
  const isAgain = (isWhy || !isAsked) && isSame(skills, uses, waits)
  // "aj ke ke asheni", "show me the bills" may well be for the other to answer
  if (!isWhy && ASKS_TO_KNOW.test(comparable(text)))
    return uses.length && !isAgain && text.trim().endsWith('?') ? 'wish' : 'either'
  if (isAgain) return 'answer'
  const isChange = uses.some(use => skills.some(one => one.name === use.skill && changes(call, one)))
  if (isAsked && NAMES_THING.test(question)) return 'wish'
  // a message or a task may well be an order or a question
  if (!isWhy) {
    if (uses.length && request.isQuestion && !isChange) return 'wish'
    // "who has the most late leads" may as well be asked of the assistant, "where are you" only of whoever reads it
    const isForUs = uses.length || (!ASKS_READER.test(comparable(text)) && isKeptHere(thinking))
    return isChange || (isAsked && isForUs) ? 'either' : 'answer'
  }
  if (ASKS_NOTHING.test(request.text) && !text.trim().endsWith('?')) return 'answer'
  // "casual leave koto din pai", but "kaj beshi, lok kom" tells why
  if (request.isQuestion || (isAsked && isLookedUp(thinking))) return 'wish'
  // “give it to Lipi instead” doesn't say what, so it may as well be why
  if (tellsToDo(request.text))
    return uses.length || (isLikelyChange(thinking) && !handsItOn(comparable(text).trim()))
      ? 'wish'
      : 'either'
  const slots = slotsOf(skills.find(({ name }) => name === waits.skill))
  const isOtherDay = request.days.some(({ text: day }) =>
    slots.some(([name, { kind }]) => isTime(kind) && waits.values[name] && waits.values[name] !== day),
  )
  return isChange || (isOtherDay && isLikelyChange(thinking)) ? 'either' : 'answer'
}

/** "Remind me to send it on Saturday" (asked what), "no sunday": that is when, and not what. */
function putsDayRight(call: ReadCall, skills: Skill[], text: string, { skill: name, values }: Use) {
  const hasDay = slotsOf(skills.find(skill => skill.name === name)).some(
    ([slot, { kind }]) => isTime(kind) && values[slot],
  )
  return hasDay && dayAlone(rightIn(comparable(text)).replace(/[\s.!।]+$/u, ''), clockOf(call)) !== undefined
}

/** "Message Tahmina" (asked what it should say), "tell Salma that the file is ready": nothing that Tahmina should read */
function tellsAnother(call: ReadCall, skills: Skill[], request: Request, { skill, values }: Use) {
  const isMessage = skills.some(one => one.name === skill && one.module === 'chat' && writesToOthers(one))
  const idsIn = (name: string) => peopleNamed(call, name).people.map(({ id }) => id)
  const readers = idsIn([values.who, values.others].join(', '))
  const told = isMessage && readers.length ? readersTold(request) : []
  return told.length > 0 && told.every(({ text }) => !idsIn(text).some(id => readers.includes(id)))
}

/** "erik@nordicbasics.com", "his email is …" */
const IS_ADDRESS =
  /^(?:(?:his|her|their|the|it|tar|or|unar|তার|ওর|উনার)(?:['’]?s)? )?(?:e-?mail(?: address)?:? |ই-?মেইল:? )?(?:is |holo |হলো )?[\w.+-]+@[\w-]+(?:\.[\w-]+)+[\s.!।]*$/iu

/** "Kal ke chutite" asks who, "Priya ke" doesn't. */
function asksAt({ words, days }: Request, place: number) {
  const [word, before] = [words[place], words[place - 1]]
  if (!word || !asks(word)) return false
  return !/^(?:ke|কে)$/.test(word.typed) || !before || isAmong(days, before)
}

const ASKS_TO_KNOW = writtenSo(
  '^(?:show|list) |(?<![\\p{L}\\p{M}])(?:ke ke|kara|koy ?jon|koto ?jon|কে কে|কারা|কয় ?জন|কত ?জন)(?![\\p{L}\\p{M}])',
)
const ASKS_READER = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:you|u|ur|your|yours|tumi|tomar|tomake|tomra|apni|apnar|apnake|apnara|তুমি|তোমার|তোমাকে|তোমরা|আপনি|আপনার|আপনাকে|আপনারা)(?![\\p{L}\\p{M}])',
)
const WHY = /\bwhy\b/i
/** A mere “thanks” is no reason, “thanks for the great year” is one. */
const SAYS_WHY = 3
/** No letter is called “how much is my salary”, and nobody is reminded of that. */
const NAMES_THING = /^(?:of what|which)\b/i
/** "Was at the doctor", "was finishing a bundle", "had fever": who it was is left out. */
const ASKS_NOTHING =
  /^(?:was (?:(?!\p{L}+thing )\p{L}{2,}ing|at|in|on|with|out|sick|ill|unwell|busy|stuck|not|too|very|so)|had)(?!\p{L})/iu
/** Somebody calls, or that is all the reason there is. */
const AWAY = /^(?:on (?:the |a )?)?(?:phone|call)[\s.!]*$/i
const DELETED = /\bdeleted\b/i

/** "No, at 6", but not "no replacement for her" */
const takesItBack = (text: string) => isCorrection(text) && !/^no \p{L}/iu.test(text)

function isLikelyChange({ call, turn, index, request }: Thinking) {
  const [{ skill, chance = 0 } = {}] = likelySkillsFor(index, request)
  return skill !== undefined && turn.skills.includes(skill) && changes(call, skill) && chance > HALF
}

/** Whether that is what people ask the assistant, also where this person may not know. */
function isKeptHere({ index, request }: Thinking) {
  const [{ skill, chance = 0 } = {}] = likelySkillsFor(index, request)
  return skill !== undefined && chance > SURELY
}

/** Whether it surely is what people ask to know, however they put it. */
function isLookedUp({ call, index, request }: Thinking) {
  const [{ skill, chance = 0 } = {}] = likelySkillsFor(index, request)
  return skill !== undefined && !changes(call, skill) && chance > SURELY
}

const [HALF, SURELY] = [0.5, 0.8]

/** "I forgot to check out" is why, where that was to be corrected anyway. */
function saysAgain(call: ReadCall, skills: Skill[], text: string, waits: Use | undefined) {
  const asked: Asked = { who: 'person', text }
  return isSame(skills, understand(think(call, { messages: [asked], skills }, asked)), waits)
}

/** "Rokeya needs leave today" (asked which kind), "half day casual leave dao": hers, and none of one's own. */
function saysOfThem(call: ReadCall, skills: Skill[], text: string, waits: Use | undefined) {
  const skill = skills.find(({ name }) => name === waits?.skill)
  const whose = slotsOf(skill).find(([, { kind, question }]) => kind === 'person' && question)?.[0]
  if (!skill || !whose || !waits?.values[whose]) return false
  const thinking = think(call, { messages: [], skills }, { who: 'person', text })
  const [use, ...others] = understand(thinking)
  const own = skills.find(({ name }) => name === use?.skill)
  return (
    use !== undefined &&
    !others.length &&
    !wordsOf(comparable(text)).some(isOwn) &&
    own?.module === skill.module &&
    changes(call, own) &&
    Object.keys(use.values).every(name => name in skill.takes)
  )
}

function isSame(skills: Skill[], [use, ...others]: Use[], waits: Use | undefined) {
  const skill = skills.find(({ name }) => name === waits?.skill)
  return (
    use?.skill === waits?.skill &&
    !others.length &&
    slotsOf(skill).every(
      ([name, { kind }]) => kind === 'choice' || [undefined, waits?.values[name]].includes(use?.values[name]),
    )
  )
}

/** "Help me with the VAT return", "I paid …": with whatever a skill is asked for. */
function beginsWithVerb({ modules }: ReadCall, words: Word[]) {
  const isTelling = (word: Word) => !saysLittle(word)
  const first = words.find(isTelling)?.stem
  const phrases = [...indexOf(modules.skills).phrasesOf.values()].flat()
  return Boolean(first) && phrases.some(phrase => phrase.words.find(isTelling)?.stem === first)
}
