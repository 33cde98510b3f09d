/*
 * Keeps a sideways scroller's position and its edges up to date from one effect. Scrolling and
 * resizing only measure which sides hide something; a changed selection also scrolls it into view
 * first, and keyboard focus does so for the focused part. The measurement lands in `hidden`, from
 * which rendering derives the fading mask and the arrows.
 */
import {
  type ComponentPropsWithRef,
  type ElementType,
  useEffect,
  useImperativeHandle,
  useRef,
  useState,
} from 'react'
import { mergeClasses } from './merge-classes'
import { ScrollArrow } from './scroll-arrow'

interface HScrollProps extends ComponentPropsWithRef<'div'> {
  snap?: boolean
  /** px over which hidden content fades out; a pair for an edge each */
  fade?: number | readonly [left: number, right: number]
  /** with a button at each end behind which more is hidden */
  arrows?: boolean
  as?: ElementType
}

/**
 * The first match in document order is the one kept in view. An attribute added here has to be in
 * `MARKERS` too, or its changes go unnoticed.
 */
const SELECTED =
  '[aria-selected=true],[aria-current=page],[aria-current=true],[data-state=active],[aria-checked=true],[aria-pressed=true]'
const MARKERS = ['aria-selected', 'aria-current', 'data-state', 'aria-checked', 'aria-pressed']

/** A row that scrolls sideways without a scroll bar, fades where more is hidden, and keeps in view what is selected, or has the focus. */
export function HScroll({
  snap = true,
  arrows = false,
  fade = arrows ? 44 : 28,
  as: Element = 'div',
  className,
  style,
  ref,
  ...rest
}: HScrollProps) {
  const box = useRef<HTMLDivElement>(null)
  const [hidden, setHidden] = useState({ left: false, right: false })
  // Two plain numbers, so that the effect can depend on them: a pair written inline is a new array
  // on each render and would set up the observers anew.
  const [left, right] = typeof fade === 'number' ? [fade, fade] : fade
  useImperativeHandle(ref, () => box.current as HTMLDivElement)

  useEffect(() => {
    const scroller = box.current
    if (!scroller) return
    const measure = () => {
      const { scrollLeft, clientWidth, scrollWidth } = scroller
      // Two pixels of slack, because `scrollLeft` can be fractional while the widths are rounded.
      // With 300 of 500 px visible, 199 already counts as the right end.
      const next = { left: scrollLeft > 2, right: scrollLeft + clientWidth < scrollWidth - 2 }
      // Returning the old object lets React skip the render, as this runs on each scroll event.
      setHidden(was => (was.left === next.left && was.right === next.right ? was : next))
    }
    // What is scrolled to must clear the fade: 28 px gives a margin of 36.
    const margin = Math.max(left, right) + 8
    const update = (behavior: ScrollBehavior) => {
      show(scroller, scroller.querySelector(SELECTED), margin, behavior)
      measure()
    }
    // what a mouse presses stays under it
    const follow = ({ target }: FocusEvent) => {
      if ((target as Element).matches(':focus-visible')) show(scroller, target as Element, margin, 'instant')
    }
    update('instant')
    const sizes = new ResizeObserver(measure)
    sizes.observe(scroller)
    const changes = new MutationObserver(() => update('smooth'))
    // Only the marker attributes are watched, so the mask that a measurement writes into `style`
    // doesn't set this off again.
    changes.observe(scroller, { childList: true, subtree: true, attributeFilter: MARKERS })
    scroller.addEventListener('scroll', measure, { passive: true })
    scroller.addEventListener('focusin', follow)
    return () => {
      sizes.disconnect()
      changes.disconnect()
      scroller.removeEventListener('scroll', measure)
      scroller.removeEventListener('focusin', follow)
    }
  }, [left, right])

  // A side with nothing hidden starts opaque. With only the right hidden and a fade of 28, the row
  // is solid up to 28 px before its right edge.
  const mask =
    hidden.left || hidden.right
      ? `linear-gradient(to right, ${hidden.left ? 'transparent' : '#000'}, #000 ${left}px calc(100% - ${right}px), ${hidden.right ? 'transparent' : '#000'})`
      : undefined
  const strip = (
    <Element
      {...rest}
      ref={box}
      data-hscroll=""
      className={mergeClasses('hscroll', snap && 'hscroll-snap', className)}
      style={{ maskImage: mask, ...style }}
    />
  )
  if (!arrows) return strip
  return (
    <div className="relative min-w-0">
      {strip}
      {hidden.left && <ScrollArrow back scroller={box} />}
      {hidden.right && <ScrollArrow scroller={box} />}
    </div>
  )
}

/**
 * Moves this scroller alone, where `scrollIntoView` could move the page as well. In a box from 0
 * to 300 with margin 36, a part from 280 to 340 gives `after` = 340 - 300 + 36 = 76, so it scrolls
 * by 76. If both sides stick out, the left one wins.
 */
function show(scroller: HTMLElement, part: Element | null, margin: number, behavior: ScrollBehavior) {
  if (!part || scroller.scrollWidth <= scroller.clientWidth + 2) return
  const [inner, outer] = [part.getBoundingClientRect(), scroller.getBoundingClientRect()]
  const before = inner.left - outer.left - margin
  const after = inner.right - outer.right + margin
  if (before < 0) scroller.scrollBy?.({ left: before, behavior })
  else if (after > 0) scroller.scrollBy?.({ left: after, behavior })
}
