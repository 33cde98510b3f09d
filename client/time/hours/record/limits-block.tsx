/*
 * Turns one person's counts into up to four tiles, each setting a figure from totals or yearAvg
 * beside the policy limit it is measured against. Every tile carries a check key, and policy.off
 * decides by those keys which tiles are dropped before the rest are drawn as a description list.
 */
import type { PersonRecord } from '../../../../model/time/hours'
import { isLabourAct } from '../../../../model/time/policy'
import { hoursText } from '../hours-words'

/** Hours worked against what the law or the company allows. */
export function LimitsBlock({ record: { totals, yearAvg, policy } }: { record: PersonRecord }) {
  // The check strings are compared as they stand with the entries of policy.off, so the two must
  // be spelled alike. A weekMin of null shows a dash, while 0 still goes through hoursText, which
  // keeps "no average" apart from "an average of nothing".
  const tiles = [
    {
      check: 'dayMaxH',
      label: `Days over ${policy.dayMaxH} h`,
      value: totals.longDays,
      sub: 'counted as overtime',
    },
    {
      check: 'weekNormalH',
      label: `Weeks over ${policy.weekNormalH} h`,
      value: totals.weeksOverNormal,
      sub: 'finished weeks',
    },
    {
      check: 'weekMaxH',
      label: `Weeks over ${policy.weekMaxH} h`,
      value: totals.weeksOverMax,
      sub: 'each opens a check-in review',
    },
    {
      check: 'yearAvgH',
      label: 'Average a week',
      value: yearAvg.weekMin === null ? '—' : hoursText(yearAvg.weekMin),
      sub: `${yearAvg.over ? 'over' : 'within'} the ${yearAvg.limitH} h yearly limit`,
    },
  ] as const
  // With only 'weekMaxH' in policy.off, three tiles remain; with all four keys in it, the heading
  // goes too.
  const shown = tiles.filter(({ check }) => !policy.off.includes(check))
  if (!shown.length) return null
  return (
    <section aria-label="Working-hours limits">
      <h3 className="mb-2 font-semibold text-sm">
        Working hours against the limits{isLabourAct(policy) && ' (Labour Act)'}
      </h3>
      <dl className="num grid grid-cols-2 gap-x-6 gap-y-3 rounded-lg border border-line p-4 text-sm lg:grid-cols-4">
        {shown.map(({ check, label, value, sub }) => (
          <div key={check}>
            <dt className="text-compact text-muted">{label}</dt>
            <dd className="font-semibold text-lg">{value}</dd>
            <dd className="text-muted text-xs">{sub}</dd>
          </div>
        ))}
      </dl>
    </section>
  )
}
