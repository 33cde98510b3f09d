/*
 * Shows a small card for a grid cell once the mouse has rested on it. Mouse moves find the cell
 * and restart a timer; when it runs out, the cell is measured and the card is drawn into the body,
 * outside the scrolling grid. The caller renders the tip and spreads the handlers on the grid.
 */
import { type MouseEvent, type ReactNode, useEffect, useRef, useState } from 'react'
import { createPortal } from 'react-dom'
import type { ScheduleIndex } from '../../../../model/time/schedule-index'
import { cellLines, dayTitle } from '../cell-wording'

const PAUSE = 450
/**
 * Half of the 260px card plus 10px of air at the window's edge.
 */
const HALF_WIDTH = 140
/**
 * A cell whose top is nearer than this to the window's top gets its card below.
 */
const ROOM_ABOVE = 240

interface Tip {
  cell: string
  x: number
  /** below the cell, or above it when there is room */
  top?: number
  bottom?: number
}

/** A card about the person-day on which the mouse rests. */
export function useCellTip(index: ScheduleIndex) {
  const [tip, setTip] = useState<Tip>()
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  // A timer still running at unmount would otherwise set state later.
  useEffect(() => () => clearTimeout(timer.current), [])
  const close = () => {
    clearTimeout(timer.current)
    setTip(undefined)
  }
  const onMouseMove = (event: MouseEvent) => {
    const element = (event.target as HTMLElement).closest<HTMLElement>('[role=gridcell]')
    clearTimeout(timer.current)
    if (!element) return setTip(undefined)
    const cell = element.dataset.cell as string
    // The timer is already cleared here, so moving within the cell that has the card just keeps
    // it. Devices without real hover get no card.
    if (cell === tip?.cell || !matchMedia('(hover: hover)').matches) return
    timer.current = setTimeout(() => {
      const { left, width, top, bottom } = element.getBoundingClientRect()
      // Keeps the card inside the window: a cell at left 20 with width 38 has its centre at 39,
      // which becomes 140.
      const x = Math.min(Math.max(left + width / 2, HALF_WIDTH), innerWidth - HALF_WIDTH)
      setTip({ cell, x, ...(top < ROOM_ABOVE ? { top: bottom + 8 } : { bottom: innerHeight - top + 8 }) })
    }, PAUSE)
  }
  return {
    tip: tip && createPortal(<CellTooltip index={index} {...tip} />, document.body),
    onMouseMove,
    onMouseLeave: close,
    onScroll: close,
  }
}

function CellTooltip({ index, cell, x, top, bottom }: Tip & { index: ScheduleIndex }): ReactNode {
  // The name reads "key day", and the key begins with the row: "12-0 3" gives row 12, day 3.
  const [key = '', day = ''] = cell.split(' ')
  const row = Number(key.split('-')[0])
  // At most four lines: the first stands out, the rest are muted.
  const [first, ...lines] = cellLines(index, row, Number(day)).slice(0, 4)
  return (
    <div
      aria-hidden="true"
      className="vkx-fade-in pointer-events-none fixed z-50 w-[260px] -translate-x-1/2 rounded-lg border border-line bg-card p-3.5 text-sm shadow-float"
      style={{ left: x, top, bottom }}
    >
      <p className="font-semibold">{index.data.rows[row]?.name}</p>
      <p className="text-compact text-muted">{dayTitle(index.data.days[Number(day)]?.d ?? '')}</p>
      <p className="num mt-1.5 font-medium">{first}</p>
      {lines.map(line => (
        <p key={line} className="num text-compact text-muted">
          {line}
        </p>
      ))}
    </div>
  )
}
