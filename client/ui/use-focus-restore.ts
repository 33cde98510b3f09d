import { type RefObject, useEffect } from 'react'
import { onIdentityChange } from '../core/identity'
import { usePlaceKey } from './entry-key'

const PATIENCE = 2_500
const CONTROLS = 'a, button, [role=button]'

/** What led away from a place, by the words it begins with: of a row, the rest may change. */
interface Pressed {
  words: string
  /** among those that begin alike */
  place: number
}

const presses = new Map<string, Pressed>()
onIdentityChange(() => presses.clear())

/** Whoever opened a row by keys goes on from it when they come back, also while the list is still coming in. */
export function useFocusRestore(ref: RefObject<HTMLElement | null>) {
  const key = usePlaceKey()

  useEffect(() => {
    const page = ref.current
    if (!page) return
    const remember = ({ target, detail }: MouseEvent) => {
      const control = (target as Element).closest<HTMLElement>(CONTROLS)
      // a finger or a mouse looks for its place itself
      if (!control || detail) return presses.delete(key)
      const words = wordsOf(control)
      presses.set(key, { words, place: alike(page, words).indexOf(control) })
    }
    page.addEventListener('click', remember, true)
    const pressed = presses.get(key)
    const stop = pressed && focusOnceThere(page, pressed)
    return () => {
      stop?.()
      page.removeEventListener('click', remember, true)
    }
  }, [key, ref])
}

function focusOnceThere(page: HTMLElement, { words, place }: Pressed) {
  const look = () => {
    // the page or a heading has it for want of anything better
    if (!document.activeElement?.matches('body, [tabindex="-1"]')) return stop()
    const control = alike(page, words)[place]
    if (!control) return
    control.focus({ preventScroll: true })
    stop()
  }
  const changes = new MutationObserver(look)
  changes.observe(page, { childList: true, subtree: true })
  const timer = setTimeout(stop, PATIENCE)
  look()
  return stop

  function stop() {
    changes.disconnect()
    clearTimeout(timer)
  }
}

const alike = (page: HTMLElement, words: string) =>
  [...page.querySelectorAll<HTMLElement>(CONTROLS)].filter(control => wordsOf(control) === words)

const wordsOf = (control: Element) => (control.ariaLabel ?? control.textContent ?? '').slice(0, 24)
