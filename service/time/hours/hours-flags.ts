import type { HoursFlag } from '../../../model/time/hours'
import type { TimePolicy } from '../../../model/time/policy'
import { brokenLimits, type Counts } from './broken-limits'

interface Person {
  id: string
  name: string
}

/** Where somebody went past the policy, as reports and records show it. */
export function hoursFlags(
  { id, name }: Person,
  { policy, meId, ...counts }: Counts & { policy: TimePolicy; meId: string },
): HoursFlag[] {
  return brokenLimits(counts, policy).map(({ check, at, days: _days, isSerious, ...flag }) => ({
    ...flag,
    key: `${id}:${check}:${at}`,
    personId: id,
    name,
    level: isSerious ? 'serious' : 'over',
    canWarn: id !== meId,
  }))
}
