/*
 * Lists the requests to delete an account and ends them in one of two ways: stopped, or carried
 * out at once. Both first fetch the request while it is still open, then change the person inside
 * the company, then the office's own record, and note it in the history last.
 */
import type { DeletionRequest } from '../../model/operator/methods'
import type { Office } from '../kernel/office'
import type { OuterCall } from '../kernel/outer-call'
import { refuse } from '../kernel/refusal'
import { eraseAccount, stopDeletion } from '../people'
import { noteDone } from './history'
import { operatorOf } from './operator-of'

/**
 * Those that wait are sorted first, so the limit cuts off the oldest finished ones before it
 * reaches any that waits.
 */
const MOST_LISTED = 1_000

/** Those that wait first, then the newest of those that are over. */
export const deletionRequests = ({ accounts }: Office) =>
  accounts.db.all<DeletionRequest>(
    `SELECT id, name, COALESCE(outline.row ->> '$.name', '') AS company, email, role, requested_at, reason, due,
       cancelled_at, cancelled_by, cancel_reason, done_at, done_by
     FROM deletion_request LEFT JOIN outline USING (company)
     ORDER BY cancelled_at = '' AND done_at = '' DESC, requested_at DESC LIMIT ?`,
    MOST_LISTED,
  )

export function cancelDeletion(call: OuterCall, id: string, reason: string) {
  const { company, person, name } = openRequest(call.office, id)
  const { name: by } = operatorOf(call)
  // The company comes first: if this fails, the request stays open and can be stopped again. Once
  // cancelled_at is set, openRequest no longer finds it.
  call.enter(company, inside => stopDeletion(inside, person))
  call.office.accounts.db.run(
    'UPDATE deletion_request SET cancelled_at = ?, cancelled_by = ?, cancel_reason = ? WHERE id = ?',
    ...[call.now.toISOString(), by, reason, id],
  )
  noteDone(call, { action: 'deletion stopped', company, name, note: reason })
}

export function eraseNow(call: OuterCall, id: string, reason = '') {
  const { company, person, name } = openRequest(call.office, id)
  const { name: by } = operatorOf(call)
  call.enter(company, inside => eraseAccount(inside, person))
  // Takes the moment and the operator's name along, where cancelDeletion writes its columns
  // itself.
  call.office.accounts.forgetPerson(company, person, { at: call.now.toISOString(), by })
  noteDone(call, { action: 'account erased', company, name, note: reason })
}

/** With the name of its company, as the history mustn't tell whose account it was. */
function openRequest({ accounts }: Office, id: string) {
  const request = accounts.db.get<{ company: number; person: string }>(
    "SELECT company, person FROM deletion_request WHERE id = ? AND cancelled_at = '' AND done_at = ''",
    id,
  )
  // An unknown id gets the same answer as a request that was stopped or carried out.
  if (!request) return refuse('This request is over by now. Load the list again.', 'conflict')
  return { ...request, name: accounts.outline(request.company)?.name ?? '' }
}
