import { type PointerEvent, useRef } from 'react'

const FAR = 70

/** A swipe to the left goes one on, to the right one back. */
export function useSwipeStep(onStep: (steps: 1 | -1) => void) {
  const from = useRef<{ x: number; y: number }>(undefined)
  return {
    onPointerDown: ({ clientX: x, clientY: y }: PointerEvent) => {
      from.current = { x, y }
    },
    onPointerUp: ({ clientX, clientY }: PointerEvent) => {
      if (!from.current) return
      const [aside, down] = [clientX - from.current.x, clientY - from.current.y]
      from.current = undefined
      if (Math.abs(aside) > FAR && Math.abs(aside) > 1.5 * Math.abs(down)) onStep(aside < 0 ? 1 : -1)
    },
  }
}
