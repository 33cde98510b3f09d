/*
 * Moves the interviews that somebody still has to hold to another person. These come in two forms:
 * calls, held by a panel of several, and invitations, with a single holder in `by`. Counting and
 * passing pick them through the same two lookups, so the count matches what gets moved. For each
 * one the record changes first, then access follows through keepPanels, and only then is anybody
 * told.
 */
import { callWhenText } from '../../../model/hiring/call-times'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { notify } from '../../notify'
import { linkToApplication } from '../applications/application-links'
import { mayHire } from '../jobs/job-view'
import { Jobs } from '../jobs/jobs'
import { tellPanel, whoComes } from './call-mails'
import { Calls, upcoming } from './calls'
import { Invites, invitesWithoutTime, upcomingInvites } from './invites'
import { keepPanels, openToPanel } from './panels'

/** No applicant is to wait for somebody who has left. */
export const interviewsToHandOver = {
  key: 'hiring.interviews',
  label: 'Interviews they are to hold',
  count: (call: ReadCall, person: string) => callsOf(call, person).length + invitesOf(call, person).length,
  takers: mayHire,
  pass(call: ChangeCall, from: string, to: string) {
    for (const { id, panel } of callsOf(call, from)) {
      // The new person may sit on the panel already, and must not be listed twice or told of a
      // booking they have. Passing a's seat on [a, b] to c gives [b, c]; passing it to b leaves
      // [b].
      const isNew = !panel.includes(to)
      const others = panel.filter(one => one !== from)
      const passed = call.records(Calls).change(id, { panel: isNew ? [...others, to] : others })
      keepPanels(call, passed.applications)
      openToPanel(call, passed)
      tellPanel(call, passed, { panel: [from], extraEmails: [] }, 'excused')
      if (isNew) tellPanel(call, passed, { panel: [to], extraEmails: [] }, 'booked')
      call.tell('interview.changed', { interview: id })
    }
    for (const { id, job, at } of invitesOf(call, from)) {
      // Just the holder changes: `sentBy` and `times` still tell who invited the applicant and how
      // often.
      call.records(Invites).change(id, { by: to })
      keepPanels(call, [id])
      // with it, their applicant's page may open to them for the first time
      call.touch('boot', to)
      const who = whoComes(call, { applications: [id] })
      notify(call, {
        to: [to],
        kind: 'interview',
        event: 'interview.booked',
        text: `You meet ${who} for ${call.records(Jobs).need(job).title}${at ? ` on ${callWhenText(at)}` : ', at a time that is still to be agreed'}`,
        link: linkToApplication(id),
      })
      call.tell('interview.changed', { interview: id })
    }
  },
}

/** Whoever took an interview over before sees its applicant from now on. */
export function openTakenOver(call: ChangeCall) {
  const invites = call.records(Invites).find(upcomingInvites(call))
  keepPanels(
    call,
    invites.map(({ id }) => id),
  )
}

const callsOf = (call: ReadCall, person: string) =>
  call.records(Calls).find({ ...upcoming(call), panel: { has: person } })

const invitesOf = (call: ReadCall, by: string) => [
  ...call.records(Invites).find({ ...upcomingInvites(call), by }),
  ...invitesWithoutTime(call, by),
]
