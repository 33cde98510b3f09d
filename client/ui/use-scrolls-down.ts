import { type RefObject, useEffect, useState } from 'react'
import { nearestScroller } from './nearest-scroller'

/** Less than this is a finger at rest. */
const TURN = 12

/** Whether people are on their way down the page that this element stands on. */
export function useScrollsDown(element: RefObject<HTMLElement | null>) {
  const [isDown, setIsDown] = useState(false)
  useEffect(() => {
    if (!element.current) return
    const scroller = nearestScroller(element.current)
    let from = scroller.scrollTop
    let isTouched = false
    const onTouch = () => {
      isTouched = true
    }
    const onScroll = () => {
      // a page may scroll to where it begins
      if (!isTouched) return
      const { scrollTop, scrollHeight, clientHeight } = scroller
      // the end leaves room below the last line
      const isAtEdge = scrollTop <= TURN || scrollTop >= scrollHeight - clientHeight - TURN
      if (!isAtEdge && Math.abs(scrollTop - from) < TURN) return
      setIsDown(!isAtEdge && scrollTop > from)
      from = scrollTop
    }
    scroller.addEventListener('touchstart', onTouch, { passive: true })
    scroller.addEventListener('scroll', onScroll, { passive: true })
    return () => {
      scroller.removeEventListener('touchstart', onTouch)
      scroller.removeEventListener('scroll', onScroll)
    }
  }, [element])
  return isDown
}
