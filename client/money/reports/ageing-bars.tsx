import type { ReportDataset } from '../../../model/money/reports'
import { formatMoney } from '../../../model/money-text'
import { type Poisha, poisha } from '../../../model/poisha'
import { type StatusTone, statusColor } from '../../ui/charts/colors'
import { InfoTip } from '../../ui/info-tip'
import { TitledCard } from '../../ui/titled-card'
import { MoneyAmount } from '../kit/money-amount'

/** From what isn't due yet to what is oldest. */
const TONES: StatusTone[] = ['neutral', 'warn', 'serious', 'critical', 'critical']
const whole = (amount: Poisha) => formatMoney(amount, { decimals: 0 })

/** For each contact, how much of what is owed is late, and how late. */
export function AgeingBars({ report: { lines, columns } }: { report: ReportDataset }) {
  const owing = lines.filter(({ kind, values_p }) => kind === 'line' && (values_p[0] ?? 0) > 0)
  if (!owing.length) return null
  return (
    <TitledCard
      title="How late, by customer"
      info={
        <InfoTip>
          Each bar is that party's own total; the segments are what is not yet due and how late the rest is,
          in taka.
        </InfoTip>
      }
    >
      <ul className="grid gap-5">
        {owing.map(({ key, label, values_p: [total, ...ages] }) => {
          const parts = ages.map((amount, place) => ({
            label: columns[place + 1]?.label ?? '',
            amount: poisha(Math.max(0, amount ?? 0)),
            color: statusColor(TONES[place] ?? 'critical'),
            isOldest: place === ages.length - 1,
          }))
          const shown = parts.filter(({ amount }) => amount > 0)
          return (
            <li key={key} className="text-sm">
              <p className="flex justify-between gap-3">
                <span className="min-w-0 truncate">{label}</span>
                <MoneyAmount p={total} strong />
              </p>
              <div
                role="img"
                aria-label={`${label}: ${shown.map(part => `${part.label} ${whole(part.amount)}`).join(', ')}`}
                className="my-1.5 flex h-2.5 gap-0.5 overflow-clip rounded-sm"
              >
                {shown.map(({ label, amount, color, isOldest }) => (
                  <span
                    key={label}
                    className="min-w-1"
                    style={{ flex: `${amount} 1 0`, background: color, opacity: isOldest ? 0.8 : 1 }}
                  />
                ))}
              </div>
              <p className="flex flex-wrap gap-x-4 text-compact text-muted">
                {shown.map(({ label, amount }) => (
                  <span key={label}>
                    {label} <span className="num text-foreground">{whole(amount)}</span>
                  </span>
                ))}
              </p>
            </li>
          )
        })}
      </ul>
    </TitledCard>
  )
}
