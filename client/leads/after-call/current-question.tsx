/*
 * Draws the one question that is open and puts the answer into the form. The step comes from the
 * form alone, so there is no position to keep in step with it. The first three questions share one
 * set of cards, and the last step hands over to the final question. Answers pass through the with…
 * helpers, which also clear what was said after them.
 */
import type { ReactNode } from 'react'
import { firstName } from '../../../model/names'
import { useFocusAlong } from '../../ui/use-focus-along'
import { useLeads } from '../data/leads-data'
import { LeadAnswerCard } from '../kit/lead-answer-card'
import { type Answer, nextAnswers, outcomesOf, REACH_ANSWERS } from './answers'
import { stepOfForm, withNext, withOutcome, withReached } from './call-log-form'
import { FinalQuestion } from './final-question'
import type { FormProps } from './form-props'

export function CurrentQuestion(props: FormProps) {
  const { lead, form, onChange } = props
  const { journey } = useLeads()
  // A question being changed comes first, then the first one without an answer. So an empty form
  // gives "reach", "yes" gives "outcome", and "int" gives "next"; "na" goes straight to "final".
  const step = stepOfForm(form)
  return (
    <Asked step={step}>
      {step === 'reach' && (
        <Choices
          title={`Did you reach ${firstName(lead.name)}?`}
          answers={REACH_ANSWERS}
          value={form.reached}
          onChoose={reached => onChange(withReached(form, reached))}
          sideBySide
        />
      )}
      {step === 'outcome' && (
        <Choices
          title={form.reached === 'yes' ? 'How did it go?' : 'What happened?'}
          answers={outcomesOf(journey, form.reached)}
          value={form.outcome}
          onChoose={outcome => onChange(withOutcome(form, outcome))}
        />
      )}
      {step === 'next' && (
        <Choices
          title="What’s next?"
          answers={nextAnswers(journey)}
          value={form.next}
          onChoose={next => onChange(withNext(form, next))}
        />
      )}
      {step === 'final' && <FinalQuestion {...props} />}
    </Asked>
  )
}

/**
 * The key makes React build a new section for each step, which plays the fade again. The tabIndex
 * lets a script focus the section without adding a stop for the Tab key.
 */
function Asked({ step, children }: { step: string; children: ReactNode }) {
  return (
    <section
      key={step}
      ref={useFocusAlong<HTMLElement>(step)}
      tabIndex={-1}
      data-tour="log-question"
      aria-labelledby="call-question"
      className="vkx-fade-in outline-none"
    >
      {children}
    </section>
  )
}

interface ChoicesProps<Id extends string> {
  title: string
  answers: Answer<Id>[]
  value: Id | undefined
  onChoose(id: Id): void
  sideBySide?: boolean
}

/**
 * The heading's id is also what the section around it is labelled by, so the two must stay the
 * same, here and in the final question. `value` marks the earlier answer when a question is opened
 * again.
 */
function Choices<Id extends string>({ title, answers, value, onChoose, sideBySide }: ChoicesProps<Id>) {
  return (
    <>
      <h2 id="call-question" className="mb-3 font-semibold text-xl">
        {title}
      </h2>
      <div
        role="radiogroup"
        aria-labelledby="call-question"
        className={sideBySide ? 'grid grid-cols-2 gap-2.5' : 'grid gap-2.5 lg:grid-cols-2'}
      >
        {answers.map(({ id, icon: Icon, ...answer }) => (
          <LeadAnswerCard
            key={id}
            {...answer}
            big
            icon={<Icon aria-hidden="true" />}
            on={id === value}
            onClick={() => onChoose(id)}
          />
        ))}
      </div>
    </>
  )
}
