import { MONTH_ABBR, MONTH_NAMES } from '../dates'

/** So often a rule is confirmed before it may record lines by itself. */
export const CONFIRMED = 5

type RuleStatus = 'learning' | 'ready' | 'live' | 'paused'

/** Where lines go whose description holds certain words. */
export interface SortingRule extends NewRule {
  id: string
  account_label: string
  status: RuleStatus
  confirmations: number
  active: boolean
  auto_post: boolean
  /** how many lines it recorded by itself */
  posted: number
}

export interface NewRule {
  name: string
  /** all of them must appear */
  words: string[]
  dir: 'in' | 'out'
  account_id: string
  /** the VAT in a sale or a refund; without it, as much as usual */
  vat_bp?: number | undefined
}

export const RULE_LOG_LABELS = {
  created: 'Made',
  edited: 'Changed',
  confirmed: 'Confirmed on a line',
  rejected: 'Turned down on a line',
  demoted: 'Sent back to learning',
  posted: 'Recorded a line by itself',
  undone: 'A line it recorded was undone',
  paused: 'Paused',
  resumed: 'Resumed',
  autopost_on: 'Allowed to record by itself',
  autopost_off: 'Stopped recording by itself',
} as const
export type RuleAction = keyof typeof RULE_LOG_LABELS

export interface RuleLogEntry {
  action: RuleAction
  by_name: string
  at: string
}

/** In capitals, each once: how rules compare words. */
export const ruleWords = (words: readonly string[]) => [
  ...new Set(words.map(word => word.trim().toUpperCase()).filter(word => word)),
]

export const sameConditions = (one: NewRule, other: NewRule) =>
  one.dir === other.dir &&
  one.account_id === other.account_id &&
  one.vat_bp === other.vat_bp &&
  ruleWords(one.words).join('\n') === ruleWords(other.words).join('\n')

const MONTHS = [...MONTH_NAMES, ...MONTH_ABBR].map(month => month.toUpperCase())
/** How money travelled, and what joins words: they are in everybody's lines. */
const COMMON =
  'AND THE FOR FROM WITH VIA POS ATM EFT BEFTN NPSB IBFT RTGS CHQ CHEQUE TRF TRANSFER PAYMENT PAID DEPOSIT WITHDRAWAL DEBIT CREDIT CARD CASH BDT TAKA LTD LIMITED BANK ACCOUNT REF TXN TRX'.split(
    ' ',
  )
const TELLS_NOTHING = new Set([...MONTHS, ...COMMON])

/** The words of a description that come again from month to month: no numbers, no months, nothing that any line could say. */
export const tellingWords = (description: string) =>
  (description.toUpperCase().match(/[\p{L}\p{M}\p{N}]+/gu) ?? []).filter(
    word => word.length > 2 && !/\p{N}/u.test(word) && !TELLS_NOTHING.has(word),
  )
