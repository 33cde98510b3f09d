import { isUndecided } from '../../../model/hiring/application'
import { dhakaMs } from '../../../model/hiring/call-times'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { pageAddress } from '../../notify'
import { linkToApplication } from '../applications/application-links'
import { Applications } from '../applications/applications'
import { Jobs } from '../jobs/jobs'
import { addressesOf, whoComes } from './call-mails'
import { Calls, type StoredCall, upcoming } from './calls'
import { INVITE_LENGTH } from './interview-invites'
import { Invites, type StoredInvite, upcomingInvites } from './invites'

/** A meeting with applicants, as a calendar of the company shows it: of them, no more than colleagues read in mails. */
export interface Interview {
  /** moments, in ms */
  from: number
  to: number
  title: string
  place: string
  link: string
  isByVideo: boolean
  /** addresses */
  team: string[]
  /** addresses of those whom the team may know */
  candidates: string[]
  /** where colleagues see it in the app */
  page: string
}

/** By the id of a call, or of the application to which an invitation went; nothing once it's off. */
export function interviewFor(call: ReadCall, id: string): Interview | undefined {
  const booked = call.records(Calls).get(id)
  if (booked) return booked.status === 'scheduled' ? ofCall(call, booked) : undefined
  const invite = call.records(Invites).get(id)
  return invite?.at && !invite.isCancelled ? ofInvite(call, invite) : undefined
}

export const upcomingInterviews = (call: ReadCall) => [
  ...call
    .records(Calls)
    .find(upcoming(call))
    .map(({ id }) => id),
  ...call
    .records(Invites)
    .find(upcomingInvites(call))
    .map(({ id }) => id),
]

/** A link that was made for a call that had none: everybody who is to be there finds it on their pages. */
export function keepMeetingLink(call: ChangeCall, id: string, link: string) {
  const booked = call.records(Calls).get(id)
  if (booked?.mode === 'video' && !booked.link) call.records(Calls).change(id, { link })
}

const ofCall = (call: ReadCall, booked: Rec<StoredCall>): Interview => ({
  ...factsOf(call, booked),
  ...{ from: dhakaMs(booked.startsAt), to: dhakaMs(booked.endsAt) },
  ...{ place: booked.place, link: booked.link, isByVideo: booked.mode === 'video' },
  team: [...addressesOf(call, booked.panel), ...booked.extraEmails],
})

function ofInvite(call: ReadCall, { id, job, at, link, by }: Rec<StoredInvite>): Interview | undefined {
  const from = dhakaMs(at)
  // nobody cancels it by hand once somebody was decided on
  const isOff = from > call.now.getTime() && !isUndecided(call.records(Applications).need(id).status)
  if (isOff) return undefined
  const facts = factsOf(call, { job, applications: [id] })
  const team = addressesOf(call, [by])
  // no list of interviews has it
  const page = pageAddress(call, linkToApplication(id))
  return { ...facts, page, from, to: from + INVITE_LENGTH, place: '', link, isByVideo: true, team }
}

const factsOf = (call: ReadCall, { job, applications }: Pick<StoredCall, 'job' | 'applications'>) => ({
  title: `Interview: ${whoComes(call, { applications })} for ${call.records(Jobs).need(job).title}`,
  page: pageAddress(call, 'hiring.interviews'),
  candidates: applications
    .map(id => call.records(Applications).need(id))
    .filter(({ status, isBlind, email }) => isUndecided(status) && !isBlind && email)
    .map(({ email }) => email),
})
