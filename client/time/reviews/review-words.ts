/*
 * Holds the wording that the review screens share, and the small calculations behind it. Most of
 * it turns model values into short texts: event labels, break lengths, places, distances and the
 * status. `isReviewer` decides whose view a text is written for, so titles and status lines differ
 * between the two readers of the same review. Distances go through `distanceText`, which ties
 * their rounding to the accuracy of the position.
 */
import { bdMoment, dayOfMoment, shortDay } from '../../../model/dates'
import { durationText } from '../../../model/durations'
import { givenName } from '../../../model/names'
import { minutesOfTime } from '../../../model/time/pattern-arithmetic'
import {
  ACTIVE_REVIEWS,
  type CheckInReview,
  DISMISS_REASONS,
  type ReviewEvent,
  type ReviewStatus,
  reviewedTimeText,
} from '../../../model/time/reviews'
import type { CheckInWhere } from '../../../model/time/where'
import { upperFirst } from '../../../model/words'
import { onClock } from '../../core/own-clock'

/**
 * The presence of `reasons` marks the reviewer's copy. An empty list still counts as a reviewer,
 * so test for undefined and not for length.
 */
export const isReviewer = ({ reasons }: CheckInReview) => reasons !== undefined

export const isActive = ({ status }: CheckInReview) => ACTIVE_REVIEWS.includes(status)

/** Where a review stands, in lists. */
export const REVIEW_STATE_LABELS: Record<ReviewStatus, string> = {
  open: 'Review open',
  asked: 'Asked',
  replied: 'Replied',
  dismissed: 'Dismissed',
  recorded: 'Recorded',
}

export const REVIEW_LEVEL_LABELS = {
  serious: { label: 'Needs action', ink: 'text-bad' },
  warn: { label: 'Worth a look', ink: 'text-warn' },
}

/** "3 Mar" */
export const stampDay = (stamp: string) => shortDay(dayOfMoment(stamp))

/** "3 Mar 14:05" */
export const stampDayTime = (stamp: string) =>
  stamp ? onClock(`${stampDay(stamp)} ${bdMoment(new Date(stamp)).slice(11, 16)}`) : ''

export const ownTitle = (review: CheckInReview) =>
  review.period === 'day'
    ? `Your check-in on ${reviewedTimeText(review)}`
    : upperFirst(reviewedTimeText(review))

const EVENT_KINDS: Record<ReviewEvent['kind'], string> = {
  in: 'Checked in',
  out: 'Checked out',
  break: 'Started a break',
  back: 'Back from the break',
}

/**
 * A check-in straight after a check-out is a return on the same day, not a first arrival.
 */
export const eventLabel = ({ kind }: ReviewEvent, before?: ReviewEvent) =>
  kind === 'in' && before?.kind === 'out' ? 'Back at work' : EVENT_KINDS[kind]

/** "30m break", beside its end; nothing for a break of no length. */
export function breakText(timeline: ReviewEvent[], index: number) {
  const end = timeline[index]
  // The nearest break before this event, so a second break is not measured from the first.
  const start = timeline.slice(0, index).findLast(({ kind }) => kind === 'break')
  if (end?.kind !== 'back' || !start) return ''
  // Times carry no date, so a day is added and wrapped: 00:20 after 23:50 is 20 - 1430 + 1440 =
  // 30. The remainder brings a break within one day, such as 60 + 1440, back to 60.
  const minutes = (minutesOfTime(end.at) - minutesOfTime(start.at) + 1440) % 1440
  return minutes ? `${durationText(minutes)} break` : ''
}

/** The first check-in and the last check-out, with where they were. */
export function sidesOf({ timeline, legs }: Pick<CheckInReview, 'timeline' | 'legs'>): ReviewEvent[] {
  const first = timeline.find(({ kind }) => kind === 'in')
  const last = timeline.findLast(({ kind }) => kind === 'out')
  // `legs` wins over the event's own place where it has one. The events are copied, so the
  // timeline keeps its places. A missing side is left out, so a lone check-out comes first in the
  // result.
  return [
    ...(first ? [{ ...first, where: legs?.in ?? first.where }] : []),
    ...(last ? [{ ...last, where: legs?.out ?? last.where }] : []),
  ]
}

const SOURCES = { manual: 'Added by a manager', fix: 'Fixed on request', import: 'Imported' }

/** Where one check-in was, in a few words. */
export function placeWord(where: CheckInWhere | undefined | null, source?: ReviewEvent['source']) {
  // Without a position the source explains why there is none; only an event with neither reads "No
  // location".
  if (!where) return source ? SOURCES[source] : 'No location'
  const { at, office, home_m, acc } = where
  if (at === 'home') return 'At home'
  if (at === 'office') return office ? `Office · ${office}` : 'Office'
  if (at !== 'elsewhere') return 'No home set yet'
  // Compared with null, because a distance of 0 is a known one and must still be shown.
  return home_m === null ? 'Elsewhere' : `Elsewhere · ${distanceText(home_m, acc)} from home`
}

/** Never finer than the position could tell. */
export function distanceText(metres: number, acc = 0) {
  // The step is the accuracy rounded up to tens, and at least 10: ±25 m gives 30, ±120 m gives
  // 120.
  const step = Math.max(10, Math.ceil(acc / 10) * 10)
  const rounded = Math.round(metres / step) * step
  // The rounded value picks the unit, so 996 m with a step of 10 reads "1.0 km" and not "1000 m".
  // Below that, one step is the least shown.
  return rounded < 1000 ? `${Math.max(step, rounded)} m` : `${(metres / 1000).toFixed(1)} km`
}

