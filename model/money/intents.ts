/*
 * Holds one table of what money can be for, and derives from it the ids, a lookup and the rules
 * that depend on an intent. The rows are type-checked where they are written, then read through
 * the wider `EntryIntent` type, so callers can ask each row for its optional fields. The functions
 * below take an intent or its id and tell whether a place goes with it, or whether the amount paid
 * has VAT inside. Payments to the government have their own table of accounts, to which the rules
 * of obligations point.
 */
import { type Poisha, poisha } from '../poisha'
import { type AccountType, accountOf, KEPT_THINGS } from './chart'
import type { PartyRole } from './party'
import type { PlaceKind } from './place'

/**
 * Direction is that of the entry, not of the company's cash: `personal_account` is 'out' although
 * the money leaves a director's own account.
 */
export type EntryDir = 'in' | 'out' | 'move'

/** What a form asks for, beside the amount, the day and the place. */
export type Asked =
  | 'party'
  | 'director'
  | 'who_paid'
  | 'dept'
  | 'person'
  | 'account'
  | 'asset'
  | 'vat_rate'
  | 'deposit'
  | 'kept'
  | 'withholding'
  | 'vat'

/** One thing that money can be for, in everybody's words. */
export interface EntryIntent {
  id: IntentId
  dir: EntryDir
  /**
   * Not unique: `other_in` and `other_out` are both "Something else", so only the id or the
   * direction tells them apart. `hasTyped` looks for a part of the label, so a new one with
   * "current" in it would also turn up for "rent", where the test expects a single row.
   */
  label: string
  /** the same, for people who look for it in Bangla */
  label_bn: string
  /**
   * More than a list of form fields: `hasVatInside` reads 'vat_rate' here, and then still wants an
   * income account. `other_out` asks for a rate, yet has VAT inside only when the account picked
   * is one of income.
   */
  asks: Asked[]
  /** the account it books to, where nobody picks one */
  account?: string
  /** the sorts of account to pick from */
  accounts?: AccountType[]
  /** what a new contact becomes */
  partyRole?: PartyRole
  /** for owners alone */
  owner?: true
}

/**
 * Rows that ask for 'account' are the ones with `accounts` to pick from; the type doesn't enforce
 * this, so keep the two together. Where a row has `account` too, as `sale` does, `hasVatInside`
 * falls back on it while nothing is picked. Rows with neither get their account another way: `tax`
 * asks which deposit it is, and `DEPOSITS` has an account for each.
 */
