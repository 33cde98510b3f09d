/*
 * Renders a floating card with two answers, and leaves both the timing and the outcome to
 * StartProvider. Accepting plays the app tour; declining saves tour: true, which keeps later first
 * welcomes from offering it again.
 */
import { withFullStop } from '../../../model/words'
import { useAuth } from '../../core/auth'
import { DitherBand } from '../../ui/backdrop/dither-band'
import { Button } from '../../ui/button'
import { FadeUp } from '../../ui/motion'
import { useStart } from './start-context'

/** Offers the tour of the app after the welcome. */
export function WelcomeTourPrompt() {
  const { offersTour, answerOffer } = useStart()
  const company = useAuth()?.boot.company.name
  // offersTour is already false while a welcome shows, a tour plays or boot.viewAs is set, so the
  // card needs no checks of its own for these.
  if (!offersTour) return null
  return (
    <FadeUp
      role="dialog"
      aria-label="Take the tour"
      className="fixed right-[calc(max(20px,var(--sa-right))+var(--beside-page))] bottom-[calc(20px+var(--above-tabs)+var(--below-tabs))] isolate z-40 w-[360px] max-w-[calc(100vw-40px)] overflow-clip rounded-xl border border-line bg-card p-5 shadow-float"
    >
      <DitherBand />
      <p className="font-medium text-violet-ink text-xs">You're in</p>
      <h2 className="mt-1 font-semibold text-lg">{withFullStop(`Welcome to ${company}`)}</h2>
      <p className="mt-1 text-muted text-sm">
        Want a one-minute tour of your workspace? It shows where everything lives.
      </p>
      <div className="mt-4 flex gap-2">
        <Button onClick={() => answerOffer(true)}>Show me around</Button>
        <Button variant="ghost" onClick={() => answerOffer(false)}>
          Maybe later
        </Button>
      </div>
    </FadeUp>
  )
}
