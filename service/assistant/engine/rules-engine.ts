/*
 * Turns the last message of a conversation into pieces, which are texts, offers or uses of skills,
 * by matching words and without a model. A message from a person goes through a chain of handlers
 * whose order matters: the first that has an answer ends the chain, while some just put a text in
 * front and let it go on. Whatever uses come out of that then pass a second row of checks that can
 * refuse them, ask back or add a hint. Last, the uses are reworded for those who read them. After
 * a skill's result there is no such chain, and what came of it is told instead.
 */
import type { ReadCall } from '../../kernel/call'
import { answerAfterAnswer } from './after-answer/after-answer'
import { askedOfAll } from './after-answer/among-those'
import { applicantsTold } from './after-answer/applicant-told'
import { askedWhole } from './after-answer/asked-whole'
import { asksForNames } from './after-answer/follow-up'
import { withNoticeTold } from './after-answer/notice-told'
import { withPaperTold } from './after-answer/paper-told'
import { withPayForIt } from './after-answer/pay-for-it'
import { stillTheirs } from './after-answer/still-theirs'
import { asMeant } from './as-meant'
import { backToIt } from './back-to-it'
import { beforeReason, wishBesideReason } from './before-reason'
import { withoutThoseFrom } from './but-not-from'
import { answerToCompared } from './cannot-compare'
import { answerToCards, type Heard } from './cards/answer-to-cards'
import { answerToBothWays } from './cards/both-ways'
import { answerToChangedMind } from './cards/changed-mind'
import { isNumberAlone, otherThan, UNDO } from './cards/corrections'
import { answerToCondition } from './cards/on-condition'
import { withdrawsRuledOut } from './cards/overruled'
import { answerToRuledOut } from './cards/ruled-out'
import { changes, isChangeFor } from './changes'
import { misnamedDay } from './days/misnamed-day'
import { deletesUnasked } from './deletes-unasked'
import { detailsOfOne } from './details-of-one'
import { type Engine, type Piece, type Turn, type Use, usedIn, WHOM_TO_ASK } from './engine'
import { heardAlone, heardInWords, which } from './heard-alone'
import { answerAsSure } from './how-to-answer'
import { answerToComing } from './leave/comes-anyway'
import { withLeaveAnew } from './leave/leave-anew'
import { withLeaveOnce } from './leave/leave-once'
import { withLeaveThen } from './leave/leave-then'
import { onDaysTold } from './leave/on-days-told'
import { CANT_TELL } from './left-out'
import { withQuestionMark } from './messages/asked-of-others'
import { awayThen } from './messages/away-then'
import { withItForReaders } from './messages/it-for-readers'
import { isFor, LEFT_OUT_WHO, leavesOutSomebody, NOT_WITHOUT, notWrittenTo } from './messages/not-for'
import { mayBeClosed, withAnswerPassedOn, withMoreSaid } from './messages/passed-on'
import { withReaderChanged } from './messages/reader-changed'
import { saidForReaders } from './messages/said-for-readers'
import { isOnlyName, withTextAsked, writesToOthers } from './messages/says-nothing'
import { withTextLeftOut } from './messages/text-left-out'
import { WHOM_THEY_READ } from './messages/them-for-readers'
import { toSeveral, whoIsMeant } from './messages/those-listed'
import { isToOneself, TO_ONESELF } from './messages/to-oneself'
import { toTheirManagers } from './messages/to-their-managers'
import { foundForReader } from './messages/told-once-found'
import { cannotWait, untilAnswered } from './messages/until-answered'
import { toldAtPlace } from './messages/whom-at-place'
import { WHOM_IN_BRACKETS, withWhomInBrackets } from './messages/whom-in-brackets'
import { wishesInTurn } from './messages/wishes-in-turn'
import { withWhatFor } from './messages/with-what-for'
import { withoutKeepIt } from './messages/words-for-assistant'
import { withKnownNames } from './names/called-by-name'
import { notWhatWasSaid } from './names/it-meant'
import { isOfNobodyKnown, WHOM_MEANT } from './names/nobody-known'
import { withOneByRank } from './names/one-by-rank'
import { oneOfSeveral } from './names/one-of-several'
import { whichOfTwo, withRecordShown } from './names/record-shown'
import { isAboutMe } from './names/whose'
import { ofEverybody } from './of-everybody'
import { onOneItem } from './on-one-item'
import { asHurried } from './reading/in-full'
import { withPart } from './reading/narrowed'
import { comparable } from './reading/read-words'
import { saidInTurn } from './said-in-turn'
import { aboutThat } from './said-next'
import { withShare } from './share-of-whole'
import { doneThenTold } from './tasks/done-then-told'
import { callNotLogged } from './tasks/lead-to-call'
import { noSuchTask, noTaskCalled } from './tasks/no-such-task'
import { answerToNotDone } from './tasks/not-done-yet'
import { toldDone } from './tasks/told-done'
import { type Asked, type Found, type Thinking, think } from './thinking'
import { toEachCalled } from './to-each-called'
import { notOfExcepted } from './twists'
import { usesOf } from './understand'
import { DOES_NOTHING } from './unsure'
import { usesFor } from './uses-for'
import { whatCameOfIt } from './what-came-of-it'
import { chosenOf } from './which-of-both'
import { aboutItsBill, aboutTopicBefore, asksForFact, besideComplainedOf } from './who-may-know'
import { withoutLimit } from './within-limit'
import { inKeysOfWork, isLeftOpen } from './work-called-by-words'

