import type { Poisha } from '../poisha'
import type { LineEvidence } from './evidence'

export const PLACE_KINDS = {
  bank: { label: 'Bank account', choice: 'Bank account', account: '1110' },
  bkash: { label: 'bKash', choice: 'bKash', account: '1120' },
  nagad: { label: 'Nagad', choice: 'Nagad', account: '1120' },
  rocket: { label: 'Rocket', choice: 'Rocket', account: '1120' },
  cash: { label: 'Cash box', choice: 'Another cash box', account: '1130' },
  petty: { label: 'Petty cash', choice: 'Petty cash', account: '1130' },
  card: { label: 'Card', choice: 'Company card', account: '1140' },
  gateway: { label: 'Payment gateway', choice: 'Payment gateway (AamarPay, SSLCommerz)', account: '1140' },
  personal: {
    label: "Director's own account",
    choice: "A director's own account used for company money",
    account: '1170',
  },
} as const
export type PlaceKind = keyof typeof PLACE_KINDS

/** What a place with statements of its own says of itself. */
export const hasBank = (kind: PlaceKind) => kind === 'bank' || kind === 'personal'
export const isCashBox = (kind: PlaceKind) => kind === 'cash' || kind === 'petty'

/** A cash credit or a company card can be: the bank lent what was drawn beyond nothing. */
export const canBeOverdrawn = (kind: PlaceKind) => kind === 'bank' || kind === 'card'
export const OVERDRAWABLE: string[] = [PLACE_KINDS.bank.account, PLACE_KINDS.card.account]

/** Whether people can be paid out of it: they get taka, and from the company. */
export const paysPeople = ({ kind, currency }: Pick<MoneyPlace, 'kind' | 'currency'>) =>
  currency === 'BDT' && !['personal', 'card', 'gateway'].includes(kind)

export const PLACE_CURRENCIES = { BDT: 'Taka', USD: 'US dollar', EUR: 'Euro', GBP: 'Pound' } as const

/** Where company money lies; a director's own account holds it for the company, or shows what the company owes them. */
export interface MoneyPlace {
  id: string
  kind: PlaceKind
  name: string
  currency: string
  bank: string
  branch: string
  number_last4: string
  /** whose own account it is */
  holder_name: string
  holder_party_id: string
  balance_p: Poisha
  /** the balance in its own currency, in hundredths */
  fc_p?: number
  /** what the books added since the last known balance */
  since_p: Poisha
  /** the day of the last known balance, and where that comes from */
  as_of: string
  as_of_kind: 'statement' | 'counted' | 'book'
  /** the last balance somebody gave for it, in taka */
  statement_p: Poisha | null
  /** more than a week old */
  stale: boolean
  /** false when the books differ from the last known balance */
  matches: boolean
  /** lines of that statement that wait: until they are sorted, the books can't say the same */
  to_sort: number
  closed_on: string
  /** payments of open months that nothing proves, where it is a director's own account */
  unproven: number
}

export interface PlacesSummary {
  /** open and closed */
  places: MoneyPlace[]
  cash_p: Poisha
  stale: { name: string }[]
  /** less than nothing when the company owes them */
  held_by_directors_p: Poisha
  warnings: string[]
}

export interface NewPlace {
  kind: PlaceKind
  name: string
  bank: string
  last4: string
  currency: string
  /** whose own account it is */
  holder_person_id: string
}

export interface PlaceDetail {
  place: MoneyPlace & {
    /** what of a director's own account became a loan by now */
    converted_p: Poisha
    /** taka for one of its currency, as the books carry it */
    carried_rate?: string
    entries: number
    last_entry: string
  }
  /** `statement`: storing one */
  can: { record: boolean; finance: boolean; statement: boolean }
  /** the caller's own account */
  holder: boolean
  consent: HolderConsent
  warnings: string[]
  /** newest first */
  lines: PlaceLine[]
  next?: string | undefined
  /** changed and deleted ones that are left out */
  hidden: number
}

export interface PlaceLine {
  journal_id: string
  no: string
  entry_date: string
  /** less than nothing when money left */
  amount_p: Poisha
  cur: string
  /** the same in the place's currency, in hundredths */
  fc: number
  text: string
  /** where the money came from or went */
  other: string
  attachments: number
  /** nothing for what needs no papers */
  evidence: LineEvidence | ''
  /** takes the place of one that was changed */
  corrects: boolean
  undone: boolean
  reversal: boolean
}

/** A director's own account as its holder sees it. */
export interface HeldAccount {
  id: string
  name: string
  last4: string
  /** the day for which the books give a balance */
  day: string
  /** as the account's own statement would have it */
  balance_p: Poisha
  /** what is left of it where part became a loan */
  after_conversions_p: Poisha | null
  last_confirmed: { as_of: string; by_name: string } | null
  consent: HolderConsent
}

/** What somebody lets others do with their own account. */
export interface HolderConsent {
  /** colleagues who record money store its statements */
  statements: boolean
  /** an AI model reads what the bank wrote of its lines */
  descriptions: boolean
}
