/*
 * Shows one pattern in a modal: what it asks, what is checked, who is on it today and how it
 * changed over time. Editing, duplicating and assigning are handed to the caller through
 * callbacks. Archiving is done here, as a second step that replaces the details and asks where the
 * pattern's people should go. After an archive the caller is told to refresh and the modal closes.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { weekdayDate } from '../../../model/dates'
import { arrangementTitle, patternJudging, patternSummary } from '../../../model/time/pattern-words'
import { CHECK_KINDS, checksFor, isCheckOn } from '../../../model/time/work-pattern'
import { plural } from '../../../model/words'
import { onClock } from '../../core/own-clock'
import { rpc } from '../../core/rpc'
import { Avatar } from '../../ui/avatar'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormSelect } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { LabelledField } from '../../ui/inputs/labelled-field'
import { ScrollRegion } from '../../ui/scroll-region'
import { useLingering } from '../../ui/use-lingering'
import { type BoardPattern, type PatternsBoard, sourceLabel } from './board'
import { WeekStrip } from './week-strip'
import type { WizardStart } from './wizard/pattern-draft'

interface PatternDetailProps {
  board: PatternsBoard
  /**
   * Id of the pattern to show; the dialog is closed while there is none.
   */
  id?: string
  onClose(): void
  /**
   * Opens the wizard with this pattern, either to edit it or to start a copy.
   */
  onWizard(start: WizardStart): void
  onAssign(pattern: string): void
  onChanged(): void
}

/** A pattern with its people and its changes. */
export function PatternDetail({ board, id, onClose, ...rest }: PatternDetailProps) {
  // Looked up on the board by id, so a refreshed board brings fresh details. The modal needs both
  // an id and a pattern to be open, and the lingering value feeds its title and content.
  const pattern = useLingering(board.patterns.find(one => one.id === id))
  return (
    <FormModal
      open={Boolean(id && pattern)}
      onClose={onClose}
      size="lg"
      title={pattern?.name}
      desc={
        pattern &&
        `${arrangementTitle(pattern.body.arrangement)}${pattern.isDefault ? '. The company default, for anyone not given another.' : ''}`
      }
    >
      {pattern && <Detail key={pattern.id} board={board} pattern={pattern} onClose={onClose} {...rest} />}
    </FormModal>
  )
}

/**
 * The id is replaced by the pattern found for it, so Detail needn't handle a missing one.
 */
type DetailProps = Omit<PatternDetailProps, 'id'> & { pattern: BoardPattern }

/**
 * The caller keys this by pattern id. Moving to another pattern therefore mounts it anew, and a
 * half-done archive step doesn't carry over.
 */
