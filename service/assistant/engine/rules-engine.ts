import type { ReadCall } from '../../kernel/call'
import type { Skill } from '../../kernel/skill'
import { answerAfterAnswer } from './after-answer/after-answer'
import { askedOfAll, withThoseBefore } from './after-answer/among-those'
import { applicantsTold } from './after-answer/applicant-told'
import { asListed } from './after-answer/as-listed'
import { isHeldAgainstBefore } from './after-answer/asked-in-full'
import { asksWhoApproves, choiceAsked } from './after-answer/asked-of-it'
import { asJustShown, asksForNames, GOES_ON, sameAgain } from './after-answer/follow-up'
import { lastUses, unansweredWith, usesIn } from './after-answer/how-it-stands'
import { justLookedUp } from './after-answer/last-used'
import { withNoticeTold } from './after-answer/notice-told'
import { asOfAnybody, isOfPeopleTold } from './after-answer/of-people-told'
import { withPaperTold } from './after-answer/paper-told'
import { withPayForIt } from './after-answer/pay-for-it'
import { whoseLine } from './after-answer/people-listed'
import { asksSameThen } from './after-answer/same-then'
import { isOfLast, likelyOfLast, stillAbout } from './after-answer/still-about'
import { stillTheirs } from './after-answer/still-theirs'
import { saidIfToldAgain, unlinked } from './after-answer/told-again'
import { asMeant } from './as-meant'
import { THIS, WHICH } from './asked-back'
import { beforeReason, wishBesideReason } from './before-reason'
import { answerToCompared } from './cannot-compare'
import { asksToWatch, CANNOT_WATCH } from './cannot-watch'
import { answerToCards, type Heard } from './cards/answer-to-cards'
import { answerToBothWays } from './cards/both-ways'
import { answerToChangedMind } from './cards/changed-mind'
import { isNumberAlone, ONE_NOT_OTHER, oneNotOther, onlyForAsker } from './cards/corrections'
import { nameDropped, stays } from './cards/dropped-from-cards'
import { answerToCondition } from './cards/on-condition'
import { withdrawsRuledOut } from './cards/overruled'
import { answerToRuledOut } from './cards/ruled-out'
import { rightIn } from './cards/what-is-right'
import { changes } from './changes'
import { heldAgainst, withBothTimes } from './days/both-times'
import { misnamedDay } from './days/misnamed-day'
import { doneElsewhere } from './done-elsewhere'
import { DONE, type Engine, type Piece, type Said, type Turn, type Use, WAITS, WHOM_TO_ASK } from './engine'
import { examplesFor } from './examples'
import { answerAsSure } from './how-to-answer'
import { inOtherWords } from './in-other-words'
import { answerToComing } from './leave/comes-anyway'
import { withLeaveThen } from './leave/leave-then'
import { CANT_TELL, withoutStrays, withWordsIgnored } from './left-out'
import { withQuestionMark } from './messages/asked-of-others'
import { awayThen } from './messages/away-then'
import { eitherDoer } from './messages/either-doer'
import { figuresCorrected } from './messages/figure-corrected'
import { withItForReaders } from './messages/it-for-readers'
import { eitherReader, tellsToDo } from './messages/message-first'
import { isFor, LEFT_OUT_WHO, leavesOutSomebody, NOT_WITHOUT, notWrittenTo } from './messages/not-for'
import { eitherSilence } from './messages/not-to-mention'
import { withAnswerPassedOn } from './messages/passed-on'
import { questionAndWish } from './messages/question-and-wish'
import { withReaderChanged } from './messages/reader-changed'
import { addedIn, saidAsWell } from './messages/said-as-well'
import { saidForReaders } from './messages/said-for-readers'
import { isOnlyName, withTextAsked, writesToOthers } from './messages/says-nothing'
import { withTextLeftOut } from './messages/text-left-out'
import { eitherToo } from './messages/theirs-too'
import { WHOM_THEY_READ } from './messages/them-for-readers'
import {
  stillToWrite,
  TO_WHOM,
  toCustomersListed,
  toSeveral,
  toThoseListed,
  whoIsMeant,
} from './messages/those-listed'
import { cannotWait, untilAnswered } from './messages/until-answered'
import { WHOM_IN_BRACKETS, withWhomInBrackets } from './messages/whom-in-brackets'
import { wishesInTurn } from './messages/wishes-in-turn'
import { withWhatFor } from './messages/with-what-for'
import { doneToNamed, mayBeName, toldOfNamed } from './names/about-named'
import { aboutCalledByName, aboutStranger, toldByCode, withKnownNames } from './names/called-by-name'
import { notWhatWasSaid } from './names/it-meant'
import { eachThatMayBeMeant } from './names/item-named'
import { isOfNobodyKnown, WHOM_MEANT } from './names/nobody-known'
import { oneOfSeveral, tellsNobodyKnown } from './names/one-of-several'
import { whichOfTwo, withRecordShown } from './names/record-shown'
import { requestSaidDone } from './names/request-said-done'
import { withoutAddress } from './names/said-to'
import { isAboutMe } from './names/whose'
import { ofEverybody } from './of-everybody'
import { asHurried } from './reading/in-full'
import { withPart } from './reading/narrowed'
import { comparable } from './reading/read-words'
import { CODE } from './reading/record-codes'
import { toUse } from './reading/slots-of'
import { writtenSo } from './reading/written-so'
import { figuresHeld } from './several-figures'
import { asksForHelp } from './small-talk'
import { howLongBefore } from './tasks/how-long-before'
import { callNotLogged } from './tasks/lead-to-call'
import { noSuchTask } from './tasks/no-such-task'
import { answerToNotDone } from './tasks/not-done-yet'
import { remindedOnceTold, stillToRemind } from './tasks/reminded-before'
import { toldDone } from './tasks/told-done'
import { whyOf } from './tasks/why-task'
import { type Asked, type Found, type Thinking, think } from './thinking'
import { toEachCalled } from './to-each-called'
import { notOfExcepted } from './twists'
import { usesForEach } from './two-questions'
import { askedNext, understand, usesOf } from './understand'
import { isNotOurs } from './unsure'
import { chosenOf } from './which-of-both'
import { aboutTopicBefore, besideComplainedOf } from './who-may-know'

