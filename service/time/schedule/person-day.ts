/*
 * Gathers plan, attendance, review, leave and marks of one person's day into one answer. The
 * person is looked up among those visible on that day, and the isPeer found there decides how much
 * is told: of a peer the kind and hours of the plan and bare absences, without pattern,
 * attendance, review or leave records. The can flags tell the screen what the caller may do from
 * here.
 */
import { todayBd } from '../../../model/dates'
import { personOn } from '../../../model/people/person'
import { weeklyMinutes, weekStartOf } from '../../../model/time/pattern-arithmetic'
import { patternSummary } from '../../../model/time/pattern-words'
import { ACTIVE_REVIEWS } from '../../../model/time/reviews'
import type { PersonDay, PersonDayLeave } from '../../../model/time/schedule'
import { isClosedWeekday } from '../../../model/time/work-week'
import type { ReadCall } from '../../kernel/call'
import { birthdayOf } from '../../people'
import { companyCalendar } from '../calendar'
import { approvedLeave, Leaves } from '../leave/leave-records'
import { leaveViews } from '../leave/leave-views'
import { Patterns } from '../patterns/pattern-records'
import { sourceText } from '../patterns/pattern-rules'
import { Reviews } from '../reviews/review-records'
import { reviewView } from '../reviews/review-views'
import { answersFor } from '../rights'
import { timeSettings } from '../settings'
import { attendanceFinder } from './attendance-cells'
import { markFinder, SharedBirthdays } from './marks'
import { planCell } from './plan-cell'
import { seenSpans } from './seen-spans'
import { plannedAsSeen, refuseSchedule, visibleStaff } from './visible-staff'

/** All about one person's one day. */
export function personDay(call: ReadCall, personId: string, day: string): PersonDay {
  // Visibility is asked for the day in question, not for today, and before anything else about the
  // person is read.
  const seen =
    visibleStaff(call, day).find(({ person }) => person.id === personId) ?? refuseSchedule(call, personId)
  const { isPeer } = seen
  const person = personOn(seen.person, day)
  const { weeklyOff } = timeSettings(call)
  const calendar = companyCalendar(call)
  // The plan is made from plannedAsSeen, not from the bare person: a plan that ends after
  // somebody's last day would tell a peer what the marks keep from them.
  const plan = calendar.plannedDay(plannedAsSeen(call, seen), day)
  const { k, w = '' } = planCell(plan, isClosedWeekday(calendar, day))
  const { pattern, patternId = '', rule, minutes } = plan
  const isSelf = personId === call.me.id
  const answers = answersFor(call, personId)

  // Details of the pattern need both a pattern and the rule that gave it. Breaks of the day itself
  // go before those of the pattern, and as ?? passes over only null and undefined, a day's own
  // break of 0 minutes stands. Minutes are expected only in the state 'work'. Leave can be asked
  // for by oneself alone, for today or later.
  return {
    person: { id: personId, name: person.name, title: person.jobTitle, team: person.team },
    day,
    scope: isPeer ? 'peer' : 'full',
    holiday: calendar.holidays.find(holiday => holiday.day === day)?.name ?? '',
    off: k === 'off',
    plan: {
      kind: k,
      window: w,
      ...(pattern &&
        rule &&
        !isPeer && {
          pattern: call.records(Patterns).get(patternId)?.name ?? '',
          arrangement: pattern.arrangement,
          source: sourceText(call, rule),
          expectedMin: plan.state === 'work' ? minutes : 0,
          breakMin: plan.day?.breakMin ?? pattern.breakMin,
          breakWindow: plan.day?.breakWindow ?? pattern.breakWindow ?? undefined,
          weekMin: weeklyMinutes(pattern),
          summary: patternSummary(pattern, weekStartOf(weeklyOff)),
        }),
    },
    actual: isPeer ? undefined : attendanceFinder(call, day, day).actualOf(person, day),
    review: isPeer ? undefined : reviewOn(call, personId, day),
    leave: isPeer ? [] : leaveOn(call, personId, day),
    away: isPeer ? seenSpans(call, [seen], { from: day, to: day }).spans.map(({ st, h }) => ({ st, h })) : [],
    marks: markFinder(call)(person, day, isPeer),
    ...(isSelf && {
      self: {
        bday: call.records(SharedBirthdays).get(personId)?.day ?? '',
        born: birthdayOf(call, personId),
      },
    }),
    canAsk: isSelf && day >= todayBd(call.now),
    canMonth: !isPeer && timeSettings(call).attendanceOn,
    canPattern: answers,
    canDeduct: answers && timeSettings(call).attendanceOn,
  }
}

/**
 * Of several reviews in an active status, the first by period is told; without one the answer is
 * undefined.
 */
function reviewOn(call: ReadCall, personId: string, day: string) {
  const review = call.seen(Reviews).first({ personId, day, status: { in: ACTIVE_REVIEWS } }, { by: 'period' })
  return review && { id: review.id, text: reviewView(call, review).reason, period: review.period }
}

/**
 * Approved leave stands before requests that still wait, and whatever isn't approved is told as
 * pending.
 */
function leaveOn(call: ReadCall, personId: string, day: string): PersonDayLeave[] {
  // Two conditions find an overlap: a leave from the 6th to the 8th counts for the 7th, because it
  // starts no later and ends no earlier.
  const asked = call
    .records(Leaves)
    .find({ personId, status: 'pending', start: { to: day }, end: { from: day } })
  return [...approvedLeave(call, day, day, personId), ...asked]
    .map(leaveViews(call))
    .map(({ id, rev, typeName, color, status, start, end, half, decidedBy, canDecide }) => ({
      id,
      rev,
      type: typeName,
      color,
      status: status === 'approved' ? 'approved' : 'pending',
      start,
      end,
      half,
      decidedBy,
      canDecide,
    }))
}
