import { stateAsked } from './after-answer/asked-of-it'
import { WHOLE } from './after-answer/still-about'
import { CANT_TELL_MORE } from './asked-back'
import { whomTold, whomToldNext } from './cards/dropped-first'
import { cardForReader } from './cards/named-on-cards'
import { isChangeFor } from './changes'
import { type Piece, type Turn, type Use, usedIn, WHOM_TO_ASK } from './engine'
import { withHeld } from './held-over'
import { writesToOthers } from './messages/says-nothing'
import { onOneItem } from './on-one-item'
import { choiceIn, stemsIn } from './reading/choices'
import { withoutWay } from './reading/held-together'
import { asks, comparable, isOwn, saysMuch, wordsOf } from './reading/read-words'
import { codesIn } from './reading/record-codes'
import { slotsOf } from './reading/slots-of'
import { writtenSo } from './reading/written-so'
import { textOf } from './said-apart'
import {
  isAnswer,
  isLacking,
  isOfLast,
  isShown,
  isUnderstood,
  namesRecord,
  newNameIn,
  REFUSES,
  type Talk,
} from './stands-alone'
import { isBare, isOrder, leans, NEEDS, numbersIn, unjoined, wordedAlone } from './taken-apart'
import { type Thinking, think } from './thinking'
import {
  asksForOthers,
  covers,
  holds,
  isFigureTold,
  isOfNone,
  isTold,
  lacksWhatIsAsked,
} from './told-already'
import { isLeftOpen } from './work-called-by-words'

/** What came of the things before: how the last of them was asked for, what was told, and by what */
export interface Told {
  last: string
  text: string
  uses: Use[]
}

/** The next thing, as it is read right after that */
interface Next extends Told {
  talk: Talk
  part: string
  question: Thinking
  /** whom the answer was about */
  whom: string | undefined
  /** names somebody, or a time, of its own */
  isOfOther: boolean
  /** there was none, and this asks nothing else */
  isNone: boolean
}

/**
 * The answer to the next of several things in one message: as it would be alone where that is surely meant, and else as it reads right
 * after what was told. “told” where that says it already, and nothing where it isn't understood.
 */
export async function saidNext(talk: Talk, told: Told, typed: string): Promise<Piece[] | 'told' | undefined> {
  const part = withOneNamed(typed, told.last)
  if (isOnCard(talk, told, part)) return 'told'
  if (numbersIn(talk.said.text) === part) return theirNumbers(talk, told)
  const alone = await understoodAlone(talk, part)
  if (alone && !isOfLast(talk, { last: told.last, before: told.uses, part, uses: usedIn(alone) }))
    return alone
  const next = readNext(talk, told, part)
  return isToldAlready(next) ? 'told' : answerGoingOn(next, alone)
}

/** "Who do I ask about my payslip, and when does the next one come?" */
const withOneNamed = (part: string, last: string) => {
  const { whose, thing } =
    /(?<!\p{L})(?<whose>my|our|the) (?<thing>\p{L}{3,})[^\p{L}]*$/iu.exec(last)?.groups ?? {}
  return thing ? part.replace(/(?<!\p{L})the (next|last) one(?!\p{L})/iu, `${whose} $1 ${thing}`) : part
}

/** "We need 2 helpers on Saturday, ask Habib": that only says who reads it. */
const isOnCard = ({ call, turn }: Talk, { uses }: Told, part: string) =>
  CAN_YOU.test(part) ||
  cardForReader(call, turn, whomTold(part) ?? '') !== undefined ||
  holds(uses.filter(isChangeFor(call, turn)), part)

async function understoodAlone(talk: Talk, part: string) {
  if (isOrder(wordedAlone(part)) || leans(part)) return undefined
  const pieces = await answerTo(talk, unjoined(part))
  // a whole question may only have a nearest answer, as it would alone
  const isWhole = wordsOf(wordedAlone(part)).filter(saysMuch).length > 2
  const known = isWhole ? pieces.filter(piece => !isShown(piece)) : pieces
  return isUnderstood(talk, known) ? pieces : undefined
}

