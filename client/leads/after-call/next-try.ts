import { noContact } from '../../../model/leads/call-log'
import { hasTalked } from '../../../model/leads/journey'
import { type Lead, triesMade } from '../../../model/leads/lead'
import type { LeadJourney } from '../words/lead-journey'

interface NextTry {
  title: string
  text: string
  /** nobody will call them again */
  closes?: true
}

/** What becomes of a lead that nobody reached, when no time is set for it. */
export function nextTryOf({ maxTries }: LeadJourney, lead: Lead): NextTry {
  const next = triesMade(lead) + 2
  if (next <= maxTries)
    return {
      title: 'Next try is set',
      text: `Try ${next} of ${maxTries} is set automatically. Change it only if they asked.`,
    }
  if (hasTalked(lead))
    return {
      title: 'Next call is set',
      text: 'They talked with us before, so they stay on your list until the next working day.',
    }
  return {
    ...{ title: 'That was the last try', closes: true },
    text: `Saving closes the lead as “${noContact(maxTries)}”. Pick a time to keep calling.`,
  }
}