/**
 * Answers without a model: finds the skill that a request means by the words people ask for it with, and passes on what it
 * found. Where it isn't sure it says so; above all it never takes a question for a wish to change something.
 */
export const rulesEngine = (call: ReadCall): Engine => ({
  model: 'rules',
  mayMisread: true,
  // Neither helper knows how to answer: piecesFor is handed down to them, so it runs with the turn
  // that saidInTurn passes on, which need not be the one typed here.
  async *complete(typed) {
    yield* await withShare(call, typed, whole => saidInTurn(call, whole, turn => piecesFor(call, turn)))
  },
})

/** What is said and used next, as those read it whom it is for */
async function piecesFor(call: ReadCall, typed: Turn): Promise<Piece[]> {
  // Wide gaps go first, so that the patterns of the later steps never run over them. Later code
  // reads the reworded turn, while typed keeps the words as they came in.
  const heard = await withOneNamed(call, withoutThoseFrom(call, withoutWideGaps(typed)))
  const isAsked = heard.messages.at(-1)?.who === 'person'
  // Both ways give back a turn as well as pieces. That turn replaces heard from here on, because
  // the pieces were found for its wording.
  const { turn, pieces: answered } = isAsked
    ? await backToIt(call, heard, turn => answerIn(call, turn))
    : whatFollowed(call, heard, typed.messages)
  // Undefined after a skill's result. The steps below that need a person's words are skipped then,
  // and the pieces are passed on without withdrawals in front.
  const last = turn.messages.at(-1)
  const said = last?.who === 'person' ? last : undefined
  const pieces: Piece[] = []
  // Finishes one use. It reads the uses already in pieces, so it has to be called in the order of
  // the answer, after the earlier pieces were pushed. The inner steps change what is written
  // before the outer ones look at it, and asTyped comes from the typed turn since the wording in
  // turn may have been changed on the way.
  const whole = (use: Use) => {
    const before = usedIn(pieces)
    const read = withItForReaders(call, turn, withTextLeftOut(call, turn, withoutKeepIt(turn, use)), before)
    const text = said?.text ?? ''
    const isName = (text: string) => isOnlyName(call, text)
    const asTyped = typed.messages.findLast(({ who }) => who === 'person')?.text ?? ''
    const passedOn = withAnswerPassedOn(turn, withTextAsked(turn.skills, read, text, isName), text)
    const asked = withQuestionMark(withMoreSaid(passedOn, asTyped), text)
    const written = asHurried(asked, asTyped)
    // Just the skill for whom to ask needs the topic from before. The request is thought through
    // again for it, which other uses are spared.
    if (!said || use.skill !== WHOM_TO_ASK) return written
    const thinking = think(call, turn, said)
    const topical = aboutThat(turn, before[0], aboutItsBill(thinking, aboutTopicBefore(thinking, written)))
    return besideComplainedOf(thinking, topical)
  }
  for (const piece of answered) {
    // Counts both for a direct use of that skill and for an offer of it as an option, as either
    // would send the person to somebody about a task that may not exist.
    const isToAsk = said && (offersWhom(turn, piece) || ('use' in piece && piece.use.skill === WHOM_TO_ASK))
    const none = isToAsk && (await noSuchTask(call, said.text))
    // Puts the text in place of a CANT_TELL just before it, or else at the end. With [A,
    // CANT_TELL] the start is -1 and the last one is replaced, giving [A, none]; with [A] the
    // start is 1, where there is nothing to remove, giving [A, none] too.
    if (none) pieces.splice(isCantTell(pieces.at(-1)) ? -1 : pieces.length, 1, { text: none })
    // An offer is dropped once the text has told that there is no such task. A direct use stays
    // and follows the text.
    if (none && offersWhom(turn, piece)) continue
    const use = 'use' in piece && whole(piece.use)
    const closed = use && mayBeClosed(call, turn, use)
    // The blank line parts it from an earlier text, so the first text of an answer doesn't start
    // with one.
    if (closed) pieces.push({ text: pieces.some(piece => 'text' in piece) ? `\n\n${closed}` : closed })
    if (use && use.skill === WHOM_TO_ASK && asksForFact(said?.text ?? '') && !pieces.some(isCantTell))
      pieces.push({ text: CANT_TELL })
    pieces.push(use ? { use } : piece)
  }
  // Withdrawals are worked out from the finished pieces but go in front of them, so they take
  // effect before what is used anew.
  return said ? [...withdrawsRuledOut(turn, said.text, pieces), ...pieces] : pieces
}

