import { type TouchEvent, useRef } from 'react'

interface PictureSwipe {
  enabled: boolean
  /** 1 to the next picture, -1 to the one before; nothing when there is only one */
  onMove?(by: 1 | -1): void
  onDown(): void
}

const ACROSS = 50
const DOWN = 90

export function usePictureSwipe({ enabled, onMove, onDown }: PictureSwipe) {
  const start = useRef<{ x: number; y: number }>(undefined)

  const onTouchStart = ({ touches }: TouchEvent) => {
    const finger = touches[0]
    // two fingers enlarge the page, and one then moves about in it
    const isLone = touches.length === 1 && (window.visualViewport?.scale ?? 1) < 1.01
    start.current = enabled && isLone && finger ? { x: finger.clientX, y: finger.clientY } : undefined
  }

  const onTouchEnd = ({ changedTouches }: TouchEvent) => {
    const finger = changedTouches[0]
    const from = start.current
    start.current = undefined
    if (!from || !finger) return
    const [x, y] = [finger.clientX - from.x, finger.clientY - from.y]
    if (onMove && Math.abs(x) > ACROSS && Math.abs(x) > Math.abs(y)) onMove(x < 0 ? 1 : -1)
    else if (y > DOWN && y > Math.abs(x)) onDown()
  }

  return { onTouchStart, onTouchEnd }
}
