/*
 * Lists stages as bars scaled to the largest value, with a line under each but the last telling
 * what share went on to the next. Rows are subgrids of the list, so labels, bars and numbers line
 * up across stages. Bar widths and the optional share compare with the largest stage, while the
 * line between compares neighbours. For 200, 50 and 10 the last bar is 5% wide, though 20% moved
 * on to it.
 */
import { ArrowDown } from 'lucide-react'
import { percentOf } from '../../../model/numbers'
import { mergeClasses } from '../merge-classes'
import { ordinalColor } from './colors'
import { Pickable } from './pickable'

/**
 * The key has to be unique within a funnel. A colour may be left out in FunnelBars, which then
 * takes one by the stage's position.
 */
export interface FunnelStage {
  key: string
  label: string
  value: number
  color?: string
  onClick?(): void
}

interface FunnelBarsProps {
  stages: FunnelStage[]
  /** what those who reach the next stage did */
  convLabel?: string
  /** beside each number its share of the most */
  showShare?: boolean
  className?: string
}

/** Stages from the left edge, each with the share that reached the next. */
export function FunnelBars({
  stages,
  convLabel = 'moved on',
  showShare = false,
  className,
}: FunnelBarsProps) {
  // The 1 keeps the divisor above 0 when the list is empty or holds nothing but zeros. A stage
  // above 0 is drawn at least 2% wide, so 1 of 1000 can still be seen, while 0 has no bar.
  const top = Math.max(1, ...stages.map(({ value }) => value))
  return (
    <ol
      className={mergeClasses(
        'grid grid-cols-[6rem_1fr_minmax(2.5rem,max-content)] gap-x-3 text-compact sm:grid-cols-[7rem_1fr_minmax(2.5rem,max-content)]',
        className,
      )}
    >
      {stages.map(({ key, label, value, color, onClick }, index) => {
        // Undefined after the last stage, which therefore gets no line below it.
        const next = stages[index + 1]
        return (
          <li key={key} className="col-span-full grid grid-cols-subgrid">
            <Pickable onClick={onClick} className="col-span-full grid grid-cols-subgrid items-center py-0.5">
              <span className="truncate">{label}</span>
              <span className="h-6">
                <span
                  className="vkx-grow-x block h-full rounded-sm"
                  style={{
                    width: value ? `${Math.max(2, (value / top) * 100)}%` : 0,
                    background: color ?? ordinalColor(stages.length, index),
                    animationDelay: `${index * 60}ms`,
                  }}
                />
              </span>
              <span className="num text-right">
                <b className="font-semibold">{value.toLocaleString('en-IN')}</b>
                {showShare && <span className="text-faint"> · {percentOf(value, top)}%</span>}
              </span>
            </Pickable>
            {next && (
              <p className="col-span-2 col-start-2 flex items-center gap-1 py-0.5 text-2xs text-faint">
                <ArrowDown size={11} aria-hidden="true" />
                {value ? `${percentOf(next.value, value)}%` : '–'} {convLabel}
              </p>
            )}
          </li>
        )
      })}
    </ol>
  )
}
