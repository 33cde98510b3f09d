/*
 * Shows a statement that was kept aside, and lets somebody correct it until it can be taken in.
 * Each change first makes sure that the upload is still quarantined, then writes to the kept copy,
 * and then has tryImport prove everything again, which either takes the lines in or notes the next
 * problem. Discarding is the exception: it drops the kept copy and tries nothing.
 */
import type { RowFix, StatementImport, StatementRow } from '../../../model/money/bank-statement'
import { FINANCE } from '../../../model/money/rights'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { hasRight } from '../../kernel/rights'
import { everyone } from '../../people'
import { Places } from '../places/place-records'
import { Imports, type KeptStatement, KeptStatements } from './bank-records'
import { tryImport } from './import-statement'
import { prove, type TypedBalances } from './prove'

const AROUND = 4

/** A statement with what keeps it from the books. */
export function statementImport(call: ReadCall, id: string): StatementImport {
  const upload = call.records(Imports).need(id)
  // Missing once the statement was imported, replaced or discarded. The upload can still be shown
  // then, without rows or corrections.
  const kept = call.records(KeptStatements).get(id)
  const { nameOf } = everyone(call)
  const place = call.records(Places).need(upload.place)
  const row = upload.problem?.row
  // Turns a row that counts from 1 into a start that counts from 0. A problem in row 10 starts at
  // 5 and shows rows 6 to 14; one in row 2 is held at 0 and shows rows 1 to 6.
  const from = Math.max(0, (row ?? 0) - 1 - AROUND)
  return {
    ...{
      id,
      status: upload.status,
      place_id: upload.place,
      place_name: place.name,
      currency: place.currency,
    },
    ...{ file_name: upload.name, doc_id: upload.document, problem: upload.problem },
    around: row && kept ? kept.table.slice(from, row + AROUND) : [],
    around_from: from + 1,
    pdf: kept && !kept.layout ? pdfReading(call, kept) : null,
    profile: kept?.layout ?? null,
    finance: hasRight(call, FINANCE),
    excluded: (kept?.excluded ?? []).map(({ row, reason, by }) => ({ row, reason, by_name: nameOf(by) })),
  }
}

/**
 * Proves the rows again to list every problem, as the upload stores only the first. Rows left out
 * don't count in the checks, but are still among the rows returned.
 */
function pdfReading(call: ReadCall, { statement, typed, fixes, excluded }: KeptStatement) {
  const left = excluded.map(({ row }) => row)
  const rows = statement.rows.filter(({ n }) => !left.includes(n))
  const { opening_p, closing_p, totals } = statement
  const { nameOf } = everyone(call)
  return {
    checks: prove({ ...statement, rows }, typed).problems,
    ...{ opening_p, closing_p, totals, rows: statement.rows, fixes: fixes.map(nameOf) },
    by_model: Boolean(statement.byModel),
  }
}

/**
 * The guard for every change below: once a statement was imported, replaced or discarded, its kept
 * copy is gone.
 */
function needKept(call: ChangeCall, id: string) {
  if (call.records(Imports).need(id).status !== 'quarantined')
    refuse('This statement was dealt with already.', 'stale')
  return call.records(KeptStatements).need(id)
}

/** Corrects what was read from a PDF, as the PDF prints it, and tries again. */
export function fixRow(call: ChangeCall, id: string, fix: RowFix) {
  const { statement, layout, fixes } = needKept(call, id)
  // A layout means the rows came from a table, which its owner can correct; only rows read from a
  // PDF are changed here.
  if (layout) refuse('Correct the file itself, and upload it again.')
  const at = statement.rows.findIndex(({ n }) => n === fix.n)
  const row =
    statement.rows[at] ?? refuse('There is no such row any more. Open the statement again.', 'stale')
  // Replacing takes one row out and puts one in, removing puts none in, and inserting takes none
  // out and lands in front of the row named. Inserting at row 2 of three makes the new row 2 and
  // the old one 3, as all are numbered again below.
  const rows = statement.rows.toSpliced(at, 'insert' in fix && fix.insert ? 0 : 1, ...fixed(row, fix))
  call.records(KeptStatements).change(id, {
    statement: { ...statement, rows: rows.map((one, place) => ({ ...one, n: place + 1 })) },
    fixes: [...fixes, call.me.id],
  })
  return tryImport(call, id)
}

function fixed(row: StatementRow, fix: RowFix): StatementRow[] {
  if ('remove' in fix) return []
  const { date, amount_p, balance_p, description } = fix
  // An inserted row starts as a copy of its neighbour but must not keep that one's reference.
  return [{ ...row, ref: fix.insert ? '' : row.ref, date, amount_p, balance_p, description }]
}

export function typeBalances(call: ChangeCall, id: string, typed: TypedBalances) {
  needKept(call, id)
  call.records(KeptStatements).change(id, { typed })
  return tryImport(call, id)
}

export function excludeRow(call: ChangeCall, id: string, { row, reason }: { row: number; reason: string }) {
  const { statement, excluded } = needKept(call, id)
  // A row that couldn't be read exists only as a fault, so both lists are searched.
  const isThere = [...statement.rows.map(({ n }) => n), ...statement.faults.map(fault => fault.row)].includes(
    row,
  )
  if (!isThere) refuse(`Row ${row} holds no line of the statement.`)
  if (excluded.some(one => one.row === row)) refuse(`Row ${row} is left out already.`)
  // The row stays in the statement and is only listed as left out, which keeps who did it and why.
  call.records(KeptStatements).change(id, { excluded: [...excluded, { row, reason, by: call.me.id }] })
  return tryImport(call, id)
}

export function discardStatement(call: ChangeCall, id: string) {
  needKept(call, id)
  call.records(KeptStatements).remove(id)
  // The upload itself stays in the list as discarded; only its kept rows are gone.
  call.records(Imports).change(id, { status: 'discarded' })
}
