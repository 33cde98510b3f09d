/*
 * Reads bank statements from tables and PDFs, and takes their lines in once the figures add up. A
 * preview keeps nothing; for an import, readStatement first turns the file into rows, and
 * importStatement stores them as a quarantined upload and tries it at once. tryImport proves the
 * stored rows: with a problem the upload stays aside, without one takeIn compares the rows with
 * the lines already there and adds the fresh ones. Reading is asynchronous and only needs a
 * ReadCall, while all writing happens synchronously in a ChangeCall, so a file has to be read in
 * full before its import begins.
 */
import { laterOf, monthStart, shortDate, todayBd } from '../../../model/dates'
import { hasLostLetters } from '../../../model/decode-text'
import { layoutObstacle, type StatementLayout } from '../../../model/money/bank-layout'
import { OWN_STATEMENT } from '../../../model/money/bank-reading'
import type {
  ImportOutcome,
  ImportPreview,
  StatementRow,
  StatementUpload,
} from '../../../model/money/bank-statement'
import { isCashBox } from '../../../model/money/place'
import { formatMoney } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { poisha } from '../../../model/poisha'
import { plural } from '../../../model/words'
import { Documents, linkDocument } from '../../documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { ReceivedFile } from '../../kernel/files/receive-file'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { needBooks } from '../books'
import { coverMonths } from '../close/evidence'
import { filePaper } from '../entries/proofs'
import { noteBalance } from '../places/change-places'
import { checkStatements } from '../places/own-account'
import { Places } from '../places/place-records'
import { BankLines, Imports, KeptStatements, Layouts, SharedLines, type StatementFile } from './bank-records'
import { compareLines, type Span } from './compare-lines'
import { readingObstacle } from './model-reading'
import { type Proof, prove, type TypedBalances } from './prove'
import { guessLayout, titlesOf } from './reading/find-columns'
import { isWrittenDay, readDay } from './reading/read-day'
import { readPdf, type Unread } from './reading/read-pdf'
import { type ReadStatement, readRows } from './reading/read-rows'
import { readTable } from './reading/read-table'
import { readWithModel } from './reading/read-with-model'
import { checkNoneComing, lacksLines, linesThere, statementProgress, takeInLines } from './take-in-lines'

const SHOWN_ROWS = 60
const SAMPLE = 8
/**
 * Null stands for a balance nobody typed, which differs from a typed zero.
 */
const UNTYPED: TypedBalances = { opening_p: null, closing_p: null }

/**
 * Goes by the content and not by the file name. The mark is looked for in the first 1024 bytes
 * because some PDFs have other bytes in front of it.
 */
const isPdf = (content: Buffer) => content.subarray(0, 1024).includes('%PDF-')

/** What a file looks like to us, before anything is kept of it. */
export async function previewStatement(
  call: ReadCall,
  content: Buffer,
  name: string,
): Promise<ImportPreview> {
  if (isPdf(content)) {
    const table = await readPdf(content)
    if ('why' in table) {
      // `pages` may be an empty list, which is still truthy: that file goes on to
      // whetherModelReads as a scan. Only a missing list leaves the model out of the answer.
      const { why, pages } = table
      return {
        kind: 'pdf',
        pdf: { read: false, why, ...(pages && { model: whetherModelReads(call, pages) }) },
      }
    }
    // Read and numbered in the same way as readStatement does it, so the preview shows the rows
    // that an import would prove.
    const { rows, opening_p, ...rest } = numbered(readRows(table, guessLayout(table, 1)))
    const { problems } = prove({ rows, opening_p, ...rest })
    return {
      kind: 'pdf',
      pdf: {
        ...{ read: true, proved: !problems.length, rows: rows.length, period: periodOf(rows) },
        ...{ first_problem: problems[0]?.text ?? '', opening_p, sample: rows.slice(0, SAMPLE) },
      },
    }
  }
  const table = await readTable(content, name)
  // `headerRow` counts from 1, and 0 means that no titles were found; the lookup then misses and
  // the header is empty. The rows sent reach past the titles: with titles in row 57, 65 rows go
  // out instead of 60, so that eight lines below them can be seen.
  const guess = guessLayout(table)
  const saved = savedLayout(call, table, guess.headerRow)
  return {
    kind: 'table',
    header: titlesOf(table[guess.headerRow - 1] ?? []),
    rows: table.slice(0, Math.max(SHOWN_ROWS, guess.headerRow + SAMPLE)),
    guess,
    ...(saved && { saved: { id: saved.id, name: saved.name } }),
  }
}

