/*
 * Keeps a draft of the journey while somebody edits it, and hands it to save only from the button
 * of the form. The journey in hand is the value of usePart, and the rest of the draft is taken
 * from the setup once. Opening a step or a phase replaces the whole screen with its editor, and
 * what that editor reports goes back into the same value. The cards hold no state of their own:
 * they read the draft and pass clicks up, so a move or an edit shows in the list at once but still
 * waits for the save.
 */
import { ChevronDown, ChevronUp, Plus } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { type JourneyChange, MOST_OWN_STEPS, MOST_PHASES } from '../../../model/leads/setup'
import { plural } from '../../../model/words'
import { Button } from '../../ui/button'
import { LinkButton } from '../../ui/form/link-button'
import { InfoTip } from '../../ui/info-tip'
import { Row } from '../../ui/layout'
import { ICON_BUTTON } from '../../ui/toolbar'
import {
  type DraftPhase,
  type DraftStep,
  draftOf,
  type JourneyDraft,
  lastPhase,
  mayAddPhase,
  mayAddStep,
  stepsIn,
  usualJourney,
  withStepMoved,
} from './journey-draft'
import { newLocalId } from './new-local-id'
import type { PartProps } from './part-props'
import { PhaseEditor } from './phase-editor'
import { SetupForm } from './setup-form'
import { SetupScreen } from './setup-screen'
import { triesOf } from './setup-words'
import { StepEditor } from './step-editor'
import { usePart } from './use-part'

export function JourneySetup({ setup, head, onSaved }: PartProps) {
  // The initialiser runs on the first render alone, so a setup that arrives later doesn't replace
  // the draft under somebody's hands.
  const [start] = useState(() => draftOf(setup, triesOf(setup)))
  const { value, setValue, form, save } = usePart('journey', () => start.journey, { onSaved })
  // Helpers such as stepsIn and mayAddPhase take a whole draft. Putting the current value over the
  // starting journey makes them count unsaved changes too.
  const draft = { ...start, journey: value }
  // A step or a phase that is set here opens its editor, and with neither the list shows. A new
  // one is held only here, outside the journey, until its editor reports back.
  const [step, setStep] = useState<DraftStep>()
  const [phase, setPhase] = useState<DraftPhase>()
  // Clears both, so the same function serves either editor. The journey in hand isn't touched, and
  // closing without onDone adds nothing to it.
  const close = () => {
    setStep(undefined)
    setPhase(undefined)
  }
  const editor = {
    ...{ draft, backTo: head.title, onClose: close },
    // Takes the entire journey rather than just the edited piece, then returns to the list. The
    // toast reminds people that nothing is applied yet.
    onDone(journey: JourneyChange, told: string) {
      setValue(journey)
      close()
      toast(`${told} Save the journey to apply it.`)
    },
  }
  // These returns have to come after all the hooks, since React needs the same hooks in the same
  // order on each render. The step editor also gets setValue directly as onMoves, which changes
  // the journey without closing the editor.
  if (step) return <StepEditor {...editor} first={step} inStep={setup.inStep} onMoves={setValue} />
  if (phase) return <PhaseEditor {...editor} first={phase} />

  // The last phase isn't among value.phases, so it gets a section of its own below them. With
  // three phases in the list it is number 4.
  const last = lastPhase(draft)
  // The Undo action holds the value from the render in which the link was clicked, so it brings
  // back the whole journey as it stood before the reset, unsaved edits included.
  const resetJourney = () => {
    setValue(usualJourney(draft))
    toast('Back to the default journey. Your own steps stay. Save to apply.', {
      action: { label: 'Undo', onClick: () => setValue(value) },
    })
  }
  return (
    <SetupScreen {...head}>
      <SetupForm {...form} label="Save the journey" onSave={() => save(value, 'Journey and steps saved.')}>
        <p className="flex items-center gap-1 text-muted text-sm">
          The order the team sees on Journey.
          <InfoTip>
            Automatic steps can be renamed and moved between phases, but not removed: leads reach them from
            what happens on calls and meetings.
          </InfoTip>
        </p>
        {value.phases.map((one, place) => (
          <PhaseCard
            key={one.id}
            place={place}
            phase={one}
            draft={draft}
            inStep={setup.inStep}
            onEdit={() => setPhase(one)}
            onOpen={setStep}
            onMove={(moved, by) => setValue(withStepMoved(draft, moved, by))}
          />
        ))}
        {mayAddPhase(draft) ? (
          <div className="flex flex-wrap items-center gap-3 rounded-lg border border-line-strong border-dashed p-4">
            <Button
              variant="outline"
              size="sm"
              onClick={() => setPhase({ id: newLocalId('p'), t: '', goal: '' })}
            >
              <Plus /> Add a phase
            </Button>
            <p className="text-compact text-muted">
              For a stage of your own, like Proposal or Onboarding. Up to {MOST_PHASES} before {last.t}.
            </p>
          </div>
        ) : (
          <p className="text-compact text-muted">
            {MOST_PHASES} phases before {last.t} is the most. Remove one to add another.
          </p>
        )}
        <section
          aria-label={`Phase ${value.phases.length + 1}: ${last.t}`}
          className="rounded-lg border border-line bg-card"
        >
          <PhaseHead
            number={value.phases.length + 1}
            phase={{ ...last, goal: `${last.goal} Always the last phase.` }}
            edit="Rename the last phase"
            onEdit={() => setPhase(last)}
          />
        </section>
        <p className="text-sm">
          <LinkButton quiet onClick={resetJourney}>
            Go back to the default journey
          </LinkButton>
        </p>
      </SetupForm>
    </SetupScreen>
  )
}

