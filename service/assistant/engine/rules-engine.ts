import type { ReadCall } from '../../kernel/call'
import { ALL_OF_IT, JUST_MADE, type Skill } from '../../kernel/skill'
import { doneToNamed, toldOfNamed } from './about-named'
import { withQuestionMark } from './asked-of-others'
import { answerToBothWays } from './both-ways'
import { aboutCalledByName, aboutStranger, withKnownNames } from './called-by-name'
import { answerToCompared } from './cannot-compare'
import { changes } from './changes'
import {
  ASKS_ANEW,
  askedAnew,
  CANT_CORRECT,
  decidedAnew,
  isNumberAlone,
  oneNotOther,
  UNDO,
  wasNotCorrected,
} from './corrections'
import { doneElsewhere } from './done-elsewhere'
import { droppedFromCards, nameDropped } from './dropped-from-cards'
import { DONE, type Engine, isOfCard, type Piece, type Said, type Turn, type Use, WAITS } from './engine'
import { examplesFor } from './examples'
import { asJustShown, asksForNames, isJustBefore, namedAgain, sameAgain } from './follow-up'
import { isOnlyNearest } from './how-sure'
import { inOtherWords } from './in-other-words'
import { isWish } from './is-wish'
import { meansTheLast, notWhatWasSaid } from './it-meant'
import { isKnownWord, isSupported, likelySkillsFor } from './learned'
import { alsoMeant, withLeftOut, withoutStrays } from './left-out'
import { asFor } from './match-skill'
import { mostOfThose } from './most-of-those'
import { withPart } from './narrowed'
import { isFor, LEFT_OUT_WHO, leavesOutSomebody, NOT_WITHOUT, withoutLeftOut } from './not-for'
import { ofEverybody } from './of-everybody'
import { lastOnCards, withdrawsRuledOut } from './overruled'
import type { Request } from './read-request'
import { asks, comparable, saysLittle, type Word } from './read-words'
import { answerToRuledOut } from './ruled-out'
import { withTextAsked } from './says-nothing'
import { secondThought } from './second-thoughts'
import {
  asksForHelp,
  doesIt,
  isOnlyYes,
  LEAVES_IT,
  saysDont,
  smallTalk,
  takesBack,
  toCard,
} from './small-talk'
import { ofAskerAsWell, ofSomebodyElse } from './somebody-elses'
import { inSpan, isAmong, isTime } from './spans'
import { isOfLast, stillAbout } from './still-about'
import { type Asked, slotsOf, type Thinking, think, toUse } from './thinking'
import {
  stillToWrite,
  TO_WHOM,
  toCustomersListed,
  toSeveral,
  toThoseListed,
  whoIsMeant,
} from './those-listed'
import { usesForEach } from './two-questions'
import { heldAgainst, understand, usesOf } from './understand'
import { isNotOurs, otherwise, shown, TAKES_IT_SO } from './unsure'
import { isCorrection, rightIn, withoutPause } from './what-is-right'
import { chosenOf, whichOf, withoutWhich } from './which-of-both'
import { isAboutMe, isForAnother } from './whose'

/**
 * Answers without a model: finds the skill that a request means by the words people ask for it with, and passes on what it
 * found. Where it isn't sure it says so; above all it never takes a question for a wish to change something.
 */
export const rulesEngine = (call: ReadCall): Engine => ({
  model: 'rules',
  mayMisread: true,
  async *complete(turn) {
    const last = turn.messages.at(-1)
    const said = last?.who === 'person' ? last : undefined
    const pieces: Piece[] = []
    for await (const piece of said ? answer(call, turn, said) : last?.who === 'skill' ? told(call, turn) : [])
      pieces.push(
        'use' in piece
          ? { use: withQuestionMark(withTextAsked(turn.skills, piece.use), said?.text ?? '') }
          : piece,
      )
    if (said) yield* withdrawsRuledOut(turn, said.text, pieces)
    yield* pieces
  },
})

function* told(call: ReadCall, turn: Turn): Generator<Piece> {
  const { messages } = turn
  const toWrite = stillToWrite(call, turn)
  const place = messages.findLastIndex(({ who }) => who === 'person')
  const asked = messages.map((one, at) =>
    at === place ? { ...one, text: toWrite?.whose ?? withoutLeftOut(call, one.text).text } : one,
  )
  // of a card that was put up again without somebody, nothing is left out
  const said = comparable(messages[place]?.text ?? '').trim()
  if (
    (nameDropped(said) || oneNotOther(call, said) || isFigure(rightIn(said))) &&
    messages.at(-1)?.text.endsWith(WAITS)
  )
    return yield { text: found(messages) }
  const text = withLeftOut(call, { ...turn, messages: asked }, found(messages))
  yield { text }
  const shown: Turn = { ...turn, messages: [...messages, { who: 'vexo', text }] }
  if (toWrite)
    yield toThoseListed(call, shown, toWrite, toWrite.leftOut) ?? { text: '\n\nSo I sent nothing.' }
}