/**
 * Rewords just the last message of a person. Without one, findLastIndex gives -1, nothing is found
 * at that place, and the turn comes back as it was. The list is copied by with, so the caller's
 * messages stay untouched.
 */
async function withOneNamed(call: ReadCall, turn: Turn): Promise<Turn> {
  const place = turn.messages.findLastIndex(({ who }) => who === 'person')
  const said = turn.messages[place]
  return said?.who === 'person'
    ? { ...turn, messages: turn.messages.with(place, await withOneByRank(call, said)) }
    : turn
}

async function answerIn(call: ReadCall, turn: Turn): Promise<Piece[]> {
  const said = turn.messages.at(-1)
  if (said?.who !== 'person') return []
  // Comes before all else in here, so a task that can't be found by what it was called ends the
  // answer before a skill is looked for.
  const noTask = await noTaskCalled(call, said.text)
  if (noTask) return [{ text: noTask }]
  const answerTo = (turn: Turn, asked: Asked) => answer(call, turn, asked)
  const pieces = await inKeysOfWork(call, turn, said, answerTo)
  const isOpen = isLeftOpen(turn, pieces) || pieces.some(asksForWhole)
  // "which leads are older than 3 months?": what it finds without that is kept to it afterwards
  const text = withoutLimit(said.text)
  // Tries again only if taking out the limit changed something. Both sides have to be in
  // comparable form, or else a mere capital letter would look like a limit.
  if (isOpen && text !== comparable(said.text).trim()) {
    const asked = { ...said, text }
    const less = { ...turn, messages: turn.messages.with(-1, asked) }
    const all = await inKeysOfWork(call, less, asked, answerTo)
    // The second try counts only if it uses a skill, leaves nothing open and changes nothing. A
    // wish to change something must not go through without the limit it was said with, as it could
    // then reach more than was meant.
    if (usedIn(all).length && !isLeftOpen(turn, all) && !usedIn(all).some(isChangeFor(call, turn))) return all
  }
  // Gets the first pieces, not those of the second try, and they stay the answer if it has nothing
  // better.
  return (await askedWhole(call, turn, said, { pieces, isOpen, answer: answerTo })) ?? pieces
}

/** Then it may be asked whole with what was just told. */
const asksForWhole = (piece: Piece) =>
  'text' in piece && /ask me (?:again with the name|in a whole sentence)/i.test(piece.text)

/**
 * Takes the messages as typed beside the reworded turn, as what came of a skill is read from both.
 * If the last message is neither a person's nor a skill's result, there are no pieces.
 */
