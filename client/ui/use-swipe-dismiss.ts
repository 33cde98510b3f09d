/*
 * Follows a single finger on a panel, moves the panel with it, and in the end either slides it out
 * and calls onDismiss or lets it slide back. A touch begins undecided; its first clear movement
 * either makes it a drag or gives it up to ordinary scrolling, and only a drag moves the panel.
 * What is known of the touch lives inside the effect, so another panel, direction or enabled
 * starts afresh.
 */
import { useEffect, useEffectEvent } from 'react'

interface Swipe {
  dir: 'down' | 'left'
  enabled: boolean
  onDismiss(): void
}

const EXCLUDED =
  'input,textarea,select,[contenteditable]:not([contenteditable=false]),[role=slider],[data-no-drag],.hscroll'
const SETTLE = 'transform 260ms cubic-bezier(.22,.8,.24,1)'

/** Lets a finger push a panel out: past a third of it, or with a flick. */
export function useSwipeDismiss(panel: HTMLElement | null, { dir, enabled, onDismiss }: Swipe) {
  // Calls the latest onDismiss without being a dependency, so a new function on each render
  // doesn't attach the listeners again in the middle of a drag.
  const dismiss = useEffectEvent(onDismiss)

  useEffect(() => {
    if (!panel || !enabled) return
    const down = dir === 'down'
    let touch:
      | { x: number; y: number; at: number; scroller: Element | null; decided: boolean; distance: number }
      | undefined

    const show = (distance: number, transition = 'none') => {
      panel.style.transition = transition
      panel.style.transform = distance ? `translate${down ? 'Y' : 'X'}(${down ? distance : -distance}px)` : ''
    }

    const start = ({ touches, target }: TouchEvent) => {
      touch = undefined
      const [finger] = touches
      if (!finger || touches.length > 1 || (target as Element).closest(EXCLUDED)) return
      const scroller = down ? scrollerAt(target as Element, panel) : null
      touch = {
        x: finger.clientX,
        y: finger.clientY,
        at: performance.now(),
        scroller,
        decided: false,
        distance: 0,
      }
    }

    const move = (event: TouchEvent) => {
      const [finger] = event.touches
      if (!touch || !finger) return
      const [along, across] = down
        ? [finger.clientY - touch.y, finger.clientX - touch.x]
        : [touch.x - finger.clientX, finger.clientY - touch.y]
      if (!touch.decided) {
        if (Math.abs(along) < 6 && Math.abs(across) < 6) return
        // 10 px along with 9 across is given up, as 10 <= 10.8; so is a move the wrong way, where
        // along is negative. Content scrolled down must reach its top before it can be dragged.
        if (along <= 1.2 * Math.abs(across) || (touch.scroller?.scrollTop ?? 0) > 0) {
          touch = undefined
          return
        }
        touch.decided = true
      }
      touch.distance = Math.max(0, along)
      if (event.cancelable) event.preventDefault()
      show(touch.distance)
    }

    const end = () => {
      if (!touch?.decided) return
      const { distance, at } = touch
      touch = undefined
      const size = down ? panel.offsetHeight : panel.offsetWidth
      const speed = distance / Math.max(1, performance.now() - at)
      // A panel 600 px high goes after more than 200 px. 60 px in 80 ms is 0.75 px/ms and goes
      // too; in 200 ms it is 0.3 and slides back.
      if (distance <= size / 3 && !(speed > 0.6 && distance > 40)) return show(0, SETTLE)
      show(size + 40, SETTLE)
      setTimeout(() => {
        panel.dataset.dragged = ''
        dismiss()
        setTimeout(() => {
          delete panel.dataset.dragged
          show(0)
        }, 400)
      }, 200)
    }

    panel.addEventListener('touchstart', start, { passive: true })
    // Must not be passive, or preventDefault in move would be ignored and the page would scroll
    // along.
    panel.addEventListener('touchmove', move, { passive: false })
    panel.addEventListener('touchend', end)
    panel.addEventListener('touchcancel', end)
    return () => {
      panel.removeEventListener('touchstart', start)
      panel.removeEventListener('touchmove', move)
      panel.removeEventListener('touchend', end)
      panel.removeEventListener('touchcancel', end)
    }
  }, [panel, dir, enabled])
}

/** The nearest part under the finger that scrolls by itself. */
function scrollerAt(from: Element, panel: Element) {
  for (let element: Element | null = from; element; element = element.parentElement) {
    const scrolls = element.scrollHeight > element.clientHeight + 1
    if (scrolls && /auto|scroll/.test(getComputedStyle(element).overflowY)) return element
    if (element === panel) return null
  }
  return null
}