/** "8ta na, 7ta 45", "not 4.20, 4.50": a card that comes of it has all that was said. */
const isFigure = (right: string) => /^[\d০-৯][^\s,;]*(?: \S+)?$/u.test(right)

/** All that came of what was used, one after the other. */
function found(messages: Said[]) {
  const before = messages.findLastIndex(({ who }) => who !== 'skill')
  const said = messages.slice(before + 1).map(({ text }) => text.trim())
  // how many came, and how many didn't, is the same list in another order
  const lines = (text: string) => text.replaceAll(LINKED, '').split('\n').toSorted().join('\n')
  return said
    .filter((text, place) => text && said.findIndex(one => lines(one) === lines(text)) === place)
    .join('\n\n')
}

/** Each answer counts its links on from the last. */
const LINKED = /(?<=\]\(\w{1,20}):\d+(?=\))/g

async function* answer(call: ReadCall, turn: Turn, typed: Asked): AsyncGenerator<Piece> {
  const said = { ...typed, text: withoutPause(typed.text) }
  const thought = secondThought(said.text)
  const isYes = isOnlyYes(said.text)
  const isApproval = thought === 'approves' || (thought === 'lets' && isAsking(turn) && !smallTalk(said.text))
  const told = turn.messages.findLast(({ who }) => who === 'skill')?.text ?? ''
  const plain = isYes
    ? 'yes'
    : isApproval && isDeclining(turn)
      ? 'approve it'
      : meansTheLast(said, turn)
        ? 'cancel it'
        : ''
  const asked = plain ? { ...said, text: plain } : withoutWhich(said)
  const waits = told.endsWith(WAITS)
  const isOver = thought === 'drops' || thought === 'mistaken'
  if (isOver && isAsking(turn)) return yield { text: LEAVES_IT }
  const isTakenBack =
    (takesBack(asked.text) || (thought === 'mistaken' && (waits || wasJustDone(turn)))) && !isAsking(turn)
  if (saysDont(asked.text) && !isAfterCard(turn) && !isAsking(turn) && !isRightAfterDone(turn))
    return yield { text: wasJustDone(turn) ? `${LEAVES_IT} ${STAYS}` : LEAVES_IT }
  if (isTakenBack && !isAfterCard(turn))
    return yield { use: cancelled(turn) ?? { ...UNDO, ...(!wasJustDone(turn) && { isGuess: true }) } }
  const above = cardAbove(turn)
  if (isYes && !waits && above) return yield { text: ifMeans(above) }
  if ((isYes || doesIt(asked.text)) && !isAsking(turn) && isAfterCard(turn) && !above)
    return yield { text: NOTHING_WAITS }
  if (thought === 'approves' && !waits && isOwnWish(turn) && call.me.role !== 'owner')
    return yield { text: NOT_THEIR_OWN }
  const dropped = isAsking(turn) ? [] : droppedFromCards(call, turn, asked.text)
  if (dropped.length) return yield* dropped
  const stopped = thought === 'drops' && !isAsking(turn) ? lastOnCards(turn) : []
  if (stopped.length) return yield* [...stopped, { text: STOPPED }]
  const talk = ((waits || isTakenBack) && toCard(asked.text, told)) || smallTalk(asked.text)
  // whoever forgets about what was done may think that it is gone
  if (talk) return yield { text: talk === LEAVES_IT && wasJustDone(turn) ? `${talk} ${STAYS}` : talk }
  const { skills } = turn
  const chosen = chosenOf(call, turn, said)
  if (chosen) {
    const { thinking, skill } = chosen
    for (const use of usesOf(thinking, skill))
      yield { use: withPart(thinking, (await withKnownNames(thinking, use)) ?? use) }
    return
  }
  if (asksForHelp(asked.text) && !asked.task && skills.length)
    return yield { text: `${WHAT_IT_DOES}\n${examplesFor(skills, { page: asked.page, most: 6 })}` }
  const { text, leftOut } = withoutLeftOut(call, asked.text)
  // "oder nam bolo" tells them nothing
  const several = asksForNames(text) ? undefined : toSeveral(text)
  if (several && leavesOutSomebody(call, text)) return yield { text: LEFT_OUT_WHO }
  const listed = several && !several.whose ? toThoseListed(call, turn, several, leftOut) : undefined
  if (listed) return yield listed
  const thinking = think(call, turn, { ...asked, text })
  if (several && !several.whose && !thinking.earlier)
    return yield toCustomersListed(thinking) ?? { text: TO_WHOM }
  const elsewhere = doneElsewhere(thinking.request.text)
  if (elsewhere) return yield { text: elsewhere }
  const most = mostOfThose(thinking)
  if (most) return yield { text: most }
  const again = namedAgain(thinking)
  if (again) return yield { use: again }
  const own = await ofAskerAsWell(thinking, usesFor)
  if (own.length) return yield* own.map(use => ({ use }))
  const same = await ofSomebodyElse(thinking, usesFor)
  if (same && 'unknown' in same)
    return yield {
      text: `I can’t tell you that of ${same.unknown}. Ask me in a whole sentence what you want to know.`,
    }
  if (same) return yield* same.map(use => ({ use }))
  const { uses: whole, isFound } = await usesFor(thinking)
  if (isNumberAlone(text) && !whole.some(({ insteadOf }) => insteadOf))
    return yield { text: waits ? NUMBER_FOR_CARD : NUMBER_ALONE }
  const whom = several && (await whoIsMeant(thinking, whole, usesFor))
  if (whom) return yield whom
  const found = onOneItem(thinking, await usesForEach(thinking, whole, usesFor))
  const answers = notOfAsker(thinking, found)
  const uses = answers.filter(use => !isFor(call, use, leftOut)).map(use => ofEverybody(thinking, use))
  if (leftOut.size && !uses.every(({ values }) => values.who)) return yield { text: NOT_WITHOUT }
  for (const refuses of [answerToRuledOut, answerToBothWays, answerToCompared]) {
    const refused = refuses(thinking, uses)
    if (refused.length) return yield* refused
  }
  const unknown = notWhatWasSaid(thinking, uses)
  if (unknown) return yield { text: unknown }
  if (answers.length < found.length) yield { text: `${MAY_LACK}\n\n` }
  const both = uses.length ? !isFound && alsoMeant(thinking, uses) : bothLikely(thinking)
  // "She was late 3 times, write her a warning" asks for no list of who was late
  const each = both && !uses.length ? both.flatMap(skill => wholeUse(thinking, skill) ?? []) : []
  // "how much did Tasnim sell": of both, only one may tell that of her
  const [ofThem, ...others] = each.filter(({ values }) =>
    thinking.request.people.some(({ text }) => Object.values(values).includes(text)),
  )
  const isUnclear = !uses.length || isOnlyShown(thinking, uses)
  const guide = guideBefore(thinking)
  const isWrongThere = (waits || wasNotCorrected(turn)) && isCorrection(asked.text) && isUnclear
  if (isUnclear && !isWrongThere && waits && mayMeanCard(thinking)) yield { text: `${CARD_STAYS}\n\n` }
  if (each.length > 1 && !isOnlyShown(thinking, each))
    if (ofThem && !others.length) yield { use: ofThem }
    else yield* shown(thinking, EITHER, each)
  else if (isWrongThere) {
    const anew = askedAnew(turn)
    if (anew) yield* [{ text: ASKS_ANEW }, { use: anew }]
    else yield* [...lastOnCards(turn), { text: CANT_CORRECT }]
  } else if (isUnclear && isCorrection(asked.text) && /[\d০-৯]/.test(asked.text) && guide)
    // "I spent 850 on a CNG" was only told where that is recorded
    yield* [{ text: NOTHING_RECORDED }, { use: guide }]
  else if (both) yield whichOf(both)
  else if (!uses.length) yield* otherwise(thinking)
  else if (isOnlyShown(thinking, uses)) {
    const done = await doneToNamed(thinking)
    if (done) yield { use: done }
    else yield* otherwise(thinking)
  } else if (isOnlyNearest(thinking, answers)) yield* shown(thinking, TAKES_IT_SO, uses)
  else for (const use of uses) yield { use: withPart(thinking, decidedAnew(thinking, use), uses) }
}

