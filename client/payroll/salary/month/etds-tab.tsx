/*
 * Offers the month's eTDS files, one for each person, along with the salary sheet and the pay
 * slips. All of it hangs on the list from `peopleWithFiles`: while that is empty, a note says what
 * to save first and the buttons stay away. The steps for uploading are shown in either case.
 */
import { monthYear } from '../../../../model/dates'
import { typedTaka } from '../../../../model/payroll/salary-line'
import { useApp } from '../../../core/app-context'
import { Button } from '../../../ui/button'
import { Disclosure } from '../../../ui/form/disclosure'
import { LinkButton } from '../../../ui/form/link-button'
import { EtdsFileList } from '../../documents/etds-file-list'
import { openPaySlips } from '../../documents/open-pay-docs'
import { SalarySheetPdfButton } from '../../documents/salary-sheet-pdf-button'
import { isDirty, isWhole, useSalaryPage } from '../salary-store'

/** What isn't saved yet can't be declared. */
export const peopleWithFiles = (salary: ReturnType<typeof useSalaryPage>) =>
  salary.answer?.saved && isWhole(salary) && !isDirty(salary) ? salary.lines.filter(({ id }) => id) : []

/** One file for each person, as the tax office's website takes them. */
export function EtdsTab() {
  const salary = useSalaryPage()
  const { month, answer } = salary
  const { go } = useApp()
  const name = monthYear(month)
  // Empty until the month is saved, wholly read and without unsaved changes, so no file is offered
  // for figures that differ from the saved ones. Lines without an id are left out as well.
  const people = peopleWithFiles(salary)
  // There is no answer until the month has been read, and an answer may come without a task; both
  // leave `task` undefined.
  const { task } = answer ?? {}
  // Used twice below, by the note on the kept copies and by the last step. Without a task the note
  // ends earlier and the step says “the deposit task” in plain words.
  const depositTask = task && (
    <LinkButton onClick={() => go('compliance.tasks', { task: task.id })}>{task.t}</LinkButton>
  )
  // The tax on a line may be text as typed, so it is turned into a number before it goes to the
  // file list; the other fields go as they are. Inside that `map`, `name` is the person's and
  // hides the month's name from above.
  return (
    <div className="grid gap-4">
      {answer?.files.length ? (
        <p className="text-muted text-sm">
          Copies kept in Documents
          {depositTask && <> on {depositTask}</>}.
        </p>
      ) : null}
      {people.length > 0 ? (
        <>
          <SalarySheetPdfButton month={month} />
          <EtdsFileList
            month={month}
            people={people.map(({ id, name, tin, tax, etds }) => ({
              ...{ id, name, tin, etds },
              tax: typedTaka(tax),
            }))}
          />
        </>
      ) : (
        <p className="rounded-lg border border-line-strong border-dashed px-4 py-5 text-muted text-sm">
          {isDirty(salary) ? 'Save the changes first.' : `Save ${name} first.`} Then each person's file can be
          downloaded here, from their profile, and from the month's deposit task.
        </p>
      )}
      <Disclosure card title="How to upload in eTDS">
        <ol className="list-decimal space-y-2 pl-4 text-sm leading-6">
          <li>
            Once for each person: eTDS › Manage Employee › add them with the same TIN as here, people with no
            TDS too.
          </li>
          <li>Download each person's file. It has the NBR heading row and their row only: no sample row.</li>
          <li>
            eTDS › Services › Salary TDS › pick {name} › upload one file at a time, as it is. Someone with no
            TDS shows 0 in "Amount of Tax deducted".
          </li>
          <li>
            Read the message after each upload: success, duplicate or an error. If the second person's file
            comes back as a duplicate, eTDS wants the month in one file: contact VexoKX support.
          </li>
          <li>
            Deposit the month's TDS by e-challan by the 14th, and attach the challan to{' '}
            {depositTask ?? 'the deposit task'}.
          </li>
        </ol>
      </Disclosure>
      {people.length > 0 && (
        <Button variant="outline" className="justify-self-start" onClick={() => openPaySlips(month)}>
          Email pay slips
        </Button>
      )}
    </div>
  )
}
