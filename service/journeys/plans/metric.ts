import { daysBetween, shortDay } from '../../../model/dates'
import type { RampPoint } from '../../../model/journeys/journey'
import type { PlanMetric } from '../../../model/journeys/plan'
import { beginOf } from './advance'
import type { StoredPlan, StoredPlanStep } from './plans'

/** What somebody is to reach a day: it grows by whole weeks from the day on which they work on their own. */
export function metricOf(
  { role, signed, hold, ...plan }: Pick<StoredPlan, 'role' | 'signed' | 'startDate' | 'approvedOn' | 'hold'>,
  steps: Pick<StoredPlanStep, 'step'>[],
  today: string,
): PlanMetric | undefined {
  const target = role?.metric
  // the number of calls comes from the settings of Leads
  if (!target || target.source === 'leads') return undefined
  const { name, unit, base, ramp } = target
  const gate = steps.find(({ step }) => step.gate === 'L')?.step
  const begin = beginOf(plan)
  const since = gate ? signed.L : begin
  const started = since !== undefined && since <= today
  const liveWeek = started ? Math.floor(daysBetween(since, today) / 7) : 0
  const pct = started ? (hold?.pct ?? shareOf(ramp, liveWeek)) : 0
  return {
    ...{ name, unit, base, ramp, started, liveWeek, pct, held: started && hold !== undefined },
    target: Math.round(base * pct),
    note: started
      ? (hold?.reason ?? '')
      : gate
        ? `Starts once “${gate.t || 'Live leads'}” is signed.`
        : `Starts on ${shortDay(begin)}.`,
  }
}

/** The last share holds from its week on. */
const shareOf = (ramp: RampPoint[], week: number) =>
  [...ramp].sort((one, other) => one.week - other.week).findLast(point => point.week <= week)?.pct ??
  (ramp.length ? 0 : 1)
