import type { Poisha } from '../poisha'
import { type AccountType, accountOf, CHART, isPay, KEPT_THINGS } from './chart'
import type { FounderKind } from './founder'
import { type Deposit, hasVatInside, type IntentId, intentOf } from './intents'
import { SOLD_ACCOUNTS } from './invoices'
import type { PaidPart, PayableItem } from './open-items'
import type { PlaceKind } from './place'

/** A line of a statement that waits until somebody says what it was. */
export interface BankLine {
  id: string
  value_date: string
  place_id: string
  place_name: string
  currency: string
  /** the account is a director's own */
  own: boolean
  /** in hundredths of its currency; less than nothing when money left */
  amount_p: number
  description: string
  ref: string
  suggestion?: BankSuggestion | undefined
}

export interface BankSuggestion {
  confidence: Confidence
  /** why, as a sentence */
  reason: string
  proposal: SortProposal
  /** what it may be as well */
  alternatives: SortProposal[]
  /** nothing says yet that all lines like this one are the same: somebody can */
  can_repeat: boolean
}

export type Confidence = 'sure' | 'likely' | 'guess'

/** What a line is, with the words that say so. */
export interface SortProposal {
  label: string
  decision: BankDecision
}

export type BankDecision =
  | {
      kind: 'category'
      account_id: string
      party_id?: string | undefined
      /** the VAT in a sale or a refund; without it, as much as usual */
      vat_bp?: number | undefined
      /** whose cost it is */
      dept_id?: string | undefined
    }
  /** pays what is open: all of each, or the parts that are told; `rest` is the account of what differs from that */
  | { kind: 'match'; keys: string[]; parts?: Record<string, PaidPart> | undefined; rest?: string | undefined }
  /** to or from another of the company's accounts, or a director's own */
  | { kind: 'transfer'; place_id: string; cur_amount_p?: number | undefined }
  /** an entry that is in the books already, or several that were paid together */
  | { kind: 'link'; journal_id: string; others?: string[] | undefined }
  | { kind: 'founder'; instrument_id?: string | undefined; new?: NewFounderMoney | undefined }
  | { kind: 'tax'; what: Deposit; challan: string }

/** What it goes to, and the VAT in it. */
export const proposalText = ({ label, decision }: SortProposal) =>
  decision.kind === 'category' && decision.vat_bp ? `${label} · ${decision.vat_bp / 100}% VAT` : label

export interface NewFounderMoney {
  kind: FounderKind
  person_id: string
  name: string
}

export interface Decided {
  /** the number of the entry that it was linked to */
  linked?: string
  /** the number of the entry that was made */
  journal_no?: string
  /** its month is closed: somebody approves it first */
  waits?: boolean
  /** whose money it is by the name on the line */
  customer?: string
  /** what somebody should know of it */
  warning?: string
}

/** By a reference, a sender that is known, a rule, or somebody's hand. */
export const DONE_WAYS = ['t1', 't2', 'rule', 'hand'] as const
export type DoneWay = (typeof DONE_WAYS)[number]

export interface AutoSortedLine extends BankLine {
  how: DoneWay
  reason: string
  journal_id: string
  journal_no: string
  /** what it went to */
  label: string
  /** the entry was there before the line */
  linked: boolean
}

export interface LeftOutLine extends BankLine {
  reason: string
  by_name: string
  /** with its whole file */
  taken_back: boolean
}

/** Lines of some days that nobody sorted yet, and what those most likely are that the books don't have. */
export interface LinesToSort {
  count: number
  /** less than nothing where money left */
  likely: { account_id: string; amount_p: Poisha }[]
}

export type ReviewFilter = 'all' | 'suggested' | 'unsorted'

export interface ReviewInbox {
  /** the oldest that wait */
  lines: BankLine[]
  /** all that wait */
  total_count: number
  /** whether a model may read what is left, and why not */
  vexo: { ok: boolean; why: string }
  /** statements that are kept aside */
  files: { id: string; place_name: string; file_name: string; problem: string }[]
  /** founder money whose terms nobody answered */
  founder: { id: string; name: string; kind: FounderKind; received_on: string }[]
  /** journals that credit share capital which the company book brings into the books too */
  twins: { journal_id: string; no: string; amount_p: Poisha; matches: string }[]
}