/**
 * Without any page text the file is a scan, and the model would need the pages themselves instead
 * of descriptions. Each has its own obstacles, and no obstacle means it may read.
 */
function whetherModelReads(call: ReadCall, pages: string[]) {
  const scan = !pages.length
  const why = readingObstacle(call, scan ? 'pages' : 'descriptions')
  return { scan, ok: !why, why }
}

/**
 * Saving and finding a layout must both use this key, otherwise a known bank wouldn't be
 * recognised. Capitals make no difference.
 */
const titleKey = (titles: string[]) => titles.join('|').toLowerCase()

/** Banks change how they write days, and keep their titles. */
function savedLayout(call: ReadCall, table: string[][], headerRow: number) {
  const titles = titlesOf(table[headerRow - 1] ?? [])
  const saved = headerRow ? call.records(Layouts).first({ titles: titleKey(titles) }) : undefined
  if (!saved) return undefined
  const at = titles.indexOf(saved.columns.date ?? '')
  // Takes only cells that look like a day, so that totals and blank rows don't count against the
  // layout. One day that the saved format can't read is enough to drop it; with no written days at
  // all it is kept.
  const days = table.slice(headerRow).flatMap(row => (isWrittenDay(row[at] ?? '') ? (row[at] ?? '') : []))
  return days.every(day => readDay(day, saved.dateFormat)) ? saved : undefined
}

/**
 * A null layout marks a PDF, also later in what is kept aside. The table stays with the rows so
 * that the lines around a problem can be shown.
 */
interface StatementRead {
  statement: ReadStatement
  layout: StatementLayout | null
  table: string[][]
}

/** Reads a statement to import it; refuses what can't be read at all. */
export async function readStatement(
  call: ReadCall,
  content: Buffer,
  name: string,
  { place_id, profile: { id, spec }, replaces, ai }: StatementUpload,
): Promise<StatementRead> {
  if (isPdf(content)) {
    const found = await readPdf(content)
    // The model copies only what readPdf gave up on. Its table then goes through the same reading
    // of rows as any other, and `byModel` records where it came from.
    const table = 'why' in found ? await copiedByModel(call, content, found, { place_id, ai }) : found
    const statement = numbered(readRows(table, guessLayout(table, 1)))
    return { statement: { ...statement, byModel: 'why' in found }, layout: null, table: [] }
  }
  const table = await readTable(content, name)
  // A saved layout goes first, then a fresh attempt for a file that replaces another, then the
  // columns as they were given. An id that is no longer there falls through to the other two.
  const kept = id ? call.records(Layouts).get(id) : undefined
  // the same bank writes more or fewer lines above the titles from one file to the next
  const layout = kept
    ? { ...kept, headerRow: guessLayout(table).headerRow || kept.headerRow }
    : replaces
      ? layoutAnew(table, spec)
      : spec
  if (!layout) return refuse('Say which column holds what.')
  const obstacle = layoutObstacle(layout)
  if (obstacle) refuse(obstacle)
  return { statement: readRows(table, layout), layout, table }
}

function copiedByModel(
  call: ReadCall,
  content: Buffer,
  { why, pages }: Unread,
  { place_id, ai }: Pick<StatementUpload, 'place_id' | 'ai'>,
) {
  // Without pages, or without the person's consent in `ai`, the reader's own reason is the
  // refusal. The statement of a personal account is refused before the model's other obstacles are
  // even asked about, so it never gets to the model.
  if (!pages || !ai) return refuse(why)
  const obstacle =
    call.records(Places).need(place_id).kind === 'personal'
      ? OWN_STATEMENT
      : readingObstacle(call, pages.length ? 'descriptions' : 'pages')
  return obstacle ? refuse(obstacle, 'forbidden') : readWithModel(call, content, pages)
}

