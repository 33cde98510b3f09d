import type { ReadCall } from '../../kernel/call'
import { stateAsked } from './after-answer/asked-of-it'
import { usesIn } from './after-answer/how-it-stands'
import { WHOLE } from './after-answer/still-about'
import { unlinked } from './after-answer/told-again'
import { CANT_TELL_MORE } from './asked-back'
import { whomTold } from './cards/dropped-first'
import { cardForReader } from './cards/named-on-cards'
import { isChangeFor } from './changes'
import { type Apart, type Piece, type Said, type Turn, type Use, usedIn, WHOM_TO_ASK } from './engine'
import { withHeld } from './held-over'
import { withLeaveDecided } from './leave/decided-in-short'
import { withHalfOfOne } from './leave/half-of-one'
import { untilAnswered } from './messages/until-answered'
import { onOneItem } from './on-one-item'
import { choiceIn, stemsIn } from './reading/choices'
import { withoutWay } from './reading/held-together'
import { asks, comparable, isOwn, saysMuch, wordsOf } from './reading/read-words'
import { codesIn } from './reading/record-codes'
import { slotsOf } from './reading/slots-of'
import { writtenSo } from './reading/written-so'
import { asPart, isAnswerBack, leftOut, saidApart, without, withoutToldTwice } from './said-apart'
import {
  isAnswer,
  isAskedAsOne,
  isLacking,
  isOfLast,
  isShown,
  isUnderstood,
  namesRecord,
  newNameIn,
  REFUSES,
  type Talk,
  withDaysAtEnd,
} from './stands-alone'
import {
  ANY_OR_OTHER,
  isBare,
  isOrder,
  JOINED,
  leans,
  NEEDS,
  numbersIn,
  thingsIn,
  WANTS,
  wishes,
  wordedAlone,
} from './taken-apart'
import { think } from './thinking'
import { covers, holds, isFigureTold, isIn, isOfNone, isTold, lacksWhatIsAsked } from './told-already'
import { isChoice } from './which-of-both'
import { THAT_DAY, withOrder } from './with-order'
import { isLeftOpen } from './work-called-by-words'

/**
 * "How much does Nakshi owe us, and from when is the oldest invoice?": several things are answered as if they had been said one after the
 * other. The first stands alone; each next one does as well where it is surely understood so, and else is read as what is said right
 * after the answer. What isn't understood even so is named as left out, and nothing is told again.
 */
export async function saidInTurn(call: ReadCall, asked: Turn, reply: Talk['answer']): Promise<Piece[]> {
  const typed = withHalfOfOne(call, withLeaveDecided(asked))
  const answer = answeringOnce(reply)
  const place = typed.messages.findLastIndex(({ who }) => who === 'person')
  const [said] = typed.messages.slice(place)
  if (said?.who !== 'person') return answer(typed)
  const before = saidApart(typed.messages.slice(0, place))
  const since = withoutToldTwice(saidApart(typed.messages.slice(place)))
  const talk = { call, turn: { ...typed, messages: [...before, ...since] }, before, said, answer }
  if (since.length === 1) return begun(talk)
  const apart = usesIn(since).at(-1)?.apart
  return apart ? toldThenNext(talk, since, apart) : answer(talk.turn)
}

/** What was read once, alone or after the same talk, isn't read again. */
function answeringOnce(reply: Talk['answer']): Talk['answer'] {
  const told = new Map<string, Promise<Piece[]>>()
  return turn => {
    const key = turn.messages.map(({ who, text }) => `${who} ${text}`).join('\n')
    const pieces = told.get(key) ?? reply(turn)
    told.set(key, pieces)
    return pieces
  }
}

