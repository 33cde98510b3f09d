import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import { allProfiles } from './all-profiles'
import { usualPay } from './usual-pay'

/** Whether a month's sheet would have anybody on it: somebody worked then, and what they are paid is known. */
export function paysAnybody(call: ReadCall, month: string) {
  const { inMonth } = usualPay(call)
  return [...allProfiles(call).values()].some(
    profile => profile.status === 'Active' && sumOf(Object.values(inMonth(profile, month).amounts)) > 0,
  )
}
