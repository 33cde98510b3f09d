/*
 * Founds a company in one go: its details are written first, then the founder is added as owner,
 * and `then` runs last, with both in place and the founder's id in hand.
 */
import { COMPANY_MODULES, type CompanyDetails } from '../../model/company/details'
import { todayBd } from '../../model/dates'
import type { ChangeCall } from '../kernel/call'
import { DETAILS_ID, Details } from '../kernel/company-details'
import type { OuterCall } from '../kernel/outer-call'
import { addPerson, type NewPerson } from '../people'

interface Founding {
  company: Pick<CompanyDetails, 'name'> & Partial<CompanyDetails>
  /**
   * The role can't be handed in, as a founder is made owner below.
   */
  founder: Omit<NewPerson, 'role'>
}

/** Opens a new company with its founder as the first owner, and does `then` in the same transaction. */
export function foundCompany<T>(
  call: OuterCall,
  { company, founder }: Founding,
  then: (call: ChangeCall, owner: string) => T,
) {
  return call.createCompany(inside => {
    // `...company` stands last, so whatever the caller gives wins over these defaults; only the
    // name has none.
    inside.records(Details).add({
      id: DETAILS_ID,
      size: '',
      heard: '',
      tz: 'Asia/Dhaka',
      focus: '',
      modules: [...COMPANY_MODULES],
      state: 'active',
      since: todayBd(inside.now),
      foundedAt: inside.now.toISOString(),
      ...company,
    })
    return then(inside, addPerson(inside, { ...founder, role: 'owner', founder: true }).id)
  })
}
