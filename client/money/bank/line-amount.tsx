import { formatForeign } from '../../../model/money-text'
import { poisha } from '../../../model/poisha'
import { mergeClasses } from '../../ui/merge-classes'
import { MoneyAmount } from '../kit/money-amount'

interface LineAmountProps {
  /** hundredths of the account's currency; less than nothing when money left */
  amount: number | null | undefined
  currency?: string | undefined
  /** a plus before what came in */
  signed?: boolean
  strong?: boolean
  className?: string
}

/** An amount as its statement has it, to the last poisha. */
export function LineAmount({ amount, currency = 'BDT', signed = false, strong, className }: LineAmountProps) {
  if (currency === 'BDT' || amount == null)
    return (
      <MoneyAmount
        p={amount == null ? null : poisha(amount)}
        decimals={2}
        signed={signed}
        {...(strong && { strong })}
        {...(className && { className })}
      />
    )
  const sign = amount < 0 ? '−' : signed && amount > 0 ? '+' : ''
  return (
    <span
      data-vexo-money=""
      className={mergeClasses('num whitespace-nowrap', strong && 'font-semibold', className)}
    >
      {sign}
      {formatForeign(currency, amount)}
    </span>
  )
}
