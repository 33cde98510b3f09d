import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { booksOf } from '../books'
import { claimedInVain, claimObstacle } from './unclaimable'
import { VatPurchases } from './vat-records'
import { sumOfLines } from './weigh-record'

/** What returns owe until a day beyond the books: VAT that is claimed in vain, less that of what was bought beside them. */
export function owedBeyondBooks(call: ReadCall, until: string): Poisha {
  const beside = boughtBeside(call, booksOf.get(call).books_from, until)
  return poisha(claimedInVain(call, until) - totalOf(beside, ({ vat }) => vat))
}

/** The purchases that somebody added in the VAT registers, such as imports, with VAT to claim. */
export const boughtBeside = (call: ReadCall, from: string, to: string) =>
  added(call).filter(({ day }) => from <= day && day <= to && !claimObstacle(call, day))

const added = keptWhile([VatPurchases], call =>
  call
    .records(VatPurchases)
    .find({}, { by: 'month' })
    .flatMap(({ id, month, issued_on, number, cp_name, lines, voided }) =>
      voided ? [] : [{ id, day: issued_on ?? `${month}-01`, number, cp_name, ...sumOfLines(lines) }],
    ),
)
