import type { CalendarEvent } from '../../../model/calendar-file'
import { isUndecided } from '../../../model/hiring/application'
import { callWhenText } from '../../../model/hiring/call-times'
import { greetingName, joinNames } from '../../../model/names'
import type { ChangeCall } from '../../kernel/call'
import { mail } from '../../kernel/mail'
import type { Rec } from '../../kernel/store/kind'
import { Applications, type StoredApplication } from '../applications/applications'
import { Jobs } from '../jobs/jobs'
import { callOff, eventFor } from './call-mails'
import { Calls, type StoredCall, upcoming } from './calls'
import { stopInvite } from './interview-invites'
import { Invites, upcomingInvites } from './invites'
import { keepPanels } from './panels'

/** An interview that doesn't take place, with what takes it out of the applicant's calendar. */
export interface StoppedMeeting {
  at: string
  event: CalendarEvent
}

/**
 * For an application that was withdrawn or decided on: nobody waits for them in an interview that is still to come. Its
 * team hears of it here; whoever calls this tells the applicant, in a mail of its own or with the decision.
 */
export function stopMeetings(call: ChangeCall, application: string): StoppedMeeting[] {
  const applicant = call.records(Applications).need(application)
  const isWaiting = (id: string) => isUndecided(call.records(Applications).need(id).status)
  const booked = call.records(Calls).find({ ...upcoming(call), applications: { has: application } })
  const stopped = booked.map(one => {
    const isEmpty = !one.applications.some(isWaiting)
    const changed = call
      .records(Calls)
      .change(one.id, isEmpty ? { status: 'cancelled' } : without(one, application))
    if (isEmpty) callOff(call, changed, { ...changed, applications: [] })
    // whoever was to meet only them reads nothing of them any more
    keepPanels(call, isEmpty ? one.applications : [application])
    call.tell('interview.changed', { interview: one.id })
    return { at: one.startsAt, event: { ...eventFor(call, changed, applicant), isCancelled: true } }
  })
  return [...stopped, ...stopInvite(call, applicant)]
}

/** The others are still met; nobody is to read of whoever was decided on that they can't come. */
const without = ({ people, applications }: StoredCall, application: string) => ({
  people: people.filter(({ applicationId }) => applicationId !== application),
  applications: applications.filter(id => id !== application),
})

/** For a job that is deleted with everybody who applied. */
export function stopMeetingsOfJob(call: ChangeCall, job: string) {
  for (const { id, applications, startsAt } of call.records(Calls).find({ ...upcoming(call), job })) {
    const off = call.records(Calls).change(id, { status: 'cancelled' })
    callOff(call, off, { ...off, applications: [] })
    // whoever was decided on heard of it then
    for (const applicant of applications.map(one => call.records(Applications).need(one)))
      if (isUndecided(applicant.status))
        mailStopped(call, applicant, [
          { at: startsAt, event: { ...eventFor(call, off, applicant), isCancelled: true } },
        ])
  }
  for (const { id } of call.records(Invites).find({ ...upcomingInvites(call), job })) {
    const applicant = call.records(Applications).need(id)
    mailStopped(call, applicant, stopInvite(call, applicant))
  }
}

/** A mail for each, as calendars take one event from a mail. */
export function mailStopped(
  call: ChangeCall,
  applicant: Rec<StoredApplication>,
  meetings: StoppedMeeting[],
  isHired = false,
) {
  const { title } = call.records(Jobs).need(applicant.job)
  for (const meeting of meetings)
    mail(call, {
      to: applicant.email,
      // on its own, an interview that is off reads like a refusal
      subject: isHired ? `No more interviews for ${title}` : `Your interview for ${title} is off`,
      lines: [
        `Hi ${greetingName(applicant.name)},`,
        ...(isHired ? ['We would like to hire you, so there is one interview less to come to.'] : []),
        ...stoppedLines([meeting]),
      ],
      event: meeting.event,
    })
}

/** What a mail to the applicant says of them. */
export function stoppedLines(meetings: StoppedMeeting[]) {
  if (!meetings.length) return []
  const times = joinNames(meetings.map(({ at }) => callWhenText(at)))
  return [
    `Your ${meetings.length > 1 ? 'interviews' : 'interview'} on ${times} (Dhaka time) won't take place, so you needn't keep the time free.`,
  ]
}
