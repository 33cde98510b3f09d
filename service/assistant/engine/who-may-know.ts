import { sumOf } from '../../../model/numbers'
import type { Skill } from '../../kernel/skill'
import { toldRightBefore } from './after-answer/points-told'
import { type Use, WHOM_TO_ASK } from './engine'
import { isKnownWord, isSupported, likelySkillsFor } from './learned'
import { tellsToDo } from './messages/message-first'
import { ownManager, peopleNamed } from './names/people-named'
import { choiceIn, isBetweenChoices, stemsIn, stemsOf } from './reading/choices'
import { isWish } from './reading/is-wish'
import { asFor } from './reading/match-skill'
import { type Request, tellsOfBefore } from './reading/read-request'
import { asks, comparable, isNot, isOwn, saysMuch, type Word } from './reading/read-words'
import { toUse } from './reading/slots-of'
import { inSpan, type Span } from './reading/spans'
import { writtenSo } from './reading/written-so'
import type { Thinking } from './thinking'

/** What isn't kept here somebody knows: "Who has the key of the store?" is for the office. */
export function whoMayKnow(thinking: Thinking): Use | undefined {
  const { call, turn, index, request } = thinking
  const skill = turn.skills.find(({ name }) => name === WHOM_TO_ASK)
  const isOfWork = request.words.some(
    word => saysMuch(word) && !inSpan(request, word) && isKnownWord(index, word),
  )
  const isMeant = likelySkillsFor(index, request)[0]?.skill === skill
  if (!skill || !isOfWork || !isForColleagues(thinking) || TO_VEXO.test(request.text)) return undefined
  const contact = turn.skills.find(({ name }) => name === 'person_contact')
  const doer = isMeant ? undefined : doerIn(request)
  // “did she get a mail?” of an applicant, who is nobody to ask, and whose mail the store keeper doesn't know
  const isOutside = doer && !peopleNamed(call, doer).people.length
  if (contact && doer && !isOutside) return toUse(contact, { who: doer })
  const { topic } = isOfBooks(thinking)
    ? { topic: 'money' }
    : (!isOutside && !isTorn(skill, request) && asFor(call, index, request, skill)?.values) || {}
  return topic || ownManager(call) ? toUse(skill, topic ? { topic } : {}) : undefined
}

/** "Which machines are due for servicing?", "servicing er due kobe?": whom to ask is no answer to that, and only helps. */
export const asksForFact = (text: string) => FACT.test(comparable(text))
const FACT = writtenSo(
  '^(?!.*(?<![\\p{L}\\p{M}])(?:who|whom|ke|kake|kar|কে|কাকে|কার)(?![\\p{L}\\p{M}]))(?:(?:which|how many|how much|when)(?![\\p{L}\\p{M}])|.*(?<![\\p{L}\\p{M}])(?:kon|koto|koyta|kobe|kokhon|কোন|কত|কয়টা|কবে|কখন)(?![\\p{L}\\p{M}]))',
)

/** "How much is my pay?", "whom do I ask?": about pay */
export function aboutTopicBefore({ turn, request }: Thinking, use: Use): Use {
  const { options } = turn.skills.find(({ name }) => name === use.skill)?.takes.topic ?? {}
  const before = turn.messages.slice(0, -1).findLast(({ who }) => who === 'person')?.text
  const isAlone = request.words.every(word => !saysMuch(word) || TO_ASK.test(word.typed))
  const topic = options && before && isAlone ? choiceIn(options, stemsIn(comparable(before))) : undefined
  return topic ? { ...use, values: { topic, ...use.values } } : use
}

/** "Whose desk is the zipper bill stuck on?": what was bought is the store's, its bill goes to those who keep the books. */
export const aboutItsBill = ({ request }: Thinking, use: Use): Use =>
  OF_THINGS.includes(String(use.values.topic)) && BILL.test(request.text)
    ? { ...use, values: { ...use.values, topic: 'money' } }
    : use
const OF_THINGS = ['store', 'repair', 'computer', 'office', 'production', 'samples']
const BILL = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:bil+s?|invoices?|payments?|বিল|ইনভয়েস|পেমেন্ট)(?:ta|gul[ao]|e?r|টা|গুল[োা]|ের|র)?(?![\\p{L}\\p{M}])',
)
const TO_ASK = writtenSo('^(?:ask(?:ed)?|talk|speak|go|tell|ji[gj]|bol|ja|kor|ka[ck]h?e|জিজ্ঞ|বল|যা|কর|কাছে)')

