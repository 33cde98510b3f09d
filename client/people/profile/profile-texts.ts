/*
 * Turns what a profile holds into the texts people read: single fields, the job line, the payout
 * account and news of its change, and the note on a signed agreement. storedText finds a field's
 * value and profileValueText builds on it, so both share the same lookup and the same empty text
 * for a missing value.
 */
import { shortDate } from '../../../model/dates'
import { joinNames } from '../../../model/names'
import { employmentTypeLabel } from '../../../model/people/choices'
import type { PayoutChange } from '../../../model/people/payout'
import type { PersonProfile, SealedDetails } from '../../../model/people/profile'
import type { IdentityKey, ProfileFieldDef, ProfileKey } from '../../../model/people/profile-fields'
import { listed } from '../../../model/words'

export type AnyField = ProfileFieldDef<ProfileKey | IdentityKey>

/**
 * "•••• 1234" counts as masked; "1234" and an empty text don't.
 */
export const isMasked = (text: string) => text.startsWith('•')

/** What a profile holds of a field, as it is kept. */
export function storedText({ key, sensitive }: AnyField, { sensitive: sealed, ...profile }: PersonProfile) {
  // Sealed fields live in the profile's sensitive object, which may be missing; the value is then
  // undefined and ends up as an empty text.
  const text = sensitive ? sealed?.[key as IdentityKey] : profile[key as ProfileKey]
  return key === 'employmentType' ? employmentTypeLabel(text ?? '') : (text ?? '')
}

/** The same for reading. */
export function profileValueText(field: AnyField, profile: PersonProfile) {
  const text = storedText(field, profile)
  if (field.key === 'email' && profile.newEmail)
    return `${text}, and ${profile.newEmail} from the first sign-in with it`
  if (field.key === 'worksLeads' && profile.leadsWaiting)
    return "Not yet. Switches on when they're ready for live leads"
  if (field.kind !== 'date') return text
  // Dots can't be read as a date, so they are caught before shortDate.
  return isMasked(text) ? 'Hidden' : shortDate(text)
}

/** "Sewing operator · Production · Reports to Nusrat and Tanvir" */
export function jobLine({
  jobTitle,
  department,
  function: kind,
  reportsTo = '',
  alsoReportsTo = '',
}: Partial<Record<ProfileKey, string>>) {
  // Joining both first lets one call drop the blanks: "Nusrat" and " Tanvir ,, Rubel " give three
  // names.
  const managers = listed(`${reportsTo},${alsoReportsTo}`)
  // Without managers the last entry is 0, which filter(Boolean) removes along with missing texts.
  return [jobTitle, department || kind, managers.length && `Reports to ${joinNames(managers)}`]
    .filter(Boolean)
    .join(' · ')
}

export function paidInto(account: SealedDetails) {
  const { payoutMethod, bank, branch, accountNumber, mfsProvider, mfsNumber } = account
  if (!payoutMethod) return ''
  if (payoutMethod !== 'Bank') return `${mfsProvider}, ${mfsNumber}`
  // An empty branch goes together with its comma, as in "City Bank, account •••• 9".
  return `${[bank, branch].filter(Boolean).join(', ')}, account ${accountNumber}`
}

export function payoutNews({ where, status, effective, alone }: PayoutChange) {
  const stage =
    status === 'Requested'
      ? 'waiting for a phone check by the People admin'
      : status === 'Verified'
        ? 'checked and waiting for an owner to approve'
        : `approved${alone ? ' by one person alone' : ''} and takes effect ${shortDate(effective)}`
  return `A new payout account (${where}) is ${stage}.`
}

/** "Signed 5 Jan 2025 as Rafi Khan, confirmed with an email code" */
export function agreementSignedText(at = '', as = '') {
  if (!at) return ''
  const name = as.replace(CODE_VERIFIED, '')
  return `Signed ${shortDate(at)}${name && ` as ${name}`}${CODE_VERIFIED.test(as) ? ', confirmed with an email code' : ''}`
}

/**
 * Matches the mark only at the end, with its dot and spaces, so "Rafi Khan · code verified" leaves
 * "Rafi Khan". Without the g flag, test() remembers no position between calls.
 */
const CODE_VERIFIED = /\s*·\s*code verified\s*$/i
