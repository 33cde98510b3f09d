/*
 * Draws a salary as a bar of coloured segments with a list below that serves as its key. Both take
 * their colours from `SPLIT_COLOURS` by part code, so they match. Parts of zero or less are left
 * out of the bar but stay in the list.
 */
import type { ReactNode } from 'react'
import type { SplitLine } from '../../../model/grades/split-salary'
import { mergeClasses } from '../../ui/merge-classes'
import { gradeTaka } from './amounts'
import { SPLIT_COLOURS } from './grade-colours'

interface SplitFigureProps {
  /**
   * Shown in the order given. Amounts serve as flex weights, so 15,000 and 5,000 fill three
   * quarters and one quarter of the bar, gaps aside, and no total is needed.
   */
  lines: SplitLine[]
  /** what stands beside each part instead of its amount */
  figure?(line: SplitLine): ReactNode
  className?: string
}

/** A salary as one bar of its parts, with all of them below. */
export const SplitFigure = ({
  lines,
  figure = ({ amount }) => gradeTaka(amount),
  className,
}: SplitFigureProps) => (
  <div>
    <div aria-hidden="true" className="flex h-2.5 gap-0.5 overflow-clip rounded-full bg-surface">
      {lines
        .filter(({ amount }) => amount > 0)
        .map(({ code, amount }, at) => (
          <span key={at} style={{ flex: `${amount} 1 0`, background: SPLIT_COLOURS[code] }} />
        ))}
    </div>
    <ul className={mergeClasses('mt-3 grid grid-cols-2 gap-x-5 gap-y-1.5 text-compact', className)}>
      {lines.map((line, at) => (
        <li key={at} className="flex min-w-0 items-center gap-1.5">
          <span
            aria-hidden="true"
            className="size-2 shrink-0 rounded-xs"
            style={{ background: SPLIT_COLOURS[line.code] }}
          />
          <span className="truncate text-muted">{line.label}</span>
          <span className="num ml-auto font-medium">{figure(line)}</span>
        </li>
      ))}
    </ul>
  </div>
)
