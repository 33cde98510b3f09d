/*
 * Tries one reading after another of a question that leans on the last answer, and stops at the
 * first that fits. A reading either answers at once with pieces, or puts the question in other
 * words and hands back that new thinking with the uses found for it. The order decides between
 * readings that would both fit, so moving a step changes which answer comes. Where none fits, the
 * result is undefined.
 */
import { ASK_IN_FULL, askedOfOther } from '../asked-back'
import { whyOnCard } from '../cards/why-on-card'
import type { Piece } from '../engine'
import { otherTogether } from '../messages/others-together'
import { correctedInMessage } from '../messages/whom-corrected'
import { ofTheirTeam } from '../names/their-team'
import { writtenSo } from '../reading/written-so'
import { askedBefore, remindedBefore } from '../tasks/reminded-before'
import { remindedOfIt } from '../tasks/reminded-of-it'
import type { Found, Thinking, UsesFor } from '../thinking'
import {
  amongThose,
  appliedOfThose,
  invitedOfThose,
  theirsAmongThose,
  turnedDownOfThose,
} from './among-those'
import { askedInFull, whyIsItSo } from './asked-in-full'
import { askedInstead } from './asked-instead'
import { countedAgain } from './counted-again'
import { daysLate } from './days-late'
import { daysToGo } from './days-to-go'
import { ofEachAsked } from './each-asked'
import { detailOfOne, firstOfThose } from './first-of-those'
import { namedAgain, onAllOfLast } from './follow-up'
import { inPercent } from './in-percent'
import { lateOneTold } from './late-one'
import { lineOfOne } from './line-of-one'
import { mostOfNoKind } from './most-of-no-kind'
import { fromOtherEnd, mostOfThose, totalOfThose } from './most-of-those'
import { newestOfThose } from './newest-of-those'
import { atNextTimes } from './next-times'
import { noneOfThose } from './none-of-those'
import { ofLastAnswer } from './of-last-answer'
import { ofOnePicked } from './of-one-picked'
import { ofPeopleTold } from './of-people-told'
import { ofWorkTold } from './of-work-told'
import { onAverage } from './on-average'
import { oneMoreItem } from './one-more-item'
import { openedThere } from './open-it'
import { sameThen } from './same-then'
import { someOfThose } from './some-of-those'
import { isMineOfOther, ofAskerAsWell, ofSomebodyElse, ofWhomTold } from './somebody-elses'
import { timeLeftOut } from './time-left-out'
import { toldOtherwise } from './told-otherwise'
import { whyMoreThan } from './why-more'
import { withOrWithout } from './with-or-without'
import { withoutSome } from './without-some'

/**
 * What only the last answer makes sense of, such as “the biggest one?”, “and mine?” or “how many of them were late?”: its answer, or
 * what it asks in full.
 */
