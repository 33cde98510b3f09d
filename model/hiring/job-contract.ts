import type { SplitPartCode } from '../grades/framework'
import type { SplitLine } from '../grades/split-salary'
import { sumOf } from '../numbers'
import type { Job } from './job'

/** The contract that whoever is hired for a job is sent. */
export interface JobContract {
  templateId: string
  terms: ContractTerms
  /** further papers to accept with it, at most five */
  extra?: string[]
}

/** Whole taka a month where it is money; a term that isn't set is absent. */
export interface ContractTerms {
  department?: string
  grade?: string
  probationMonths?: number
  endDate?: string
  basic?: number
  houseRent?: number
  medical?: number
  conveyance?: number
  other?: number
  workingHours?: string
  location?: string
  noticePeriod?: string
  employmentClass?: string
}

export const CONTRACT_PAY_PARTS = [
  { key: 'basic', label: 'Basic salary' },
  { key: 'houseRent', label: 'House rent' },
  { key: 'medical', label: 'Medical' },
  { key: 'conveyance', label: 'Conveyance' },
  { key: 'other', label: 'Other allowance' },
] as const

/** Those that a contract hardly does without. */
export const COUNTED_TERMS = ['department', 'basic', 'workingHours', 'location', 'noticePeriod'] as const

type MonthlyPay = Pick<ContractTerms, (typeof CONTRACT_PAY_PARTS)[number]['key']>

/** The parts of a salary as contracts name them. */
const PART_OF_SPLIT: Record<SplitPartCode, keyof MonthlyPay> = {
  ...{ basic: 'basic', hra: 'houseRent', medical: 'medical', conveyance: 'conveyance' },
  ...{ food: 'other', other: 'other' },
}

export function payFromSplit(lines: SplitLine[]) {
  const pay: MonthlyPay = {}
  for (const { code, amount } of lines) {
    const part = PART_OF_SPLIT[code]
    if (amount) pay[part] = (pay[part] ?? 0) + amount
  }
  return pay
}

/** Pay that is typed for a contract counts, else what the job's grade offers. */
export const contractPay = (terms: ContractTerms, offered: SplitLine[] = []): MonthlyPay =>
  monthlyPay(terms) ? terms : payFromSplit(offered)

export const monthlyPay = (terms: ContractTerms) => sumOf(CONTRACT_PAY_PARTS, ({ key }) => terms[key] ?? 0)

export const MOST_EXTRA = 5

/** Begins the terms of a job that had none; what was set for another contract stays. */
export function chooseContract(
  { location, settings: { contract } }: Pick<Job, 'location' | 'settings'>,
  { id, kind }: { id: string; kind: string },
): JobContract {
  const first: ContractTerms = {
    ...(location && { location }),
    ...(['probation', 'appointment'].includes(kind) && { probationMonths: 6 }),
  }
  return withExtra({ templateId: id, terms: contract?.terms ?? first }, contract?.extra ?? [])
}

/** What was emptied is absent. */
export function withTerms(
  contract: JobContract,
  change: { [Term in keyof ContractTerms]: ContractTerms[Term] | undefined },
) {
  const terms = Object.entries({ ...contract.terms, ...change }).filter(
    ([, term]) => term !== undefined && term !== '' && !Number.isNaN(term),
  )
  return { ...contract, terms: Object.fromEntries(terms) as ContractTerms }
}

export function withExtra({ templateId, terms }: JobContract, extra: string[]): JobContract {
  const kept = extra.filter(id => id !== templateId).slice(0, MOST_EXTRA)
  return { templateId, terms, ...(kept.length && { extra: kept }) }
}
