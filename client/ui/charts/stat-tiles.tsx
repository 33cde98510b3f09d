/*
 * Lays out figures as a grid of tiles, each with an optional explanation, sparkline, change and
 * note. StatTiles chooses the columns and leaves the content to StatTileView, which can also be
 * used by itself. A clickable tile isn't a button but holds one that fills it, with the content as
 * a sibling on top, so that other buttons can sit in the tile without being nested.
 */
import type { ReactNode } from 'react'
import { AnimatedNumber } from '../animated-number'
import { mergeClasses } from '../merge-classes'
import { useQuietMode } from '../motion'
import { ChartInfo } from './chart-info'
import type { Delta } from './delta'
import { DeltaBadge, FinanceDelta } from './delta-badge'
import { Sparkline } from './sparkline'

export interface StatTile {
  /** one of its kind in the row */
  label: string
  info?: string
  value: ReactNode
  tone?: 'good' | 'warn' | 'bad'
  /** how the value came about, oldest first */
  spark?: number[]
  delta?: Delta
  /**
   * Chooses the badge for delta; anything but finance gets the standard one.
   */
  polarity?: 'standard' | 'finance'
  sub?: ReactNode
  onClick?(): void
}

export function StatTiles({ items, className }: { items: StatTile[]; className?: string }) {
  const quiet = useQuietMode()
  // More than six tiles use the entry for six, while up to two have an empty one and keep the two
  // basic columns. With three or five, the last tile spans both columns on a phone, so no hole is
  // left beside it.
  const columns = COLUMNS[Math.min(items.length, 6)]
  return (
    <div
      className={mergeClasses('grid grid-cols-2 gap-3 sm:gap-4', columns, !quiet && 'vkx-stagger', className)}
    >
      {items.map(item => (
        <StatTileView key={item.label} tile={item} />
      ))}
    </div>
  )
}

/** By the number of tiles. */
const COLUMNS = [
  '',
  '',
  '',
  'max-sm:[&>:last-child]:col-span-2 sm:grid-cols-3',
  'xl:grid-cols-4',
  'max-sm:[&>:last-child:nth-child(odd)]:col-span-2 md:grid-cols-3 xl:grid-cols-5',
  'md:grid-cols-3 2xl:grid-cols-6',
]

export function StatTileView({ tile }: { tile: StatTile }) {
  // A sparkline needs at least two values, as it spaces its points by dividing by their number
  // less one. The empty default lets that check work without a spark.
  const { label, info, value, tone, spark = [], delta, polarity, sub, onClick } = tile
  // Only a plain value can be animated or read out in the button's label; for any other node the
  // label stands alone.
  const isText = typeof value === 'number' || typeof value === 'string'
  const Change = polarity === 'finance' ? FinanceDelta : DeltaBadge
  // The content comes after the button and is positioned too, so it would catch the clicks meant
  // for the tile. It therefore ignores the pointer, and only buttons in it get it back; a link or
  // another control placed there would need the same.
  return (
    <div
      className={mergeClasses(
        'relative min-w-0 rounded-lg border border-line bg-card p-4 md:p-5',
        onClick ? 'vkx-lift' : 'vkx-halo',
      )}
    >
      {onClick && (
        <button
          type="button"
          aria-label={isText ? `${label}: ${value}` : label}
          onClick={onClick}
          className="no-hit absolute inset-0 rounded-lg"
        />
      )}
      {/* Lets clicks through to the button below, except on controls of its own. */}
      <div
        className={mergeClasses('relative', onClick && 'pointer-events-none [&_button]:pointer-events-auto')}
      >
        <div className="flex min-h-6 items-center justify-between gap-2">
          <span className="text-compact text-muted">{label}</span>
          {info && <ChartInfo text={info} />}
        </div>
        <div className="mt-1 flex flex-wrap items-center justify-between gap-x-3 gap-y-2">
          <span
            className={mergeClasses(
              'num min-w-0 break-words font-semibold text-xl sm:text-[1.625rem] sm:leading-8',
              // crores in half the width of a phone
              String(value).length > 10 && 'max-sm:text-base',
              // hundreds of crores, which can't break, in a quarter of a page
              isText && /\S{14}/.test(String(value)) && 'sm:text-lg',
              tone && TONES[tone],
            )}
          >
            {isText ? <AnimatedNumber value={value} /> : value}
          </span>
          {spark.length > 1 && <Sparkline values={spark} />}
        </div>
        {(delta || sub) && (
          <div className="mt-2 flex flex-wrap items-center gap-x-2 gap-y-0.5 text-xs">
            {delta && <Change delta={delta} />}
            {sub && <span className="text-muted max-sm:line-clamp-3">{sub}</span>}
          </div>
        )}
      </div>
    </div>
  )
}

/**
 * Indexed directly by the tone, so each tone a tile may have needs an entry.
 */
const TONES = { good: 'text-good', warn: 'text-warn', bad: 'text-bad' }
