/*
 * Puts people on an existing pattern from a chosen day, in a modal that opens while `assigning` is
 * set. What the caller has settled, people or pattern, is shown or named in the title, and the
 * form asks for the rest. Pattern, people and start day are joined into one request, which feeds
 * the preview of what changes and is then sent to the server with the consent gathered in that
 * preview.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { patternSummary } from '../../../model/time/pattern-words'
import { onClock } from '../../core/own-clock'
import { rpc } from '../../core/rpc'
import { Avatar } from '../../ui/avatar'
import { DialogForm } from '../../ui/form/dialog-form'
import { FormModal } from '../../ui/form/form-modal'
import { RadioCard } from '../../ui/form/radio-card'
import { useSaving } from '../../ui/form/use-saving'
import { LabelledField } from '../../ui/inputs/labelled-field'
import { useLingering } from '../../ui/use-lingering'
import { ArrangementIcon } from './arrangement-icon'
import type { PatternsBoard, WhoPick } from './board'
import { StartDatePicker, type StartPick, startDayOf } from './start-date-picker'
import { movedText, useWhoChanges } from './use-who-changes'
import { WhoChangesPanel } from './who-changes-panel'
import { WhoPicker } from './who-picker'

/** The people or the pattern that are settled already. */
export interface Assigning {
  /**
   * Person ids. When set, the form lists these people and leaves out the who picker; when left
   * out, the user chooses.
   */
  people?: string[]
  /**
   * Pattern id. When set, it is named in the title and the pattern cards are left out.
   */
  pattern?: string
}

interface AssignPatternDialogProps {
  board: PatternsBoard
  /** none keeps it closed */
  assigning?: Assigning
  onClose(): void
  onDone(): void
}

/** Puts people on a pattern from a day on. */
export function AssignPatternDialog({ board, assigning, onClose, onDone }: AssignPatternDialogProps) {
  // `open` follows the prop itself, while the title and form read this lingering value, so what
  // the dialog shows is not tied directly to the prop that closes it.
  const shown = useLingering(assigning)
  return (
    <FormModal
      open={Boolean(assigning)}
      onClose={onClose}
      size="lg"
      title={shown && titleOf(board, shown)}
      desc="Pick the pattern and the day it starts. Days before keep what they had."
    >
      {shown && <AssignForm board={board} assigning={shown} onClose={onClose} onDone={onDone} />}
    </FormModal>
  )
}

function titleOf({ people, names }: PatternsBoard, { people: ids, pattern }: Assigning) {
  if (pattern) return `Put people on ${names[pattern]}`
  if (!ids) return "Change someone's pattern"
  // Looks up the first id only. The name is used when that is the sole id and the board knows the
  // person; otherwise the title gives a count, so three ids read "3 people".
  const one = people.find(({ personId }) => personId === ids[0])?.name
  return `Change the pattern for ${ids.length === 1 && one ? one : `${ids.length} people`}`
}

function AssignForm({ board, assigning, onClose, onDone }: Required<AssignPatternDialogProps>) {
  const { patterns, people, weekStart, names, today, canRules } = board
  const [patternId, setPatternId] = useState(assigning.pattern ?? '')
  // People passed in become a pick of scope 'person', the same shape the who picker produces, so
  // the code below needs no separate case for them.
  const [pick, setPick] = useState<WhoPick>({ scope: 'person', keys: assigning.people ?? [] })
  const [start, setStart] = useState<StartPick>({ mode: 'today', date: today })
  const [problem, setProblem] = useState('')
  const saving = useSaving()
  const from = startDayOf(board, start)
  // Shared by the preview and the save, so the server is asked to assign just what the panel
  // described.
  const request = { patternId, ...pick, from }
  // Without a pattern there is nothing to compare, so the hook gets undefined until one is picked.
  const changes = useWhoChanges(patternId ? request : undefined)

  const assign = () => {
    // The first failing check wins: pattern, then people, then whatever the preview reports.
    const found =
      (!patternId && 'Pick a pattern.') || (!pick.keys.length && "Choose who it's for.") || changes.problem
    // Set before the early return, so a successful check also clears the message left by an
    // earlier try.
    setProblem(found)
    if (found) return
    // On success the board's owner hears through onDone before the dialog closes. Both run in the
    // success callback, after the toast.
    void saving.save(
      () => rpc('time.patterns.assign', { ...request, consent: changes.consent }),
      answer => {
        toast.success(movedText(answer, from, names[patternId]))
        onDone()
        onClose()
      },
    )
  }

  return (
    <DialogForm
      {...saving}
      error={problem || saving.error}
      label={changes.action}
      disabled={changes.busy || !patternId || !pick.keys.length}
      onSave={assign}
      onClose={onClose}
    >
      {assigning.people && (
        <ul className="flex flex-wrap gap-2">
          {people
            .filter(({ personId }) => assigning.people?.includes(personId))
            .map(({ personId, name }) => (
              <li
                key={personId}
                className="flex items-center gap-2 rounded-full bg-surface py-1 pr-3 pl-1 text-sm"
              >
                <Avatar id={personId} name={name} size={24} />
                {name}
              </li>
            ))}
        </ul>
      )}
      {!assigning.pattern && (
        <LabelledField label="Pattern">
          <div role="radiogroup" aria-label="Pattern" className="grid gap-2 sm:grid-cols-2">
            {patterns.map(pattern => (
              <RadioCard
                key={pattern.id}
                on={pattern.id === patternId}
                onClick={() => setPatternId(pattern.id)}
                title={
                  <>
                    <ArrangementIcon of={pattern.body} bare />
                    {pattern.name}
                  </>
                }
                desc={onClock(patternSummary(pattern.body, weekStart, names))}
              />
            ))}
          </div>
        </LabelledField>
      )}
      {!assigning.people && (
        <LabelledField
          label="Who"
          hint={!canRules && 'Only people who report to you, directly or through others.'}
        >
          <WhoPicker board={board} pick={pick} onChange={setPick} />
        </LabelledField>
      )}
      <LabelledField label="From when?">
        <StartDatePicker board={board} start={start} onChange={setStart} />
      </LabelledField>
      <WhoChangesPanel changes={changes} />
    </DialogForm>
  )
}
