/*
 * Shows a short list of what is known about the lead, on wide screens only. Facts without a value
 * are left out, so a new lead gets a shorter list.
 */
import type { Lead } from '../../../model/leads/lead'
import { dayOf } from '../words/lead-journey'
import { outcomeWords } from '../words/where-it-stands'

const MOST_ANSWERS = 4

/** What to have in mind about a lead, beside the questions. */
export function CallLogLeadFacts({ lead }: { lead: Lead }) {
  const { biz, phone, stage, lastCall, notes, profile } = lead
  // The stage loses its leading number, so "2 · Called" reads "Called". An empty note on the last
  // call falls back to the lead's own notes. Empty profile answers go before the cut, so they
  // don't use up a place.
  const facts = [
    ['Business', biz],
    ['Phone', phone],
    ['Where they are', stage.replace(/^\d · /, '')],
    ['Last try', lastCall ? `${outcomeWords(lastCall.outcome)}, ${dayOf(lastCall.when)}` : 'First call'],
    ['Last note', lastCall?.note || notes],
    ...Object.entries(profile)
      .filter(([, answer]) => answer)
      .slice(0, MOST_ANSWERS),
  ]
  return (
    <dl className="mt-5 grid gap-3 max-lg:hidden">
      {facts.map(
        ([name, value]) =>
          value && (
            <div key={name}>
              <dt className="text-muted text-xs">{name}</dt>
              <dd className="whitespace-pre-line break-words text-sm">{value}</dd>
            </div>
          ),
      )}
    </dl>
  )
}
