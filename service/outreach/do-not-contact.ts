import { digitsOnly, latinDigits } from '../../model/bangla-digits'
import type { OptOutEntry } from '../../model/outreach/methods'
import { RUNS_OUTREACH } from '../../model/outreach/rights'
import type { Page, PageAsked } from '../../model/page'
import { bdPhoneDigits } from '../../model/phone'
import { EMAIL } from '../kernel/arguments'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { seenWith } from '../kernel/rights'
import { kind } from '../kernel/store/kind'
import { everyone } from '../people'

/** Its id is the number or address in one form, however it was written. */
interface OptOut {
  contact: string
  reason: string
  by: string
  at: string
}

export const OptOuts = kind<OptOut>('outreach_optout', {
  area: 'outreach',
  seenBy: seenWith(RUNS_OUTREACH),
  history: true,
  columns: ['at'],
  indexes: [['at']],
})

/** Who is left alone, the newest first. */
export function optOuts(call: ReadCall, asked: PageAsked): Page<OptOutEntry> {
  const { items, next } = call.records(OptOuts).page({ by: 'at', down: true, ...asked })
  const nameOf = (id: string) => id && everyone(call).nameOf(id)
  return { items: items.map(({ contact, reason, by }) => ({ contact, reason, by_name: nameOf(by) })), next }
}

/** An address in small letters, or the last ten digits of a number. */
function formOf(contact: string) {
  const text = latinDigits(contact.trim())
  return text.includes('@') ? text.toLowerCase() : bdPhoneDigits(text)
}

/** With the codes of a country and of calls abroad. */
const LONGEST_NUMBER = 17

export function optOut(call: ChangeCall, typed: string, reason: string, by = call.actor?.id ?? '') {
  const contact = typed.trim()
  const id = formOf(contact)
  // of two numbers, only the last would be left alone
  const isWhole = contact.includes('@')
    ? EMAIL.safeParse(contact).success
    : id.length >= 7 && digitsOnly(contact).length <= LONGEST_NUMBER
  if (!isWhole) refuse('Write a whole phone number or e-mail address.')
  if (!call.records(OptOuts).get(id))
    call.records(OptOuts).add({ id, contact, reason: reason.trim(), by, at: call.now.toISOString() })
}

export function allowAgain(call: ChangeCall, contact: string) {
  const found = call.records(OptOuts).get(formOf(contact))
  if (found) call.records(OptOuts).remove(found.id)
}

/** Whoever is on the list in one way is left alone in every way. */
export const isOptedOut = (call: ReadCall, contacts: readonly string[]) =>
  contacts.some(contact => contact && call.records(OptOuts).get(formOf(contact)))