const answerTo = ({ turn, before, said, answer }: Talk, text: string) =>
  answer({ ...turn, messages: [...before, { ...said, text }] })

function readNext(talk: Talk, told: Told, part: string): Next {
  const { call, turn, before, said } = talk
  const question = think(call, { ...turn, messages: before }, { ...said, text: part })
  const { people, groups, days } = question.request
  const isOfOther = people.length + groups.length + days.length > 0
  return {
    ...{ ...told, talk, part, question, isOfOther },
    whom: told.uses.map(({ values }) => values.who).findLast(who => typeof who === 'string'),
    isNone: isOfNone(told.text) && !isOfOther && !isOrder(wordedAlone(part)),
  }
}

function isToldAlready({ talk, part, text, uses, question, whom, isOfOther, isNone }: Next) {
  const isShort = isBare(part) || leans(part)
  // "how far is Anika, and who is it stuck with?" asks for somebody else
  const besideThem = whom ? text.replaceAll(`[${whom}](people:`, '') : text
  // "how much does Nordic owe us, and what's overdue?": theirs alone
  const [word, ...others] = isOfOther ? [] : question.request.words.filter(saysMuch)
  const isOfRecord = word && !others.length && stateAsked(word.typed) && namesRecord(talk.turn, uses[0])
  return (
    (isShort && isTold(besideThem, part)) ||
    (isNone && (isShort || ELSE.test(part)) && !ASKS_WHOM.test(part) && !isOfOtherThing(part, question)) ||
    // "is January approved? If not, who do I ask?", where the answer names them
    (ASKS_WHOM.test(part) && NAMES_WHOM.test(text)) ||
    isFigureTold(text, part) ||
    isOfRecord
  )
}

/** "How much went on travel in November, and on rent?": where there was none of the first, there may be of that. */
const isOfOtherThing = (part: string, { request }: Thinking) =>
  !isBare(part) && !request.words.some(asks) && !SAYS.test(part)

async function answerGoingOn(next: Next, alone: Piece[] | undefined) {
  const { part, text, uses, question, whom } = next
  const pieces = await saidAfter(next, part)
  const found = usedIn(pieces)
  if (await isOfThem(next, found)) return 'told'
  const isSame =
    found.length > 0 && found.every(use => uses.some(one => covers(one, use) && covers(use, one)))
  const other = isSame && newNameIn(question, text)
  if (other) {
    // "how much did Nordic buy, and how much Nakshi": whom only that part names is asked for by that name alone
    const named = await saidAfter(next, `and ${other}`)
    const isOfIt = usedIn(named).every(use => uses.some(one => one.skill === use.skill && !covers(one, use)))
    return isAnswer(named) && isOfIt ? named : undefined
  }
  if (!isSame && isSurelyMeant(next, pieces)) return pieces
  const isNoMore = isBare(part) && textOf(pieces).startsWith(CANT_TELL_MORE)
  const isOfSame = isNamedSo(next, found) && found.every(use => uses.some(({ skill }) => skill === use.skill))
  const isMoot =
    (next.isNone && (question.request.isQuestion || isOfOtherThing(part, question))) ||
    ((isSame || isNoMore || isOfSame) && !lacksWhatIsAsked(text, part) && !asksForOthers(next.last, part)) ||
    isTold(text, part) ||
    NEEDS.test(part) ||
    REFUSES.test(text)
  if (isMoot) return 'told'
  const { people, words } = question.request
  return !isSame && (!whom || people.length || words.some(isOwn)) ? alone : undefined
}

