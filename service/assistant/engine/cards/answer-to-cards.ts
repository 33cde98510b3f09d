import type { ReadCall } from '../../../kernel/call'
import { ALL_OF_IT, JUST_MADE } from '../../../kernel/skill'
import { unansweredWith, usesIn } from '../after-answer/how-it-stands'
import { approvesAllTold, bothOfMore } from '../after-answer/ok-for-all'
import { lastAnswer, lastTold } from '../after-answer/points-told'
import { THIS, WHICH } from '../asked-back'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import { DONE, isOfCard, type Piece, type Said, type Turn, WAITS } from '../engine'
import { needsNoLeave } from '../leave/not-needed'
import { dropsOnlyTask, meansTheLast } from '../names/it-meant'
import { doneWithIt } from '../names/item-named'
import { peopleNamed } from '../names/people-named'
import { asks, comparable, wordsOf } from '../reading/read-words'
import { slotsOf, toUse } from '../reading/slots-of'
import { isTime } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import {
  ALL_RIGHT,
  agreesToUndo,
  doesIt,
  isOnlyYes,
  LEAVES_IT,
  saysDont,
  smallTalk,
  takesBack,
  toCard,
} from '../small-talk'
import type { Asked } from '../thinking'
import { withoutWhich } from '../which-of-both'
import { UNDO } from './corrections'
import { wantedInstead, whomTold } from './dropped-first'
import { droppedFromCards } from './dropped-from-cards'
import { cardForReader } from './named-on-cards'
import { lastOnCards } from './overruled'
import { secondThought } from './second-thoughts'
import { withoutPause } from './what-is-right'
import { whatStays } from './what-stays'

const LEAVE_WAITS = /(?<!\p{L})Their leave [^.\n]*waits? for an answer/iu
const NOT_APPROVED = 'All right. I approved nothing: to do that, say “approve it”.'

/**
 * What answers a card or a question, or says no more than yes, no, "undo that" or thanks. Else what was said is still to be understood.
 */
export function answerToCards(call: ReadCall, turn: Turn, typed: Asked): Piece[] | Heard {
  const unclear = bothOfMore(turn, typed.text)
  if (unclear) return [{ text: unclear }]
  const instead = wantedInstead(typed.text)
  const isOfDone = instead?.isTakenBack ? wasJustDone(turn) : isRightAfterDone(turn)
  const undoesFirst = instead !== undefined && isOfDone && !UNDO_SAID.test(instead.wish)
  const isForAll = approvesAllTold(turn, typed.text)
  const said = {
    ...typed,
    text: isForAll
      ? 'approve all'
      : (instead?.wish ??
        insteadOfDone(turn, typed.text) ??
        withoutReason(call, turn, withoutPause(typed.text))),
  }
  const thought = secondThought(said.text)
  const isYes = isOnlyYes(said.text)
  const isApproval = thought === 'approves' || (thought === 'lets' && isAsking(turn) && !smallTalk(said.text))
  const told = lastTold(turn.messages)
  const plain = isYes
    ? 'yes'
    : isApproval && isDeclining(turn)
      ? 'approve it'
      : meansTheLast(said, turn)
        ? 'cancel it'
        : dropsOnlyTask(said, turn)
          ? 'undo the task'
          : ''
  const asked = plain ? { ...said, text: plain } : withoutWhich(said)
  const waits = told.endsWith(WAITS)
  const undoes = waits && turn.cards?.find(({ title }) => UNDOES.test(title) && told.includes(title))
  if (undoes && agreesToUndo(said.text, undoes.title)) return [{ text: ifUndone(undoes.title) }]
  const isOver = thought === 'drops' || thought === 'mistaken'
  // "which of these do you mean?" began nothing that could be undone
  const undoesDone = UNDO_SAID.test(asked.text) && wasJustDone(turn) && !hasOpenWish(turn)
  const isUnneeded = needsNoLeave(call, turn, said.text)
  if ((isOver || isUnneeded) && isAsking(turn) && !undoesDone) return [{ text: leavesIt(turn) }]
  const isTakenBack =
    (takesBack(asked.text) || (thought === 'mistaken' && (waits || wasJustDone(turn)))) && !isAsking(turn)
  if (saysDont(asked.text) && !isAfterCard(turn) && !isAsking(turn) && !isRightAfterDone(turn))
    return [{ text: leavesIt(turn) }]
  if (isTakenBack && (!isAfterCard(turn) || isOnlyDoneLeft(turn)))
    return [{ use: cancelled(turn) ?? { ...UNDO, ...(!wasJustDone(turn) && { isGuess: true }) } }]
  const above = cardAbove(turn)
  const again = waits && toldOnCard(call, turn, asked.text)
  if (again) return [{ text: ifMeans(again) }]
  if (isYes && !waits && above) return [{ text: ifMeans(above) }]
  if ((isYes || doesIt(asked.text)) && !isAsking(turn) && isAfterCard(turn) && !above)
    return [{ text: NOTHING_WAITS }]
  if (thought === 'approves' && !waits && isOwnWish(turn) && call.me.role !== 'owner')
    return [{ text: NOT_THEIR_OWN }]
  const dropped = isAsking(turn) ? [] : droppedFromCards(call, turn, asked.text)
  if (dropped.length) return dropped
  const stopped = (thought === 'drops' || isUnneeded) && !isAsking(turn) ? lastOnCards(turn) : []
  if (stopped.length) return [...stopped, { text: STOPPED }]
  const talk = ((waits || isTakenBack) && toCard(asked.text, told)) || smallTalk(asked.text)
  // "Is Priya off on the 15th?" (her leave waits for an answer), "ok that's fine"
  if (talk === ALL_RIGHT && !waits && LEAVE_WAITS.test(told)) return [{ text: NOT_APPROVED }]
  if (talk) return [{ text: talk === LEAVES_IT ? leavesIt(turn) : talk }]
  return { said, asked, waits, undoesFirst }
}

