import type { ReportDataset } from '../../../model/money/reports'
import { poisha } from '../../../model/poisha'
import { statusColor } from '../../ui/charts/colors'
import { InfoTip } from '../../ui/info-tip'
import { TitledCard } from '../../ui/titled-card'
import { MoneyAmount } from '../kit/money-amount'
import { PartsBar } from '../kit/parts-bar'

/** From what isn't due yet to what is oldest; the last is paler, to be told from the one before it. */
const COLORS = [
  ...(['neutral', 'warn', 'serious', 'critical'] as const).map(statusColor),
  `color-mix(in srgb, ${statusColor('critical')} 60%, transparent)`,
]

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
      <ul className="grid grid-cols-1 gap-5">
        {owing.map(({ key, label, values_p: [total, ...ages] }) => (
          <li key={key} className="text-sm">
            <p className="flex justify-between gap-3">
              <span className="min-w-0 truncate">{label}</span>
              <MoneyAmount p={total} strong />
            </p>
            <PartsBar
              label={label}
              parts={ages.map((amount, place) => ({
                label: columns[place + 1]?.label ?? '',
                amount: poisha(Math.max(0, amount ?? 0)),
                color: COLORS[place] ?? '',
              }))}
            />
          </li>
        ))}
      </ul>
    </TitledCard>
  )
}
