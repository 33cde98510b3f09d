/*
 * Shows the wizard's name and hours for editing, and puts the same answers into words.
 * `NumbersStep` writes through the wizard's `set` and `setName`, and `InWords` reads the resulting
 * body, so the sentence follows each change.
 */
import { toServerPattern } from '../../../../model/time/pattern-forms'
import { patternJudging, patternSummary } from '../../../../model/time/pattern-words'
import type { EditedPattern } from '../../../../model/time/work-pattern'
import { onClock } from '../../../core/own-clock'
import { Field } from '../../../ui/form/field'
import { FormInput } from '../../../ui/form/form-entries'
import { MoreOptions } from '../../../ui/form/more-options'
import type { PatternsBoard } from '../board'
import { ArrangementFields } from './arrangement-fields'
import { PatternOptions } from './pattern-options'
import type { Wizard } from './use-pattern-wizard'

/** A pattern's name and hours. */
export function NumbersStep({ board, wizard }: { board: PatternsBoard; wizard: Wizard }) {
  // The name and the body live in the wizard and not in this step. `isNamedByAnswers` does no more
  // here than show the hint; the input gets the current name either way.
  const { body, set, name, setName, isNamedByAnswers } = wizard
  return (
    <>
      <Field label="Name" hint={isNamedByAnswers && 'Made from your answers. Type to change it.'}>
        <FormInput value={name} maxLength={60} onChange={setName} />
      </Field>
      <ArrangementFields board={board} body={body} set={set} />
      <MoreOptions>
        <PatternOptions body={body} set={set} />
      </MoreOptions>
    </>
  )
}

/** What the answers come to, in sight above the buttons while they change. */
export function InWords({ board, body }: { board: PatternsBoard; body: EditedPattern }) {
  // The two lines read different shapes: the summary takes the body as it is edited, while the
  // judging takes the pattern converted with the board's shifts. The conversion runs at each
  // render, so it can't lag behind the edits. `aria-live="polite"` has screen readers announce the
  // new wording without interrupting.
  const stored = toServerPattern(body, board.shifts)
  return (
    <p aria-live="polite" className="w-full text-sm max-sm:order-last max-sm:mb-1 sm:order-first">
      <strong className="font-semibold">{onClock(patternSummary(body, board.weekStart, board.names))}</strong>
      <span className="block text-compact text-muted">
        {onClock(patternJudging(stored, board.weekStart))}
      </span>
    </p>
  )
}