/** "Leave on Thursday" (done), "Monday instead", "তার বদলে সোমবার": what was done is put right, as by "no, Monday". */
function insteadOfDone(turn: Turn, text: string) {
  if (declinesAfterAll(turn, text) || (isRightAfterDone(turn) && NOT_SO.test(comparable(text).trim())))
    return 'undo that'
  const { other, right = other } =
    (isRightAfterDone(turn) && INSTEAD.exec(comparable(text).trim())?.groups) || {}
  return right && !wordsOf(right).some(asks) ? `no, ${right}` : undefined
}
const INSTEAD = writtenSo(
  '^(?:(?:ok(?:ay)?|actually|please|pls|no|sorry|na|না)[\\s,]+)*(?:(?<other>\\S+(?: \\S+){0,3}?),? instead|(?:instead,?|(?:(?:e|o|ta|eta|ota|sh?eta)r|এর|ওর|তার|এটার|ওটার|সেটার) (?:bodole|poriborte|বদলে|পরিবর্তে)) (?<right>\\S+(?: \\S+){0,3}?))[\\s.!।]*$',
)

/** "Mark PRO-6 as done", "no it isn't", or a notice, "take it down" */
const NOT_SO = writtenSo(
  "^(?:(?:no|nope|na|wait|sorry|oops|actually|but|না)[\\s,.]+)*(?:(?:it|that|this)(?:['’]s| is| was)? ?(?:not|n['’]?t)(?: (?:done|finished|true|right|correct|so|yet))*",
  '|take (?:it|that|this) (?:down|off)(?: again)?|(?:(?:eta|ota|sheta|এটা|ওটা|সেটা) )?(?:namiye|shoriye|soriye|নামিয়ে|সরিয়ে) (?:fel|d|ফেল|দ)[\\p{L}\\p{M}]+',
  '|(?:(?:eta|ota|sheta|এটা|ওটা|সেটা) )?(?:(?:ekhono|sh?esh|এখনো|শেষ) )*(?:ho[iy] ?(?:nai|ni)|hoyni|হয় ?(?:নি|নাই)))[\\s.!।]*$',
)

/** "Approve Salma's leave" (done), "oops, reject it": that one doesn't wait any more, and no other of hers is meant. */
function declinesAfterAll(turn: Turn, text: string) {
  const said = comparable(text)
  const meant = said.replace(DECLINES_IT, 'cancel it')
  const isApproved = isRightAfterDone(turn) && /^approve\b/i.test(justMeant(turn)?.title ?? '')
  return isApproved && meant !== said && secondThought(meant) === 'drops'
}
const DECLINES_IT = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:reject|decline|refuse|deny|রিজেক্ট|নাকচ|বাতিল)(?: (?:his|her|their|the|that|this) (?:leave|request))?(?![\\p{L}\\p{M}]|.* (?:na|না)[\\s.!।]*$)',
)

/** "Ok cancel it then, plans changed": why they take it back is no wish, unless it names a day or somebody. */
function withoutReason(call: ReadCall, turn: Turn, text: string) {
  const [, first = '', why = ''] = /^([^,;.!।–]{3,40})[,;.!।–]\s*(\S.{2,80})$/su.exec(text) ?? []
  const isOfDone = wasJustDone(turn) && Boolean(doneWithIt(first)?.drops)
  const isDropped = takesBack(first) || secondThought(first) === 'drops' || isOfDone
  if (!why || !isDropped || isAsking(turn) || WANTS_MORE.test(why)) return text
  const isAlone = !daysIn(comparable(why), clockOf(call)).length && !peopleNamed(call, why).people.length
  return isAlone ? first : text
}

const WANTS_MORE =
  /[?？\d০-৯]|^(?:and|then|but|instead|tell|ask|let|make|move|book|add|give|send|show|create|remind|i (?:want|need|would)|(?:ar|আর)(?! (?:lagbe|dorkar|লাগবে|দরকার))|tarpor|তারপর)(?![\p{L}\p{M}])|(?<![\p{L}\p{M}])(?:instead|bolo|dao|koro|বলো|দাও|করো)(?![\p{L}\p{M}])/iu

