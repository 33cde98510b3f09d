import type { CompanyState } from '../company/details'
import type { Traits } from '../traits'
import type { ModelPing, VexoOpsQuestion, VexoOpsReport, VexoPlatform } from './vexo'

/** What those who run VexoKX see and do. Everybody else is refused. */
export interface OperatorMethods {
  'ops.overview'(): OpsOverview
  /** signs in to the caller's company in another cell */
  'ops.cell.enter'(cell: string): { token: string }
  'ops.signups'(span: DaySpan): SignupStats
  'ops.company.approve'(company: string): void
  'ops.company.reject'(company: string, note: string): void
  'ops.company.suspend'(company: string, note: string): void
  'ops.company.reactivate'(company: string): void
  /** the name exactly as it is */
  'ops.company.delete'(company: string, typedName: string): void
  'ops.company.owners'(company: string): CompanyOwners
  'ops.company.founder'(company: string, owner: string, reason: string): { founder: string }
  'ops.signup.save'(rules: SignupRulesTyped): void
  'ops.mail.save'(limits: { limit: number; pauseAt: number }): void
  'ops.announce.save'(announcement: Announcement): void
  'ops.push'(company?: string): PushStatus | PushCompanyReach
  'ops.deletions'(): DeletionRequest[]
  'ops.deletions.cancel'(id: string, reason: string): void
  'ops.deletions.erase'(id: string, reason?: string): void
  'ops.appgate.get'(): AppGate
  /** answers what holds from now on */
  'ops.appgate.save'(change: { platform: GatePlatformName; min: number | null } | { web: boolean }): AppGate
  'ops.clientErrors'(): { total7: number; items: ClientErrorGroup[] }
  'vexo.ops'(question: VexoOpsQuestion): VexoOpsReport
  'vexo.ops.save'(platform: VexoPlatform): VexoPlatform
  'vexo.ops.ping'(): ModelPing
}

/** letters of what operators write to a company or about it */
export const LONGEST_NOTE = 300

export const operatorTraits = {} as const satisfies Traits<OperatorMethods>

export interface DaySpan {
  from: string
  to: string
}

export interface OpsOverview {
  /** where several services share an address: what this one is called, and the others */
  cells?: { here: string; others: string[] }
  /** newest first */
  companies: OpsCompany[]
  signupMode: SignupMode
  /** what ALLOW_SIGNUP says, which decides until a mode is saved */
  signupEnv: boolean
  mail: MailMeter
  rules: SignupRules
  /** how many temporary email services can never sign up */
  disposable: number
  announcement: Announcement
}

export type SignupMode = 'open' | 'approval' | 'closed'

export interface OpsCompany {
  id: string
  name: string
  status: CompanyState
  state: CompanyState
  /** of those who run VexoKX */
  own: boolean
  ownerEmail: string
  owners: string
  created: string
  lastSeen: string
  people: number
  verified: boolean
  activated: boolean
}

export interface MailMeter {
  /** today, in UTC */
  sent: number
  limit: number
  failed: number
  paused: boolean
  /** 0: sign-ups never pause */
  pauseAt: number
  /** the last 14, oldest first */
  days: { day: string; sent: number; failed: number }[]
}

export interface SignupRules {
  blockedDomains: string[]
  blockedEmails: string[]
  allowDomains: string[]
}

/** As typed, one entry a line. */
export interface SignupRulesTyped extends Record<keyof SignupRules, string> {
  mode: SignupMode
}

export interface Announcement {
  text: string
  link: string
  /** the last day it shows, in Dhaka */
  until: string
}

export interface SignupStats extends DaySpan {
  total: { created: number; verified: number; activated: number }
  before: { created: number }
  daily: SignupDay[]
  about: { heard?: string; size?: string }[]
}

export interface SignupDay {
  day: string
  created: number
  verified: number
  activated: number
}

export interface CompanyOwners {
  /** with those who could become one, where none can sign in any more: they have no day since when they are */
  owners: { id: string; name: string; email: string; active: boolean; joined: string }[]
  founderId: string
}

/** Somebody's wish to have their own account deleted. Once that is done, it tells no more than the company and its days. */
export interface DeletionRequest {
  id: string
  name: string
  company: string
  email: string
  role: string
  /** a moment, as are the others that end so; empty while it didn't happen */
  requested_at: string
  reason: string
  /** the day on which it is carried out by itself */
  due: string
  cancelled_at: string
  cancelled_by: string
  cancel_reason: string
  done_at: string
  /** who carried it out before its day */
  done_by: string
}

export interface PushStatus {
  server: { phones: boolean; browsers: boolean }
  outbox: { waiting: number; retrying: number; oldest: string }
  failing: { code: string; n: number; why: string; fix: string; operator: boolean }[]
  companies: PushCompany[]
}

export interface PushCompany {
  id: string
  name: string
  people: number
  reached: number
  android: number
  ios: number
  web: number
  failing: number
  lastOk: string
}

export interface PushCompanyReach {
  company: { name: string }
  people: PushPerson[]
}

export interface PushPerson {
  id: string
  name: string
  title: string
  role: string
  devices: {
    id: string
    label: string
    version: string
    seen: string
    okAt: string
    fails: number
    failAt: string
    lastFail?: { why: string; fix: string }
  }[]
}

export const GATE_PLATFORM_NAMES = ['android', 'play', 'ios'] as const
export type GatePlatformName = (typeof GATE_PLATFORM_NAMES)[number]

export interface AppGate {
  platforms: GatePlatform[]
  web: { build: string; env: 'on' | 'off'; ops: boolean }
  warnings: string[]
  refused: { client: string; n: number; last: string }[]
}

export interface GatePlatform {
  platform: GatePlatformName
  /** 0 while no build is out */
  latest: number
  versionName?: string
  /** 0: any build */
  min: number
  source: 'release' | 'env' | 'ops' | 'none'
  release?: number
  ops: number | null
  clamped: boolean
}

export interface ClientErrorGroup {
  id: string
  msg: string
  n: number
  people: number
  company?: string
  page: string
  platform: string
  build: string
  first: string
  last: string
  stack: string
  ua: string
}
