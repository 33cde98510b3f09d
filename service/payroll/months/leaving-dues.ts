import type { SheetLine } from '../../../model/payroll/salary-month'
import { daysText } from '../../../model/words'
import { gratuityDues } from '../../grades'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { unusedLeave } from '../../time'
import type { StoredProfile } from '../profiles/profile-records'

/** Whose last day is in a month, and what is due to them beside its pay: no profile has it, and it is paid only once. */
export function leavingDues(call: ReadCall, month: string) {
  const { byId } = everyone(call)
  return ({ person }: Pick<StoredProfile, 'person'>): SheetLine['leaver'] => {
    const day = byId.get(person)?.lastDay
    if (!day?.startsWith(month)) return undefined
    const days = unusedLeave(call, person, day)
    const dues = [...(days ? [`${daysText(days)} of unused leave`] : []), ...gratuityDues(call, person, day)]
    return dues.length ? { day, dues } : undefined
  }
}
