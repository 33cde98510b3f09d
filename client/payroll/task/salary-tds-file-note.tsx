import { FileSpreadsheet } from 'lucide-react'
import type { ComplianceTask } from '../../../model/compliance/task'
import { monthYear } from '../../../model/dates'
import { monthOfPayTask } from '../../../model/payroll/task-period'
import { OpenSheetButton } from './salary-panel-frame'

/** Leads from the documents of a task about salary tax to the sheet that they are made from. */
export function SalaryTdsFileNote({ task }: { task: ComplianceTask }) {
  const month = monthOfPayTask(task)
  if (!month) return null
  return (
    <div className="mb-4 flex flex-wrap items-center gap-3 rounded-lg border border-line bg-card px-4 py-3 text-sm">
      <FileSpreadsheet className="size-4 shrink-0 text-muted" aria-hidden="true" />
      <p className="min-w-48 grow basis-0">
        <b className="font-semibold">Salary TDS file</b> for {monthYear(month)}, filled in from the employee
        profiles.
      </p>
      <OpenSheetButton month={month} label="Open it" />
    </div>
  )
}
