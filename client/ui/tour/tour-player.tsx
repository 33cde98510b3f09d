/*
 * Plays a tour as a modal layer over the page: a spotlight on the part that a step points at, and
 * a card beside it that explains it. The steps that can be shown are picked first, and an index
 * into them is the state that buttons and keys move. For the step at that index, the anchor's box,
 * the card's measured height and the window size go into one placement, which gives the spotlight
 * its hole and the card its position. A new measurement of any of these renders the placement
 * again.
 */
import { ChevronLeft, ChevronRight, CircleCheck, X } from 'lucide-react'
import { MotionConfig, motion } from 'motion/react'
import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { createPortal } from 'react-dom'
import { prefersReducedMotion } from '../../core/device'
import { Button } from '../button'
import { KeepFocus } from '../keep-focus'
import { mergeClasses } from '../merge-classes'
import { SPRING } from '../motion'
import { touchWording } from '../touch-wording'
import { isPlayable, type TourSpec, type TourStep } from '../tours'
import { type Placed, placeTourCard, tourArrow } from './place-card'
import { Spotlight } from './spotlight'
import { useAnchor } from './use-anchor'

interface TourPlayerProps {
  tour: TourSpec
  onClose(): void
  /** drawn into this element, else over the whole page */
  container?: HTMLElement | null
  /** where its anchors are looked for */
  root?: ParentNode
}

/** Walks through a page: lights one part after another and says what it's for. */
export function TourPlayer({ tour, ...props }: TourPlayerProps) {
  // Picked once, on mount, so the count and the index keep their meaning while the page changes
  // under the tour. Another tour needs a new mount, which a changed key gives. The step objects
  // also stay the same between renders, so the effect in useAnchor doesn't start over each time.
  const [steps] = useState(() => tour.steps.filter(step => isPlayable(step, props.root)))
  const close = useEffectEvent(props.onClose)
  // With no step to play it closes itself; the owner would otherwise go on counting the tour as
  // running with nothing on screen.
  useEffect(() => {
    if (!steps.length) close()
  }, [steps])
  // With no steps the inner player never mounts, so no key listener is added either.
  return steps.length > 0 && <PlayedTour tour={{ ...tour, steps }} {...props} />
}

function PlayedTour({ tour, onClose, container, root }: TourPlayerProps) {
  const { steps } = tour
  const [at, setAt] = useState(0)
  const step = steps[at]
  // Also changes the key of the main button from 'next' to 'done'. That mounts a new button, so
  // its autoFocus takes effect again on the last step.
  const last = at === steps.length - 1
  const { anchor, ...view } = useAnchor(step, root)
  const { ref, height } = useHeight()
  // Under 640 px the card fills the window but for 24 px: a view of 390 gives 366. From 640 up it
  // stays at 340.
  const width = Math.min(view.width < 640 ? Number.POSITIVE_INFINITY : 340, view.width - 24)
  const placed = placeTourCard(anchor, { width, height }, view)

  // Held between the first and the last step, so a key pressed on the last one stays there;
  // finishing takes the Done button, the cross or Escape. Working from the state's newest value
  // keeps quick presses from being lost.
  const move = (by: number) => setAt(now => Math.min(Math.max(now + by, 0), steps.length - 1))
  useTourKeys({ move, onClose })
  // Stands after the hooks, which have to run in the same order on every render.
  if (!step) return null

  return createPortal(
    <MotionConfig skipAnimations={prefersReducedMotion()}>
      <KeepFocus>
        <div
          role="dialog"
          aria-modal="true"
          aria-label={`Tour: ${tour.title}`}
          className="fixed inset-0 z-79"
          onPointerDown={event => event.stopPropagation()}
        >
          <Spotlight hole={placed.hole} view={view} step={at} />
          <TourCard ref={ref} placed={placed} anchorId={step.at}>
            <div className="flex items-center justify-between text-faint text-xs">
              <span className="num">
                {tour.title} · {at + 1} of {steps.length}
              </span>
              <button
                type="button"
                aria-label="Close the tour"
                onClick={onClose}
                className="hit -mr-1 grid size-7 place-items-center rounded-full hover:bg-hover hover:text-foreground"
              >
                <X className="size-4" />
              </button>
            </div>
            <div aria-live="polite">
              <StepText key={at} step={step} />
            </div>
            <div className="mt-4 flex items-center gap-2">
              <Dots count={steps.length} at={at} />
              {at > 0 && (
                <Button size="icon" variant="ghost" aria-label="Back" onClick={() => move(-1)}>
                  <ChevronLeft />
                </Button>
              )}
              <Button key={last ? 'done' : 'next'} autoFocus onClick={() => (last ? onClose() : move(1))}>
                {last ? 'Done' : 'Next'}
                {!last && <ChevronRight />}
              </Button>
            </div>
          </TourCard>
        </div>
      </KeepFocus>
    </MotionConfig>,
    container ?? document.body,
  )
}

