import type { BankLine } from '../../../model/money/bank-review'
import { SmallVatInside } from '../kit/vat-inside'

interface SaleVatProps {
  line: BankLine
  onChange(line: BankLine, vat_bp: number): void
}

/** How much VAT is booked once a suggested sale is accepted; nothing for what isn't one. */
export function SaleVat({ line, onChange }: SaleVatProps) {
  const decision = line.suggestion?.proposal.decision
  if (decision?.kind !== 'category' || decision.vat_bp === undefined) return null
  return <SmallVatInside rate={decision.vat_bp} onChange={rate => onChange(line, rate)} />
}

/** The line as somebody left it: with the VAT that they chose. */
export function withVat(line: BankLine, vat_bp: number | undefined): BankLine {
  const { suggestion } = line
  const decision = suggestion?.proposal.decision
  if (!suggestion || decision?.kind !== 'category' || vat_bp === undefined) return line
  const proposal = { ...suggestion.proposal, decision: { ...decision, vat_bp } }
  return { ...line, suggestion: { ...suggestion, proposal } }
}