/** What only told them where they do it themselves */
function guideBefore({ turn, last }: Thinking): Use | undefined {
  const skill = turn.skills.find(({ name }) => name === last?.skill)
  return last && skill?.guides && isJustBefore(turn, last) ? toUse(skill, last.values) : undefined
}

const NOTHING_RECORDED = 'I recorded nothing yet, so there is nothing to correct.\n\n'

/** "Give PRO-10 to Mizanur and make it due on Friday" does both to that item. */
const onOneItem = ({ turn }: Thinking, uses: Use[]) =>
  uses.map((use, place) => {
    const isNamed = ({ values: { item } }: Use) => item && !/^(?:it|this|that)$/i.test(String(item))
    const { item } = uses.slice(0, place).findLast(isNamed)?.values ?? {}
    const takesItem = turn.skills.some(({ name, takes }) => name === use.skill && takes.item)
    return item && takesItem && !isNamed(use) ? { ...use, values: { ...use.values, item } } : use
  })

/** "Approve Salma's leave", "who is off then?", "yes": which card that is, they read before they press anything. */
const ifMeans = (card: string) =>
  `If you mean “${card}” further up, press “Yes, do it” on its card, and it is done.`

const NUMBER_ALONE = "I'm not sure what that number is for. Say it in a few words."
const NUMBER_FOR_CARD =
  "I'm not sure what that number is for, so the card stays as it is. If it is wrong, say “no”, and tell me the whole of it again."