async function begun(talk: Talk): Promise<Piece[]> {
  const { turn, said, answer } = talk
  const isOne = isChoice(said) || isAnswerBack(turn.messages) || untilAnswered(said.text) !== undefined
  const things = isOne ? [said.text] : thingsIn(said.text)
  const [first = '', ...rest] = things
  // "Rafi did well, raise his salary and tell him": why they want it may stand first
  const isWish = first.split(/[,;.]\s+/u).some(part => isOrder(wordedAlone(part)))
  if (!rest.length || things.length > MOST || isWish) {
    const pieces = await withOrder(talk, things)
    const isOpen = !usedIn(pieces).length || isLeftOpen(turn, pieces)
    const earlier = isOpen && !rest.length ? withoutLastThing(talk.before) : undefined
    const again = earlier ? await answer({ ...turn, messages: [...earlier, said] }) : []
    return isUnderstood(talk, again) ? again : pieces
  }
  if (isAskedAsOne(talk, things)) return answer(turn)
  const isAsked = /[?？]\s*$/u.test(said.text) && !/[?？]$/u.test(first) && !wishes(first)
  const text = `${withDaysAtEnd(talk, things)}${isAsked ? '?' : ''}`
  const pieces = await answer({ ...turn, messages: [...talk.before, { ...said, text }] })
  const other = ANY_OR_OTHER.exec(said.text)?.groups?.more?.replace(/^or /i, '')
  if (other) {
    // "any news or updates?" asks once
    const next = await answer({ ...turn, messages: [...talk.before, { ...said, text: other }] })
    const isSame = usedIn(next).every(use => usedIn(pieces).some(({ skill }) => skill === use.skill))
    if (isSame || next.some(isShown) || !isUnderstood(talk, next)) return answer(turn)
  }
  const isNearest = pieces.some(isShown)
  const known = pieces.filter(piece => !isShown(piece))
  if (!isUnderstood(talk, known)) return withOrder(talk, things)
  const whole = isNearest ? await withOrder(talk, things) : []
  // "nobody has called them yet, tell Rafi to call": he reads that as well
  if (holds(usedIn(whole).filter(isChangeFor(talk.call, turn)), first)) return answer(turn)
  const [second = ''] = whole.length ? rest : []
  const behind = second
    ? usedIn(await answer({ ...turn, messages: [...talk.before, { ...said, text: unjoined(second) }] }))
    : []
  const isOfNext = usedIn(whole).every(({ skill }) => behind.some(use => use.skill === skill))
  if (!isOfNext && !textOf(whole).trim() && !usedIn(whole).some(isChangeFor(talk.call, turn))) return whole
  const apart = { said: first, rest }
  return usedIn(pieces).length ? asPart(pieces, apart) : next(talk, pieces, apart, [])
}

const MOST = 6

/** "How much does Nordic owe us and who is late today?", "and Jamuna?": either of both may go on. */
function withoutLastThing(messages: Said[]) {
  const [last, ...others] = usesIn(messages).toReversed()
  const place = messages.findLastIndex(({ who }) => who === 'person')
  return last?.apart && others[0]?.apart?.rest.includes(last.apart.said)
    ? messages.slice(0, place)
    : undefined
}

/** What came of it, and then the next thing that it tells nothing of */
async function toldThenNext(talk: Talk, since: Said[], apart: Apart): Promise<Piece[]> {
  const { turn, answer } = talk
  const told = since.flatMap(({ who, text }) => (who === 'vexo' ? unlinked(text) : []))
  const came = turn.messages.at(-1)
  // "is it approved? If not, with whom is it stuck?" is told at once
  const isToldAgain = came?.who === 'skill' && told.some(text => text.includes(unlinked(came.text)))
  const less = { ...turn, messages: apart.rest.reduce(without, turn.messages) }
  // "tds january te koto, joma hoise ki": nothing is called what the engine made of that
  const [, name = ''] = (came?.who === 'skill' && NOT_FOUND.exec(came.text)) || []
  const lines = came?.text.split('\n') ?? []
  const points = lines.filter(line => line.startsWith('- '))
  const isOld = (points.length ? points : lines).every(line =>
    told.some(text => text.includes(unlinked(line))),
  )
  const isNothing =
    REFUSES.test(came?.text ?? '') ||
    isOfNone(came?.text ?? '') ||
    (isBare(apart.said) && NOT_YET.test(came?.text ?? ''))
  const isAstray =
    told.some(text => text.trim()) &&
    (!isIn(talk.said.text, name) || (isOld && !isNothing && lacksWhatIsAsked(came?.text ?? '', apart.said)))
  const pieces = isAstray
    ? [{ text: leftOut([apart.said]) }]
    : isToldAgain
      ? []
      : withoutTold(await answer(less), told)
  return usedIn(pieces).length
    ? asPart(pieces, apart)
    : next({ ...talk, turn: less }, pieces, apart, usesIn(since))
}

