import type { ReadCall } from '../../kernel/call'
import { withoutSentBetween } from './after-answer/before-message'
import { withoutIfNot } from './after-answer/if-not-so'
import { withNameAsked } from './after-answer/name-asked'
import { withoutVain } from './after-answer/without-vain'
import { withoutDont } from './cards/dropped-first'
import { withMovedThen } from './cards/moved-then'
import { withCallTimed } from './days/call-timed'
import { withDayBesideTold } from './days/day-beside-told'
import { withoutDayReplaced } from './days/day-replaced'
import { withTimeOfOneBefore } from './days/one-before'
import type { Turn } from './engine'
import { withAnswerAwaited } from './leave/answer-awaited'
import { withLeaveDecided } from './leave/decided-in-short'
import { withDaysMissed } from './leave/missed-then'
import { withAskedInPassing } from './messages/asked-in-passing'
import { withOrdersToTell } from './messages/orders-to-tell'
import { withSentOn, withTellingAlone } from './messages/passed-on'
import { withQuestionPassedOn } from './messages/question-passed-on'
import { withReaderAdded } from './messages/reader-added'
import { withReaderFirst } from './messages/reader-last'
import { withReaderUnsaid, withToldFirst } from './messages/reader-unsaid'
import { withReadersCounted } from './messages/readers-counted'
import { withTellingOn } from './messages/telling-on'
import { withTellingsApart } from './messages/tellings-apart'
import { withWhoCannot } from './messages/who-cannot'
import { withWhyAskedBehind } from './messages/why-asked-behind'
import { withWhyLate } from './messages/why-late'
import { withoutHowToPutIt } from './messages/words-for-assistant'
import { withoutFactFirst } from './names/fact-first'
import { withOneToldNamed } from './names/one-told-of'
import { withOtherNamesake } from './names/other-namesake'
import { withKeForRe } from './names/said-re'
import { withThemAlone } from './names/them-alone'
import { withThingsFirst } from './names/things-first'
import { withThoseCounted } from './names/those-counted'
import { withWinnerNamed } from './names/winner-named'
import { withHurriedInFull } from './reading/in-full'
import { withoutExclaiming } from './reading/without-exclaiming'
import { withoutMineAsked } from './reading/without-mine-asked'
import { withoutWhyAsked } from './reading/without-why-asked'
import { withDueLast } from './tasks/due-last'
import { withoutLeavingOut } from './without-those-named'

/** A talk in the words that all else reads: each step counts on what those before it took away. */
export const asMeant = (call: ReadCall, typed: Turn) =>
  [
    (turn: Turn) => withoutLeavingOut(call, turn),
    withHurriedInFull,
    withoutExclaiming,
    withoutHowToPutIt,
    (turn: Turn) => withoutSentBetween(call, turn),
    withWhoCannot,
    withWhyAskedBehind,
    withLeaveDecided,
    (turn: Turn) => withDaysMissed(call, turn),
    withAnswerAwaited,
    withoutDayReplaced,
    withoutWhyAsked,
    withoutMineAsked,
    withThingsFirst,
    withoutVain,
    withoutIfNot,
    withTellingAlone,
    withWhyLate,
    (turn: Turn) => withoutFactFirst(call, turn),
    (turn: Turn) => withCallTimed(call, turn),
    (turn: Turn) => withTimeOfOneBefore(call, turn),
    (turn: Turn) => withDayBesideTold(call, turn),
    (turn: Turn) => withNameAsked(call, turn),
    (turn: Turn) => withKeForRe(call, turn),
    (turn: Turn) => withWinnerNamed(call, turn),
    (turn: Turn) => withOneToldNamed(call, turn),
    (turn: Turn) => withThemAlone(call, turn),
    (turn: Turn) => withAskedInPassing(call, turn),
    withOrdersToTell,
    (turn: Turn) => withThoseCounted(call, turn),
    (turn: Turn) => withReadersCounted(call, turn),
    (turn: Turn) => withQuestionPassedOn(call, turn),
    (turn: Turn) => withReaderAdded(call, turn),
    (turn: Turn) => withReaderFirst(call, turn),
    withToldFirst,
    withReaderUnsaid,
    (turn: Turn) => withTellingOn(call, turn),
    (turn: Turn) => withSentOn(call, turn),
    (turn: Turn) => withTellingsApart(call, turn),
    (turn: Turn) => withOtherNamesake(call, turn),
    (turn: Turn) => withMovedThen(call, turn),
    withoutDont,
    withDueLast,
  ].reduce((turn, step) => step(turn), typed)
