/*
 * Turns document-wide key, mouse and touch events into calls of open and close. A single effect
 * registers the listeners once, in the capture phase. They share three variables: the element last
 * hovered, the press under way, and whether that press became a hold. Effect events stand between
 * the listeners and the props, so a changed isOpen or open is seen without registering anything
 * again.
 */
import { useEffect, useEffectEvent } from 'react'
import { haptics } from '../../core/haptics'
import { type PeekTarget, peekTargetOf } from '../../core/peek-link'
import { isDialogOpen } from '../../ui/focus-restore'
import { isTypedElsewhere } from '../../ui/use-window-keys'

const HOLD = 450
/**
 * Pixels in a straight line from where the finger came down: 5 across and 6 down is about 7.8 and
 * keeps the press, 6 and 6 is about 8.5 and ends it.
 */
const SLACK = 8

interface PeekGestures {
  isOpen: boolean
  allows(page: string): boolean
  open(to: PeekTarget): void
  close(): void
}

/** Space looks into what has the focus or lies under the mouse, and closes it again; a finger holds it. */
export function usePeekGestures({ isOpen, allows, open, close }: PeekGestures) {
  const linkOf = (element?: Element | null) => {
    const link = element ? peekTargetOf(element) : undefined
    return link && allows(link.to.page) ? link : undefined
  }
  const onSpace = useEffectEvent((event: KeyboardEvent, hovered?: Element) => {
    const focused = document.activeElement
    if (isTypedElsewhere(event.target) || isDialogOpen()) return
    if (isOpen) {
      // a button inside the panel keeps its key
      if (focused?.closest('[data-peek-panel] :is(button, summary)')) return
      event.preventDefault()
      return close()
    }
    // The focused link wins; the hovered one counts only when the focus gives no link that is
    // allowed. With neither, the key keeps its default and can still scroll the page.
    const link = linkOf(focused) ?? linkOf(hovered)
    if (!link) return
    event.preventDefault()
    open(link.to)
  })
  /** the focus stayed where it was, so that Space finds it; whoever wants into the panel moves on from there */
  const onTab = useEffectEvent(() => {
    // The browser moves the focus only after this listener, so its own Tab step starts from the
    // panel.
    if (isOpen && !document.activeElement?.closest('[role=dialog]'))
      document.querySelector<HTMLElement>('[data-peek-panel]')?.focus()
  })
  const onHold = useEffectEvent((to: PeekTarget) => {
    haptics.tap()
    open(to)
  })
  const touchLinkOf = useEffectEvent((element: Element) => {
    const link = linkOf(element)
    return link?.touch ? link : undefined
  })

  useEffect(() => {
    const listening = new AbortController()
    const options = { capture: true, signal: listening.signal }
    let hovered: Element | undefined
    let press: { x: number; y: number; timer: ReturnType<typeof setTimeout> } | undefined
    let wasHeld = false
    const endPress = () => {
      clearTimeout(press?.timer)
      press = undefined
    }

    document.addEventListener(
      'pointerover',
      ({ pointerType, target }) => {
        if (pointerType === 'mouse') hovered = target as Element
      },
      options,
    )
    document.addEventListener(
      'focusin',
      ({ target }) => {
        // whoever moves by keys means what has the focus, wherever the mouse was left; the page has it when nothing else does
        if ((target as Element).matches(':focus-visible:not([tabindex="-1"])')) hovered = undefined
      },
      options,
    )
    document.addEventListener(
      'keydown',
      event => {
        if (event.key === 'Tab') onTab()
        const { key, metaKey, ctrlKey, altKey, repeat } = event
        // A key held down repeats, which would open and close the panel in turn.
        if (key === ' ' && !metaKey && !ctrlKey && !altKey && !repeat) onSpace(event, hovered)
      },
      options,
    )

    document.addEventListener(
      'pointerdown',
      ({ pointerType, target, clientX: x, clientY: y }) => {
        endPress()
        // A hold whose click never came must not swallow the click of the next tap.
        wasHeld = false
        const link = pointerType === 'touch' && touchLinkOf(target as Element)
        if (!link) return
        const timer = setTimeout(() => {
          press = undefined
          wasHeld = true
          onHold(link.to)
        }, HOLD)
        press = { x, y, timer }
      },
      options,
    )
    document.addEventListener(
      'pointermove',
      ({ clientX, clientY }) => {
        if (press && Math.hypot(clientX - press.x, clientY - press.y) > SLACK) endPress()
      },
      options,
    )
    document.addEventListener('pointerup', endPress, options)
    document.addEventListener('pointercancel', endPress, options)
    document.addEventListener(
      'click',
      event => {
        // Lifting the finger after a hold can still produce a click, which would follow the link
        // beneath it. One click is swallowed, then taps work again.
        if (!wasHeld) return
        wasHeld = false
        event.preventDefault()
        event.stopPropagation()
      },
      options,
    )
    document.addEventListener(
      'contextmenu',
      event => {
        if (press || wasHeld) event.preventDefault()
      },
      options,
    )
    return () => {
      listening.abort()
      // Aborting removes the listeners but not a running timer, which could still open a link
      // after unmounting.
      endPress()
    }
  }, [])
}
