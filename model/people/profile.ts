import type { Role } from '../access'
import type { ListedGrade } from '../grades/person-grade'
import type { ContactEntry, PersonStatus } from './person'
import type { IdentityKey, ProfileKey, Scope } from './profile-fields'

/** One person as the caller may see them: what their scope doesn't show isn't there. */
export interface PersonProfile extends Partial<Record<ProfileKey, string>> {
  id: string
  name: string
  scope: Scope
  status: PersonStatus
  role?: Role
  emergency?: ContactEntry[]
  /** they are to work leads, and aren't ready for it yet */
  leadsWaiting?: true
  /** takes the place of their address once they sign in with it */
  newEmail?: string
  sentBack?: { by: string; note: string }
  /** worked here before, and is joining again */
  returns?: true
  /** deleted their account and works on */
  isForgotten?: true
  sensitive?: SealedDetails
  can?: ProfileRights

  invitedBy?: string
  invitedAt?: string
  consentAt?: string
  agreementSignedAt?: string
  agreementSignedAs?: string
  approvedBy?: string
  approvedAt?: string
  approvedAlone?: true
  /** whom the company may ask about them */
  references?: ContactEntry[]
}

/** What lies in the locked file; a value that begins with "•" is masked. */
export interface SealedDetails extends Record<IdentityKey, string> {
  hasNidPhotos: boolean
  nidVerified: boolean
  /** "Bank", a wallet, or empty */
  payoutMethod: string
  bank: string
  branch: string
  accountNumber: string
  mfsProvider: string
  mfsNumber: string
  accountName: string
}

export interface ProfileRights {
  rename: boolean
  /** may show a masked value, which is logged */
  reveal: boolean
  /** may run the leaving checklist and take people on again */
  offboard: boolean
  /** may open their sign-in, which closed when they asked that their account be deleted */
  reopen: boolean
  /** may send them letters */
  letter: boolean
}

export type ProfileChanges = Partial<Record<ProfileKey | IdentityKey, string>> & {
  emergencyContacts?: ContactEntry[]
}

/** A row of the directory. */
/** Somebody to turn to in confidence. */
export interface Confidant {
  id: string
  name: string
  jobTitle: string
}

export interface DirectoryPerson {
  id: string
  name: string
  preferredName: string
  jobTitle: string
  /** only where the caller may see it */
  email?: string
  /** names with commas between them */
  department: string
  function: string
  reportsTo: string
  status: PersonStatus
  startDate: string
  /** of whoever leaves or left, for People admins */
  lastDay?: string
  /** their last day is over, though their leaving checklist isn't finished */
  isGone?: true
  /** only where the caller may see it */
  grade?: ListedGrade | undefined
  /** looks in from outside, such as an auditor, and is counted among nobody's staff */
  isGuest?: true
  you: boolean
}

/** What the People pages start with. */
export interface PeopleBoot {
  me?: { id: string }
  role: Role
  canInvite: boolean
  isAdmin: boolean
  isOwner: boolean
  functions: string[]
  /** who works here, with names that tell them apart, and who of them can answer what a team asks for */
  team: { id: string; name: string; leads?: true }[]
  depts: string[]
  types: string[]
  payBasis: string[]
}
