import { monthYear } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import type { PayYear } from '../../../model/payroll/pay-year'
import type { TaskPayPeriod } from '../../../model/payroll/task-period'
import { plural } from '../../../model/words'
import { Button } from '../../ui/button'
import { StatTiles } from '../../ui/charts/stat-tiles'
import { Disclosure } from '../../ui/form/disclosure'
import { EtdsFileList } from '../documents/etds-file-list'
import { openPaySlips } from '../documents/open-pay-docs'
import { OpenSheetButton, SalaryPanelFrame, type SalaryTaskProps } from './salary-panel-frame'

interface MonthPanelProps extends SalaryTaskProps {
  period: Extract<TaskPayPeriod, { k: 'month' }>
  year: PayYear
  working: PayYear['emps']
}

const MOST_OPEN = 8

/** A month's salaries: what was withheld, the files for the tax office and the slips. */
export function MonthPanel({ task, period: { m, deposit }, year, working, onAmount }: MonthPanelProps) {
  const rows = year.rows.filter(row => row.m === m)
  const tax = sumOf(rows, row => row.tax)
  const hasFiles = rows.some(({ file }) => file)
  if (!rows.length)
    return (
      <SalaryPanelFrame title={`Salary TDS · ${monthYear(m)}`} actions={<OpenSheetButton month={m} />}>
        Not saved yet. {plural(working.length, 'employee')} in the profiles: open the salary sheet and it is
        filled in for you.
      </SalaryPanelFrame>
    )
  const profiles = new Map(year.emps.map(profile => [profile.id, profile]))
  const files = rows
    .filter(({ id }) => id)
    .map(row => ({
      ...{ id: row.id, name: row.name, tax: row.tax },
      tin: row.tin || profiles.get(row.id)?.tin || '',
      etds: profiles.get(row.id)?.etds,
    }))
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
          <OpenSheetButton month={m} label={hasFiles ? 'Open the salary sheet' : 'Make the eTDS files'} />
          <Button size="sm" variant="outline" onClick={() => openPaySlips(m)}>
            Email pay slips
          </Button>
        </>
      }
    >
      <StatTiles
        items={[
          { label: 'Employees', value: rows.length },
          { label: 'Total pay', value: formatTaka(sumOf(rows, row => row.total)) },
          { label: 'TDS', value: formatTaka(tax) },
        ]}
      />
      <p>
        {hasFiles
          ? "eTDS files made, one per person. They are in Documents on this month's deposit task."
          : "Saved. Download each person's eTDS file below."}
      </p>
      {/* the task's own steps follow: hundreds of people mustn't stand between */}
      {files.length > MOST_OPEN ? (
        <Disclosure title={`Each person's eTDS file (${files.length})`}>
          <EtdsFileList month={m} people={files} />
        </Disclosure>
      ) : (
        <EtdsFileList month={m} people={files} />
      )}
    </SalaryPanelFrame>
  )
}
