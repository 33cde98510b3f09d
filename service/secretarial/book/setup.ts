/*
 * Records and takes back the offices and shares that the company had when its book began, and
 * voids holdings. Every function checks the register and refuses before it writes. What a decision
 * gave or ended can't be removed here, and opening holdings can't be added or removed once shares
 * have moved. Shares of subscribers are also told to the company's books, on recording and on
 * voiding, so the two have to stay in step.
 */
import { todayBd } from '../../../model/dates'
import { type BookHolding, type BookOffice, OFFICE_ROLE_LABELS } from '../../../model/secretarial/book'
import { haveSharesMoved } from '../../../model/secretarial/book-view'
import type { OpeningHolding } from '../../../model/secretarial/methods'
import { paperDate } from '../../../model/secretarial/phrases'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { BookPeople, Holdings, Offices } from './records'
import { bookSettings } from './settings'
import { tellOfShares, tellOfVoidedShares } from './share-money'

/** What the company was on the day when its book began here; what comes later is decided. */
export function recordOffice(call: ChangeCall, office: Pick<BookOffice, 'holderId' | 'role' | 'from'>) {
  const people = call.records(BookPeople)
  people.need(office.holderId)
  // of directors there are several, of all others one at a time
  const taken = call
    .records(Offices)
    .find()
    .filter(({ role, to }) => role === office.role && (!to || to > office.from))
    .find(({ holderId }) => office.role !== 'director' || holderId === office.holderId)
  // An office still open clashes whatever its start, even a later one. One that has ended clashes
  // only if it ended after the new start: ended on 2020-01-05, it leaves that same day free.
  if (taken) {
    const who = `${people.need(taken.holderId).name} ${taken.to ? 'was' : 'is'} ${OFFICE_ROLE_LABELS[taken.role]}`
    refuse(taken.to ? `${who} until ${paperDate(taken.to)}.` : `${who} already.`, 'conflict')
  }
  call.records(Offices).add({ ...office, to: '' })
}

export function removeOffice(call: ChangeCall, id: string) {
  const { fromEvent, to } = call.records(Offices).need(id)
  if (fromEvent) refuse('This office was given by a decision, so only another decision ends it.', 'blocked')
  if (to) refuse('A decision ended this office, so it stays in the register.', 'blocked')
  call.records(Offices).remove(id)
}

export function recordHolding(call: ChangeCall, holding: OpeningHolding) {
  const { holderId, shares, on, subscriber, money } = holding
  call.records(BookPeople).need(holderId)
  if (on > todayBd(call.now)) refuse("Shares held now can't be held since a later day.")
  const lines = openingLines(call)
  const { nominal } = bookSettings(call)
  if (!nominal) refuse('Say what one share is worth first, under Capital.')
  // A number left empty, or 0, continues after the highest in use. If the register has certificate
  // 1 with shares 1 to 1000, the next 500 shares get certificate 2 and run from 1001 to 1500. An
  // empty register starts both at 1.
  const numbers = {
    certNo: holding.certNo || Math.max(0, ...lines.map(({ certNo = 0 }) => certNo)) + 1,
    from: holding.from || Math.max(0, ...lines.map(({ to }) => to)) + 1,
  }
  // `to` is the last share itself, hence the minus one. Shares count as fully paid unless a
  // subscriber's money is still due.
  const line: Omit<BookHolding, 'id'> = {
    holderId,
    shares,
    ...numbers,
    to: numbers.from + shares - 1,
    certStatus: 'valid',
    kind: 'opening',
    date: on,
    nominal,
    paid: subscriber && money === 'due' ? 0 : nominal,
    ...(subscriber && { subscriber, money }),
  }
  checkFree(lines, line)
  // Added before it is told, because the message names the holding by its new id.
  const { id } = call.records(Holdings).add(line)
  if (subscriber) tellOfShares(call, { ...line, id })
}

export function removeHolding(call: ChangeCall, id: string) {
  // These shares were told to the books when they were recorded, and only voiding tells them
  // otherwise.
  if (call.records(Holdings).need(id).subscriber)
    refuse('A subscriber took these shares, so an owner voids them: the register shows it.', 'blocked')
  // Called for its refusal alone; the lines aren't needed.
  openingLines(call)
  call.records(Holdings).remove(id)
}

/** The certificate is cancelled, and its line stays: neither its number nor those of its shares are given again. */
export function voidHolding(call: ChangeCall, id: string, reason: string) {
  const { kind, subscriber, certStatus, voided } = call.records(Holdings).need(id)
  if (kind !== 'allot' && !subscriber) refuse('Only an allotment or a subscriber’s holding can be voided.')
  // Has to come before the check of the certificate: voiding also sets it to 'cancelled', so a
  // second try would otherwise be told that the shares had moved.
  if (voided) refuse('This was voided already.', 'stale')
  if (certStatus !== 'valid')
    refuse('These shares have moved since. Undo what moved them first, then void this.', 'blocked')
  const line = call
    .records(Holdings)
    .change(id, { voided: true, voidReason: reason, certStatus: 'cancelled' }, reason)
  tellOfVoidedShares(call, line)
}

/** Once shares were allotted or moved, holdings change by decisions alone. */
function openingLines(call: ReadCall) {
  const lines = call.records(Holdings).find()
  if (haveSharesMoved(lines))
    refuse(
      'Shares have been allotted or transferred since the book began: they move only by decision now.',
      'blocked',
    )
  return lines
}

function checkFree(lines: Omit<BookHolding, 'id'>[], { certNo, from, to }: Omit<BookHolding, 'id'>) {
  if (lines.some(line => line.certNo === certNo))
    refuse(`Certificate no. ${certNo} is taken. Leave the number empty for the next free one.`, 'conflict')
  // Both ends belong to a range: shares 1 to 1000 clash with 1000 to 1200, but not with 1001 to
  // 1200. Cancelled lines aren't skipped, which is what keeps their numbers from being given
  // again.
  const taken = lines.find(line => line.from <= to && from <= line.to)
  if (taken)
    refuse(
      `Shares ${taken.from} to ${taken.to} are on certificate no. ${taken.certNo} already. Leave the first number empty for the next free ones.`,
      'conflict',
    )
}
