import { ChevronLeft, ChevronRight } from 'lucide-react'
import type { RefObject } from 'react'
import { prefersReducedMotion } from '../core/device'
import { mergeClasses } from './merge-classes'

interface ScrollArrowProps {
  scroller: RefObject<HTMLElement | null>
  back?: boolean
}

/** For whoever has neither a finger nor a wheel that scrolls sideways; it's there while something is hidden on its side. */
export function ScrollArrow({ scroller, back = false }: ScrollArrowProps) {
  const Icon = back ? ChevronLeft : ChevronRight
  const scroll = () => {
    const way = Math.max(120, 0.8 * (scroller.current?.clientWidth ?? 0))
    scroller.current?.scrollBy({
      left: back ? -way : way,
      behavior: prefersReducedMotion() ? 'instant' : 'smooth',
    })
  }
  return (
    <button
      ref={passToOther}
      type="button"
      aria-label={back ? 'Scroll left' : 'Scroll right'}
      onClick={scroll}
      className={mergeClasses(
        'hit absolute inset-y-0 my-auto grid size-8 place-items-center rounded-full border border-line bg-card text-muted shadow-raised hover:text-foreground',
        back ? 'left-0' : 'right-0',
      )}
    >
      <Icon aria-hidden="true" className="size-4" />
    </button>
  )
}

/** At the end the arrow goes, and the one back has the focus. */
const passToOther = (arrow: HTMLButtonElement | null) => () => {
  const strip = arrow?.parentElement
  if (arrow && arrow === document.activeElement)
    queueMicrotask(() => strip?.querySelector<HTMLElement>(':scope > button')?.focus())
}
