import { createContext, type ReactNode, use, useCallback, useLayoutEffect, useRef, useState } from 'react'
import { SectionSkeleton } from './skeletons'

const LONGEST = 2_000

const Expected = createContext<(() => () => void) | undefined>(undefined)

/**
 * For sections whose order only their answers tell: they come into view together, so that none pushes another away. Those that
 * are there don't wait long for a slow one.
 */
export function Together({ label, children }: { label?: string; children: ReactNode }) {
  const [isShown, setShown] = useState(false)
  const waiting = useRef(0)
  const expect = useCallback(() => {
    waiting.current++
    return () => {
      waiting.current--
      // its code may still have to come, which begins another wait in the same moment
      queueMicrotask(() => waiting.current || setShown(true))
    }
  }, [])
  // after those of its sections, which say by then what is to come
  useLayoutEffect(() => {
    if (!waiting.current) return setShown(true)
    const timer = setTimeout(() => setShown(true), LONGEST)
    return () => clearTimeout(timer)
  }, [])
  return (
    <Expected value={expect}>
      {!isShown && (
        <>
          {label && (
            <p aria-hidden="true" className="vkx-late mb-3 text-muted text-sm">
              {label}
            </p>
          )}
          <SectionSkeleton label={label} />
        </>
      )}
      <div className={isShown ? 'contents' : 'hidden'}>{children}</div>
    </Expected>
  )
}

/** In place of a section whose code is on its way. */
export function Coming() {
  useArrival(false)
  return null
}

/** A section says whether it knows what it will show. */
export function useArrival(isThere: boolean) {
  const expect = use(Expected)
  useLayoutEffect(() => (isThere ? undefined : expect?.()), [isThere, expect])
}
