import { useState } from 'react'
import type { TimePerson } from '../../../model/time/leave-request'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import { Field } from '../../ui/form/field'
import { FormSelect } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { TimeOffSheet } from './ask/time-off-sheet'

interface RecordLeaveDialogProps {
  open: boolean
  onClose(): void
  onDone(): void
}

/** Leave for somebody else: first who, then the days. */
export function RecordLeaveDialog({ open, onClose, onDone }: RecordLeaveDialogProps) {
  const [person, setPerson] = useState<TimePerson>()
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
  const { data: people = [] } = useLoaded(() => rpc('time.people'))
  const [id, setId] = useState('')
  const person = people.find(one => one.id === id)
  return (
    <>
      <Field label="Who">
        <FormSelect
          value={id}
          onChange={setId}
          placeholder="Choose a person"
          options={personOptions(people)}
        />
      </Field>
      <DialogFooter>
        <Button variant="outline" onClick={onClose}>
          Cancel
        </Button>
        <Button disabled={!person} onClick={() => person && onNext(person)}>
          Next
        </Button>
      </DialogFooter>
    </>
  )
}

export const personOptions = (people: TimePerson[]) =>
  people.map(({ id, name, title }) => [id, [name, title].filter(Boolean).join(' · ')] as const)