const NOTHING_WAITS = 'Nothing waits for your yes any more. Tell me what you want done.'

const STOPPED = 'All right, I took that away, and nothing is changed.'

const STAYS = 'What I did before stays: say “undo that” if you want it taken back.'

const wasJustDone = ({ messages }: Turn) =>
  messages.findLast(({ who }) => who === 'skill')?.text.startsWith(DONE)

/** Nothing was said or told since something was done. */
const isRightAfterDone = (turn: Turn) => {
  const since = turn.messages.slice(turn.messages.findLastIndex(({ who }) => who === 'skill'))
  return wasJustDone(turn) && since.filter(({ who }) => who === 'person').length === 1
}

/** "Do I have leave on Sunday?", "cancel it"; after "no, on Monday" and a yes, Sunday isn't to come back either */
function cancelled(turn: Turn) {
  const { messages, skills } = turn
  const last = messages.flatMap(said => (said.who === 'vexo' && said.uses) || []).at(-1)
  if (!last || (wasJustDone(turn) && last.values.corrects !== JUST_MADE)) return undefined
  const shown = skills.find(({ name }) => name === last.skill)
  const skill = skills.find(({ name }) => name === shown?.cancelledBy)
  const days = slotsOf(skill).flatMap(([name, { kind }]) => (isTime(kind) ? [[name, last.values[name]]] : []))
  return skill && toUse(skill, { ...Object.fromEntries(days), whole: ALL_OF_IT })
}

/** A question is open. */
function isAsking({ messages }: Turn) {
  const last = messages.findLastIndex(({ who }) => who === 'skill')
  return messages.slice(last + 1).some(one => one.who === 'vexo' && (one.uses || one.text.endsWith('?')))
}

/** Asked why, or once it's on a card, people may think better of it: "ok, let him go". */
const isDeclining = (turn: Turn) => /^decline\b/i.test(lastSkill(turn)?.title ?? '')

/** "I need Sunday off", "approve it": that is for their manager, and no leave of anybody else is meant. */
const isOwnWish = (turn: Turn) => /^ask for\b/i.test(lastSkill(turn)?.title ?? '')

const NOT_THEIR_OWN =
  'You ask for that yourself, so somebody else has to approve it. If you mean what others ask you for, say whose.'

function lastSkill({ messages, skills }: Turn) {
  const last = messages.flatMap(said => (said.who === 'vexo' && said.uses) || []).at(-1)
  return skills.find(({ name }) => name === last?.skill)
}

/** Something was put on a card since anything was done, whatever they looked up since. */
const isAfterCard = ({ messages }: Turn) =>
  messages.findLastIndex(one => isOfCard(one)) >
  messages.findLastIndex(({ who, text }) => who === 'skill' && text.startsWith(DONE))

/** What still waits there. */
function cardAbove(turn: Turn) {
  const card = isAfterCard(turn) && turn.messages.findLast(one => isOfCard(one, [WAITS]))
  return card ? card.text.slice(0, card.text.lastIndexOf(': ')) : undefined
}

