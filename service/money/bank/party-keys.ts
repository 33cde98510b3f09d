import { createHmac } from 'node:crypto'
import { latinDigits } from '../../../model/bangla-digits'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { needParty, partyNames, standingFor } from '../contacts/parties'
import { PartyKeys } from './bank-records'

const markOf = ({ company }: ReadCall, digits: string) =>
  createHmac('sha256', company.key).update(`party ${digits}`).digest('base64url')

/** Lines that name this number are theirs from now on. */
export function addPartyKey(call: ChangeCall, id: string, number: string) {
  const party = needParty(call, id)
  if (party.merged) refuse('This contact was merged into another. Add it there.')
  const digits = latinDigits(number).replaceAll(/\D/g, '')
  if (digits.length < 10 || digits.length > 20) refuse('Type the full number, 10 to 20 digits.')
  const mark = markOf(call, digits)
  const known = call.records(PartyKeys).first({ mark })
  if (known && standingFor(call)(known.party) !== id)
    refuse(`This number belongs to ${partyNames(call)(standingFor(call)(known.party))}.`)
  if (!known) call.records(PartyKeys).add({ party: id, mark, last4: digits.slice(-4) })
}

/** Whose account or wallet a line names. */
export function senderOf(call: ReadCall, text: string) {
  const numbers = latinDigits(text).match(/\d{10,20}/g) ?? []
  if (!numbers.length) return ''
  const key = call.records(PartyKeys).first({ mark: { in: numbers.map(digits => markOf(call, digits)) } })
  return key ? standingFor(call)(key.party) : ''
}
