import { z } from 'zod'
import { withoutLinks } from '../../model/words'
import { ReadCall } from '../kernel/call'
import type { Member } from '../kernel/caller'
import { askCells, cellQuestion } from '../kernel/cells'
import { companyDetails } from '../kernel/company-details'
import { isOnHold } from '../kernel/company-state'
import { isKnownCompany } from '../kernel/known-company'
import { refuseAway } from '../kernel/refusal'
import { withRole } from '../people'

/** A company that knows an address, as plain data: it may be in another cell. */
export interface Membership {
  number: number
  name: string
  member: Pick<Member, 'role' | 'signIn' | 'switchedOff' | 'joining'>
  /** nobody has signed in there with this address yet: somebody of the company wrote it down */
  isNew: boolean
  /** for whom, where it is new; nothing from a cell that is older */
  writtenFor?: string
  /** whoever runs VexoKX closed it: nobody signs in */
  isClosed: boolean
  /** it waits for approval, or is paused: whoever signs in there can only wait; nothing from a cell that is older */
  isPaused?: boolean
  /** nobody is left who could let anybody in */
  isOwnerless?: boolean
  /** when they were there last, on whatever device */
  lastUse: string
  /** where on the careers site somebody goes on who was hired and is still joining */
  hiredPage?: string | undefined
  /** the cell it is in, unless that is this one */
  cell?: string
}

type Asking = Pick<ReadCall, 'office' | 'now'>

/**
 * All companies that know the address, as only a company's own record counts. Of a cell that is away nobody knows, nor of a
 * company whose folder is missing: what isn't among these may be there.
 */
export async function membershipsOf(call: Asking, email: string) {
  const { answers, isAway } = await askCells(call, memberships, { email })
  const elsewhere: Membership[] = answers.flatMap(({ cell, answer }) => answer.map(one => ({ ...one, cell })))
  return {
    memberships: [...membershipsHere(call, email).map(told), ...elsewhere],
    isAway: isAway || isMissing(call, email),
  }
}

export const memberships = cellQuestion({
  name: 'memberships',
  takes: z.object({ email: z.string() }),
  answer(call, { email }) {
    const here = membershipsHere(call, email).map(told)
    return here.length || !isMissing(call, email) ? here : refuseAway()
  },
})

const isMissing = ({ office: { accounts, companies } }: Asking, email: string) =>
  accounts.companiesOf(email).some(number => companies.isMissing(number))

export const membershipsHere = (call: Asking, email: string) =>
  call.office.accounts.companiesOf(email).flatMap(number => membershipIn(call, email, number) ?? [])

export function membershipIn({ office, now }: Asking, email: string, number: number) {
  const company = office.companies.get(number)
  if (!company) return undefined
  const read = new ReadCall(company, office, now)
  const member = office.modules.members.byEmail(read, email)
  if (!member) return undefined
  const isClosed = company.state === 'closed'
  const open = isClosed ? { ...member, signIn: false, switchedOff: true as const } : member
  return {
    number,
    member: open,
    isNew: !hasProven(member, email),
    isClosed,
    isPaused: isOnHold(company),
    read,
  }
}

/** Whether they have signed in with it before. */
export const hasProven = (member: Member, email: string) => member.email === email && !member.isUnproven

type MembershipHere = NonNullable<ReturnType<typeof membershipIn>>

function told({ read, member, ...rest }: MembershipHere): Membership {
  const { id, role, signIn, switchedOff, joining } = member
  // whoever has the address reads no more of either than in the mail that went to it
  const asMailed = (text: string) => (rest.isNew && !isKnownCompany(read) ? withoutLinks(text) : text)
  const last = read.company.db.get<{ seen: string | null }>(
    'SELECT MAX(seen) AS seen FROM session WHERE person = ?',
    id,
  )
  return {
    ...rest,
    name: asMailed(nameOf({ read })),
    ...(rest.isNew && { writtenFor: asMailed(member.name) }),
    member: { role, signIn, switchedOff, joining },
    isOwnerless: !withRole(read, 'owner').length,
    lastUse: last?.seen ?? '',
    hiredPage: joining && read.modules.hire?.(read, id)?.page,
  }
}

export const canEnter = ({ member }: Pick<Membership, 'member'>) => member.signIn

/** Where somebody goes from one company to another. One that only named their address isn't among them. */
export const companiesOpenTo = (call: Asking, email: string) => membershipsHere(call, email).filter(isOpenTo)

export const isOpenTo = (membership: Pick<Membership, 'member' | 'isNew'>) =>
  canEnter(membership) && !membership.isNew

export const nameOf = ({ read }: Pick<MembershipHere, 'read'>) => companyDetails(read).name
