/*
 * Compares the page's height with the tallest seen at the same width, and sets `data-keyboard` on
 * the root when a text field has focus and enough height is missing. Resizes, scrolls and focus
 * changes lead through `check` to one `measure` per frame. Once a phone app reports its keyboard,
 * its word replaces the measuring until the hook unmounts.
 */
import { useEffect } from 'react'
import { phoneShell } from '../../core/phone/phone-shell'

/** What a keyboard takes of the page at least; browser bars take less. */
const LEAST = 150
const SETTLES = 150
const NO_TEXT = ['checkbox', 'radio', 'button', 'submit', 'range', 'file', 'color', 'reset', 'image']

/** Marks the page while the on-screen keyboard is open, so that the tabs and floating buttons step aside. */
export function useKeyboardFlag() {
  useEffect(() => {
    const listening = new AbortController()
    const { signal } = listening
    const viewport = window.visualViewport
    let whole = { width: innerWidth, height: innerHeight }
    let frame = 0
    /** the phone app knows better than any measure */
    let isTold = false
    const mark = (open: boolean) => document.documentElement.toggleAttribute('data-keyboard', open)

    const measure = () => {
      // Aborting removes the listeners but not a timer or frame already set, so a late `measure`
      // must stop here or it could mark the page after the cleanup.
      if (isTold || signal.aborted) return
      const isTyping = isTextField(document.activeElement)
      // At another width the old height says nothing: turned from 390×800 to 800×390, the page is
      // 390 high in full, not 410 short.
      if (innerWidth !== whole.width) whole = { width: innerWidth, height: innerHeight }
      if (!isTyping) whole.height = Math.max(whole.height, innerHeight)
      // Where the keyboard lies over the page, only the visual viewport shrinks: `innerHeight` 800
      // with 500 seen leaves 300, over `LEAST`.
      const seen = viewport?.height ?? innerHeight
      mark(isTyping && (whole.height - innerHeight > LEAST || innerHeight - seen > LEAST))
    }
    const check = () => {
      cancelAnimationFrame(frame)
      frame = requestAnimationFrame(measure)
    }
    const checkSoon = () => void setTimeout(check, SETTLES)

    viewport?.addEventListener('resize', check, { signal })
    viewport?.addEventListener('scroll', check, { signal })
    addEventListener('resize', check, { signal })
    document.addEventListener('focusin', checkSoon, { signal })
    document.addEventListener('focusout', checkSoon, { signal })
    const stopHearing = phoneShell()?.onKeyboard(open => {
      isTold = true
      mark(open)
    })
    check()
    return () => {
      listening.abort()
      stopHearing?.()
      mark(false)
    }
  }, [])
}

function isTextField(element: Element | null) {
  if (element instanceof HTMLInputElement) return !NO_TEXT.includes(element.type)
  return element instanceof HTMLTextAreaElement || Boolean((element as HTMLElement | null)?.isContentEditable)
}