/** What was kept aside may have been read wrongly: its corrected file counts by itself, where it adds up so. */
function layoutAnew(table: string[][], before: StatementLayout | undefined) {
  // The guess comes first and takes over the earlier layout's name. The first usable way whose
  // rows prove without a problem wins. If none does, the first usable one is returned and proving
  // reports what is wrong; if none is usable, the earlier layout goes back and readStatement
  // refuses it with its obstacle.
  const guess = { ...guessLayout(table), name: before?.name ?? '' }
  const ways = [guess, before].flatMap(way => (way && !layoutObstacle(way) ? way : []))
  return ways.find(way => !prove(readRows(table, way)).problems.length) ?? ways[0] ?? before
}

/** Rows of a PDF count from its first line. What can't be read there shows where the balances break, and is typed. */
const numbered = (statement: ReadStatement): ReadStatement => ({
  ...statement,
  faults: [],
  rows: statement.rows.map((row, at) => ({ ...row, n: at + 1 })),
})

const periodOf = (rows: StatementRow[]) => {
  // Sorts the days as text, which is their order in time only because they are written year first.
  // No rows give two empty strings, which callers test for.
  const days = rows.map(({ date }) => date).sort()
  return { from: days[0] ?? '', to: days.at(-1) ?? '' }
}

/** Takes a statement in: to the lines that wait to be sorted when it adds up, else it is kept aside. */
export function importStatement(
  call: ChangeCall,
  { place_id, replaces, catch_up }: StatementUpload,
  file: ReceivedFile,
  read: StatementRead,
): ImportOutcome {
  needBooks(call)
  checkPlace(call, place_id)
  const { sha256, name } = file
  const imports = call.records(Imports)
  // The same content for the same account. The same file uploaded for another account is a
  // different statement.
  const same = imports.find({ place: place_id, sha256 })
  const known = same.find(({ status }) => status === 'imported')
  // An imported file may come again when some of its lines are gone. The old upload is then cut
  // down to the lines it still has, and the new one brings the rest: if 6 of 10 are left, the old
  // one counts 6 and the other 4 can come in. When nothing is missing and nothing is being
  // replaced, the known upload is answered with no fresh lines.
  if (known && (lacksLines(call, known) || lostLines(call, known, read.statement.rows)))
    imports.change(known.id, { lines: linesThere(call, known.id) }, 'The file brings the others')
  else if (known && !replaces) {
    const { coming } = statementProgress(call, known.id)
    return { ...outcomeOf(known, { fresh: 0, there: known.lines, notes: [] }), coming }
  }
  // Kept before the figures are proved, so a statement that ends up aside still teaches its
  // columns.
  if (read.layout) keepLayout(call, read.layout, read.table)

  // Without a named upload to replace, the same file still lying aside is the one replaced. Only a
  // quarantined upload is superseded and loses its kept rows; an imported one stays as it is.
  const replaced = replaces ? imports.need(replaces) : same.find(({ status }) => status === 'quarantined')
  if (replaced?.status === 'quarantined') {
    imports.change(replaced.id, { status: 'superseded' }, 'A corrected file was uploaded')
    call.records(KeptStatements).remove(replaced.id)
  }
  const { name: placeName } = call.records(Places).need(place_id)
  // Empty when the statement has no rows, and the title then leaves out the day.
  const { to } = spanOf(read.statement.rows)
  const title = `Statement${to && ` up to ${shortDate(to)}`} · ${placeName}`
  const document = filePaper(call, file, { kind: 'statement', title })
  // it may have come in for another account before
  call.records(Documents).change(document, { title })
  // Starts quarantined with zero lines, and only takeIn turns it into an imported one. It inherits
  // `catchUp` from the upload it replaces unless the new one says otherwise.
  const upload = imports.add({
    ...{ place: place_id, name, sha256, document, status: 'quarantined', lines: 0 },
    ...{ ...spanOf(read.statement.rows), source: 'file', problem: null },
    ...{ opening: null, closing: null, balance: null },
    ...{ by: call.me.id, at: call.now.toISOString(), catchUp: catch_up ?? replaced?.catchUp ?? false },
  })
  linkDocument(call, document, { kind: 'acc_import', ref: upload.id, label: `Statement of ${placeName}` })
  // Stored under the upload's own id, which is how tryImport finds both. It has to be there before
  // the attempt, as that reads the rows from here and not from its arguments.
  call.records(KeptStatements).add({ id: upload.id, ...read, typed: UNTYPED, excluded: [], fixes: [] })
  return tryImport(call, upload.id)
}

