import { formatTaka } from '../../../model/money-text'
import { AnimatedNumber } from '../animated-number'
import { mergeClasses } from '../merge-classes'

interface TakaAmountProps {
  n: number
  strong?: boolean
  /** rolls to its value */
  roll?: boolean
  className?: string
}

/** An amount, red when money is missing; the sign stays even where it rounds to nothing. */
export function TakaAmount({ n, strong = false, roll = false, className }: TakaAmountProps) {
  const look = mergeClasses(
    'num whitespace-nowrap',
    n < 0 && 'text-bad',
    strong && 'font-semibold',
    className,
  )
  return (
    <span data-vexo-money="" className={look}>
      {roll ? <AnimatedNumber value={n} format={signedTaka} /> : signedTaka(n)}
    </span>
  )
}

const signedTaka = (amount: number) => `${amount < 0 ? '−' : ''}${formatTaka(Math.abs(amount))}`
