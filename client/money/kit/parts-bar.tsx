/*
 * Draws a bar split in proportion to its parts, with a key below that names each one. Parts that
 * aren't above zero are dropped before the total is taken, so the shares refer to what is shown.
 */
import { formatMoney } from '../../../model/money-text'
import { shareText } from '../../../model/numbers'
import { type Poisha, totalOf } from '../../../model/poisha'

interface Part {
  /**
   * Also the React key in the bar and in the list, so labels within one bar have to differ.
   */
  label: string
  amount: Poisha
  color: string
  /**
   * With it, the part's entry in the key becomes a button.
   */
  onClick?(): void
}

const whole = (amount: Poisha) => formatMoney(amount, { decimals: 0 })

interface PartsBarProps {
  label: string
  parts: Part[]
  /** also says how much of the whole each part is */
  shares?: boolean
}

/** An amount as one bar of its parts, with what each comes to; parts of nothing are left out. */
export function PartsBar({ label, parts, shares = false }: PartsBarProps) {
  const shown = parts.filter(({ amount }) => amount > 0)
  if (!shown.length) return null
  // Above zero here, as each part left is, so the shares can be divided by it. Parts of 300 and
  // 100 give 400: shares of 0.75 and 0.25, and widths that grow 3 to 1.
  const total = totalOf(shown, ({ amount }) => amount)
  return (
    <div>
      <div
        role="img"
        aria-label={`${label}: ${shown.map(part => `${part.label} ${whole(part.amount)}`).join(', ')}`}
        className="my-1.5 flex h-2.5 gap-0.5 overflow-clip rounded-sm"
      >
        {shown.map(({ label, amount, color }) => (
          <span key={label} className="min-w-1" style={{ flex: `${amount} 1 0`, background: color }} />
        ))}
      </div>
      <ul className="flex flex-wrap gap-x-4 gap-y-1 text-compact text-muted">
        {shown.map(part => (
          <li key={part.label}>
            <PartKey part={part} share={shares && shareText(part.amount / total)} />
          </li>
        ))}
      </ul>
    </div>
  )
}

function PartKey({ part: { label, amount, color, onClick }, share }: { part: Part; share: string | false }) {
  const content = (
    <>
      <span
        aria-hidden="true"
        className="mr-1.5 inline-block size-2 rounded-xs"
        style={{ background: color }}
      />
      {label} <span className="num text-foreground">{whole(amount)}</span>
      {share && <span className="num"> {share}</span>}
    </>
  )
  if (!onClick) return content
  return (
    <button type="button" onClick={onClick} className="underline-offset-4 hover:underline">
      {content}
    </button>
  )
}
