/*
 * Shows a finished Delta in one of two styles, an icon badge or a finance line that adds a word.
 * Direction comes from `up` and colour from `good`, independently, so a falling cost can point
 * down and still be coloured as good. Null in either field is a third state of its own, neither
 * false nor missing.
 */
import { ArrowDownRight, ArrowUpRight, Minus } from 'lucide-react'
import { trueMinus } from '../../../model/numbers'
import { mergeClasses } from '../merge-classes'
import type { Delta } from './delta'

export function DeltaBadge({ delta: { text, up, good, vs } }: { delta: Delta }) {
  // Null has to be tested first, since it is falsy and would otherwise get the downward arrow.
  const Arrow = up === null ? Minus : up ? ArrowUpRight : ArrowDownRight
  return (
    <span className="inline-flex items-center gap-1">
      <b
        className={mergeClasses(
          'num inline-flex items-center gap-0.5 font-semibold',
          good === null ? 'text-muted' : good ? 'text-good' : 'text-bad',
        )}
      >
        <Arrow size={14} aria-hidden="true" />
        {text}
      </b>
      {vs && <span className="text-faint">vs {vs}</span>}
    </span>
  )
}

/** Says in words too whether a change is to the company's favour, as more isn't always better. */
export function FinanceDelta({ delta: { text, up, good, vs, words } }: { delta: Delta }) {
  const polarity = good === null ? 'neutral' : good ? 'favourable' : 'unfavourable'
  // Text that deltaOf has already signed, as for a change from nothing, is left alone: "+5" stays
  // "+5", while "12%" with `up` true becomes "+12%".
  const sign = up === null || /^[+−-]/.test(text) ? '' : up ? '+' : '−'
  return (
    <span
      data-polarity={polarity}
      className="inline-flex flex-wrap items-baseline gap-x-1"
      style={{ color: good === null ? 'var(--ink-2)' : `var(--fin-${good ? 'up' : 'down'})` }}
    >
      {up !== null && (
        <span aria-hidden="true" className="text-[0.8em]">
          {up ? '▲' : '▼'}
        </span>
      )}
      <span className="num">{sign + trueMinus(text)}</span>
      {good !== null && <span className="font-medium">{words ?? polarity}</span>}
      {vs && <span className="text-faint">vs {vs}</span>}
    </span>
  )
}