/** They left with another statement that had them as well. */
const lostLines = (call: ReadCall, file: StatementFile, rows: StatementRow[]) =>
  compareLines(call, file, rows).fresh.length >
  compareLines(call, file, rows, { withdrawn: true }).fresh.length

const spanOf = (rows: StatementRow[]) => periodOf(rows) as Pick<StatementFile, 'from' | 'to'>

/**
 * Tells whether a statement can be imported for this place at all, so it runs before anything is
 * written.
 */
export function checkPlace(call: ReadCall, id: string) {
  const place = call.records(Places).need(id)
  const { kind, closedOn, name } = place
  if (isCashBox(kind)) refuse('A cash box has no statement. Pick a bank or wallet account.')
  if (closedOn) refuse(`${name} is closed. Pick another account.`)
  checkStatements(call, place)
}

/**
 * One layout for each set of titles: a later import with the same titles overwrites the earlier
 * one, its name included.
 */
function keepLayout(call: ChangeCall, layout: StatementLayout, table: string[][]) {
  const titles = titleKey(titlesOf(table[layout.headerRow - 1] ?? []))
  const known = call.records(Layouts).first({ titles })
  const { name, headerRow, columns, dateFormat, sign } = layout
  const kept = { ...{ headerRow, columns, dateFormat, sign, titles }, name: name.trim() || 'Bank export' }
  if (known) call.records(Layouts).change(known.id, kept)
  else call.records(Layouts).add(kept)
}

/** Proves what is kept aside once more, and takes it in when it adds up. */
export function tryImport(call: ChangeCall, id: string): ImportOutcome {
  const upload = call.records(Imports).need(id)
  const { statement, typed, excluded } = call.records(KeptStatements).need(id)
  // Rows left out by hand vanish from both the rows and the faults, so an unreadable row can be
  // left out too. A fault that belongs to no row can't be removed this way and goes on blocking.
  const left = new Set(excluded.map(({ row }) => row))
  const rows = statement.rows.filter(({ n }) => !left.has(n))
  const faults = statement.faults.filter(({ row }) => !row || !left.has(row))
  const proof = prove({ ...statement, rows, faults }, typed)
  const [problem] = proof.problems
  // Only the first problem is stored, and the status stays quarantined. Once it is solved, the
  // next attempt brings up the following one.
  if (problem) {
    const kept = call.records(Imports).change(id, { problem, source: proof.source, ...spanOf(rows) })
    return outcomeOf(kept, { fresh: 0, there: 0, notes: [] })
  }
  call.records(KeptStatements).remove(id)
  return takeIn(call, upload, rows, proof)
}

