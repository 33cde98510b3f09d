/*
 * Remembers the scroll position of each place in a map that outlives the page, and sets it again
 * when the place is shown. `restore` tries at once and, while the content is too short, again
 * whenever a child changes size. It ends on arrival, after 2.5 seconds, on a touch or a turn of
 * the wheel, or on unmount.
 */
import { type RefObject, useLayoutEffect } from 'react'
import { onIdentityChange } from '../core/identity'
import { usePlaceKey } from './entry-key'

const PATIENCE = 2_500

const positions = new Map<string, number>()
onIdentityChange(() => positions.clear())

/** Brings a scroller back to where it was on this entry of history, also while its content is still coming in. */
export function useScrollRestore(ref: RefObject<HTMLElement | null>) {
  const key = usePlaceKey()

  useLayoutEffect(() => {
    const scroller = ref.current
    if (!scroller) return
    const remember = () => positions.set(key, scroller.scrollTop)
    // Read before listening starts: tries that fall short send scroll events too, which overwrite
    // the stored position, while `restore` keeps its own.
    const stopRestoring = restore(scroller, positions.get(key) ?? 0)
    scroller.addEventListener('scroll', remember, { passive: true })
    return () => {
      stopRestoring()
      scroller.removeEventListener('scroll', remember)
    }
  }, [key, ref])
}

function restore(scroller: HTMLElement, position: number) {
  const arrive = () => {
    scroller.scrollTop = position
    // The browser clamps what is out of reach: 900 where only 400 can be scrolled reads back as
    // 400, so it hasn't arrived.
    return Math.abs(scroller.scrollTop - position) <= 2
  }
  if (arrive()) return () => {}

  const growing = new ResizeObserver(() => arrive() && stop())
  for (const child of scroller.children) growing.observe(child)
  const timer = setTimeout(stop, PATIENCE)
  scroller.addEventListener('touchstart', stop, { passive: true })
  scroller.addEventListener('wheel', stop, { passive: true })
  return stop

  function stop() {
    growing.disconnect()
    clearTimeout(timer)
    scroller.removeEventListener('touchstart', stop)
    scroller.removeEventListener('wheel', stop)
  }
}
