/*
 * Guesses how a statement's table is laid out: the row of titles, which column holds what, the
 * form of its dates and how money in and out are told apart. Columns are named by title, so
 * titlesOf makes repeated titles distinct before columnsOf picks among them. Row numbers count
 * from 1, and 0 means there is no row of titles.
 */
import { readBankAmount } from '../../../../model/money/bank-amount'
import type { StatementColumns, StatementLayout } from '../../../../model/money/bank-layout'
import { guessDateFormat, isWrittenDay } from './read-day'

/** What banks and wallets call their columns, the usual words first. */
const TITLES: Record<keyof StatementColumns, RegExp[]> = {
  date: [
    /^(txn|trans|transaction|trn|tran)\.? ?date/,
    /^(posting|post|entry|book) ?date/,
    /date|তারিখ|^time$|\bdt\b/,
  ],
  description: [/descri|particular|narrati|বিবরণ/, /details|remark|purpose|type/],
  ref: [/ref|ch(e)?que|chq|instrument|(txn|trx|trans\w*) ?(id|no)/],
  money_out: [/debit|withdraw|money out|paid out|payment|খরচ|উত্তোলন|^dr\.?( |$|\()|^out/],
  money_in: [/credit|deposit|money in|paid in|received|জমা|^cr\.?( |$|\()|^in$/],
  running: [/balance|স্থিতি|ব্যালেন্স|\bbal\b/],
  drcr: [/^(dr|d|debit) ?[/\\|] ?(cr|c|credit)|^(cr|credit) ?[/\\|] ?(dr|debit)|^sign$|^type$/],
  signed: [/amount|পরিমাণ|টাকা|^value$/],
}

const plain = (title: string) => title.normalize('NFC').toLowerCase().replaceAll(/\s+/g, ' ').trim()

/** Titles by which columns are named: a second "Amount" becomes "Amount (2)". */
export function titlesOf(row: string[]) {
  const seen = new Map<string, number>()
  return row.map(cell => {
    const title = cell.replaceAll(/\s+/g, ' ').trim()
    const times = (seen.get(title) ?? 0) + 1
    seen.set(title, times)
    return title && times > 1 ? `${title} (${times})` : title
  })
}

/** Titles stand further up. */
export const LOOKED_AT = 80

/** The row of titles; where nobody knows its words, the one above the first line of a statement. 0 where there is none. */
export const findHeader = (rows: string[][]) =>
  findTitles(rows) || Math.max(0, rows.slice(0, LOOKED_AT).findIndex(isLine))

/**
 * Two different cells must serve as day and amount. The index of the first such row, counted from
 * 0, is also the number of the row above it, counted from 1.
 */
const isLine = (row: string[]) =>
  row.some(isWrittenDay) && row.some(cell => !isWrittenDay(cell) && readBankAmount(cell) !== undefined)

/** A row of titles as banks write them: they put their logo, an address and the account above it. */
export function findTitles(rows: string[][]) {
  const scores = rows.slice(0, LOOKED_AT).map(row => {
    const { date, money_out, money_in, signed, running, description } = columnsOf(titlesOf(row))
    const hasAmount = money_out || money_in || signed
    return date && hasAmount
      ? [date, money_out, money_in, signed, running, description].filter(Boolean).length
      : 0
  })
  const best = Math.max(0, ...scores)
  // Of rows with the same score the uppermost is taken.
  return best ? scores.indexOf(best) + 1 : 0
}

export function columnsOf(titles: string[]): StatementColumns {
  // A title serves one purpose only, so the order of the takes below decides which one gets it.
  const taken = new Set<string>()
  const take = (what: keyof typeof TITLES) => {
    for (const words of TITLES[what]) {
      // A cell of more than 60 characters is passed over, so a sentence that mentions a date
      // doesn't become the date column.
      const title = titles.find(one => one && one.length <= 60 && !taken.has(one) && words.test(plain(one)))
      if (!title) continue
      taken.add(title)
      return title
    }
    return undefined
  }
  // Comes first, because "Debit/Credit" would also fit money_out. The plain amount comes last for
  // the same reason: "Debit amount" has by then gone to money_out.
  const drcr = take('drcr')
  const running = take('running')
  const date = take('date')
  const ref = take('ref')
  const description = take('description')
  return {
    ...{ date, ref, running, drcr },
    ...(description && { description: [description] }),
    ...{ money_out: take('money_out'), money_in: take('money_in'), signed: take('signed') },
  }
}

export function guessLayout(rows: string[][], headerRow = findHeader(rows)): StatementLayout {
  // With headerRow 0 there is no such row, so no column is found and the sign falls to 'signed'.
  const titles = titlesOf(rows[headerRow - 1] ?? [])
  const columns = columnsOf(titles)
  const dates = rows.slice(headerRow).map(row => row[titles.indexOf(columns.date ?? '')] ?? '')
  return {
    ...{ name: '', headerRow, columns },
    dateFormat: guessDateFormat(dates),
    sign: columns.money_out && columns.money_in ? 'debit_credit' : columns.drcr ? 'drcr_column' : 'signed',
  }
}