function takeIn(
  call: ChangeCall,
  upload: Rec<StatementFile>,
  rows: StatementRow[],
  { closing_p, source }: Proof,
) {
  const { place } = upload
  // Comes before the writes below, so a refusal here leaves nothing half taken in.
  checkNoneComing(call, place)
  const { books_from } = needBooks(call)
  const today = todayBd(call.now)
  // Only days from the start of the books up to today count. Of 100 rows with 5 too early and 93
  // dated well, 100 - 93 - 5 = 2 are later than today.
  const dated = rows.filter(({ date }) => date >= books_from && date <= today)
  const earlier = rows.filter(({ date }) => date < books_from).length
  const later = rows.length - dated.length - earlier
  const { from, to } = spanOf(rows)
  // Worked back from the closing balance over all rows, also those outside the dates that count:
  // closing 5000 with rows adding up to 1200 opened at 3800. Without a closing balance it is
  // unknown, not zero.
  const opening = closing_p === null ? null : closing_p - sumOf(rows, ({ amount_p }) => amount_p)
  const file = { place, from, to, opening, closing: closing_p }
  const { fresh, shared, unsure } = compareLines(call, file, dated)
  if (shared.length) call.records(SharedLines).add({ id: upload.id, lines: shared })
  // Looked up before the new lines go in; afterwards the statement's own lines of its first day
  // would be among those searched.
  const before = lineBefore(call, file)
  // where it leads on, nothing moved since: those days of its first month are covered as well
  const since = before?.leadsOn ? laterOf(before.date, monthStart(from)) : from
  if (to) coverMonths(call, place, { from: since, to }, upload.document)
  const isOwn = call.records(Places).need(place).kind === 'personal'
  // The closing balance is noted for the account only if it is known, the account isn't a personal
  // one and its last day lies between the start of the books and today. An empty `to` fails that
  // comparison.
  const balance =
    closing_p !== null && !isOwn && to >= books_from && to <= today ? { day: to, amount: closing_p } : null
  if (balance) noteBalance(call, { place_id: place, as_of: balance.day, balance_p: balance.amount })
  // Done before the lines are taken in, as they need the finished upload. `lines` counts the fresh
  // ones only, which is what a later upload of the same file is measured against.
  const done = call.records(Imports).change(upload.id, {
    ...{ status: 'imported', problem: null, lines: fresh.length, source, balance, ...file },
  })
  takeInLines(call, done, fresh)
  const { coming, notes: lineNotes } = statementProgress(call, upload.id)
  // Conditions that don't hold leave false, undefined, zero or an empty string in the list, and
  // the filter drops them. A catch-up upload gets no note about a gap.
  const notes = [
    ...lineNotes,
    !upload.catchUp && before?.gap,
    unsure[0] &&
      `Another statement that meets this one on ${shortDate(unsure[0].date)} has ${plural(unsure.length, 'equal line')}, which counted once. If the money moved twice, import a statement of that whole day.`,
    earlier && `${plural(earlier, 'line')} from before the books start (${shortDate(books_from)}) left out.`,
    later && `${plural(later, 'line')} dated after today left out.`,
    fresh.some(({ description }) => hasLostLetters(description)) &&
      'Some descriptions read “????”: the file has lost their letters. Saved as “CSV UTF-8”, the next one keeps them.',
  ].filter(note => note) as string[]
  // `there` counts the dated rows that weren't fresh: 93 dated with 80 fresh gives 13. Rows left
  // out for their date are told in the notes and not counted here.
  return { ...outcomeOf(done, { fresh: fresh.length, there: dated.length - fresh.length, notes }), coming }
}

/** More than an account moves in a day. */
const LOOKED_BACK = 500

/** A statement that doesn't go on where the last one ended leaves some days out, or is another account's. */
function lineBefore(call: ReadCall, { place, from, opening }: Span) {
  // Without an opening balance there is nothing to compare, so the caller gets neither a link to
  // earlier lines nor a note about a gap.
  if (opening === null) return undefined
  const before = call
    .records(BankLines)
    .find({ place, date: { to: from } }, { by: 'date', down: true, limit: LOOKED_BACK })
    .filter(({ withdrawn, balance }) => !withdrawn && balance !== null)
  // The lines come newest first, so this is one from the last day held before the statement. Lines
  // of the first day itself stay in `before`, because an earlier statement may have stopped in the
  // middle of it.
  const last = before.find(line => line.date < from)
  if (!last) return undefined
  const { date } = last
  // a later statement can have ended elsewhere than its lines did when they came: the bank dated others back
  const leadsOn =
    before.some(line => line.date >= date && line.balance === opening) ||
    call
      .records(Imports)
      .find({ place, status: 'imported', to: { from: date, to: from } })
      .some(({ closing }) => closing === opening)
  if (leadsOn) return { date, leadsOn, gap: '' }
  const gap = `It starts at ${formatMoney(poisha(opening))}, which is not where the lines up to ${shortDate(date)} ended: lines are missing in between, or it is another account’s statement. You can take it back in the list of uploads.`
  return { date, leadsOn, gap }
}

/**
 * What an attempt brought: `fresh` lines are new, `there` are those the books had already. Both
 * are zero for a statement kept aside.
 */
interface Came {
  fresh: number
  there: number
  notes: string[]
}

const outcomeOf = (
  { id, status, from, to, source, problem }: Rec<StatementFile>,
  { fresh, there, notes }: Came,
): ImportOutcome => ({
  ...{ status, import_id: id, new_lines: fresh, dup_lines: there, period: { from, to } },
  ...{ balance_source: source, notes, problem: problem ?? undefined },
})