/**
 * Answers without a model: finds the skill that a request means by the words people ask for it with, and passes on what it
 * found. Where it isn't sure it says so; above all it never takes a question for a wish to change something.
 */
export const rulesEngine = (call: ReadCall): Engine => ({
  model: 'rules',
  mayMisread: true,
  async *complete(typed) {
    const turn = asMeant(call, withoutWideGaps(typed))
    const last = turn.messages.at(-1)
    const said = last?.who === 'person' ? last : undefined
    const pieces: Piece[] = []
    const whole = (use: Use) => {
      const before = pieces.flatMap(piece => ('use' in piece ? piece.use : []))
      const read = withItForReaders(call, turn, withTextLeftOut(call, turn, use), before)
      const text = said?.text ?? ''
      const isName = (text: string) => isOnlyName(call, text)
      const told = withAnswerPassedOn(turn, withTextAsked(turn.skills, read, text, isName), text)
      const asked = withQuestionMark(told, text)
      const written = asHurried(asked, typed.messages.findLast(({ who }) => who === 'person')?.text ?? '')
      if (!said || use.skill !== WHOM_TO_ASK) return written
      const thinking = think(call, turn, said)
      return besideComplainedOf(thinking, aboutTopicBefore(thinking, written))
    }
    for await (const piece of said
      ? answer(call, turn, said)
      : last?.who === 'skill'
        ? told(call, turn)
        : []) {
      const isToAsk = said && (offersWhom(turn, piece) || ('use' in piece && piece.use.skill === WHOM_TO_ASK))
      const none = isToAsk && (await noSuchTask(call, said.text))
      if (none) pieces.splice(isCantTell(pieces.at(-1)) ? -1 : pieces.length, 1, { text: none })
      if (!none || !offersWhom(turn, piece)) pieces.push('use' in piece ? { use: whole(piece.use) } : piece)
    }
    if (said) yield* withdrawsRuledOut(turn, said.text, pieces)
    yield* pieces
  },
})

const offersWhom = ({ skills }: Turn, piece: Piece) =>
  'ask' in piece &&
  piece.ask.some(({ options }) =>
    options?.some(({ label }) => skills.some(({ name, title }) => name === WHOM_TO_ASK && title === label)),
  )

