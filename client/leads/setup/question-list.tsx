/*
 * Edits the questions asked on a call, each with its answers and the cases in which it's needed.
 * No question is kept in state here: a change builds a new array, goes up through onChange and
 * comes back as props. The answers stay one raw text meanwhile, so a half-written line or a last
 * comma isn't cut away under the typist; answersIn turns the text into a list when the caller
 * wants one.
 */
import { Plus, X } from 'lucide-react'
import { useId } from 'react'
import type { SalesQuestion } from '../../../model/leads/setup'
import { Button } from '../../ui/button'
import { Checkbox } from '../../ui/checkbox'
import { FormInput, FormTextArea } from '../../ui/form/form-entries'
import { ICON_BUTTON } from '../../ui/toolbar'
import { filled } from './text-list'

/** While it's written, its answers are one text. */
type TypedQuestion = Omit<SalesQuestion, 'options'> & { options: string }

/** One a line, or with commas between them; those in a number, as in “1,00,000”, belong to it. */
export const answersIn = (typed: string) => filled(typed.split(/\n|(?<!\p{N}),|,(?!\p{N})/u))

/**
 * At 12 questions the button for adding disappears. A longer list that is passed in still shows in
 * full.
 */
const MOST = 12

interface QuestionListProps {
  questions: TypedQuestion[]
  onChange(questions: TypedQuestion[]): void
}

export function QuestionList({ questions, onChange }: QuestionListProps) {
  // A question has no id, so its position is the key. That works while the fields take their
  // values from props; state added to QuestionFields would stay with the position and pass to the
  // next question after a removal.
  return (
    <>
      {questions.map((question, place) => (
        <QuestionFields
          key={place}
          place={place}
          question={question}
          onChange={changed => onChange(questions.with(place, changed))}
          onRemove={() => onChange(questions.toSpliced(place, 1))}
        />
      ))}
      {questions.length < MOST && (
        <div>
          <Button
            variant="outline"
            size="sm"
            onClick={() => onChange([...questions, { q: '', options: '', req: [] }])}
          >
            <Plus /> Add a question
          </Button>
        </div>
      )}
    </>
  )
}

interface QuestionFieldsProps {
  place: number
  question: TypedQuestion
  /**
   * Gets the whole question with one field changed, not that field alone.
   */
  onChange(question: TypedQuestion): void
  onRemove(): void
}

function QuestionFields({ place, question, onChange, onRemove }: QuestionFieldsProps) {
  const { q, options, req } = question
  // Ticking adds the code to req and clearing filters it out: ['int'] becomes ['int', 'cb'], and
  // then ['cb'] once 'int' is cleared.
  const needs = (when: SalesQuestion['req'][number], label: string) => (
    <Need
      label={label}
      on={req.includes(when)}
      onChange={on => onChange({ ...question, req: on ? [...req, when] : req.filter(one => one !== when) })}
    />
  )
  // While the question is blank, the spoken labels fall back on its number, counted from 1, or on
  // “this question”.
  return (
    <div className="grid gap-2 border-line border-b pb-4 last:border-b-0">
      <div className="flex items-center gap-1">
        <FormInput
          aria-label={`Question ${place + 1}`}
          maxLength={40}
          placeholder="E.g. Budget"
          value={q}
          onChange={typed => onChange({ ...question, q: typed })}
        />
        <button
          type="button"
          aria-label={`Remove ${q || 'this question'}`}
          onClick={onRemove}
          className={ICON_BUTTON}
        >
          <X aria-hidden="true" />
        </button>
      </div>
      <FormTextArea
        aria-label={`Answers for ${q || `question ${place + 1}`}`}
        rows={4}
        placeholder={'One answer per line, e.g.\nUnder 1 lakh\n1 to 5 lakh\nOver 5 lakh'}
        value={options}
        onChange={typed => onChange({ ...question, options: typed })}
      />
      <div className="flex flex-wrap gap-x-6 gap-y-2">
        {needs('int', 'Needed when they’re interested')}
        {needs('cb', 'Needed for a call back')}
      </div>
    </div>
  )
}

function Need({ label, on, onChange }: { label: string; on: boolean; onChange(on: boolean): void }) {
  // The same two labels repeat for each question, so the id that ties a label to its checkbox has
  // to be unique to this instance.
  const id = useId()
  return (
    <span className="flex items-center gap-2 text-sm">
      <Checkbox id={id} checked={on} onCheckedChange={checked => onChange(checked === true)} />
      <label htmlFor={id}>{label}</label>
    </span>
  )
}