function whatFollowed(call: ReadCall, typed: Turn, messages: Turn['messages']) {
  const turn = asMeant(call, typed)
  return { turn, pieces: turn.messages.at(-1)?.who === 'skill' ? whatCameOfIt(call, turn, messages) : [] }
}

/**
 * An option is known just by its label, so it counts as this offer when the label is exactly the
 * skill's title. If the turn lacks that skill, nothing matches.
 */
const offersWhom = ({ skills }: Turn, piece: Piece) =>
  'ask' in piece &&
  piece.ask.some(({ options }) =>
    options?.some(({ label }) => skills.some(({ name, title }) => name === WHOM_TO_ASK && title === label)),
  )

/**
 * Compares the whole text, so a longer text that merely contains this one is not taken for it.
 */
const isCantTell = (piece?: Piece) => piece !== undefined && 'text' in piece && piece.text === CANT_TELL

/** Patterns look at each space behind another again, and nobody means anything by hundreds of them. */
const withoutWideGaps = (turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map(said => ({ ...said, text: said.text.replace(/ {100,}/g, ' ') })),
})

/**
 * A yield followed by return ends the search, while a bare yield tells something first and goes
 * on. Moving a step therefore changes which reading wins. Steps that end in answerWith still have
 * their uses checked there; those that yield pieces themselves skip these checks.
 */
