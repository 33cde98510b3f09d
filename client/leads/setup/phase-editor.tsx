/*
 * Edits one phase of the lead journey, or adds one, on a screen of its own. The editor keeps the
 * phase and its place in local state and leaves the draft alone until the form is submitted; then
 * phaseProblem checks it and applyPhaseEdit makes the change that goes to onDone. Removing takes a
 * second path to the same onDone, built from the draft and a target phase, so what was typed in
 * the form plays no part in it.
 */
import { useState } from 'react'
import type { JourneyChange } from '../../../model/leads/setup'
import { plural } from '../../../model/words'
import { useBackLayer } from '../../ui/back-layer'
import { Field } from '../../ui/form/field'
import { FormInput, FormTextArea } from '../../ui/form/form-entries'
import { LinkButton } from '../../ui/form/link-button'
import { NativeSelect } from '../../ui/form/native-select'
import { TipField } from '../../ui/form/tip-field'
import { FORM_ENTRY } from '../../ui/input'
import {
  applyPhaseEdit,
  type DraftPhase,
  type JourneyDraft,
  lastPhase,
  phaseProblem,
  removePhaseEdit,
  stepsIn,
} from './journey-draft'
import { SetupCard } from './setup-card'
import { SetupForm } from './setup-form'
import { SetupScreen } from './setup-screen'

interface PhaseEditorProps {
  draft: JourneyDraft
  /**
   * The phase as it was on opening. An id that the draft doesn't list makes it a new phase, unless
   * it's the last one.
   */
  first: DraftPhase
  backTo: string
  onDone(journey: JourneyChange, told: string): void
  onClose(): void
}

export function PhaseEditor({ draft, first, backTo, onDone, onClose }: PhaseEditorProps) {
  const { phases } = draft.journey
  const place = phases.findIndex(({ id }) => id === first.id)
  const isLast = first.id === 'customer'
  // The last phase is known by its fixed id and must be ruled out first, or its missing place
  // would make it look new.
  const isNew = !isLast && place < 0
  const others = phases.filter(({ id }) => id !== first.id)
  const [phase, setPhase] = useState(first)
  // An empty string means first place. With phases A, B and C, a new one starts after C and B
  // starts after A; for A the lookup is phases[-1], which is undefined, so it starts at the empty
  // choice.
  const [after, setAfter] = useState((isNew ? phases.at(-1) : phases[place - 1])?.id ?? '')
  const [error, setError] = useState('')
  useBackLayer(true, onClose)
  // An edit takes the old error away, since it may no longer hold; the next submit checks again.
  const change = (fields: Partial<DraftPhase>) => {
    setError('')
    setPhase(now => ({ ...now, ...fields }))
  }
  // The check runs on submit only. While it finds a problem, the editor stays open with its text
  // and nothing reaches onDone.
  const done = () => {
    const problem = phaseProblem(draft, phase)
    if (problem) setError(problem)
    else onDone(applyPhaseEdit(draft, phase, after), isNew ? 'Phase added.' : 'Changed.')
  }
  // The title doesn't depend on the typed name. SetupScreen uses it as the key of its page, so a
  // title that changed while typing would remount the form and lose what was entered.
  return (
    <SetupScreen
      title={isNew ? 'New phase' : isLast ? 'The last phase' : 'Edit phase'}
      back={{ to: backTo, go: onClose }}
    >
      <SetupForm label={isNew ? 'Add the phase' : 'Done'} error={error} onSave={done} onCancel={onClose}>
        <SetupCard>
          <Field label="Phase name">
            <FormInput
              autoFocus
              maxLength={24}
              placeholder="E.g. Proposal"
              value={phase.t}
              onChange={t => change({ t })}
            />
          </Field>
          <TipField
            label="What the team does here"
            tip="One sentence. It sits at the top of this phase on the Journey screen."
          >
            <FormTextArea
              rows={2}
              maxLength={140}
              placeholder="E.g. Send the quote and agree the price."
              value={phase.goal}
              onChange={goal => change({ goal })}
            />
          </TipField>
          {isLast ? (
            <p className="text-compact text-muted">
              This is always the last phase. A lead arrives here when its first payment is marked.
            </p>
          ) : (
            <Field label="Comes after">
              <NativeSelect className={FORM_ENTRY} value={after} onChange={setAfter}>
                <option value="">Nothing: make it the first phase</option>
                <PhaseOptions phases={others} />
              </NativeSelect>
            </Field>
          )}
        </SetupCard>
        {!isNew && !isLast && <RemovePhase draft={draft} phase={first} others={others} onDone={onDone} />}
      </SetupForm>
    </SetupScreen>
  )
}

const PhaseOptions = ({ phases }: { phases: DraftPhase[] }) =>
  phases.map(({ id, t }) => (
    <option key={id} value={id}>
      {t}
    </option>
  ))

interface RemovePhaseProps extends Pick<PhaseEditorProps, 'draft' | 'onDone'> {
  phase: DraftPhase
  others: DraftPhase[]
}

/**
 * Rendered only for a phase that is in the draft and isn't the last, so its place is 0 or more.
 */
function RemovePhase({ draft, phase: { id }, others, onDone }: RemovePhaseProps) {
  const place = draft.journey.phases.findIndex(phase => phase.id === id)
  // Starts at the phase just before, as others lacks the removed one. Removing B from A, B, C
  // gives others[0], which is A; removing A finds nothing at others[-1] and falls back on B.
  const [target, setTarget] = useState((others[place - 1] ?? others[0])?.id ?? '')
  const steps = stepsIn(draft, id).length
  // Comes after the hooks, because React needs them to run in the same order on each render. A
  // lone phase can't go, as its steps would have no phase to move to.
  if (!others.length)
    return (
      <SetupCard>
        <p className="text-compact text-muted">
          This is the only phase before {lastPhase(draft).t}, so it stays. Rename it instead.
        </p>
      </SetupCard>
    )
  // Without steps there's no select, yet the starting target is still handed to removePhaseEdit.
  return (
    <SetupCard>
      {steps > 0 ? (
        <Field
          label={`If you remove it, its ${plural(steps, 'step')} ${steps === 1 ? 'moves' : 'move'} (with every lead in them) to:`}
        >
          <NativeSelect className={FORM_ENTRY} value={target} onChange={setTarget}>
            <PhaseOptions phases={others} />
          </NativeSelect>
        </Field>
      ) : (
        <p className="text-compact text-muted">It has no steps, so nothing moves.</p>
      )}
      <p className="text-sm">
        <LinkButton onClick={() => onDone(removePhaseEdit(draft, id, target), 'Phase removed.')}>
          Remove this phase
        </LinkButton>
      </p>
    </SetupCard>
  )
}
