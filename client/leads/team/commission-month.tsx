/*
 * Shows one month of commission as a row that folds out into the lines behind it. The row holds
 * the net sum and, on wider screens, a bar of what was earned and taken back, scaled against the
 * best month so that rows can be compared. Whether it is open is not kept here: the caller passes
 * isOpen and changes it in onToggle. A month without data still gets its row, muted and disabled,
 * with a net of 0.
 */
import { ChevronDown } from 'lucide-react'
import { shortDay } from '../../../model/dates'
import type { CommissionLine, CommissionOf } from '../../../model/leads/commission'
import { formatTaka } from '../../../model/money-text'
import { mergeClasses } from '../../ui/merge-classes'

interface CommissionMonthProps {
  name: string
  /** none where nothing was earned or taken back */
  month: CommissionOf['months'][string] | undefined
  /** earned in the best month */
  most: number
  isOpen: boolean
  onToggle(): void
}

export function CommissionMonth({ name, month, most, isOpen, onToggle }: CommissionMonthProps) {
  // Net can be below zero when more was taken back than earned, which turns the sum red.
  const net = month?.net ?? 0
  return (
    <div className="border-line border-t">
      <button
        type="button"
        disabled={!month}
        aria-expanded={isOpen}
        onClick={onToggle}
        className="no-hit grid min-h-11 w-full grid-cols-[1fr_auto_1rem] items-center gap-3 px-4 text-left enabled:hover:bg-hover sm:grid-cols-[6rem_1fr_7rem_1rem]"
      >
        <span className={month ? '' : 'text-muted'}>{name}</span>
        <EarnedBar earned={month?.earned ?? 0} clawback={month?.clawback ?? 0} most={most} />
        <span className={mergeClasses('num text-right font-medium', net < 0 && 'text-bad')}>
          {formatTaka(net)}
        </span>
        {month && (
          <ChevronDown
            aria-hidden="true"
            className={mergeClasses('size-4 text-faint transition-transform', isOpen && 'rotate-180')}
          />
        )}
      </button>
      {isOpen && (
        <ul className="pb-2">
          {month?.lines.map((line, place) => (
            <Line key={place} line={line} />
          ))}
        </ul>
      )}
    </div>
  )
}

/** What was taken back lies over the end of what was earned. */
function EarnedBar({ earned, clawback, most }: { earned: number; clawback: number; most: number }) {
  // Width as a share of the best month, capped so a large clawback can't run past the track: 500
  // of 1000 gives 50%, 1500 of 1000 gives 100%.
  const share = (amount: number) => `${Math.min(100, (amount / most) * 100)}%`
  // With earnings, the red part is cut to their length: 500 earned and 800 back gives 500, drawn
  // from the left edge. With nothing earned it keeps its full size, or the month would show an
  // empty bar.
  const back = earned ? Math.min(clawback, earned) : clawback
  return (
    <span
      role="img"
      aria-label={`Earned ${formatTaka(earned)}${clawback ? `, taken back ${formatTaka(clawback)}` : ''}`}
      className="viz-track relative block h-2 overflow-clip rounded-full max-sm:hidden"
    >
      <span className="absolute inset-y-0 left-0 bg-(--c1)" style={{ width: share(earned) }} />
      <span
        className="absolute inset-y-0 bg-bad"
        style={{ left: share(Math.max(0, earned - clawback)), width: share(back) }}
      />
    </span>
  )
}

function Line({ line }: { line: CommissionLine }) {
  const { name, plan, rate, price, charge, annual, once, kind, paidOn, cancelledOn, amount, text } = line
  const isBack = kind === 'clawback'
  // A single purchase wins over annual, and both take their percentage from charge; a monthly plan
  // takes it from price.
  const each = once ? ' once' : annual ? '/yr' : '/mo'
  const bought = paidOn && `${once ? 'Bought' : 'Paying since'} ${shortDay(paidOn)}`
  // A clawback without a cancellation date falls back to the payment date, and without either the
  // column stays empty.
  const since = isBack && cancelledOn ? `Cancelled ${shortDay(cancelledOn)}` : bought
  return (
    <li className="num flex items-baseline gap-3 px-4 py-1.5 text-compact">
      <span className="min-w-0 grow">
        <span className="font-medium">{name}</span>
        <span className="text-muted">
          {plan && ` · ${plan}`} ·{' '}
          {text ?? `${rate}% of ${formatTaka(once || annual ? charge : price)}${each}`}
        </span>
      </span>
      <span className="shrink-0 text-muted max-sm:hidden">{since}</span>
      <span className={mergeClasses('shrink-0', isBack && 'text-bad')}>
        {isBack && '−'}
        {formatTaka(amount)}
      </span>
    </li>
  )
}
