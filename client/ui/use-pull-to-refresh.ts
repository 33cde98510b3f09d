/*
 * Turns a downward drag from the top of a scroller into a refresh. `start` decides whether a touch
 * may pull at all, `move` waits for its direction and then draws the pull, and `end` lets the page
 * slide back or, after a short rest, raises `vkx:refresh`. They share `touch`, which is undefined
 * while no pull is possible, and `refreshing`, which keeps new pulls out until the event is
 * raised.
 */
import { type RefObject, useEffect, useState } from 'react'
import { raise } from '../core/app-events'
import { haptics } from '../core/haptics'

const THRESHOLD = 64
/**
 * Lower than the threshold, so that a finger trembling around 64 gives one tap: the pull must fall
 * below 52 before the next.
 */
const REARM = 52
const RESTING = 48
const NOT_HERE =
  'input,textarea,select,[contenteditable=true],[role=slider],[data-no-pull],.hscroll,[role=dialog]'

/** Pulls the page down at its top to read it anew; the move is drawn by style properties, without a render. */
export function usePullToRefresh(ref: RefObject<HTMLElement | null>, on: boolean) {
  const [busy, setBusy] = useState(false)

  useEffect(() => {
    const scroller = ref.current
    if (!scroller || !on) return
    let touch: { x: number; y: number; decided: boolean; armed: boolean; pull: number } | undefined
    let refreshing = false
    let settling: ReturnType<typeof setTimeout> | undefined

    const show = (pull: number) => {
      scroller.style.setProperty('--ptr', `${pull}px`)
      scroller.style.setProperty('--ptr-n', String(Math.min(1, pull / THRESHOLD)))
      scroller.toggleAttribute('data-pulling', pull > 0)
    }
    const settle = (pull: number) => {
      clearTimeout(settling)
      scroller.classList.add('ptr-settle')
      scroller.style.setProperty('--ptr', `${pull}px`)
      scroller.style.setProperty('--ptr-n', String(Math.min(1, pull / THRESHOLD)))
      settling = setTimeout(() => {
        scroller.classList.remove('ptr-settle')
        // At 0 the pull is over once the slide has ended; at the resting height the mark stays.
        if (!pull) scroller.removeAttribute('data-pulling')
      }, 300)
    }

    const start = ({ touches, target }: TouchEvent) => {
      const [finger] = touches
      const free = !refreshing && touches.length === 1 && scroller.scrollTop <= 0
      touch =
        finger && free && !(target as Element).closest(NOT_HERE)
          ? { x: finger.clientX, y: finger.clientY, decided: false, armed: false, pull: 0 }
          : undefined
    }
    const move = (event: TouchEvent) => {
      const [finger] = event.touches
      if (!touch || !finger) return
      const [down, aside] = [finger.clientY - touch.y, Math.abs(finger.clientX - touch.x)]
      if (!touch.decided) {
        if (Math.abs(down) < 8 && aside < 8) return
        // A drag that goes up or too far sideways is given up for the whole touch: at 40 px down,
        // more than 32 aside ends it.
        if (down <= 0 || aside > 0.8 * down || scroller.scrollTop > 0) {
          touch = undefined
          return
        }
        touch.decided = true
      }
      // The page moves about half as far as the finger: 132 px down give 66 - 1.94, just over the
      // threshold of 64, and at about 232 px it stops at 110.
      touch.pull = Math.max(0, Math.min(110, down / 2 - down ** 2 / 9000))
      if (touch.pull && event.cancelable) event.preventDefault()
      if (touch.pull >= THRESHOLD && !touch.armed) haptics.tap()
      if (touch.pull >= THRESHOLD) touch.armed = true
      else if (touch.pull < REARM) touch.armed = false
      show(touch.pull)
    }
    const end = () => {
      if (!touch?.decided) return
      const { pull } = touch
      touch = undefined
      if (pull < THRESHOLD) return settle(0)
      refreshing = true
      setBusy(true)
      settle(RESTING)
      setTimeout(() => {
        raise('vkx:refresh')
        refreshing = false
        setBusy(false)
        settle(0)
      }, 420)
    }

    scroller.addEventListener('touchstart', start, { passive: true })
    // In a passive listener `preventDefault` has no effect, and the browser would scroll along
    // with the pull.
    scroller.addEventListener('touchmove', move, { passive: false })
    scroller.addEventListener('touchend', end)
    scroller.addEventListener('touchcancel', end)
    return () => {
      scroller.removeEventListener('touchstart', start)
      scroller.removeEventListener('touchmove', move)
      scroller.removeEventListener('touchend', end)
      scroller.removeEventListener('touchcancel', end)
      clearTimeout(settling)
      scroller.classList.remove('ptr-settle')
      show(0)
    }
  }, [on, ref])

  return { busy }
}
