/*
 * Lists what in letters and documents waits for the caller: copies to confirm as read, and pending
 * requests for letters. For each kind, waitsIn gets a filter, the field to go by and item, which
 * takes the call and returns a function that turns one record into an entry. Confirmations carry
 * an act to answer with, while requests carry their record.
 */
import { waitingAct } from '../../model/waiting'
import type { Module } from '../kernel/module'
import { waitsIn } from '../kernel/waits'
import { everyone } from '../people'
import { LetterRequests, letterName, shownRequest } from './requests/requests'
import { Copies, IssuedDocuments } from './sending/issued-documents'

/** What waits for people's answers in letters and documents. */
export const waits: Module['waits'] = {
  'docs.confirm': waitsIn(Copies, {
    badge: 'docs.inbox',
    answeredBy: 'docs.ack',
    // A copy leaves the list as soon as it is hidden or done.
    where: call => ({ personId: call.me.id, isHidden: false, needsAck: true, isDone: false }),
    by: 'at',
    item(call) {
      // Fetched once, outside the function that runs for each copy.
      const { nameOf } = everyone(call)
      return ({ document, at }) => {
        // Title, note and sender come from the issued document, which the copy names by its id.
        const { title, note, by } = call.records(IssuedDocuments).need(document)
        return {
          title: `Confirm that you have read ${title}`,
          sub: note,
          since: at,
          from: { id: by, name: nameOf(by) },
          page: 'docs.inbox',
          params: {},
          act: waitingAct('docs.ack', [document], {
            label: "I've read this",
            done: 'Thanks. Your confirmation is saved.',
          }),
          record: null,
        }
      }
    },
  }),
  'docs.request': waitsIn(LetterRequests, {
    badge: 'docs.sent',
    answeredBy: 'docs.request.decline',
    // nobody but an owner writes their own letters
    where: call => ({
      status: 'pending',
      ...(call.me.role !== 'owner' && { personId: { not: call.me.id } }),
    }),
    by: 'at',
    item(call) {
      const recordOf = shownRequest(call)
      return request => {
        const record = recordOf(request)
        const { personId, person, note, at } = record
        return {
          title: `${person} asks for ${letterName(call, request)}`,
          sub: note,
          since: at,
          from: { id: personId, name: person },
          page: 'docs.sent',
          params: { tab: 'requests' },
          record,
        }
      }
    },
  }),
}
