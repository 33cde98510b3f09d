import { daysOf, monthEnd, monthStart } from '../../../../model/dates'
import { safeFileName } from '../../../../model/file-names'
import type { FileData } from '../../../../model/kernel/files'
import type { LineEvidence } from '../../../../model/money/evidence'
import { Documents } from '../../../documents'
import type { ReadCall } from '../../../kernel/call'
import { contentOf, MB } from '../../../kernel/files/receive-file'
import { Files } from '../../../kernel/files/stored-file'
import { financialYear, needBooks } from '../../books'
import { monthOf } from '../../close/month-records'
import { lineEvidence, PlaceMonths } from '../../close/place-months'
import { Proofs } from '../../entries/proofs'
import { Journals } from '../../ledger/ledger-records'
import { Places } from '../../places/place-records'
import { printedTax } from '../../tax/tax-files'
import { type PrintedTable, printedWorkbook } from '../printed-files'
import { reportPdf, reportWorkbook } from '../report-files'
import { closeReport } from './close-report'

interface Content {
  /** by their path in the archive */
  files: Map<string, Uint8Array>
  /** entries that should have evidence, and have none */
  missing: number
}

/** The financial year up to a day, as auditors keep it: statements, ledger, debts, tax, each entry's papers and the closes. */
export async function folderContent(call: ReadCall, to: string): Promise<Content> {
  const { books_from } = needBooks(call)
  const year = financialYear(call, to)
  const from = books_from > year.from ? books_from : year.from
  const files = new Map<string, Uint8Array>()
  const add = (folder: string, { name, b64 }: FileData) =>
    files.set(`${folder}/${name}`, Buffer.from(b64, 'base64'))

  add('1 Statements', await reportPdf(call, 'fs', { to }, null))
  add('1 Statements', reportWorkbook(call, 'fs', { to }, null))
  add('1 Statements', reportWorkbook(call, 'pl', { from, to, by: 'month' }, null))
  add('1 Statements', reportWorkbook(call, 'bs', { to }, null))
  add('2 Ledger', reportWorkbook(call, 'tb', { to }, null))
  for (let first = from; first <= to; first = monthStart(first, 1)) {
    const last = monthEnd(first) < to ? monthEnd(first) : to
    add('2 Ledger', reportWorkbook(call, 'gl', { from: first, to: last }, null))
  }
  for (const kind of ['owed_us', 'owed_we', 'directors'] as const)
    add('3 Owed', reportWorkbook(call, kind, { to }, null))
  add('4 VAT and tax', printedWorkbook(printedTax(call, from, to)))
  const missing = await addEvidence(call, files, { from, to })
  const months = [...new Set(daysOf(from, to).map(monthOf))]
  add('7 Close', printedWorkbook(closeReport(call, months)))
  return { files, missing }
}

/** Papers beyond this stay in Documents; the index says where each of them is. */
const MOST_PAPERS = 100 * MB

/** Puts papers from Documents into the archive, as long as there is room; answers where each is found. */
function paperShelf(call: ReadCall, files: Content['files']) {
  let room = MOST_PAPERS
  return async (document: string, folder: string, prefix: string) => {
    const paper = call.records(Documents).get(document)
    const stored = paper?.file ? call.records(Files).get(paper.file) : undefined
    if (!stored) return []
    if (stored.size > room) return [`${stored.name} (in Documents)`]
    room -= stored.size
    // an entry can have two scans of the same name, and two accounts of a bank statements that are called alike
    const pathOf = (copy: number) =>
      `${folder}/${safeFileName(`${prefix}${copy > 1 ? ` (${copy})` : ''} ${stored.name}`)}`
    let copy = 1
    while (files.has(pathOf(copy))) copy++
    const path = pathOf(copy)
    files.set(path, await contentOf(call.company, stored))
    return [path]
  }
}

async function addEvidence(call: ReadCall, files: Content['files'], date: { from: string; to: string }) {
  const shelve = paperShelf(call, files)
  const places = call.records(Places)
  const months = { from: monthOf(date.from), to: monthOf(date.to) }
  for (const { place: id, month, covered } of call.records(PlaceMonths).find({ month: months })) {
    const place = places.get(id)
    // what else lies in somebody's own account is shown to others once they agreed to it
    const isPrivate = Boolean(place?.holder) && !place?.consent
    if (isPrivate) continue
    const { name = '', last4 = '' } = place ?? {}
    const account = last4 && !name.includes(last4) ? `${name} ${last4}` : name
    for (const { statement } of covered) await shelve(statement, '5 Bank statements', `${month} ${account}`)
  }

  const entries = call
    .records(Journals)
    .find({ date, posted: { from: 1 } }, { by: 'date' })
    .filter(({ reversedBy, reverses }) => !reversedBy && !reverses)
  const evidenceOf = lineEvidence(
    call,
    entries.map(({ id }) => id),
  )
  let missing = 0
  const rows: PrintedTable['rows'] = []
  for (const { id, no, date, what, amount, place } of entries) {
    const papers: string[] = []
    for (const { document } of call.records(Proofs).find({ journal: id, removed: '' })) {
      papers.push(...(await shelve(document, '6 Evidence', no.replaceAll('/', '-'))))
    }
    const evidence = evidenceOf(id, place)
    // an explanation proves nothing
    if (evidence === 'missing' || (evidence === 'acknowledged' && !papers.length)) missing++
    const shown = papers.join(', ') || WITHOUT_PAPERS[evidence] || ''
    rows.push({ cells: [no, date, what, shown, amount], strong: false, level: 0 })
  }
  const index = printedWorkbook({
    title: 'Index of evidence',
    about: [`${missing} without evidence`],
    name: 'Index of evidence',
    tables: [{ title: 'Index', columns: ['Entry', 'Date', 'What', 'Evidence', 'Amount'], rows }],
  })
  files.set(index.name, Buffer.from(index.b64, 'base64'))
  return missing
}

const WITHOUT_PAPERS: Partial<Record<LineEvidence | '', string>> = {
  statement: 'On the bank statement',
  acknowledged: 'Explained at the close',
  missing: 'Missing',
}
