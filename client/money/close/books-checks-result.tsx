/*
 * Shows the results of checks on the books: a card whose title sums them up, around a list with an
 * icon, a name and the first problems of each check. The list is exported and takes nothing but
 * the checks, so it can also be used without the card.
 */
import { Check, TriangleAlert } from 'lucide-react'
import { type BooksCheck, MONITOR_LABELS } from '../../../model/money/close'
import { Button } from '../../ui/button'
import { TitledCard } from '../../ui/titled-card'

/** What the checks found that somebody asked for. */
export function BooksChecksResult({ results, onClose }: { results: BooksCheck[]; onClose(): void }) {
  // Decides the title: 2 failures among 7 results read "2 of 7 checks found something", and 0 is
  // falsy, so it takes the branch that says all pass.
  const failed = results.filter(({ ok }) => !ok).length
  return (
    <TitledCard
      className="mb-5"
      title={
        failed ? `${failed} of ${results.length} checks found something` : `All ${results.length} checks pass`
      }
      action={
        <Button variant="ghost" size="sm" onClick={onClose}>
          Close
        </Button>
      }
    >
      <CheckList checks={results} />
    </TitledCard>
  )
}

/**
 * With 5 problems the first 3 are listed, followed by "and 2 more". With exactly 3 there is no
 * extra line.
 */
const MOST_PROBLEMS = 3

/**
 * monitor is the React key and also picks the label, so a monitor should occur once per list.
 * Problem texts are keys within their check and should differ from each other too.
 */
export const CheckList = ({ checks }: { checks: BooksCheck[] }) => (
  <ul className="grid gap-2 text-sm">
    {checks.map(({ monitor, ok, problems }) => (
      <li key={monitor} className="flex items-start gap-2.5">
        {ok ? (
          <Check className="mt-0.5 size-4 shrink-0 text-good" aria-label="OK" />
        ) : (
          <TriangleAlert className="mt-0.5 size-4 shrink-0 text-warn" aria-label="Problem" />
        )}
        <span className="min-w-0">
          <span className={ok ? 'text-muted' : 'font-medium'}>{MONITOR_LABELS[monitor]}</span>
          {problems.slice(0, MOST_PROBLEMS).map(problem => (
            <span key={problem} className="block text-compact text-muted">
              {problem}
            </span>
          ))}
          {problems.length > MOST_PROBLEMS && (
            <span className="block text-compact text-muted">and {problems.length - MOST_PROBLEMS} more</span>
          )}
        </span>
      </li>
    ))}
  </ul>
)
