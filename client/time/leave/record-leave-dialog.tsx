/*
 * Records leave for another person in two steps that share one open flag. While no person is
 * chosen the modal asks who; choosing one closes it and opens the sheet for that person, so the
 * two are never open together.
 */
import { useState } from 'react'
import type { TimePerson } from '../../../model/time/leave-request'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormModal } from '../../ui/form/form-modal'
import { PersonField } from '../../ui/pickers/person-field'
import { TimeOffSheet } from './ask/time-off-sheet'

interface RecordLeaveDialogProps {
  open: boolean
  onClose(): void
  onDone(): void
}

/** Leave for somebody else: first who, then the days. */
export function RecordLeaveDialog({ open, onClose, onDone }: RecordLeaveDialogProps) {
  const [person, setPerson] = useState<TimePerson>()
  // Closing must forget the person too, or the next opening would skip the question and go
  // straight to the last person's days.
  const close = () => {
    setPerson(undefined)
    onClose()
  }
  return (
    <>
      <FormModal
        open={open && !person}
        onClose={close}
        title="Record leave for someone"
        desc="For leave you already agreed, or someone who can't use the app."
      >
        <PersonForm onClose={close} onNext={setPerson} />
      </FormModal>
      <TimeOffSheet open={open && Boolean(person)} forPerson={person} onClose={close} onDone={onDone} />
    </>
  )
}

function PersonForm({ onClose, onNext }: { onClose(): void; onNext(person: TimePerson): void }) {
  const { data: people, error } = useLoaded(() => rpc('time.people'))
  const [id, setId] = useState('')
  // The id is looked up in the loaded list, so Next stays disabled while the list is missing or
  // nobody is picked.
  const person = people?.find(one => one.id === id)
  // A loading error is passed on just while there is no list to choose from.
  return (
    <DialogForm
      busy={false}
      error={(!people && error) || ''}
      label="Next"
      disabled={!person}
      onSave={() => person && onNext(person)}
      onClose={onClose}
    >
      <Field label="Who">
        <PersonField
          people={people ?? []}
          placeholder={people || error ? 'Choose a person' : 'Loading…'}
          value={id}
          onChange={setId}
        />
      </Field>
    </DialogForm>
  )
}
