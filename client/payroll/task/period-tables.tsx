/*
 * Draws the salaries of a quarter or a year as tables, all through the same Table. The month rows
 * and their sums come from the saved months handed in. The quarter also reads what each person was
 * paid, in PeopleTable, and draws those rows bit by bit. pay and tds turn months and people alike
 * into money text, so a row and its foot are counted the same way.
 */
import type { ReactNode } from 'react'
import { monthLater, periodText } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import type { PaidMonth } from '../../../model/payroll/paid'
import { incomeOf } from '../../../model/payroll/pay-year'
import type { TaskPayPeriod } from '../../../model/payroll/task-period'
import { fyOfMonth } from '../../../model/payroll/tax-rules'
import { useLoaded } from '../../core/use-loaded'
import { NotLoaded } from '../../ui/not-loaded'
import { ScrollRegion } from '../../ui/scroll-region'
import { useGrowingList } from '../../ui/use-growing-list'
import { readPaidPeople } from './read-paid-people'
import { OpenSheetButton, SalaryPanelFrame } from './salary-panel-frame'

interface QuarterPanelProps {
  period: Extract<TaskPayPeriod, { k: 'quarter' }>
  /**
   * The saved months among period.ms; there may be fewer than ms has.
   */
  months: PaidMonth[]
}

/** Three months, as the withholding return tells them, and what each person had in them. */
export function QuarterPanel({ period: { ms, label }, months }: QuarterPanelProps) {
  // The sheet button opens the last month of the quarter, and the cast relies on ms not being
  // empty. The foot adds up the saved months, so an unsaved one adds nothing to it.
  return (
    <SalaryPanelFrame
      title={`Salary TDS for ${label}`}
      actions={<OpenSheetButton month={ms.at(-1) as string} />}
    >
      <Table
        heads={['Month', 'People', 'Pay', 'TDS', 'File']}
        rows={ms.map(month => {
          // Found by month and not by place, since saved months can be fewer than ms. With just
          // the second of three saved, rows one and three say "not saved" and row two has the
          // numbers.
          const paid = months.find(({ m }) => m === month)
          return [
            periodText(month),
            paid?.people ?? '–',
            paid ? pay([paid]) : <i key="pay">not saved</i>,
            paid ? tds([paid]) : '–',
            paid?.file ? '✓' : '',
          ]
        })}
        foot={['Quarter', '', pay(months), tds(months), '']}
      />
      {months.length > 0 && <PeopleTable months={ms} />}
    </SalaryPanelFrame>
  )
}

function PeopleTable({ months }: { months: string[] }) {
  // Joined into one text, the same months compare as equal even when the array is a new one.
  const { data, error, reload } = useLoaded(() => readPaidPeople(months), [months.join()])
  // Hooks must run in the same order on each render, so this one stands before the return below
  // and gets an empty list until there is data.
  const { shown, end } = useGrowingList(data ?? [])
  if (!data) return <NotLoaded error={error} retry={reload} rows={5} compact />
  return (
    <Table
      heads={['Employee', 'TIN', 'Pay', 'TDS']}
      rows={shown.map(person => [person.name, person.tin, pay([person]), tds([person])])}
      end={end}
    />
  )
}

interface YearPanelProps {
  period: Extract<TaskPayPeriod, { k: 'year' }>
  months: PaidMonth[]
}

/**
 * fy is the first month of the year, not its name: from 2026-07, 11 months later is 2027-06, the
 * June that the button opens. Unlike the quarter, this table has rows for saved months alone.
 */
export function YearPanel({ period: { fy }, months }: YearPanelProps) {
  return (
    <SalaryPanelFrame
      title={`Salary TDS, FY ${fyOfMonth(fy)}`}
      actions={<OpenSheetButton month={monthLater(fy, 11)} label="Open June's salary sheet" />}
    >
      {months.length ? (
        <Table
          heads={['Month', 'Pay', 'TDS']}
          rows={months.map(month => [periodText(month.m), pay([month]), tds([month])])}
          foot={['Year so far', pay(months), tds(months)]}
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

/**
 * Both take a list, so a single month or person is wrapped in an array and a foot passes them all.
 */
const pay = (rows: Paid[]) => formatTaka(sumOf(rows, incomeOf))
const tds = (rows: Paid[]) => formatTaka(sumOf(rows, ({ tax }) => tax))

/**
 * The fields that a month and a person have in common; asking for no more lets both go through pay
 * and tds.
 */
type Paid = Pick<PaidMonth, 'total' | 'advance' | 'tax'>

interface TableProps {
  heads: string[]
  rows: ReactNode[][]
  foot?: ReactNode[]
  /** draws more rows as people scroll */
  end?: ReactNode
}

/**
 * Rows and cells are keyed by place because they carry no id, while heads are keyed by their text
 * and so must differ within a table. foot needs a cell for each head, hence the empty texts in the
 * quarter's. end sits after the table but inside the scrolled region, where scrolling reaches it.
 */
const Table = ({ heads, rows, foot, end }: TableProps) => (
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
    {end}
  </ScrollRegion>
)
