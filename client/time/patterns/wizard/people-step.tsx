/*
 * Asks who gets a pattern and from which day, under a short summary of the pattern itself. The
 * answers live in the wizard: the pickers read `pick` and `begin` and write back through their
 * setters, and `changes`, worked out by the wizard from the same answers, fills the panel at the
 * bottom. An edited pattern keeps its people, so the picker and the panel give way to a note on
 * how many follow it.
 */
import { patternSummary, suggestedType } from '../../../../model/time/pattern-words'
import type { EditedPattern } from '../../../../model/time/work-pattern'
import { pluralWord } from '../../../../model/words'
import { onClock } from '../../../core/own-clock'
import { Button } from '../../../ui/button'
import { LabelledField } from '../../../ui/inputs/labelled-field'
import { ArrangementIcon } from '../arrangement-icon'
import type { PatternsBoard } from '../board'
import { StartDatePicker } from '../start-date-picker'
import { WhoChangesPanel } from '../who-changes-panel'
import { WhoPicker } from '../who-picker'
import type { Wizard } from './use-pattern-wizard'

/** Who gets the pattern and from when; of one that is changed, only from when. */
export function PeopleStep({ board, wizard }: { board: PatternsBoard; wizard: Wizard }) {
  // `canRules` does two things here: it selects the hint under the people picker, and in
  // `suggestionFor` it decides whether a whole employment type may be proposed.
  const { canRules, weekStart, names } = board
  // `edited` is the pattern being changed, or undefined for a new one, so it serves as both the
  // switch and the source of the head count. It also outranks `isTemporary` when the date label is
  // chosen.
  const { edited, isTemporary, body, name, pick, setPick, begin, setBegin, changes, toNumbers } = wizard
  return (
    <>
      <div className="flex items-center gap-3 rounded-md border border-line p-3.5">
        <ArrangementIcon of={body} />
        <span className="min-w-0 grow text-sm">
          <span className="font-medium">{name}</span>
          <span className="block text-compact text-muted">
            {onClock(patternSummary(body, weekStart, names))}
          </span>
        </span>
        {!edited && (
          <Button variant="ghost" size="sm" onClick={toNumbers}>
            Change
          </Button>
        )}
      </div>
      {!edited && (
        <LabelledField
          label="Who is it for?"
          hint={
            canRules
              ? "A person's own pattern always comes first; then team, department, job title and employment type."
              : 'Only people who report to you, directly or through others.'
          }
        >
          <WhoPicker board={board} pick={pick} onChange={setPick} suggestion={suggestionFor(board, body)} />
        </LabelledField>
      )}
      <LabelledField
        label={edited ? 'The change starts' : isTemporary ? 'Between which days?' : 'From when?'}
      >
        <StartDatePicker board={board} start={begin} onChange={setBegin} />
      </LabelledField>
      {edited ? (
        <p className="text-compact text-muted">
          {edited.people} {pluralWord(edited.people, 'person follows', 'people follow')} it now; they're told
          once about the new hours.
        </p>
      ) : (
        <WhoChangesPanel changes={changes} />
      )}
    </>
  )
}

/** The people whose employment type goes with the hours. */
function suggestionFor({ canRules, groups }: PatternsBoard, body: EditedPattern) {
  // A suggestion needs three things: the right to make rules, a type that fits the hours, and a
  // group with that key on the board. Without the last test the picker could be offered a type
  // that the board doesn't list.
  const type = suggestedType(body)
  return canRules && type && groups.type.some(({ key }) => key === type)
    ? { scope: 'type' as const, key: type, label: `Everyone on ${type}` }
    : undefined
}
