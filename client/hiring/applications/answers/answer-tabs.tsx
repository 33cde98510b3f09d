import { type ApplicationReview, stepPercent } from '../../../../model/hiring/review'
import { isCallStep, type JobStep } from '../../../../model/hiring/steps'
import { Tabs } from '../../../ui/tabs'
import { useKeptState } from '../../../ui/use-kept-state'
import { FormAnswers } from './form-answers'
import { StepAnswers } from './step-answers'

/** What they answered: the form, and each step. */
export function AnswerTabs({ review }: { review: ApplicationReview }) {
  const [tab, setTab] = useKeptState('hiring.cand.tab', 'form')
  const { steps } = review.job
  // a live call has nothing that was answered here
  const tests = steps.filter(step => !isCallStep(step))
  const step = tests.find(({ id }) => id === tab)
  return (
    <>
      <div data-tour="hv-steps">
        <Tabs
          variant="underline"
          label="Answers"
          value={step ? tab : 'form'}
          onChange={setTab}
          tabs={[
            { id: 'form', label: 'Form' },
            ...tests.map(one => ({ id: one.id, label: <StepTab step={one} review={review} /> })),
          ]}
        />
      </div>
      <div key={tab} data-tour="hv-answers" className="vkx-fade-in mt-5">
        {step ? <StepAnswers review={review} step={step} /> : <FormAnswers review={review} />}
      </div>
    </>
  )
}

function StepTab({ step, review: { answers } }: { step: JobStep; review: ApplicationReview }) {
  const percent = stepPercent(answers, step.id)
  const pass = isCallStep(step) ? 0 : (step.passMark ?? 0)
  return (
    <>
      {step.t}
      {percent !== undefined && (
        <span className={`num ${percent >= pass ? 'text-good' : 'text-bad'}`}>{percent}%</span>
      )}
    </>
  )
}
