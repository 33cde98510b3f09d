import { bdMoment, shortDay } from '../../../model/dates'
import {
  OPEN_PAYOUT_STATUSES,
  type PayoutAccount,
  type PayoutChange,
  type PayoutStatus,
  payoutProblem,
  payoutWords,
} from '../../../model/people/payout'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import { kind, type Rec } from '../../kernel/store/kind'
import type { Sealed } from '../../kernel/store/seal'
import { notify } from '../../notify'
import { everyone } from '../everyone'
import { changeLockedFile } from '../locked-file'
import { peopleAdmins, withRole } from '../notices'
import { People } from '../people'
import { isPeopleAdmin, scopeOf } from '../scope'

/** Long enough for somebody to hear of a change they never asked for. */
const WAIT = 72 * 3_600_000

interface KeptChange {
  person: string
  account: Sealed
  status: PayoutStatus
  by: string
  at: string
  verifiedBy?: string
  verifyNote?: string
  approvedBy?: string
  /** when the new account counts */
  effective?: string
  cancelledBy?: string
  cancelledFor?: string
}

export const PayoutChanges = kind<KeptChange>('payout_change', {
  area: 'people',
  fields: ['person', 'status'],
  history: true,
})

/** The changes under way that the caller may know of: all of them for People admins, else their own. */
export function payoutChanges(call: ReadCall): PayoutChange[] {
  const { nameOf } = everyone(call)
  const whose = isPeopleAdmin(call) ? {} : { person: call.me.id }
  return call
    .records(PayoutChanges)
    .find({ ...whose, status: { in: OPEN_PAYOUT_STATUSES } })
    .map(({ id, person, status, by, at, verifiedBy, verifyNote = '', effective, ...change }) => {
      const account = accountIn(call, change.account)
      return {
        id,
        pid: person,
        name: nameOf(person),
        where: payoutWords(account),
        accountName: account.accountName,
        by: nameOf(by),
        at: dayOf(at),
        status,
        verifiedBy: nameOf(verifiedBy),
        verifyNote,
        effective: dayOf(effective),
      }
    })
}

export function requestPayoutChange(call: ChangeCall, person: string, account: PayoutAccount) {
  call.records(People).need(person)
  if (!['all', 'self'].includes(scopeOf(call, person)))
    refuse("You can't change where somebody else is paid.", 'forbidden')
  const problem = payoutProblem(account)
  if (problem) refuse(problem)
  const changes = call.records(PayoutChanges)
  if (changes.count({ person, status: { in: OPEN_PAYOUT_STATUSES } }))
    refuse('A change of this account is already on its way. Cancel it first.')
  changes.add({
    person,
    account: call.seal(JSON.stringify(account)),
    status: 'Requested',
    by: call.me.id,
    at: bdMoment(call.now),
  })
  const { name } = call.records(People).need(person)
  notify(call, {
    to: person,
    kind: 'security',
    event: 'people.payout',
    text: `${call.me.name} asked to pay you into a new account: ${payoutWords(account)}.`,
    link: 'people.me',
  })
  notify(call, {
    to: peopleAdmins(call).filter(id => id !== person),
    kind: 'review',
    event: 'people.payout.requested',
    about: person,
    text: `Call ${name} to check their new payout account.`,
    link: 'people.joining',
  })
}

export function verifyPayoutChange(call: ChangeCall, id: string, verifyNote: string) {
  const { person } = changeIn(call, id, ['Requested'])
  call.records(PayoutChanges).change(id, { status: 'Verified', verifiedBy: call.me.id, verifyNote })
  notify(call, {
    to: withRole(call, 'owner'),
    kind: 'review',
    event: 'people.payout.verified',
    about: person,
    text: `${call.me.name} checked ${everyone(call).nameOf(person)}'s new payout account. Approve it or stop it.`,
    link: 'people.joining',
  })
}

export function approvePayoutChange(call: ChangeCall, id: string) {
  const { person, account } = changeIn(call, id, ['Verified'])
  const at = new Date(call.now.getTime() + WAIT)
  call
    .records(PayoutChanges)
    .change(id, { status: 'Approved', approvedBy: call.me.id, effective: bdMoment(at) })
  call.later(switchPayout, { id }, { at, key: id })
  notify(call, {
    to: person,
    kind: 'security',
    event: 'people.payout',
    text: `From ${shortDay(dayOf(bdMoment(at)))} you are paid into ${payoutWords(accountIn(call, account))}. If you never asked for this, tell an owner now.`,
    link: 'people.me',
    by: '',
  })
}

/** Until the new account counts, those who decide can still stop it; the person can until an owner approved. */
export function cancelPayoutChange(call: ChangeCall, id: string, reason: string) {
  const { person } = call.records(PayoutChanges).need(id)
  if (person !== call.me.id && !isPeopleAdmin(call)) refuseUnseen()
  const change = changeIn(call, id, OPEN_PAYOUT_STATUSES)
  const isOwn = person === call.me.id && change.status !== 'Approved'
  const decides = change.status === 'Approved' ? call.me.role === 'owner' : isPeopleAdmin(call)
  if (!isOwn && !decides) refuse("You can't stop this change. Ask an owner.", 'forbidden')
  call.forget(switchPayout, id)
  call
    .records(PayoutChanges)
    .change(id, { status: 'Cancelled', cancelledBy: call.me.id, cancelledFor: reason })
  notify(call, {
    to: change.person,
    kind: 'decision',
    event: 'people.payout.cancelled',
    text: `Your payout account stays as it is: ${reason}`,
    link: 'people.me',
  })
}

/** For whoever is no longer to be paid at all. */
export function stopPayoutChanges(call: ChangeCall, person: string, reason: string) {
  for (const { id } of call.records(PayoutChanges).find({ person, status: { in: OPEN_PAYOUT_STATUSES } }))
    cancelPayoutChange(call, id, reason)
}

export function erasePayoutChanges(call: ChangeCall, person: string) {
  for (const { id } of call.records(PayoutChanges).find({ person })) {
    call.forget(switchPayout, id)
    call.records(PayoutChanges).erase(id)
  }
}

export const switchPayout = job<{ id: string }>('people.payout', {
  run(call, { id }) {
    const { person, account } = call.records(PayoutChanges).need(id)
    changeLockedFile(call, person, { payout: account })
    call.records(PayoutChanges).change(id, { status: 'Done' })
  },
})

const dayOf = (moment = '') => moment.slice(0, 10)

const accountIn = (call: ReadCall, account: Sealed): PayoutAccount => JSON.parse(call.unseal(account))

function changeIn(call: ChangeCall, id: string, statuses: PayoutStatus[]): Rec<KeptChange> {
  const change = call.records(PayoutChanges).need(id)
  return statuses.includes(change.status)
    ? change
    : refuse('Somebody else has already decided this. Open the list again to see it.', 'stale')
}