const INTENT_LIST = [
  {
    id: 'sale',
    dir: 'in',
    label: 'A sale',
    label_bn: 'বিক্রি',
    asks: ['party', 'account', 'vat_rate', 'kept', 'dept'],
    account: '4010',
    accounts: ['income'],
    partyRole: 'customer',
  },
  {
    id: 'customer_paid',
    dir: 'in',
    label: 'A customer paid what they owed',
    label_bn: 'ক্রেতা পাওনা টাকা দিল',
    asks: ['party', 'kept'],
    account: '1210',
    partyRole: 'customer',
  },
  {
    id: 'paid_ahead',
    dir: 'in',
    label: 'A customer paid ahead',
    label_bn: 'ক্রেতা অগ্রিম দিল',
    asks: ['party', 'kept'],
    account: '2210',
    partyRole: 'customer',
  },
  {
    id: 'owner_put_in',
    dir: 'in',
    label: 'Money a founder put in',
    label_bn: 'মালিক বা প্রতিষ্ঠাতা টাকা দিল',
    asks: [],
  },
  {
    id: 'loan_in',
    dir: 'in',
    label: 'A loan from a bank or lender',
    label_bn: 'ব্যাংক বা অন্য কারও ঋণ',
    asks: ['party'],
    account: '2040',
    partyRole: 'lender',
  },
  {
    id: 'director_paid_back',
    dir: 'in',
    label: 'A director paid back what they owed',
    label_bn: 'পরিচালক দেনা ফেরত দিল',
    asks: ['director'],
    account: '1240',
  },
  {
    id: 'staff_paid_back',
    dir: 'in',
    label: 'Somebody on the staff paid back an advance',
    label_bn: 'কর্মী অগ্রিম ফেরত দিল',
    asks: ['person'],
    account: '1230',
  },
  {
    id: 'refund',
    dir: 'in',
    label: 'A refund of something we paid',
    label_bn: 'আমাদের দেওয়া টাকা ফেরত',
    asks: ['party', 'account', 'vat', 'dept'],
    accounts: ['expense', 'asset'],
    partyRole: 'supplier',
  },
  {
    id: 'interest_in',
    dir: 'in',
    label: 'Interest from the bank',
    label_bn: 'ব্যাংকের সুদ',
    asks: ['kept'],
    account: '4080',
  },
  {
    id: 'personal_account_in',
    dir: 'in',
    label: "Company money that arrived in a director's own account",
    label_bn: 'কোম্পানির টাকা পরিচালকের নিজের অ্যাকাউন্টে এল',
    asks: ['party', 'account', 'vat_rate'],
    account: '4010',
    accounts: ['income', 'liability'],
    partyRole: 'customer',
  },
  {
    id: 'other_in',
    dir: 'in',
    label: 'Something else',
    label_bn: 'অন্য কিছু',
    asks: ['party', 'account', 'dept'],
    accounts: ['income', 'liability', 'asset'],
  },
  {
    id: 'cost',
    dir: 'out',
    label: 'A cost',
    label_bn: 'খরচ',
    asks: ['party', 'account', 'withholding', 'vat', 'dept'],
    accounts: ['expense'],
    partyRole: 'supplier',
  },
  {
    id: 'paid_bill',
    dir: 'out',
    label: "A supplier's bill",
    label_bn: 'সরবরাহকারীর বিল',
    asks: ['party', 'account', 'withholding', 'vat', 'dept'],
    accounts: ['expense', 'asset'],
    partyRole: 'supplier',
  },
  {
    id: 'rent',
    dir: 'out',
    label: 'Rent',
    label_bn: 'ভাড়া',
    asks: ['party', 'withholding', 'vat', 'dept'],
    account: '6020',
    partyRole: 'supplier',
  },
  { id: 'salary', dir: 'out', label: 'Salaries', label_bn: 'বেতন ও মজুরি', asks: ['dept'], account: '6010' },
  {
    id: 'asset',
    dir: 'out',
    label: 'Something the company keeps for years',
    label_bn: 'কয়েক বছর থাকবে এমন জিনিস, যেমন মেশিন',
    asks: ['party', 'asset', 'withholding', 'vat'],
    partyRole: 'supplier',
  },
  {
    id: 'supplier_owed',
    dir: 'out',
    label: 'A supplier was paid what we owed',
    label_bn: 'সরবরাহকারীর পাওনা শোধ',
    asks: ['party', 'withholding'],
    account: '2010',
    partyRole: 'supplier',
  },
  {
    id: 'tax',
    dir: 'out',
    label: 'Tax or VAT to the government',
    label_bn: 'সরকারকে কর বা ভ্যাট',
    asks: ['deposit'],
  },
  {
    id: 'bank_charge',
    dir: 'out',
    label: 'A bank charge',
    label_bn: 'ব্যাংক চার্জ',
    asks: ['vat'],
    account: '7010',
  },
  {
    id: 'loan_paid_back',
    dir: 'out',
    label: 'A loan paid back to a bank or lender',
    label_bn: 'ব্যাংক বা অন্য কারও ঋণ শোধ',
    asks: ['party'],
    account: '2040',
    partyRole: 'lender',
  },
  {
    id: 'paid_back',
    dir: 'out',
    label: 'Paid somebody back who paid for the company',
    label_bn: 'কোম্পানির হয়ে যে খরচ করেছে তাকে ফেরত',
    asks: ['who_paid', 'account', 'vat', 'dept'],
    accounts: ['expense', 'asset'],
  },
  {
    id: 'founder_money_back',
    dir: 'out',
    label: 'Money for shares or for a revenue share paid back',
    label_bn: 'শেয়ারের বা আয়ের ভাগের টাকা ফেরত',
    asks: ['party'],
    account: '2036',
  },
  {
    id: 'loan_director_back',
    dir: 'out',
    label: "A director's loan paid back",
    label_bn: 'পরিচালকের ঋণ শোধ',
    asks: ['director'],
    account: '2030',
  },
  {
    id: 'director_took',
    dir: 'out',
    label: 'A director took money',
    label_bn: 'পরিচালক টাকা নিল',
    asks: ['director'],
    account: '1240',
  },
  {
    id: 'advance',
    dir: 'out',
    label: 'An advance to staff',
    label_bn: 'কর্মীকে অগ্রিম',
    asks: ['person'],
    account: '1230',
  },
  {
    id: 'deposit_paid',
    dir: 'out',
    label: 'A deposit, or paid in advance',
    label_bn: 'জামানত বা আগাম দেওয়া',
    asks: ['party'],
    account: '1220',
    partyRole: 'supplier',
  },
  {
    id: 'personal_account',
    dir: 'out',
    label: 'A director paid a company cost from their own account',
    label_bn: 'পরিচালক নিজের অ্যাকাউন্ট থেকে কোম্পানির খরচ দিল',
    asks: ['party', 'account', 'withholding', 'vat', 'dept'],
    accounts: ['expense', 'asset'],
    partyRole: 'supplier',
  },
  {
    id: 'dividend',
    dir: 'out',
    label: 'A dividend',
    label_bn: 'লভ্যাংশ',
    asks: ['party', 'kept'],
    account: '3040',
    partyRole: 'shareholder',
    owner: true,
  },
  {
    id: 'other_out',
    dir: 'out',
    label: 'Something else',
    label_bn: 'অন্য কিছু',
    asks: ['party', 'account', 'vat_rate', 'dept'],
    accounts: ['expense', 'asset', 'liability', 'income'],
  },
  {
    id: 'move',
    dir: 'move',
    label: 'Moved between our accounts',
    label_bn: 'আমাদের এক অ্যাকাউন্ট থেকে আরেকটিতে',
    asks: [],
  },
] as const satisfies readonly (Omit<EntryIntent, 'id' | 'asks' | 'accounts'> & {
  /**
   * A plain string, because `IntentId` is itself derived from this list and can't also be what
   * checks it.
   */
  id: string
  /**
   * `as const` makes the arrays of the rows readonly, and those don't fit the mutable `Asked[]` of
   * `EntryIntent`; hence the looser shape here.
   */
  asks: readonly Asked[]
  accounts?: readonly AccountType[]
})[]

