import { focusHeading, isShown } from './focus-restore'

/** Others know better where it goes on, such as the row that takes the place of one that went: they are first. */
const PATIENCE = 100

let last: Element | null = null
let held: Element | null = null

/** Where the focus comes back to once what saves now is done; a panel that opens with its end gives it back there. */
export const heldFocus = () => (held?.isConnected ? held : null)

/**
 * Browsers drop the focus without a word when what has it is disabled, as while something saves, or goes with the view
 * around it. It comes back to what can have it again, and else to the heading of what took that place.
 */
export function watchFocus() {
  const note = () => {
    last = document.activeElement
  }
  // a press beside all controls leaves the last one on purpose
  for (const event of ['focusin', 'click']) document.addEventListener(event, note, true)
  document.addEventListener('focusout', ({ target, relatedTarget }) => {
    const left = target as Element
    if (!relatedTarget) goOn(left, () => left.isConnected && !isShown(left))
  })
  new MutationObserver(changes => {
    const had = last
    if (had && !had.isConnected) {
      last = null
      const part = changes.find(({ removedNodes }) => [...removedNodes].some(node => node.contains(had)))
      const place = part?.target as Element
      const isView = [...(part?.removedNodes ?? [])].some(node =>
        (node as Element).querySelector?.('h1, h2, h3'),
      )
      // where only a button or a row went, browsers go on from its place by themselves
      if (isView || place?.closest('section')?.querySelector('h2')) goOn(place)
    }
    if (had?.matches(':disabled')) held = had
    else if (held && !held.matches(':disabled')) {
      const back = held as HTMLElement
      held = null
      if (isLost()) back.focus({ preventScroll: true })
    }
  }).observe(document.body, {
    childList: true,
    subtree: true,
    attributes: true,
    attributeFilter: ['disabled'],
  })
}

const isLost = () => document.activeElement === document.body

function goOn(place?: Element, isGone = () => true) {
  setTimeout(() => isLost() && isGone() && focusHeading(place), PATIENCE)
}