export async function answerAfterAnswer(
  thinking: Thinking,
  usesFor: UsesFor,
): Promise<Piece[] | (Found & { thinking: Thinking }) | undefined> {
  const other = askedOfOther(thinking)
  if (other) return { thinking: other, ...(await usesFor(other)) }
  // “But why not?” is looked up as “why?”, while “why not Monday?” goes on to the readings below,
  // since after the phrase the pattern allows nothing but signs and spaces.
  if (WHY_NOT.test(thinking.request.text)) {
    const whyNot = thinking.asIf('why?')
    return { thinking: whyNot, ...(await usesFor(whyNot)) }
  }
  const first = firstOfThose(thinking) ?? detailOfOne(thinking)
  if (first) return [{ text: first }]
  // Undefined is what says that this reading doesn't fit. An empty list would pass this test and
  // end the search with no pieces, which is why readings that give back plain lists are tested by
  // their length instead.
  const picked = await ofOnePicked(thinking, usesFor)
  if (picked) return picked
  const onCard = whyOnCard(thinking) ?? daysToGo(thinking) ?? openedThere(thinking)
  if (onCard) return [onCard]
  const percent = inPercent(thinking)
  if (percent) return [{ text: percent }]
  const next = atNextTimes(thinking)
  if (next) return [{ use: next }]
  const why = whyMoreThan(thinking)
  if (why) return [why]
  const average = onAverage(thinking)
  if (average) return [average]
  const each = await ofEachAsked(thinking, usesFor)
  if (each) return each
  const late = lateOneTold(thinking)
  if (late.length) return late
  const ofWork = await ofWorkTold(thinking, usesFor)
  if (ofWork.length) return ofWork.map(use => ({ use }))
  // Taken only if uses are found for the new wording; otherwise the question goes on to the later
  // readings as it was asked.
  const instead = askedInstead(thinking)
  const found = instead && (await usesFor(instead))
  if (instead && found?.uses.length) return { thinking: instead, ...found }
  // Unlike the one above, a question put in full here is final: it is returned with whatever
  // usesFor finds, even if that is no use at all.
  const full = oneMoreItem(thinking) ?? sameThen(thinking) ?? askedInFull(thinking)
  if (full) return { thinking: full, ...(await usesFor(full)) }
  const corrected = otherTogether(thinking) ?? correctedInMessage(thinking)
  if (corrected) return corrected
  const otherwise = toldOtherwise(thinking)
  if (otherwise) return [otherwise]
  const otherEnd = fromOtherEnd(thinking)
  if (otherEnd) return [{ use: otherEnd }]
  const together = onAllOfLast(thinking)
  if (together.length) return together.map(use => ({ use }))
  const again = countedAgain(thinking)
  if (again.length) return again.map(use => ({ use }))
  // "without salaries": worked out anew, where the skill that told it can
  const less = withoutSome(thinking)
  if (less.length) return less
  // Each of these is called only if those before it gave nothing, and one text comes out at most.
  // A new reading belongs before any broader one that would also take its questions.
  const text =
    noneOfThose(thinking) ??
    newestOfThose(thinking) ??
    mostOfThose(thinking) ??
    totalOfThose(thinking) ??
    amongThose(thinking) ??
    theirsAmongThose(thinking) ??
    someOfThose(thinking)
  if (text) return [{ text }]
  const ofTime = timeLeftOut(thinking)
  if (ofTime) return [ofTime]
  const ofNoKind = await mostOfNoKind(thinking, usesFor)
  if (ofNoKind) return [ofNoKind]
  // The two that need no waiting go first; askedBefore, which is given usesFor, runs only when
  // both have nothing.
  const reminded =
    remindedBefore(thinking) ?? remindedOfIt(thinking) ?? (await askedBefore(thinking, usesFor))
  if (reminded) return [reminded]
  const asBefore =
    appliedOfThose(thinking) ??
    invitedOfThose(thinking) ??
    turnedDownOfThose(thinking) ??
    namedAgain(thinking) ??
    daysLate(thinking) ??
    whyIsItSo(thinking)
  // These six name a use to be run rather than a finished text, so the answer is still to be
  // worked out from it.
  if (asBefore) return [{ use: asBefore }]
  const held = await withOrWithout(thinking, usesFor)
  if (held) return [held]
  const ofLast = await ofLastAnswer(thinking, usesFor)
  if (ofLast) return ofLast
  const line = lineOfOne(thinking)
  if (line) return [{ text: line }]
  const his = ofWhomTold(thinking)
  if (his) return [{ use: his }]
  const own = await ofAskerAsWell(thinking, usesFor)
  if (own.length) return own.map(use => ({ use }))
  // Has to come before ofSomebodyElse, as that would otherwise get the question first; here the
  // person is asked to say it in full.
  if (await isMineOfOther(thinking, usesFor)) return [{ text: ASK_IN_FULL }]
  const same = await ofSomebodyElse(thinking, usesFor)
  // An object with 'unknown' carries whom it can't be told of. It ends the search with a text that
  // says so, instead of letting the team or the people told of be tried.
  if (same && 'unknown' in same)
    return [
      { text: `I can’t tell you that of ${same.unknown}. Ask me in a whole sentence what you want to know.` },
    ]
  if (same) return same.map(use => ({ use }))
  const asked = (await ofTheirTeam(thinking, usesFor)) ?? (await ofPeopleTold(thinking, usesFor))
  // A single piece is wrapped into a list, and anything else goes back as it is. Undefined tells
  // the caller that the question made no sense by the last answer.
  return asked && 'text' in asked ? [asked] : asked
}

/** Of what was just told: without it, “not” would be all that is asked. */
const WHY_NOT = writtenSo('^(?:(?:and|but|so) )?(?:why not|(?:keno|কেন) (?:na|noy|না|নয়))[^\\p{L}\\p{N}]*$')
