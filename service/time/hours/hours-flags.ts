import type { HoursFlag } from '../../../model/time/hours'
import type { TimePolicy } from '../../../model/time/policy'
import type { ReadCall } from '../../kernel/call'
import { brokenLimits, type Counts } from './broken-limits'

/** The same for all who ask. */
export type KeptFlag = Omit<HoursFlag, 'name' | 'canWarn'>

/** Where somebody went past the policy. */
export const hoursFlags = (personId: string, counts: Counts, policy: TimePolicy): KeptFlag[] =>
  brokenLimits(counts, policy).map(({ check, at, days: _days, isSerious, ...flag }) => ({
    ...flag,
    key: `${personId}:${check}:${at}`,
    personId,
    level: isSerious ? 'serious' : 'over',
  }))

/** As reports and records show them. */
export const seenFlags = (
  call: ReadCall,
  { id, name }: { id: string; name: string },
  flags: KeptFlag[],
): HoursFlag[] => flags.map(flag => ({ ...flag, name, canWarn: id !== call.me.id }))