async function usesFor(thinking: Thinking) {
  const known = understand(thinking)
  const found = known.length || isNotOurs(thinking) ? known : await inOwnWords(thinking)
  const said = found.filter(use => isOfLast(thinking, use))
  const meant = said.map(use => heldAgainst(thinking, stillAbout(thinking, use)))
  const named = await Promise.all(
    meant
      .map(use => sameAgain(thinking, asJustShown(thinking, use)))
      .map(async use => (await aboutStranger(thinking, use)) ?? withKnownNames(thinking, use)),
  )
  const uses = withoutStrays(
    thinking,
    named.filter(use => use !== undefined),
  )
  // what was found by a name is about that
  return { uses, isFound: uses.some(use => !meant.some(({ skill }) => skill === use.skill)) }
}

/** "Was I marked late on Sunday?" is in the hours of that day and in what is corrected of it. */
function bothLikely(thinking: Thinking) {
  const { call, turn, index, request } = thinking
  if (isNotOurs(thinking)) return undefined
  const [one, other] = likelySkillsFor(index, request)
  if (!one?.skill || !other?.skill || other.chance < SECOND || one.chance + other.chance < SURELY)
    return undefined
  const both = [one.skill, other.skill]
  const isTold = (skill: Skill) =>
    !changes(call, skill) &&
    !isForAnother(thinking, skill) &&
    isOfLast(thinking, toUse(skill, {})) &&
    (skill.guides || !isWish(index, request))
  return both.every(skill => turn.skills.includes(skill) && isTold(skill)) ? both : undefined
}
const [SECOND, SURELY] = [0.2, 0.8]

/** What a skill can look up without asking back for anything. */
function wholeUse({ call, index, request }: Thinking, skill: Skill) {
  const match = isSupported(index, request, skill) ? asFor(call, index, request, skill) : undefined
  const isWhole = slotsOf(skill).every(([name, { question }]) => !question || match?.values[name])
  return match && isWhole ? toUse(skill, match.values) : undefined
}

const MAY_LACK = 'If this leaves something out, ask me for that by itself.'

/** "What are Nusrat's basic and house rent?" asks for nobody's own. */
function notOfAsker({ call, turn, index, request }: Thinking, uses: Use[]) {
  if (uses.length < 2 || !request.people.length || isAboutMe(request)) return uses
  const isOwn = ({ skill: name, values }: Use) =>
    !values.who &&
    turn.skills.some(skill => skill.name === name && index.isForAsker(skill) && !changes(call, skill))
  return uses.every(isOwn) ? uses : uses.filter(use => !isOwn(use))
}

const EITHER = "I'm not sure which of these you mean:"

/** A short text right after a card may be about that. */
const mayMeanCard = ({ turn: { messages }, request }: Thinking) =>
  !request.isQuestion &&
  request.words.length <= SHORT &&
  messages.slice(messages.findLastIndex(({ who }) => who === 'skill')).filter(({ who }) => who === 'person')
    .length === 1
const SHORT = 8

const CARD_STAYS =
  'What waits for your yes stays as it was. If it is wrong, say “no”, and tell me the whole of it again.'

/** Whoever wants something done isn't answered with what there is, unless that says where they do it. */
const isOnlyShown = ({ call, turn, index, request }: Thinking, uses: Use[]) =>
  isWish(index, request) &&
  !request.words.some((word, place, words) => asks(word) && !isToWhom(request, words, place)) &&
  turn.skills.some(
    skill => uses.some(use => use.skill === skill.name) && !changes(call, skill) && !skill.guides,
  )

/** "Tasnim ke dao" asks for nobody. */
const isToWhom = ({ people }: Request, words: Word[], place: number) => {
  const [before, word] = words.slice(place - 1, place + 1)
  return before && /^(?:ke|কে)$/.test(word?.typed ?? '') && isAmong(people, before)
}

async function inOwnWords(thinking: Thinking) {
  // a word that nobody asks for anything with may be a name: then it is about that
  const named = thinking.request.words.slice(0, MOST_READ).some(word => mayBeName(thinking, word))
    ? await aboutCalledByName(thinking)
    : []
  if (named.length) return named
  const alike = inOtherWords(thinking)
  if (alike.length) return alike
  const done = await doneToNamed(thinking)
  const known = done ? [done] : await aboutCalledByName(thinking)
  const told = known.length ? undefined : await toldOfNamed(thinking)
  return told ? [told] : known
}

/** A name stands near the beginning of what somebody asks. */
const MOST_READ = 60

const mayBeName = ({ index, request }: Thinking, word: Word) =>
  word.typed.length > 3 && !saysLittle(word) && !inSpan(request, word) && !isKnownWord(index, word)

const WHAT_IT_DOES =
  'I look things up and make changes for you, with exactly your access. You can ask me, for example:'
