/*
 * Shows the steps of the month in a row, ticks those that are done and marks the first that isn't.
 */
import { Check } from 'lucide-react'
import { mergeClasses } from '../../../ui/merge-classes'
import { isDirty, useSalaryPage } from '../salary-store'
import { approvalStep, hasFiles } from './status-line'

/** How far the month is. */
export function MonthSteps() {
  const salary = useSalaryPage()
  const run = salary.answer?.run
  // A month without a run has no approval step, so there are three steps or four. The last is
  // never done, as nothing here can tell; that also means there is always a current one.
  const steps = [
    { label: 'Check and save the pay', isDone: salary.answer?.saved && !isDirty(salary) },
    ...(run ? [{ label: approvalStep(run), isDone: run.status === 'approved' }] : []),
    { label: 'Make the eTDS files', isDone: hasFiles(salary) },
    { label: 'Upload each in eTDS', said: 'Download and upload each file in eTDS', isDone: false },
  ]
  // A later step can be done already: files made before the approval are ticked while the approval
  // is current.
  const current = steps.findIndex(({ isDone }) => !isDone)
  // `said` is a longer wording for the label that screen readers get; steps without one use their
  // visible label.
  const { said, label = '' } = steps[current] ?? {}
  return (
    <ol
      data-tour="sal-steps"
      aria-label={`Step ${current + 1} of ${steps.length}: ${said ?? label}`}
      className="mt-4 flex flex-wrap items-center gap-x-2 gap-y-1.5 text-compact"
    >
      {steps.map(({ label, isDone }, place) => (
        <li
          key={label}
          aria-current={place === current ? 'step' : undefined}
          className={mergeClasses(
            'flex items-center gap-1.5 after:ml-1 after:text-faint after:content-["→"] last:after:content-none',
            place === current ? 'font-medium' : 'text-muted',
          )}
        >
          {isDone && <Check className="size-4 text-good" aria-label="Done" />}
          {label}
        </li>
      ))}
    </ol>
  )
}