/** What it comes to as the next message, of what the answer was about */
async function saidAfter({ talk, text, uses, question, whom }: Next, part: string) {
  const { call, turn, said, answer } = talk
  const isChange = isChangeFor(call, turn)
  const asked = { ...said, text: notedOn(codesIn(text), whom ? toldTo(whom, part) : part) }
  // "move PRO-5 to Sunday and tell Mizanur": only if it is moved
  const orders = (use: Use) =>
    isChange(use) && !turn.skills.some(skill => skill.name === use.skill && writesToOthers(skill))
  const isOnlyAfter = uses.some(orders) && whomToldNext(part) !== undefined
  const ofThat = (use: Use): Use => {
    if (use.skill === WHOM_TO_ASK) return aboutThat(turn, uses[0], use)
    if (!isChange(use)) return uses.some(one => covers(one, use)) ? use : withHeld(question, uses[0], use)
    const wish = ofWhatWasSaid(turn, onOneItem(turn, [...uses, use]).at(-1) ?? use, uses)
    return isOnlyAfter ? { ...wish, isOnlyAfter } : wish
  }
  const pieces = await answer({ ...turn, messages: [...turn.messages, { who: 'vexo', text }, asked] })
  return pieces.map(piece => ('use' in piece ? { use: ofThat(piece.use) } : piece))
}

/** "What is Rafi's basic, and what is the total pay?": nobody else's */
async function isOfThem({ talk, part, uses, whom, isOfOther }: Next, found: Use[]) {
  const { call, turn } = talk
  const isOfAll = (use: Use) =>
    !isChangeFor(call, turn)(use) && !slotsFor(turn, use).some(([, { kind }]) => kind === 'person')
  if (!whom || isOfOther || !found.length || !found.every(isOfAll) || WHOLE.test(withoutWay(part)))
    return false
  const theirs = usedIn(await answerTo(talk, `${whom} ${unjoined(part)}`))
  return theirs.length > 0 && theirs.every(use => uses.some(one => covers(one, use)))
}

function isSurelyMeant(next: Next, pieces: Piece[]) {
  const {
    talk: { call, turn },
    part,
  } = next
  const found = usedIn(pieces)
  const isChange = isChangeFor(call, turn)
  // "how much leave do I have left and tell Lipi": nobody asks for hers
  const isUntold = !ASKS_WHOM.test(part) && whomToldNext(part) !== undefined && !found.some(isChange)
  const isRefused = !found.length && REFUSES.test(textOf(pieces)) && leans(part)
  return (
    isAnswer(pieces) &&
    (ASKS_WHOM.test(part) || !isLeftOpen(turn, pieces)) &&
    !(isNamedSo(next, found) || isUntold || isRefused) &&
    found.every(use => (isChange(use) ? isWishedIn(turn, use, part) : !isLacking(turn, use)))
  )
}

/** Nothing is called “have I started it”. */
const isNamedSo = ({ talk: { call, turn } }: Next, found: Use[]) =>
  found.some(
    use => !isChangeFor(call, turn)(use) && Object.values(use.values).some(value => SAYS.test(String(value))),
  )

/** "I need a certificate for Hasina, can you make one?" wants nothing more. */
const CAN_YOU =
  /^(?:can|could|will) (?:you|u) (?:please )?(?:make|do|write|prepare|get|help)(?: me)?(?: (?:it|one|that|this|with (?:it|that)))?[\s?.!]*$/i

/** "Who is absent today, with phone numbers": those of whoever was told, if that answer doesn't have them */
async function theirNumbers({ turn, said, answer }: Talk, { text, uses }: Told) {
  const isThere = turn.skills.some(
    ({ name, asked }) =>
      uses.some(({ skill }) => skill === name) && asked.some(way => /phone|mobile/i.test(way)),
  )
  if (isThere || isOfNone(text) || A_PHONE.test(text)) return 'told'
  if (!text.includes('](people:')) return undefined
  const messages = [...turn.messages, { who: 'vexo' as const, text }, { ...said, text: THEIR_NUMBERS }]
  return answer({ ...turn, messages })
}
const A_PHONE = /(?<!\d)01\d{9}(?!\d)/
const THEIR_NUMBERS = 'phone numbers of them'

/** "… who else is away that day?" */
const ELSE = writtenSo('(?<![\\p{L}\\p{M}])(?:else|(?:ar|আর) (?:ke|কে))(?![\\p{L}\\p{M}])')
const SAYS = /(?<!\p{L})(?:i|it|they|them|he|she|have|has)(?!\p{L})/iu

