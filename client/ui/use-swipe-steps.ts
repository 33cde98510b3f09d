import { type TouchEvent, useRef } from 'react'

const SWIPE = 50

/** For what is looked at one after another: a swipe to the left goes on, one to the right back. */
export function useSwipeSteps(step: (by: number) => void) {
  const begun = useRef(0)
  return {
    onTouchStart: ({ touches }: TouchEvent) => {
      begun.current = touches[0]?.clientX ?? 0
    },
    onTouchEnd: ({ changedTouches }: TouchEvent) => {
      const moved = (changedTouches[0]?.clientX ?? 0) - begun.current
      if (Math.abs(moved) > SWIPE) step(-Math.sign(moved))
    },
  }
}
