/*
 * Lists the answers already given, above the question that is open now. It works out the open step
 * from the form, keeps the answered questions that come before it, and turns their ids back into
 * the labels that were tapped. A tap on a row only sets `editing` in the form, which makes that
 * question the open one again; the old answer stays until another is chosen.
 */
import { firstName } from '../../../model/names'
import { CheckCircle } from '../../ui/check-circle'
import { useLeads } from '../data/leads-data'
import { nextAnswers, outcomesOf, REACH_ANSWERS } from './answers'
import { type Question, stepOfForm } from './call-log-form'
import type { FormProps } from './form-props'

/** Each can be changed; what was asked after it is asked again. */
export function AnswersSoFar({ lead, form, onChange }: FormProps) {
  const { journey } = useLeads()
  const { reached, outcome, next } = form
  const step = stepOfForm(form)
  const labelOf = (answers: { id: string; label: string }[], id?: string) =>
    answers.find(answer => answer.id === id)?.label
  // In the order they are asked, since the cut below goes by position.
  const given: [Question, question: string, answer: string | undefined][] = [
    ['reach', `Did you reach ${firstName(lead.name)}?`, labelOf(REACH_ANSWERS, reached)],
    ['outcome', 'How did it go?', labelOf(outcomesOf(journey, reached), outcome)],
    ['next', 'What’s next?', outcome === 'int' ? labelOf(nextAnswers(journey), next) : undefined],
  ]
  // With "outcome" open the index is 1, so only the first answer is shown. "final" is not in the
  // list and gives -1, which shows them all; the filter then drops what was not asked, such as
  // "next" after "na".
  const before = given.findIndex(([question]) => question === step)
  const shown = given.slice(0, before < 0 ? given.length : before).filter(([, , answer]) => answer)
  if (!shown.length) return null
  return (
    <ul data-tour="log-done" className="divide-y divide-line rounded-lg border border-line bg-card">
      {shown.map(([question, asked, answer]) => (
        <li key={question}>
          <button
            type="button"
            onClick={() => onChange({ ...form, editing: question })}
            className="no-hit flex min-h-13 w-full items-center gap-3 px-4 py-2 text-left transition-colors hover:bg-hover"
          >
            <CheckCircle checked size={18} />
            <span className="min-w-0 grow">
              <span className="block text-muted text-xs">{asked}</span>
              <span className="block font-semibold text-sm">{answer}</span>
            </span>
            <span className="text-compact text-violet-ink">Change</span>
          </button>
        </li>
      ))}
    </ul>
  )
}
