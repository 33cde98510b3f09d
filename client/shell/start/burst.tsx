/*
 * Watches the count of done steps between renders and, when it reaches the total, shows fourteen
 * coloured pieces for 1.2 seconds before rendering nothing again.
 */
import './burst.css'
import { type CSSProperties, useEffect, useState } from 'react'

const CONFETTI = ['#B065FF', '#7238DA', '#0CA30C', '#E3A32B']

/** A small burst when the last step is ticked in front of somebody. */
export function Burst({ done, total }: { done: number; total: number }) {
  const [last, setLast] = useState(done)
  const [bursting, setBursting] = useState(false)
  if (done !== last) {
    setLast(done)
    // Going from 4 to 5 of 5 bursts; a jump from 0 to 5 does not, nor does mounting with
    // everything done, since last starts at done.
    if (done === total && last > 0 && last < total) setBursting(true)
  }
  useEffect(() => {
    if (!bursting) return
    const timer = setTimeout(() => setBursting(false), 1_200)
    return () => clearTimeout(timer)
  }, [bursting])
  if (!bursting) return null
  return (
    <span aria-hidden="true" className="pointer-events-none absolute top-1/2 left-6">
      {Array.from({ length: 14 }, (_, piece) => {
        // Piece 7 gets angle π and distance 34 + 12 = 46, so it flies 46px to the left.
        const [angle, distance] = [(piece / 14) * 2 * Math.PI, 34 + 12 * (piece % 3)]
        const turn = (90 + 20 * piece) * (piece % 2 ? 1 : -1)
        const to = `${Math.cos(angle) * distance}px ${Math.sin(angle) * distance}px`
        const style = {
          background: CONFETTI[piece % 4],
          '--to': to,
          '--turn': `${turn}deg`,
          animationDelay: `${piece * 12}ms`,
        }
        return (
          <span
            key={piece}
            className="vkx-confetti absolute size-[7px] rounded-[2px]"
            style={style as CSSProperties}
          />
        )
      })}
    </span>
  )
}