async function* answer(call: ReadCall, turn: Turn, typed: Asked): AsyncGenerator<Piece> {
  const heard = answerToCards(call, turn, typed)
  // An array is a complete answer. Otherwise it holds the request to go on with and what is known
  // of the open cards. If an undo comes first and the rest of the words mean nothing besides, the
  // undo is used before going on with the new wish.
  if (Array.isArray(heard)) return yield* heard
  // "cancel that, make it Monday" takes it back by itself
  if (heard.undoesFirst && !otherThan(think(call, turn, heard.asked)).length) yield { use: UNDO }
  const { said, waits } = heard
  const either = whichOfTwo(call, turn, heard.asked)
  if (either) return yield { text: either }
  // Several results are asked about, exactly one takes the place of the request's text, and none
  // leaves the text alone.
  const ofApplicants = applicantsTold(turn, heard.asked)
  if (ofApplicants.length > 1) return yield* which(ofApplicants)
  const shown = withRecordShown(call, turn, { ...heard.asked, text: ofApplicants[0] ?? heard.asked.text })
  const asked = withNoticeTold(turn, withPaperTold(turn, shown))
  // Looks at said, not at the text completed in the lines above. What was chosen is used directly,
  // with names filled in where they are known, and no later step sees it.
  const chosen = chosenOf(call, turn, said)
  if (chosen) {
    const { thinking, skill } = chosen
    for (const use of usesOf(thinking, skill))
      yield { use: withPart(thinking, (await withKnownNames(thinking, use)) ?? use) }
    return
  }
  const inWords = heardInWords(call, turn, asked)
  if (inWords.length) return yield* inWords
  // Splits a wish that hangs on an answer: the later part is told as something that can't wait,
  // and the search goes on with the part for now.
  const waiting = untilAnswered(asked.text)
  if (waiting) yield { text: cannotWait(waiting.later) }
  const wish = withWhomInBrackets(call, waiting?.now ?? asked.text)
  if (wish === undefined) return yield { text: WHOM_IN_BRACKETS }
  // The names in leftOut are cut from the text here, so later steps can't find them there. They
  // have to be handed to each answerWith, or else somebody who was ruled out could be written to
  // after all.
  const { text, leftOut } = notWrittenTo(call, withWhatFor(call, withReaderChanged(call, wish)))
  // "oder nam bolo" tells them nothing
  const several = asksForNames(text) ? undefined : toSeveral(text)
  if (several && leavesOutSomebody(call, text)) return yield { text: LEFT_OUT_WHO }
  const asSaid = withLeaveThen(withPayForIt(think(call, turn, { ...asked, text })))
  const closed = await doneThenTold(asSaid, usesFor)
  if (closed) return yield* answerWith(closed.thinking, heard, { ...closed, leftOut })
  const forReader = await foundForReader(asSaid, usesFor)
  if (forReader) return yield { use: forReader }
  // If those left out were the only managers found, the list is empty and the search goes on.
  const toManagers = (await toTheirManagers(asSaid, usesFor)).filter(
    piece => !('use' in piece && isFor(call, piece.use, leftOut)),
  )
  if (toManagers.length) return yield* toManagers
  const atPlace = toldAtPlace(call, turn, text)
  if (atPlace) return yield atPlace
  const alone = await heardAlone(asSaid, { several, leftOut })
  if (alone.length) return yield* alone
  // An array holds finished pieces. An object brings its own thinking, and its uses must be
  // checked against that one instead of asSaid.
  const after = await answerAfterAnswer(asSaid, usesFor)
  if (Array.isArray(after)) return yield* after
  if (after) return yield* answerWith(after.thinking, heard, { ...after, leftOut })
  const inFull = askedOfAll(asSaid)
  const thinking = beforeReason(inFull)
  // The second reading is tried only if the first finds nothing. If one part is unclear, nothing
  // is prepared, not even the part that was understood, and the text says so.
  const both = (await toldDone(thinking, usesFor)) ?? (await wishesInTurn(thinking, usesFor))
  if (both && 'unclear' in both) return yield { text: notToldYet(both.unclear) }
  if (both?.leaves) yield { text: `${both.leaves}\n\n` }
  if (both) return yield* answerWith(both.thinking, heard, { ...both, leftOut })
  const { uses: whole, isFound } = await usesFor(thinking)
  const isDone = whole.some(use =>
    turn.skills.some(skill => skill.name === use.skill && changes(call, skill)),
  )
  // "MER-4 is blocked, the courier is on strike", "comment on PRO-6: the brooms are gone, Shirin has them": that is written there as well
  const isWhyKept = whole.some(
    ({ values: { why, note, reason } }) =>
      [why, reason].some(said => said && thinking.request.text.includes(`, ${said}`)) ||
      (note && thinking.request.text.includes(`${note}`)),
  )
  // A reason that already went into a use is not read as a wish of its own. With why set to “the
  // courier is on strike”, the text “MER-4 is blocked, the courier is on strike” contains it right
  // after a comma and a space, so this step is skipped.
  const besideReason = isWhyKept ? undefined : await wishBesideReason(thinking, usesFor, isDone)
  if (besideReason?.leaves) yield { text: `${besideReason.leaves}\n\n` }
  if (besideReason) return yield* answerWith(besideReason.thinking, heard, { ...besideReason, leftOut })
  // A bare number is turned down unless a use stands instead of an earlier one, which makes it a
  // correction. The text depends on whether a card is waiting.
  if (isNumberAlone(text) && !whole.some(({ insteadOf }) => insteadOf))
    return yield { text: waits ? NUMBER_FOR_CARD : NUMBER_ALONE }
  // Names listed in the request are settled with the uses at hand. Without a list, a choice
  // between several people is offered only if no use was found.
  const whom = several
    ? await whoIsMeant(thinking, whole, usesFor)
    : whole.length
      ? undefined
      : oneOfSeveral(thinking)
  if (whom) return yield whom
  const theirs = await stillTheirs(thinking, whole, usesFor)
  if (theirs && 'oneOf' in theirs)
    return yield { text: `Whom do you mean? Ask me again with the name, such as “${theirs.oneOf}”.` }
  if (theirs) yield* answerWith(theirs.of, heard, { ...theirs, leftOut })
  else yield* answerWith(thinking, heard, { uses: whole, isFound, leftOut })
}

/**
 * Speaks of the message as well, so nobody believes that half of the request went out.
 */
const notToldYet = (unclear: string) =>
  `I prepared nothing yet, and no message either, as I’m not sure what to do with “${unclear}”. Ask me for each by itself, with all names.`

/**
 * Checks uses before they are passed on. Whatever refuses the whole answer comes before the first
 * hint, so a refusal is never mixed with hints from here. The thinking must be the one the uses
 * were found with, as nearly every check reads both.
 */
