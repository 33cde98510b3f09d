/*
 * Adds, edits, removes, merges and splits the contacts of the books. Each change first checks
 * names, rights and use, and refuses before anything is written. Removing and merging only mark
 * the record, so entries go on naming the contact that they were posted with. A merge stores on
 * the merged contact what the other one gained by it, and splitting them reads that back to undo
 * just this much. Both then have the free money of the contacts concerned spent later.
 */
import type { PartyEdit } from '../../../model/money/methods'
import type { PartyRole } from '../../../model/money/party'
import { FINANCE } from '../../../model/money/rights'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { checkRight } from '../../kernel/rights'
import { partPayments } from '../invoices/part-payments'
import { spendFreeMoneyLater } from '../invoices/spend-free-money'
import { balancesWith } from '../ledger/balances'
import { Journals } from '../ledger/ledger-records'
import { Requests } from '../ledger/requests'
import { Places } from '../places/place-records'
import { mergeObstacle } from './merge-preview'
import { allParties, needParty, newParty } from './parties'
import { Parties } from './party-records'

export function addParty(call: ChangeCall, { name, role }: { name: string; role: PartyRole }) {
  if (role === 'director') checkRight(call, FINANCE)
  checkName(call, name)
  return call.records(Parties).add(newParty(name, role))
}

export function updateParty(call: ChangeCall, id: string, { name, ...more }: PartyEdit) {
  const { merged, name: before } = needParty(call, id)
  if (merged) refuse('This contact was merged into another. Change that one.')
  // The name is checked only when it changes, and the contact itself is left out of the search, so
  // `Boiler works` can become `Boiler Works`.
  if (name !== before) checkName(call, name, id)
  // Compared with undefined, since setting `related` to false is a change that needs Finance too.
  // An empty list of roles also passes this test and is refused below.
  if (more.roles || more.related !== undefined) checkRight(call, FINANCE)
  if (more.roles?.length === 0) refuse('Say what they are to the company.')
  // Fields that weren't sent keep their value. Once a contact is no longer related, its relation
  // is emptied with it.
  call.records(Parties).change(id, {
    name,
    ...(more.roles && { roles: more.roles }),
    ...(more.related !== undefined && {
      related: more.related,
      relation: more.related ? (more.relation ?? '') : '',
    }),
  })
}

/** Whoever types a name, such as on an invoice, means one contact. */
function checkName(call: ReadCall, name: string, own = '') {
  if (name.length < 2) refuse('Type the name.')
  // Case doesn't matter. Merged and removed contacts don't hold on to their names, so a new
  // contact may take one.
  const same = [...allParties(call).values()].find(
    party => party.id !== own && !party.merged && party.name.toLowerCase() === name.toLowerCase(),
  )
  if (same) refuse(`${same.name} is a contact already.`)
}

/** Only somebody with whom nothing was ever recorded. */
export function removeParty(call: ChangeCall, id: string, reason: string) {
  needParty(call, id)
  if (isUsed(call, id)) refuse('Entries name this contact, so it stays.')
  // The record stays with a mark: `allParties` leaves it out from then on and `needParty` refuses
  // it.
  call.records(Parties).change(id, { removed: true }, reason)
}

/** Also by what still waits for approval. */
export const isUsed = (call: ReadCall, id: string) =>
  Boolean(call.records(Journals).first({ party: id })) ||
  balancesWith(call, [id]).length > 0 ||
  call
    .records(Requests)
    .find({ state: 'waiting' })
    .some(({ entries }) => entries.some(({ lines }) => lines.some(({ party }) => party === id))) ||
  call
    .records(Places)
    .find()
    .some(({ party }) => party === id) ||
  [...allParties(call).values()].some(({ merged }) => merged?.into === id)

/** Two contacts that are one: entries keep whom they named, and count under the one that stays. */
export function mergeParties(call: ChangeCall, from: string, into: string, why: string) {
  // The same test that the preview shows, made again at the moment of the change.
  const obstacle = mergeObstacle(call, from, into)
  if (obstacle) refuse(obstacle)
  const [going, staying] = [needParty(call, from), needParty(call, into)]
  // Only what the staying contact lacks. If a customer and supplier goes into a supplier, this is
  // just customer, and splitting them later takes away customer but not supplier.
  const added = going.roles.filter(role => !staying.roles.includes(role))
  // True only if the mark is new to the staying contact; one that it had before the merge survives
  // a split.
  const related = going.related && !staying.related
  call
    .records(Parties)
    .change(
      from,
      { merged: { into, at: call.now.toISOString(), by: call.me.id, why, roles: added, related } },
      why,
    )
  call.records(Parties).change(
    into,
    {
      roles: [...staying.roles, ...added],
      ...(related && { related, relation: going.relation }),
    },
    `${going.name} was merged into it`,
  )
  spendFreeMoneyLater(call, into)
}

export function unmergeParty(call: ChangeCall, id: string, why: string) {
  const { merged, name } = needParty(call, id)
  if (!merged) return refuse('This contact stands on its own already.')
  const kept = needParty(call, merged.into)
  // If the roles were edited since and only taken-over ones are left, this is empty. The contact
  // then keeps them all, as it can't be without a role.
  const roles = kept.roles.filter(role => !merged.roles.includes(role))
  call
    .records(Parties)
    .change(
      kept.id,
      { roles: roles.length ? roles : kept.roles, ...(merged.related && { related: false, relation: '' }) },
      `${name} was taken out of it`,
    )
  // Cleared before the payments are parted, so that both contacts stand on their own by then.
  call.records(Parties).change(id, { merged: null }, why)
  partPayments(call, [id, kept.id], why)
  for (const party of [id, kept.id]) spendFreeMoneyLater(call, party)
}
