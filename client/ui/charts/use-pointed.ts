import { type FocusEvent, type PointerEvent, type RefObject, useEffect, useRef, useState } from 'react'

/** What is pointed at in a chart's box; what a finger touched stays until it touches elsewhere. */
export function usePointed<Pointed>(box: RefObject<HTMLElement | null>) {
  const [pointed, point] = useState<Pointed>()
  const isPointing = pointed !== undefined

  useEffect(() => {
    if (!isPointing) return
    const leave = (event: Event) => box.current?.contains(event.target as Node) || point(undefined)
    document.addEventListener('pointerdown', leave)
    return () => document.removeEventListener('pointerdown', leave)
  }, [isPointing, box])

  const leaving = {
    onPointerLeave: (event: PointerEvent) => event.pointerType !== 'touch' && point(undefined),
    onBlur: (event: FocusEvent) => event.currentTarget.contains(event.relatedTarget) || point(undefined),
  }
  return { pointed, point, leaving }
}

/**
 * The handlers of a place that can be pointed at, and may lead somewhere. A finger can't point without pressing: its first
 * touch tells what is there, and only the next one opens it.
 */
export function usePlaces() {
  const isFirstTouch = useRef(false)
  return (isPointed: boolean, point: (event: PointerEvent) => void, open?: () => void) => ({
    onPointerEnter: (event: PointerEvent) => {
      if (!open || event.pointerType !== 'touch') point(event)
    },
    onPointerDown: (event: PointerEvent) => {
      isFirstTouch.current = event.pointerType === 'touch' && !isPointed
      if (isFirstTouch.current) point(event)
    },
    onClick: () => {
      if (!isFirstTouch.current) open?.()
      isFirstTouch.current = false
    },
  })
}

/** Where the pointer is within an element. */
export function placeIn(element: Element | null, { clientX, clientY }: PointerEvent) {
  const corner = element?.getBoundingClientRect()
  return { x: clientX - (corner?.left ?? 0), y: clientY - (corner?.top ?? 0) }
}
