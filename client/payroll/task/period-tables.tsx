import type { ReactNode } from 'react'
import { monthLater, periodText } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { incomeOf, type PayRow, type PayYear } from '../../../model/payroll/pay-year'
import type { TaskPayPeriod } from '../../../model/payroll/task-period'
import { fyOfMonth } from '../../../model/payroll/tax-rules'
import { ScrollRegion } from '../../ui/scroll-region'
import { OpenSheetButton, SalaryPanelFrame } from './salary-panel-frame'

interface QuarterPanelProps {
  period: Extract<TaskPayPeriod, { k: 'quarter' }>
  year: PayYear
}

/** Three months, as the withholding return tells them, and what each person had in them. */
export function QuarterPanel({ period: { ms, label }, year }: QuarterPanelProps) {
  const rows = year.rows.filter(({ m }) => ms.includes(m))
  const people = [...groupBy(rows, ({ id, name }) => id || name).values()]
  return (
    <SalaryPanelFrame
      title={`Salary TDS for ${label}`}
      actions={<OpenSheetButton month={ms.at(-1) as string} />}
    >
      <Table
        heads={['Month', 'People', 'Pay', 'TDS', 'File']}
        rows={ms.map(month => {
          const own = rows.filter(({ m }) => m === month)
          return [
            periodText(month),
            own.length || '–',
            own.length ? pay(own) : <i key="pay">not saved</i>,
            own.length ? tds(own) : '–',
            own.some(({ file }) => file) ? '✓' : '',
          ]
        })}
        foot={['Quarter', '', pay(rows), tds(rows), '']}
      />
      {people.length > 0 && (
        <Table
          heads={['Employee', 'TIN', 'Pay', 'TDS']}
          rows={people.map(own => [own[0]?.name, own[0]?.tin, pay(own), tds(own)])}
        />
      )}
    </SalaryPanelFrame>
  )
}

interface YearPanelProps {
  period: Extract<TaskPayPeriod, { k: 'year' }>
  year: PayYear
}

export function YearPanel({ period: { fy }, year: { rows } }: YearPanelProps) {
  const months = Array.from({ length: 12 }, (_, place) => monthLater(fy, place))
  const saved = months.filter(month => rows.some(({ m }) => m === month))
  return (
    <SalaryPanelFrame
      title={`Salary TDS, FY ${fyOfMonth(fy)}`}
      actions={<OpenSheetButton month={months.at(-1) as string} label="Open June's salary sheet" />}
    >
      {saved.length ? (
        <Table
          heads={['Month', 'Pay', 'TDS']}
          rows={saved.map(month => {
            const own = rows.filter(({ m }) => m === month)
            return [periodText(month), pay(own), tds(own)]
          })}
          foot={['Year so far', pay(rows), tds(rows)]}
        />
      ) : (
        <p>No salary saved for this year yet.</p>
      )}
      <p>
        June's TDS is deposited by 30 June, not 14 July. Make June's eTDS file as soon as June pay is final.
      </p>
    </SalaryPanelFrame>
  )
}

const pay = (rows: PayRow[]) => formatTaka(sumOf(rows, incomeOf))
const tds = (rows: PayRow[]) => formatTaka(sumOf(rows, ({ tax }) => tax))

interface TableProps {
  heads: string[]
  rows: ReactNode[][]
  foot?: ReactNode[]
}

const Table = ({ heads, rows, foot }: TableProps) => (
  <ScrollRegion aria-label={heads.join(', ')} className="max-h-80">
    <table className="num w-full text-compact [&_td:not(:first-child)]:text-right [&_th:not(:first-child)]:text-right [&_td]:py-1.5 [&_td]:pr-3 [&_th]:pr-3 [&_th]:text-left [&_th]:font-medium">
      <thead>
        <tr className="border-line border-b">
          {heads.map(head => (
            <th key={head} scope="col" className="py-1.5">
              {head}
            </th>
          ))}
        </tr>
      </thead>
      <tbody className="divide-y divide-line text-foreground">
        {rows.map((cells, place) => (
          <tr key={place}>
            {cells.map((cell, at) => (
              <td key={at}>{cell}</td>
            ))}
          </tr>
        ))}
      </tbody>
      {foot && (
        <tfoot>
          <tr className="border-line border-t font-semibold text-foreground">
            {foot.map((cell, at) => (
              <td key={at}>{cell}</td>
            ))}
          </tr>
        </tfoot>
      )}
    </table>
  </ScrollRegion>
)
