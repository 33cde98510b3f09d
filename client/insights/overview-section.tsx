/*
 * Puts the main figures of the insights into four tiles and lists the findings below them. The
 * tiles read kpis, the monthly headcount and the attendance rates, while the sentences come ready
 * from findingsOf with their tone and icon. What the viewer may see or open changes the tiles: the
 * fourth depends on whether pay figures came along, and the attendance tile opens its page only if
 * that is allowed.
 */
import type { PeopleInsights } from '../../model/insights/people-insights'
import { shortTaka } from '../../model/money-text'
import { useApp } from '../core/app-context'
import { deltaOf } from '../ui/charts/delta'
import { StatTiles } from '../ui/charts/stat-tiles'
import { Card } from '../ui/layout'
import { mergeClasses } from '../ui/merge-classes'
import { TONES } from '../ui/tones'
import type { AttendanceSpans } from './attendance-span'
import { findingsOf } from './findings'

/**
 * In percent. A rate below it gets the warning tone, so 89 warns and 90 does not; an unknown rate
 * has no tone.
 */
const LEAST_ATTENDANCE = 90

interface OverviewSectionProps {
  insights: PeopleInsights
  /**
   * Supplies the wording of the attendance period. Without it the tile says "last 30 days", and
   * findingsOf gets undefined as its second argument.
   */
  spans?: AttendanceSpans | undefined
}

/** The numbers that matter, and what they say. */
export function OverviewSection({ insights, spans }: OverviewSectionProps) {
  // Without access to time.attendance the rate is still shown, but its tile gets no click handler.
  const { go, allows } = useApp()
  // Attrition is tested from the top down: 20 is bad, 19 and 10 are warnings, 9 has no tone.
  // Testing for 10 first would turn 20 into a mere warning.
  const { kpis, headcount, attendance } = insights
  // Missing attendance or missing rates both end as null here, which the tile shows as a dash. The
  // checks further down compare with null rather than test for truth, so that a real 0 still reads
  // "0%".
  const { attendance: rate = null, onTime = null } = attendance?.rates ?? {}
  return (
    <div id="i-overview" data-tour="in-kpis" className="grid gap-5">
      <StatTiles
        items={[
          {
            label: 'People',
            value: kpis.headcount,
            info: 'Everybody who works here today. Guests and people who are still joining are not counted.',
            delta: deltaOf(kpis.headcount, kpis.headcountPrev, { vs: 'last month' }),
            spark: headcount.map(month => month.headcount),
            sub: `${kpis.joinedThisMonth} joined, ${kpis.leftThisMonth} left this month`,
            onClick: () => go('people.directory'),
          },
          {
            label: 'Attendance',
            value: rate === null ? '–' : `${rate}%`,
            info: `Working days people came in, ${spans?.days ?? 'last 30 days'}. Half days count as half. On time: inside the grace minutes.`,
            tone: rate !== null && rate < LEAST_ATTENDANCE ? 'warn' : undefined,
            sub: onTime !== null && `${onTime}% on time`,
            onClick: allows('time.attendance') ? () => go('time.attendance') : undefined,
          },
          {
            label: 'Attrition',
            value: `${kpis.attrition}%`,
            info: 'People who left in the last 12 months, over the average headcount.',
            tone: kpis.attrition >= 20 ? 'bad' : kpis.attrition >= 10 ? 'warn' : undefined,
            sub: `average tenure ${kpis.avgTenure} yrs`,
          },
          kpis.payLatest === null
            ? {
                label: 'Leave waiting',
                value: kpis.pendingLeave,
                tone: kpis.pendingLeave ? 'warn' : undefined,
                // Stands in for payroll when payLatest is null, so the row has four tiles either
                // way.
                onClick: () => go('time.leave', { status: 'pending' }),
              }
            : {
                label: 'Payroll, last month',
                value: shortTaka(kpis.payLatest),
                delta: kpis.payPrev
                  ? deltaOf(kpis.payLatest, kpis.payPrev, { vs: 'the month before', lowerIsBetter: true })
                  : undefined,
                // A payPrev of null or 0 leaves the comparison out. Where there is one,
                // lowerIsBetter tells deltaOf that a falling payroll is the good direction.
                onClick: () => go('compliance.salary'),
              },
        ]}
      />
      <Card className="p-5">
        <h2 className="mb-4 font-semibold text-base">What stands out</h2>
        <ul className="grid gap-x-8 gap-y-4 lg:grid-cols-2">
          {findingsOf(insights, spans?.people).map(({ tone, icon: Icon, text }, place) => (
            <li key={place} className="flex items-start gap-3 text-sm">
              <span
                className={mergeClasses('grid size-8 shrink-0 place-items-center rounded-md', TONES[tone])}
              >
                <Icon className="size-4" aria-hidden="true" />
              </span>
              <span className="pt-1.5">{text}</span>
            </li>
          ))}
        </ul>
      </Card>
    </div>
  )
}
