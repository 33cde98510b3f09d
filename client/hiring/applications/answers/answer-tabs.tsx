/*
 * Lets a reviewer move between the applicant's form and their steps. The tabs are the form, the
 * job's steps, and steps rebuilt from calls that the job's list lacks. The chosen tab decides
 * which of three views is drawn: form answers, step answers or a call. Only the call view receives
 * onChange and the drafts.
 */
import { type ApplicationDetail, stepPercent } from '../../../../model/hiring/review'
import { type CallStep as CallStepOf, isCallStep, type JobStep } from '../../../../model/hiring/steps'
import { Tabs } from '../../../ui/tabs'
import { useKeptState } from '../../../ui/use-kept-state'
import { CallStep } from '../meetings/call-step'
import type { ReviewProps } from '../review-props'
import type { Drafts } from '../scores/use-drafts'
import { FormAnswers } from './form-answers'
import { StepAnswers } from './step-answers'

interface AnswerTabsProps extends ReviewProps {
  drafts: Drafts
}

/** What they answered: the form, and each step. */
export function AnswerTabs({ review, onChange, drafts }: AnswerTabsProps) {
  const [tab, setTab] = useKeptState('hiring.cand.tab', 'form')
  const steps = stepsOf(review)
  // The kept tab may name a step that this application doesn't have. Then step is undefined, and
  // both the tab bar and the content fall back to the form.
  const step = steps.find(({ id }) => id === tab)
  return (
    <>
      <div data-tour="hv-steps">
        <Tabs
          arrows
          variant="underline"
          label="Answers"
          value={step ? tab : 'form'}
          onChange={setTab}
          tabs={[
            { id: 'form', label: 'Form' },
            ...steps.map(one => ({ id: one.id, label: <StepTab step={one} review={review} /> })),
          ]}
        />
      </div>
      <div key={tab} data-tour="hv-answers" className="vkx-fade-in mt-5">
        {!step && <FormAnswers review={review} />}
        {step && !isCallStep(step) && <StepAnswers review={review} step={step} />}
        {step && isCallStep(step) && (
          <CallStep step={step} review={review} onChange={onChange} drafts={drafts} />
        )}
      </div>
    </>
  )
}

/** With the calls for which the job got a step after they had applied. */
function stepsOf({ job: { steps }, calls }: ApplicationDetail): JobStep[] {
  // A call adds a step if it isn't cancelled, the job has no step with its id, and it is the first
  // such call for that id. Of a cancelled and two planned calls for one step, the first planned
  // one counts, so the step gets one tab.
  const later = calls.filter(
    ({ stepId, status }, at) =>
      status !== 'cancelled' &&
      !steps.some(({ id }) => id === stepId) &&
      calls.findIndex(call => call.stepId === stepId && call.status !== 'cancelled') === at,
  )
  // Added steps come after the job's own and have no blocks, as a call holds just the id and title
  // needed here.
  return [
    ...steps,
    ...later.map(({ stepId: id, stepTitle: t }): CallStepOf => ({ id, t, kind: 'call', blocks: [] })),
  ]
}

function StepTab({ step, review: { answers } }: { step: JobStep; review: ApplicationDetail }) {
  const percent = stepPercent(answers, step.id)
  // Calls, and steps without a pass mark, use 0, so a percentage of 0 or more shows as good. A
  // step whose percentage is undefined shows its title alone.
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
