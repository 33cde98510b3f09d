import type { NoBonus } from './festival-bonus'
import type { SalaryLine } from './salary-line'
import type { TaxGroup } from './tax-free'

/** What somebody is usually paid, and what the tax office needs to know of them. */
export interface PayProfile extends Omit<SalaryLine, 'tax' | 'bonusSplit' | 'amounts'> {
  /** their payroll number, "EMP-0012"; given with the first save */
  id: string
  /** the colleague they are, if they are one */
  person: string
  /** whose income is free of tax up to which amount; `threshold` is that amount today, or `own` */
  taxGroup: TaxGroup | 'own'
  /** a usual month */
  amounts: SalaryLine['amounts']
  /** has been added to the tax office's website with this TIN */
  etds: boolean
  status: 'Active' | 'Left'
  /** income years for which they proved their return: "2025-26" */
  psr: string[]
  /** how a colleague hears what is asked of them; missing where nothing reaches them */
  reach?: 'app' | 'email'
  /** where pay slips go when they are no colleague */
  email: string
  designation: string
  /** the company's own number for them, printed instead of `id` */
  staffId: string
  bank: string
  /** hidden behind "•" like the TIN, until somebody says why they need it */
  account: string
  /** a usual month in all */
  total: number
  /** what was decided for later: from which day on, and how much a month */
  toCome?: [day: string, gross: number][]
  /** what keeps the bonus before the next Eid from them; missing where it is due */
  noBonus?: NoBonus
  /** what the next sheet brings or takes back for earlier months, whatever is set here; where one is asked for */
  owed?: string
  /** a colleague's first day, their last where it is known, and whether their grade has no gratuity; where one is asked for */
  served?: { start: string; lastDay?: string; isOff: boolean }
  dept: CostAllocation
  /** what a change of it must name, so that nobody undoes another's */
  rev: number
}

/** Everybody's; for whoever keeps them, with `gone` only those that read otherwise since they asked last. */
export interface PayProfiles {
  emps: PayProfile[]
  /** names what they know by now */
  mark?: string
  gone?: string[]
  /** where the other parts of a long list begin */
  rest?: string[]
}

/** As it is sent: what the service works out itself stays away. */
export type PayProfileDraft = Omit<
  PayProfile,
  'psr' | 'reach' | 'total' | 'toCome' | 'noBonus' | 'owed' | 'served' | 'dept' | 'rev' | 'taxGroup'
> & {
  rev?: number | undefined
  /** where somebody typed their pay, what stood there: another one that was decided since isn't undone by it */
  seen?: PayProfile['amounts'] | undefined
  /** who knows no groups sends the amount alone */
  taxGroup?: PayProfile['taxGroup'] | undefined
}

/** To which departments somebody's pay is costed. */
export interface CostAllocation {
  /** followed from the directory, or set by hand as one department or several */
  src: 'people' | 'one' | 'split' | 'none'
  /** the one set by hand */
  set: string
  /** the shares come to 10000 */
  alloc: { id: string; name: string; bp: number }[]
  ok: boolean
  /** what is wrong with it otherwise */
  why: string
}

export interface CostChoice {
  /** empty follows the directory */
  dept: string
  split?: { dept: string; bp: number }[] | undefined
}
