import { bdMoment, dayOfMoment, shortDay, todayBd } from '../../../model/dates'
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
import { whoMay } from '../access/who-may'
import { checkDecision, checkStillWaits, type Step, waitsForOthers } from '../deciding'
import { everyone } from '../everyone'
import { changeLockedFile, othersPaidInto } from '../locked-file'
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
  seenBy: call => (isPeopleAdmin(call) ? {} : { person: call.me.id }),
  history: true,
  columns: ['person', 'status', 'at'],
  indexes: [['person'], ['status', 'at']],
  about: 'person',
})

/** The changes under way that the caller may know of. */
export function payoutChanges(call: ReadCall): PayoutChange[] {
  const { nameOf } = everyone(call)
  const isAdmin = isPeopleAdmin(call)
  const changes = call.seen(PayoutChanges).find({ status: { in: OPEN_PAYOUT_STATUSES } })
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
      ...(isAdmin && checksOf(call, change, account)),
    }
  })
}

/** For those who check and approve. */
function checksOf(call: ReadCall, change: Rec<KeptChange>, account: PayoutAccount) {
  const number = numberToCall(call, change)
  return {
    ...(number && { phone: number.phone, phoneSince: dayOfMoment(number.since) }),
    sharedWith: othersPaidInto(call, account, change.person),
    waits: waitsForOthers(call, nextStep(call, change)),
  }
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
    to: whoMay(call, 'people.payout.verify').filter(id => id !== person),
    kind: 'review',
    event: 'people.payout.requested',
    about: person,
    text: `Call ${name} to check their new payout account.`,
    link: 'people.joining',
  })
  call.tell('channels.told', {
    ...{ kind: 'review', text: 'A new payout account waits to be checked.', link: 'people.joining' },
  })
}

/** Whoever is paid says that the account is theirs, where somebody else asked for it. */
export function agreeToPayoutChange(call: ChangeCall, id: string) {
  const change = call.records(PayoutChanges).need(id)
  const { person } = change
  if (person !== call.me.id) refuseUnseen()
  checkStillWaits(call, waitingAs(change, ['Requested', 'Verified']))
  checkAddressesAreSettled(call, person)
  call.records(PayoutChanges).change(id, { agreed: true })
}

export function verifyPayoutChange(call: ChangeCall, id: string, verifyNote: string) {
  const change = call.records(PayoutChanges).need(id)
  const { person } = change
  const { by: verifiedBy, alone } = takeStep(call, change, 'Requested')
  checkHasStood(call, numberToCall(call, change)?.since, person, 'a new mobile number')
  call.records(PayoutChanges).change(id, { status: 'Verified', verifiedBy, verifyNote, alone })
  notify(call, {
    to: whoMay(call, 'people.payout.approve'),
    kind: 'review',
    event: 'people.payout.verified',
    about: person,
    text: `${call.me.name} checked ${everyone(call).nameOf(person)}'s new payout account. Approve it or stop it.`,
    link: 'people.joining',
  })
}

export function approvePayoutChange(call: ChangeCall, id: string) {
  const change = call.records(PayoutChanges).need(id)
  const { person, account } = change
  const { by: approvedBy, alone } = takeStep(call, change, 'Verified')
  const at = new Date(call.now.getTime() + WAIT)
  call.records(PayoutChanges).change(id, { status: 'Approved', approvedBy, effective: bdMoment(at), alone })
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
  const change = call.records(PayoutChanges).need(id)
  const { person } = change
  if (person !== call.me.id && !isPeopleAdmin(call)) refuseUnseen()
  checkStillWaits(call, waitingAs(change, OPEN_PAYOUT_STATUSES))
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

/** Whether the caller is one of those for whom it waits: `takeStep` and the phone check wouldn't refuse them. */
export function mayTakeStep(call: ReadCall, change: Rec<KeptChange>) {
  const standing = [change.person, call.me.id].map(id => call.records(People).need(id).emailSince)
  if (change.status === 'Requested') standing.push(numberToCall(call, change)?.since)
  return standing.every(since => !stillToStand(call, since)) && !waitsForOthers(call, nextStep(call, change))
}

/** Answers who took it, and whether somebody took steps alone. */
function takeStep(call: ChangeCall, change: Rec<KeptChange>, from: PayoutStatus) {
  const { by, alone } = checkDecision(call, change, {
    ...waitingAs(change, [from]),
    hands: nextStep(call, change),
  })
  checkAddressesAreSettled(call, change.person)
  return { by, alone: alone || change.alone }
}

const waitingAs = ({ status, approvedBy, verifiedBy }: KeptChange, statuses: PayoutStatus[]) => ({
  waits: statuses.includes(status),
  decidedBy: status === 'Cancelled' ? '' : (approvedBy ?? verifiedBy),
})

/** Who asked, who checked and who approves are different people. */
function nextStep(call: ReadCall, change: Rec<KeptChange>): Step {
  const { person, by, verifiedBy, status } = change
  return {
    taken: [person, by, verifiedBy],
    able: () => whoMay(call, status === 'Requested' ? 'people.payout.verify' : 'people.payout.approve'),
    concerned: { id: person, agrees: hasAgreed(change) },
  }
}

const hasAgreed = ({ person, by, agreed = false }: KeptChange) => agreed || by === person

/** Neither of whoever is paid, nor of whoever is to be a second pair of hands. */
function checkAddressesAreSettled(call: ChangeCall, person: string) {
  for (const id of new Set([person, call.me.id]))
    checkHasStood(call, call.records(People).need(id).emailSince, id, 'a new address to sign in with')
}

/** Whoever took over somebody's address or number gets nothing by it before they could say so. */
function checkHasStood(call: ChangeCall, since: string | undefined, person: string, what: string) {
  const settled = stillToStand(call, since)
  if (!since || !settled) return
  const isMe = person === call.me.id
  const has = isMe ? 'You have' : `${everyone(call).nameOf(person)} has`
  const later = isMe ? 'You can have a hand in payout accounts' : 'Their payout account can be changed'
  refuse(
    `${has} ${what} since ${shortDay(dayOfMoment(since))}. ${later} from ${shortDay(todayBd(settled))}.`,
    'wait',
  )
}

/** When what changed has stood long enough, if that is still to come. */
function stillToStand(call: ReadCall, since: string | undefined) {
  const settled = since && new Date(Date.parse(since) + WAIT)
  return settled && settled > call.now ? settled : undefined
}

/** The mobile number that stood on file for a while before anybody asked: one that was just written there proves nothing. */
function numberToCall(call: ReadCall, { person, at }: KeptChange) {
  const standing = new Date(Date.parse(at) - STANDING).toISOString()
  const numbers = call
    .records(People)
    .past(person)
    .flatMap(({ at, changes }) => (changes.phone?.[1] ? { phone: changes.phone[1], since: at } : []))
  return numbers.findLast(({ since }) => since <= standing) ?? numbers[0]
}

const STANDING = 14 * 24 * 3_600_000

const dayOf = (moment = '') => moment.slice(0, 10)

const accountIn = (call: ReadCall, account: Sealed): PayoutAccount => JSON.parse(call.unseal(account))
