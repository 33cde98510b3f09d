/*
 * Lists the company's questions once somebody was reached and shows how many required ones are
 * still open. `ToldQuestions` knows which row is open; a row shows its answer and reports taps.
 * Answers are kept in the form under the question's text, and `answerTo` falls back on the
 * profile, so what was told on an earlier call is there from the start.
 */
import { useState } from 'react'
import type { SalesQuestion } from '../../../model/leads/setup'
import { mergeClasses } from '../../ui/merge-classes'
import { Collapse } from '../../ui/motion'
import { useLeads } from '../data/leads-data'
import { LeadChoiceChip } from '../kit/lead-choice-chip'
import { Chips } from './chips'
import type { FormProps } from './form-props'
import { answerTo, isRequired, unanswered } from './told-answers'

/** The company's own questions: what has to be asked stands first. */
export function ToldQuestions(props: FormProps) {
  const { lead, form } = props
  const { journey } = useLeads()
  // The text of the open question, or empty when all are closed. One value for the whole list
  // means that opening a row closes the one before. The text also serves as React's key and as the
  // name of the answer, so no two questions may share it.
  const [open, setOpen] = useState('')
  const { questions } = journey.sales
  if (form.reached !== 'yes' || !questions.length) return null
  // What is required follows from the outcome, so rows can change places when that changes. The
  // badge goes from '2 required left' to 'Required done', and says 'Optional' when the outcome
  // requires nothing.
  const required = questions.filter(question => isRequired(form, question))
  const left = unanswered(form, lead, journey).length
  return (
    <section data-tour="log-fields">
      <div className="mb-2 flex items-baseline justify-between gap-3">
        <h2 className="font-semibold text-base">What did they tell you?</h2>
        <span className={mergeClasses('text-compact text-muted', required.length && !left && 'text-good')}>
          {left ? `${left} required left` : required.length ? 'Required done' : 'Optional'}
        </span>
      </div>
      <ul className="divide-y divide-line rounded-lg border border-line bg-card">
        {[...required, ...questions.filter(question => !required.includes(question))].map(question => (
          <ProfileAnswerRow
            key={question.q}
            {...props}
            question={question}
            isOpen={open === question.q}
            onToggle={() => setOpen(open === question.q ? '' : question.q)}
          />
        ))}
      </ul>
    </section>
  )
}

interface ProfileAnswerRowProps extends FormProps {
  question: SalesQuestion
  isOpen: boolean
  onToggle(): void
}

function ProfileAnswerRow({ lead, form, onChange, question, isOpen, onToggle }: ProfileAnswerRowProps) {
  const { q, options } = question
  const answer = answerTo(form, lead, question)
  // Compares as `newAnswers` does. With 'Small' on the profile, tapping 'Large' shows 'Updated',
  // and tapping 'Small' again brings back 'Change', as there is nothing new any more.
  const isNews = q in form.answers && form.answers[q] !== lead.profile[q]
  const step = isOpen ? 'Close' : answer ? 'Change' : 'Add'
  return (
    <li>
      <button
        type="button"
        aria-expanded={isOpen}
        onClick={onToggle}
        className="no-hit flex min-h-13 w-full items-center gap-3 px-4 py-2 text-left transition-colors hover:bg-hover"
      >
        <span className="min-w-0 grow">
          <span className="block font-medium text-sm">
            {q}
            {isRequired(form, question) && (
              <span className={mergeClasses('ml-2 text-xs', answer ? 'text-good' : 'text-bad')}>
                Required
              </span>
            )}
          </span>
          <span className="block text-compact text-muted">{answer || 'Not asked yet'}</span>
        </span>
        <span className={mergeClasses('text-compact', isNews ? 'text-good' : 'text-violet-ink')}>
          {isNews ? 'Updated' : step}
        </span>
      </button>
      <Collapse open={isOpen}>
        <div className="px-4 pt-1 pb-4">
          <Chips label={q}>
            {options.map(option => (
              <LeadChoiceChip
                key={option}
                on={option === answer}
                onClick={() => {
                  // Replaces this answer and keeps the others. The toggle then closes the row,
                  // which is the open one while its chips can be tapped.
                  onChange({ ...form, answers: { ...form.answers, [q]: option } })
                  onToggle()
                }}
              >
                {option}
              </LeadChoiceChip>
            ))}
          </Chips>
        </div>
      </Collapse>
    </li>
  )
}
