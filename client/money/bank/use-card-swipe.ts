import { type PointerEvent, useRef, useState } from 'react'

/** So far a card is pushed aside before it counts: nobody sorts money while scrolling. */
const FAR = 90

/** A card that follows the finger: to the right it is accepted, to the left skipped. */
export function useCardSwipe({ onRight, onLeft }: { onRight(): void; onLeft(): void }) {
  const from = useRef<number>(undefined)
  const [moved, setMoved] = useState(0)
  const end = () => {
    from.current = undefined
    setMoved(0)
  }
  return {
    moved,
    handlers: {
      onPointerDown: ({ clientX, pointerType }: PointerEvent) => {
        if (pointerType !== 'mouse') from.current = clientX
      },
      onPointerMove: ({ clientX }: PointerEvent) => {
        if (from.current !== undefined) setMoved(clientX - from.current)
      },
      onPointerUp: () => {
        if (moved > FAR) onRight()
        else if (moved < -FAR) onLeft()
        end()
      },
      onPointerCancel: end,
    },
  }
}
