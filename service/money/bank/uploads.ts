/*
 * Lists the statement files that were imported and takes one of them back. The list joins a page
 * of import records with counts of their bank lines, so progress is worked out on each read.
 * Taking back goes from checks that can refuse, through the lines and the file's status, to the
 * months and the balance it was evidence for. What an overlapping statement also vouches for
 * passes to that one.
 */
import type { UploadedStatement } from '../../../model/money/bank-statement'
import { sumOf } from '../../../model/numbers'
import type { Page, PageAsked } from '../../../model/page'
import { plural } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { everyone } from '../../people'
import { coverMonths, uncoverMonths } from '../close/evidence'
import { BalanceChecks, Places } from '../places/place-records'
import { BankLines, Imports } from './bank-records'
import { sharedWith, takeBackLines } from './take-back-lines'
import { checkNoneComing, isComing } from './take-in-lines'

/** Newest first. */
export function uploadedStatements(call: ReadCall, asked: PageAsked): Page<UploadedStatement> {
  const { items, next } = call.records(Imports).page({ ...asked, by: 'at', down: true })
  const { nameOf } = everyone(call)
  // Counted once for the whole page, by file and state. A file of 120 lines with 70 waiting and 30
  // sorted has 20 missing.
  const groups = call
    .records(BankLines)
    .totals(['import', 'state'], { where: { import: { in: items.map(({ id }) => id) } } })
  const linesOf = (id: string) => groups.filter(group => group.import === id)
  return {
    items: items.map(({ id, status, place, name, from, to, lines, by, document }) => ({
      ...{
        id,
        status,
        file_name: name,
        period_from: from,
        period_to: to,
        new_lines: lines,
        doc_id: document,
      },
      place_name: call.records(Places).get(place)?.name ?? '',
      by_name: nameOf(by),
      sorted: linesOf(id).find(({ state }) => state === 'sorted')?.count ?? 0,
      missing: lines - sumOf(linesOf(id), ({ count }) => count),
      coming: isComing(call, place),
    })),
    next,
  }
}

/**
 * Its lines leave To review, but for those that another statement has as well, and so does the balance that it gave its
 * account; the file is kept.
 */
export function withdrawStatement(call: ChangeCall, id: string, reason: string) {
  const { status, place, balance, document, ...span } = call.records(Imports).need(id)
  // While lines still come in or leave, the count of sorted ones below could be too low.
  checkNoneComing(call, place)
  if (status !== 'imported') refuse('This file isn’t in the books.', 'stale')
  // Shared lines move to the other statement and stay sorted, so they don't block: of 10 sorted
  // lines with 4 shared, 6 are refused.
  const shared = sharedWith(call, id)
  const sorted = call
    .records(BankLines)
    .findMany({ import: id, state: 'sorted' })
    .filter(line => !shared.has(line.id)).length
  if (sorted)
    refuse(`${plural(sorted, 'line')} from it ${sorted === 1 ? 'is' : 'are'} sorted. Undo that first.`)
  takeBackLines(call, id, reason)
  call.records(Imports).change(id, { status: 'superseded' }, reason)
  uncoverMonths(call, place, span, document)
  // The status has changed by now, so this file isn't among them. Both ends count: a statement
  // that starts on this one's last day overlaps.
  const others = call
    .records(Imports)
    .find({ place, status: 'imported' })
    .filter(({ from, to }) => from <= span.to && to >= span.from)
  for (const { from, to, document } of others) coverMonths(call, place, { from, to }, document)

  const check = balance && call.records(BalanceChecks).get(`${place}:${balance.day}`)
  // A different amount didn't come from this file, so it stays.
  if (!check || check.balance !== balance.amount) return
  const [last] = others
    .filter(other => other.balance?.day === balance.day)
    .sort((one, other) => other.at.localeCompare(one.at))
  if (last?.balance) call.records(BalanceChecks).change(check.id, { balance: last.balance.amount }, reason)
  else call.records(BalanceChecks).remove(check.id, reason)
}
