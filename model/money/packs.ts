import type { FileData } from '../kernel/files'
import type { Poisha } from '../poisha'
import type { Traits } from '../traits'
import type { ReportDataset, ReportLine } from './reports'

/** What a particular reader asks for, and the time it is about. */
export const PACKS = {
  mgmt: { label: 'Management accounts', over: 'month' },
  investor: { label: 'Investor pack', over: 'month' },
  lender: { label: 'Lender pack', over: 'day' },
  tax: { label: 'Tax pack', over: 'dates' },
  audit: { label: 'Audit pack', over: 'day' },
} as const satisfies Record<string, { label: string; over: 'month' | 'day' | 'dates' }>
export type PackKind = keyof typeof PACKS

export const isPackKind = (kind: string | undefined): kind is PackKind =>
  Boolean(kind && Object.hasOwn(PACKS, kind))

/** Nothing means last month, today, or this year so far, as the pack has it. */
export interface PackParams {
  from?: string | undefined
  to?: string | undefined
}

export interface ReportPack extends Pick<ReportDataset, 'company' | 'basis' | 'params' | 'stamp' | 'checks'> {
  title: string
  sections: PackSection[]
  /** what people cost is one line in each part: the reader may not see more of their pay */
  hides_people: boolean
}

export interface PackSection {
  heading: string
  intro: string
  figures: PackFigure[]
  tables: PackTable[]
}

export interface PackFigure {
  label: string
  /** an amount, or what else it comes to */
  value_p?: Poisha
  text?: string
  explain: string
  /** how it is worked out */
  formula?: string
}

export interface PackTable {
  title: string
  columns: string[]
  rows: Pick<ReportLine, 'key' | 'label' | 'code' | 'level' | 'kind' | 'values_p'>[]
}

export const HIDDEN_PEOPLE = 'People cost stands in one line: its details need the Payroll permission.'

export interface PackMethods {
  'acc.pack.get'(kind: PackKind, params: PackParams): ReportPack
  'acc.pack.pdf'(kind: PackKind, params: PackParams): FileData
  /** a workbook */
  'acc.pack.xlsx'(kind: PackKind, params: PackParams): FileData
}

export const packTraits = {
  'acc.pack.pdf': 'read apart',
  'acc.pack.xlsx': 'read apart',
} as const satisfies Traits<PackMethods>
