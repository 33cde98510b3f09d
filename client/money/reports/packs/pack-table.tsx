/*
 * Shows a pack's table as a grid or, on a phone, as a list. The empty columns are taken out first
 * and the rest counted, so the choice between StatementTable and PackList rests on columns that
 * hold something.
 */
import type { PackTable } from '../../../../model/money/packs'
import { formatMoney } from '../../../../model/money-text'
import type { Poisha } from '../../../../model/poisha'
import { StatementTable } from '../../../ui/charts/statement-table'
import { mergeClasses } from '../../../ui/merge-classes'
import { useIsPhone } from '../../../ui/use-media'

/**
 * Both 0 and null become a dash.
 */
const packCell = (value: number | null) =>
  value ? formatMoney(value as Poisha, { decimals: 0, sign: 'parens' }) : '–'

/** So many columns beside the names fit on a phone. */
const FIT_ON_PHONE = 2

/** A table without the columns that hold nothing; on phones a list, where the rest has no room side by side. */
export function PackTableView({ table }: { table: PackTable }) {
  const isPhone = useIsPhone()
  const { title, columns, rows } = withoutEmptyColumns(table)
  // A table of four columns with only two in use still gets the grid on a phone.
  if (isPhone && columns.length > FIT_ON_PHONE) return <PackList table={{ title, columns, rows }} />
  return (
    <StatementTable
      caption={title}
      columns={columns}
      lines={rows.map(({ values_p, ...row }) => ({ ...row, values: values_p }))}
      format={packCell}
    />
  )
}

export function withoutEmptyColumns({ title, columns, rows }: PackTable): PackTable {
  // 0, null and a missing value all count as empty: rows [5, 0, 0, 5] and [2, 2, 0, 0] give [true,
  // true, false, true].
  const holds = columns.map((_column, at) => rows.some(({ values_p }) => values_p[at]))
  // Without this, a table of zeros would be left with row names and no columns.
  if (!holds.includes(true)) return { title, columns, rows }
  // Headings and values go through the same filter, which keeps each figure under its own column.
  const kept = <Value,>(values: Value[]) => values.filter((_value, at) => holds[at])
  return { title, columns: kept(columns), rows: rows.map(row => ({ ...row, values_p: kept(row.values_p) })) }
}

const PackList = ({ table: { title, columns, rows } }: { table: PackTable }) => (
  <ul aria-label={title} className="divide-y divide-line text-compact">
    {rows
      .filter(({ kind }) => kind !== 'heading')
      .map(({ key, label, kind, values_p }) => (
        <li key={key} className={mergeClasses('grid gap-0.5 py-2.5', kind !== 'line' && 'font-semibold')}>
          {label}
          {columns.map((column, at) => {
            // Empty cells are skipped, so a row without amounts shows its label alone.
            const value = values_p[at]
            return value ? (
              <span key={column} className="flex justify-between gap-4">
                <span className="font-normal text-muted">{column}</span>
                <span className="num">{packCell(value)}</span>
              </span>
            ) : null
          })}
        </li>
      ))}
  </ul>
)
