import type { ChangeCall } from '../../kernel/call'
import { Calls } from './calls'
import { Invites } from './invites'

/** Takes somebody who is removed out of what was agreed with them. */
export function leaveCalls(call: ChangeCall, application: string) {
  for (const { id, applications, people } of callsWith(call, application)) {
    if (applications.length === 1) call.records(Calls).remove(id)
    else
      call.records(Calls).change(id, {
        applications: applications.filter(one => one !== application),
        people: people.filter(({ applicationId }) => applicationId !== application),
      })
  }
  if (call.records(Invites).get(application)) call.records(Invites).remove(application)
}

/** What they wrote when they asked for another time; that there was a call stays, also in calendars, without their name. */
export function forgetNotes(call: ChangeCall, application: string) {
  call.tell('interview.changed', { interview: application })
  if (call.records(Invites).get(application)?.wish) call.records(Invites).change(application, { wish: '' })
  for (const { id, people } of callsWith(call, application)) {
    call.tell('interview.changed', { interview: id })
    call.records(Calls).change(id, {
      people: people.map(({ rescheduleNote, ...person }) =>
        rescheduleNote && person.applicationId !== application ? { ...person, rescheduleNote } : person,
      ),
    })
  }
}

const callsWith = (call: ChangeCall, application: string) =>
  call.records(Calls).find({ applications: { has: application } })
