import type { AccessRules, Role } from '../access'
import type { CompliancePermission, CompliancePreset, LeadsLevel } from './access-levels'
import type { FigureChoice } from './face'

export type PersonStatus = 'Invited' | 'Joining' | 'Submitted' | 'Active' | 'On leave' | 'Leaving' | 'Left'

/**
 * A person of the company, from invitation to long after leaving. What only owners and People admins may open
 * (identity numbers, the payout account) lies in their locked file instead.
 */
export interface Person extends Position {
  name: string
  preferredName: string
  status: PersonStatus

  /** signs in with it; lower case */
  email: string
  /** takes its place once they sign in with it */
  newEmail?: string
  /** it was written down for whoever had none: nobody has signed in with it yet */
  isEmailUnproven?: true
  /** when the present address took the place of another */
  emailSince?: string
  phone: string
  whatsapp: string
  presentAddress: string
  permanentAddress: string
  emergency: ContactEntry[]

  /** whom they report to, and who else leads them */
  managerId: string
  otherManagerIds: string[]
  payBasis: string
  startDate: string
  probationEnd: string
  /** last working day, once they are leaving */
  lastDay: string
  territory: string
  workingHours: string
  noticePeriod: string
  equipment: string
  accounts: string

  nameBangla: string
  gender: string
  maritalStatus: string
  nationality: string
  bloodGroup: string
  religion: string
  languages: string
  education: string
  lastEmployer: string

  role: Role
  /** the one owner whom nobody else can demote, switch off or remove */
  founder: boolean
  signIn: boolean
  /** the company's own role they are on, if any */
  profileId: string
  /** on top of what their role opens */
  access: AccessRules
  abilities: string[]
  /** what of those a role gave that was removed since */
  removedRole?: AccessRules & {
    abilities: string[]
    leads?: LeadsLevel
    compliance?: CompliancePreset
  }
  /** their own, from before the company's role that they are on, or that was removed, set others */
  levelsBefore?: Pick<Person, 'leads' | 'compliance'>
  leads: LeadsLevel
  compliance: CompliancePermission[]

  /** id of the stored file */
  photo: string
  showsPhoto: boolean
  figure?: FigureChoice

  joining: JoiningTrail
  references: ContactEntry[]
  leaving?: Leaving
  /** the day on which they were to leave no more, or were taken back */
  keptOn?: string
  /** earlier times with the company, before they were taken on again */
  formerStays: { from: string; to: string }[]
  /** what they were before, oldest first: each until its last day */
  formerPositions?: (Position & { to: string })[]
  /** they asked that their account be deleted, which happens on that day, or later while they are joining again */
  deletion?: { id: string; due: string }
  /** when they worked here without an account: they had asked that it be deleted, or it ended before their last day */
  withoutAccount?: { from: string; to?: string }[]
  /** that was stopped: their sign-in is closed until the company opens it, which People admins may as well */
  staysAfterAll?: true
  /** taken off every list; the record is kept */
  removed?: Removal
  /** their account was deleted: nothing here tells who they were, also where they still work here */
  isForgotten?: true
  /** when they were given a name again after that */
  namedSince?: string
}

/** What decides which rules reach somebody and where they are counted: the past is judged by what they were then. */
export interface Position {
  jobTitle: string
  departmentIds: string[]
  function: string
  team: string
  employmentType: string
  /** guests only look in from outside; older notes don't tell it, nor the next */
  role?: Role | undefined
  leads?: LeadsLevel | undefined
}

/** What somebody was on a day. */
export const positionOn = (person: Positions, day: string): Position =>
  person.formerPositions?.find(({ to }) => day <= to) ?? person

/** Where a note doesn't tell somebody's role, it was the one they had next. */
export const wasGuestOn = (person: Positions, day: string) =>
  (person.formerPositions?.find(({ to, role }) => role && day <= to) ?? person).role === 'guest'

/** Somebody with what they were on a day. */
export function personOn<Someone extends Positions>(person: Someone, day: string): Someone {
  const position = positionOn(person, day)
  return position === person ? person : { ...person, ...position }
}

export type Positions = Position & Pick<Person, 'formerPositions'>

export interface ContactEntry {
  name: string
  relation: string
  phone: string
}

/** Who let somebody join and what was agreed; people by id, moments on the Bangladesh clock. */
interface JoiningTrail {
  invitedBy?: string
  invitedAt?: string
  consentAt?: string
  agreementSignedAt?: string
  agreementSignedAs?: string
  submittedAt?: string
  sentBack?: { by: string; topics: string[]; note: string }
  approvedBy?: string
  approvedAt?: string
  /** when they first came into the app from the careers site */
  enteredAt?: string
  /** by whoever invited them, as nobody else could */
  approvedAlone?: true
  /** when the offer was withdrawn that they were to join on */
  calledOff?: string
}

export interface Leaving {
  reason: string
  tasks: { key: string; label: string; by?: string; at?: string }[]
  /** others heard that they left when their account was deleted, before this is finished */
  isTold?: true
}

interface Removal {
  /** what they were before, for bringing them back */
  status: PersonStatus
  /** a test or duplicate: this person never really worked here */
  notReal: boolean
  by: string
  at: string
}

export const hasStarted = ({ status }: Pick<Person, 'status'>) =>
  !['Invited', 'Joining', 'Submitted'].includes(status)

/** Worked here before, and is joining again. */
export const isReturning = (person: Pick<Person, 'status' | 'formerStays'>) =>
  !hasStarted(person) && person.formerStays.length > 0

/** Works here or did, also when they were taken off the directory since, or are only just coming back. */
export const hasWorkedHere = (person: Pick<Person, 'status' | 'removed' | 'formerStays'>) =>
  (hasStarted(person) || isReturning(person)) && !person.removed?.notReal

/** Their joining steps wait for them, by the link they were mailed. */
export const isInvited = ({ status }: Pick<Person, 'status'>) => status === 'Invited' || status === 'Joining'

/** Their last day has passed, though their leaving checklist hasn't been finished. */
export const isPastLastDay = ({ status, lastDay }: Pick<Person, 'status' | 'lastDay'>, today: string) =>
  status === 'Leaving' && lastDay !== '' && lastDay < today

/** Whose account was deleted has none: their record keeps its id there, as no two people may have the same. */
export const addressOf = ({ id, email }: Pick<Person, 'email'> & { id: string }) =>
  email === id ? '' : email

export const isOnStaff = ({ status, removed }: Pick<Person, 'status' | 'removed'>) =>
  !removed && status !== 'Left'

/** The team somebody is counted with; without one, the work they do. */
export const teamOf = ({ team, function: work }: Pick<Person, 'team' | 'function'>) =>
  team || work || 'No team'
