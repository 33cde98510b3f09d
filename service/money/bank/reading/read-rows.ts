/*
 * Sorts the lines of a statement's table, from the one below the titles to the last, into
 * movements, printed balances and totals, faults and text that belongs to the row above.
 * `readRows` keeps the latest movement in `open`, so a line without a date can take its day or add
 * to its description; repeated titles and summaries end that. Printed balances go through
 * `noteSummary`, which fills the same `found` object. Only when every line has been read does
 * `isNewestFirst` decide whether the rows are turned around, because it needs their balances and
 * dates.
 */
import { readBankAmount } from '../../../../model/money/bank-amount'
import type { StatementLayout } from '../../../../model/money/bank-layout'
import type { StatementProblem, StatementRow } from '../../../../model/money/bank-statement'
import { titlesOf } from './find-columns'
import { readDay } from './read-day'
import { LONGEST_CELL } from './read-table'

/** What a statement says, oldest line first. */
export interface ReadStatement {
  rows: StatementRow[]
  /** the balances and totals printed on it */
  opening_p: number | null
  closing_p: number | null
  totals: { out_p: number; in_p: number } | null
  /** cells that say something which can't be read */
  faults: StatementProblem[]
  /** an AI model copied its rows from the PDF */
  byModel?: boolean
}

const OPENING = /opening balance|balance (b\/?f|brought forward|forward)|^b\/f$|brought forward|প্রারম্ভিক/i
const CLOSING = /closing balance|balance (c\/?f|carried forward)|^c\/f$|carried forward|ending balance|সমাপনী/i
const CARRIED = /c\/?f|forward/i
const TOTAL = /^\s*(grand |sub ?)?total|^মোট/i