function Detail({ board, pattern, onClose, onWizard, onAssign, onChanged }: DetailProps) {
  const { canCreate, canRules, weekStart, names } = board
  const { body } = pattern
  const [archiving, setArchiving] = useState(false)
  // Taken from the board's people, not from the pattern's avatars, because the list shows everyone
  // on it along with how they came to it.
  const people = board.people.filter(({ patternId }) => patternId === pattern.id)
  // Two filters: first the checks that apply to this kind of arrangement, then those switched on
  // in this body. With none left, the whole field is dropped.
  const checks = checksFor(body.arrangement).filter(check => isCheckOn(body, check))
  // Returned early so the archive form takes the place of the details and their footer inside the
  // same modal.
  if (archiving)
    return (
      <ArchiveStep
        board={board}
        pattern={pattern}
        people={people.length}
        onBack={() => setArchiving(false)}
        onDone={() => {
          // The board is refreshed first, then the modal closes, since its pattern has just been
          // archived.
          onChanged()
          onClose()
        }}
      />
    )
  // The footer follows the viewer's rights. Anyone who sees it can ask to put people on the
  // pattern, while Edit and Duplicate need canCreate. Archive needs canRules as well, because the
  // pattern's rules move with it, and it is never offered for the default pattern.
  return (
    <>
      <p className="text-sm">
        {onClock(patternSummary(body, weekStart, names))}
        <span className="block text-compact text-muted">{onClock(patternJudging(body, weekStart))}</span>
      </p>
      <WeekStrip pattern={body} weekStart={weekStart} size="md" />
      {checks.length > 0 && (
        <LabelledField label="What's checked">
          <div className="flex flex-wrap gap-1.5">
            {checks.map(check => (
              <Badge key={check}>{CHECK_KINDS[check].label}</Badge>
            ))}
          </div>
        </LabelledField>
      )}
      <LabelledField label={`On it today${people.length ? ` · ${people.length}` : ''}`}>
        {people.length ? (
          <ScrollRegion aria-label="People on it" className="max-h-60">
            <ul className="grid gap-x-6 gap-y-2 sm:grid-cols-2">
              {people.map(person => (
                <li key={person.personId} className="flex items-center gap-2.5 text-sm">
                  <Avatar id={person.personId} name={person.name} size={28} />
                  <span className="min-w-0">
                    <span className="block truncate">{person.name}</span>
                    <span className="block truncate text-muted text-xs">{sourceLabel(person)}</span>
                  </span>
                </li>
              ))}
            </ul>
          </ScrollRegion>
        ) : (
          <p className="text-muted text-sm">Nobody yet.</p>
        )}
      </LabelledField>
      {pattern.history.length > 0 && (
        <LabelledField label="Changes">
          <ul className="grid gap-1.5 text-compact">
            {pattern.history.map(({ from, by, what }) => (
              <li key={from}>
                <span className="num font-medium">{from ? weekdayDate(from) : 'At the start'}</span>{' '}
                <span className="text-muted">
                  {what} · {by}
                </span>
              </li>
            ))}
          </ul>
        </LabelledField>
      )}
      <DialogFooter>
        {canCreate && canRules && !pattern.isDefault && (
          <Button variant="ghost" className="text-bad sm:mr-auto" onClick={() => setArchiving(true)}>
            Archive…
          </Button>
        )}
        {canCreate && (
          <Button variant="outline" onClick={() => onWizard({ from: 'duplicate', pattern })}>
            Duplicate
          </Button>
        )}
        <Button variant="outline" onClick={() => onAssign(pattern.id)}>
          Put people on it
        </Button>
        {canCreate && <Button onClick={() => onWizard({ from: 'edit', pattern })}>Edit</Button>}
      </DialogFooter>
    </>
  )
}

interface ArchiveStepProps {
  board: PatternsBoard
  pattern: BoardPattern
  /**
   * How many people are on the pattern now; used only for the wording.
   */
  people: number
  /**
   * Returns to the details. The form's cancel button is wired to this and not to closing the
   * modal.
   */
  onBack(): void
  onDone(): void
}

function ArchiveStep({ board, pattern, people, onBack, onDone }: ArchiveStepProps) {
  // The pattern being archived can't be its own target.
  const others = board.patterns.filter(({ id }) => id !== pattern.id)
  // The company default is preselected. If none is among the others, the target stays empty and
  // the Archive button is disabled until one is chosen.
  const [target, setTarget] = useState(others.find(({ isDefault }) => isDefault)?.id ?? '')
  const saving = useSaving()
  // The server gets the pattern to archive first and the one that takes over second; swapping
  // these two ids would archive the wrong pattern. The toast and onDone wait for the call to
  // succeed.
  const archive = () =>
    saving.save(
      () => rpc('time.patterns.archive', pattern.id, target),
      () => {
        toast.success(`${pattern.name} archived. Its people moved to ${board.names[target]}.`)
        onDone()
      },
    )
  return (
    <DialogForm
      {...saving}
      label="Archive"
      busyLabel="Archiving…"
      destructive
      cancel="Keep it"
      disabled={!target}
      onSave={archive}
      onClose={onBack}
    >
      <Field
        label={`Move its ${plural(people, 'person', 'people')} to`}
        hint="Its rules move too. Past days keep the hours they had."
      >
        <FormSelect
          aria-label="Move its people to"
          placeholder="Choose a pattern"
          value={target}
          onChange={setTarget}
          options={others.map(({ id, name }) => [id, name] as const)}
        />
      </Field>
    </DialogForm>
  )
}
