/*
 * Edits one step of the journey draft in a side panel. There is no form state or submit: each
 * field reads the step it's given and hands a partial change to a shared setter, which merges it
 * over the step and passes the whole to the builder. The new draft then comes back down as props.
 * Users without design rights see the same fields disabled, and get no Delete or Duplicate.
 */
import { useEffect, useRef } from 'react'
import type { JourneyStep } from '../../../../model/journeys/journey'
import { stepDueText } from '../../../../model/journeys/step-words'
import { stageTitleOf, stepKindOf } from '../../../../model/journeys/vocabulary'
import { Button } from '../../../ui/button'
import { NumberInput } from '../../../ui/form/number-input'
import { TipField } from '../../../ui/form/tip-field'
import { TextArea } from '../../../ui/input'
import { ToggleRow } from '../../../ui/inputs/toggle-row'
import { KindIcon } from '../../../ui/workplace/palette'
import { PanelFrame } from '../../../ui/workplace/panel-frame'
import { stepLook } from '../step-kinds'
import { CheckFields } from './check-fields'
import { CourseField } from './course-field'
import { DueField } from './due-field'
import { KindAndOwner } from './kind-and-owner'
import { MoreStepOptions } from './more-step-options'
import type { StepFieldsProps } from './step-fields-props'
import { StepNotes } from './step-notes'

/**
 * Upper bound for the repeat count, which applies to practice steps; the lower bound is 1, and an
 * emptied box counts as 1 as well.
 */
const MOST_TIMES = 50

/** Everything about one step; what is changed is part of the journey at once. */
export function StepEditor({ step, builder }: Omit<StepFieldsProps, 'set'>) {
  const { draft, canDesign, show, changeStep, copyStep, deleteStep } = builder
  // Worked out from the step on every render, so a change of kind shows or hides the repeat count
  // at once.
  const kind = stepKindOf(step)
  // Sends changeStep a complete step: the one rendered, with the part laid over it. Fields that
  // change together belong in one call, because a second call before the next render would start
  // from the same old step.
  const fields = { step, builder, set: (part: Partial<JourneyStep>) => changeStep({ ...step, ...part }) }
  return (
    <PanelFrame
      icon={<KindIcon {...stepLook(kind)} />}
      title="Edit step"
      tour="training.templates.step"
      hint={`${stageTitleOf(draft.stages, step.stage)} · ${stepDueText(step)}`}
      closeLabel="Close the step editor"
      onClose={() => show({ openStep: '' })}
      remove={canDesign ? { label: 'Delete', run: () => deleteStep(step) } : undefined}
      more={
        canDesign && (
          <Button variant="ghost" onClick={() => copyStep(step)}>
            Duplicate
          </Button>
        )
      }
    >
      <div data-tour="jb-step-editor" className="grid grid-cols-1 gap-5">
        <NameField {...fields} />
        <KindAndOwner {...fields} />
        <DueField {...fields} />
        {kind === 'practice' && (
          <TipField label="How many times">
            <NumberInput
              step={1}
              min={1}
              emptyAs={1}
              max={MOST_TIMES}
              value={step.count || 1}
              suffix="They log each one."
              disabled={!canDesign}
              onChange={(count = 1) => fields.set({ count })}
            />
          </TipField>
        )}
        <CourseField {...fields} />
        <CheckFields {...fields} />
        <ToggleRow
          label="Optional"
          hint="Can be skipped without holding up the plan."
          on={step.optional}
          disabled={!canDesign}
          onChange={optional => fields.set({ optional })}
        />
        <StepNotes step={step} role={draft.roles.find(({ id }) => id === step.track)} />
        <MoreStepOptions {...fields} />
      </div>
    </PanelFrame>
  )
}

const EXAMPLES: Partial<Record<string, string>> = {
  meeting: 'e.g. Kick-off: the role and the first month',
  gate: 'e.g. Ready to work alone',
}

/** A step without a name asks for one. */
function NameField({ step, builder, set }: StepFieldsProps) {
  const box = useRef<HTMLTextAreaElement>(null)
  const isUnnamed = !step.t
  // Depends on whether the name is empty, not on its text, so typing doesn't call for focus again.
  // It runs on opening, and when a name is emptied or first filled. Without preventScroll the
  // browser would scroll the box into view as it takes focus.
  useEffect(() => {
    if (isUnnamed) box.current?.focus({ preventScroll: true })
  }, [isUnnamed])
  return (
    <TipField label="What happens">
      <TextArea
        ref={box}
        rows={2}
        className="min-h-16"
        maxLength={200}
        value={step.t}
        disabled={!builder.canDesign}
        placeholder={EXAMPLES[stepKindOf(step)] ?? 'e.g. Shadow 10 live calls'}
        onChange={({ target }) => set({ t: target.value.replaceAll('\n', ' ') })}
      />
    </TipField>
  )
}
