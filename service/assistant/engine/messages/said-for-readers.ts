/*
 * Passes the wishes through a chain of rewrites, each working on what the one before returned, and
 * joins the results at the end. Some steps also get the whole list, to read one wish beside the
 * others. If a wish is lost on the way, the answer is undefined for all of them, never a shorter
 * list.
 */
import type { Use } from '../engine'
import { dueBeforeThat } from '../tasks/due-before-that'
import { withLeadsToCall } from '../tasks/lead-to-call'
import type { Thinking } from '../thinking'
import { withConditionTold } from './condition-told'
import { withCoveredDays } from './covered-days'
import { withDayItWas } from './day-it-was'
import { withLeaveDecided } from './leave-decided'
import { withMeetingNamed } from './meeting-for-readers'
import { withReaderAsked } from './reader-asked'
import { withTheirsNamed } from './theirs-of-those'
import { withThemNamed } from './them-for-readers'
import { withThenForReaders } from './then-for-readers'
import { toWhoDecides } from './to-who-decides'
import { withOthersNamed } from './told-of-others'
import { withStrangerNamed } from './told-of-strangers'
import { toldTogether } from './told-together'
import { withWhomLeftOut } from './whom-left-out'
import { withWhoseManagerNamed } from './whose-manager-named'

/**
 * Whoever reads a message or a task later saw nothing of this conversation, so it says itself when, of whom and of what it tells.
 * Nothing where one of them can't.
 */
export async function saidForReaders(thinking: Thinking, wishes: Use[]): Promise<Use[] | undefined> {
  // Innermost runs first: withReaderAsked, then dueBeforeThat, toWhoDecides and withTheirsNamed.
  // An undefined from the last becomes no entry, which the count below notices.
  const theirs = wishes.flatMap(
    use =>
      withTheirsNamed(
        thinking,
        toWhoDecides(thinking, dueBeforeThat(thinking, withReaderAsked(thinking, use))),
      ) ?? [],
  )
  if (theirs.length < wishes.length) return undefined
  // withCoveredDays gets the list as it stood before these rewrites, while withLeaveDecided gets
  // the finished one.
  const dated = theirs
    .map(use => withConditionTold(thinking, withThenForReaders(thinking, withDayItWas(thinking, use))))
    .map(use => withMeetingNamed(thinking, withCoveredDays(thinking, use, theirs)))
  const ofLeave = await Promise.all(dated.map(use => withLeaveDecided(thinking, use, dated)))
  const named = ofLeave.map(use => withStrangerNamed(thinking, use, withOthersNamed(thinking, use, ofLeave)))
  // “call them” is looked up as it was said
  const called = (await Promise.all(named.map(use => withLeadsToCall(thinking, use)))).flat()
  const uses = called
    .flatMap(use => withThemNamed(thinking, withWhomLeftOut(thinking, use)) ?? [])
    .map(use => withWhoseManagerNamed(thinking, use))
  // Counted against called, not wishes, since flat() can change the number: if two wishes became
  // three uses and one were lost, two against two would hide it.
  return uses.length < called.length ? undefined : toldTogether(thinking, uses)
}
