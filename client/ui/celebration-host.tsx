/*
 * Listens for the app's celebration event and shows a card for it at the bottom of the page, with
 * a chime and a haptic signal. The event sets `shown`, which draws the card and starts the timer
 * that clears it; a click clears it sooner. There is no queue: a newer celebration replaces the
 * one on show.
 */
import './celebration.css'
import { Check } from 'lucide-react'
import { useEffect, useState } from 'react'
import { createPortal } from 'react-dom'
import { type Celebration, useAppEvent } from '../core/app-events'
import { haptics } from '../core/haptics'
import { PagePreview } from './page-preview'
import { playChime } from './play-chime'

/** As long as the card takes to come, be read and fade. */
const SHOWN_FOR = 3400

/** Shows for a moment what somebody finished. */
export function CelebrationHost() {
  const [shown, setShown] = useState<Celebration & { turn: number }>()
  useAppEvent('vkx:celebrate', celebration => {
    if (!celebration?.title) return
    // `turn` is the card's key: a new number builds a new card, so its entrance plays again even
    // when the title is the same. It starts over at 1 once nothing shows.
    setShown(last => ({ ...celebration, turn: (last?.turn ?? 0) + 1 }))
    playChime()
    haptics.success()
  })
  useEffect(() => {
    if (!shown) return
    const timer = setTimeout(() => setShown(undefined), SHOWN_FOR)
    // Each celebration is a new object, so the effect runs again and drops the old timer, which
    // would otherwise cut the newer card short.
    return () => clearTimeout(timer)
  }, [shown])

  // The status box stays in the page while empty, since screen readers announce changes within a
  // region they already know. It lets clicks through; only the card takes them.
  return createPortal(
    <div
      role="status"
      className="pointer-events-none fixed inset-x-4 bottom-[calc(20px+var(--above-tabs,0px)+var(--below-tabs,0px))] z-70 flex justify-center"
    >
      {shown && <CelebrationCard key={shown.turn} {...shown} onClick={() => setShown(undefined)} />}
    </div>,
    document.body,
  )
}

/**
 * The whole card is one button, so a press anywhere on it closes it. `sub` may be missing, and
 * then its line is left out.
 */
function CelebrationCard({ title, sub, page, onClick }: Celebration & { onClick(): void }) {
  return (
    <button
      type="button"
      onClick={onClick}
      className="vkx-cheer no-hit pointer-events-auto flex max-w-[380px] items-center gap-4 rounded-xl border border-line bg-card p-3 pr-5 text-left shadow-float"
    >
      <span className="relative w-[104px] shrink-0">
        <span className="block min-h-17 overflow-clip rounded-md border border-line bg-surface">
          <PagePreview id={page} page={page} />
        </span>
        <span className="vkx-seal absolute -right-2 -bottom-2 grid size-9 place-items-center rounded-full bg-violet text-on-violet">
          <span className="absolute inset-[3px] rounded-full border border-on-violet/55 border-dashed" />
          <Check className="size-4" strokeWidth={3} aria-hidden="true" />
        </span>
      </span>
      <span className="min-w-0">
        <span className="block font-semibold text-sm">{title}</span>
        {sub && <span className="mt-0.5 block text-compact text-muted">{sub}</span>}
      </span>
    </button>
  )
}
