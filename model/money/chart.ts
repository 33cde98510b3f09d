export type AccountType = 'asset' | 'liability' | 'equity' | 'income' | 'expense'

/** An account of the books; `code` names it everywhere. */
export interface LedgerAccount {
  code: string
  label: string
  type: AccountType
  /** the books keep it by themselves: nobody picks it */
  control?: true
}

const account = (code: string, label: string, type: AccountType): LedgerAccount => ({ code, label, type })
const control = (code: string, label: string, type: AccountType): LedgerAccount => ({
  ...account(code, label, type),
  control: true,
})

/** Every company begins with the same accounts, so that reports and rules can name them. */
export const CHART: LedgerAccount[] = [
  account('1010', 'Computers and equipment', 'asset'),
  account('1020', 'Furniture and fittings', 'asset'),
  account('1030', 'Machinery', 'asset'),
  account('1040', 'Vehicles', 'asset'),
  account('1050', 'Land and buildings', 'asset'),
  account('1060', 'Software', 'asset'),
  account('1070', 'Office improvements', 'asset'),
  control('1110', 'Bank accounts', 'asset'),
  control('1120', 'Mobile wallets', 'asset'),
  control('1130', 'Cash', 'asset'),
  control('1140', 'Cards and gateways', 'asset'),
  control('1170', 'Held by directors', 'asset'),
  control('1210', 'Customers', 'asset'),
  account('1220', 'Deposits and advances paid', 'asset'),
  control('1230', 'Advances to staff', 'asset'),
  control('1240', 'Owed by directors', 'asset'),
  control('1310', 'VAT to claim back', 'asset'),
  control('1320', 'VAT kept by customers', 'asset'),
  control('1330', 'Tax kept by customers', 'asset'),
  control('1340', 'Income tax paid ahead', 'asset'),
  account('1350', 'Costs paid ahead', 'asset'),
  account('1410', 'Stock', 'asset'),
  control('2010', 'Suppliers', 'liability'),
  control('2015', 'Owed to staff', 'liability'),
  control('2020', 'Salaries to pay', 'liability'),
  account('2025', 'Provident fund to pay', 'liability'),
  account('2026', 'Gratuity fund to pay', 'liability'),
  control('2027', 'Commission to pay', 'liability'),
  account('2028', 'Workers’ share of the profit to pay', 'liability'),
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
  account('2160', 'Income tax', 'liability'),
  account('2210', 'Paid ahead by customers', 'liability'),
  control('3010', 'Paid-up shares', 'equity'),
  control('3020', 'Share money (shares issued)', 'equity'),
  control('3030', 'Share premium', 'equity'),
  control('3040', 'Earned and kept', 'equity'),
  control('3060', 'Opening balances to confirm', 'equity'),
  account('4010', 'Services', 'income'),
  account('4020', 'Goods', 'income'),
  account('4030', 'Software and subscriptions', 'income'),
  account('4080', 'Bank interest', 'income'),
  account('4090', 'Other income', 'income'),
  account('5010', 'Goods and materials', 'expense'),
  account('5020', 'Delivery', 'expense'),
  account('5030', 'Subcontractors', 'expense'),
  account('6010', 'Salaries', 'expense'),
  account('6011', 'Festival bonus', 'expense'),
  account('6012', 'Performance bonus', 'expense'),
  account('6013', 'Commission', 'expense'),
  account('6015', 'Staff benefits', 'expense'),
  account('6020', 'Rent', 'expense'),
  account('6030', 'Electricity, gas and water', 'expense'),
  account('6040', 'Phone and internet', 'expense'),
  account('6050', 'Software and hosting', 'expense'),
  account('6060', 'Marketing', 'expense'),
  account('6070', 'Travel and transport', 'expense'),
  account('6080', 'Food and guests', 'expense'),
  account('6090', 'Office supplies', 'expense'),
  account('6100', 'Repairs and upkeep', 'expense'),
  account('6110', 'Lawyers, auditors and advisers', 'expense'),
  account('6120', 'Licences and government fees', 'expense'),
  account('6130', 'Insurance', 'expense'),
  account('6140', 'Training', 'expense'),
  control('6150', 'Tax paid for suppliers', 'expense'),
  control('6160', 'Depreciation', 'expense'),
  account('6190', 'Other costs', 'expense'),
  account('7010', 'Bank charges', 'expense'),
  account('7020', 'Interest', 'expense'),
  account('7030', 'Exchange rate differences', 'expense'),
  account('7035', 'Workers’ share of the profit (WPPF)', 'expense'),
  account('7040', 'Income tax of the year', 'expense'),
]

const BY_CODE = new Map(CHART.map(one => [one.code, one]))

export const accountOf = (code: string) => BY_CODE.get(code)
export const accountLabel = (code: string) => BY_CODE.get(code)?.label ?? code

export const COMMISSION = '6013'
/** What people earned, whose payment settles what they are owed. */
export const PAY = ['6010', '6011', '6012', COMMISSION]
export const isPay = (code: string) => PAY.includes(code)

/** What a company keeps for years; bought, it is no cost yet. */
export const KEPT_THINGS = ['1010', '1020', '1030', '1040', '1050', '1060', '1070']

/** Owed by or to somebody by name: without one, no payment settles it. */
export const isOwedByName = (code: string) => OWED_BY_NAME.includes(code)
export const OWED_BY_NAME = ['1210', '2010']

/** What lies in a bank, a cash box or with a director moves with its place, never by the account alone. */
export const isHeldInPlaces = (code: string) => /^11[1-7]0$/.test(code)

export const codesLike = (pattern: RegExp) =>
  CHART.filter(({ code }) => pattern.test(code)).map(({ code }) => code)
