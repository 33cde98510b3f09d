import { Check } from 'lucide-react'
import { mergeClasses } from '../../../ui/merge-classes'
import { isDirty, useSalary } from '../salary-store'
import { hasFiles } from './status-line'

const STEPS = [
  { label: 'Check and save the pay', said: 'Check and save the pay' },
  { label: 'Make the eTDS files', said: 'Make the eTDS files' },
  { label: 'Upload each in eTDS', said: 'Download and upload each file in eTDS' },
]

/** How far the month is. */
export function MonthSteps() {
  const salary = useSalary()
  const isSaved = salary.answer?.saved && !isDirty(salary)
  const current = hasFiles(salary) ? 2 : isSaved ? 1 : 0
  return (
    <ol
      data-tour="sal-steps"
      aria-label={`Step ${current + 1} of 3: ${STEPS[current]?.said}`}
      className="mt-4 flex flex-wrap items-center gap-x-2 gap-y-1.5 text-compact"
    >
      {STEPS.map(({ label }, place) => (
        <li
          key={label}
          aria-current={place === current ? 'step' : undefined}
          className={mergeClasses(
            'flex items-center gap-1.5 after:ml-1 after:text-faint after:content-["→"] last:after:content-none',
            place === current ? 'font-medium' : 'text-muted',
          )}
        >
          {place < current && <Check className="size-4 text-good" aria-label="Done" />}
          {label}
        </li>
      ))}
    </ol>
  )
}
