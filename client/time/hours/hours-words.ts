/*
 * Turns minutes, rates and totals into the short texts and shade steps that the hours views show.
 * The functions keep no state: measureLines puts its sentences together from hoursText,
 * percentText and peopleMixText, while shareBand gives a number that callers use to pick a colour.
 * Durations come in as minutes and dates as year-month-day strings, which weekSpanText cuts by
 * position.
 */
import { shortDay } from '../../../model/dates'
import type { HoursTotals } from '../../../model/time/hours'
import { plural } from '../../../model/words'

/** "45m", "2h 5m"; from 100 hours on whole hours, "1,234h" */
export function hoursText(minutes: number) {
  // Rounding comes before the split, so the minutes can't come out as 60: 119.6 becomes 120, which
  // gives 2 and 0.
  const whole = Math.round(minutes)
  const [hours, rest] = [Math.floor(whole / 60), whole % 60]
  // Divides the unrounded minutes, so the value is rounded once: 6030 / 60 is 100.5 and gives
  // "101h".
  if (hours >= 100) return `${Math.round(minutes / 60).toLocaleString('en-GB')}h`
  if (!hours) return `${rest}m`
  return rest ? `${hours}h ${rest}m` : `${hours}h`
}

/** Only the whole reads as 100%. */
export function percentText(percent: number | null) {
  // A null rate reads as a dash, to keep it apart from a real 0%.
  if (percent === null) return '—'
  // 99.7 would round to 100, so anything below 100 is capped at 99. Above it plain rounding
  // applies: 104.6 reads "105%".
  return `${percent < 100 ? Math.min(99, Math.round(percent)) : Math.round(percent)}%`
}

/** So seldom on time that it is worth a warning. */
export const isOftenLate = (onTimePercent: number | null | undefined) => (onTimePercent ?? 100) < 80

/** How the two rates are worked out, for who wonders. */
export const HOW_COUNTED = {
  onTime:
    'Days they came in on time ÷ days they came in. Only for hours with a set start time; late means in at or after the grace minutes. A check-in too short to count as a day, and days on weekly or flexible hours, are left out.',
  attendance:
    'Days present ÷ working days so far (a half day counts half). Leave, holidays, days off, days still to come and weekly-hours days are left out.',
}

/** The lines that explain the three measures. */
export function measureLines(totals: HoursTotals, withOvertime = false) {
  const {
    people,
    weeklyPeople,
    weeklyIn,
    expectedMin,
    hoursPct,
    overtimeMin,
    sched,
    attended,
    came,
    onTime,
  } = totals
  const isSeveral = people > 1
  // This is 0 when nobody is on weekly hours, and the filters below drop it like any other falsy
  // part.
  const weekly =
    weeklyPeople &&
    (isSeveral
      ? `${weeklyPeople} on weekly hours ${weeklyPeople === 1 ? 'is' : 'are'} judged on hours`
      : 'on weekly hours, judged on hours')
  // A zero in expectedMin, sched or came picks a sentence in place of a figure "of 0".
  return {
    hours: [
      expectedMin
        ? `${percentText(hoursPct)} of ${hoursText(expectedMin)} expected so far`
        : 'Nothing expected yet',
      isSeveral && peopleMixText(totals),
      withOvertime && overtimeMin > 0 && `${hoursText(overtimeMin)} overtime`,
    ]
      .filter(Boolean)
      .join(' · '),
    attendance: sched
      ? [`${attended} of ${sched} working days present`, weekly].filter(Boolean).join(' · ')
      : weekly
        ? `No set working days: ${weekly}${isSeveral ? `, ${weeklyIn} of ${weeklyPeople} checked in` : ''}`
        : 'No set working days yet',
    onTime: came
      ? [
          `${onTime} of ${came} days in on time`,
          weeklyPeople && `${weeklyPeople} on weekly hours have no start time`,
        ]
          .filter(Boolean)
          .join(' · ')
      : weeklyPeople
        ? `No set start times: ${weeklyPeople} on weekly hours`
        : 'Nobody on a set start time came in yet',
  }
}

/**
 * Groups of zero are left out: 3 people with 2 on set hours and 1 on weekly hours name just those
 * two groups.
 */
function peopleMixText({ people, setPeople, weeklyPeople, untimedPeople }: HoursTotals) {
  const parts = [
    setPeople && `${setPeople} on set hours`,
    weeklyPeople && `${weeklyPeople} on weekly hours`,
    untimedPeople && `${untimedPeople} not timed`,
  ].filter(Boolean)
  const count = plural(people, 'person', 'people')
  return parts.length ? `${count}: ${parts.join(', ')}` : count
}

/** The step of the scale for what was worked of what was expected. */
export function shareBand(worked: number, expected: number) {
  // Nothing expected means no share to divide by, so any work at all counts as more than expected.
  if (!expected) return worked ? 6 : 0
  const share = worked / expected
  if (share > 1.05) return 6
  // Rounds up to fifths: half of the expected hours is 2.5 and gets 3. A share of 1.04 would give
  // 6, which the cap holds at 5.
  return share <= 0 ? 0 : Math.min(5, Math.max(1, Math.ceil(share * 5)))
}

/** "5 to 11 Dec", "28 Nov to 4 Dec" */
export function weekSpanText(from: string, to: string) {
  // Compares year and month together, so the same month of two different years still names both
  // dates in full.
  if (from.slice(0, 7) !== to.slice(0, 7)) return `${shortDay(from)} to ${shortDay(to)}`
  // Number drops the leading zero: "05" becomes 5.
  return `${Number(from.slice(8))} to ${shortDay(to)}`
}

export const flagsText = (flags: number) => (flags ? plural(flags, 'flag') : 'No flags')