/** What the position tells, and how sure that is. */
export function accuracySentence({ at, office, acc, home_m, office_m }: CheckInWhere) {
  const theOffice = office || 'the office'
  const fromHome = home_m === null ? '' : `About ${distanceText(home_m, acc)} from home`
  // Comes before the place is looked at: beyond 150 m the position is too vague to support any of
  // the sentences below. Exactly 150 still passes.
  if (acc > 150) return `Accurate only to ±${acc} m, so we can't tell exactly where this was.`
  // Over 200 m from home yet counted as home needs explaining. An unknown distance counts as 0
  // here and falls through to the plain sentence at the end.
  if (at === 'home' && (home_m ?? 0) > 200)
    return `${fromHome}; the phone was accurate to ±${acc} m, so it counts as home.`
  // `fromHome` is empty when the distance is unknown, and then only the accuracy is told.
  if (at === 'elsewhere' && fromHome) {
    const fromOffice = office_m === null ? '' : ` and ${distanceText(office_m, acc)} from ${theOffice}`
    return `${fromHome}${fromOffice}. The phone was likely accurate to ±${acc} m, so this is outside the home and office areas.`
  }
  if (at === 'office') return `At ${theOffice}, likely accurate to ±${acc} m.`
  return `${at === 'home' ? 'At home, likely' : 'Likely'} accurate to ±${acc} m.`
}

/** The measures beside a pin, as far as they are known. */
export function placeTerms({ at, office, acc, home_m, office_m, moved_m, dev, via }: CheckInWhere) {
  const phone = via ? 'Phone (scanned from a computer)' : 'Phone'
  // A term whose measure is null gets `false` as its text and is filtered out at the end. An
  // accuracy of 50 m is plain, 51 m is marked rough, and a move under 50 m counts as the same
  // place.
  const terms: [term: string, text: string | false][] = [
    ['Accuracy', `likely within ±${acc} m${acc > 50 ? ' · rough' : ''}`],
    ['From home', home_m !== null && (at === 'home' ? 'At home' : distanceText(home_m, acc))],
    [
      `From ${office || 'the office'}`,
      office_m !== null && (at === 'office' ? 'At the office' : distanceText(office_m, acc)),
    ],
    ['From check-in', moved_m !== null && (moved_m < 50 ? 'Same place' : distanceText(moved_m, acc))],
    ['Device', dev === 'computer' ? 'Computer' : phone],
  ]
  return terms.filter(([, text]) => text)
}

interface StatusWords {
  headline: string
  line: string
}

/** Where the review stands, as its reviewer or the person reads it. */
export function statusWords(review: CheckInReview): StatusWords {
  const { status, name, askedBy, askedAt, repliedAt, personAskedAt, closedBy, closedAt } = review
  const who = givenName(name)
  const forReviewer = isReviewer(review)
  // An automatic request leaves the status at `open`, so this must come before the plain open
  // case. Once a reviewer has asked as well, `askedAt` is set and this wording no longer applies.
  if (status === 'open' && personAskedAt && !askedAt)
    return forReviewer
      ? {
          headline: `VexoKX asked ${who} to explain · ${stampDayTime(personAskedAt)}`,
          line: `Waiting for ${who}. You can still dismiss it or add it to their record.`,
        }
      : {
          headline: 'VexoKX asked you to explain this',
          line: 'Write what happened below. Your manager sees it in My work.',
        }
  if (status === 'open')
    return {
      headline: 'Open',
      line: forReviewer
        ? 'Nobody has acted on it yet.'
        : 'You can explain it below; your manager sees it in My work.',
    }
  if (status === 'asked')
    return forReviewer
      ? { headline: `Asked by ${askedBy} · ${stampDayTime(askedAt)}`, line: `Waiting for ${who} to reply.` }
      : { headline: `${askedBy} asked you about this`, line: 'Reply below. Your manager sees it in My work.' }
  if (status === 'replied') {
    // `askedAt` tells an answer to a reviewer from an explanation given without one asking. After
    // an explanation the person may add more and the reviewer may still ask.
    const did = askedAt ? 'replied' : 'explained'
    if (!forReviewer)
      return {
        headline: `You ${did} · ${stampDayTime(repliedAt)}`,
        line: askedAt ? 'Your reviewer has it.' : 'Your reviewer has it. You can add more below.',
      }
    return {
      headline: `${who} ${did} · ${stampDayTime(repliedAt)}`,
      line: askedAt
        ? 'Dismiss it, or add it to their record.'
        : `${personAskedAt ? '' : `${who} explained without being asked. `}Dismiss it, ask more, or add it to their record.`,
    }
  }
  if (status === 'dismissed') {
    if (!forReviewer) return { headline: `${closedBy} closed this`, line: 'Nothing more is needed.' }
    const code = review.dismissCode && `: ${DISMISS_REASONS[review.dismissCode]}`
    // The note says more than the time, so the time only fills in when no note was written.
    return { headline: `Dismissed by ${closedBy}${code}`, line: review.dismissNote || stampDayTime(closedAt) }
  }
  // Only `recorded` is left by now. A warning without a title is still mentioned, as "a warning".
  const used = review.warningId ? ` · used in ${review.warningTitle || 'a warning'}` : ''
  return {
    headline: `${forReviewer ? 'On their record' : 'On your attendance record'} since ${stampDay(review.recordedAt)}${used}`,
    line: `Added by ${review.recordedBy}${review.recordNote && `: ${review.recordNote}`}`,
  }
}
