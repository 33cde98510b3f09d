/*
 * Shows the company's consent text and starts the application once the applicant agrees. The
 * agreement is kept here, whereas the age tick lives in `steps` and so outlasts this block. The
 * start itself is left to `steps.start()`; only its failure is handled here.
 */
import { ArrowRight } from 'lucide-react'
import { useState } from 'react'
import type { PublicJob } from '../../../model/careers/public-job'
import { Spinner } from '../../ui/spinner'
import { siteErrorText } from '../cand-api'
import { PRIMARY } from '../frame/controls'
import { AgeTick } from './age-tick'
import type { ApplySteps } from './use-apply-steps'

/** What the company does with an application; agreeing to it starts one. */
export function ConsentBlock({ page, steps }: { page: PublicJob; steps: ApplySteps }) {
  // Begins unticked on each mount, so reopening the block asks for agreement again.
  const [agrees, setAgrees] = useState(false)
  const [busy, setBusy] = useState(false)
  const [error, setError] = useState('')
  const start = async () => {
    setBusy(true)
    setError('')
    try {
      await steps.start()
    } catch (error) {
      setError(siteErrorText(error))
      // Lifted on failure only. After a success the button stays disabled with its spinner, so a
      // second click can't start another application.
      setBusy(false)
    }
  }
  // Blank lines split the text: "A", two or more line breaks, then "B" gives two paragraphs, while
  // a single break stays inside one. The age tick is shown and required only when `isStart` holds,
  // so the button never waits for a box that isn't there.
  return (
    <div className="ap-enter space-y-4">
      <div
        role="region"
        aria-label="What you agree to"
        // biome-ignore lint/a11y/noNoninteractiveTabindex: it scrolls
        tabIndex={0}
        className="quiet-scroll max-h-[42vh] space-y-3 overflow-y-auto rounded-lg border border-line bg-surface p-4 text-reading leading-relaxed"
      >
        {page.consent.split(/\n{2,}/).map(paragraph => (
          <p key={paragraph}>{paragraph}</p>
        ))}
      </div>
      {steps.isStart && (
        <AgeTick age={page.minAge} checked={steps.isOldEnough} onChange={steps.tickAge} quiet />
      )}
      <label className="flex min-h-11 cursor-pointer items-center gap-3 text-base">
        <input
          type="checkbox"
          checked={agrees}
          onChange={event => setAgrees(event.target.checked)}
          className="size-5 shrink-0 accent-violet"
        />
        I agree to {page.company.name} using my application as described.
      </label>
      {error && (
        <p role="alert" className="text-bad text-sm">
          {error}
        </p>
      )}
      <button
        type="button"
        className={`${PRIMARY} w-full`}
        disabled={busy || !agrees || (steps.isStart && !steps.isOldEnough)}
        onClick={start}
      >
        Start my application
        {busy ? <Spinner /> : <ArrowRight className="ap-arrow" aria-hidden="true" />}
      </button>
    </div>
  )
}
