/*
 * Works out a grade change for one person and lays it out for display, without saving anything.
 * plannedChange checks who is asking, drops a gross they may not set and has changesFrom do the
 * reckoning; draftChange turns the result into what is shown. The edit right decides on both:
 * without it amounts are left out, the percentage stays, and the change is marked as needing
 * approval.
 */
import { shortDate, todayBd } from '../../../model/dates'
import type { ChangeAsked, GradeChangeDraft, GradePay } from '../../../model/grades/grade-change'
import { levelTitle } from '../../../model/grades/levels'
import { isLongServing, linkedPay } from '../../../model/grades/linked-pay'
import { MONTHS_PUT_RIGHT } from '../../../model/payroll/graded-pay'
import { isOnStaff } from '../../../model/people/person'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { checkIsNotOneself, People } from '../../people'
import { needCurrentFramework, type Standing } from '../frameworks/frameworks'
import { bandOf, NO_BAND, type Pay, payChecks } from '../history/pay'
import { needGradeRights } from '../rights'
import { changeLetter } from './change-letters'
import { percentUp } from './raised-pay'
import { changesFrom, type WorkedOut } from './work-out'

/** A change as it would be; whoever proposes one for approval sees no amounts. */
export function draftChange(call: ReadCall, personId: string, asked: ChangeAsked): GradeChangeDraft {
  // Comes first, as it refuses changes to oneself and people without a grade before anything is
  // laid out.
  const change = plannedChange(call, personId, asked)
  const { before, to, why } = change
  const { from, pay, state } = before
  const { edit } = needGradeRights(call, personId, 'promote')
  // A change that takes effect today is neither later nor earlier, and gets neither of the two
  // texts.
  const isLater = asked.effective > todayBd(call.now)
  const isEarlier = asked.effective < todayBd(call.now)
  // A null gross or basic can mean two things: no pay is known, or the caller may not see it. For
  // the band, NO_BAND is spread last so that it covers the real figures.
  return {
    from: {
      level: from.level.code,
      title: before.jobTitle,
      track: from.track.name,
      since: state.effective,
      gross: edit ? (pay?.gross ?? null) : null,
      basic: edit ? (pay?.basic ?? null) : null,
    },
    to: to
      ? {
          level: to.level.code,
          levelTitle: levelTitle(to.level),
          track: to.track.name,
          rank: to.rank,
          of: to.of,
          band: { ...bandOf(to.level), ...(!edit && NO_BAND) },
        }
      : null,
    levels: needCurrentFramework(call).data.tracks.map(({ name, levels }) => ({
      track: name,
      levels: levels.map(level => ({
        code: level.code,
        title: levelTitle(level),
        current: level.code === from.level.code,
      })),
    })),
    title: change.title,
    seen: before.entry,
    needsApproval: !edit,
    pay: shownPay(change, asked.effective, edit),
    scheduled: isLater ? `Takes effect on ${shortDate(asked.effective)}, at midnight.` : '',
    backdated: isEarlier
      ? `Counts from ${shortDate(asked.effective)}. The next salary sheet adds what they are owed for the time since, for ${MONTHS_PUT_RIGHT} months at most.`
      : '',
    why: why && `${why}.`,
    letter: changeLetter(call, asked.kind),
  }
}

/** The change as the caller may make or propose it. */
export function plannedChange(call: ReadCall, personId: string, { gross, effective, ...asked }: ChangeAsked) {
  // Stands before the rights, so that having them over others doesn't help with one's own grade.
  checkIsNotOneself(call, personId)
  const { edit } = needGradeRights(call, personId, 'promote')
  // who sees no pay sets none either
  const typed = edit ? gross : null
  // gross was taken out of asked above, so what goes in is the filtered one: a caller without the
  // edit right who sends 60,000 is treated as having sent null.
  const change = changesFrom(call, effective, { only: personId })(personId, { ...asked, gross: typed })
  // Without a result there is nothing to change, and the refusal tells apart those who have no
  // grade from those who have left.
  if (change) return change
  return refuse(
    isOnStaff(call.records(People).need(personId))
      ? 'They have no grade yet. Set one on their profile first.'
      : "They don't work here any more.",
  )
}

/**
 * The percentage comes from the amounts for those who see them, and from the rate for the others,
 * 0 if there is none. Long service is judged on the day of the change, not today.
 */
function shownPay(
  { before, to, pay, rule, rate = 0, inBand }: WorkedOut,
  day: string,
  seesAmounts: boolean,
): GradePay | null {
  // No new level or no new pay: there is nothing to show, not even empty fields.
  if (!to || !pay) return null
  // What remains for callers who see no amounts. The amounts are spread over it, and spreading
  // false adds nothing.
  const none = { gross: null, basic: null, delta: null, split: [], linked: null, checks: [] }
  return {
    ...none,
    ...(seesAmounts && amountsOf(to, pay, before.pay, isLongServing(before.person.startDate, day))),
    pctUp: seesAmounts ? percentUp(before.pay, pay) : rate,
    inBand,
    rule,
  }
}

/**
 * delta is the rise in gross: from 50,000 to 55,000 it is 5,000. Without earlier pay it is null
 * rather than the whole new gross. Linked pay and checks go by the new level, not the present one.
 */
function amountsOf(to: Standing, pay: Pay, before: Pay | null, servedLong: boolean) {
  const { gross, basic, lines } = pay
  return {
    gross,
    basic,
    delta: before && gross - before.gross,
    split: lines,
    linked: linkedPay(basic, to.level.benefits, servedLong),
    checks: payChecks(to, pay),
  }
}
