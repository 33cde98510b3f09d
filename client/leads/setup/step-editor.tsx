/*
 * Edits one step of the journey, either an automatic one or one of the company's own. The usual
 * field tells them apart: it holds the built-in name, button and phase, and decides which fields
 * appear. Edits live in local state until the form is submitted, when applyStepEdit makes them
 * into a change for onDone. Only the company's own steps can be removed, and the choice of where
 * their leads go doesn't wait for that submit but leaves through onMoves straight away.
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
  applyStepEdit,
  type DraftStep,
  type JourneyDraft,
  orderedSteps,
  phaseTitle,
  usualButton,
  withoutStep,
} from './journey-draft'
import { SetupCard } from './setup-card'
import { SetupForm } from './setup-form'
import { SetupScreen } from './setup-screen'

interface StepEditorProps {
  draft: JourneyDraft
  /**
   * The step as it was on opening. If it has neither usual nor a name, the screen calls it a new
   * step.
   */
  first: DraftStep
  backTo: string
  /** how many leads stand on each of the company's own steps */
  inStep: Record<string, number>
  /** where the leads of a removed step go, which is kept at once */
  onMoves(journey: JourneyChange): void
  onDone(journey: JourneyChange, told: string): void
  onClose(): void
}

/**
 * Keeps the props in one piece as well, because RemoveStep takes the same set.
 */
export function StepEditor(props: StepEditorProps) {
  const { draft, first, backTo, inStep, onDone, onClose } = props
  // a button that follows the name stays empty, so that it goes on following it
  const [step, setStep] = useState({ ...first, btn: first.btn === usualButton(first.t) ? '' : first.btn })
  const [error, setError] = useState('')
  useBackLayer(true, onClose)
  // Leaves the error alone, unlike the name field, which clears it first: the only error here is
  // about the name, so no other field can solve it.
  const change = (fields: Partial<DraftStep>) => setStep(now => ({ ...now, ...fields }))
  const { t, btn, hint, ph, after, usual } = step
  // A name of nothing but spaces counts as missing. The trimmed name also feeds the button's
  // placeholder and the “Move to” line while it's being typed.
  const name = t.trim()
  // A new step isn't in the draft yet, so there's nothing to remove. Leads standing on a step
  // bring up the removal even if the draft no longer lists it.
  const isKnown = draft.journey.custom.some(({ id }) => id === step.id)
  // The name is the one thing that is required. An empty button is allowed and passed on as it is,
  // since it means that the button follows the name.
  const done = () => {
    if (name) onDone(applyStepEdit(draft, step), 'Changed.')
    else setError('Give the step a name.')
  }
  // The title looks at the step as it was on opening, not at the typed name. SetupScreen keys its
  // page by the title, so going from “New step” to “Your step” at the first letter would remount
  // the form and lose the edit.
  return (
    <SetupScreen
      title={usual ? 'Edit a step' : first.t ? 'Your step' : 'New step'}
      back={{ to: backTo, go: onClose }}
    >
      <SetupForm label="Done" error={error} onSave={done} onCancel={onClose}>
        <SetupCard>
          <TipField
            label="Step name"
            tip={
              usual &&
              'Automatic step: leads move in and out of it by what happens on calls and meetings. You can rename it and move it to another phase.'
            }
          >
            <FormInput
              autoFocus
              maxLength={40}
              value={t}
              onChange={typed => {
                // Takes the message away as soon as the name is touched; the next submit checks it
                // again.
                setError('')
                change({ t: typed })
              }}
            />
          </TipField>
          {usual && <Default text={usual.t} />}
          <TipField
            label="Button"
            tip={
              !usual &&
              'Tapped when the step is done. The lead then goes on to the next step after this one, or back to the automatic journey.'
            }
          >
            <FormInput
              maxLength={40}
              placeholder={usual ? undefined : usualButton(name || 'step name')}
              value={btn}
              onChange={typed => change({ btn: typed })}
            />
          </TipField>
          {usual && <Default text={usual.btn.replace('{fn}', 'Name')} />}
          <TipField label="Guidance for the team" tip="One or two sentences on what to do at this step.">
            <FormTextArea rows={2} maxLength={200} value={hint} onChange={typed => change({ hint: typed })} />
          </TipField>
          <div className="grid gap-4 sm:grid-cols-2">
            <Field
              label="Phase"
              hint={usual && usual.ph !== ph ? `Moved from ${phaseTitle(draft, usual.ph)}.` : undefined}
            >
              <NativeSelect className={FORM_ENTRY} value={ph} onChange={id => change({ ph: id })}>
                {draft.journey.phases.map(phase => (
                  <option key={phase.id} value={phase.id}>
                    {phase.t}
                  </option>
                ))}
              </NativeSelect>
            </Field>
            {!usual && (
              <Field label="Comes after">
                <NativeSelect className={FORM_ENTRY} value={after} onChange={id => change({ after: id })}>
                  <option value="">Anywhere (move leads in by hand)</option>
                  {orderedSteps(draft)
                    .filter(other => other.id !== step.id)
                    .map(other => (
                      <option key={other.id} value={other.id}>
                        {phaseTitle(draft, other.ph)} · {other.t}
                      </option>
                    ))}
                </NativeSelect>
              </Field>
            )}
          </div>
          {!usual && (
            <p className="text-compact text-muted">
              Leads at the step before get a “Move to: {name || 'this step'}” button.
            </p>
          )}
        </SetupCard>
        {!usual && (isKnown || inStep[step.id]) && <RemoveStep {...props} />}
      </SetupForm>
    </SetupScreen>
  )
}

/**
 * Shows the built-in text under a field, so that it can be found again after a rename. A button's
 * text may hold {fn}, which the caller fills with “Name”: “Call {fn}” would read “Call Name”.
 */
const Default = ({ text }: { text: string }) => (
  <p className="-mt-2.5 text-compact text-muted">Default: {text}</p>
)

/**
 * Works from the step's id and the draft, so unsaved edits in the form above have no effect on a
 * removal.
 */
function RemoveStep({ draft, first: { id }, inStep, onMoves, onDone }: StepEditorProps) {
  // No entry means no leads. At 0 the select for their target is left out, and withoutStep is told
  // so by its last argument.
  const leads = inStep[id] ?? 0
  const { journey } = draft
  // The select has no state of its own. It reads journey.moves, and a choice sends a copy with
  // only this step's entry replaced to onMoves, so the new target shows once the changed draft
  // comes back. No entry reads as the automatic journey, and the step itself is filtered out, as
  // its leads can't move to a step that is going away.
  return (
    <SetupCard>
      {leads > 0 && (
        <Field
          label={`${plural(leads, 'lead')} ${leads === 1 ? 'is' : 'are'} in this step. If you remove it, move them to:`}
        >
          <NativeSelect
            className={FORM_ENTRY}
            value={journey.moves[id] ?? ''}
            onChange={target => onMoves({ ...journey, moves: { ...journey.moves, [id]: target } })}
          >
            <option value="">The automatic journey</option>
            {journey.custom
              .filter(other => other.id !== id)
              .map(other => (
                <option key={other.id} value={other.id}>
                  {other.t}
                </option>
              ))}
          </NativeSelect>
        </Field>
      )}
      <p className="text-sm">
        <LinkButton onClick={() => onDone(withoutStep(draft, id, leads > 0), 'Step removed.')}>
          Remove this step
        </LinkButton>
      </p>
    </SetupCard>
  )
}
