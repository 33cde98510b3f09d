import type { Role } from '../access'
import type { Page, PageAsked } from '../page'
import type { Traits } from '../traits'
import type { WaitingItem, WaitingSort } from '../waiting'
import type { Boot } from './boot'
import type { SearchGroup, SearchKind } from './search'
import type { YearSummary } from './year'

export interface ShellMethods {
  boot(): Boot
  'badges.summary'(): BadgeSummary
  /** what of one sort waits for the caller; `total` is what its badge counts */
  'waits.list'(sort: WaitingSort, asked: PageAsked): Page<WaitingItem>
  'year.summary'(year: number): YearSummary
  /** `limit` cuts each group, not its total */
  /** of everything, or of some kinds only */
  'search.all'(
    text: string,
    options?: { limit?: number; only?: SearchKind | SearchKind[] },
  ): { groups: SearchGroup[] }
  'start.state'(): StartState
  'start.save'(change: StartChange): void

  /** what papers print of the company, as far as it is set there */
  'company.papers.get'(): { address: string }
  'company.address.save'(address: string): void

  /** empty to follow the company */
  'me.tz.save'(zone: string): void
  'me.clock.save'(clock: '12' | '24'): void
  'export.all'(): CompanyData

  'auth.config'(): AuthConfig
  /** who comes from a welcome link; empty when it is unknown */
  'auth.welcome'(key: string): WelcomeInfo
  /**
   * `founds` for whoever was invited and wants a company of their own instead; `device` is a secret that the device
   * keeps, by which it is known once it signed in
   */
  'auth.continue'(email: string, founds?: true, device?: string): ContinueAnswer
  /** `asked` as `auth.continue` answered it: tries count for whoever asked for the code */
  'auth.verify'(email: string, code: string, lastCompany: string, asked?: string, device?: string): Proven
  'auth.signup.verify'(email: string, code: string, asked?: string, device?: string): Proven
  'auth.signup.finish'(ticket: string, founding: Founding): { token: string }
  /** with the ticket of somebody who says that they are whom this company wrote their address down for */
  'auth.signup.enter'(ticket: string, company: string): { token: string }
  /** the one-time key of a mailed link */
  'auth.key'(key: string): { token: string }
  'auth.out'(): void
  /** on all other devices, in all companies that one goes between */
  'auth.out.others'(): void
  'auth.companies'(): { id: string; name: string; role: Role; current: boolean }[]
  /** those in other cells; some may be missing while one is away */
  'auth.elsewhere'(): { companies: { id: string; name: string; role: Role }[]; isAway: boolean }
  'auth.switch'(company: string): { token: string }
}

export const shellTraits = {
  boot: 'read apart',
  'search.all': 'read apart',
  'start.state': 'read apart',
} as const satisfies Traits<ShellMethods>

/** Everything a company keeps, as its owners take it with them. */
export interface CompanyData {
  /** its name */
  company: string
  /** what they have to fetch elsewhere, or can't have */
  leftOut: string[]
  /** by their kind */
  records: Record<string, object[]>
}

export interface AuthConfig {
  /** new companies may sign up now */
  signup: boolean
  mode: 'closed' | 'approval' | 'open'
  /** sign-ups are full for today */
  paused: boolean
  /** codes reach mailboxes */
  mails: boolean
  announcement?: string
}

export interface WelcomeInfo {
  first?: string
  company?: string
  /** of the address they applied with */
  hint?: string
}

/** What the sign-in screen does next with an address. */
export interface ContinueAnswer {
  mode: 'signin' | 'signup' | 'portal' | 'waiting' | 'invite'
  /** the sentence to show to those who wait or still have to accept */
  line?: string
  /** goes back with the code */
  asked?: string
}

/** A token where the address has a team; else a ticket, with which it founds a company or enters where it is written down. */
export interface Proven {
  token?: string
  ticket?: string
  written?: WrittenDown[]
}

/** A company that has written an address down for somebody; nobody signed in there with it yet. */
export interface WrittenDown {
  id: string
  company: string
  writtenFor: string
}

export interface Founding {
  name: string
  title: string
  company: string
  size: string
  heard: string
  agreed: true
}

export interface BadgeSummary {
  /** things that wait for this person, by page */
  pages: Record<string, number>
  mywork: number
}

export interface StartState {
  welcome: boolean
  /** what the company wanted to sort out first */
  focus: string
  /** put off the tour */
  tour: boolean
  dismissed: boolean
  items: StartItem[]
  support: { phone?: string; email?: string }
}

export interface StartChange {
  welcome?: true
  /** saw the welcome to its end */
  finished?: true
  focus?: string
  tour?: true
  dismissed?: true
  /** opened the search */
  cmdk?: true
}

export interface StartItem {
  id: string
  label: string
  hint: string
  done: boolean
  page?: string
  params?: Record<string, string>
}
