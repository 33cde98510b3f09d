import { digitsOnly } from '../../../../model/bangla-digits'
import { groupBy } from '../../../../model/group-by'
import { isSameName, plainName } from '../../../../model/names'
import { isMasked, PAY_HEAD_KEYS, type SalaryLine } from '../../../../model/payroll/salary-line'

/** A person as a row of the eTDS template has them. */
export interface PastedRow {
  name: string
  /** its digits */
  tin: string
  /** without the heads that the copied columns don't reach: those stay as they are */
  amounts: Partial<SalaryLine['amounts']>
  tax?: string
  comment: string
}

export interface PastedRows {
  rows: PastedRow[]
  /** places of the lines without a name, from 1 */
  nameless: number[]
  /** places of lines with more cells than the template has */
  tooLong: number[]
}

const TAX = 2 + PAY_HEAD_KEYS.length + 1
const COLUMNS = TAX + 2
/** stands in the template as a sample */
const SAMPLE_TIN = '123456789101'

/** Reads what was copied from a spreadsheet: name, TIN, the pay heads in their order, total, tax, comment. */
export function parsePastedRows(text: string): PastedRows {
  const read: PastedRows = { rows: [], nameless: [], tooLong: [] }
  for (const [index, cells] of cellsOf(text).entries()) {
    const [name = '', tin = ''] = cells
    const digits = digitsOnly(tin)
    const isHeading = /^name$/i.test(name) || /sample set of data/i.test(cells.join(' '))
    if (!cells.some(Boolean) || isHeading || digits === SAMPLE_TIN) continue
    if (cells.length > COLUMNS) read.tooLong.push(index + 1)
    else if (!name) read.nameless.push(index + 1)
    else
      read.rows.push({
        name,
        tin: digits,
        amounts: Object.fromEntries(
          PAY_HEAD_KEYS.slice(0, Math.max(0, cells.length - 2)).map((head, place) => [
            head,
            amount(cells[place + 2]),
          ]),
        ),
        ...(cells.length > TAX && { tax: amount(cells[TAX]) }),
        comment: cells[TAX + 1] || 'Paid',
      })
  }
  return read
}

const amount = (cell = '') => cell.replaceAll(/[,৳\s]/g, '') || '0'

/** Cells lie between tabs, or between commas where there is no tab; quotes hold a cell with such a sign together. */
function cellsOf(text: string) {
  const sign = text.includes('\t') ? '\t' : ','
  const rows: string[][] = [[]]
  let cell = ''
  let isQuoted = false
  const endCell = () => {
    rows.at(-1)?.push(cell.trim())
    cell = ''
  }
  for (const letter of text.replaceAll('\r\n', '\n')) {
    if (letter === '"' && (isQuoted || !cell.trim())) isQuoted = !isQuoted
    else if (isQuoted) cell += letter
    else if (letter === sign) endCell()
    else if (letter === '\n') {
      endCell()
      rows.push([])
    } else cell += letter
  }
  endCell()
  return rows
}

interface Pasted<Row> {
  list: Row[]
  added: number
  updated: number
  /** names that several people bear, so that nobody can tell whose row it is */
  unclear: string[]
}

/** Puts pasted rows into a list: one that is there already is replaced, and keeps what the columns don't carry. */
export function withPasted<Row extends Named>(
  list: Row[],
  rows: PastedRow[],
  { renew, add }: { renew(row: Row, pasted: PastedRow): Row; add(pasted: PastedRow): Row },
): Pasted<Row> {
  const next = [...list]
  const byName = placesByName(list, rows)
  const unclear = new Set<string>()
  let updated = 0
  for (const pasted of rows) {
    const byTin = placeByTin(next, pasted)
    const place = byTin < 0 ? byName(pasted) : byTin
    if (place === undefined) unclear.add(pasted.name)
    else if (place < 0) next.push(add(pasted))
    else {
      next[place] = renew(next[place] as Row, pasted)
      updated++
    }
  }
  return { list: next, added: next.length - list.length, updated, unclear: [...unclear] }
}

/** Finds the one of a list whom a row is of, unless several may be meant. */
export function whoIsIn<Row extends Named>(list: Row[], rows: PastedRow[]) {
  const byName = placesByName(list, rows)
  return (pasted: PastedRow): Row | undefined => {
    const byTin = placeByTin(list, pasted)
    return list[byTin < 0 ? (byName(pasted) ?? -1) : byTin]
  }
}

type Named = { name: string; tin: string; status?: string }

/** A hidden TIN shows four digits only: the name has to be the same as well. */
function placeByTin(list: Named[], { name, tin }: PastedRow) {
  if (!tin) return -1
  const whole = list.findIndex(row => !isMasked(row.tin) && digitsOnly(row.tin) === tin)
  if (whole >= 0) return whole
  const isSame = (row: Named) =>
    isMasked(row.tin) && row.tin.trim().endsWith(tin.slice(-4)) && isSameName(row.name, name)
  return list.filter(isSame).length === 1 ? list.findIndex(isSame) : -1
}

/**
 * Most operators have no TIN: their row is that of whoever bears the name, or they would be paid twice. Namesakes are
 * told apart by nobody, unless all of them are there and get the same.
 */
function placesByName(list: Named[], rows: PastedRow[]) {
  const working = [...list.keys()].filter(place => list[place]?.status !== 'Left')
  const places = groupBy(working, place => plainName(list[place]?.name ?? ''))
  const pastedAs = groupBy(rows, ({ name }) => plainName(name))
  return (pasted: PastedRow) => {
    const name = plainName(pasted.name)
    const theirs = (places.get(name) ?? []).filter(place => !(pasted.tin && list[place]?.tin))
    if (!theirs.length) return -1
    const namesakes = pastedAs.get(name) ?? []
    const isClear = namesakes.length === theirs.length && namesakes.every(row => isSamePay(row, pasted))
    return isClear ? theirs[namesakes.indexOf(pasted)] : undefined
  }
}

const isSamePay = (one: PastedRow, other: PastedRow) =>
  one.tin === other.tin &&
  one.tax === other.tax &&
  PAY_HEAD_KEYS.every(head => one.amounts[head] === other.amounts[head])

/** What a paste did, such as "Added 2, updated 1". */
export const pastedText = ({ added, updated, unclear }: Omit<Pasted<unknown>, 'list'>) =>
  `Added ${added}, updated ${updated}${unclear.length ? `. Left out ${unclear.join(', ')} (several people have this name)` : ''}`