/** "I'll be late today" (on a card for Nusrat), "nusrat apa ke bolo": that is what waits for a yes, and no second message. */
const toldOnCard = (call: ReadCall, turn: Turn, text: string) =>
  cardForReader(call, turn, whomTold(text) ?? '')?.title

export interface Heard {
  said: Asked
  /** the same as it is meant */
  asked: Asked
  /** a card */
  waits: boolean
  /** "ignore that, tell Shirin …", right after something was done */
  undoesFirst: boolean
}

/** "Approve Salma's leave", "who is off then?", "yes": which card that is, they read before they press anything. */
const ifMeans = (card: string) =>
  `If you mean “${card}” further up, press “Yes, do it” on its card, and it is done.`

/** "Cancel my leave", "yes, cancel it": of what is itself taken back, such words want that done. */
const UNDOES = /^(?:undo|withdraw|cancel|delete|take back|call off)(?!\p{L})/iu
const ifUndone = (card: string) =>
  `“${card}” isn’t done yet: press “Yes, do it” on the card, and it is. To leave all as it is, press “No”.`

const NOTHING_WAITS = 'Nothing waits for your yes any more. Tell me what you want done.'

const UNDO_SAID = /\bundo\b/i

const STOPPED = 'All right, I took that away, and nothing is changed.'

const leavesIt = (turn: Turn) => `${LEAVES_IT}${whatStays(turn)}`

const wasJustDone = ({ messages }: Turn) => lastAnswer(messages).isDone

/** Nothing was said or told since something was done. */
const isRightAfterDone = ({ messages }: Turn) => {
  const { isDone, isJustNow } = lastAnswer(messages)
  return isDone && isJustNow
}

/** "Do I have leave on Sunday?", "cancel it"; after "no, on Monday" and a yes, Sunday isn't to come back either */
function cancelled(turn: Turn) {
  const { messages, skills } = turn
  const last = usesIn(messages).at(-1)
  if (!last || (wasJustDone(turn) && last.values.corrects !== JUST_MADE)) return undefined
  const shown = skills.find(({ name }) => name === last.skill)
  const skill = skills.find(({ name }) => name === shown?.cancelledBy)
  const days = slotsOf(skill).flatMap(([name, { kind }]) => (isTime(kind) ? [[name, last.values[name]]] : []))
  return skill && toUse(skill, { ...Object.fromEntries(days), whole: ALL_OF_IT })
}

/** A question is open; what ends in one may as well be an example, or only polite. */
const isAsking = (turn: Turn) =>
  hasOpenWish(turn) || isChoiceOpen(turn.messages.findLast(({ who }) => who !== 'person'))

const isChoiceOpen = (last: Said | undefined) =>
  last?.who === 'vexo' && [WHICH, THIS].some(question => last.text.endsWith(question))

/** Something that they want waits for more of it, maybe after the rest was done, and they didn't drop that. */
function hasOpenWish({ messages }: Turn) {
  const since = messages
    .slice(messages.findLastIndex(({ who }) => who === 'skill') + 1)
    .filter(one => one.who === 'vexo')
  const use = usesIn(messages).at(-1)
  const asksForMore =
    since.some(({ text }) => text.endsWith('?')) && use && unansweredWith(use, messages).length > 0
  return (
    since.every(({ text }) => !text.startsWith(LEAVES_IT)) &&
    (asksForMore || since.some(({ uses }) => uses?.length))
  )
}

/** Asked why, or once it's on a card, people may think better of it: "ok, let him go". */
const isDeclining = (turn: Turn) => /^decline\b/i.test(justMeant(turn)?.title ?? '')

/** "I need Sunday off", "approve it": that is for their manager, and no leave of anybody else is meant. */
const isOwnWish = (turn: Turn) => /^ask for\b/i.test(justMeant(turn)?.title ?? '')

const NOT_THEIR_OWN =
  'You ask for that yourself, so somebody else has to approve it. If you mean what others ask you for, say whose.'

function justMeant({ messages, skills }: Turn) {
  const last = usesIn(messages).at(-1)
  return skills.find(({ name }) => name === last?.skill)
}

/** Something was put on a card since anything was done, whatever they looked up since. */
const isAfterCard = ({ messages }: Turn) =>
  messages.findLastIndex(one => isOfCard(one)) >
  messages.findLastIndex(({ who, text }) => who === 'skill' && text.startsWith(DONE))

/** "Withdraw it", once they said no to all that was on cards since something was done: only that can be meant. */
const isOnlyDoneLeft = (turn: Turn) =>
  !turn.cards?.length && turn.messages.some(({ who, text }) => who === 'skill' && text.startsWith(DONE))

/** What still waits there. */
function cardAbove(turn: Turn) {
  const card = isAfterCard(turn) && turn.messages.findLast(one => isOfCard(one, [WAITS]))
  return card ? card.text.slice(0, card.text.lastIndexOf(': ')) : undefined
}
