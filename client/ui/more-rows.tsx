import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { errorMessage } from './form/error-message'
import { LinkButton } from './form/link-button'
import { documentScroller, nearestScroller } from './nearest-scroller'
import { Spinner } from './spinner'

export interface MoreRowsProps {
  /** where the list goes on; none where it ends */
  next: string | undefined
  more: (() => Promise<void>) | undefined
  /** waits for a press on this, where a list that grows by itself would keep people from what stands below it */
  ask?: string
}

/** The end of a list that is loaded page by page: brings the next one before it comes into view. */
export const MoreRows = ({ next, more, ask }: MoreRowsProps) =>
  more && <NextPage key={next} load={more} ask={ask} />

/** px below what is in view */
const AHEAD = 800

function NextPage({ load, ask }: { load(): Promise<void>; ask: string | undefined }) {
  const place = useRef<HTMLDivElement>(null)
  const [isAsked, setAsked] = useState(!ask)
  const [failure, setFailure] = useState('')
  const bring = () => {
    setAsked(true)
    setFailure('')
    load().catch(error => setFailure(errorMessage(error)))
  }
  const bringUnasked = useEffectEvent(bring)
  useEffect(() => {
    if (ask || !place.current) return
    const scroller = nearestScroller(place.current)
    const near = new IntersectionObserver(
      ([entry]) => {
        if (!entry?.isIntersecting) return
        near.disconnect()
        bringUnasked()
      },
      { root: scroller === documentScroller() ? null : scroller, rootMargin: `0px 0px ${AHEAD}px` },
    )
    near.observe(place.current)
    return () => near.disconnect()
  }, [ask])
  return (
    <div ref={place} role="status" className="flex justify-center gap-2 py-4 text-muted text-sm">
      {!isAsked && (
        <LinkButton quiet onClick={bring}>
          {ask}
        </LinkButton>
      )}
      {isAsked && !failure && (
        <>
          <span className="sr-only">Loading more</span>
          <Spinner />
        </>
      )}
      {failure && (
        <>
          {failure} <LinkButton onClick={bring}>Try again</LinkButton>
        </>
      )}
    </div>
  )
}