/** “I want 3 days before Eid” is for leave, and moves no work. */
const isWishedIn = (turn: Turn, use: Use, part: string) =>
  isOrder(wordedAlone(part)) || slotsFor(turn, use).some(([, { isWanted }]) => isWanted)

const slotsFor = ({ skills }: Turn, { skill: name }: Use) =>
  slotsOf(skills.find(skill => skill.name === name))

/** "How much is in my fund, and who do I talk to if it's wrong?": about pay */
export function aboutThat({ skills }: Turn, first: Use | undefined, use: Use): Use {
  const [skill, before] = [use, first].map(one => skills.find(({ name }) => name === one?.skill))
  const topic = choiceIn(skill?.takes.topic?.options ?? {}, stemsIn(comparable(before?.title ?? '')))
  return topic ? { ...use, values: { topic, ...use.values } } : use
}

const NAMES_WHOM = /(?:approves (?:it|them): |comes from \*\*|, ask \[)\p{Lu}/u
export const ASKS_WHOM = writtenSo(
  '(?<!\\p{L})who(?:m)? (?:do|can|should|must) i (?:ask|talk|speak|tell|call|contact|go)(?!\\p{L})',
  '|(?<![\\p{L}\\p{M}])(?:kake|kar (?:kachh?e|kase|sh?athe)|কাকে|কার (?:কাছে|সাথে)) (?:(?:kotha|কথা) )?(?:bol|ja|ji|বল|যা|জি)',
)

/** "Comment that the buyer confirms on Sunday, and remind me on Sunday": of that */
function ofWhatWasSaid(turn: Turn, use: Use, before: Use[]): Use {
  const missing = slotsFor(turn, use).find(
    ([name, { kind, question }]) => kind === 'text' && question && !use.values[name],
  )?.[0]
  const last = before.at(-1)
  const [said] = last
    ? slotsFor(turn, last).flatMap(
        ([name, { kind, names }]) => (kind === 'text' && !names && last.values[name]) || [],
      )
    : []
  return missing && said && use.skill === 'item_add'
    ? { ...use, values: { ...use.values, [missing]: said } }
    : use
}

/** "Sumi r chuti approve koro, ar kagoj ta ene dite bolo": her */
function toldTo(whom: string, part: string) {
  const { what, tell, ask, about } = TELLS_THEM.exec(part)?.groups ?? {}
  return tell || ask ? `${whom} ke ${tell ?? ask} ${what ?? about}` : part
}

const TELLS_THEM = writtenSo(
  '^(?:(?:and|ar|r|আর) )?(?:(?<what>(?!.*(?:k|ke|কে) ).{3,}(?:te|তে)) (?<tell>(?:bol|বল)(?:o|en|un|ো|েন|ুন))',
  '|(?<ask>(?:ji[gj]+[ea]sh?|জিজ্ঞেস|জিজ্ঞাসা) (?:kor|কর)(?:o|en|un|ো|েন|ুন)) (?<about>.{4,}?))[\\s.!।]*$',
)

/** "Push the fire doors to Saturday and note that 3 are still on the truck": there, in just these words */
function notedOn([key, ...others]: string[], part: string) {
  const note = key && !others.length && NOTES.exec(part)?.groups?.note
  return note ? `comment on ${key}: ${note}` : part
}

const NOTES = writtenSo(
  '^(?:(?:and|ar|r|আর) )?(?:(?:likhe|লিখে) (?:rakh|d|রাখ|দ)[\\p{L}\\p{M}]+(?: (?:je|যে))?|(?:(?:leave|add|write) an? )?(?:note|comment) (?:down |likh\\S+ |kor\\S+ )?(?:that)?|(?:নোট|কমেন্ট) (?:লেখ|লিখ|কর)[\\p{L}\\p{M}]+)\\s+(?<note>\\S.{4,})$',
)
