import { toast } from 'sonner'
import { findTourAnchor } from '../../tour/tour-anchors'

/** What was just opened fades in, and may first have to be fetched. */
const OPENS = 260
const COMES = 2000
const SCROLLS = 300
const SHOWN_FOR = 2600
const PAD = 6

interface ShowPlaceOptions {
  /** its part of the page was opened just now */
  isOpening?: boolean
  /** what to do where it can't be seen */
  elsewhere: string
}

/** Rings the place where something is done, for a moment. */
export function showPlace(at: string, { isOpening = false, elsewhere }: ShowPlaceOptions) {
  const last = performance.now() + (isOpening ? COMES : 0)
  const look = () => {
    const place = findTourAnchor({ at })
    if (!place && performance.now() < last) return void setTimeout(look, OPENS)
    if (!place) return toast.info(elsewhere)
    place.scrollIntoView({ block: 'nearest', inline: 'center', behavior: 'smooth' })
    setTimeout(() => ring(place), SCROLLS)
  }
  setTimeout(look, isOpening ? OPENS : 0)
}

/** It follows the place, which may still be on its way. */
function ring(place: Element) {
  const mark = document.createElement('div')
  mark.setAttribute('aria-hidden', 'true')
  Object.assign(mark.style, {
    ...{ position: 'fixed', zIndex: '9999', pointerEvents: 'none', borderRadius: '12px' },
    boxShadow: '0 0 0 3px var(--violet)',
  })
  const follow = () => {
    const { left, top, width, height } = place.getBoundingClientRect()
    Object.assign(mark.style, {
      ...{ left: `${left - PAD}px`, top: `${top - PAD}px` },
      ...{ width: `${width + 2 * PAD}px`, height: `${height + 2 * PAD}px` },
    })
    if (mark.isConnected) requestAnimationFrame(follow)
  }
  document.body.append(mark)
  follow()
  mark.animate([{ opacity: 0 }, { opacity: 1 }, { opacity: 0.35 }, { opacity: 1 }], 1200)
  setTimeout(() => mark.remove(), SHOWN_FOR - SCROLLS)
}
