/*
 * Puts a joiner's state into words for the lists and the approval check. The functions change
 * nothing; apart from their arguments they depend on the clock and on whether emails leave.
 */
import { shortDate } from '../../../model/dates'
import type { JoinerChecks, JoiningPerson } from '../../../model/people/joining'
import { plural } from '../../../model/words'
import { emailsLeave } from '../../core/mail-state'
import { stepsDoneText } from './step-dots'

/**
 * 72 hours in milliseconds, the unit that `Date.now()` counts in.
 */
const LINK_WORKS = 72 * 3_600_000

/**
 * At exactly 72 hours the link still counts as working; one millisecond later it doesn't. `now`
 * can be passed in to fix the clock.
 */
export const hasExpired = ({ status, invitedAt, isHired, calledOff }: JoiningPerson, now = Date.now()) =>
  status === 'Invited' && !isHired && !calledOff && now - new Date(invitedAt).getTime() > LINK_WORKS

/** How far somebody is who hasn't sent their details. */
export function progressText({ sentBack, calledOff, status, invitedAt, invitedBy, step }: JoiningPerson) {
  // The order decides: a withdrawn offer hides a send-back, and a send-back hides the status, as
  // one record can carry all three.
  if (calledOff) return `Offer withdrawn ${shortDate(calledOff)}`
  if (sentBack) return `Sent back: ${sentBack.note}`
  if (status !== 'Invited') return stepsDoneText(step)
  return `${emailsLeave() ? 'Invite sent' : 'Invited'} ${shortDate(invitedAt)} by ${invitedBy}`
}

/** What to look at before somebody is let in, and whether it is as it should be. */
export function checkLines(checks: JoinerChecks) {
  // The shared-account line exists only when there is a name to show. A contract replaces the
  // email-code line, so `signed` then counts for nothing.
  const { nidPhotos, payoutNameMatches, payoutSharedWith, contract, signed, references } = checks
  return [
    { text: 'NID photos added', holds: nidPhotos },
    { text: 'Payout account is in their own name', holds: payoutNameMatches },
    ...(payoutSharedWith
      ? [{ text: `${payoutSharedWith} is paid into the same account`, holds: false }]
      : []),
    contract ? contractLine(contract) : { text: 'Agreement signed with an email code', holds: signed },
    { text: `${plural(references, 'reference')} given`, holds: references > 0 },
  ]
}

/**
 * Any status other than `accepted` or `viewed` reads as not opened yet.
 */
function contractLine({ name, status }: NonNullable<JoinerChecks['contract']>) {
  if (status === 'accepted') return { text: `${name} accepted and signed`, holds: true }
  return {
    text: `${name}: ${status === 'viewed' ? 'opened, not signed yet' : 'sent, not opened yet'}`,
    holds: false,
  }
}
