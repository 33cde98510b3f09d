/**
 * Holds the fixed list of ledger accounts and the questions other code asks about an account by
 * its code. Rows are made by two small builders, one for accounts that can be picked and one for
 * those the books keep by themselves, and a map indexed by code is filled from the list once, at
 * load. Lookups by code go through that map, while searches by pattern walk the list and so keep
 * its order. Smaller lists of codes mark groups that need their own treatment, such as pay or
 * things kept for years. The bank review code leans on all this to decide where a line may go and
 * what it is recorded as.
 */
export type AccountType = 'asset' | 'liability' | 'equity' | 'income' | 'expense'

/** An account of the books; `code` names it everywhere. */
export interface LedgerAccount {
  /**
   * A string, compared exactly. The same codes are written out again in the lists below and in
   * `usualIntent`, which tests for 2210, so a code changed in one place must change in the others
   * too.
   */
  code: string
  /**
   * Words to show; the lookups here go by `code`, not by this.
   */
  label: string
  /** what people look for who write Bangla; only of those that can be picked */
  label_bn: string
  /**
   * Steers sorting as well as grouping: on a company account, `usualIntent` makes money out to
   * 6020 a `cost` and money in a `refund`, because its type is `expense`. It is given for each
   * row, not worked out from the code's first digit.
   */
  type: AccountType
  /** the books keep it by themselves: nobody picks it */
  control?: true
}

/**
 * `code` and `label` are both plain strings, so the compiler doesn't notice when they are swapped.
 */
const account = (code: string, label: string, type: AccountType, label_bn: string): LedgerAccount => ({
  ...{ code, label, label_bn, type },
})
/**
 * Builds on `account` and adds the flag. `categoryIntent` returns nothing for a flagged account,
 * which also keeps it out of `categoriesFor`.
 */
const control = (code: string, label: string, type: AccountType): LedgerAccount => ({
  ...account(code, label, type, ''),
  control: true,
})

/** Every company begins with the same accounts, so that reports and rules can name them. */
export const CHART: LedgerAccount[] = [
  account('1010', 'Computers and equipment', 'asset', 'কম্পিউটার ও যন্ত্রপাতি'),
  account('1020', 'Furniture and fittings', 'asset', 'আসবাবপত্র'),
  account('1030', 'Machinery', 'asset', 'মেশিন'),
  account('1040', 'Vehicles', 'asset', 'গাড়ি'),
  account('1050', 'Land and buildings', 'asset', 'জমি ও দালান'),
  account('1060', 'Software', 'asset', 'সফটওয়্যার'),
  account('1070', 'Office improvements', 'asset', 'অফিসের সাজসজ্জা'),
  control('1110', 'Bank accounts', 'asset'),
  control('1120', 'Mobile wallets', 'asset'),
  control('1130', 'Cash', 'asset'),
  control('1140', 'Cards and gateways', 'asset'),
  control('1170', 'Held by directors', 'asset'),
  control('1210', 'Customers', 'asset'),
  account('1220', 'Deposits and advances paid', 'asset', 'জামানত ও দেওয়া অগ্রিম'),
  control('1230', 'Advances to staff', 'asset'),
  control('1240', 'Owed by directors', 'asset'),
  control('1310', 'VAT to claim back', 'asset'),
  control('1320', 'VAT kept by customers', 'asset'),
  control('1330', 'Tax kept by customers', 'asset'),
  control('1340', 'Income tax paid ahead', 'asset'),
  account('1350', 'Costs paid ahead', 'asset', 'আগাম দেওয়া খরচ'),
  account('1410', 'Stock', 'asset', 'মজুদ মাল'),
  control('2010', 'Suppliers', 'liability'),
  control('2015', 'Owed to staff', 'liability'),
  control('2020', 'Salaries to pay', 'liability'),
  account('2025', 'Provident fund to pay', 'liability', 'ভবিষ্য তহবিল'),
  account('2026', 'Gratuity fund to pay', 'liability', 'গ্র্যাচুইটি তহবিল'),
  control('2027', 'Commission to pay', 'liability'),
  account('2028', 'Workers’ share of the profit to pay', 'liability', 'শ্রমিকদের মুনাফার অংশ'),
  control('2030', 'Loans from directors', 'liability'),
  control('2031', 'Paid for the company by directors', 'liability'),
  control('2035', 'Revenue-share financing', 'liability'),
  control('2036', 'Share money, refundable', 'liability'),
  control('2040', 'Loans from banks and lenders', 'liability'),
  control('2110', 'VAT on sales', 'liability'),
  control('2120', 'VAT kept from suppliers', 'liability'),
  control('2130', 'Tax kept from suppliers', 'liability'),
  control('2140', 'Tax kept from salaries', 'liability'),
  control('2150', 'VAT on services from abroad', 'liability'),
  account('2160', 'Income tax', 'liability', 'আয়কর'),
  account('2210', 'Paid ahead by customers', 'liability', 'ক্রেতার দেওয়া অগ্রিম'),
  control('3010', 'Paid-up shares', 'equity'),
  control('3020', 'Share money (shares issued)', 'equity'),
  control('3030', 'Share premium', 'equity'),
  control('3040', 'Earned and kept', 'equity'),
  control('3060', 'Opening balances to confirm', 'equity'),
  account('4010', 'Services', 'income', 'সেবা বিক্রি'),
  account('4020', 'Goods', 'income', 'পণ্য বিক্রি'),
  account('4030', 'Software and subscriptions', 'income', 'সফটওয়্যার ও সাবস্ক্রিপশন বিক্রি'),
  account('4080', 'Bank interest', 'income', 'ব্যাংকের সুদ'),
  account('4090', 'Other income', 'income', 'অন্যান্য আয়'),
  account('5010', 'Goods and materials', 'expense', 'পণ্য ও কাঁচামাল'),
  account('5020', 'Delivery', 'expense', 'ডেলিভারি ও কুরিয়ার'),
  account('5030', 'Subcontractors', 'expense', 'সাব-কন্ট্রাক্টর'),
  account('6010', 'Salaries', 'expense', 'বেতন ও মজুরি'),
  account('6011', 'Festival bonus', 'expense', 'ঈদ বোনাস, উৎসব ভাতা'),
  account('6012', 'Performance bonus', 'expense', 'কাজের বোনাস'),
  account('6013', 'Commission', 'expense', 'কমিশন'),
  account('6015', 'Staff benefits', 'expense', 'কর্মীদের সুবিধা'),
  account('6020', 'Rent', 'expense', 'ভাড়া'),
  account('6030', 'Electricity, gas and water', 'expense', 'বিদ্যুৎ, গ্যাস ও পানির বিল'),
  account('6040', 'Phone and internet', 'expense', 'ফোন ও ইন্টারনেট'),
  account('6050', 'Software and hosting', 'expense', 'সফটওয়্যার ও হোস্টিং'),
  account('6060', 'Marketing', 'expense', 'বিজ্ঞাপন ও প্রচার'),
  account('6070', 'Travel and transport', 'expense', 'যাতায়াত ও পরিবহন'),
  account('6080', 'Food and guests', 'expense', 'খাবার ও আপ্যায়ন'),
  account('6090', 'Office supplies', 'expense', 'অফিসের জিনিসপত্র'),
  account('6100', 'Repairs and upkeep', 'expense', 'মেরামত ও রক্ষণাবেক্ষণ'),
  account('6110', 'Lawyers, auditors and advisers', 'expense', 'উকিল, নিরীক্ষক ও পরামর্শক'),
  account('6120', 'Licences and government fees', 'expense', 'লাইসেন্স ও সরকারি ফি'),
  account('6130', 'Insurance', 'expense', 'বীমা'),
  account('6140', 'Training', 'expense', 'প্রশিক্ষণ'),
  control('6150', 'Tax paid for suppliers', 'expense'),
  control('6160', 'Depreciation', 'expense'),
  account('6190', 'Other costs', 'expense', 'অন্যান্য খরচ'),
  account('7010', 'Bank charges', 'expense', 'ব্যাংক চার্জ'),
  account('7020', 'Interest', 'expense', 'ঋণের সুদ'),
  account('7030', 'Exchange rate differences', 'expense', 'বিনিময় হারের পার্থক্য'),
  account('7035', 'Workers’ share of the profit (WPPF)', 'expense', 'শ্রমিকদের মুনাফার অংশ'),
  account('7040', 'Income tax of the year', 'expense', 'বছরের আয়কর'),
]