const isCantTell = (piece?: Piece) => piece !== undefined && 'text' in piece && piece.text === CANT_TELL

function* told(call: ReadCall, turn: Turn): Generator<Piece> {
  const { messages } = turn
  const toWrite = stillToWrite(call, turn)
  const toRemind = remindedOnceTold(call, turn)
  const place = messages.findLastIndex(({ who }) => who === 'person')
  const used = usesIn(messages.slice(place))
  const isOfThose = used.some(isOfPeopleTold)
  const isTask = used.every(({ skill }) => skill === 'item_add')
  const saidToLack = messages.slice(place).flatMap(({ text }) => LEFT_OUT.exec(text)?.[1] ?? [])[0] ?? ''
  const asked = messages.map((one, at) => {
    // what was ruled out, while something was asked, isn't left out
    if (at !== place) return one.who === 'person' ? { ...one, text: withoutOther(call, one.text) } : one
    const now = untilAnswered(one.text)?.now ?? one.text.replace(saidToLack, '')
    const wish = withWhomInBrackets(call, now) ?? now
    const said = withoutAddress(toWrite?.whose ?? notWrittenTo(call, withReaderChanged(call, wish)).text)
    // the day was reckoned from what they said
    const ofDay = howLongBefore(said) && (isTask ? 'remind me' : stillToRemind(turn))
    const text = ofDay || (isTask && whyOf(comparable(said).trim()).wish) || said
    // the answer says which time that was
    if (isHeldAgainstBefore(comparable(text).trim())) return { ...one, text: 'is that more?' }
    if (asksSameThen(comparable(text).trim())) return { ...one, text: 'is that the same?' }
    return { ...one, text: isOfThose ? asOfAnybody(comparable(text)) : text }
  })
  const isDone = messages.at(-1)?.text.startsWith(DONE)
  // "Tell Sumi to come at 7", "and Hasina", and a yes to the second: Sumi's isn't sent yet
  if (turn.cards?.length && isDone) return yield { text: `${found(messages)}\n\n${stays(turn.cards)}` }
  // of a card that was put up again without somebody, nothing is left out, nor once it is done
  const said = comparable(messages[place]?.text ?? '').trim()
  if (
    (nameDropped(said) || oneNotOther(call, said) || isFigure(rightIn(said)) || addedIn(said)) &&
    (isDone || messages.at(-1)?.text.endsWith(WAITS))
  )
    return yield { text: found(messages) }
  const whole = withWordsIgnored(call, { ...turn, messages: asked }, found(messages))
  const isWhole = isOfThose || whole.endsWith(WAITS)
  const all = saidIfToldAgain(messages, isWhole ? whole : withThoseBefore(messages, whole, whoseLine(call)))
  const text = [figuresHeld(call, turn), all].filter(Boolean).join('\n\n')
  yield { text }
  if (toRemind) return yield 'text' in toRemind ? { text: `\n\n${toRemind.text}` } : toRemind
  const shown: Turn = { ...turn, messages: [...messages, { who: 'vexo', text }] }
  if (!toWrite) return
  const sent = toThoseListed(call, shown, toWrite, toWrite.leftOut) ?? { text: 'So I sent nothing.' }
  yield 'text' in sent ? { text: `\n\n${sent.text}` } : sent
}

/** Patterns look at each space behind another again, and nobody means anything by hundreds of them. */
const withoutWideGaps = (turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map(said => ({ ...said, text: said.text.replace(/ {100,}/g, ' ') })),
})

const LEFT_OUT = /^I left out “([^”]+)”/

const withoutOther = (call: ReadCall, text: string) =>
  oneNotOther(call, text) || ONE_NOT_OTHER.exec(text)?.groups?.right || text

/** "8ta na, 7ta 45", "not 4.20, 4.50": a card that comes of it has all that was said. */
const isFigure = (right: string) => /^(?:at )?[\d০-৯][^\s,;]*(?: \S+)?$/u.test(right)

/** All that came of what was used, one after the other. */
function found(messages: Said[]) {
  const before = messages.findLastIndex(({ who }) => who !== 'skill')
  const said = messages.slice(before + 1).map(({ text }) => text.trim())
  // how many came, and how many didn't, is the same list in another order
  const lines = (text: string) => unlinked(text).split('\n').toSorted().join('\n')
  return said
    .filter((text, place) => text && said.findIndex(one => lines(one) === lines(text)) === place)
    .join('\n\n')
}

