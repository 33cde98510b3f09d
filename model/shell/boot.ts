import type { AccessArea, AreaLevel, Role } from '../access'
import type { CompanyModule, CompanyState } from '../company/details'
import type { FieldEntity } from '../fields/custom-field'
import type { Announced } from '../kernel/live'
import type { ReadNotice } from '../notices/notice'
import type { OwnSlip } from '../payroll/pay-documents'
import type { CompliancePermission } from '../people/access-levels'
import type { Standing } from '../right'
import type { PunchState } from '../time/punch'

/** Who is signed in and what they may reach: the first thing the app asks, and what every module reads. */
export interface Boot {
  me: BootUser
  /** `mails` where emails leave */
  server: { tz: string; now: string; mails: boolean }
  company: BootCompany
  /** while an owner looks at the app as somebody else */
  viewAs?: { name: string; profile: string; role: Role; by: string }
  announcement?: Announced
  /** works for the operator */
  operator: boolean
  /** offered by the search; empty for members and guests */
  team: { name: string; title: string; email: string; pid: string }[]
  undo: { waiting: number; mine: number }
  hiring?: {
    canManage: boolean
    panel: boolean
    canCreate: boolean
    /** took over an interview that is no live call, and opens nothing but its applicant */
    hosts?: boolean
  }
  training?: {
    canReview: boolean
    canDesign: boolean
    canCreate: boolean
    journeys: boolean
    onboarding?: { locked: boolean; allowed?: string[] }
  }
  time?: {
    manages: boolean
    attendanceOn: boolean
    /** the reader's own day, if they check in */
    punch?: PunchState | undefined
    /** where maps get their streets from */
    tiles?: string | undefined
  }
  ai?: { canConnect: boolean; manage: boolean }
  incentives?: { show: boolean }
  /** what stands at the top of Home would push everything down if it came later */
  notices?: ReadNotice[]
  paySlip?: OwnSlip | null
  /** the kinds of record to which the company can add fields of its own */
  fields?: FieldEntity[]
}

/** What one module adds to it; `me` is put together from several. */
export type BootPart = Partial<Omit<Boot, 'me'>> & { me?: Partial<BootUser> }

export interface BootUser {
  id: string
  email: string
  name: string
  /** what they asked to be called */
  preferredName?: string
  title: string
  role: Role
  /** empty without access to leads; "manager" works the whole sales team's */
  leads?: string
  /** what they may do in compliance; absent without access to it */
  compliance?: CompliancePermission[]
  /** empty to follow the company */
  tz: string
  /** "12" or "24"; anything else leaves it to the device */
  clock: string
  rules: { blocked: string[]; areas: Partial<Record<AccessArea, AreaLevel>> }
}

/** What rights ask about somebody; a page for one person alone tells an owner who looks in their place itself. */
export const standingIn = (
  { company }: Pick<Boot, 'company'>,
  { role, rules, compliance = [] }: BootUser,
): Standing => ({
  role,
  areas: rules.areas,
  permissions: compliance,
  modules: company.plan.modules,
})

interface BootCompany {
  id: string
  name: string
  otherCompanies: number
  /** more of them may be in other cells, which `auth.elsewhere` asks: nobody's start waits for that */
  maybeElsewhere?: boolean
  plan: {
    modules: CompanyModule[]
    state: CompanyState
    /** whom people ask while the company may not work */
    writeTo?: string
  }
}
