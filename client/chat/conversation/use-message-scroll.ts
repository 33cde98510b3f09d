/*
 * Controls the scroll position of a message list and reports where the reader is. The caller
 * attaches `area` and `onScroll` to the scrolling element, whose first child has to wrap the
 * content. The isAtEnd ref decides what happens when heights change: set, the view follows the
 * end; otherwise it is shifted to hold its place.
 */
import { useEffect, useLayoutEffect, useRef, useState } from 'react'
import { prefersReducedMotion } from '../../core/device'

/**
 * Distances in pixels; the two larger ones ask for more messages before the reader reaches the
 * edge.
 */
const NEAR_END = 80
const NEAR_TOP = 240
const NEAR_BOTTOM = 400

interface Scrolled {
  /** the ids of what is shown, in order */
  first: number | undefined
  isDetached: boolean
  onTop(): void
  onBottom(): void
  onScrolled(isAtEnd: boolean): void
}

/** Keeps the end in view while somebody reads there, and elsewhere what they are reading where it is. */
export function useMessageScroll({ first, isDetached, onTop, onBottom, onScrolled }: Scrolled) {
  const area = useRef<HTMLDivElement>(null)
  const isAtEnd = useRef(true)
  const [isFarAway, setFarAway] = useState(false)
  const before = useRef({ first, height: 0 })

  // what came above moves everything down by its height
  useLayoutEffect(() => {
    const element = area.current
    if (!element) return
    const { first: was, height } = before.current
    if (was !== undefined && first !== was && !isAtEnd.current)
      element.scrollTop += element.scrollHeight - height
    // Noted after every render, so the next difference is only what that render added. If 2000
    // pixels come in front at a scrollTop of 100, it becomes 2100.
    before.current = { first, height: element.scrollHeight }
  })

  const toEnd = ({ smooth = false } = {}) => {
    const element = area.current
    if (!element) return
    isAtEnd.current = true
    // The visible part is included, so smooth scrolling is for less than one and a half screens
    // below the view; from farther away it jumps.
    const isNear = element.scrollHeight - element.scrollTop < element.clientHeight * 2.5
    const behavior = smooth && isNear && !prefersReducedMotion() ? 'smooth' : 'instant'
    element.scrollTo({ top: element.scrollHeight, behavior })
  }

  // pictures that load and a keyboard that opens change the heights
  useEffect(() => {
    const element = area.current
    if (!element?.firstElementChild) return
    let height = element.clientHeight
    const observer = new ResizeObserver(() => {
      const { clientHeight } = element
      // A hidden list has no height; returning here keeps the last real one for comparison.
      if (!clientHeight) return
      // what somebody answers stays above the keyboard
      if (isAtEnd.current && !isDetached) element.scrollTop = element.scrollHeight
      else if (height) element.scrollTop += height - clientHeight
      // When a keyboard shrinks the area from 800 to 500, scrollTop grows by 300 and the lowest
      // visible line stays visible.
      height = clientHeight
    })
    observer.observe(element)
    // The area's own box doesn't grow with its content, so the child is watched too.
    observer.observe(element.firstElementChild)
    return () => observer.disconnect()
  }, [isDetached])

  return {
    area,
    isAtEnd,
    isFarAway,
    toEnd,
    toElement(id: string, { smooth = false } = {}) {
      const element = document.getElementById(id)
      if (!element) return false
      // Otherwise the next change of height would pull the view back to the end.
      isAtEnd.current = false
      element.scrollIntoView({
        block: 'center',
        behavior: smooth && !prefersReducedMotion() ? 'smooth' : 'instant',
      })
      return true
    },
    onScroll() {
      const element = area.current
      if (!element?.clientHeight) return
      const left = element.scrollHeight - element.scrollTop - element.clientHeight
      // The bottom of a detached list isn't the end, as newer messages are missing there.
      isAtEnd.current = left < NEAR_END && !isDetached
      setFarAway(left > element.clientHeight * 1.5)
      onScrolled(isAtEnd.current)
      // Both are called on every scroll event within range, so callers have to put up with
      // repeats.
      if (element.scrollTop < NEAR_TOP) onTop()
      if (left < NEAR_BOTTOM) onBottom()
    },
  }
}
