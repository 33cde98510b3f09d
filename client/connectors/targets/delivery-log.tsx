/*
 * Shows the recent deliveries of one target, each with a status dot, an outcome in words and,
 * where allowed, a link to send it again. The list is loaded on mounting and again after a resend.
 * TargetCard mounts it only while its log is open, and mounts it afresh after each test.
 */
import { toast } from 'sonner'
import type { TargetDelivery } from '../../../model/connectors/targets'
import { plural } from '../../../model/words'
import { useLoaded } from '../../core/use-loaded'
import { FormError } from '../../ui/form/form-error'
import { LinkButton } from '../../ui/form/link-button'
import { useStep } from '../../ui/form/use-saving'
import { Spinner } from '../../ui/spinner'
import { StatusDot } from '../../ui/status-dot'
import { connectorsApi } from '../connectors-api'
import { stampText } from '../times'

/** What was sent to an address lately, and what became of it. */
export function DeliveryLog({ target }: { target: string }) {
  // The dependency list is empty, so a test just sent gets in through the new key that TargetCard
  // gives this component.
  const { data: deliveries, error, reload } = useLoaded(() => connectorsApi.log(target), [], { live: false })
  const { busy, step } = useStep()
  const sendAgain = (id: string) =>
    step('retry', async () => {
      // Reloading waits for the retry call, so that the fetched list can already reflect it. If
      // the call throws, neither the message nor the reload happens.
      await connectorsApi.retry(id)
      toast.success('Queued to send again.')
      await reload()
    })

  // Without data the error decides between a message and the spinner. An empty list is data too,
  // and gets its own text below.
  if (!deliveries)
    return error ? (
      <div className="mt-3">
        <FormError error={error} />
      </div>
    ) : (
      <p role="status" className="mt-3 flex items-center gap-2 text-compact text-muted">
        <Spinner /> Loading deliveries…
      </p>
    )
  if (!deliveries.length)
    return <p className="mt-3 text-compact text-muted">Nothing sent yet. Press Send test to try it.</p>
  return (
    <ul className="quiet-scroll mt-3 max-h-80 divide-y divide-line overflow-y-auto border-line border-t">
      {deliveries.map(delivery => {
        const { id, event, test, status, canSendAgain, at } = delivery
        return (
          <li key={id} className="flex gap-2 py-2 text-compact">
            <StatusDot tone={TONES[status]} className="mt-1.5" />
            <div className="min-w-0 grow">
              <p className="truncate">
                <span className="font-mono text-xs">{event}</span>
                {test && <span className="ml-1.5 text-muted text-xs">test</span>}
              </p>
              <p className="break-words text-muted">{outcomeText(delivery)}</p>
            </div>
            <div className="shrink-0 text-right text-muted">
              <p>{stampText(at)}</p>
              {canSendAgain && (
                <LinkButton disabled={Boolean(busy)} onClick={() => sendAgain(id)}>
                  Send again
                </LinkButton>
              )}
            </div>
          </li>
        )
      })}
    </ul>
  )
}

/**
 * Keyed by delivery status. A delivery under way or waiting for its next try stays muted; only a
 * final failure warns.
 */
const TONES = { ok: 'good', failed: 'warn', sending: 'muted', waiting: 'muted' } as const

/**
 * Gives for example "Delivered · 200 · 85 ms" when status is ok, and otherwise where things stand,
 * followed by the error.
 */
export function outcomeText({ status, code, ms, attempts, nextAt, error }: TargetDelivery) {
  if (status === 'ok') return `Delivered · ${code} · ${ms} ms`
  // An empty error is dropped before joining, so no separator is left dangling.
  return [standing(), error].filter(Boolean).join(' · ')

  function standing() {
    if (status === 'failed') return `Failed after ${plural(attempts, 'try', 'tries')}`
    if (status === 'sending') return 'Sending…'
    // Keeps only the second part of the stamp, so it relies on stampText putting a comma and a
    // space between its parts.
    const when = nextAt ? `at ${stampText(nextAt).split(', ')[1]}` : 'soon'
    // The coming try is one more than those made: after 1 attempt it reads "try 2 of 5".
    return `Trying again ${when} (try ${attempts + 1} of 5)`
  }
}
