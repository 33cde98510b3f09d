import { type TouchEvent, type UIEvent, useEffect, useLayoutEffect, useRef, type WheelEvent } from 'react'
import { isTextEntry } from '../../ui/back-layer'

/** This near, in pixels, somebody is at the end. */
const NEAR = 60
/** How long after a wheel, a finger or a key the list still scrolls by itself, in milliseconds. */
const BY_HAND = 1500

/** Keeps the end of a growing list in view, but for whoever scrolled up to read. */
export function useFollowEnd(items: unknown[], rest: unknown, isGrowing: boolean) {
  const scroller = useRef<HTMLDivElement>(null)
  const list = useRef<HTMLDivElement>(null)
  const follows = useRef(true)
  /** when somebody last moved it, and which way where a wheel or a finger tells */
  const touch = useRef(NO_TOUCH)
  const finger = useRef(0)
  const last = useRef({ top: 0, height: 0 })
  const frame = useRef(0)
  const hasItems = items.length > 0

  const toEnd = () => {
    const { current: box } = scroller
    if (box && follows.current && !fieldIn(box)) box.scrollTop = box.scrollHeight
  }
  const toEndSoon = () => {
    frame.current ||= requestAnimationFrame(() => {
      frame.current = 0
      toEnd()
    })
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: something new is always shown
  useLayoutEffect(() => {
    follows.current = true
    touch.current = NO_TOUCH
    toEnd()
  }, [items.length])
  // biome-ignore lint/correctness/useExhaustiveDependencies: what changes may grow; still before it is painted
  useLayoutEffect(toEndSoon, [items, rest])
  // biome-ignore lint/correctness/useExhaustiveDependencies: they only touch what lasts
  useEffect(() => {
    const grows = new ResizeObserver(() => {
      // a phone's keyboard takes half of the list: what somebody writes in has to stay in the other
      const field = fieldIn(scroller.current)
      if (field) field.scrollIntoView({ block: 'nearest' })
      else toEndSoon()
    })
    for (const { current: part } of [scroller, list]) if (part) grows.observe(part)
    return () => {
      grows.disconnect()
      cancelAnimationFrame(frame.current)
      frame.current = 0
    }
  }, [hasItems])

  const moved = (by: number, box?: HTMLElement) => {
    touch.current = { at: performance.now(), by }
    // at once: what arrives before the list has moved would hold it back
    if (by < 0 && box?.scrollTop) follows.current = false
  }
  return {
    scroller,
    list,
    onPointerDown: () => moved(0),
    onKeyDown: () => moved(0),
    onWheel: ({ deltaY, currentTarget }: WheelEvent<HTMLElement>) => moved(deltaY, currentTarget),
    onTouchStart({ touches }: TouchEvent) {
      finger.current = touches[0]?.clientY ?? 0
    },
    onTouchMove({ touches, currentTarget }: TouchEvent<HTMLElement>) {
      const { clientY = 0 } = touches[0] ?? {}
      moved(finger.current - clientY, currentTarget)
      finger.current = clientY
    },
    onScroll({ currentTarget: { scrollTop, scrollHeight, clientHeight } }: UIEvent) {
      const left = scrollHeight - clientHeight - scrollTop
      const { at, by } = touch.current
      const isByHand = performance.now() - at < BY_HAND
      // a card that gets shorter moves the list up as well, and the next one may stand below it before we hear of that
      const isMoved = scrollTop < last.current.top && scrollHeight === last.current.height
      const isUp = isByHand && by ? by < 0 : isMoved && left > 1
      last.current = { top: scrollTop, height: scrollHeight }
      // a screen reader moves it without a hand, as does whoever finds a word on the page
      if (isUp && (isByHand || !isGrowing)) follows.current = false
      else if (left < NEAR) follows.current = true
      else toEndSoon()
    },
  }
}

/** Where somebody writes in the list itself. */
function fieldIn(box: HTMLElement | null) {
  const { activeElement } = document
  return activeElement && box?.contains(activeElement) && isTextEntry(activeElement)
    ? activeElement
    : undefined
}

const NO_TOUCH = { at: Number.NEGATIVE_INFINITY, by: 0 }
