import { monthEnd, monthStart } from '../../../../model/dates'
import { safeFileName } from '../../../../model/file-names'
import type { FileData } from '../../../../model/kernel/files'
import { yearBegin } from '../../../../model/money/reports'
import type { Poisha } from '../../../../model/poisha'
import { Documents } from '../../../documents'
import type { ReadCall } from '../../../kernel/call'
import { contentOf, MB } from '../../../kernel/files/receive-file'
import { Files } from '../../../kernel/files/stored-file'
import { needBooks, RECEIPT_OVER } from '../../books'
import { Proofs } from '../../entries/proofs'
import { Journals } from '../../ledger/ledger-records'
import { printedTax } from '../../tax/tax-files'
import { printedWorkbook } from '../printed-files'
import { reportPdf, reportWorkbook } from '../report-files'

interface Content {
  /** by their path in the archive */
  files: Map<string, Uint8Array>
  /** entries that should have evidence, and have none */
  missing: number
}

/** The financial year up to a day, filed as auditors keep it: statements, ledger, debts, tax, and each entry's papers. */
export async function folderContent(call: ReadCall, to: string): Promise<Content> {
  const { books_from } = needBooks(call)
  const from = books_from > yearBegin(to) ? books_from : yearBegin(to)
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
  return { files, missing }
}

/** Papers beyond this stay in Documents; the index says where each of them is. */
const MOST_EVIDENCE = 100 * MB

async function addEvidence(call: ReadCall, files: Content['files'], date: { from: string; to: string }) {
  const entries = call
    .records(Journals)
    .find({ date }, { by: 'date' })
    .filter(({ reversedBy, reverses }) => !reversedBy && !reverses)
  let [room, missing] = [MOST_EVIDENCE, 0]
  const rows: { cells: (string | Poisha)[]; strong: boolean; level: number }[] = []
  for (const { id, no, date, what, amount, dir, shape } of entries) {
    const papers: string[] = []
    for (const { document } of call.records(Proofs).find({ journal: id, removed: '' })) {
      const paper = call.records(Documents).get(document)
      const stored = paper?.file ? call.records(Files).get(paper.file) : undefined
      if (!stored) continue
      // an entry can have two scans of the same name
      const place = papers.length ? ` (${papers.length + 1})` : ''
      const path = `5 Evidence/${safeFileName(`${no.replaceAll('/', '-')}${place} ${stored.name}`)}`
      if (stored.size > room) papers.push(`${stored.name} (in Documents)`)
      else {
        room -= stored.size
        files.set(path, await contentOf(call.company, stored))
        papers.push(path)
      }
    }
    const needsProof = dir !== 'move' && shape !== 'salary' && shape !== 'opening' && amount >= RECEIPT_OVER
    if (needsProof && !papers.length) missing++
    const evidence = papers.join(', ') || (needsProof ? 'Missing' : '')
    rows.push({ cells: [no, date, what, evidence, amount], strong: false, level: 0 })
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
