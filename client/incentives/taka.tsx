import { formatTaka } from '../../model/money-text'
import { mergeClasses } from '../ui/merge-classes'

/** An amount earned; red below nothing, and left out by the assistant's page reader. */
export const Taka = ({ amount, className }: { amount: number; className?: string }) => (
  <span
    data-vexo-money=""
    className={mergeClasses('num whitespace-nowrap', amount < 0 && 'text-bad', className)}
  >
    {formatTaka(amount)}
  </span>
)
