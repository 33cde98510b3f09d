import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { errorMessage } from './form/error-message'
import { LinkButton } from './form/link-button'
import { documentScroller, nearestScroller } from './nearest-scroller'
import { Spinner } from './spinner'

export interface MoreRowsProps {
  /** where the list goes on; none where it ends */
  next: string | undefined
  more: (() => Promise<void>) | undefined
}

/** The end of a list that is loaded page by page: brings the next one before it comes into view. */
export const MoreRows = ({ next, more }: MoreRowsProps) => more && <NextPage key={next} load={more} />

/** px below what is in view */
const AHEAD = 800

function NextPage({ load }: { load(): Promise<void> }) {
  const place = useRef<HTMLDivElement>(null)
  const [failure, setFailure] = useState('')
  const bring = useEffectEvent(() => {
    setFailure('')
    load().catch(error => setFailure(errorMessage(error)))
  })
  useEffect(() => {
    if (!place.current) return
    const scroller = nearestScroller(place.current)
    const near = new IntersectionObserver(
      ([entry]) => {
        if (!entry?.isIntersecting) return
        near.disconnect()
        bring()
      },
      { root: scroller === documentScroller() ? null : scroller, rootMargin: `0px 0px ${AHEAD}px` },
    )
    near.observe(place.current)
    return () => near.disconnect()
  }, [])
  return (
    <div ref={place} role="status" className="flex justify-center gap-2 py-4 text-muted text-sm">
      {failure ? (
        <>
          {failure} <LinkButton onClick={() => bring()}>Try again</LinkButton>
        </>
      ) : (
        <>
          <span className="sr-only">Loading more</span>
          <Spinner />
        </>
      )}
    </div>
  )
}
