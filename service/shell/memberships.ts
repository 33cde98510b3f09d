import { ReadCall } from '../kernel/call'
import type { Member } from '../kernel/caller'
import { companyDetails } from '../kernel/company-details'

/** A company that knows an address. */
export interface Membership {
  number: number
  member: Member
  /** nobody has signed in there with this address yet: somebody of the company wrote it down */
  isNew: boolean
  /** whoever runs VexoKX closed it: nobody signs in */
  isClosed: boolean
  read: ReadCall
}

type Asking = Pick<ReadCall, 'office' | 'now'>

/** Asks each company that knows the address, as only the company's own record counts. */
export const membershipsOf = (call: Asking, email: string) =>
  call.office.accounts.companiesOf(email).flatMap(number => membershipIn(call, email, number) ?? [])

export function membershipIn({ office, now }: Asking, email: string, number: number): Membership | undefined {
  const company = office.companies.get(number)
  if (!company) return undefined
  const read = new ReadCall(company, office, now)
  const member = office.modules.members.byEmail(read, email)
  if (!member) return undefined
  const isClosed = company.state === 'closed'
  const open = isClosed ? { ...member, signIn: false, switchedOff: true as const } : member
  return { number, member: open, isNew: member.email !== email, isClosed, read }
}

export const canEnter = ({ member }: Membership) => member.signIn

/** Where somebody goes from one company to another. One that only named their address isn't among them. */
export const companiesOpenTo = (call: Asking, email: string) => membershipsOf(call, email).filter(isOpenTo)

export const isOpenTo = (membership: Membership) => canEnter(membership) && !membership.isNew

export const nameOf = ({ read }: Membership) => companyDetails(read).name
