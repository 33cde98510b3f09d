import type { HiringInsights } from '../../model/insights/people-insights'
import { hiringInNumbers, hiringOpenTo } from '../hiring'
import type { ReadCall } from '../kernel/call'

/** How hiring stands, as far as the caller takes part in it. */
export function hiringInsights(call: ReadCall): HiringInsights | undefined {
  if (!hiringOpenTo(call).hiring?.canManage) return undefined
  const { kpis, funnel } = hiringInNumbers(call, 30)
  return {
    open: kpis.openJobs,
    applied30: kpis.applicants,
    funnel: funnel.map(({ key, label, n }) => ({ key, label, value: n })),
  }
}
