/*
 * Shows candidates their interviews and takes their replies. There are two ways in: ownCall finds
 * a call through the signed-in candidate's application, while confirmByLink goes by the private
 * key in an invitation and asks for no sign-in. Both hand the reply to answerCall, and only while
 * the application is undecided. The state a candidate reads is worked out from the call, the
 * application and the present time whenever it is asked for.
 */
import { calendarFile } from '../../model/calendar-file'
import type { CandidateApplication, CandidateCall, RsvpLinkAnswer } from '../../model/careers/candidate'
import { isUndecided } from '../../model/hiring/application'
import { dhakaMs, isCallOver } from '../../model/hiring/call-times'
import type { Rsvp } from '../../model/hiring/calls'
import {
  Applications,
  answerCall,
  Calls,
  eventFor,
  inviteOf,
  Jobs,
  type StoredApplication,
  type StoredCall,
} from '../hiring'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'
import { findPrivateKey } from '../kernel/private-keys'
import { refuse, refuseUnseen } from '../kernel/refusal'
import type { Rec } from '../kernel/store/kind'
import { candidateIn } from './apply'

/** How an applicant is to meet the company, the next or last call first. */
export function ownMeetings(
  call: ReadCall,
  application: Rec<StoredApplication>,
): Pick<CandidateApplication, 'calls' | 'interview'> {
  // A call can hold several applications, so it is found by whether its list has this one. The
  // latest start comes first.
  const calls = call
    .records(Calls)
    .find({ applications: { has: application.id } }, { by: 'startsAt', down: true })
  // Without an invitation the interview key is left out altogether. An invitation without a time
  // yet gets atMs 0.
  const invite = inviteOf(call, application.id)
  return {
    calls: calls.map(one => callView(call, one, application)),
    ...(invite && {
      interview: {
        ...{ at: invite.at, atMs: invite.at ? dhakaMs(invite.at) : 0, link: invite.link },
        wish: invite.wish ?? '',
      },
    }),
  }
}

/**
 * Ten minutes in milliseconds: a call at 11:00 can be joined from 10:50.
 */
const OPENS_BEFORE = 10 * 60_000

function callView(
  call: ReadCall,
  one: Rec<StoredCall>,
  { id: application, status }: Rec<StoredApplication>,
): CandidateCall {
  const { id, stepTitle, startsAt, minutes, mode, link, place, groupName, people } = one
  // A group call lists several people; only this applicant's reply and note go into the view.
  // Without an entry they count as pending with no note.
  const own = people.find(({ applicationId }) => applicationId === application)
  const startsAtMs = dhakaMs(startsAt)
  // The order of the cases matters. A cancelled call stays cancelled after its time has passed,
  // and a call that is over reads as done even if the application was decided since. One still to
  // come reads as cancelled once the application is decided.
  const isOff = one.status === 'cancelled'
  return {
    ...{ id, title: stepTitle, startsAt, startsAtMs, minutes, mode, link, place, group: groupName },
    status: isOff
      ? 'cancelled'
      : isCallOver(one, call.now)
        ? 'done'
        : isUndecided(status)
          ? 'scheduled'
          : 'cancelled',
    joinFromMs: startsAtMs - OPENS_BEFORE,
    ...{ rsvp: own?.rsvp ?? 'pending', rescheduleNote: own?.rescheduleNote ?? '' },
  }
}

/** A call that the caller is invited to, with their application. */
function ownCall(call: ReadCall, id: string) {
  // A call that doesn't exist and a call without this candidate end in the same refusal.
  const booked = call.records(Calls).get(id)
  const candidate = candidateIn(call).id
  const application = booked?.applications
    .map(one => call.records(Applications).need(one))
    .find(one => one.candidate === candidate)
  return booked && application ? { booked, application } : refuseUnseen()
}

/** Answers the application, as its page shows it next. */
export function answerInvitation(call: ChangeCall, id: string, rsvp: Exclude<Rsvp, 'pending'>, note: string) {
  const { booked, application } = ownCall(call, id)
  // Once the application is decided, a reply is refused even if the call itself still stands.
  if (!isUndecided(application.status)) refuse('This application isn’t open any more.')
  // A note goes along only with a wish for another time; with other replies it is dropped.
  answerCall(call, booked, application.id, { rsvp, note: rsvp === 'reschedule' ? note : '' })
  return application.uid
}

/**
 * Goes through ownCall too, so only somebody invited gets the file.
 */
export function callForCalendar(call: ReadCall, id: string) {
  const { booked, application } = ownCall(call, id)
  return { ics: calendarFile(eventFor(call, booked, application), call.now), filename: 'interview.ics' }
}

/** The link in an invitation: whoever opens it says that they come. */
export function confirmByLink(call: ChangeCall, key: string): RsvpLinkAnswer {
  // The key leads to both records: its subject is the call, and its data names the application of
  // the person invited.
  const found = findPrivateKey<{ application: string }>(call, 'interview', key)
  if (!found) return refuse('Sign in under “My applications” to see how your interview stands.', 'notfound')
  const booked = call.records(Calls).need(found.subject)
  const application = call.records(Applications).need(found.data.application)
  // Both must hold. Otherwise nothing is written, and the page gets "no", which here means that
  // the interview is off and not that they declined.
  const isOn = booked.status === 'scheduled' && isUndecided(application.status)
  if (isOn) answerCall(call, booked, application.id, { rsvp: 'yes', note: '' })
  // The stored start has no seconds, so they are added: 2027-01-10T11:00 becomes
  // 2027-01-10T11:00:00.
  return {
    rsvp: isOn ? 'yes' : 'no',
    company: companyDetails(call).name,
    job: call.records(Jobs).need(booked.job).title,
    startsAt: `${booked.startsAt}:00`,
  }
}
