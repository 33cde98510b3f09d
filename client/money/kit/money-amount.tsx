import { formatForeign, formatMoney } from '../../../model/money-text'
import type { Poisha } from '../../../model/poisha'
import { AnimatedNumber } from '../../ui/animated-number'
import { mergeClasses } from '../../ui/merge-classes'

interface MoneyAmountProps {
  p: Poisha | null | undefined
  strong?: boolean
  /** a plus before what came in */
  signed?: boolean
  /** red for less than nothing */
  tone?: boolean
  decimals?: 0 | 2
  compact?: boolean
  /** rolls to its value */
  roll?: boolean
  /** the same amount in the currency of its account, in hundredths */
  cur?: string | undefined
  fc?: number | undefined
  className?: string
}

/** An amount of money; the assistant's page reader leaves it out. */
export function MoneyAmount({
  p,
  strong,
  signed,
  tone,
  decimals = 0,
  compact = false,
  roll,
  cur,
  fc,
  className,
}: MoneyAmountProps) {
  const look = mergeClasses(
    'num whitespace-nowrap',
    strong && 'font-semibold',
    tone && p && p < 0 && 'text-bad',
    className,
  )
  if (p == null)
    return (
      <span data-vexo-money="" className="text-muted">
        —
      </span>
    )
  const taka = formatMoney(p, { decimals, compact })
  const plus = signed && p > 0 ? '+' : ''
  if (cur && cur !== 'BDT' && fc)
    return (
      <span data-vexo-money="" className={look}>
        {plus || (fc < 0 ? '−' : '')}
        {formatForeign(cur, fc)} <span className="font-normal text-compact text-muted">· {taka}</span>
      </span>
    )
  return (
    <span data-vexo-money="" className={look}>
      {plus}
      {roll ? <AnimatedNumber value={taka} /> : taka}
    </span>
  )
}
