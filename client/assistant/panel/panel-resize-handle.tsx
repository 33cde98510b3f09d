/*
 * Turns pointer drags, arrow keys and double clicks on the panel's edge into widths, which go to
 * the shared width context; that one rounds, limits and stores them. A press keeps the starting
 * point, moves are measured from it, and losing the pointer capture ends the drag. Outside that
 * context there is no handle.
 */
import { type KeyboardEvent, type PointerEvent, useContext, useRef } from 'react'
import { useRootFlag } from '../../ui/use-root-flag'
import { LEAST_WIDTH, PanelWidth, USUAL_WIDTH } from './panel-width'

/** The panel's edge, for pointers and arrow keys. */
export function PanelResizeHandle() {
  const width = useContext(PanelWidth)
  const start = useRef<{ x: number; w: number }>(undefined)
  useRootFlag('data-vexo-resizing', Boolean(width?.dragging))
  if (!width) return null
  const { w, max, set, dragging, setDragging } = width

  const grab = ({ button, clientX, pointerId, currentTarget }: PointerEvent) => {
    // The main button and a touch report 0; other buttons start no drag.
    if (button) return
    currentTarget.setPointerCapture(pointerId)
    start.current = { x: clientX, w }
    setDragging(true)
  }
  const drag = ({ clientX }: PointerEvent) => {
    // Going left widens the panel: grabbed at x 880 with a width of 400, a move to 840 asks for
    // 440.
    if (start.current) set(start.current.w + start.current.x - clientX)
  }
  const drop = () => {
    start.current = undefined
    setDragging(false)
  }
  const press = (event: KeyboardEvent) => {
    const step = event.shiftKey ? 80 : 24
    const widths: Record<string, number> = {
      ArrowLeft: w + step,
      ArrowRight: w - step,
      Home: LEAST_WIDTH,
      End: max,
      Enter: USUAL_WIDTH,
    }
    const next = widths[event.key]
    // Keys outside the table, such as Tab, keep what the browser does with them.
    if (!next) return
    event.preventDefault()
    set(next)
  }

  return (
    <div
      role="separator"
      aria-orientation="vertical"
      aria-label="Resize Vexo"
      aria-valuemin={LEAST_WIDTH}
      aria-valuemax={max}
      aria-valuenow={w}
      tabIndex={0}
      title="Drag to resize · double-click for the usual size"
      data-dragging={dragging || undefined}
      onPointerDown={grab}
      onPointerMove={drag}
      onLostPointerCapture={drop}
      onDoubleClick={() => set(USUAL_WIDTH)}
      onKeyDown={press}
      className="vexo-resize absolute inset-y-0 -left-[5px] z-10 w-2.5 cursor-col-resize touch-none outline-none"
    />
  )
}
