import type { LucideIcon } from 'lucide-react'
import type { ComponentType, ReactNode } from 'react'
import type { Role } from '../../model/access'
import type { Right } from '../../model/right'
import type { Boot, BootUser } from '../../model/shell/boot'
import type { Waiting, WaitingSort } from '../../model/waiting'
import type { PreviewId } from '../ui/page-descriptions'
import type { Tone } from '../ui/tones'

/** One part of the product on the client's side; `client/modules.ts` lists them all. What none of them names doesn't exist. */
export interface ClientModule {
  name: string
  /** the live areas, as the service's records name them, whose changes its screens show; without them the one of its own name */
  areas?: string[]
  /** by page key, or by the first word of page keys; the exact key is asked first */
  pages: Record<string, PageEntry>
  navigation?: NavContribution[]
  /** stands before pages of others, and may show something in their place; one module offers it */
  gate?: PageGate
  /** what opens over any page, on the word of another part of the app */
  over?: OverPart[]
  /** what it shows on Home */
  home?: HomePart[]
  /** what it keeps about a person, for those who see their profile in full, their manager and themselves */
  profile?: ProfilePart[]
  /** how what waits for people is drawn and answered in place, by its sort */
  waits?: { [Sort in WaitingSort]?: WaitingPart<Sort> }
  /** pages that no navigation row leads to: records, settings and the like */
  subpages?: Record<string, Subpage>
  /** what the search offers beside records: things to do, and pages under the words they are looked for by */
  search?: { actions?: SearchAction[]; pages?: SearchPage[] }
}

export interface PageEntry {
  /** fetches what draws the page; kept in a file of its own, so that the app starts light */
  load?: () => Promise<ComponentType<PageProps>>
  /** what it takes to open it, whichever way leads there; its area also raises whoever is in it */
  may?: Right
  /** somebody is at work there: reading again would take it from under their hands */
  keepsStill?: true
  /** a workplace of its own: drawn over the whole window, without the app's bars */
  fillsWindow?: true
  /** it stays as it is while its parameters change, and goes where they lead */
  followsAddress?: true
}

interface PageGate {
  /** the first words of their keys */
  pages: readonly string[]
  load: () => Promise<ComponentType<{ page: string; children?: ReactNode }>>
}

/** A section of Home, or a card in its last one; fetched when somebody sees it. */
interface HomePart {
  at: number
  card?: boolean
  /** stands above everything else, and often has nothing to say */
  isNews?: boolean
  /** its figures are about a period that the reader chooses (`useHomePeriod`) */
  hasPeriod?: true
  need?: Need
  load: () => Promise<ComponentType>
}

interface OverPart {
  at: number
  /** for whoever may open this page, and more where that isn't enough */
  page: string
  need: Need
  load: () => Promise<ComponentType>
}

interface ProfilePart {
  at: number
  /** beside the profile's own sections, where there is room */
  rail?: boolean
  load: () => Promise<ComponentType<ProfilePartProps>>
}

export interface ProfilePartProps {
  personId: string
  name: string
  /** their own profile */
  isOwn: boolean
}

export interface WaitingPart<Sort extends WaitingSort> {
  at: number
  /** heads its list on Approvals, where that page has none of its own for it */
  title?: string
  /** stands in that list while nothing waits, for those whom it concerns */
  empty?: { title: string; body: string; need: Need }
  /** draws an item of a list */
  load: () => Promise<ComponentType<WaitingRowProps<Sort>>>
}

export interface WaitingRowProps<Sort extends WaitingSort = WaitingSort> {
  record: Waiting[Sort]
  onDone(): void
  /** keeps the row while something stands open over it, also once it's answered */
  onHold?(isHeld: boolean): void
}

export interface PageProps {
  page: string
  params: Record<string, string>
}

export interface Subpage {
  /** the navigation page that stays marked while this one is open */
  under?: string
  /** drawn on phones as a page pushed over `under`, with this title */
  detail?: string
  /** how Back, titles and the assistant call it, such as "the profile" */
  noun?: string
  /** who may open it; without it, what the module's entry says */
  need?: Need
  /** how the search shows records that open here */
  found?: { icon: LucideIcon; tone: Tone }
}

/** A row of the search, for those who may open its page. */
interface SearchPage {
  /** the place in the whole list, from the top */
  at: number
  label: string
  /** other words people look for it by */
  words?: string
  page: string
  params?: Record<string, string>
  need?: Need
}

interface SearchAction extends SearchPage {
  /** opens over whatever page is open, in place of going to its own */
  start?(): void
}

/** Whom something is for: a right, or what more than rights decides. */
export type Need = Role | Right | ((person: BootUser, boot: Boot) => boolean)

/** Rows for the navigation, in a section of it or in an entry that another module brought. */
type NavContribution = NavEntry | { into: string; children: NavChild[] }

interface NavRow {
  /** of the picture and the line that tell what the page is for */
  id: PreviewId | 'p-grades' | 's-company' | 'my-slips' | 'ops'
  label: string
  /** the place among its siblings, from the top */
  at: number
  need?: Need
}

export interface NavEntry extends NavRow {
  section: NavSectionName
  icon: LucideIcon
  page?: string
  /** what the entry holds, for those with children */
  desc?: string
  children?: NavChild[]
}

export interface NavChild extends NavRow {
  page: string
}

/** The sections of the navigation from top to bottom; the first has no label. */
export const NAV_SECTIONS = [
  '',
  'Work',
  'People',
  'Insights',
  'Talent',
  'Pay',
  'Money',
  'Operations',
  'Admin',
  'Belvane',
] as const
type NavSectionName = (typeof NAV_SECTIONS)[number]
