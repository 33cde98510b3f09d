import type { ReadCall } from '../../kernel/call'
import { usesIn } from './after-answer/how-it-stands'
import { unlinked } from './after-answer/told-again'
import { isChangeFor } from './changes'
import { type Apart, type Piece, type Said, type Turn, type Use, usedIn, WHOM_TO_ASK } from './engine'
import { withLeaveDecided } from './leave/decided-in-short'
import { withHalfOfOne } from './leave/half-of-one'
import { untilAnswered } from './messages/until-answered'
import { comparable, wordsOf } from './reading/read-words'
import { asPart, isAnswerBack, leftOut, saidApart, textOf, without, withoutToldTwice } from './said-apart'
import { ASKS_WHOM, saidNext } from './said-next'
import { isAskedAsOne, isShown, isUnderstood, REFUSES, type Talk, withDaysAtEnd } from './stands-alone'
import { ANY_OR_OTHER, isBare, isOrder, thingsIn, unjoined, wishes, wordedAlone } from './taken-apart'
import { holds, isIn, isOfNone, lacksWhatIsAsked } from './told-already'
import { isChoice } from './which-of-both'
import { withOrder } from './with-order'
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
  // whom to ask is an answer, where that is asked
  const isWhom = ASKS_WHOM.test(first) && usedIn(known).some(({ skill }) => skill === WHOM_TO_ASK)
  if (!isWhom && !isUnderstood(talk, known)) return withOrder(talk, things)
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

/** What is said next begins a paragraph, as what is used next does by itself. */
const gapBetween = (text: string, [next]: Piece[]): Piece[] =>
  /\S$/.test(text) && next && 'text' in next ? [{ text: '\n\n' }] : []