/**
 * The union of the literal ids above, which `as const` keeps from widening to string. A new row
 * extends it, and a misspelt id in the lists below doesn't compile.
 */
export type IntentId = (typeof INTENT_LIST)[number]['id']
/**
 * The same array, not a copy. The cast through `unknown` checks nothing, so it is the `satisfies`
 * above that catches a wrong row.
 */
export const INTENTS = INTENT_LIST as unknown as EntryIntent[]

/**
 * Of two rows with the same id the later would win silently, since neither the types nor the map
 * object to duplicates.
 */
const BY_ID = new Map(INTENTS.map(intent => [intent.id, intent]))
/**
 * Takes any string, as the cast is only for the type of the key; an id that isn't in the list
 * gives undefined, which callers have to handle.
 */
export const intentOf = (id: string) => BY_ID.get(id as IntentId)

const ANYWHERE: IntentId[] = ['owner_put_in', 'tax']
const THROUGH_A_DIRECTOR: IntentId[] = ['personal_account', 'personal_account_in']

/** A director's own account takes part only in what says so: its money is no company cash. */
export function placeFitsIntent(intent: IntentId, kind: PlaceKind) {
  // Has to come first: neither of these ids is in `THROUGH_A_DIRECTOR`, so the comparison below
  // would refuse them a personal account.
  if (ANYWHERE.includes(intent)) return true
  // Both must be true or both false. `personal_account` with a 'personal' place gives true ===
  // true and fits; `rent` with the same place gives false === true and doesn't, nor does
  // `personal_account` with any other kind.
  return THROUGH_A_DIRECTOR.includes(intent) === (kind === 'personal')
}

/** What a payment to the government settles. */
export const DEPOSITS = {
  salary_tds: { label: 'Salary tax (TDS)', account: '2140' },
  supplier_tds: { label: 'Supplier tax (TDS)', account: '2130' },
  supplier_vds: { label: 'Supplier VAT (VDS)', account: '2120' },
  vat: { label: 'VAT', account: '2110' },
  advance_tax: { label: 'Advance tax', account: '1340' },
} as const
export type Deposit = keyof typeof DEPOSITS

/** The obligations that a payment alone meets, by their rule; a return is filed as well. */
export const MET_BY_PAYING: Record<string, Deposit | 'salary'> = {
  'OB-001': 'salary',
  'OB-002': 'salary_tds',
  'OB-017': 'salary_tds',
  'OB-007': 'supplier_tds',
  'OB-008': 'supplier_tds',
  'OB-005': 'supplier_vds',
  'OB-042': 'supplier_vds',
}

/**
 * Keys are hundredths of a percent, as `vatInside` takes them: 11,500 poisha at 1500 hold 11,500 ×
 * 1500 / 11,500 = 1,500 of VAT. JavaScript lists such keys in ascending order, so a loop starts
 * with 0, not with 1500.
 */
export const VAT_RATES = { 1500: '15%', 750: '7.5%', 500: '5%', 0: 'None' } as const

/** The VAT within what was paid, at a rate in hundredths of a percent. */
export const vatInside = (gross: Poisha, rate: number) => poisha(Math.round((gross * rate) / (10_000 + rate)))

/**
 * A sale has VAT in it, also that of a machine, and so has what is paid back of one; what is owed, such as an advance, has
 * none.
 */
export const hasVatInside = ({ id, asks, account }: EntryIntent, picked = '') =>
  (asks.includes('vat_rate') && accountOf(picked || (account ?? ''))?.type === 'income') ||
  (id === 'other_in' && KEPT_THINGS.includes(picked))
