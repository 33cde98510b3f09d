/*
 * Turns a month's VAT book into tables for printing, either for one register or for each that the
 * book holds. printedRegisters reads the book once and picks the registers, and tableOf then fills
 * every one of them from the same documents through registerRows. The order of the cells has to
 * match the order of the column names, as nothing else ties them together.
 */
import { monthYear } from '../../../model/dates'
import type { VatBook, VatRegister } from '../../../model/money/vat'
import { poisha, totalOf } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { refuse } from '../../kernel/refusal'
import type { Printed, PrintedTable } from '../reports/printed-files'
import { registerRows, vatBook } from './vat-book'

/** One register of a month, or all that the company keeps. */
export function printedRegisters(call: ReadCall, month: string, form: string): Printed {
  const book = vatBook(call, month)
  const registers = book.registers.filter(one => !form || one.form === form)
  // Reached both when the form isn't among the month's registers and when the month has no
  // registers, so a file without tables is never returned.
  if (!registers.length) refuse('The company doesn’t keep this register. Look at its VAT profile.')
  // Without a form this stays undefined even if the month has a single register, and the title and
  // file name remain the general ones.
  const [only] = form ? registers : []
  const { name } = companyDetails(call)
  return {
    title: only ? titleOf(only) : 'VAT registers',
    about: [
      ...(only ? [only.title_bn] : []),
      [name, book.profile.bin && `BIN ${book.profile.bin}`].filter(Boolean).join(' · '),
      monthYear(`${month}-01`),
    ],
    name: `${only ? `Mushak-${only.form}` : 'VAT registers'} ${month}`,
    tables: registers.map(register => tableOf(register, book)),
  }
}

const titleOf = ({ form, title }: VatRegister) => `Mushak-${form} ${title}`

const COLUMNS = ['Name', 'Date', 'Invoice', 'Address', 'BIN or NID', 'Goods or services', 'Quantity']

function tableOf(register: VatRegister, { docs }: VatBook): PrintedTable {
  const rows = registerRows(register.form, docs)
  // Forms 6.1 and 6.2 end in one total, while others say “Bought from” or “Sold to” in each row
  // and add up purchases and sales apart.
  const hasBothSides = !['6.1', '6.2'].includes(register.form)
  const sums = (own: typeof rows) =>
    (['value_p', 'sd_p', 'vat_p'] as const).map(amount => poisha(totalOf(own, ({ line }) => line[amount])))
  const total = (name: string, side?: string) => {
    const own = side ? rows.filter(({ record }) => record.side === side) : rows
    // One name, six blanks and three sums make ten cells, as many as the seven COLUMNS with Value,
    // SD and VAT behind them.
    return { cells: [name, ...COLUMNS.slice(1).map(() => ''), ...sums(own)], strong: true, level: 0 }
  }
  return {
    title: titleOf(register),
    columns: [...COLUMNS, 'Value', 'SD', 'VAT'],
    rows: [
      ...rows.map(({ record, line }) => ({
        cells: [
          [hasBothSides && (record.side === 'purchase' ? 'Bought from' : 'Sold to'), record.cp_name]
            .filter(Boolean)
            .join(' '),
          record.issued_on,
          [record.number, record.kind === 'credit_note' && '(credit note)'].filter(Boolean).join(' '),
          ...[record.cp_address, record.cp_bin || record.cp_nid],
          [line.description, line.code].filter(Boolean).join(' · '),
          [line.qty, line.unit].filter(Boolean).join(' '),
          ...[line.value_p, line.sd_p, line.vat_p],
        ],
        ...{ strong: false, level: 0 },
      })),
      ...(hasBothSides ? [total('Purchases', 'purchase'), total('Sales', 'sale')] : [total('Total')]),
    ],
  }
}