/**
 * Filled once from the finished list, so it must stand after `CHART`. If two rows had the same
 * code, the later one would win here, while a walk through `CHART` would still meet both.
 */
const BY_CODE = new Map(CHART.map(one => [one.code, one]))

/**
 * Undefined for a code that isn't in the chart; callers have to allow for that.
 */
export const accountOf = (code: string) => BY_CODE.get(code)
/**
 * An unknown code comes back as it is, so there is still something to show.
 */
export const accountLabel = (code: string) => BY_CODE.get(code)?.label ?? code

/**
 * The cost side of commission; what is still owed of it has its own account, 2027.
 */
export const COMMISSION = '6013'
/** What people earned, whose payment settles what they are owed. */
export const PAY = ['6010', '6011', '6012', COMMISSION]
/**
 * `usualIntent` asks this before it looks at the type: money out to 6011 becomes `salary`, though
 * its type alone would make it `cost`. `isRefund` uses it to leave pay out when money comes in.
 */
export const isPay = (code: string) => PAY.includes(code)

/** What a company keeps for years; bought, it is no cost yet. */
export const KEPT_THINGS = ['1010', '1020', '1030', '1040', '1050', '1060', '1070']

/** Owed by or to somebody by name: without one, no payment settles it. */
export const isOwedByName = (code: string) => OWED_BY_NAME.includes(code)
/**
 * Both are control accounts, so a bank line can't be sorted to them as a category.
 */
export const OWED_BY_NAME = ['1210', '2010']

/** What lies in a bank, a cash box or with a director moves with its place, never by the account alone. */
export const isHeldInPlaces = (code: string) => /^11[1-7]0$/.test(code)

/**
 * Codes in chart order, control accounts included: `/^70/` gives 7010, 7020, 7030, 7035 and 7040.
 * Anchor the pattern, since `/10/` also finds 2110. Pass it without the `g` flag, with which
 * `test` remembers its last position and can skip codes.
 */
export const codesLike = (pattern: RegExp) =>
  CHART.filter(({ code }) => pattern.test(code)).map(({ code }) => code)
