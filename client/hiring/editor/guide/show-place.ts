/*
 * Finds the anchor of a mission on the page, scrolls it into view and lays a short-lived ring
 * around it. Because a tab may still be opening, look runs on a timer and repeats until the anchor
 * turns up or the deadline passes, when a toast is shown instead. The ring is a plain element on
 * the body, outside React, and removes itself.
 */
import { toast } from 'sonner'
import { findTourAnchor } from '../../../core/tour-anchors'
import type { GuideMission } from './missions'

/** A tab that was just opened fades in, and may first have to be fetched. */
const TAB_OPENS = 260
const TAB_COMES = 2000
const SCROLLS = 300
const SHOWN_FOR = 2600
const PAD = 6

/** Rings the place where something is done, for a moment. */
export function showPlace({ at, tab }: GuideMission) {
  // With a tab, looks come about every 260 ms and the last one at roughly 2080 ms, just past the
  // deadline. Without a tab the deadline is now, so a single look decides.
  const last = performance.now() + (tab ? TAB_COMES : 0)
  const look = () => {
    const place = findTourAnchor({ at })
    if (!place && performance.now() < last) return void setTimeout(look, TAB_OPENS)
    if (!place) return toast.info('Open the right tab first.')
    place.scrollIntoView({ block: 'nearest', inline: 'center', behavior: 'smooth' })
    setTimeout(() => ring(place), SCROLLS)
  }
  setTimeout(look, tab ? TAB_OPENS : 0)
}

function ring(place: Element) {
  // Measured once, after the scroll has had 300 ms, and placed with fixed coordinates, so the ring
  // doesn't follow later scrolling. A 100px wide place gets a 112px ring.
  const { left, top, width, height } = place.getBoundingClientRect()
  const mark = document.createElement('div')
  mark.setAttribute('aria-hidden', 'true')
  Object.assign(mark.style, {
    ...{ position: 'fixed', zIndex: '9999', pointerEvents: 'none', borderRadius: '12px' },
    ...{ left: `${left - PAD}px`, top: `${top - PAD}px` },
    ...{ width: `${width + 2 * PAD}px`, height: `${height + 2 * PAD}px` },
    boxShadow: '0 0 0 3px var(--violet)',
  })
  document.body.append(mark)
  mark.animate([{ opacity: 0 }, { opacity: 1 }, { opacity: 0.35 }, { opacity: 1 }], 1200)
  setTimeout(() => mark.remove(), SHOWN_FOR - SCROLLS)
}
