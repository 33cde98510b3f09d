import { sumOf } from '../../../model/numbers'
import type { PayParts } from '../../../model/payroll/pay-parts'
import type { ReadCall } from '../../kernel/call'
import { Profiles } from './profile-records'
import { usualPay } from './usual-pay'

/** What somebody is paid in a usual month from a day on, for papers that say it; nothing where no pay is known. */
export function usualPayParts(call: ReadCall) {
  const pay = usualPay(call)
  return (person: string, day: string): PayParts | undefined => {
    const profile = call.records(Profiles).first({ person })
    if (!profile) return undefined
    const { basic, hra, med, conv, oth } = pay.on(profile, day)
    const gross = sumOf([basic, hra, med, conv, oth], amount => amount)
    if (!gross) return undefined
    return { gross, basic, houseRent: hra, medical: med, conveyance: conv, other: oth }
  }
}
