import type { AccessRules, Role } from '../../model/access'
import type { CompliancePermission } from '../../model/people/access-levels'
import type { Candidate } from './candidates'
import type { Sender } from './outer-call'

/** Who calls, and by which way they came in. */
export type Caller =
  | MemberCaller
  | { way: 'link'; purpose: string; subject: string; key: string; from?: Sender }
  /** on the careers site, signed in there; who they are in People, if anybody, gives them nothing here */
  | { way: 'candidate'; candidate: Candidate; from?: Sender }
  /** unknown, there or where people sign in */
  | { way: 'visitor' }
  | { way: 'clock' }

export interface MemberCaller {
  way: 'member'
  person: Member
  session: string
  /** the owner who views the app as this person */
  viewer?: Member
  /** the connection of the outside app that acts for them, if it isn't they themselves */
  app?: string
}

/** What the kernel knows of a person of the company. */
export interface Member {
  id: string
  name: string
  email: string
  /** nobody has signed in with it yet */
  isUnproven?: true
  /** may use the app at all */
  signIn: boolean
  role: Role
  /** what they may open and do beside their role, all rules together */
  access: AccessRules
  /** what they may do in Compliance */
  permissions: CompliancePermission[]
  /** works here, and somebody switched their sign-in off */
  switchedOff?: true
  /** still to fill in their details, or waiting for approval */
  joining?: 'invited' | 'waiting'
}

/** Whose call it is: a member, whoever a private link was made for, or a candidate. */
export function subjectOf(caller: Caller) {
  if (caller.way === 'member') return caller.person.id
  if (caller.way === 'link') return caller.subject
  return caller.way === 'candidate' ? caller.candidate.id : ''
}
