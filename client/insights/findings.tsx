/*
 * Turns the numbers of people insights into short sentences worth somebody's attention, and growth
 * into words. findingsOf tries its rules in a fixed order; a rule that isn't met gives false and
 * is dropped, and if none is left a single calm sentence stands in. growthOf, growthText and
 * changeText all measure from the first month with people, so they agree on the starting point.
 */
import {
  CalendarClock,
  CircleCheck,
  Clock,
  type LucideIcon,
  PiggyBank,
  TrendingDown,
  TrendingUp,
  Umbrella,
  UserX,
} from 'lucide-react'
import { Fragment, type ReactNode } from 'react'
import type { AttendanceInsights, PeopleInsights } from '../../model/insights/people-insights'
import { percentOf, sumOf } from '../../model/numbers'
import { pluralWord, upperFirst } from '../../model/words'
import type { Tone } from '../ui/tones'
import { endingIn } from './attendance-span'

interface Finding {
  tone: Tone
  icon: LucideIcon
  text: ReactNode
}

/**
 * There are seven rules, so when all are met the last one, probation, is left out.
 */
const MOST = 6

/** What the numbers say that somebody should know; the span is that for which people's attendance is counted. */
export function findingsOf(insights: PeopleInsights, span = ''): Finding[] {
  const { kpis, attendance, leave, coming, months, headcount } = insights
  // The order is that of showing, and decides what is cut. Both attendance rules are skipped where
  // the answer has no attendance.
  const findings: (Finding | false)[] = [
    attendance !== undefined && latenessFinding(attendance),
    attendance !== undefined && absenceFinding(attendance, span),
    leaveFinding(leave),
    owedFinding(kpis),
    kpis.attrition >= 15 && {
      tone: 'bad',
      icon: TrendingDown,
      text: (
        <>
          Attrition is <b>{kpis.attrition}%</b> over 12 months. Look at who left and when: exits often cluster
          after bonus months.
        </>
      ),
    },
    growthOf(headcount, kpis.headcount) > 0 && {
      tone: 'good',
      icon: TrendingUp,
      text: (
        <>
          The team grew <b>{growthText(headcount, kpis.headcount)}</b> in {months} months.
        </>
      ),
    },
    coming.probation.length > 0 && {
      tone: 'info',
      icon: CalendarClock,
      text: (
        <>
          <b>{coming.probation.length}</b>{' '}
          {pluralWord(coming.probation.length, 'probation ends', 'probations end')} in the next 30 days.
          Decide and send the confirmation letter from their profile.
        </>
      ),
    },
  ]
  const found = findings.filter(finding => finding !== false)
  // With one person or none, "steady" would say too much, so the fallback has a text of its own
  // for that.
  return found.length
    ? found.slice(0, MOST)
    : [
        {
          tone: 'good',
          icon: CircleCheck,
          text:
            kpis.headcount > 1
              ? 'Nothing unusual right now. Attendance, leave and headcount look steady.'
              : 'Nothing to tell yet. What stands out shows here once people have joined.',
        },
      ]
}

/** Whole per cent since the first month with anybody in it. */
export function growthOf(headcount: PeopleInsights['headcount'], now: number) {
  const first = firstCount(headcount)
  // From 10 to 15 people is 5 of 10, so 50. With no month that had people the base is 0, and the
  // growth comes out as 0.
  return percentOf(now - first, first)
}

/** "12%"; from a handful of founders to a company, per cent say nothing: "from 1 to 122 people" */
export function growthText(headcount: PeopleInsights['headcount'], now: number) {
  const growth = growthOf(headcount, now)
  // The limit itself still reads as per cent: from 1 to 4 people is "300%", from 1 to 5 is "from 1
  // to 5 people".
  return growth > MOST_PERCENT ? `from ${firstCount(headcount)} to ${now} people` : `${growth}%`
}

/** "+12%", "−5%" */
export function changeText(headcount: PeopleInsights['headcount'], now: number) {
  const growth = growthOf(headcount, now)
  // Comes before the sign is added, or the words would read "+from 10 to 1220 people".
  if (growth > MOST_PERCENT) return upperFirst(growthText(headcount, now))
  // The sign is written by hand to get a true minus, hence Math.abs: from 10 to 8 is "−20%". No
  // change reads "+0%".
  return `${growth < 0 ? '−' : '+'}${Math.abs(growth)}%`
}

const MOST_PERCENT = 300

/**
 * Skips empty months at the start, and counts on the months running from oldest to newest.
 */
const firstCount = (headcount: PeopleInsights['headcount']) =>
  headcount.find(month => month.headcount > 0)?.headcount ?? 0

function latenessFinding({ lateHeat: { rows, rates } }: AttendanceInsights): Finding | false {
  const averages = rates.map(row => {
    // Weeks with nobody in are left out, not counted as punctual: 0.2, null and 0.04 average 0.12,
    // not 0.08.
    const known = row.filter(rate => rate !== null)
    // Without the 0, a weekday with no known rate would give NaN, which Math.max passes on and the
    // limit below wouldn't stop.
    return known.length ? sumOf(known) / known.length : 0
  })
  // With no rows this is -Infinity, which is under the limit too. On a tie, indexOf names the
  // earlier weekday.
  const worst = Math.max(...averages)
  if (worst < 0.12) return false
  return {
    tone: 'warn',
    icon: Clock,
    text: (
      <>
        <b>{rows[averages.indexOf(worst)]}</b> is the worst day for lateness: {Math.round(worst * 100)}% of
        arrivals are late.
      </>
    ),
  }
}

function absenceFinding({ people }: AttendanceInsights, span: string): Finding | false {
  // Relies on people coming with the most absent first. With 2 and 1 days absent, just the first
  // is named.
  const most = people.slice(0, 2).filter(({ absent }) => absent >= 2)
  if (!most.length) return false
  return {
    tone: 'bad',
    icon: UserX,
    text: (
      <>
        {most.map(({ personId, name, absent }, place) => (
          <Fragment key={personId}>
            {place > 0 && ' and '}
            <b>{name}</b> ({absent} absent)
          </Fragment>
        ))}{' '}
        missed the most days{endingIn(span)}
      </>
    ),
  }
}

function leaveFinding({ byTeam }: PeopleInsights['leave']): Finding | false {
  const totals = byTeam.map(({ byType }) => sumOf(byType))
  const all = sumOf(totals)
  const [first] = byTeam
  // One team alone would have 100% of the leave, and under 5 in total a share says little. With
  // totals of 5 and 1, the first team takes 83%.
  if (!first || all < 5 || byTeam.length < 2) return false
  return {
    tone: 'info',
    icon: Umbrella,
    text: (
      <>
        <b>{first.team}</b> takes {percentOf(totals[0] ?? 0, all)}% of all leave this year.
      </>
    ),
  }
}

function owedFinding({ liability, headcount }: PeopleInsights['kpis']): Finding | false {
  // Nobody to divide by, or an unknown liability, counts as 0 and gives no finding.
  const each = liability !== null && headcount ? liability / headcount : 0
  // Compared before rounding: 7.5 days each stays silent, though it would have been shown as 8.
  if (each < 8) return false
  return {
    tone: 'warn',
    icon: PiggyBank,
    text: (
      <>
        People have <b>{Math.round(each)} days</b> of earned leave each still to take. That is money owed if
        they leave: plan time off, or budget for encashment.
      </>
    ),
  }
}