interface PhaseCardProps {
  /**
   * Counts from 0 while people see numbers from 1. Only the card at 0 carries the data-tour mark,
   * so it appears once on the screen.
   */
  place: number
  phase: DraftPhase
  draft: JourneyDraft
  /**
   * Leads by step id. A step without an entry counts as 0 through the default in aboutStep.
   */
  inStep: Record<string, number>
  onEdit(): void
  onOpen(step: DraftStep): void
  /**
   * Up is -1 and down is 1. The arrows are disabled at the two ends of the phase, so a click never
   * asks to go past them.
   */
  onMove(step: DraftStep, by: 1 | -1): void
}

function PhaseCard({ place, phase, draft, inStep, onEdit, onOpen, onMove }: PhaseCardProps) {
  const steps = stepsIn(draft, phase.id)
  // Asked of the whole draft and not of this phase, so the add buttons of all cards switch off
  // together.
  const isFull = !mayAddStep(draft)
  // The new step is to follow the last one here: after steps a and b, its after is b's id, and in
  // a phase with no steps it is empty.
  const addStep = () =>
    onOpen({ id: newLocalId('c'), ph: phase.id, t: '', btn: '', hint: '', after: steps.at(-1)?.id ?? '' })
  return (
    <section
      aria-label={`Phase ${place + 1}: ${phase.t}`}
      data-tour={place ? undefined : 'setup-form'}
      className="overflow-clip rounded-lg border border-line bg-card"
    >
      <PhaseHead number={place + 1} phase={phase} edit={`Edit the ${phase.t} phase`} onEdit={onEdit} />
      {steps.map((step, at) => (
        <div key={step.id} className="flex items-center border-line border-t pr-2">
          <Row className="min-w-0 grow" onClick={() => onOpen(step)}>
            <span className="min-w-0 grow">
              <span className="block font-medium text-sm">{step.t}</span>
              <span className="block text-compact text-muted">{aboutStep(step, inStep[step.id])}</span>
            </span>
          </Row>
          <button
            type="button"
            aria-label={`Move ${step.t} up`}
            disabled={at === 0}
            onClick={() => onMove(step, -1)}
            className={ICON_BUTTON}
          >
            <ChevronUp aria-hidden="true" />
          </button>
          <button
            type="button"
            aria-label={`Move ${step.t} down`}
            disabled={at === steps.length - 1}
            onClick={() => onMove(step, 1)}
            className={ICON_BUTTON}
          >
            <ChevronDown aria-hidden="true" />
          </button>
        </div>
      ))}
      <div className="grid justify-items-start gap-3 border-line border-t px-4 py-3">
        {!steps.length && (
          <p className="text-compact text-muted">
            No steps here yet. Add one, or move a step in from its edit screen.
          </p>
        )}
        <Button variant="ghost" size="sm" disabled={isFull} onClick={addStep} className="-ml-3">
          {isFull ? (
            `${MOST_OWN_STEPS} of your own steps is the most`
          ) : (
            <>
              <Plus /> Add a step
            </>
          )}
        </Button>
      </div>
    </section>
  )
}

/**
 * False and empty pieces are filtered out before joining, so no stray dots remain. Your own step
 * with no leads and no hint reads just "Your step", and an automatic step never shows a count.
 */
const aboutStep = ({ usual, hint }: DraftStep, leads = 0) =>
  [usual ? 'Automatic' : 'Your step', !usual && leads > 0 && plural(leads, 'lead'), hint]
    .filter(Boolean)
    .join(' · ')

interface PhaseHeadProps {
  number: number
  phase: DraftPhase
  /**
   * The label for screen readers, needed because the visible text of each of these buttons is the
   * same "Edit".
   */
  edit: string
  onEdit(): void
}

const PhaseHead = ({ number, phase: { t, goal }, edit, onEdit }: PhaseHeadProps) => (
  <div className="flex items-start gap-3 px-4 py-3">
    <span className="num mt-0.5 grid size-6 shrink-0 place-items-center rounded-full bg-violet-soft font-medium text-violet-ink text-xs">
      {number}
    </span>
    <div className="min-w-0 grow">
      <h2 className="break-words font-semibold text-base">{t}</h2>
      <p className="text-compact text-muted">{goal || 'No description yet.'}</p>
    </div>
    <Button variant="outline" size="sm" aria-label={edit} onClick={onEdit}>
      Edit
    </Button>
  </div>
)
