/*
 * Turns pointer, wheel and key events on the crop square into changes of its view. The view
 * belongs to the caller, which is handed functions from the old view to the new and sets the
 * limits on position; only the fingers now down and the start of a pinch are remembered here. The
 * returned handlers belong on the same element that is passed as square.
 */
import { type KeyboardEvent, type PointerEvent, useEffect, useEffectEvent, useRef } from 'react'
import { type CropView, zoomedTo } from './crop-view'

const ARROWS: Record<string, [number, number]> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
}

/** One finger moves the photo, two zoom it; so do the wheel and the keys. */
export function useCropGestures(
  square: HTMLElement | null,
  change: (next: (view: CropView) => CropView) => void,
) {
  const fingers = useRef(new Map<number, { x: number; y: number }>())
  const pinch = useRef({ distance: 0, zoom: 1 })

  const onWheel = useEffectEvent((event: WheelEvent) => {
    event.preventDefault()
    // The exponent makes opposite turns of the wheel cancel out: a deltaY of -100 multiplies the
    // zoom by about 1.28, and 100 by about 0.78.
    change(view => zoomedTo(view, view.zoom * Math.exp(-event.deltaY / 400)))
  })
  useEffect(() => {
    // the page would scroll along: React listens to wheels without a say in that
    const listener = (event: WheelEvent) => onWheel(event)
    square?.addEventListener('wheel', listener, { passive: false })
    return () => square?.removeEventListener('wheel', listener)
  }, [square])

  const move = (x: number, y: number) => change(view => ({ ...view, x: view.x + x, y: view.y + y }))
  const distance = () => {
    const [one, other] = [...fingers.current.values()]
    // Two fingers on one spot count as 1 px apart, since the distance is later divided by.
    return one && other ? Math.hypot(one.x - other.x, one.y - other.y) || 1 : 0
  }
  const lift = ({ pointerId }: PointerEvent) => void fingers.current.delete(pointerId)

  return {
    onPointerDown({ currentTarget, pointerId, clientX, clientY }: PointerEvent) {
      // Keeps the moves coming after the finger leaves the square.
      currentTarget.setPointerCapture(pointerId)
      fingers.current.set(pointerId, { x: clientX, y: clientY })
      // Changes nothing: it only reads the current zoom as the pinch begins.
      change(view => {
        pinch.current = { distance: distance(), zoom: view.zoom }
        return view
      })
    },
    onPointerMove({ pointerId, clientX, clientY }: PointerEvent) {
      const last = fingers.current.get(pointerId)
      // A mouse also sends moves with no button pressed.
      if (!last) return
      fingers.current.set(pointerId, { x: clientX, y: clientY })
      if (fingers.current.size === 1) return move(clientX - last.x, clientY - last.y)
      // Measured from the start of the pinch, not the last move: fingers going from 100 to 150 px
      // apart take zoom 2 to 3.
      const factor = distance() / pinch.current.distance
      change(view => zoomedTo(view, pinch.current.zoom * factor))
    },
    onPointerUp: lift,
    onPointerCancel: lift,
    onKeyDown(event: KeyboardEvent) {
      const arrow = ARROWS[event.key]
      const zoom = { '+': 0.1, '=': 0.1, '-': -0.1 }[event.key]
      // Other keys, such as Tab, keep their usual effect.
      if (!arrow && !zoom) return
      event.preventDefault()
      const step = event.shiftKey ? 40 : 10
      if (arrow) move(arrow[0] * step, arrow[1] * step)
      if (zoom) change(view => zoomedTo(view, view.zoom + zoom))
    },
  }
}
