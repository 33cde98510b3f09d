import { sumOf } from '../../../model/numbers'
import type { PayParts } from '../../../model/payroll/pay-parts'
import { ChangeCall, type ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { allProfiles } from './all-profiles'
import { Profiles } from './profile-records'
import { usualPay } from './usual-pay'

/** What somebody is paid in a usual month from a day on, for papers that say it; nothing where no pay is known. */
export function usualPayParts(call: ReadCall) {
  const pay = usualPay(call)
  const profileOf = profileFinder(call)
  return (person: string, day: string): PayParts | undefined => {
    const profile = profileOf(person)
    if (!profile) return undefined
    const { basic, hra, med, conv, oth } = pay.on(profile, day)
    const gross = sumOf([basic, hra, med, conv, oth], amount => amount)
    if (!gross) return undefined
    return { gross, basic, houseRent: hra, medical: med, conveyance: conv, other: oth }
  }
}

/** Papers for one person are asked for as often as a plan for everybody; whoever saves reads of those whom it concerns. */
function profileFinder(call: ReadCall) {
  if (call instanceof ChangeCall) return (person: string) => call.records(Profiles).first({ person })
  const profiles = profilesByPerson(call)
  return (person: string) => profiles.get(person)
}

const profilesByPerson = keptWhile(
  [Profiles],
  call => new Map([...allProfiles(call).values()].map(profile => [profile.person, profile])),
)