async function next(talk: Talk, told: Piece[], { said: last, rest }: Apart, uses: Use[]): Promise<Piece[]> {
  let { turn } = talk
  let pieces = told
  let [begin, text] = [last, textOf(told)]
  const left: string[] = []
  for (const [at, part] of rest.entries()) {
    const found = await saidNext({ ...talk, turn }, { last: begin, text, uses }, part)
    if (found === 'told') continue
    if (!found) {
      left.push(part)
      continue
    }
    pieces = [
      ...pieces,
      ...gapBetween(text, found),
      ...asPart(found, { said: part, rest: rest.slice(at + 1) }),
    ]
    if (usedIn(found).length) break
    turn = { ...turn, messages: [...turn.messages, { who: 'vexo', text }, { ...talk.said, text: part }] }
    ;[begin, text] = [part, textOf(found)]
  }
  return left.length ? [{ text: `${leftOut(left)}\n\n` }, ...pieces] : pieces
}

/** "Who approved that, and when?" */
const NOT_YET = /n['’]t \p{L}+ yet(?!\p{L})/u
const NOT_FOUND = /^I can['’]t find “([^”]+)”/

/** "Who owes us most, and since when?": the second answer only adds what the first one didn't tell. */
const withoutTold = (pieces: Piece[], told: string[]) => {
  // “1 left, 1 joined” is “1 joined, 1 left”
  const inOrder = (line: string) =>
    wordsOf(comparable(line))
      .map(({ typed }) => typed)
      .sort()
      .join(' ')
  const lines = new Set(told.flatMap(text => text.split('\n').map(inOrder)))
  return pieces.flatMap(piece => {
    if (!('text' in piece)) return piece
    // a list stays whole, and under what it is of
    const isNew = (block: string) =>
      !block.trim() || block.split('\n').some(line => !lines.has(inOrder(unlinked(line))))
    const text = piece.text
      .split(/\n(?!- )/)
      .filter(isNew)
      .join('\n')
    return text.trim() || !piece.text.trim() ? { text: text.replace(/\n{3,}/g, '\n\n') } : []
  })
}

const textOf = (pieces: Piece[]) => pieces.map(piece => ('text' in piece ? piece.text : '')).join('')

/** What is said next begins a paragraph, as what is used next does by itself. */
const gapBetween = (text: string, [next]: Piece[]): Piece[] =>
  /\S$/.test(text) && next && 'text' in next ? [{ text: '\n\n' }] : []

/** The answer to the next thing; nothing where it isn't understood */
async function saidNext(
  talk: Talk,
  { last, text, uses }: { last: string; text: string; uses: Use[] },
  part: string,
): Promise<Piece[] | 'told' | undefined> {
  const { call, turn, before, said, answer } = talk
  const isChange = isChangeFor(call, turn)
  // "we need 2 helpers on Saturday, ask Habib": that only says who reads it
  if (cardForReader(call, turn, whomTold(part) ?? '') !== undefined || holds(uses.filter(isChange), part))
    return 'told'
  // "ami aj 1 ghonta age ber hobo, kake bolte hobe?": the card shows who reads it
  if (CAN_YOU.test(part) || (ASKS_WHOM.test(part) && /^Write to .* waits for your yes/m.test(text)))
    return 'told'
  if (numbersIn(said.text) === part) return theirNumbers(talk, text, uses)
  const isWish = isOrder(wordedAlone(part))
  const alone =
    isWish || leans(part)
      ? []
      : await answer({ ...turn, messages: [...before, { ...said, text: unjoined(part) }] })
  // a whole question may only have a nearest answer, as it would alone
  const isWhole = wordsOf(wordedAlone(part)).filter(saysMuch).length > 2
  const isAlone = isUnderstood(talk, isWhole ? alone.filter(piece => !isShown(piece)) : alone)
  if (isAlone && !isOfLast(talk, { last, before: uses, part, uses: usedIn(alone) })) return alone
  const question = think(call, { ...turn, messages: before }, { ...said, text: part })
  const { people, groups, days, words, isQuestion } = question.request
  const isOfOther = people.length + groups.length + days.length > 0
  const isShort = isBare(part) || leans(part)
  const whom = uses.map(({ values }) => values.who).findLast(who => typeof who === 'string')
  // "how far is Anika, and who is it stuck with?" asks for somebody else
  const besideThem = whom ? text.replaceAll(`[${whom}](people:`, '') : text
  const isThere = isTold(besideThem, part) && !lacksWhatIsAsked(besideThem, part)
  // "how much went on travel in November, and on rent?"
  const isOfOtherThing = !isBare(part) && !words.some(asks) && !SAYS.test(part)
  const isNone = isOfNone(text) && !isOfOther && !isWish
  if (
    (isShort && isThere && !ELSE.test(part)) ||
    (isNone && !isOfOtherThing && !ASKS_WHOM.test(part) && (isShort || SAYS.test(part) || ELSE.test(part))) ||
    isFigureTold(text, part)
  )
    return 'told'
  // "how much does Nordic owe us, and what's overdue?": theirs alone
  const [word, ...others] = words.filter(saysMuch)
  if (word && !others.length && !isOfOther && stateAsked(word.typed) && namesRecord(turn, uses[0]))
    return 'told'
  // "… ar oi din ke ke thakbe?" doesn’t ask who else
  const own = THAT_DAY.test(part) ? unjoined(part) : part
  const asked = { ...said, text: notedOn(codesIn(text), whom ? toldTo(whom, part) : own) }
  const messages = [...turn.messages, { who: 'vexo' as const, text }, asked]
  const goingOn = (use: Use) =>
    use.skill === WHOM_TO_ASK
      ? aboutThat(turn, uses[0], use)
      : isChange(use)
        ? ofWhatWasSaid(turn, onOneItem(turn, [...uses, use]).at(-1) ?? use, uses)
        : uses.some(one => covers(one, use))
          ? use
          : withHeld(question, uses[0], use)
  const next = (await answer({ ...turn, messages })).map(piece =>
    'use' in piece ? { use: goingOn(piece.use) } : piece,
  )
  const found = usedIn(next)
  // "ask Kamal to approve it": a message may be about anything
  const isFarOff = POINTS_BACK.test(part) && found.some(use => !isChange(use) && !isNear(turn, uses[0], use))
  // "what is Rafi's basic, and what is the total pay?": nobody else's
  const isOfAll = ({ skill: name }: Use) =>
    !slotsOf(turn.skills.find(skill => skill.name === name)).some(([, { kind }]) => kind === 'person')
  const isOfOne = whom && !isOfOther && !WHOLE.test(withoutWay(part))
  if (isOfOne && found.length && found.every(use => !isChange(use) && isOfAll(use))) {
    const text = `${whom} ${unjoined(part)}`
    const theirs = usedIn(await answer({ ...turn, messages: [...before, { ...said, text }] }))
    if (theirs.length && theirs.every(use => uses.some(one => covers(one, use)))) return 'told'
  }
  const isWished = (use: Use) =>
    isWishedIn(turn, use, part) ||
    ((use.skill === 'message_send' || wantsDays(turn, use)) &&
      usedIn(alone).some(({ skill }) => skill === use.skill))
  const isOpen =
    (!ASKS_WHOM.test(part) && isLeftOpen(turn, next)) ||
    (!WANTS.test(part) && found.some(use => isLacking(turn, use) && !(isChange(use) && isWished(use))))
  // nothing is called “have I started it”
  const isNamedSo = found.some(
    use => !isChange(use) && Object.values(use.values).some(value => SAYS.test(String(value))),
  )
  // "how much leave do I have left and tell Lipi": nobody asks for hers
  const isUntold = whomTold(unjoined(part)) !== undefined && !found.some(isChange)
  const isRefused = !found.length && REFUSES.test(textOf(next)) && leans(part)
  const isSure = isAnswer(next) && !isOpen && !isFarOff && !isNamedSo && !isRefused && !isUntold
  const isSame =
    found.length > 0 && found.every(use => uses.some(one => covers(one, use) && covers(use, one)))
  // "how much did Nordic buy, and how much Nakshi": whom only that part names is asked for by that name alone
  const other = isSame && newNameIn(question, text)
  if (other) {
    const named = await answer({ ...turn, messages: messages.with(-1, { ...said, text: `and ${other}` }) })
    const isOfIt = usedIn(named).every(use => uses.some(one => one.skill === use.skill && !covers(one, use)))
    return isAnswer(named) && isOfIt ? named : undefined
  }
  if (isSure && !isSame && found.every(use => !isChange(use) || isWished(use))) return next
  const isToldBySame = isNamedSo && found.every(use => uses.some(({ skill }) => skill === use.skill))
  const isNoMore = isBare(part) && textOf(next).startsWith(CANT_TELL_MORE)
  const isMoot =
    (isNone && (isQuestion || isOfOtherThing) && (isSame || !isAlone)) ||
    ((isSame || isToldBySame || isNoMore) && !lacksWhatIsAsked(text, part))
  if (isMoot || isTold(text, part) || NEEDS.test(part) || REFUSES.test(text)) return 'told'
  const isOwnThing = people.length > 0 || words.some(isOwn)
  return isAlone && !isSame && (!whom || isOwnThing) ? alone : undefined
}

/** "I need a certificate for Hasina, can you make one?" wants nothing more. */
const CAN_YOU =
  /^(?:can|could|will) (?:you|u) (?:please )?(?:make|do|write|prepare|get|help)(?: me)?(?: (?:it|one|that|this|with (?:it|that)))?[\s?.!]*$/i

/** "Who is absent today, with phone numbers": those of whoever was told, if that answer doesn't have them */
async function theirNumbers({ turn, said, answer }: Talk, text: string, uses: Use[]) {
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

const unjoined = (part: string) => part.trim().replace(JOINED, '')

/** "… and who signs it off?" */
const POINTS_BACK = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:it|its|that|them|those|[eo]ta(?:r|ke)?|sh?eta(?:r|ke)?|[এওস]ে?টা(?:র|কে)?)(?![\\p{L}\\p{M}])',
)

/** “I want 3 days before Eid” is for leave, and moves no work. */
const isWishedIn = (turn: Turn, use: Use, part: string) =>
  isOrder(wordedAlone(part)) || (wishes(part) && wantsDays(turn, use))

const wantsDays = ({ skills }: Turn, { skill: name }: Use) =>
  slotsOf(skills.find(skill => skill.name === name)).some(([, { isWanted }]) => isWanted)

const isNear = ({ skills }: Turn, first: Use | undefined, use: Use) => {
  const [before, skill] = [first, use].map(one => skills.find(({ name }) => name === one?.skill))
  return (
    before?.module === skill?.module ||
    Object.values(use.values).some(value => Object.values(first?.values ?? {}).includes(value))
  )
}

/** "How much is in my fund, and who do I talk to if it's wrong?": about pay */
export function aboutThat({ skills }: Turn, first: Use | undefined, use: Use): Use {
  const [skill, before] = [use, first].map(one => skills.find(({ name }) => name === one?.skill))
  const topic = choiceIn(skill?.takes.topic?.options ?? {}, stemsIn(comparable(before?.title ?? '')))
  return topic ? { ...use, values: { topic, ...use.values } } : use
}

const ASKS_WHOM = writtenSo(
  '(?<!\\p{L})who(?:m)? (?:do|can|should|must) i (?:ask|talk|speak|tell|call|contact|go)(?!\\p{L})',
  '|(?<![\\p{L}\\p{M}])(?:kake|kar (?:kachh?e|kase|sh?athe)|কাকে|কার (?:কাছে|সাথে)) (?:(?:kotha|কথা) )?(?:bol|ja|ji|বল|যা|জি)',
)

/** "Comment that the buyer confirms on Sunday, and remind me on Sunday": of that */
function ofWhatWasSaid({ skills }: Turn, use: Use, before: Use[]): Use {
  const missing = slotsOf(skills.find(({ name }) => name === use.skill)).find(
    ([name, { kind, question }]) => kind === 'text' && question && !use.values[name],
  )?.[0]
  const last = before.at(-1)
  const [said] = slotsOf(skills.find(({ name }) => name === last?.skill)).flatMap(
    ([name, { kind, names }]) => (kind === 'text' && !names && last?.values[name]) || [],
  )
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
  '^(?:(?:and|ar|r|আর) )?(?:(?:likhe|লিখে) (?:rakh|d|রাখ|দ)[\\p{L}\\p{M}]+(?: (?:je|যে))?|note (?:down |likh\\S+ |kor\\S+ )?(?:that)?|(?:নোট|কমেন্ট) (?:লেখ|লিখ|কর)[\\p{L}\\p{M}]+)\\s+(?<note>\\S.{4,})$',
)
