import { BOARD } from './board'
import { DEDUCTED_TAX } from './deducted-tax'
import { INCOME_TAX } from './income-tax'
import { LABOUR } from './labour'
import { LICENCES } from './licences'
import type { Obligation } from './obligation'
import { PAYROLL } from './payroll'
import { FILINGS } from './rjsc-filings'
import { VAT } from './vat'

/** All that companies in Bangladesh may have to file, pay, hold or renew, in the order of its ids. */
export const OBLIGATIONS: Obligation[] = [
  ...VAT,
  ...INCOME_TAX,
  ...DEDUCTED_TAX,
  ...PAYROLL,
  ...BOARD,
  ...FILINGS,
  ...LICENCES,
  ...LABOUR,
].sort((one, other) => one.id.localeCompare(other.id))

/** One of them as the law has it, for those who name it in their texts. */
export function obligation(id: Obligation['id']) {
  const found = OBLIGATIONS.find(one => one.id === id)
  if (!found) throw new Error(`The library has no ${id}`)
  return found
}
