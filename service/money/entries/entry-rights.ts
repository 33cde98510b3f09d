import type { ReadCall } from '../../kernel/call'
import type { Journal } from '../ledger/ledger-records'

/** Why an entry can't be changed or deleted here; nothing when it can. */
export function changeObstacle(_call: ReadCall, { shape, reversedBy, correctedBy, no }: Journal) {
  if (correctedBy) return `${no} was corrected already. Change the one that took its place.`
  if (reversedBy) return `${no} was undone already.`
  if (shape === 'quick' || shape === 'founder') return undefined
  return OWNERS_OF[shape]
}

const OWNERS_OF: Record<Exclude<Journal['shape'], 'quick' | 'founder'>, string> = {
  opening: 'Opening balances change in Money settings, until setup is finished.',
  terms: 'This follows from the terms of founder money. Change those.',
  reversal: 'This entry undid another one. Record what is missing anew.',
  invoice: 'This belongs to an invoice. Undo it there.',
  salary: 'This comes from an approved month of salaries. Reopen that one in Salary.',
}
