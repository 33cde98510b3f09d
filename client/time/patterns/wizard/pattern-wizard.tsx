/*
 * Shows the pattern wizard as one modal whose title, content and buttons follow the current step.
 * `usePatternWizard` owns the answers and the step, and the dialog hands that one object to
 * whichever step is on screen, so answers survive going back and forth. The main button runs
 * `next`, which moves on or saves; after a save, the callback given to the hook closes the dialog.
 */
import { ArrowLeft } from 'lucide-react'
import { Button } from '../../../ui/button'
import { DialogFooter } from '../../../ui/dialog'
import { DialogFor } from '../../../ui/dialog-for'
import { FormModal } from '../../../ui/form/form-modal'
import { mergeClasses } from '../../../ui/merge-classes'
import type { PatternsBoard } from '../board'
import { KindStep } from './kind-step'
import { InWords, NumbersStep } from './numbers-step'
import type { WizardStart } from './pattern-draft'
import { PeopleStep } from './people-step'
import { usePatternWizard, type Wizard, type WizardStep } from './use-pattern-wizard'

interface PatternWizardProps {
  board: PatternsBoard
  /** none keeps it closed */
  start?: WizardStart
  onClose(): void
  onDone(): void
}

/** Makes a pattern in three questions, or changes one in two. */
export function PatternWizard({ start, ...rest }: PatternWizardProps) {
  // `WizardDialog` needs a real `start`, because its hook reads `start.from` for its first state.
  // `DialogFor` stands between them and supplies the value together with the open flag.
  return (
    <DialogFor value={start}>
      {(shown, open) => <WizardDialog {...rest} start={shown} open={open} />}
    </DialogFor>
  )
}

type Texts = Record<WizardStep, [title: string, line: string]>

const NEW_TEXTS: Texts = {
  kind: ['What kind of arrangement is this?', 'Pick the closest. Everything can be changed after.'],
  numbers: ['The numbers that matter', 'Only what this arrangement needs. The rest has sensible defaults.'],
  people: ['Who is it for, and from when?', 'Choose people, or a whole group, and the day it starts.'],
}
/**
 * The `kind` text is inherited to complete the record; an edit starts at `numbers` and has no
 * `kind` step that would show it.
 */
const EDIT_TEXTS: Texts = {
  ...NEW_TEXTS,
  numbers: ['Change the pattern', "Change what's needed. Past days keep the old version."],
  people: ['From when?', "Days before this keep the old version, so closed months don't change."],
}

function WizardDialog({
  board,
  start,
  open,
  onClose,
  onDone,
}: Required<PatternWizardProps> & { open: boolean }) {
  // Runs after a save, in this order: the owner is told first, then the dialog closes. Dismissing
  // the modal calls `onClose` alone.
  const wizard = usePatternWizard(board, start, () => {
    onDone()
    onClose()
  })
  const { edited, step, place, count, back, next, saving, changes, problem } = wizard
  const [title, line] = (edited ? EDIT_TEXTS : NEW_TEXTS)[step]
  return (
    <FormModal open={open} onClose={onClose} size="xl" title={title} desc={line}>
      <StepMarks step={place + 1} of={count} />
      {step === 'kind' && <KindStep board={board} wizard={wizard} />}
      {step === 'numbers' && <NumbersStep board={board} wizard={wizard} />}
      {step === 'people' && <PeopleStep board={board} wizard={wizard} />}
      <DialogFooter error={problem} className="sm:flex-wrap">
        {step === 'numbers' && <InWords board={board} body={wizard.body} />}
        {back && (
          <Button variant="outline" onClick={back}>
            <ArrowLeft />
            Back
          </Button>
        )}
        <Button disabled={saving || changes.busy} onClick={next}>
          {nextWords(wizard)}
        </Button>
      </DialogFooter>
    </FormModal>
  )
}

/**
 * The order of the tests matters: an edit returns before `pick` is looked at, since it assigns
 * nobody. A new pattern with no one picked can still be saved, and the button says so.
 */
function nextWords({ isLast, saving, edited, pick, changes }: Wizard) {
  if (!isLast) return 'Next'
  if (saving) return 'Saving…'
  if (edited) return 'Save changes'
  return pick.keys.length ? (changes.action ?? 'Save') : 'Save, assign later'
}

/**
 * `step` counts from 1 and `place` from 0, so step 2 of 3 colours places 0 and 1 and leaves the
 * last one grey.
 */
const StepMarks = ({ step, of }: { step: number; of: number }) => (
  <div role="img" aria-label={`Step ${step} of ${of}`} className="flex gap-1.5">
    {Array.from({ length: of }, (_, place) => (
      <span
        key={place}
        className={mergeClasses(
          'h-1 w-8 rounded-full bg-surface transition-colors',
          place < step && 'bg-violet',
        )}
      />
    ))}
  </div>
)