async function* answerWith(
  thinking: Thinking,
  heard: Heard,
  { uses: whole, isFound, isEach, leftOut }: Found & { isEach?: boolean; leftOut: Set<string> },
): AsyncGenerator<Piece> {
  const { call } = thinking
  // Looks at the uses as they were found, before they are spread over several people or items.
  if (whole.some(use => deletesUnasked(thinking.turn, use))) return yield { text: DOES_NOTHING }
  // With isEach the uses already stand one by one. Spreading them again is skipped, and so is
  // dropping the asker's own below.
  const each = isEach
    ? whole
    : ((await detailsOfOne(thinking, usesFor)) ?? (await toEachCalled(thinking, whole, usesFor)))
  const found = withLeaveOnce(thinking, onOneItem(thinking.turn, each)).map(use => onDaysTold(thinking, use))
  const answers = isEach ? found : notOfAsker(thinking, found)
  // Those left out are filtered before a use is widened to everybody. The exceptions are taken off
  // after that, as they need the widened use to be taken from.
  const asked = answers
    .filter(use => !isFor(call, use, leftOut))
    .map(use => withLeaveAnew(thinking, notOfExcepted(thinking, ofEverybody(thinking, use))))
  const uses = await saidForReaders(thinking, asked)
  if (!uses) return yield { text: WHOM_THEY_READ }
  if (uses.length === 1 && uses.some(use => isToOneself(thinking, use))) return yield { text: TO_ONESELF }
  // A use without who names nobody, so the filter by name above can't keep anyone out of it. If
  // somebody is to be left out and even one such use remains, the whole answer is refused.
  const toAll = uses.filter(({ values }) => !values.who)
  const isWritten = toAll.some(use =>
    thinking.turn.skills.some(skill => skill.name === use.skill && writesToOthers(skill)),
  )
  if ((leftOut.size && toAll.length) || (isWritten && leavesOutSomebody(call, thinking.asked.text)))
    return yield { text: NOT_WITHOUT }
  // The order decides which refusal is told when several would apply, as the first that returns
  // pieces ends the answer.
  for (const refuses of [
    answerToComing,
    answerToRuledOut,
    answerToNotDone,
    answerToChangedMind,
    answerToCondition,
    answerToBothWays,
    answerToCompared,
  ]) {
    const refused = refuses(thinking, uses)
    if (refused.length) return yield* refused
  }
  if (isOfNobodyKnown(thinking, uses)) return yield { text: WHOM_MEANT }
  const unknown = notWhatWasSaid(thinking, uses)
  if (unknown) return yield { text: unknown }
  // Fewer answers than found means that notOfAsker dropped some, such as 1 of 2. The person is
  // told, since the answer may then miss a part of the question.
  if (answers.length < found.length) yield { text: `${MAY_LACK}\n\n` }
  const misnamed = misnamedDay(thinking, uses)
  if (misnamed) yield { text: `${misnamed}\n\n` }
  const away = await awayThen(thinking, uses)
  if (away) yield { text: `${away}\n\n` }
  const unlogged = await callNotLogged(thinking, uses)
  if (unlogged) yield { text: unlogged }
  // Gets the uses after rewording and the answers from before it, so the two lists can differ in
  // length and content.
  yield* answerAsSure(thinking, heard, { uses, answers, isFound })
}

const NUMBER_ALONE = "I'm not sure what that number is for. Say it in a few words."
const NUMBER_FOR_CARD =
  "I'm not sure what that number is for, so the card stays as it is. If it is wrong, say “no”, and tell me the whole of it again."

/** "What are Nusrat's basic and house rent?" asks for nobody's own. */
function notOfAsker({ call, turn, index, request }: Thinking, uses: Use[]) {
  // Nothing is dropped from a single use, from a request that names nobody or from one about the
  // asker.
  if (uses.length < 2 || !request.people.length || isAboutMe(request)) return uses
  // A use counts as the asker's own if it names nobody and its skill is one for the asker that
  // neither guides nor changes anything. Uses that change something are thus never dropped here.
  const isOwn = ({ skill: name, values }: Use) =>
    !values.who &&
    turn.skills.some(
      skill => skill.name === name && index.isForAsker(skill) && !skill.guides && !changes(call, skill),
    )
  // If one use names Nusrat and the other nobody, just the first is kept. If both are the asker's
  // own, both stay, as dropping them would leave no answer.
  return uses.every(isOwn) ? uses : uses.filter(use => !isOwn(use))
}

const MAY_LACK = 'If this leaves something out, ask me for that by itself.'
