/*
 * Serves the page that somebody reaches by the private link of a request. `recipientOf` turns the
 * caller's key into a request and a place in its list of people, and the other two functions start
 * from that. So whatever they show or change belongs to the one person whose link it is, and an
 * ended link is refused before anything is read or changed.
 */
import type { PublicRequest } from '../../../model/compliance/request'
import { isTaskOpen } from '../../../model/compliance/task'
import { isOnStaff } from '../../../model/people/person'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { findPrivateKey } from '../../kernel/private-keys'
import { refuse, refuseEndedLink } from '../../kernel/refusal'
import { everyone } from '../../people'
import { TaskFiles } from '../files/file-records'
import { MOST_MB, removeProof } from '../files/files'
import { noteActivity } from '../tasks/activity'
import { Tasks } from '../tasks/task-records'

import { Requests } from './request-records'
import { closedBecause, type Recipient } from './requests'

/** The recipient whose private page this is. */
export function recipientOf(call: ReadCall): Recipient {
  const { caller } = call
  // The key's subject is the request and its data the place. For a caller who didn't come by a
  // link this is false, which ends in the same refusal as an unknown key.
  const found =
    caller.way === 'link' && findPrivateKey<{ place: number }>(call, 'compliance-request', caller.key)
  const request = found && call.records(Requests).get(found.subject)
  // a task that was added by mistake takes its requests with it
  if (!found || !request || !call.records(Tasks).get(request.task)) return refuseEndedLink()
  const { place } = found.data
  // Somebody asked by address has no `person`, so no colleague is found and they pass. A colleague
  // who has left the staff is refused, though their key still exists.
  const colleague = everyone(call).byId.get(request.people[place]?.person ?? '')
  return colleague && !isOnStaff(colleague) ? refuseEndedLink() : { request, place }
}

/** All that somebody outside learns of the company. */
export function publicRequest(call: ReadCall): PublicRequest {
  const { request, place } = recipientOf(call)
  const mine = request.people[place] ?? refuseEndedLink()
  // One reason feeds both `closed` and `why`, so the page can't be closed without saying why.
  const why = closedBecause(request, place)
  return {
    by: everyone(call).nameOf(request.by),
    company: companyDetails(call).name,
    who: 'you for this',
    ask: request.ask,
    due: request.due,
    task: call.records(Tasks).get(request.task)?.t ?? '',
    detail: request.detail,
    type: request.type,
    st: mine.s,
    closed: Boolean(why),
    why,
    files: mine.files.flatMap(id => {
      // The request keeps ids, and a file may have been removed since; such files are skipped.
      const file = call.records(TaskFiles).get(id)
      return file && !file.isRemoved ? { id, name: file.name, size: file.size } : []
    }),
    maxMb: MOST_MB,
    msg: mine.msg,
  }
}

/** What they sent themselves, until they have answered or the task is done with it. */
export function removeOwnFile(call: ChangeCall, file: string) {
  const { request, place } = recipientOf(call)
  const mine = request.people[place]
  const task = call.records(Tasks).need(request.task)
  // The file must be in this person's own list. An id from another place in the request gets the
  // same refusal as coming too late.
  if (!mine?.files.includes(file) || mine.s !== 'Open' || closedBecause(request, place) || !isTaskOpen(task))
    return refuse('This can no longer be taken back.')
  // Builds a new list in which only this person's entry differs. The order must stay, because
  // private keys point to people by their index.
  const people = request.people.map((one, index) =>
    index === place ? { ...one, files: one.files.filter(id => id !== file) } : one,
  )
  call.records(Requests).change(request.id, { people })
  const { name } = call.records(TaskFiles).need(file)
  removeProof(call, file, 'Taken back by whoever sent it')
  // A colleague is named through `by`. Somebody outside has no id for that, so `by` is blank and
  // their address opens the text.
  noteActivity(call, task.id, {
    kind: 'request',
    by: mine.person ?? '',
    text: `${mine.person ? '' : `${mine.email}: `}Took back ${name}`,
  })
}
