import { joinNames } from '../../model/names'
import { masked, type PayoutAccount } from '../../model/people/payout'
import type { SealedDetails } from '../../model/people/profile'
import type { IdentityKey } from '../../model/people/profile-fields'
import { walletNumber } from '../../model/phone'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { type Earlier, keptWhile } from '../kernel/kept-while'
import { kind } from '../kernel/store/kind'
import type { Sealed } from '../kernel/store/seal'
import { everyone } from './everyone'

/** What only owners and People admins may open about somebody; it has that person's id. */
interface LockedFile extends Partial<Record<IdentityKey, Sealed>> {
  /** the account in force */
  payout?: Sealed
  nominees?: Sealed
  /** ids of stored files */
  nidFront?: string
  nidBack?: string
  nidVerified?: boolean
}

export const LockedFiles = kind<LockedFile>('locked_file', { area: 'people', history: true, about: 'id' })

export const lockedFile = (call: ReadCall, person: string): LockedFile =>
  call.records(LockedFiles).get(person) ?? {}

export function changeLockedFile(call: ChangeCall, person: string, change: LockedFile) {
  const files = call.records(LockedFiles)
  if (files.get(person)) files.change(person, change)
  else files.add({ id: person, ...change })
}

/** Seals what was given; what is empty stays as it is, so that nobody blanks a value they can't see. */
export function sealed(call: ChangeCall, values: Partial<Record<IdentityKey, string>>): LockedFile {
  const given = Object.entries(values).filter(([, value]) => value?.trim())
  return Object.fromEntries(given.map(([key, value]) => [key, call.seal(value.trim())]))
}

export const unsealed = (call: ReadCall, text?: Sealed) => (text ? call.unseal(text) : '')

export const hasNidPhotos = ({ nidFront, nidBack }: LockedFile) => Boolean(nidFront && nidBack)

/** Month and day, as `MM-DD`; empty while the date of birth isn't on file. */
export const birthdayOf = (call: ReadCall, person: string) =>
  unsealed(call, lockedFile(call, person).dateOfBirth).slice(5)

/** The account somebody is paid into, in full: for paying them and for nothing else. */
export function payoutAccountOf(call: ReadCall, person: string): PayoutAccount | undefined {
  const { payout } = lockedFile(call, person)
  return payout && openPayout(call, payout)
}

const openPayout = (call: ReadCall, payout: Sealed): PayoutAccount => JSON.parse(call.unseal(payout))

/** The names of others who are paid into an account already, for whoever approves that one more is. */
export function othersPaidInto(call: ReadCall, account: PayoutAccount, person: string) {
  const number = accountNumberOf(account)
  const others = [...accountNumbers(call)].filter(([id, taken]) => taken === number && id !== person)
  return joinNames(others.map(([id]) => everyone(call).nameOf(id)))
}

/** By person. Thousands of accounts take long to unseal, so only those that changed are. */
const accountNumbers = keptWhile([LockedFiles], (call, earlier?: Earlier<Map<string, string>>) => {
  const numbers = new Map(earlier?.found)
  const { written, removed } = call.records(LockedFiles).since(earlier?.seq ?? 0)
  for (const { id, payout } of written)
    numbers.set(id, payout ? accountNumberOf(openPayout(call, payout)) : '')
  for (const id of removed) numbers.delete(id)
  return numbers
})

interface PayNumbers {
  tin: string
  /** bank and branch, or the wallet */
  bank: string
  /** of the bank's branch; it tells nobody whose account is meant */
  routing: string
  account: string
}

/** What salaries show of everybody's locked file, numbers masked; by person. */
export const payNumbers = keptWhile([LockedFiles], (call, earlier?: Earlier<Map<string, PayNumbers>>) => {
  const people = new Map(earlier?.found)
  const { written, removed } = call.records(LockedFiles).since(earlier?.seq ?? 0)
  for (const { id } of written) {
    const { tin, account, ...place } = openPayNumbers(call, id)
    people.set(id, { ...place, tin: masked(tin), account: masked(account) })
  }
  for (const id of removed) people.delete(id)
  return people
})

/** The same in full, of one person: whoever asks for it notes who sees it. */
export function openPayNumbers(call: ReadCall, person: string): PayNumbers {
  const { tin, payout } = lockedFile(call, person)
  const account = payout && openPayout(call, payout)
  return {
    tin: unsealed(call, tin),
    bank: account ? placeOf(account) : '',
    routing: account?.method === 'bank' ? account.routing : '',
    account: account ? accountNumberOf(account) : '',
  }
}

const placeOf = ({ method, mfsProvider, bank, branch }: PayoutAccount) =>
  method === 'mfs' ? mfsProvider : [bank, branch].filter(Boolean).join(', ')

const accountNumberOf = ({ method, mfsNumber, accountNumber }: PayoutAccount) =>
  method === 'mfs' ? walletNumber(mfsNumber) : accountNumber

/** Names can be read; numbers, and others' dates of birth, are masked until somebody says why they need them. */
export function sealedDetails(call: ReadCall, person: string): SealedDetails {
  const file = lockedFile(call, person)
  const text = (key: IdentityKey) => unsealed(call, file[key])
  const account = payoutAccountOf(call, person)
  return {
    legalName: text('legalName'),
    father: text('father'),
    mother: text('mother'),
    spouse: text('spouse'),
    dateOfBirth: person === call.actor?.id || !file.dateOfBirth ? text('dateOfBirth') : '••••',
    nid: masked(text('nid')),
    passport: masked(text('passport')),
    tin: masked(text('tin')),
    hasNidPhotos: hasNidPhotos(file),
    nidVerified: Boolean(file.nidVerified),
    payoutMethod: account ? (account.method === 'bank' ? 'Bank' : account.mfsProvider) : '',
    bank: account?.bank ?? '',
    branch: account?.branch ?? '',
    accountNumber: masked(account?.accountNumber ?? ''),
    mfsProvider: account?.mfsProvider ?? '',
    mfsNumber: masked(account?.mfsNumber ?? ''),
    accountName: account?.accountName ?? '',
  }
}
