/*
 * Props for parts that change a statement's entries and hand back the result.
 */
import type { IncentiveStatement } from '../../../model/incentives/statement'

export interface EntriesProps {
  statement: IncentiveStatement
  onChange(statement: IncentiveStatement): void
}
