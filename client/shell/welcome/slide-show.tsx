/*
 * Shows the slides one at a time and moves between them by buttons, dots, arrow keys and swipes.
 * All of these go through `show`, which ignores a step past either end, so no caller has to check
 * the range. Leaving goes through `leave`, with a word for how: 'start', 'tour' or 'skip'.
 */
import { ChevronLeft } from 'lucide-react'
import { AnimatePresence, motion } from 'motion/react'
import { useState } from 'react'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { EASE } from '../../ui/motion'
import { touchWording } from '../../ui/touch-wording'
import { useSwipeSteps } from '../../ui/use-swipe-steps'
import { useWindowKeys } from '../../ui/use-window-keys'
import type { slidesFor } from './slides'
import type { WayOut } from './use-welcome'

interface SlidesProps {
  /**
   * Titles must differ, as the dots are keyed by them.
   */
  slides: ReturnType<typeof slidesFor>
  leave(how: WayOut): void
}

export function Slides({ slides, leave }: SlidesProps) {
  // `at` and `way` change together, so the incoming slide already knows its side: 1 brings it in
  // from the right, -1 from the left.
  const [{ at, way }, setPlace] = useState({ at: 0, way: 1 })
  const show = (next: number) => {
    // From slide 0 to 2, `way` is 1; back to 1, it is -1. Asking for the slide already shown
    // changes nothing, or `way` would flip to -1.
    if (next >= 0 && next < slides.length && next !== at) setPlace({ at: next, way: next > at ? 1 : -1 })
  }
  useWindowKeys(({ key }) => {
    if (key === 'ArrowRight') show(at + 1)
    if (key === 'ArrowLeft') show(at - 1)
    // Escape on the last slide counts as starting, before it as skipping. `last` is declared
    // further down, so this handler must not run during the render itself.
    if (key === 'Escape') leave(last ? 'start' : 'skip')
  })
  const swipe = useSwipeSteps(by => show(at + by))
  const slide = slides[at]
  const last = at === slides.length - 1
  // Catches an empty list. It stands after the hooks, which React needs called in the same order
  // at each render.
  if (!slide) return null
  // Renamed because JSX takes a lower-case tag for an HTML element.
  const { scene: Scene, title, body } = slide

  return (
    <div className="mx-auto max-w-[560px] text-center" {...swipe}>
      <div aria-live="polite">
        <AnimatePresence mode="wait" initial={false} custom={way}>
          <motion.div
            key={at}
            initial={{ opacity: 0, x: 32 * way, filter: 'blur(4px)' }}
            animate={{ opacity: 1, x: 0, filter: 'blur(0px)', transition: { duration: 0.42, ease: EASE } }}
            exit={{ opacity: 0, x: -32 * way, transition: { duration: 0.16 } }}
          >
            <Scene />
            <h1 className="mt-8 font-semibold text-2xl tracking-[-0.02em]">{title}</h1>
            <p className="mx-auto mt-2 min-h-[4.5rem] max-w-[46ch] text-muted text-reading">
              {touchWording(body)}
            </p>
          </motion.div>
        </AnimatePresence>
      </div>
      <div className="mt-6 flex items-center gap-2">
        <Button
          size="icon"
          variant="ghost"
          aria-label="Back"
          disabled={at === 0}
          onClick={() => show(at - 1)}
        >
          <ChevronLeft />
        </Button>
        <div role="tablist" aria-label="Slides" className="mr-auto flex gap-1.5">
          {slides.map((each, place) => (
            <button
              key={each.title}
              type="button"
              role="tab"
              aria-label={`Slide ${place + 1}`}
              aria-selected={place === at}
              onClick={() => show(place)}
              className={mergeClasses(
                'no-hit h-1.5 rounded-full bg-line-strong transition-[width]',
                place === at ? 'w-5 bg-violet' : 'w-1.5',
              )}
            />
          ))}
        </div>
        {last ? (
          <>
            <Button variant="ghost" className="max-sm:hidden" onClick={() => leave('tour')}>
              Show me around
            </Button>
            <Button autoFocus onClick={() => leave('start')}>
              Get started
            </Button>
          </>
        ) : (
          <Button autoFocus onClick={() => show(at + 1)}>
            Next
          </Button>
        )}
      </div>
      {last && (
        <Button variant="link" className="mt-3 sm:hidden" onClick={() => leave('tour')}>
          Show me around first
        </Button>
      )}
    </div>
  )
}
