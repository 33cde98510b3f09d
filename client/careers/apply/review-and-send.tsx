/*
 * Lists the parts of an application with their state and lets the applicant send it once every
 * part is done and no answer is on its way. That readiness is worked out on each render and handed
 * to `useSending`, which then asks the service by itself to finish the answers. Sending is a
 * separate call, made by the button. Both calls pass the application they get back to `replace`.
 * Errors of single answers and of the sending itself are shown together above the button.
 */
import { ChevronRight, Circle, CircleCheck, Send } from 'lucide-react'
import { useEffect, useEffectEvent, useState } from 'react'
import { plural } from '../../../model/words'
import { Spinner } from '../../ui/spinner'
import { candApi, siteErrorText } from '../cand-api'
import { ActionBar } from '../frame/action-bar'
import { PRIMARY, QUIET, SECTION } from '../frame/controls'
import { useNow } from '../frame/site-times'
import { runTransition } from '../frame/transition'
import { isDone } from './screens'
import type { OwnApplication } from './use-application'
import type { Screens } from './use-screens'

/** The last screen: what is done, what is still on its way, and what comes after. */
export function ReviewAndSend({ own, screens }: { own: OwnApplication; screens: Screens }) {
  const { application, coming, outbox } = own
  // a step's time may run out meanwhile
  useNow()
  // The last screen is this one, so it is left out of its own list. The places of the others stay
  // the same, which `moveTo(place, true)` relies on.
  const parts = screens.screens.slice(0, -1).map(screen => ({
    ...screen,
    isDone: isDone(application, screen, own.now()),
  }))
  const done = parts.filter(({ isDone }) => isDone).length
  const isAllDone = done === parts.length
  // An empty error becomes an empty list, which `flatMap` removes, so only saves with a problem
  // remain.
  const stuck = Object.values(own.saves).flatMap(({ error }) => error || [])
  // Both are needed: the parts may all be done here while an answer is still travelling to the
  // service.
  const isReady = isAllDone && coming === 0
  const { isSending, error, send } = useSending(own, isReady)
  // Two answers that failed with the same words show one message. The text is also the React key
  // below, so it has to be unique.
  const problems = new Set(error ? [...stuck, error] : stuck)
  return (
    <>
      <h2 className="flex items-baseline justify-between gap-4">
        <span className={SECTION}>Your application</span>
        <span className="text-compact text-muted">
          {done} of {parts.length} done
        </span>
      </h2>
      <ul className="mt-3 divide-y divide-line rounded-xl border border-line bg-card">
        {parts.map(({ id, label, isDone }, place) => (
          <li key={id}>
            <button
              type="button"
              disabled={application.finished}
              onClick={() => screens.moveTo(place, true)}
              className="flex min-h-14 w-full items-center gap-3 px-4 py-3 text-left text-base hover:bg-hover disabled:pointer-events-none"
            >
              {isDone ? (
                <CircleCheck className="size-5 shrink-0 text-good" aria-hidden="true" />
              ) : (
                <Circle className="size-5 shrink-0 text-faint" aria-hidden="true" />
              )}
              <span className="min-w-0 grow [overflow-wrap:anywhere]">{label}</span>
              <span className={`shrink-0 text-compact ${isDone ? 'text-muted' : 'font-medium text-warn'}`}>
                {isDone ? 'Done' : 'To finish'}
              </span>
              {!application.finished && (
                <ChevronRight className="size-4 shrink-0 text-faint" aria-hidden="true" />
              )}
            </button>
          </li>
        ))}
      </ul>
      <AfterSending own={own} />
      <ActionBar
        note={
          <>
            {[...problems].map(problem => (
              <p key={problem} role="alert" className="text-bad text-sm">
                {problem}
              </p>
            ))}
            {stuck.length > 0 && (
              <button type="button" className={`${QUIET} -ml-4`} onClick={outbox.retry}>
                Try again
              </button>
            )}
            {coming ? (
              <p role="status" className="text-muted text-sm">
                {plural(coming, 'answer')} still on the way to us. Keep this page open.
              </p>
            ) : (
              !isAllDone && <p className="text-muted text-sm">Finish the parts marked "To finish" first.</p>
            )}
          </>
        }
      >
        <button type="button" className={PRIMARY} disabled={isSending || !isReady} onClick={send}>
          Send my application
          {isSending ? <Spinner /> : <Send aria-hidden="true" />}
        </button>
      </ActionBar>
    </>
  )
}

function AfterSending({ own: { application } }: { own: OwnApplication }) {
  // Calls keep the order of the steps, since the sentence below joins them with "then".
  const calls = application.steps.filter(({ kind }) => kind === 'call').map(({ t }) => t)
  // With calls A and B the third line reads "Next, if you're shortlisted: A, then B." Without
  // calls it is left out, and the numbering closes up.
  const next = [
    'We email you a copy.',
    `${application.company.name}'s team reviews your answers.`,
    ...(calls.length ? [`Next, if you're shortlisted: ${calls.join(', then ')}.`] : []),
    'Follow it any time in My applications.',
  ]
  return (
    <section className="mt-10">
      <h2 className={SECTION}>After you send it</h2>
      <ol className="mt-4 space-y-3 text-base">
        {next.map((text, place) => (
          <li key={text} className="flex gap-3">
            <span
              aria-hidden="true"
              className="grid size-6 shrink-0 place-items-center rounded-full bg-violet-soft font-medium text-violet-ink text-xs"
            >
              {place + 1}
            </span>
            {text}
          </li>
        ))}
      </ol>
    </section>
  )
}

/**
 * The wait grows with each failed try: 1.5, 3 and 4.5 seconds lie between the four tries.
 */
const WAIT = 1500
const MOST_TRIES = 4

/** Closes the answers once all of them are there and have arrived, and sends the application when told to. */
function useSending({ application, replace }: OwnApplication, isReady: boolean) {
  const { id, finished } = application
  const [isSending, setSending] = useState(false)
  const [error, setError] = useState('')
  // Uses the newest `replace` without being a dependency; otherwise a new function on a render
  // would start the effect, and its call, again.
  const take = useEffectEvent(replace)
  useEffect(() => {
    // An application that is already finished isn't closed a second time.
    if (!isReady || finished) return
    let isWanted = true
    let timer: ReturnType<typeof setTimeout>
    const finish = (tries: number) =>
      candApi.finish(id).then(
        answer => isWanted && take(answer),
        () => {
          // A failure shows no message, and after the fourth one nothing more is tried until the
          // effect runs again.
          if (isWanted && tries < MOST_TRIES) timer = setTimeout(finish, tries * WAIT, tries + 1)
        },
      )
    finish(1)
    return () => {
      // An answer that comes after this is ignored, and a failure that comes after it plans no
      // further try. The timer covers a try that is already planned.
      isWanted = false
      clearTimeout(timer)
    }
  }, [id, finished, isReady])

  // `isSending` goes back to false only after a failure. After a success it stays true, so the
  // button can't send twice while the transition brings in the new application.
  const send = async () => {
    setSending(true)
    setError('')
    try {
      const sent = await candApi.submit(id)
      runTransition(() => replace(sent))
    } catch (error) {
      setError(siteErrorText(error))
      setSending(false)
    }
  }
  return { isSending, error, send }
}
