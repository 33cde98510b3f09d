/*
 * Shows somebody who was hired how far their joining has come, with one button for what is next.
 * The joining state decides the words, the rows of the timeline and the kind of button. While
 * there is something to fill in or fix, it is a link to the joining steps; after that it calls
 * onOpenApp, and the parent decides what that does.
 */
import { ArrowRight } from 'lucide-react'
import type { CandidateApplication, JoiningState } from '../../../model/careers/candidate'
import { shortDate } from '../../../model/dates'
import { Spinner } from '../../ui/spinner'
import { PRIMARY, SECONDARY } from '../frame/controls'
import { linkTo } from '../frame/site-path'
import { JoiningTimeline } from './joining-timeline'

interface JoiningCardProps {
  application: CandidateApplication
  /** opens the app, or tells how to get it */
  onOpenApp(): void
  /**
   * Disables the button and puts a spinner in it, so that it can't be pressed twice.
   */
  opening: boolean
}

/** Where somebody who was hired stands on their way in, and the one thing to do next. */
export function JoiningCard({ application, onOpenApp, opening }: JoiningCardProps) {
  const { id, company, joining } = application
  // An application without joining draws nothing, so the parent needn't check first.
  if (!joining) return null
  const { status } = joining
  const { eyebrow, title, text } = wordsFor(company.name, joining)
  // The button takes the main look only once joining is done. While approval is awaited it has the
  // quieter one, as getting the app is optional then.
  return (
    <section aria-label="Joining" className="mt-10 rounded-2xl border border-line bg-card p-5 sm:p-7">
      <p className="font-medium text-sm text-violet-ink">{eyebrow}</p>
      <h2 className="mt-1 font-semibold text-xl tracking-[-0.015em]">{title}</h2>
      <p className="mt-2 text-muted text-reading">{text}</p>
      <JoiningTimeline company={company.name} joining={joining} />
      {status === 'todo' || status === 'fix' ? (
        <a {...linkTo(`/apply/${id}/join`)} className={`${PRIMARY} w-full`}>
          {actionFor(joining)}
          <ArrowRight aria-hidden="true" className="ap-arrow" />
        </a>
      ) : (
        <button
          type="button"
          disabled={opening}
          onClick={onOpenApp}
          className={`${status === 'done' ? PRIMARY : SECONDARY} w-full`}
        >
          {opening && <Spinner />}
          {status === 'done' ? (
            'Open VexoKX'
          ) : (
            <>
              Get the app <span className="text-muted">(optional)</span>
            </>
          )}
        </button>
      )}
    </section>
  )
}

/**
 * The order of the checks matters: done, sent and fix are settled before step is looked at, so
 * details sent back at step 3 get the words about fixing and not those about signing.
 */
function wordsFor(company: string, { status, step, contract, start }: JoiningState) {
  if (status === 'done')
    return {
      eyebrow: 'Approved',
      title: "You're in",
      text: `Welcome to ${company}. Opening VexoKX for you.`,
    }
  if (status === 'sent')
    return {
      eyebrow: 'Signed and sent',
      title: 'Waiting for approval',
      text: `${company}'s owner or People admin checks your details${contract ? ' and contract' : ''}, usually within a day. There's nothing for you to do.`,
    }
  const eyebrow = 'Next step'
  if (status === 'fix')
    return {
      eyebrow,
      title: 'A few things to fix',
      text: `${company}'s team sent your details back with a note. Fix what's asked and sign again.`,
    }
  // The step is the number of steps finished, so 3 means that the fourth is next. Without a
  // contract the general words below are used instead.
  if (step >= 3 && contract)
    return {
      eyebrow,
      title: 'Read and sign your contract',
      text: 'Last step: read your contract, then accept it to sign.',
    }
  // An empty start leaves the date out, and the sentence ends after "phone".
  return {
    eyebrow,
    title: 'Your joining details',
    text: `About ten minutes on your phone${start && `, before you start on ${shortDate(start)}`}. Each step saves as you go.`,
  }
}

/**
 * Checks in the same order as wordsFor, so the button fits the title. Step 1 gives "Continue: step
 * 2 of 4", and the cap keeps step 4 from reading "step 5 of 4".
 */
function actionFor({ status, step, contract }: JoiningState) {
  if (status === 'fix') return 'Fix my details'
  if (step >= 3 && contract) return 'Read my contract'
  return step > 0 ? `Continue: step ${Math.min(4, step + 1)} of 4` : 'Start joining'
}
