import type { BankLine } from '../../../model/money/bank-review'

/** What happens to one line, from the table and from the cards alike. */
export interface LineSteps {
  /** as it is suggested; `always` makes a rule of it */
  onAccept(line: BankLine, always?: boolean): void
  onPick(line: BankLine): void
  onVat(line: BankLine, vat_bp: number): void
  /** nothing for those who may not */
  onLeaveOut: ((line: BankLine) => void) | undefined
}
