import type { AccessRules, Role } from '../access'
import type { FilePart } from '../kernel/files'
import type { Page, PageAsked } from '../page'
import type { Traits } from '../traits'
import type { CompliancePermission, CompliancePreset, LeadsLevel } from './access-levels'
import type { AccessPerson, AccessSection, Department, RoleProfileDraft, RoleSetup } from './access-page'
import type { AccountDeletionMethods } from './account-deletion'
import type { FaceRecord, FigureChoice } from './face'
import type {
  AboutYou,
  ContactAndFamily,
  GetPaid,
  InviteRequest,
  Joiner,
  JoiningPerson,
  JoinPhoto,
} from './joining'
import type { LeavingChecklist, RemovedPerson } from './leaving'
import type { PayoutAccount, PayoutChange } from './payout'
import type { Confidant, DirectoryPerson, PeopleBoot, PersonProfile, ProfileChanges } from './profile'
import type { IdentityKey } from './profile-fields'

export interface PeopleMethods
  extends ProfileMethods,
    PayoutMethods,
    JoiningMethods,
    LeavingMethods,
    AccessMethods,
    DepartmentMethods,
    AccountDeletionMethods {}

export const peopleTraits = {
  'account.delete.info': 'read anew',
  'people.access': 'read',
  'people.access.actions': 'read',
  'people.confidants': 'read',
  'people.depts': 'read',
  'people.dir': 'read',
  'people.disclosures': 'read',
  'people.faces': 'read',
  'people.joining': 'read',
  'people.offboard': 'read',
  'people.offboard.takers': 'read',
  'people.payouts': 'read',
  'people.photo': 'read',
  'people.removed': 'read',
  'people.reveal': 'read',
  'join.load': 'read',
} as const satisfies Traits<PeopleMethods>

export interface DisclosureEntry {
  id: string
  /** a name */
  viewer: string
  what: string
  reason: string
  at: string
}

/** People are meant by their id; an empty one means oneself. */
export interface ProfileMethods {
  'people.boot'(): PeopleBoot
  'people.dir'(): DirectoryPerson[]
  'people.confidants'(): Confidant[]
  'people.faces'(): { people: FaceRecord[] }
  'people.get'(person?: string): PersonProfile
  'people.update'(person: string, changes: ProfileChanges): PersonProfile
  /** a colleague's name is given to somebody else only where that's meant */
  'people.rename'(person: string, name: string, isMeant?: boolean): PersonProfile
  'people.reveal'(person: string, key: IdentityKey, reason: string): { value: string }
  /** who opened what of their locked file, the newest first */
  'people.disclosures'(person: string, asked: PageAsked): Page<DisclosureEntry>
  'people.avatar'(person: string, figure?: FigureChoice | null): void
  'people.upload'(person: string, kind: 'photo', name: string, b64: string, mime: string): void
}

export interface PayoutMethods {
  'people.payouts'(): PayoutChange[]
  'people.payout.request'(person: string, account: PayoutAccount): PayoutChange[]
  /** whoever is paid says that the new account is theirs */
  'people.payout.agree'(request: string): PayoutChange[]
  'people.payout.verify'(request: string, note: string): PayoutChange[]
  'people.payout.approve'(request: string): PayoutChange[]
  'people.payout.cancel'(request: string, reason: string): PayoutChange[]
}

export interface JoiningMethods {
  'people.invite'(invitation: InviteRequest): { sentTo: string }
  /** once the code `former` says that somebody who left has it */
  'people.address.release'(address: string): void
  'people.resend'(person: string): { sentTo: string }
  'people.joining'(): JoiningPerson[]
  'people.photo'(person: string, side: 'nidFront' | 'nidBack'): { src?: string }
  /** with the `rev` that was seen, and the day since which they work here */
  'people.approve'(person: string, seen?: number, since?: string): void
  'people.sendBack'(person: string, topics: string[], note: string): void

  /** the joiner's own steps, by the key of their link */
  'join.load'(key: string): Joiner
  'join.save'(key: string, step: number, answers: Partial<AboutYou & ContactAndFamily & GetPaid>): Joiner
  'join.part'(key: string, part: FilePart): { id: string }
  'join.upload'(key: string, kind: JoinPhoto, name: string, b64: string, mime: string): void
  'join.code'(key: string): { to: string }
  'join.sign'(key: string, name: string, code: string, agreed: boolean): void
}

export interface LeavingMethods {
  'people.offboard'(person: string): LeavingChecklist
  'people.offboard.start'(person: string, lastDay: string, reason: string): LeavingChecklist
  'people.offboard.update'(person: string, details: { lastDay: string; reason: string }): LeavingChecklist
  'people.offboard.tick'(person: string, item: string, done: boolean): LeavingChecklist
  /** ids of those who can take over an item that `passes` */
  'people.offboard.takers'(person: string, item: string): string[]
  /** gives all of an item that `passes` to one person */
  'people.offboard.pass'(person: string, item: string, successor: string): LeavingChecklist
  'people.offboard.finish'(person: string): LeavingChecklist
  /** with `undo`, it was started by mistake: nobody hears that they stay */
  'people.offboard.cancel'(person: string, reason: string, options?: { undo: boolean }): void
  'people.remove'(person: string, how?: { notReal?: boolean }): void
  'people.removed'(): RemovedPerson[]
  'people.restore'(person: string, how: { reason: string; rehire: boolean }): void
}

export interface AccessMethods {
  'people.access'(): AccessPerson[]
  'people.access.actions'(): { areas: AccessSection[] }
  /** key, label and help of each permission in compliance */
  'people.access.perms'(): [CompliancePermission, string, string][]
  'people.access.leads'(person: string, level: LeadsLevel | ''): void
  /** with those that were seen, as another owner may have changed them since */
  'people.access.rules'(person: string, rules: AccessRules, seen?: AccessRules): void
  'people.setRole'(person: string, role: Role): void
  'people.founder.handover'(person: string, typedName: string): void
  'legacy:apiTeamLink'(person: string): void
  'legacy:apiTeamOff'(person: string): void
  'legacy:apiKxAccessSet'(person: string, on: boolean): void
  'legacy:apiKxPermsSet'(
    person: string,
    change: { preset: Exclude<CompliancePreset, 'off'> } | { perm: CompliancePermission; on: boolean },
  ): void

  'people.profiles'(): RoleSetup
  'people.profile.save'(profile: RoleProfileDraft): RoleSetup
  'people.profile.delete'(id: string): RoleSetup
  /** a role profile's id, or "role:" and a built-in role; answers what else people should know */
  'people.profile.apply'(people: string[], target: string): { notes: string[] }
  'people.builtin.rules'(role: Role, rules: AccessRules, seen?: AccessRules): RoleSetup
}

export interface DepartmentMethods {
  'people.depts'(): Department[]
  'people.depts.save'(department: { id?: string; name: string; headId: string }): Department[]
  /** with those who were in it on the screen: what a colleague changed since stays */
  'people.depts.members'(id: string, people: string[], seen?: string[]): Department[]
  'people.depts.merge'(id: string, into: string): Department[]
  'people.depts.remove'(id: string): Department[]
}