/**
 * Fades in when it mounts. The player gives it the index as its key, so each step mounts a new one
 * and the fade plays again, inside a live region that stays in place and reads the new text out.
 */
function StepText({ step: { title, body, result } }: { step: TourStep }) {
  return (
    <motion.div initial={{ opacity: 0, y: 4 }} animate={{ opacity: 1, y: 0 }} transition={{ duration: 0.16 }}>
      <h2 className="mt-2 font-semibold text-base">{title}</h2>
      <p className="mt-1 text-muted text-sm">{touchWording(body)}</p>
      {result && (
        <p className="mt-2.5 flex gap-1.5 text-compact text-good">
          <CircleCheck className="mt-px size-4 shrink-0" aria-hidden="true" />
          {touchWording(result)}
        </p>
      )}
    </motion.div>
  )
}

/**
 * Hidden from screen readers, as the card already says the position in words. With a count of 4
 * and at 2, places 0 and 1 are marked as passed, 2 is the wide one and 3 is still to come.
 */
function Dots({ count, at }: { count: number; at: number }) {
  return (
    <span aria-hidden="true" className="mr-auto flex gap-1">
      {Array.from({ length: count }, (_, place) => (
        <span
          key={place}
          className={mergeClasses(
            'h-1.5 rounded-full transition-[width] duration-200',
            place === at ? 'w-4 bg-violet' : 'w-1.5 bg-line-strong',
            place < at && 'bg-violet/50',
          )}
        />
      ))}
    </span>
  )
}

/**
 * The arrow is a small square turned by 45 degrees and moved half its size over the card's edge.
 * Only the two borders that meet in the outward corner are drawn: for 'left' the bottom and left
 * ones, whose corner points left after the turn.
 */
const ARROWS = {
  left: 'left-0 -translate-x-1/2 -translate-y-1/2 border-b border-l',
  right: 'right-0 translate-x-1/2 -translate-y-1/2 border-t border-r',
  top: 'top-0 -translate-x-1/2 -translate-y-1/2 border-t border-l',
  bottom: 'bottom-0 -translate-x-1/2 translate-y-1/2 border-r border-b',
}

interface TourCardProps {
  ref: React.Ref<HTMLDivElement>
  placed: Placed
  anchorId?: string
  children: React.ReactNode
}

/**
 * Left and top stand in both the initial and the animated values, so the card appears in its place
 * and travels only when a later placement differs.
 */
function TourCard({ ref, placed, anchorId, children }: TourCardProps) {
  const { left, top, width } = placed.card
  // The same 640 px limit as for the card's width; below it there is no arrow.
  const arrow = innerWidth >= 640 ? tourArrow(placed) : undefined
  return (
    <motion.div
      ref={ref}
      data-tour-card={anchorId}
      initial={{ opacity: 0, scale: 0.97, left, top }}
      animate={{ opacity: 1, scale: 1, left, top }}
      transition={SPRING}
      className="fixed z-81 rounded-xl border border-line bg-card p-4 shadow-dialog"
      style={{ width }}
    >
      {arrow && (
        <span
          aria-hidden="true"
          className={mergeClasses('absolute size-3 rotate-45 border-line bg-card', ARROWS[arrow.side])}
          style={arrow.side === 'left' || arrow.side === 'right' ? { top: arrow.at } : { left: arrow.at }}
        />
      )}
      {children}
    </motion.div>
  )
}

function useHeight() {
  const ref = useRef<HTMLDivElement>(null)
  // A starting height for the first placement, until the observer has reported the real one.
  const [height, setHeight] = useState(220)
  useLayoutEffect(() => {
    const card = ref.current
    if (!card) return
    // offsetHeight leaves transforms out, so the card's opening scale of 0.97 doesn't make it seem
    // smaller.
    const observer = new ResizeObserver(() => setHeight(card.offsetHeight))
    observer.observe(card)
    return () => observer.disconnect()
  }, [])
  return { ref, height }
}

function useTourKeys({ move, onClose }: { move(by: number): void; onClose(): void }) {
  const onKey = useEffectEvent((event: KeyboardEvent) => {
    // Enter on a button is left to that button; otherwise Enter on Back would go forward.
    const onButton = event.target instanceof Element && event.target.closest('button')
    const act =
      event.key === 'Escape'
        ? onClose
        : event.key === 'ArrowRight' || (event.key === 'Enter' && !onButton)
          ? () => move(1)
          : event.key === 'ArrowLeft'
            ? () => move(-1)
            : undefined
    // Other keys, such as Tab, go on to the page untouched.
    if (!act) return
    event.preventDefault()
    // Together with the capture phase on the window, this keeps a key that the tour has used from
    // the page's own shortcuts.
    event.stopImmediatePropagation()
    act()
  })
  // One listener lasts as long as the player, and the effect event gives it the newest move and
  // onClose. Removal has to name capture too, or the listener would stay.
  useEffect(() => {
    addEventListener('keydown', onKey, { capture: true })
    return () => removeEventListener('keydown', onKey, { capture: true })
  }, [])
}
