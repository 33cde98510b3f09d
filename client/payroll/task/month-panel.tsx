/*
 * Shows one month's salaries on a compliance task. An unsaved month gets a hint and a button to
 * the salary sheet. A saved one gets its totals, with actions for the sheet, the pay slips and, on
 * a deposit task, the amount. The totals come from the month handed in, while Files reads the
 * people by itself, so the tiles don't wait for the list.
 */
import { monthYear } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import type { PaidMonth } from '../../../model/payroll/paid'
import { incomeOf } from '../../../model/payroll/pay-year'
import type { TaskPayPeriod } from '../../../model/payroll/task-period'
import { plural } from '../../../model/words'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { StatTiles } from '../../ui/charts/stat-tiles'
import { Disclosure } from '../../ui/form/disclosure'
import { NotLoaded } from '../../ui/not-loaded'
import { EtdsFileList } from '../documents/etds-file-list'
import { openPaySlips } from '../documents/open-pay-docs'
import { readPaidPeople } from './read-paid-people'
import { OpenSheetButton, SalaryPanelFrame, type SalaryTaskProps } from './salary-panel-frame'

interface MonthPanelProps extends SalaryTaskProps {
  period: Extract<TaskPayPeriod, { k: 'month' }>
  /**
   * The first entry is the month shown; an empty array means that it isn't saved.
   */
  months: PaidMonth[]
  /** how many have a profile */
  working: number
}

/**
 * With 8 people the list stands open, with 9 it is folded. It is also how many rows are held for a
 * folded list while it loads.
 */
const MOST_OPEN = 8

/** A month's salaries: what was withheld, the files for the tax office and the slips. */
export function MonthPanel({
  task,
  period: { m, deposit },
  months: [paid],
  working,
  onAmount,
}: MonthPanelProps) {
  // The array may be empty, so paid can be undefined; everything below relies on this return.
  if (!paid)
    return (
      <SalaryPanelFrame title={`Salary TDS · ${monthYear(m)}`} actions={<OpenSheetButton month={m} />}>
        Not saved yet. {plural(working, 'employee')} in the profiles: open the salary sheet and it is filled
        in for you.
      </SalaryPanelFrame>
    )
  // The amount button needs a deposit task and TDS above 0 that differs from task.amt. With TDS of
  // 12,000 and task.amt of 12,000 it is gone; with 10,000 there it offers 12,000.
  const { people, tax, file } = paid
  return (
    <SalaryPanelFrame
      title={deposit ? `TDS to deposit for ${monthYear(m)}` : `Salary TDS · ${monthYear(m)}`}
      actions={
        <>
          {deposit && tax > 0 && task.amt !== tax && (
            <Button size="sm" onClick={() => onAmount(tax)}>
              Put {formatTaka(tax)} in Amount paid
            </Button>
          )}
          <OpenSheetButton month={m} label={file ? 'Open the salary sheet' : 'Make the eTDS files'} />
          <Button size="sm" variant="outline" onClick={() => openPaySlips(m)}>
            Email pay slips
          </Button>
        </>
      }
    >
      <StatTiles
        items={[
          { label: 'Employees', value: people },
          { label: 'Total pay', value: formatTaka(incomeOf(paid)) },
          { label: 'TDS', value: formatTaka(tax) },
        ]}
      />
      <p>
        {file
          ? "eTDS files made, one per person. They are in Documents on this month's deposit task."
          : "Saved. Download each person's eTDS file below."}
      </p>
      {/* the task's own steps follow: hundreds of people mustn't stand between */}
      {people > MOST_OPEN ? (
        <Disclosure title={`Each person's eTDS file (${people})`}>
          <Files month={m} rows={MOST_OPEN} />
        </Disclosure>
      ) : (
        <Files month={m} rows={people} />
      )}
    </SalaryPanelFrame>
  )
}

function Files({ month, rows }: { month: string; rows: number }) {
  // The dependency is the month's text: the [month] handed to the reader is a new array on each
  // render.
  const { data, error, reload } = useLoaded(() => readPaidPeople([month]), [month])
  // Covers both waiting and failure: error says which, and reload is the way to try again.
  if (!data) return <NotLoaded error={error} retry={reload} rows={rows} compact />
  return <EtdsFileList month={month} people={data} />
}
