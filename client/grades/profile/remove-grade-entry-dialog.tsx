/*
 * Asks for a reason before one entry is removed from a person's grade history. The modal says
 * which entry it is and what removal does and doesn't change. The form inside it sends the typed
 * reason with the person's id and the entry's id, and takes over onDone and onClose from the
 * caller.
 */
import { shortDate } from '../../../model/dates'
import type { GradeEntry, PersonGrade } from '../../../model/grades/person-grade'
import { firstName } from '../../../model/names'
import { rpc } from '../../core/rpc'
import { FormModal } from '../../ui/form/form-modal'
import { ReasonForm } from '../../ui/form/reason-form'

interface RemoveGradeEntryDialogProps {
  open: boolean
  person: { id: string; name: string }
  entry: GradeEntry
  onClose(): void
  onDone(grade: PersonGrade): void
}

/**
 * The reason is put in lower case because it follows a comma in the middle of a sentence. The
 * sentence about a withdrawn letter appears only if the entry has one.
 */
export const RemoveGradeEntryDialog = ({
  open,
  person,
  entry: { id, level, title, reasonLabel, effective, letter },
  onClose,
  onDone,
}: RemoveGradeEntryDialogProps) => (
  <FormModal
    open={open}
    onClose={onClose}
    title="Remove this grade entry?"
    desc={
      <>
        {level} {title}, {reasonLabel.toLowerCase()} from {shortDate(effective)}
        <br />
        It stays on {firstName(person.name)}'s history, struck through, with your reason. Their salary line
        isn't changed: if this entry moved their pay, fix it in Salary.
        {letter && ' Their letter about it is withdrawn, and they are told.'}
      </>
    }
  >
    <ReasonForm
      hint="For example: typed on the wrong person, or the wrong date."
      label="Remove entry"
      destructive
      run={why => rpc('grades.history.remove', person.id, id, why)}
      onDone={onDone}
      onClose={onClose}
    />
  </FormModal>
)
