/*
 * Keeps an applicant's invitation to meet by a link, from the first mail through new times and
 * wishes to its end. There is one record per application, stored under the application's id, so
 * sending again overwrites it and cancelling only marks it. Each change of time or state is stored
 * before keepPanels runs and before messages go out, because notices and calendar events are built
 * from the stored record. Sending and cancelling by hand first pass the same check of the caller
 * and the application.
 */
import { isUndecided } from '../../../model/hiring/application'
import type { InviteSend } from '../../../model/hiring/call-methods'
import { callWhenText, dhakaMs } from '../../../model/hiring/call-times'
import type { InterviewInvite, Meetings } from '../../../model/hiring/calls'
import { greetingName } from '../../../model/names'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { isGuarded, mail } from '../../kernel/mail'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { everyone } from '../../people'
import {
  answeredToMe,
  applicantPage,
  linkToApplication,
  whereAllStands,
} from '../applications/application-links'
import { Applications, type StoredApplication } from '../applications/applications'
import { noteEvent } from '../applications/trail'
import { lookAfter, mayHire } from '../jobs/job-view'
import { Jobs } from '../jobs/jobs'
import { whoComes } from './call-mails'
import { callsOf } from './call-view'
import { Invites, type StoredInvite } from './invites'
import { noteAnswer } from './note-answer'
import { keepPanels } from './panels'

/** How an applicant is to meet the team, as far as the caller sees that. */
export const meetingsOf = (call: ReadCall, application: string): Meetings => ({
  calls: callsOf(call, application),
  interview: call.seen(Invites).get(application) && inviteOf(call, application),
})

/**
 * Reads the record whether or not the caller may see it, so callers check that first: meetingsOf
 * through `seen`, cancelInvite through waiting. A cancelled invitation counts as none, and `wish`
 * is left out while it is empty.
 */
export function inviteOf(call: ReadCall, application: string): InterviewInvite | undefined {
  const invite = call.records(Invites).get(application)
  if (!invite || invite.isCancelled) return undefined
  const { at, link, times, by, sentBy, sentAt, wish } = invite
  const { nameOf } = everyone(call)
  return { at, link, times, heldBy: nameOf(by), sentBy: nameOf(sentBy), sentAt, ...(wish && { wish }) }
}

/** Mails an applicant a link to meet at, or how it stands by now: whoever was to hold the interview still is. */
export function sendInvite(call: ChangeCall, id: string, { link, at, subject, body }: InviteSend) {
  const applicant = waiting(call, id)
  // An invitation may go out without a time, which skips this check. A time equal to the present
  // moment is refused too.
  if (at && dhakaMs(at) <= call.now.getTime()) refuse('This time has passed. Pick a later one.')
  const last = call.records(Invites).get(id)
  // After a cancellation the next invitation starts afresh: `times` is 1 again, the sender becomes
  // the holder and nobody hears of a move. Without one, a second sending makes `times` 2 and
  // leaves the holder in place, as long as they may still hire.
  const before = last?.isCancelled ? undefined : last
  const sent = call.records(Invites).put({
    ...{ id, job: applicant.job, at, link, isCancelled: false, wish: '' },
    by: before && mayHire(call).includes(before.by) ? before.by : call.me.id,
    ...{ times: (before?.times ?? 0) + 1, sentBy: call.me.id, sentAt: call.now.toISOString() },
  })
  keepPanels(call, [id])
  if (before) tellHolder(call, sent, 'moved')
  const filled = (text: string) => text.replaceAll('{first name}', greetingName(applicant.name))
  // a company that isn't known yet can't send links to strangers: the page of their application has it
  const guarded = isGuarded(call, applicant.email)
  const url = guarded ? applicantPage(call, applicant) : link
  // The calendar event has three cases. With a time, it carries the new one. If the time was
  // dropped, say from 10:00 to none, it is a cancelled event at the old 10:00, so that the entry
  // doesn't linger in calendars. If there was no time before or now, no event goes along.
  mail(call, {
    to: applicant.email,
    subject: filled(subject),
    lines: [guarded ? filled(body).replaceAll(link, 'from the page of your application') : filled(body)],
    button: { label: 'Join the interview', url },
    ...answeredToMe(call, applicant),
    ...(applicant.isBlind && {
      secondButton: { label: 'I need another time', url: applicantPage(call, applicant) },
    }),
    ...((at || before?.at) && {
      event: eventOf(call, applicant, at ? sent : { ...sent, at: before?.at ?? '', isCancelled: true }),
    }),
  })
  call.tell('interview.changed', { interview: id })
  noteEvent(call, id, {
    kind: 'interview',
    text: before ? 'Sent news of the interview' : 'Invited to an interview',
  })
}

/**
 * From the applicant's own page: whoever is to meet them hears of it, also where they may not know who it is, and whoever
 * looks after the job, as somebody who only took the interview over can't move it.
 */
