import { z } from 'zod'
import type { Founding, Proven } from '../../model/shell/methods'
import { askCell, cellQuestion } from '../kernel/cells'
import { checkCode } from '../kernel/codes'
import { refuseClosed } from '../kernel/company-state'
import { hashOf, randomText } from '../kernel/ids'
import type { OuterCall } from '../kernel/outer-call'
import type { PrivateKey } from '../kernel/private-keys'
import { refuse, refuseAway, refuseFormer } from '../kernel/refusal'
import { openSession } from '../kernel/sessions'
import { supportContact } from '../kernel/support-contact'
import { proveAddress } from '../people'
import { callerOf } from './caller-of'
import { foundCompany } from './found-company'
import { limitSender } from './limit-sender'
import { canEnter, hasProven, isOpenTo, type Membership, membershipIn, membershipsOf } from './memberships'
import { checkSignUp, signUpMode } from './sign-up-mode'

/** Signs in with a mailed code: to the company used last on this device, else to the one used last at all, if it is open. */
export async function signInWithCode(
  call: OuterCall,
  email: string,
  code: string,
  lastCompany: string,
  ticket?: string,
): Promise<Proven> {
  const memberships = await knownMemberships(call, email)
  checkCode(call, { purpose: 'sign-in', email, code, ticket })
  const token = await enterUsual(call, email, memberships, lastCompany)
  if (token) return { token }
  const written = writtenDown(memberships)
  return written.length ? { ticket: makeTicket(call, email), written } : refuseOutside(call, memberships)
}

/** Where an address was only written down for somebody. It may be anybody's, so whoever has it says whether that is them. */
const writtenDown = (memberships: Membership[]) =>
  memberships
    .filter(one => canEnter(one) && one.isNew)
    .map(({ number, name, writtenFor = 'somebody' }) => ({ id: String(number), company: name, writtenFor }))

function refuseOutside({ office }: OuterCall, memberships: Membership[]) {
  if (memberships.some(({ isClosed }) => isClosed)) refuseClosed(office)
  const isAlone = memberships.length > 0 && memberships.every(({ isOwnerless }) => isOwnerless)
  return refuseFormer(isAlone ? supportContact(office.settings) : undefined)
}

/** Before a code is used up: whoever may belong to a company that doesn't answer is no stranger, and tries it again. */
export async function knownMemberships(call: OuterCall, email: string) {
  const { memberships, isAway } = await membershipsOf(call, email)
  return isAway && !memberships.some(isOpenTo) ? refuseAway() : memberships
}

/** A proven address without a team gets a ticket, with which it can found a company. */
export async function proveNewAddress(
  call: OuterCall,
  email: string,
  code: string,
  asked?: string,
): Promise<Proven> {
  const memberships = await knownMemberships(call, email)
  checkCode(call, { purpose: 'sign-in', email, code, ticket: asked })
  const token = await enterUsual(call, email, memberships, '')
  return token ? { token } : { ticket: makeTicket(call, email), written: writtenDown(memberships) }
}

/** Says for an hour that an address was proven. */
function makeTicket(call: OuterCall, email: string) {
  const ticket = randomText(32)
  const { db } = call.office.accounts
  db.run('DELETE FROM ticket WHERE expires <= ?', call.now.toISOString())
  db.run(
    'INSERT INTO ticket (hash, email, expires) VALUES (?, ?, ?)',
    hashOf(ticket),
    email,
    new Date(call.now.getTime() + 3_600_000).toISOString(),
  )
  return ticket
}

const findTicket = ({ office, now }: OuterCall, ticket: string) =>
  office.accounts.db.get<{ email: string; company: number | null }>(
    'SELECT email, company FROM ticket WHERE hash = ? AND expires > ?',
    hashOf(ticket),
    now.toISOString(),
  ) ?? refuse('That took too long. Enter your email again to get a new code.', 'expired')

/** Somebody says that they are whom a company wrote their address down for. */
export async function enterWhereWritten(call: OuterCall, ticket: string, company: string) {
  const { email } = findTicket(call, ticket)
  const { memberships, isAway } = await membershipsOf(call, email)
  const there = memberships.find(one => canEnter(one) && String(one.number) === company)
  if (there) return { token: await enterAnywhere(call, there, { email, proved: email }) }
  return isAway ? refuseAway() : refuse(CLOSED, 'forbidden')
}

