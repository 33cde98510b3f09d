import { bdMoment, shortDay, todayBd } from '../../../model/dates'
import { joinNames } from '../../../model/names'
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
import { changeLockedFile, payoutSharers } from '../locked-file'
import { peopleAdmins, withRole } from '../notices'
import { People } from '../people'
import { isPeopleAdmin, scopeOf } from '../scope'
import { checkSeparateHands } from '../separate-hands'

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
  /** whoever is paid said that it's theirs, where others asked */
  agreed?: boolean
  /** one person took several steps, as nobody else could */
  alone?: boolean
  /** when the new account counts */
  effective?: string
  cancelledBy?: string
  cancelledFor?: string
}

export const PayoutChanges = kind<KeptChange>('payout_change', {
  area: 'people',
  history: true,
  columns: ['person', 'status'],
  indexes: [['person'], ['status']],
  about: 'person',
})

/** The changes under way that the caller may know of: all of them for People admins, else their own. */
export function payoutChanges(call: ReadCall): PayoutChange[] {
  const { nameOf } = everyone(call)
  const isAdmin = isPeopleAdmin(call)
  const changes = call
    .records(PayoutChanges)
    .find({ ...(!isAdmin && { person: call.me.id }), status: { in: OPEN_PAYOUT_STATUSES } })
  const sharers = isAdmin && changes.length ? payoutSharers(call) : undefined
  return changes.map(change => {
    const { id, person, status, by, at, verifiedBy, verifyNote = '', effective, alone = false } = change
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
      agreed: hasAgreed(change),
      alone,
      ...(sharers && {
        phone: numberToCall(call, person, at),
        sharedWith: joinNames(
          sharers(account)
            .filter(id => id !== person)
            .map(nameOf),
        ),
      }),
    }
  })
}

export function requestPayoutChange(call: ChangeCall, person: string, account: PayoutAccount) {
  call.records(People).need(person)
  if (!['all', 'self'].includes(scopeOf(call, person)))
    refuse("You can't change where somebody else is paid.", 'forbidden')
  checkAddressesAreSettled(call, person)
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

/** Whoever is paid says that the account is theirs, where somebody else asked for it. */
export function agreeToPayoutChange(call: ChangeCall, id: string) {
  if (call.records(PayoutChanges).need(id).person !== call.me.id) refuseUnseen()
  const { person } = changeIn(call, id, ['Requested', 'Verified'])
  checkAddressesAreSettled(call, person)
  call.records(PayoutChanges).change(id, { agreed: true })
}

export function verifyPayoutChange(call: ChangeCall, id: string, verifyNote: string) {
  const change = changeIn(call, id, ['Requested'])
  const { person } = change
  const step = nextHands(call, change, peopleAdmins(call))
  call.records(PayoutChanges).change(id, { status: 'Verified', verifiedBy: call.me.id, verifyNote, ...step })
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
  const change = changeIn(call, id, ['Verified'])
  const { person, account } = change
  const step = nextHands(call, change, withRole(call, 'owner'))
  const at = new Date(call.now.getTime() + WAIT)
  call
    .records(PayoutChanges)
    .change(id, { status: 'Approved', approvedBy: call.me.id, effective: bdMoment(at), ...step })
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

/** None of them counts one day for somebody who is about to be erased. */
export function forgetPayoutChanges(call: ChangeCall, person: string) {
  for (const { id } of call.records(PayoutChanges).find({ person })) call.forget(switchPayout, id)
}

export const switchPayout = job<{ id: string }>('people.payout', {
  run(call, { id }) {
    const { person, account } = call.records(PayoutChanges).need(id)
    changeLockedFile(call, person, { payout: account })
    call.records(PayoutChanges).change(id, { status: 'Done' })
  },
})

/** Who asked, who checked and who approves are different people. */
function nextHands(call: ChangeCall, change: Rec<KeptChange>, able: string[]) {
  const { person, by, verifiedBy, alone } = change
  checkAddressesAreSettled(call, person)
  const hands = checkSeparateHands(call, {
    taken: [person, by, verifiedBy],
    able,
    concerned: { id: person, agrees: hasAgreed(change) },
  })
  return { alone: alone || hands.alone }
}

const hasAgreed = ({ person, by, agreed = false }: KeptChange) => agreed || by === person

/**
 * Whoever took over somebody's sign-in neither has their pay nor is a second pair of hands, before the old address was
 * told and could say so.
 */
function checkAddressesAreSettled(call: ChangeCall, person: string) {
  for (const id of new Set([person, call.me.id])) {
    const { name, emailSince } = call.records(People).need(id)
    const settled = emailSince && new Date(Date.parse(emailSince) + WAIT)
    if (!settled || settled <= call.now) continue
    const [since, until] = [new Date(emailSince), settled].map(at => shortDay(todayBd(at)))
    refuse(
      id === call.me.id
        ? `You sign in with a new address since ${since}. You can have a hand in payout accounts from ${until}.`
        : `${name} signs in with a new address since ${since}. Their payout account can be changed from ${until}.`,
      'wait',
    )
  }
}

/** The mobile number that stood on file for a while before anybody asked: one that was just written there proves nothing. */
function numberToCall(call: ReadCall, person: string, askedAt: string) {
  const since = new Date(Date.parse(askedAt) - STANDING).toISOString()
  const later = call
    .records(People)
    .past(person)
    .flatMap(({ at, changes }) => (at >= since && changes.phone ? [changes.phone] : []))
  const numbers = [later[0]?.[0], ...later.map(([, after]) => after), call.records(People).need(person).phone]
  return numbers.find(Boolean) ?? ''
}

const STANDING = 14 * 24 * 3_600_000

const dayOf = (moment = '') => moment.slice(0, 10)

const accountIn = (call: ReadCall, account: Sealed): PayoutAccount => JSON.parse(call.unseal(account))

function changeIn(call: ChangeCall, id: string, statuses: PayoutStatus[]): Rec<KeptChange> {
  const change = call.records(PayoutChanges).need(id)
  return statuses.includes(change.status)
    ? change
    : refuse('Somebody else has already decided this. Open the list again to see it.', 'stale')
}
