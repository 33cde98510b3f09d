/*
 * Holds one counted week against the company's time policy and gives back a finding for each limit
 * that it went past. Sums over the days are made first, then five checks run side by side, each
 * yielding a finding or false. The week's minutes are compared unrounded, and rounding touches
 * only the words shown.
 */
import { shortDay } from '../../../model/dates'
import { sumOf, toTenth } from '../../../model/numbers'
import type { TimePolicy } from '../../../model/time/policy'
import { plural } from '../../../model/words'
import type { BrokenLimit } from './broken-limit'
import type { CountedWeek } from './counted-days'

/** Where a week went past the policy; `period` names it. */
export function weekLimits(
  { days, worked, expected }: CountedWeek,
  policy: TimePolicy,
  period: string,
): BrokenLimit[] {
  const hours = (minutes: number) => `${toTenth(minutes / 60)} h`
  // Overtime is added up day by day, so a week can be over this limit while its total stays under
  // the hours expected.
  const overtime = sumOf(days, day => day.overtimeMin)
  const fromHome = days.filter(({ attendance }) => attendance?.in.where?.at === 'home').length
  const breaks = days.filter(({ attendance }) => (attendance?.breaks.length ?? 0) > policy.breaksDay)
  // `times` tells how far past the limit a week is: with 2400 minutes expected, 80% at least and
  // 960 worked, it is 1920 / 960 = 2. `Math.max(1, …)` keeps a week without work, or a limit of
  // zero, from dividing by zero. Too many breaks count as 1, however many there were.
  const found: (BrokenLimit | false)[] = [
    expected > 0 &&
      worked < (expected * policy.minWeekPct) / 100 && {
        check: 'minWeekPct',
        reason: 'Working fewer hours than agreed',
        text: `${hours(worked)} of ${hours(expected)} worked in ${period} (${policy.minWeekPct}% at least)`,
        facts: [`${hours(worked)} worked, ${hours(expected)} expected`],
        times: (expected * policy.minWeekPct) / 100 / Math.max(1, worked),
      },
    overtime > policy.overtimeWeekH * 60 && {
      check: 'overtimeWeekH',
      reason: 'More overtime than allowed',
      text: `${hours(overtime)} overtime in ${period} (${policy.overtimeWeekH} h at most)`,
      facts: [`${hours(overtime)} overtime`],
      times: overtime / 60 / Math.max(1, policy.overtimeWeekH),
    },
    worked > policy.weekMaxH * 60 && {
      check: 'weekMaxH',
      reason: 'More hours a week than allowed',
      text: `${hours(worked)} worked in ${period} (${policy.weekMaxH} h at most)`,
      facts: [`${hours(worked)} worked`],
      times: worked / 60 / policy.weekMaxH,
    },
    breaks.length > 0 && {
      check: 'breaksDay',
      reason: 'More breaks than allowed',
      text: `More than ${plural(policy.breaksDay, 'break')} on ${plural(breaks.length, 'day')} in ${period}`,
      facts: breaks.map(
        ({ day, attendance }) => `${shortDay(day, true)}: ${plural(attendance?.breaks.length ?? 0, 'break')}`,
      ),
      times: 1,
    },
    fromHome > policy.homeWeek && {
      check: 'homeWeek',
      reason: 'Working from home more than agreed',
      text: `${plural(fromHome, 'day')} from home in ${period} (${policy.homeWeek} allowed)`,
      facts: [`${plural(fromHome, 'day')} from home`],
      times: fromHome / Math.max(1, policy.homeWeek),
    },
  ]
  return found.filter(flag => flag !== false)
}