async function* answer(call: ReadCall, turn: Turn, typed: Asked): AsyncGenerator<Piece> {
  const heard = answerToCards(call, turn, typed)
  if (Array.isArray(heard)) return yield* heard
  const { said, waits } = heard
  const either = whichOfTwo(call, turn, heard.asked)
  if (either) return yield { text: either }
  const past = applicantsTold(turn, heard.asked).map(name => `What did the applicant ${name} do before?`)
  if (past.length > 1) return yield { ask: [{ question: WHICH, options: past.map(label => ({ label })) }] }
  const shown = withRecordShown(call, turn, { ...heard.asked, text: past[0] ?? heard.asked.text })
  const asked = withNoticeTold(turn, withPaperTold(turn, shown))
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
  if (asksToWatch(asked.text)) return yield { text: CANNOT_WATCH }
  const known = heardFirst(skills, comparable(asked.text).trim())
  if (known) return yield { use: known }
  const ordered = comparable(asked.text).trim()
  const readers = [...eitherReader(call, ordered), ...eitherDoer(ordered)]
  const isWish = tellsToDo(asked.text) || TELLS_SOMEBODY.test(asked.text)
  const ways = readers.length || !isWish ? readers : eachThatMayBeMeant(asked.text, turn)
  const question = ways.length > 1 ? WHICH : THIS
  if (ways.length) return yield { ask: [{ question, options: ways.map(label => ({ label })) }] }
  const request = requestSaidDone(asked.text, turn)
  if (request) {
    yield { text: `${request} waits for your answer.` }
    return yield {
      ask: [
        { question: WHICH, options: ['Approve', 'Decline'].map(how => ({ label: `${how} ${request}` })) },
      ],
    }
  }
  const waiting = untilAnswered(asked.text)
  if (waiting) yield { text: cannotWait(waiting.later) }
  const wish = withWhomInBrackets(call, waiting?.now ?? asked.text)
  if (wish === undefined) return yield { text: WHOM_IN_BRACKETS }
  const { text, leftOut } = notWrittenTo(call, withWhatFor(call, withReaderChanged(call, wish)))
  // "oder nam bolo" tells them nothing
  const several = asksForNames(text) ? undefined : toSeveral(text)
  if (several && leavesOutSomebody(call, text)) return yield { text: LEFT_OUT_WHO }
  const asSaid = withLeaveThen(withPayForIt(think(call, turn, { ...asked, text })))
  const coming = answerToComing(asSaid, lastUses(turn.messages))
  if (coming.length) return yield* coming
  const figures = figuresCorrected(asSaid)
  if (figures) return yield* figures
  const tooFor = eitherToo(asSaid)
  if (tooFor.length) return yield { ask: [{ question: WHICH, options: tooFor.map(label => ({ label })) }] }
  const added = saidAsWell(asSaid)
  if (added.length) return yield* added.map(use => ({ use }))
  const listed = several && !several.whose ? toThoseListed(call, turn, several, leftOut) : undefined
  const toCustomers = several && !several.whose ? toCustomersListed(asSaid) : undefined
  if (toCustomers && (!listed || 'text' in listed)) return yield toCustomers
  if (listed) return yield listed
  if (several && !several.whose && !asSaid.earlier) return yield { text: TO_WHOM }
  if (tellsNobodyKnown(asSaid)) return yield { text: WHOM_MEANT }
  const refusal = refusedTo(asSaid)
  if (refusal) return yield { text: refusal }
  const silences = eitherSilence(asSaid)
  if (silences.length)
    return yield { ask: [{ question: WHICH, options: silences.map(label => ({ label })) }] }
  const own = onlyForAsker(asSaid)
  if (own.length) return yield* own
  const elsewhere = await doneElsewhere(call, asSaid.request.text)
  if (elsewhere) return yield { text: elsewhere }
  if (asksWhoApproves(asSaid.request.text) && !choiceAsked(justLookedUp(asSaid)?.skill, asSaid.request.text))
    return yield { text: APPROVES_WHAT }
  const after = await answerAfterAnswer(asSaid, usesFor)
  if (Array.isArray(after)) return yield* after
  if (after) return yield* answerWith(after.thinking, heard, { ...after, leftOut })
  const inFull = askedOfAll(asSaid)
  const thinking = beforeReason(inFull)
  const both =
    (await questionAndWish(inFull, usesFor)) ??
    (await toldDone(thinking, usesFor)) ??
    (await wishesInTurn(thinking, usesFor))
  if (both && 'unclear' in both) return yield { text: notToldYet(both.unclear) }
  if (both?.leaves) yield { text: `${both.leaves}\n\n` }
  if (both) return yield* answerWith(both.thinking, heard, { ...both, leftOut })
  const { uses: whole, isFound } = await usesFor(thinking)
  const isDone = whole.some(use => skills.some(skill => skill.name === use.skill && changes(call, skill)))
  // "MER-4 is blocked, the courier is on strike": why is written there as well
  const isWhyKept = whole.some(({ values: { why } }) => why && thinking.request.text.includes(`, ${why}`))
  const alone = isWhyKept ? undefined : await wishBesideReason(thinking, usesFor, isDone)
  if (alone?.leaves) yield { text: `${alone.leaves}\n\n` }
  if (alone) return yield* answerWith(alone.thinking, heard, { ...alone, leftOut })
  if (isNumberAlone(text) && !whole.some(({ insteadOf }) => insteadOf))
    return yield { text: waits ? NUMBER_FOR_CARD : NUMBER_ALONE }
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

const notToldYet = (unclear: string) =>
  `I prepared nothing yet, and no message either, as I’m not sure what to do with “${unclear}”. Ask me for each by itself, with all names.`

/** "Fahim ke bolo …", "… Tasnim ke dao" */
const TELLS_SOMEBODY = writtenSo('(?:ke|কে) (?:bol[oeu]|jana|d(?:ao|en|in)|বল[োুে]|জানা|দ(?:াও|েন|িন))')

/** "Can I tell everybody that we start at 7?" is answered, and never prepared. */
function heardFirst(skills: Skill[], text: string): Use | undefined {
  for (const skill of skills) {
    const values = skill.hearsFirst && skill.hears?.(text)
    if (values) return toUse(skill, values)
  }
  return undefined
}

/** Without this, whoever may not tell everybody “2 hours overtime today” would get an answer about overtime. */
const refusedTo = ({ index, turn, request }: Thinking) =>
  [...index.phrasesOf.keys()]
    .filter(skill => !turn.skills.includes(skill))
    .map(skill => skill.refuses?.(request.text.trim()))
    .find(Boolean)

async function* answerWith(
  thinking: Thinking,
  heard: Heard,
  { uses: whole, isFound, isEach, leftOut }: Found & { isEach?: boolean; leftOut: Set<string> },
): AsyncGenerator<Piece> {
  const { call } = thinking
  const each = isEach
    ? whole
    : await usesForEach(thinking, await toEachCalled(thinking, whole, usesFor), usesFor)
  const found = onOneItem(thinking, each)
  const answers = isEach ? found : notOfAsker(thinking, found)
  const asked = answers
    .filter(use => !isFor(call, use, leftOut))
    .map(use => notOfExcepted(thinking, ofEverybody(thinking, use)))
  const uses = await saidForReaders(thinking, asked)
  if (!uses) return yield { text: WHOM_THEY_READ }
  const toAll = uses.filter(({ values }) => !values.who)
  const isWritten = toAll.some(use =>
    thinking.turn.skills.some(skill => skill.name === use.skill && writesToOthers(skill)),
  )
  if ((leftOut.size && toAll.length) || (isWritten && leavesOutSomebody(call, thinking.asked.text)))
    return yield { text: NOT_WITHOUT }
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
  if (answers.length < found.length) yield { text: `${MAY_LACK}\n\n` }
  const misnamed = misnamedDay(thinking, uses)
  if (misnamed) yield { text: `${misnamed}\n\n` }
  const away = await awayThen(thinking, uses)
  if (away) yield { text: `${away}\n\n` }
  const unlogged = await callNotLogged(thinking, uses)
  if (unlogged) yield { text: unlogged }
  yield* answerAsSure(thinking, heard, { uses, answers, isFound })
}

/** "Give PRO-10 to Mizanur and make it due on Friday" does both to that item. */
const onOneItem = ({ turn }: Thinking, uses: Use[]) =>
  uses.map((use, place) => {
    const isNamed = ({ values: { item } }: Use) => item && !/^(?:it|this|that)$/i.test(String(item))
    const before = uses.slice(0, place)
    const item = before.findLast(isNamed)?.values.item ?? keyIn(String(before.at(-1)?.values.what))
    const takesItem = turn.skills.some(({ name, takes }) => name === use.skill && takes.item)
    return item && takesItem && !isNamed(use) ? { ...use, values: { ...use.values, item } } : use
  })

/** "Tell Tanvir PRO-6 is late and move it to Sunday" */
function keyIn(text: string) {
  const [only, ...others] = text.match(KEYS) ?? []
  return others.length ? undefined : only
}
const KEYS = new RegExp(`(?<![\\p{L}\\p{N}-])${CODE}(?![\\p{L}\\p{N}-])`, 'giu')

const APPROVES_WHAT =
  'I’m not sure what is to be approved. Ask me again with that, such as “Who approves my leave?”'
const NUMBER_ALONE = "I'm not sure what that number is for. Say it in a few words."
const NUMBER_FOR_CARD =
  "I'm not sure what that number is for, so the card stays as it is. If it is wrong, say “no”, and tell me the whole of it again."

async function usesFor(thinking: Thinking): Promise<Found> {
  const known = understand(thinking)
  const found = withBothTimes(
    thinking,
    known.length || isNotOurs(thinking) ? known : await inOwnWords(thinking),
  )
  // the skill that told the last answer knows what goes on with it
  const isNext = askedNext(thinking).length > 0
  const ofLast = isNext ? found : found.filter(use => isOfLast(thinking, use))
  const said = found.length && !ofLast.length ? likelyOfLast(thinking) : ofLast
  const meant = said.map(use => heldAgainst(thinking, stillAbout(thinking, use)))
  const named = await Promise.all(
    meant
      .map(use => asListed(thinking, sameAgain(thinking, asJustShown(thinking, use))))
      .map(async use => (await aboutStranger(thinking, use)) ?? withKnownNames(thinking, use)),
  )
  const told = named.filter(use => use !== undefined)
  // what was found by a name is about that
  const isByName = (uses: Use[]) => uses.some(use => !meant.some(({ skill }) => skill === use.skill))
  // “when was this sent?” after invoices is no question about pay slips
  const isSure = isByName(told) || isNext
  const uses = isSure ? told : withoutStrays(thinking, told)
  return { uses: [...stillWanted(thinking, uses), ...uses], isFound: isByName(uses) }
}

/** "I came at 7:30 today, correct it" (asked why), "and I left at 5 yesterday": both. */
function stillWanted({ call, turn, last, asked }: Thinking, uses: Use[]) {
  const isMore = last && GOES_ON.test(comparable(asked.text).trim())
  const isChange = uses.some(use => turn.skills.some(one => one.name === use.skill && changes(call, one)))
  const waiting = isMore && isChange ? unansweredWith(last, turn.messages) : []
  return waiting.filter(({ id }) => !uses.some(use => use.id === id || use.insteadOf === id))
}

const MAY_LACK = 'If this leaves something out, ask me for that by itself.'

/** "What are Nusrat's basic and house rent?" asks for nobody's own. */
function notOfAsker({ call, turn, index, request }: Thinking, uses: Use[]) {
  if (uses.length < 2 || !request.people.length || isAboutMe(request)) return uses
  const isOwn = ({ skill: name, values }: Use) =>
    !values.who &&
    turn.skills.some(
      skill => skill.name === name && index.isForAsker(skill) && !skill.guides && !changes(call, skill),
    )
  return uses.every(isOwn) ? uses : uses.filter(use => !isOwn(use))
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
  const told = known.length ? undefined : (toldByCode(thinking) ?? (await toldOfNamed(thinking)))
  return told ? [told] : known
}

/** A name stands near the beginning of what somebody asks. */
const MOST_READ = 60

const WHAT_IT_DOES =
  'I look things up and make changes for you, with exactly your access. You can ask me, for example:'
