/*
 * Shows how a step gets confirmed and passes changes on through `set`. A checkpoint letter decides
 * first, whoever does the step; after that the owner does, and only a joiner's step offers a check
 * that can be switched. The reviewers and checkpoint letters come from the shared vocabulary, so
 * an entry added there is offered here too, under the words built when the module loads.
 */
import {
  CHECKPOINT_UNLOCKS,
  type CheckpointLetter,
  ownerLabel,
  REVIEWER_CHOICES,
  type ReviewerLetter,
} from '../../../../model/journeys/vocabulary'
import { FormInput } from '../../../ui/form/form-entries'
import { TipField } from '../../../ui/form/tip-field'
import { Switch } from '../../../ui/switch'
import { OfferedSelect } from './offered-select'
import type { StepFieldsProps } from './step-fields-props'

const REVIEWERS = Object.keys(REVIEWER_CHOICES) as ReviewerLetter[]
/**
 * `withWords` is declared further down; as a function declaration it can already be called while
 * these constants are set up.
 */
const CHECKERS = withWords(REVIEWERS, reviewer => `${REVIEWER_CHOICES[reviewer]} checks it`)
const GATES = Object.keys(CHECKPOINT_UNLOCKS) as CheckpointLetter[]
const GATE_WORDS = withWords(GATES, gate => CHECKPOINT_UNLOCKS[gate].label)

/** Who says that it's done: for a checkpoint, for a step of the joiner, and for anybody else's. */
export function CheckFields(props: StepFieldsProps) {
  // The letter is asked before the owner: a checkpoint whose owner is J still gets the signature
  // fields, not the joiner's switch.
  const { gate, owner } = props.step
  return (
    <div data-tour="jb-step-review">
      {gate ? (
        <SignatureFields {...props} />
      ) : owner === 'J' ? (
        <JoinerCheck {...props} />
      ) : (
        <p className="text-compact text-muted">
          Steps for the {ownerLabel(owner).toLowerCase()} are done when they tick them; no check needed.
        </p>
      )}
    </div>
  )
}

/**
 * Picking a signer also sends `review: true`, so a checkpoint with a signer counts as checked. L
 * and H are offered only where there are leads, though GATE_WORDS has words for them in either
 * case. The free text belongs to X alone, the letter whose meaning is written by hand.
 */
function SignatureFields({ step, builder, set }: StepFieldsProps) {
  const { canDesign, hasLeads } = builder
  const gate = step.gate || 'X'
  return (
    <div className="grid grid-cols-2 gap-3">
      <TipField label="Who signs it">
        <OfferedSelect
          words={REVIEWER_CHOICES}
          offered={REVIEWERS}
          disabled={!canDesign}
          value={step.reviewer}
          onChange={reviewer => set({ reviewer, review: true })}
        />
      </TipField>
      <TipField
        label="When signed, opens"
        tip="“The rest of VexoKX” is the access checkpoint: until it's signed, the joiner only sees Home and Onboarding."
      >
        <OfferedSelect
          words={GATE_WORDS}
          offered={hasLeads ? GATES : GATES.filter(one => one !== 'L' && one !== 'H')}
          disabled={!canDesign}
          value={gate}
          onChange={next => set({ gate: next })}
        />
      </TipField>
      {gate === 'X' && (
        <div className="col-span-2">
          <FormInput
            aria-label="What the checkpoint means"
            placeholder="What it means, e.g. Handles the till alone"
            maxLength={80}
            disabled={!canDesign}
            value={step.unlocks ?? ''}
            onChange={unlocks => set({ unlocks })}
          />
        </div>
      )}
    </div>
  )
}

function JoinerCheck({ step, builder, set }: StepFieldsProps) {
  const { course, review, reviewer } = step
  // A course overrules the check without clearing it. With `review` true and a course linked, the
  // switch is off and locked; once the course is taken away, the same `review` turns it on again.
  const isChecked = review && !course
  return (
    <div className="rounded-md border border-line px-4 py-3">
      <div className="flex items-center gap-4">
        <p className="min-w-0 grow text-sm">Check before the next step opens</p>
        <Switch
          aria-label="Needs a check"
          checked={isChecked}
          disabled={!builder.canDesign || course !== ''}
          onCheckedChange={on => set({ review: on })}
        />
      </div>
      {isChecked ? (
        <div className="mt-3">
          <OfferedSelect
            aria-label="Who checks it"
            words={CHECKERS}
            offered={REVIEWERS}
            disabled={!builder.canDesign}
            value={reviewer}
            onChange={next => set({ reviewer: next })}
          />
        </div>
      ) : (
        <p className="text-compact text-muted">
          {course ? "The course's pass mark decides." : "No check: it's done when they tick it."}
        </p>
      )}
    </div>
  )
}

/**
 * Object.fromEntries knows only string keys, so the cast restores the exact ones. It holds as long
 * as `keys` lists all of `Key`, which the callers ensure by passing the keys of the vocabulary's
 * own records.
 */
function withWords<Key extends string>(keys: Key[], wordsOf: (key: Key) => string) {
  return Object.fromEntries(keys.map(key => [key, wordsOf(key)])) as Record<Key, string>
}