/** The other ways that one line can go. */
export interface SortWays {
  links: { id: string; others: string[]; entry_date: string; no: string; memo: string }[]
  instruments: { id: string; name: string; kind: FounderKind }[]
  people: { id: string; name: string }[]
  places: { id: string; name: string; kind: PlaceKind; holder_name: string; currency: string }[]
  items: PayableItem[]
  depts: { id: string; name: string }[]
  /** typed with the salaries, and in no entry yet */
  salary_challan: string
  /** the VAT that was claimed on the bills of whoever this is from */
  refund_vat_bp: number
}

/** A payment that is expected; its bank line is matched to it later. */
export interface OpenItem {
  key: string
  dir: 'in' | 'out'
  label: string
  ref: string
  /** the expected day, if any */
  date: string
  remaining_p: number
}

export interface NewOpenItem {
  dir: 'in' | 'out'
  amount_p: number
  label: string
  ref: string
  account_id: string
  /** the VAT in a sale or a refund; without it, as much as usual */
  vat_bp?: number | undefined
  expected_on: string
}

/** Said of a decision that would book the same money twice; whoever means it says so. */
export const ALREADY_THERE = 'already in the books for this amount'

/** What an entry is recorded as when a line goes to an account; nothing where a line can't go there. */
export function categoryIntent(code: string, dir: 'in' | 'out', isOwn: boolean): IntentId | undefined {
  const account = accountOf(code)
  if (!account || account.control) return undefined
  const intent = isOwn ? (dir === 'in' ? 'personal_account_in' : 'personal_account') : usualIntent(code, dir)
  const { accounts = [], asks = [] } = intentOf(intent) ?? {}
  return !asks.includes('account') || accounts.includes(account.type) ? intent : undefined
}

/** Money for what was sold has VAT in it, and so has what comes back of a purchase. */
export const hasVat = (code: string, dir: 'in' | 'out', isOwn = false) =>
  isSold(code, dir, isOwn) || isRefund(code, dir, isOwn)

export function isSold(code: string, dir: 'in' | 'out', isOwn = false) {
  const intent = intentOf(categoryIntent(code, dir, isOwn) ?? '')
  return Boolean(intent && [...SOLD_ACCOUNTS, ...KEPT_THINGS].includes(code) && hasVatInside(intent, code))
}

export const isRefund = (code: string, dir: 'in' | 'out', isOwn = false) =>
  categoryIntent(code, dir, isOwn) === 'refund' && !isPay(code)

/** Costs can be a department's. */
export function hasDepartment(code: string, dir: 'in' | 'out', isOwn: boolean) {
  const intent = intentOf(categoryIntent(code, dir, isOwn) ?? '')
  return dir === 'out' && Boolean(intent?.asks.includes('dept'))
}

const FIRST: Record<'in' | 'out', AccountType[]> = {
  in: ['income', 'liability', 'equity', 'asset', 'expense'],
  out: ['expense', 'asset', 'liability', 'equity', 'income'],
}

/** Where money that came in or left can go, the likely sorts of account first. */
export const categoriesFor = (dir: 'in' | 'out', isOwn: boolean) =>
  FIRST[dir].flatMap(type =>
    CHART.filter(account => account.type === type && categoryIntent(account.code, dir, isOwn)),
  )

function usualIntent(code: string, dir: 'in' | 'out'): IntentId {
  const type = accountOf(code)?.type
  if (dir === 'in') {
    if (code === '2210') return 'paid_ahead'
    if (type === 'expense') return 'refund'
    return SOLD_ACCOUNTS.includes(code) ? 'sale' : 'other_in'
  }
  if (isPay(code)) return 'salary'
  if (KEPT_THINGS.includes(code)) return 'asset'
  return type === 'expense' ? 'cost' : 'other_out'
}
