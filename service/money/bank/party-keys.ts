/*
 * Ties account and wallet numbers to contacts by a keyed hash: a record holds the HMAC of the
 * digits under the company's key and the last four digits, not the full number. Adding and looking
 * up share markOf, so a different key or another way of cutting out digits would leave the stored
 * marks unfindable.
 */
import { createHmac } from 'node:crypto'
import { digitsOnly, latinDigits } from '../../../model/bangla-digits'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { allParties, needParty, standingFor } from '../contacts/parties'
import { PartyKeys } from './bank-records'

const markOf = ({ company }: ReadCall, digits: string) =>
  createHmac('sha256', company.key).update(`party ${digits}`).digest('base64url')

/** Lines that name this number are theirs from now on. */
export function addPartyKey(call: ChangeCall, id: string, number: string) {
  const party = needParty(call, id)
  if (party.merged) refuse('This contact was merged into another. Add it there.')
  const digits = digitsOnly(number)
  if (digits.length < 10 || digits.length > 20) refuse('Type the full number, 10 to 20 digits.')
  const mark = markOf(call, digits)
  // A record whose holder is gone is given to the new contact instead of added again, and one that
  // is already theirs is left as it is, so a mark keeps one record.
  const known = call.records(PartyKeys).first({ mark })
  const holder = known && holderOf(call, known)
  if (holder && holder.id !== id) refuse(`This number belongs to ${holder.name}.`)
  if (!known) call.records(PartyKeys).add({ party: id, mark, last4: digits.slice(-4) })
  else if (!holder) call.records(PartyKeys).change(known.id, { party: id })
}

/** Whose account or wallet a line names. */
export function senderOf(call: ReadCall, text: string) {
  // Shorter runs, such as 2024 in a date, are passed over, since a key has at least 10 digits.
  const numbers = latinDigits(text).match(/\d{10,20}/g) ?? []
  if (!numbers.length) return ''
  const keys = call.records(PartyKeys).find({ mark: { in: numbers.map(digits => markOf(call, digits)) } })
  return keys.flatMap(key => holderOf(call, key) ?? [])[0]?.id ?? ''
}

/** Nobody once the contact was removed. */
const holderOf = (call: ReadCall, { party }: { party: string }) =>
  allParties(call).get(standingFor(call)(party))
