import type { FileData } from '../kernel/files'
import type { Traits } from '../traits'
import type { PayrollGradeLine } from './graded-pay'
import type { PaidMonth, PaidPeople } from './paid'
import type {
  OwnSlip,
  PayBrand,
  PayDoc,
  PayDocOrder,
  PayImage,
  PaySigner,
  SlipFigures,
  SlipsOrder,
  SlipsState,
} from './pay-documents'
import type { CostChoice, PayProfile, PayProfileDraft } from './pay-profile'
import type { Challan, ChallanChange } from './pay-year'
import type { BankFile, FundKind, PayHistoryEntry, RunAnswer } from './payroll-run'
import type { Sent, SentMonth, SentPart, SentProfiles, SentSheet, SentYear } from './short-names'
import type { TaxRules } from './tax-rules'

/** Months are "2026-12", income years begin with their July: "2026-07". */
export interface PayrollMethods {
  'payroll.tds.rules'(): TaxRulesAnswer
  /** the whole year, as somebody changed it */
  'payroll.tds.rules.save'(fy: string, rules: TaxRules): TaxRulesAnswer
  /** goes back to the built-in ones */
  'payroll.tds.rules.reset'(fy: string): TaxRulesAnswer

  /**
   * with the mark of what is known, or an empty one, only what that lacks, and no profiles; `inParts` leaves most of a long
   * sheet to `payroll.lines.page`
   */
  'legacy:apiPayLoad'(month: string, known?: string, inParts?: boolean): SentMonth
  /** one of the parts that the `rest` of a sheet names */
  'payroll.lines.page'(month: string, after: string): SentPart
  /** answers the month as it is then; `brief` is for whoever asks only for what changed */
  'legacy:apiPaySave'(month: string, sheet: SentSheet, brief?: boolean): SentMonth
  /** all, or what changed since a mark; the part that begins at a place, "0" at first */
  'payroll.profiles'(known?: string, after?: string): SentProfiles
  'payroll.profiles.get'(profile: string): Sent<PayProfile>
  'payroll.profiles.summary'(): { working: number; total: number }
  /** of everybody, or of one person; with the rows of all its months, or of some; `brief` without profiles */
  'legacy:apiPayYear'(july: string, profile?: string, months?: string[], brief?: boolean): SentYear
  /** what some months came to; those that nobody saved are left out */
  'payroll.paid.summary'(months: string[]): PaidMonth[]
  /** what everybody was paid in them together; the part that begins at a place, "0" at first */
  'payroll.paid.list'(months: string[], after: string): PaidPeople
  'payroll.requestApproval'(month: string): { asked: string[] }
  /** what bonuses and contributions were; refused when others changed the month since `seq` */
  'payroll.classify'(
    month: string,
    answers: Sent<RunAnswer>[],
    fund: FundKind | '',
    seq: number,
  ): { seq: number }
  'payroll.approve'(month: string, seq: number): { self: boolean }
  /** `isPaidOut` answers whether its pay has gone out */
  'payroll.void'(month: string, reason: string, isPaidOut?: boolean): void
  /** newest first */
  'payroll.history'(month: string): { items: PayHistoryEntry[] }

  /** only those that were changed; answers all profiles; `brief` is for whoever asks only for what changed */
  'legacy:apiPayEmpSave'(profiles: Sent<PayProfileDraft>[], brief?: boolean): SentProfiles
  'legacy:apiPayEmpStatus'(profile: string, left: boolean, brief?: boolean): SentProfiles
  'payroll.costDept'(profile: string, choice: CostChoice, brief?: boolean): SentProfiles
  /** whether they proved their tax return of an income year, "2025-26" */
  'legacy:apiPayPsr'(profile: string, year: string, on: boolean, brief?: boolean): SentProfiles
  /** the whole numbers; who asked, when and why is kept */
  'legacy:apiPayReveal'(profile: string, reason: string): { tin: string; acct: string }

  /** what somebody's grade pays on a day */
  'grades.payroll'(profile: string, day: string): PayrollGradeLine | null

  /** one person's file for the tax office's website */
  'legacy:apiPayEtds'(profile: string, month: string): FileData
  'payroll.sheet.pdf'(month: string): FileData
  /** of an approved month */
  'payroll.bank.file'(month: string): BankFile

  'legacy:apiPayDoc'(order: PayDocOrder): PayDoc
  /** as a file to print or keep; the activity says who issued it */
  'payroll.doc.pdf'(order: PayDocOrder): FileData
  'legacy:apiPaySend'(order: PayDocOrder): { to: string }
  /** of one that was sent, by its id among the documents */
  'legacy:apiPayDocVoid'(document: string, reason: string): void
  /** the caller's newest */
  'payroll.slip.mine'(): OwnSlip | null
  /** what each of the caller's pay slips says, as far as that was kept */
  'payroll.slips.figures'(): SlipFigures[]
  /** goes on by itself; whoever has theirs isn't sent it again */
  'payroll.slips.send'(order: SlipsOrder): SlipsState
  'payroll.slips.state'(month: string): SlipsState
  /** answers the income years it changed, by their July */
  'legacy:apiPayChallanSave'(changes: ChallanChange[]): { ch: Record<string, Record<string, Challan>> }

  'legacy:apiPayBrand'(): PayBrand
  'legacy:apiPayBrandSave'(signers: Record<'a' | 'b', PaySigner>): PayBrand
  'legacy:apiPayBrandImage'(image: PayImage, b64: string, name: string, mime: string): PayBrand
  'legacy:apiPayBrandImageRemove'(image: PayImage): PayBrand
}

export const payrollTraits = {
  'payroll.tds.rules': 'read',
  'payroll.history': 'read',
  'legacy:apiPayLoad': 'read',
  'payroll.lines.page': 'read apart',
  'payroll.paid.list': 'read apart',
  'payroll.profiles': 'read apart',
  'legacy:apiPayYear': 'read',
  'grades.payroll': 'read',
  'legacy:apiPayEtds': 'read apart',
  'payroll.sheet.pdf': 'read apart',
  'payroll.bank.file': 'read apart',
  'legacy:apiPayDoc': 'read apart',
  'payroll.slips.figures': 'read',
  'payroll.slips.state': 'read',
  'legacy:apiPayBrand': 'read',
} as const satisfies Traits<PayrollMethods>

export interface TaxRulesAnswer {
  years: TaxRules[]
  canEdit: boolean
  /** "2026-27" */
  current: string
}