/** Founds the company; a ticket sent again, as its answer was lost, leads to the same one. */
export async function finishSignUp(
  call: OuterCall,
  ticket: string,
  { name, title, company, size, heard }: Founding,
) {
  const { accounts } = call.office
  const row = findTicket(call, ticket)
  // It is noted just before its company is saved: a service that ended in between left one without a founder. While it is
  // away nobody knows, and `find` refuses: else they would found a second one.
  const isFounded =
    row.company && call.office.companies.find(row.company) && membershipIn(call, row.email, row.company)
  if (row.company && isFounded)
    return { token: enter(call, row.company, { email: row.email, proved: row.email }) }

  await checkSignUp(call, row.email)
  // phone companies put thousands of people behind one address
  limitSender(call, 'companies founded', { most: 20, minutes: 1440 })
  // Of two at once only one founds a company. A try that broke off is in nobody's way for long.
  if (!accounts.allows(`founding ${hashOf(ticket)}`, 1, { minutes: 1 }, call.now))
    refuse('Still creating your company. Give it a moment.', 'conflict')
  const isHeld = signUpMode(call.office) === 'approval' && !call.office.settings.operators.includes(row.email)
  const state = isHeld ? 'pending' : 'active'
  return foundCompany(
    call,
    { company: { name: company, size, heard, state }, founder: { name, jobTitle: title, email: row.email } },
    (inside, owner) => {
      accounts.db.run('UPDATE ticket SET company = ? WHERE hash = ?', inside.company.number, hashOf(ticket))
      return { token: openSession(inside, owner, call.sender.device, row.email) }
    },
  )
}

export function signInWithKey(call: OuterCall, key: string) {
  const company = call.office.companies.ofToken(key) ?? refuse(KEY_ENDED, 'expired')
  if (company.state === 'closed') refuseClosed(call.office)
  const signIn = { purpose: 'sign-in', key, ended: KEY_ENDED }
  return call.enterWith(company.number, signIn, (inside, found: PrivateKey<string | null>) => {
    const { subject, data: newAddress } = found
    const member = inside.member(subject)
    if (member?.joining) refuse('You can sign in as soon as your details are approved.', 'expired')
    if (!member?.signIn) refuseFormer()
    if (newAddress) proveAddress(inside, subject)
    return { token: openSession(inside, subject, call.sender.device, newAddress ?? undefined) }
  })
}

export async function switchCompany(call: OuterCall, company: string) {
  const { person, proved, company: current } = callerOf(call)
  const { email } = person
  const here = membershipIn(call, email, Number(company))
  if (here && isOpenTo(here))
    return here.number === current ? call.token : moveTo(call, here, { email, proved })
  const { memberships, isAway } = await membershipsOf(call, email)
  const there = memberships.find(one => one.cell && isOpenTo(one) && String(one.number) === company)
  if (there) return moveTo(call, there, { email, proved })
  return isAway ? refuseAway() : refuse(CLOSED, 'forbidden')
}

/** From one of somebody's companies to another; each time opens a session. */
export function moveTo(call: OuterCall, there: Place, address: Address) {
  limitSender(call, 'switches', { most: 60, from: address.email })
  return enterAnywhere(call, there, address)
}

type Place = Pick<Membership, 'number' | 'cell'>

/** Whose it is; `proved` is the address that they have shown to be theirs just now, if any. */
interface Address {
  email: string
  proved: string
}

function enter(call: OuterCall, number: number, { email, proved }: Address, device = call.sender.device) {
  return call.enter(number, inside => {
    const member = inside.modules.members.byEmail(inside, email)
    if (!member?.signIn) return refuse(CLOSED, 'forbidden')
    if (!hasProven(member, email)) {
      if (proved !== email) refuse(CLOSED, 'forbidden')
      proveAddress(inside, member.id)
    }
    return openSession(inside, member.id, device, proved)
  })
}

export const entry = cellQuestion({
  name: 'entry',
  takes: z.object({ company: z.int(), email: z.string(), proved: z.string(), device: z.string() }),
  answer: (call, { company, device, ...address }) => enter(call, company, address, device),
})

const enterAnywhere = (call: OuterCall, { cell, number }: Place, address: Address) =>
  cell
    ? askCell(call, cell, entry, { company: number, device: call.sender.device, ...address })
    : enter(call, number, address)

async function enterUsual(call: OuterCall, email: string, memberships: Membership[], lastCompany: string) {
  const [usual] = memberships
    .filter(isOpenTo)
    .sort(
      (one, other) =>
        farness(one, lastCompany) - farness(other, lastCompany) || other.lastUse.localeCompare(one.lastUse),
    )
  return usual && enterAnywhere(call, usual, { email, proved: email })
}

/** Where they work comes before where they can only wait. */
function farness({ number, isPaused }: Membership, lastCompany: string) {
  if (isPaused) return 2
  return String(number) === lastCompany ? 0 : 1
}

const CLOSED = 'You can no longer open this company. Ask one of its owners.'
const KEY_ENDED = 'This sign-in link has been used or is too old. Enter your email to get a code.'
