import { useLayoutEffect, useRef, useState } from 'react'
import { prefersReducedMotion } from '../../core/device'

/** Which stage a wide track shows, and how to get to another; it begins at the one where somebody is. */
export function useStageInView(columns: { id: string; left: number }[], startsAt: string | undefined) {
  const scroller = useRef<HTMLDivElement>(null)
  const [inView, setInView] = useState(startsAt ?? columns[0]?.id)
  // the last ones may never come to the left edge: what was asked for counts until somebody scrolls on
  const isAskedFor = useRef(Boolean(startsAt))

  const scrollTo = (id: string | undefined, behavior: ScrollBehavior) => {
    scroller.current?.scrollTo?.({ left: columns.find(column => column.id === id)?.left ?? 0, behavior })
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: only once, before anybody scrolls
  useLayoutEffect(() => scrollTo(startsAt, 'instant'), [])

  const letGo = () => {
    isAskedFor.current = false
  }
  return {
    inView,
    show(id: string) {
      isAskedFor.current = true
      setInView(id)
      scrollTo(id, prefersReducedMotion() ? 'instant' : 'smooth')
    },
    scroller: {
      ref: scroller,
      onWheel: letGo,
      onPointerDown: letGo,
      onKeyDown: letGo,
      onScroll() {
        const at = (scroller.current?.scrollLeft ?? 0) + 60
        if (!isAskedFor.current) setInView(columns.findLast(({ left }) => left <= at)?.id)
      },
    },
  }
}