export function readRows(table: string[][], layout: StatementLayout): ReadStatement {
  const { headerRow, columns, dateFormat, sign } = layout
  const titles = titlesOf(table[headerRow - 1] ?? [])
  // A column that the layout doesn't name, or whose title isn't in the table, gets -1, and `cell`
  // reads that place as empty.
  const at = (title: string | undefined) => (title ? titles.indexOf(title) : -1)
  const places = {
    date: at(columns.date),
    texts: (columns.description ?? []).map(at).filter(place => place >= 0),
    ...{ ref: at(columns.ref), drcr: at(columns.drcr), running: at(columns.running) },
    ...{ out: at(columns.money_out), in: at(columns.money_in), signed: at(columns.signed) },
  }
  const found: ReadStatement = { rows: [], opening_p: null, closing_p: null, totals: null, faults: [] }
  let open: StatementRow | undefined
  let isCarried = false
  table.slice(headerRow).forEach((cells, index) => {
    // Counts from one over the whole table: with the titles in row 3, the first line below them
    // has index 0 and is row 4. Faults and rows carry this number even after the rows are turned
    // around.
    const n = headerRow + index + 1
    const cell = (place: number) => (place < 0 ? '' : (cells[place] ?? '').trim())
    const amountIn = (place: number, what: string) => {
      const text = cell(place)
      // A cell without a letter or digit, such as a lone dash, counts as empty and makes no fault.
      if (!/[\p{L}\p{N}]/u.test(text)) return undefined
      const amount = readBankAmount(text)
      if (amount === undefined)
        found.faults.push({ row: n, text: `Row ${n}: the ${what} “${text}” is no amount.` })
      return amount
    }
    const summary = cells.find(text => OPENING.test(text) || CLOSING.test(text) || TOTAL.test(text)) ?? ''
    const written = cell(places.date)
    const day = readDay(written, dateFormat)
    const text = places.texts.map(cell).filter(Boolean).join(' ').replaceAll(/\s+/g, ' ')
    const isTitles = Boolean(written) && titlesOf(cells)[places.date] === titles[places.date]
    const hasFigure = [places.out, places.in, places.signed].some(place => /\d|[০-৯]/.test(cell(place)))

    // A dated line with a figure that merely begins with “Total”, such as a payment to “Total
    // Traders”, stays a movement. An opening or closing balance is a summary even with a date and
    // a figure.
    if (isTitles) open = undefined
    else if (summary && !(day && hasFigure && !OPENING.test(summary) && !CLOSING.test(summary))) {
      open = undefined
      noteSummary(found, summary, {
        ...{ running: cell(places.running), signed: cell(places.signed) },
        ...{ in: cell(places.in), out: cell(places.out) },
      })
      if (CLOSING.test(summary) && !OPENING.test(summary)) isCarried = CARRIED.test(summary)
    } else if (hasFigure && (day || (!written && open))) {
      const balance_p = amountIn(places.running, 'balance') ?? null
      const amount_p = moved()
      // A line that moves nothing makes no row and leaves `open` as it was, so text that follows
      // still joins the movement before it.
      if (!amount_p) return
      open = {
        n,
        date: day ?? open?.date ?? '',
        description: text,
        ref: cell(places.ref),
        amount_p,
        balance_p,
      }
      found.rows.push(open)
      // it closed a page, not the statement
      if (isCarried) found.closing_p = null
      isCarried = false
    } else if (hasFigure && written && /\d|[০-৯]/.test(written) && text)
      found.faults.push({
        row: n,
        text: `Row ${n}: the date “${written}” doesn't read as ${dateFormat === 'excel' ? 'a spreadsheet date' : dateFormat}.`,
        cause: 'another date format, or a row that was typed by hand',
      })
    else if (open && text && !written && !hasFigure) {
      // The length is checked before the text is added, so the last piece may carry the
      // description past the limit.
      if (open.description.length < LONGEST_CELL) open.description = `${open.description} ${text}`.trim()
    } else open = undefined

    // Money in is positive and money out negative. With two columns the printed signs don't
    // matter: 500 and -500 under money out both give -500.
    function moved() {
      if (sign === 'debit_credit') {
        const [paid = 0, received = 0] = [amountIn(places.out, 'amount'), amountIn(places.in, 'amount')]
        return Math.abs(received) - Math.abs(paid)
      }
      const amount = amountIn(places.signed, 'amount') ?? 0
      if (sign === 'signed') return amount
      return /^\s*(d|w|out|খরচ|-)/i.test(cell(places.drcr)) ? -Math.abs(amount) : Math.abs(amount)
    }
  })
  return isNewestFirst(found.rows) ? { ...found, rows: found.rows.reverse() } : found
}

/** Takes up a balance or the totals that are printed between the lines. */
function noteSummary(
  found: ReadStatement,
  summary: string,
  cells: Record<'running' | 'signed' | 'in' | 'out', string>,
) {
  const [paid, received] = [readBankAmount(cells.out), readBankAmount(cells.in)]
  const figure = readBankAmount(cells.running) ?? readBankAmount(cells.signed) ?? received ?? paid
  // The first opening balance stays and the last closing balance wins, so balances repeated
  // between pages leave those of the whole statement. Totals count only with both sides present.
  if (OPENING.test(summary)) found.opening_p ??= figure ?? null
  else if (CLOSING.test(summary)) found.closing_p = figure ?? found.closing_p
  else if (paid !== undefined && received !== undefined)
    found.totals = { out_p: Math.abs(paid), in_p: Math.abs(received) }
}

/** Its balances tell; without them, its dates. */
function isNewestFirst(rows: StatementRow[]) {
  const follows = (before: StatementRow | undefined, row: StatementRow) =>
    before?.balance_p != null && row.balance_p != null && before.balance_p + row.amount_p === row.balance_p
  // Counts how often a balance follows from the neighbour above and from the one below. Balances
  // of 150 and then 100, with 50 moved in the first row, speak for newest first, since 100 + 50 =
  // 150.
  const up = rows.filter((row, at) => follows(rows[at - 1], row)).length
  const down = rows.filter((row, at) => follows(rows[at + 1], row)).length
  if (up !== down) return down > up
  return (rows[0]?.date ?? '') > (rows.at(-1)?.date ?? '')
}
