/*
 * Shows how far the company book is set up, and vanishes once every check is done. The checks are
 * worked out from the shared view on each render, so nothing has to be ticked off by hand:
 * entering the details and reloading the book is enough.
 */
import { CheckCircle2, Circle } from 'lucide-react'
import { Button } from '../../ui/button'
import { TitledCard } from '../../ui/titled-card'
import { useBook } from '../use-book'
import { setupChecks } from './setup-checks'

/** What is still to be entered; gone once nothing is. */
export function SetupChecklist({ onSetUp }: { onSetUp(): void }) {
  const checks = setupChecks(useBook().view)
  // With directors and capital entered but no shareholders and no answer on circulation, this is 2
  // of 4. An answer of "no" on circulation counts as done too.
  const done = checks.filter(({ isDone }) => isDone).length
  if (done === checks.length) return null
  return (
    <div data-tour="cs-setup" className="mb-10">
      <TitledCard title="Set up the company book" action={<Button onClick={onSetUp}>Set it up</Button>}>
        <p className="text-muted text-sm">
          {done} of {checks.length} done. Once it's set up, every document fills itself in.
        </p>
        <ul className="mt-4 grid gap-x-8 gap-y-3 sm:grid-cols-2">
          {checks.map(({ title, text, isDone }) => (
            <li key={title} className="flex gap-2.5">
              {isDone ? (
                <CheckCircle2 aria-label="Done" className="mt-0.5 size-4.5 shrink-0 text-good" />
              ) : (
                <Circle aria-label="To do" className="mt-0.5 size-4.5 shrink-0 text-faint" />
              )}
              <div>
                <p className="font-medium text-sm">{title}</p>
                <p className="text-compact text-muted">{text}</p>
              </div>
            </li>
          ))}
        </ul>
      </TitledCard>
    </div>
  )
}
