/*
 * Counts down to a deadline kept in tab storage and calls onUp when it is reached. Each tick works
 * out the seconds left from the clock, so late ticks don't add up to a wrong time.
 */
import { Timer } from 'lucide-react'
import { useEffect, useEffectEvent, useState } from 'react'
import { tabStorage } from '../../core/device-storage'
import { mergeClasses } from '../../ui/merge-classes'

interface PartTimerProps {
  /** of the part and who takes it */
  name: string
  seconds: number
  onUp(): void
}

const TICK = 250

/** Runs on while they look at other parts, or read the page again. */
export function PartTimer({ name, seconds, onUp }: PartTimerProps) {
  const [deadline] = useState(() => {
    const key = `vkx-timer:${name}`
    // A missing entry becomes 0 and an unreadable one NaN, and neither is greater than now, so
    // both start a full span.
    const kept = Number(tabStorage.get(key))
    const until = kept > Date.now() ? kept : Date.now() + seconds * 1000
    tabStorage.set(key, String(until))
    return until
  })
  const [left, setLeft] = useState(() => leftUntil(deadline))
  // The tick calls the newest onUp, yet a new callback from the parent doesn't restart the
  // interval.
  const up = useEffectEvent(onUp)
  useEffect(() => {
    const ticking = setInterval(() => {
      const now = leftUntil(deadline)
      setLeft(now)
      if (now) return
      clearInterval(ticking)
      up()
    }, TICK)
    return () => clearInterval(ticking)
  }, [deadline])
  // A fifth of the time, at most 30 seconds: 60 seconds warn at 12, 300 at 30. The spoken line
  // names this fixed number, so it is announced once.
  const short = Math.min(30, Math.floor(seconds / 5))
  const isShort = left <= short
  const [minutes, rest] = [Math.floor(left / 60), left % 60]
  return (
    <>
      <span
        role="timer"
        aria-label={`${minutes} minutes ${rest} seconds left`}
        className={mergeClasses(
          'num flex items-center gap-1.5 rounded-full border border-line px-2.5 py-1 text-compact',
          isShort && 'border-bad text-bad',
        )}
      >
        <Timer aria-hidden="true" className="size-4" />
        {minutes}:{String(rest).padStart(2, '0')}
      </span>
      {/* said each second, nobody would hear the question */}
      <span role="status" className="sr-only">
        {isShort && `${short} seconds left`}
      </span>
    </>
  )
}

/**
 * Rounds up, so 200 ms before the deadline still gives 1, and 0 means that it is reached.
 */
const leftUntil = (deadline: number) => Math.max(0, Math.ceil((deadline - Date.now()) / 1000))
