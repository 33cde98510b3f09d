/*
 * Sets out what lies between the company and each contact with figures on the directors' accounts,
 * and compares it with the last figure they agreed to. The columns carry the accounts and signs,
 * and a contact's line adds only the party. The agreed figures are looked up once, by a function
 * that hands back another for the lines to call.
 */
import type { ReportColumn, ReportLine } from '../../../model/money/reports'
import { poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { seenParties, standingFor } from '../contacts/parties'
import { THEIRS } from '../owners/directors'
import { DirectorFigures } from '../owners/founder-records'
import type { BookSums } from './book-sums'
import { hasFigures, openSheet } from './sheet'

/** What lies between each director and the company on a day, beside what they agreed to. */
export function directorsReport(call: ReadCall, books: BookSums, to: string) {
  const span = { from: books.begin, to }
  const columns: ReportColumn[] = [
    { label: 'Lent to the company', drill: { ...span, accounts: ['2030'], sign: -1 } },
    { label: 'Paid for the company', drill: { ...span, accounts: ['2031', '1170'], sign: -1 } },
    { label: 'Owes the company', drill: { ...span, accounts: ['1240'] } },
    { label: 'Due to them', drill: { ...span, accounts: THEIRS, sign: -1 } },
  ]
  const sheet = openSheet(books, columns)
  const agreedWith = agreements(call, books, to)
  const lines = seenParties(call)
    .map(({ id, name }) => ({
      ...sheet.line(`party:${id}`, name, { party: id }),
      ...agreedWith(id),
    }))
    .filter(line => hasFigures(line) || line.agreed)
  // Names no party, so it takes the accounts as a whole instead of adding up the lines.
  const total = sheet.line('total', 'Total', {}, { kind: 'total', level: 0 })
  return { columns, lines: lines.length ? [...lines, total] : [] }
}

/** The last figure that each of them agreed to by a day, also under another name of theirs. */
function agreements(call: ReadCall, books: BookSums, to: string) {
  const standing = standingFor(call)
  const figures = call.records(DirectorFigures).find({ asOf: { to } }, { by: 'asOf' })
  // The order by asOf matters: a later figure replaces an earlier one under the same key, so the
  // last one stays.
  const last = new Map(figures.map(figure => [standing(figure.party), figure]))
  return (party: string): Pick<ReportLine, 'agreed'> => {
    const figure = last.get(party)
    if (!figure) return {}
    const { source, asOf, amount } = figure
    // The books are summed to the day of the agreement, not of the report: 10,000 agreed against
    // 9,400 booked by then gives a variance of 600.
    const book_p = books.sum({ accounts: THEIRS, party, sign: -1, to: asOf })
    return {
      agreed: { source, as_of: asOf, asserted_p: amount, book_p, variance_p: poisha(amount - book_p) },
    }
  }
}
