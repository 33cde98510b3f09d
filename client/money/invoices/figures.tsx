/*
 * Lays out labelled amounts as a description list, two columns on a narrow screen and a wrapping
 * row on wider ones; the label is also the React key, so no two may be equal.
 */
import type { Poisha } from '../../../model/poisha'
import { MoneyAmount } from '../kit/money-amount'

interface Figure {
  label: string
  amount: Poisha
  strong?: boolean
}

/** A few amounts side by side, each under its name. */
export const Figures = ({ items }: { items: Figure[] }) => (
  <dl className="grid grid-cols-2 gap-4 sm:flex sm:flex-wrap sm:gap-x-8">
    {items.map(({ label, amount, strong = false }) => (
      <div key={label}>
        <dt className="text-compact text-muted">{label}</dt>
        <dd className="mt-0.5 text-sm">
          <MoneyAmount p={amount} decimals={2} strong={strong} tone />
        </dd>
      </div>
    ))}
  </dl>
)
