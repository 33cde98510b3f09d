import type { StatementLayout } from '../../../model/money/bank-layout'
import { type DoneWay, hasVat } from '../../../model/money/bank-review'
import { type NewRule, type RuleAction, tellingWords } from '../../../model/money/bank-rule'
import type { BalanceSource, ImportStatus, StatementProblem } from '../../../model/money/bank-statement'
import type { ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'
import { ModelReading } from './model-reading'
import type { TypedBalances } from './prove'
import type { ReadStatement } from './reading/read-rows'
import { RefusedProposals } from './refused-proposals'

/** A statement that somebody uploaded. */
export interface StatementFile {
  place: string
  name: string
  /** its content, by which the same file is known again */
  sha256: string
  document: string
  status: ImportStatus
  from: string
  to: string
  /** how many lines it brought */
  lines: number
  source: BalanceSource
  /** what the account held before its first line and after its last one; earlier versions kept only the latter */
  opening: number | null
  closing: number | null
  /** the day and the balance that it gave its account */
  balance: { day: string; amount: number } | null
  problem: StatementProblem | null
  by: string
  at: string
  /** older ones follow */
  catchUp?: boolean
}

export const Imports = kind<StatementFile>('acc_import', {
  area: 'money',
  history: true,
  columns: ['place', 'sha256', 'status', 'from', 'to', 'at'],
  indexes: [
    ['place', 'sha256'],
    ['place', 'status', 'from'],
    ['place', 'status', 'to'],
    ['status', 'at'],
    ['at'],
  ],
  upgrades: [file => ({ ...file, opening: null, closing: file.balance?.amount ?? null })],
})

/** The lines of a statement that an earlier one had brought. */
export const SharedLines = kind<{ lines: string[] }>('acc_import_shared', { area: null })

/** What was read from a statement that is kept aside; it goes once the statement is in the books. */
export interface KeptStatement {
  statement: ReadStatement
  /** nothing for a PDF */
  layout: StatementLayout | null
  table: string[][]
  typed: TypedBalances
  excluded: { row: number; reason: string; by: string }[]
  /** who corrected a row, once for each time */
  fixes: string[]
}

export const KeptStatements = kind<KeptStatement>('acc_import_rows', {
  area: null,
  personal: ['statement', 'table'],
})

/** How exports with the same titles are read. */
export const Layouts = kind<StatementLayout & { titles: string }>('acc_layout', {
  area: 'money',
  columns: ['titles'],
  indexes: [['titles']],
})

export interface BankLine {
  import: string
  place: string
  date: string
  /** in hundredths of its account's currency; less than nothing when money left */
  amount: number
  description: string
  ref: string
  /** what the account held after it */
  balance: number | null
  state: 'waiting' | 'sorted' | 'excluded'
  /** the entry that it is in the books with; of one that waits again, the one that was undone */
  journal: string
  /** those that were paid together with it, each with an entry of its own */
  others?: string[] | undefined
  /** that entry was there before */
  linked: boolean
  /** the words of its description that come again from month to month */
  like: string
  /** which way it was sorted; without anybody's tap it was `alone` */
  how: DoneWay | ''
  alone: boolean
  /** the rule that sorted it */
  rule: string
  /** why it was left out, or sorted so */
  reason: string
  by: string
  at: string
  /** its file was taken back: the same line may come in again */
  withdrawn: boolean
  /** the account that a model read in its description; empty where it couldn't tell */
  reading?: string
}

export const BankLines = kind<BankLine>('acc_bank_line', {
  area: 'money',
  history: true,
  personal: ['description', 'ref'],
  columns: ['import', 'place', 'date', 'amount', 'state', 'journal', 'like', 'how', 'alone', 'at'],
  lists: ['others'],
  indexes: [
    ['place', 'date', 'amount'],
    ['place', 'state', 'date'],
    ['place', 'state', 'amount'],
    ['state', 'date'],
    ['state', 'amount'],
    ['import', 'state'],
    ['journal', 'state'],
    ['like', 'state', 'date'],
    ['how', 'state', 'at'],
    ['alone', 'state', 'at'],
  ],
  upgrades: [
    line => ({ ...line, linked: false, like: likeKey(line) }),
    line => ({
      ...line,
      like: likeKey(line),
      how: line.state === 'sorted' ? 'hand' : '',
      alone: false,
      rule: '',
    }),
  ],
})

/** All entries that a line is in the books with. */
export const entriesOf = ({ journal, others = [] }: BankLine) => [journal, ...others]

/** The lines that some entries are in the books for, alone or with others. */
export const bankLinesOf = (call: ReadCall, entries: string[]) => [
  ...call.records(BankLines).find({ journal: { in: entries } }),
  ...entries.flatMap(id => call.records(BankLines).find({ others: { has: id } })),
]

export const dirOf = ({ amount }: Pick<BankLine, 'amount'>) => (amount > 0 ? 'in' : 'out')

/** The same payer or shop reads alike each time, but for numbers and months. */
export function likeKey({ amount, description }: Pick<BankLine, 'amount' | 'description'>) {
  const words = tellingWords(description).slice(0, 6)
  return words.length ? `${amount > 0 ? 'in' : 'out'} ${words.join(' ')}` : ''
}

/** A payment that somebody expects; nothing is in the books before its bank line comes. */
export interface ExpectedPayment {
  dir: 'in' | 'out'
  amount: number
  label: string
  ref: string
  account: string
  /** the VAT in a sale; without it, as much as usual */
  vat_bp?: number | undefined
  expectedOn: string
  state: 'open' | 'paid' | 'cancelled'
  /** the entry that it was paid with */
  journal: string
  /** of a part that was paid: where the rest is */
  partOf?: string
  by: string
}

export const ExpectedPayments = kind<ExpectedPayment>('acc_open_item', {
  area: 'money',
  history: true,
  columns: ['state', 'journal'],
  indexes: [['state'], ['journal']],
})

/** An account or wallet number of a contact: only its mark and its end are kept. */
export const PartyKeys = kind<{ party: string; mark: string; last4: string }>('acc_party_key', {
  area: 'money',
  history: true,
  columns: ['party', 'mark'],
  indexes: [['mark'], ['party']],
})

export interface Rule extends NewRule {
  /** lines on which somebody agreed */
  confirmations: number
  active: boolean
  /** records lines by itself */
  auto: boolean
  posted: number
  /** the VAT that an earlier version noted, whether or not somebody chose it */
  notedVat?: number | undefined
}

export const Rules = kind<Rule>('acc_rule', {
  area: 'money',
  history: true,
  upgrades: [
    // nobody said yet how much VAT is in what they record, so somebody looks at them first
    rule => (hasVat(rule.account_id, rule.dir) ? { ...rule, auto: false } : rule),
    ({ vat_bp: notedVat, ...rule }) => ({ ...rule, notedVat }),
  ],
})

export const RuleEvents = kind<{ rule: string; action: RuleAction; by: string; at: string }>(
  'acc_rule_event',
  {
    area: null,
    columns: ['rule', 'at'],
    indexes: [['rule', 'at']],
  },
)

export const bankKinds = [
  ModelReading,
  RefusedProposals,
  Rules,
  RuleEvents,
  Imports,
  SharedLines,
  KeptStatements,
  Layouts,
  BankLines,
  ExpectedPayments,
  PartyKeys,
]
