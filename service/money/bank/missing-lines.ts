import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import { BankLines, Imports } from './bank-records'

/** How many lines aren't there of statements that touch a period: they still come in, or come with the same file again. */
export function missingLines(call: ReadCall, { from, to }: { from: string; to: string }) {
  const statements = call
    .records(Imports)
    .find({ status: 'imported' })
    .filter(statement => statement.from <= to && statement.to >= from)
  const there = call
    .records(BankLines)
    .totals(['import'], { where: { import: { in: statements.map(({ id }) => id) } } })
  return sumOf(statements, ({ lines }) => lines) - sumOf(there, ({ count }) => count)
}
