/*
 * Shows a fixed table of shelves with who sees them, and lets the person accept it in one press.
 * Nothing is loaded or changed here: the main button sends 'done', and 'later' goes straight
 * through AnswerButtons.
 */
import { AnswerButtons } from '../flow/answer-buttons'
import type { StepProps } from '../flow/step-props'

/**
 * SHELF_ACCESS is a const declared below; that works because it is read on render, after the
 * module has run to its end.
 */
export const ShelfAccess = ({ busy, answer }: StepProps) => (
  <>
    <dl className="divide-y divide-line rounded-lg border border-line text-sm">
      {SHELF_ACCESS.map(([shelf, who]) => (
        <div key={shelf} className="grid grid-cols-2 gap-4 px-4 py-3">
          <dt className="font-medium">{shelf}</dt>
          <dd className="text-muted">{who}</dd>
        </div>
      ))}
    </dl>
    <AnswerButtons
      label="Use these"
      others={['later']}
      busy={busy}
      answer={answer}
      note="Any document can be shared more widely or kept tighter from its own page."
      onAnswer={() => answer('done')}
    />
  </>
)

/** As Documents files what nobody gave another audience. */
const SHELF_ACCESS = [
  ['Company and legal', 'Managers; leases and agreements only HR'],
  ['Board and secretarial', 'Owners'],
  ['People', 'HR, and each person their own'],
  ['Salary and payroll', 'HR, and each person their own'],
  ['Finance and tax', 'Owners'],
  ['Licences and compliance', 'Managers'],
  ['Policies and handbooks', 'Everyone'],
] as const
