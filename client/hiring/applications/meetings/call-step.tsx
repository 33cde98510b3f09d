/*
 * Shows the call booked for one step and whether the applicant came, and adds the panel's scorer
 * once their attendance is marked.
 */
import { callWhenText } from '../../../../model/hiring/call-times'
import type { CallStep as Step } from '../../../../model/hiring/steps'
import { TitledCard } from '../../../ui/titled-card'
import type { ReviewProps } from '../review-props'
import { Scorer } from '../scores/scorer'
import type { Drafts } from '../scores/use-drafts'

interface CallStepProps extends ReviewProps {
  step: Step
  drafts: Drafts
}

/** The live call of a step, which its panel scores once the applicant came. */
export function CallStep({ review, onChange, step, drafts }: CallStepProps) {
  // Cancelled calls are passed over, so a step whose only call was cancelled reads as not booked.
  // If several are left, the first one counts.
  const call = review.calls.find(({ stepId, status }) => stepId === step.id && status !== 'cancelled')
  // A call can have several people, so attendance is looked up by this application's id. Without
  // an entry, neither the attendance line nor the scorer appears.
  const person = call?.people.find(({ applicationId }) => applicationId === review.row.id)
  return (
    <div className="grid gap-4">
      <TitledCard title={step.t || 'Live call'}>
        <div className="grid gap-1 text-sm">
          <p>
            {call
              ? [callWhenText(call.startsAt, call.minutes), call.groupName && `${call.groupName} group`]
                  .filter(Boolean)
                  .join(' · ')
              : 'No call booked yet.'}
          </p>
          {person && <p className="text-muted">{CAME[String(person.attended)]}</p>}
        </div>
      </TitledCard>
      {person?.attended && (
        <Scorer
          review={review}
          onChange={onChange}
          drafts={drafts}
          step={step.id}
          title="Panel score for the call"
        />
      )}
    </div>
  )
}

/**
 * The keys are what `String(attended)` gives, so an attendance not marked yet finds its text under
 * "undefined" just as true and false find theirs.
 */
const CAME: Record<string, string> = {
  true: 'They came.',
  false: "They didn't come.",
  undefined: 'Mark attendance on Interviews after the call.',
}
