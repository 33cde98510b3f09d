import NumberFlow from '@number-flow/react'
import { useEffect, useRef, useState } from 'react'
import { onIdentityChange } from '../core/identity'
import { useQuietMode } from './motion'

interface AnimatedNumberProps {
  value: number | string
  format?(value: number): string
  className?: string
  /** rolls on from the number last shown under this key */
  once?: string
  /** doesn't roll on from there */
  still?: boolean
}

const TIMING = { duration: 700, easing: 'cubic-bezier(.22, 1, .36, 1)' }
const lastShown = new Map<string, number>()
onIdentityChange(() => lastShown.clear())

/**
 * A number that is true from the start, and rolls when it changes; texts without a number to roll stand still. Its digits are
 * no text of the page: whoever reads that finds them in `data-rolls`.
 */
export function AnimatedNumber({
  value,
  format = plainNumber,
  className,
  once,
  still = false,
}: AnimatedNumberProps) {
  const text = typeof value === 'number' ? format(value) : value
  const parsed = parseNumberText(text)
  const [start] = useState(() => (still ? undefined : lastShown.get(once ?? '')) ?? parsed?.n ?? 0)
  const { ref, seen } = useSeen()
  const number = parsed?.n

  useEffect(() => {
    if (once && number !== undefined) lastShown.set(once, number)
  }, [once, number])

  return (
    <span ref={ref} className={className} data-rolls={parsed && text}>
      {parsed ? (
        <NumberFlow
          value={seen ? parsed.n : start}
          prefix={parsed.pre}
          suffix={parsed.post}
          locales="en-IN"
          format={{
            minimumFractionDigits: parsed.dec,
            maximumFractionDigits: parsed.dec,
            useGrouping: text.includes(',') || parsed.n < 1000,
          }}
          // each digit turns its own way
          trend={0}
          transformTiming={TIMING}
          spinTiming={TIMING}
        />
      ) : (
        text
      )}
    </span>
  )
}

export function AnimatedCount(props: Omit<AnimatedNumberProps, 'still'>) {
  return <AnimatedNumber format={wholeNumber} {...props} still={useQuietMode()} />
}

/** The first number in a text and what stands around it; none for codes and phone numbers, which begin with a 0. */
export function parseNumberText(text: string) {
  const [, pre = '', digits, decimals = '', post = ''] =
    /^([^\d]*)(\d[\d,]*)(?:\.(\d+))?(.*)$/s.exec(text) ?? []
  if (!digits || /^0\d/.test(digits)) return undefined
  const n = Number(`${digits.replaceAll(',', '')}.${decimals || 0}`)
  return Number.isFinite(n) ? { pre, n, dec: decimals.length, post } : undefined
}

const plainNumber = (value: number) =>
  value.toLocaleString('en-IN', { maximumFractionDigits: Number.isInteger(value) ? 0 : 1 })
const wholeNumber = (value: number) => Math.round(value).toLocaleString('en-IN')

/** True from the first time the element is inside the window. */
function useSeen() {
  const ref = useRef<HTMLSpanElement>(null)
  const [seen, setSeen] = useState(typeof IntersectionObserver === 'undefined')
  useEffect(() => {
    if (seen || !ref.current) return
    // from the window's very edge on: who can read it must read the right number
    const observer = new IntersectionObserver(([entry]) => entry?.isIntersecting && setSeen(true))
    observer.observe(ref.current)
    return () => observer.disconnect()
  }, [seen])
  return { ref, seen }
}
