/*
 * Words the short texts about a notice's audience, its request and its approval. An extension
 * comes before all else in both askText and approvedText, and signing outranks acknowledging.
 */
import type { SentNotice } from '../../../model/notices/notice'
import { plural } from '../../../model/words'
import { ownDate, ownDateTime } from '../../core/device-dates'

export const peopleText = (count: number) => plural(count, 'person', 'people')

export const audienceLine = ({ audienceText, total }: SentNotice) =>
  `To ${audienceText} · ${peopleText(total)}`

/** What an owner's yes would ask of people. */
export const askText = ({ pendingEnd, needsSign, needsAck }: SentNotice) =>
  pendingEnd
    ? `Live now; asks to show it until ${ownDate(pendingEnd)}`
    : needsSign
      ? 'Asks them to sign'
      : needsAck
        ? 'Asks them to acknowledge'
        : 'Asks nothing back'

export function approvedText({ pendingEnd, startsAt, total }: SentNotice) {
  if (pendingEnd) return `Approved. It shows until ${ownDate(pendingEnd)}.`
  // A start that has passed, or is this very moment, counts as live, so only a later one names a
  // time.
  return Date.parse(startsAt) > Date.now()
    ? `Approved. It goes out ${ownDateTime(startsAt)}.`
    : `Approved. It's live for ${peopleText(total)}.`
}
