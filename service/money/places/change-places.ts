/*
 * Adds, edits, closes and reopens the places that hold money, and records what they held on a day.
 * A place is open as long as its closedOn is empty, and it can close only once the books show
 * nothing in it and no bank line of it waits. Balances come in by two ways, from a statement or
 * count for company places and from the holder for a personal one. Both end in the same step,
 * which refuses future days and keeps one check for each place and day.
 */
import { todayBd } from '../../../model/dates'
import type { PlaceEdit } from '../../../model/money/methods'
import { hasBank, isCashBox, type NewPlace, PLACE_CURRENCIES, PLACE_KINDS } from '../../../model/money/place'
import type { ChangeCall } from '../../kernel/call'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import { everyone } from '../../people'
import { BankLines } from '../bank/bank-records'
import { needBooks } from '../books'
import { directorParty } from '../contacts/parties'
import { placeTotals } from '../ledger/balances'
import { BalanceChecks, Places } from './place-records'
import { heldOn } from './seen-places'

/**
 * Details that don't fit the kind are blanked rather than refused. Only a personal account has a
 * holder, a contact and a currency of its choice; the others are kept in BDT whatever the draft
 * says.
 */
export function addPlace(call: ChangeCall, draft: NewPlace) {
  needBooks(call)
  const { kind } = draft
  const isOwn = kind === 'personal'
  const bank = hasBank(kind) ? draft.bank.trim() : ''
  // A typed name wins. Without one the bank's name serves, so a place with neither is refused on
  // the next line.
  const name = draft.name.trim() || calledAfter(call, bank, draft.last4)
  if (!name) refuse('Give the account a name.')
  const holder = isOwn ? draft.holder_person_id : ''
  if (isOwn && !everyone(call).byId.has(holder)) refuse('Pick whose account it is.')
  if (isOwn && !(draft.currency in PLACE_CURRENCIES)) refuse('Pick one of the currencies.')
  return call.records(Places).add({
    ...{ kind, name, bank, holder, branch: '', closedOn: '' },
    last4: hasBank(kind) ? draft.last4 : '',
    currency: isOwn ? draft.currency : 'BDT',
    party: isOwn ? directorParty(call, holder).id : '',
  })
}

/** A second account at the same bank is told apart by its number. */
function calledAfter(call: ChangeCall, bank: string, last4: string) {
  // Closed places count too, as their names still show in old entries. With "Bank A" taken and
  // last digits 1234, the new account becomes "Bank A ··1234"; without digits it keeps the plain
  // bank name.
  const isTaken = call
    .records(Places)
    .find()
    .some(({ name }) => name === bank)
  return isTaken && last4 ? `${bank} ··${last4}` : bank
}

/** Every company has some cash; nobody need say so first. */
export function beginWithCash(call: ChangeCall) {
  // Any place at all, even a closed one, stops this, so calling it again adds no second cash box.
  if (call.records(Places).first({})) return
  const empty = { bank: '', last4: '', currency: 'BDT', holder_person_id: '' } as const
  addPlace(call, { ...empty, kind: 'cash', name: PLACE_KINDS.cash.label })
}

/**
 * Kind, currency and holder can't be changed here, since entries and checks already rest on them.
 * For a cash box the bank details sent along are ignored.
 */
export function updatePlace(call: ChangeCall, id: string, { name, bank, branch, last4 }: PlaceEdit) {
  const { kind } = call.records(Places).need(id)
  if (name.trim().length < 2) refuse('Give the account a name.')
  const more = isCashBox(kind) ? {} : { bank: bank.trim(), branch: branch.trim(), last4 }
  call.records(Places).change(id, { name: name.trim(), ...more })
}

export function closePlace(call: ChangeCall, id: string, reason: string) {
  const { closedOn, name } = call.records(Places).need(id)
  if (closedOn) refuse('This account is closed already.')
  const total = placeTotals(call).get(id)
  // Either figure blocks the closing: a foreign account can stand at zero in taka and still hold
  // some of its own currency. A place without entries has no total and passes.
  if (total?.net || total?.fc)
    refuse(`The books show money in ${name}. Move it to another account first, then close this one.`)
  if (call.records(BankLines).first({ place: id, state: 'waiting' }))
    refuse(`Bank lines of ${name} wait in To review. Sort them first, then close it.`)
  call.records(Places).change(id, { closedOn: todayBd(call.now) }, reason)
}

export function reopenPlace(call: ChangeCall, id: string, reason: string) {
  if (!call.records(Places).need(id).closedOn) refuse('This account is open.')
  call.records(Places).change(id, { closedOn: '' }, reason)
}

/** What a statement or a count says a place held at the end of a day. */
export function noteBalance(call: ChangeCall, check: { place_id: string; as_of: string; balance_p: number }) {
  // Personal accounts are turned away here because their check has to come from the holder,
  // through confirmBalance.
  const { kind } = call.records(Places).need(check.place_id)
  if (kind === 'personal') refuse('The holder of this account confirms its balance.')
  addCheck(call, check, isCashBox(kind) ? 'counted' : 'statement')
}

/** The holder agrees to what the books hold; only they know what their account is. */
export function confirmBalance(call: ChangeCall, place: string, day: string) {
  const { holder, currency } = call.records(Places).need(place)
  // A place without a holder is refused in the same way, so nobody can confirm a company account
  // by this path.
  if (!holder || holder !== call.me.id) refuseUnseen()
  // The figure is taken from the books and not from the caller. An entry posted later for that day
  // or before changes what the books hold, and the confirmation then no longer matches.
  const balance_p = heldOn(call, { id: place, currency }, day)
  addCheck(call, { place_id: place, as_of: day, balance_p }, 'holder')
}

function addCheck(
  call: ChangeCall,
  { place_id, as_of, balance_p }: { place_id: string; as_of: string; balance_p: number },
  source: 'statement' | 'counted' | 'holder',
) {
  if (as_of > todayBd(call.now)) refuse('Pick today or an earlier day.')
  // The id joins place and day, so a second check for the same day takes the place of the first
  // instead of standing beside it.
  call.records(BalanceChecks).put({
    ...{ id: `${place_id}:${as_of}`, place: place_id, asOf: as_of, balance: balance_p, source },
    ...{ by: call.me.id, at: call.now.toISOString() },
  })
}