export function wishOtherTime(call: ChangeCall, { id, job, status }: Rec<StoredApplication>, wish: string) {
  const invite = call.records(Invites).get(id)
  if (!invite || invite.isCancelled || !isUndecided(status)) return refuse('This interview was cancelled.')
  // The wish is still taken while the interview runs: one that starts at 10:00 accepts it up to
  // 10:30. An invitation without a time is never over.
  if (invite.at && dhakaMs(invite.at) + INVITE_LENGTH < call.now.getTime()) refuse('This interview is over.')
  // The time itself stays as it was until somebody sends the invitation again, which also empties
  // the wish. A second wish replaces the first.
  call.records(Invites).change(id, { wish })
  const who = whoComes(call, { applications: [id] })
  const opening = call.records(Jobs).need(job)
  noteAnswer(call, id, 'interview', 'Asked for another time for the interview')
  notify(call, {
    to: [invite.by, ...lookAfter(call, opening)],
    kind: 'interview',
    event: 'interview.declined',
    text: `${who} asks for another time for the interview for ${opening.title}`,
    link: linkToApplication(id),
  })
}

export function cancelInvite(call: ChangeCall, id: string) {
  const applicant = waiting(call, id)
  if (!inviteOf(call, id)) refuse('This interview was cancelled already.', 'stale')
  // Only the mark changes, so the record still has its time for the notice, the mail and the event
  // below.
  const cancelled = call.records(Invites).change(id, { isCancelled: true })
  keepPanels(call, [id])
  tellHolder(call, cancelled, 'cancelled')
  const { at } = cancelled
  const { title } = call.records(Jobs).need(applicant.job)
  mail(call, {
    to: applicant.email,
    subject: `Your interview for ${title} is off`,
    lines: [
      `Hi ${greetingName(applicant.name)},`,
      `We have to cancel your interview${at && ` on ${callWhenText(at)} (Dhaka time)`}. We're sorry for the change.`,
      'Your application stays with us, and we write to you either way.',
    ],
    button: { label: 'See my application', url: applicantPage(call, applicant) },
    ...answeredToMe(call, applicant),
    ...(at && { event: eventOf(call, applicant, cancelled) }),
  })
  call.tell('interview.changed', { interview: id })
  noteEvent(call, id, { kind: 'interview', text: 'Interview cancelled' })
}

/** One that is still to come, where the applicant withdrew or was decided on. */
export function stopInvite(call: ChangeCall, applicant: Rec<StoredApplication>) {
  const { id } = applicant
  const invite = call.records(Invites).get(id)
  if (!invite || invite.isCancelled) return []
  // One that has begun stays as it is: at 10:10 an interview from 10:00 is no longer stopped.
  if (invite.at && dhakaMs(invite.at) < call.now.getTime()) return []
  // This comes before the check for a missing time, so that an invitation without one is cancelled
  // as well, though its holder gets no notice and the caller an empty list.
  const stopped = call.records(Invites).change(id, { isCancelled: true })
  keepPanels(call, [id])
  call.tell('interview.changed', { interview: id })
  // no calendar has it
  if (!invite.at) return []
  tellHolder(call, stopped, 'cancelled')
  // The applicant gets no mail from here: the caller receives the old time and the cancelled
  // event, to pass on.
  return [{ at: invite.at, event: eventOf(call, applicant, stopped) }]
}

/**
 * Expects the record as it is after the change: for a move `at` is the new time, for a
 * cancellation the one that falls away. `by` is likewise the holder after the change, so somebody
 * replaced while sending isn't told here.
 */
function tellHolder(call: ChangeCall, { id, job, at, by }: Rec<StoredInvite>, news: 'moved' | 'cancelled') {
  const interview = `The interview with ${whoComes(call, { applications: [id] })} for ${call.records(Jobs).need(job).title}`
  // Stays an empty string without a time, which the texts below rely on to leave out the date.
  const when = at && callWhenText(at)
  notify(call, {
    to: by,
    kind: 'interview',
    event: `interview.${news}`,
    text:
      news === 'moved'
        ? `${interview} is now ${when ? `on ${when}` : 'at a time that is still to be agreed'}`
        : `${interview}${when && ` on ${when}`} is off`,
    link: linkToApplication(id),
  })
}

/** Whoever only sits on a panel invites nobody. */
function waiting(call: ChangeCall, id: string) {
  const applicant = call.seen(Applications).need(id)
  if (!call.seen(Jobs).get(applicant.job))
    refuse('Only those who manage or review this job can invite its candidates.', 'forbidden')
  // Guards cancelling as well as sending; once an application is decided on, stopInvite is the way
  // to end its invitation, as it doesn't pass through here.
  if (!isUndecided(applicant.status))
    refuse('This application isn’t waiting for a decision any more.', 'stale')
  return applicant
}

/** How long one is in calendars, as nobody says it. */
export const INVITE_LENGTH = 30 * 60_000

/**
 * Callers make sure that there is a time, as start and end are reckoned from it: 10:00 gives 10:00
 * to 10:30.
 */
function eventOf(
  call: ReadCall,
  applicant: StoredApplication,
  { at, link, rev, isCancelled }: Rec<StoredInvite>,
) {
  const from = dhakaMs(at)
  // The id depends on the applicant's `uid` alone, so a move or cancellation refers to the same
  // calendar entry as the first invitation, and `rev` tells the versions apart. A different id
  // would leave the old entry standing beside the new one.
  return {
    ...{ id: `${applicant.uid}-interview`, revision: rev, from, to: from + INVITE_LENGTH, isCancelled },
    title: `Interview: ${call.records(Jobs).need(applicant.job).title} at ${companyDetails(call).name}`,
    ...{ text: whereAllStands(call, applicant), place: '', url: link },
  }
}
