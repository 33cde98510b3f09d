/*
 * Asks for the year's summary on mount, makes slides of it and keeps `at`, the place of the card
 * on show. The timer, the keys and the caller's taps or swipes all move it through `step`, which
 * holds it between the first and the last card. A year that doesn't load shows a toast and closes
 * the story.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import { toast } from 'sonner'
import { firstName } from '../../../model/names'
import { useAuth } from '../../core/auth'
import { errorOr } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { reviewYear } from '../../core/year-review'
import { useWindowKeys } from '../../ui/use-window-keys'
import { type YearSlide, yearSlides } from './year-slides'

const SLIDE_MS = 5_200

/** Adds the year up, then shows a card after the other until the last. */
export function useYearStory(onClose: () => void) {
  const boot = useAuth()?.boot
  const company = boot?.company.name ?? ''
  const [story, setStory] = useState<{ year?: number; slides: YearSlide[] }>({ slides: [] })
  const [at, setAt] = useState(0)
  // Stays 0 while there are no slides, so the timer doesn't start and `step` can't leave the first
  // place.
  const last = Math.max(0, story.slides.length - 1)
  const step = (by: number) => setAt(now => Math.min(last, Math.max(0, now + by)))

  const load = useEffectEvent(async () => {
    try {
      const summary = await rpc('year.summary', reviewYear())
      const slides = yearSlides(summary, firstName(boot?.me.name ?? ''), company)
      setStory({ year: summary.year, slides })
    } catch (error) {
      toast.error(errorOr(error, "That didn't load."))
      onClose()
    }
  })
  useEffect(() => void load(), [])

  const onStep = useEffectEvent(step)
  useEffect(() => {
    // On the last card the playing ends. Before it, each change of `at` clears the old timer, so a
    // card reached by hand gets its full 5.2 seconds too.
    if (at >= last) return
    const timer = setTimeout(() => onStep(1), SLIDE_MS)
    return () => clearTimeout(timer)
  }, [at, last])

  useWindowKeys(event => {
    const by = STEPS[event.key]
    // Space on a focused button is that button's click; stepping here as well would count it
    // twice.
    if (!by || (event.key === ' ' && event.target instanceof HTMLButtonElement)) return
    event.preventDefault()
    step(by)
  })

  return { ...story, company, at, step }
}

const STEPS: Record<string, number> = { ArrowRight: 1, ' ': 1, ArrowLeft: -1 }
