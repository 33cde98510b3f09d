import type { ComponentProps } from 'react'
import { formatTaka } from '../../model/money-text'
import { AnimatedCount } from './animated-number'
import { StatCard } from './charts/stat-card'
import { InfoTip } from './info-tip'
import { mergeClasses } from './merge-classes'
import { useQuietMode } from './motion'
import { Skeleton } from './skeletons'

export interface MetricCell extends Pick<ComponentProps<typeof StatCard>, 'tone' | 'art' | 'sub'> {
  /** one of its kind in the band */
  label: string
  value?: number
  /** an amount of taka, in place of `value` */
  money?: number
  /** a unit such as "%" */
  suffix?: string
  info?: string
  to?(): void
}

/** Figures side by side, each rolling on from what it showed last. */
export function MetricBand({ cells }: { cells: MetricCell[] }) {
  const quiet = useQuietMode()
  return (
    <div className={mergeClasses('grid gap-3 sm:gap-4', columnsFor(cells.length), !quiet && 'vkx-stagger')}>
      {cells.map(cell => (
        <StatCard
          key={cell.label}
          label={<CellLabel cell={cell} />}
          value={<CellValue cell={cell} />}
          onClick={cell.to}
          tone={cell.tone}
          art={cell.art}
          sub={cell.sub}
          className="items-start"
        />
      ))}
    </div>
  )
}

/** Holds the place of as many figures. */
export const MetricBandSkeleton = ({ count }: { count: number }) => (
  <div className={mergeClasses('grid gap-3 sm:gap-4', columnsFor(count))}>
    {Array.from({ length: count }, (_, place) => (
      <Skeleton key={place} className="h-29 rounded-lg sm:h-34" />
    ))}
  </div>
)

function columnsFor(count: number) {
  if (count === 3) return 'sm:grid-cols-3'
  // one that is alone in its row fills it
  const pairs = 'grid-cols-2 max-sm:[&>:last-child:nth-child(odd)]:col-span-2'
  return `${pairs} ${count > 4 ? 'sm:grid-cols-3 xl:grid-cols-5' : 'xl:grid-cols-4'}`
}

function CellLabel({ cell: { label, info, to } }: { cell: MetricCell }) {
  if (!info) return label
  return (
    <span className="inline-flex items-center gap-1">
      {label}
      {/* a tile that is a button can't hold another */}
      {to ? (
        <span title={info} className="text-faint">
          ⓘ
        </span>
      ) : (
        <InfoTip size={13} label={`About ${label.toLowerCase()}`} className="-my-1">
          {info}
        </InfoTip>
      )}
    </span>
  )
}

function CellValue({ cell: { label, value, money, suffix } }: { cell: MetricCell }) {
  const once = `band:${label}`
  if (money !== undefined)
    return (
      <span data-vexo-money="">
        <AnimatedCount value={money} format={formatTaka} once={once} />
      </span>
    )
  if (value === undefined) return <span className="text-faint">–</span>
  if (!suffix) return <AnimatedCount value={value} once={once} />
  return <AnimatedCount value={value} format={n => `${Math.round(n * 10) / 10}${suffix}`} once={once} />
}