const isTorn = ({ takes }: Skill, { words }: Request) =>
  isBetweenChoices(takes.topic?.options ?? {}, stemsOf(words))

/**
 * "Has Nakshi Bazar paid?" has a word for salaries, and "what is open with Jamuna Stores?" one for the store: whoever may not see the
 * books is sent to those who keep them.
 */
function isOfBooks({ turn, close: [best], index, request }: Thinking) {
  const closed = likelySkillsFor(index, request).filter(({ skill }) => skill && !turn.skills.includes(skill))
  const isOfMoney = closed.filter(({ skill }) => skill?.module === 'money')
  const isNearest = [best?.skill, closed[0]?.skill].some(skill => skill?.module === 'money')
  return isNearest && sumOf(isOfMoney, ({ chance }) => chance) > FAIRLY_LIKELY
}

const FAIRLY_LIKELY = 0.2

/**
 * "Nusrat doesn't give me leave, who can help?": whoever is complained of isn't the one to ask, but "can I ask Nusrat?" is about just that.
 * Nor is a manager who was just told to be away: "nusrat apa ki robibar ashbe?", "tahole kar kache bolbo".
 */
export function besideComplainedOf(
  { call, turn, request: { text, words, people } }: Thinking,
  use: Use,
): Use {
  const manager = ownManager(call)
  const isManager = ({ stem }: Word, at: number) =>
    stem === 'manager' && words.slice(0, at).every((word, place) => place === at - 1 && isOwn(word))
  const isToAsk = ({ at, end }: Span) =>
    ASKED.test(text.slice(0, at)) ||
    ASKED_IN_BANGLA.test(text.slice(end)) ||
    text.slice(at, end).endsWith('কে')
  const named = [...people, ...words.filter(isManager).map(word => ({ ...word, text: manager }))].filter(
    one => !isToAsk(one),
  )
  const told = toldRightBefore(turn.messages)
  const isAway = manager !== '' && told.includes(manager) && AWAY.test(told)
  const complainedOf =
    (named.find(one => one.text === manager) ?? named[0])?.text ?? (isAway ? manager : undefined)
  return complainedOf ? { ...use, values: { ...use.values, complainedOf } } : use
}
const AWAY = /^(?!No(?:body)? ).*\b(?:away|on leave)\b/s
const ASKED = /(?<!\p{L})(?:ask|tell|call|inform|to|with|from)(?: (?:my|our))? $/iu
const ASKED_IN_BANGLA =
  /^(?: (?:bh?ai|vai|apa|apu|sir|ভাই|আপা|স্যার))? ?(?:ke|কে|theke|থেকে|er kachh?e|এর কাছে)(?![\p{L}\p{M}])/iu

/**
 * A question, or something that they need: "The iron is broken, a mechanic has to come". Who wants the assistant to do something,
 * as in "push the costing to Friday", isn't sent to others with it.
 */
export function isForColleagues({ index, request }: Thinking) {
  const { text, words, isQuestion } = request
  // "Approve that, but not her check-ins" is theirs to decide, and nobody else's
  if (/^(?:please |pls )?(?:approve|accept|reject|decline)(?!\p{L})/iu.test(text)) return false
  if (isQuestion || words.some(asks)) return true
  const [{ skill, chance = 0 } = {}] = likelySkillsFor(index, request)
  const isMeant = skill?.name === WHOM_TO_ASK
  const isWanted = isWish(index, request)
  // "I don't need leave" asks for nothing
  if (NEEDS.test(text) && !tellsToDo(text)) return isMeant || (isWanted && !words.some(isNot))
  // of "desks gate thing", hardly anything speaks for it
  return isMeant && (isWanted ? chance > HALF && isSupported(index, request, skill) : chance > FAIRLY_LIKELY)
}

const HALF = 0.5
const NEEDS = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:need|needs|want|wants|require|lagbe|laagbe|dorkar|chai|hobe|লাগবে|দরকার|চাই|হবে)(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "What did Nadia promise the buyer?", "Nadia buyer ke ki kotha dise?": she knows. */
function doerIn({ text, people, words }: Request) {
  const isToldOf =
    words.some(({ typed }) => /^(?:ki|কি|কী)$/.test(typed)) && tellsOfBefore(words.at(-1)?.typed ?? '')
  return people.find(({ at }) => isToldOf || /\b(?:did|has|had) $/i.test(text.slice(0, at)))?.text
}

const TO_VEXO = /(?<![\p{L}\p{M}])(?:tumi|tomar|তুমি|তোমার|are you|do you)(?![\p{L}\p{M}])/iu
