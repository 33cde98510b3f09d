/*
 * A modal form takes down who holds an office, which one and since when, and sends that to
 * `cosec.setup.office`. Its state begins as `start`, and each control merges its part into it.
 * Somebody who isn't in the book goes through the person sheet first, which reports them to
 * `onPerson` and then fills in their id as the holder. After saving, `onDone` gets the holder's id
 * and the modal closes.
 */
import { useState } from 'react'
import {
  type BookOffice,
  type BookPerson,
  OFFICE_ROLE_LABELS,
  type OfficeRole,
} from '../../../model/secretarial/book'
import type { BookView } from '../../../model/secretarial/book-view'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormModal } from '../../ui/form/form-modal'
import { NativeSelect } from '../../ui/form/native-select'
import { useSaving } from '../../ui/form/use-saving'
import { BookPersonSelect } from './book-person-select'
import { DateField } from './date-field'
import { useCandidates } from './directory'
import { useAddPerson } from './use-add-person'

/**
 * The three values the form edits, and exactly what is sent.
 */
type Start = Pick<BookOffice, 'holderId' | 'role' | 'from'>

interface OfficeFormProps {
  view: BookView
  start: Start
  /**
   * The caller has to bring this person into `view`, since the select is given its people from
   * there.
   */
  onPerson(person: BookPerson): void
  onDone(holderId: string): void
  onClose(): void
}

interface RecordOfficeSheetProps extends OfficeFormProps {
  open: boolean
  title?: string
  desc?: string
}

/** Enters who holds office already; all later changes are decided. */
export const RecordOfficeSheet = ({
  open,
  title = 'Record an office',
  desc = 'Someone who holds office today, from before the book was kept here.',
  ...form
}: RecordOfficeSheetProps) => (
  <FormModal open={open} onClose={form.onClose} title={title} desc={desc}>
    <OfficeForm {...form} />
  </FormModal>
)

function OfficeForm({ view, start, onPerson, onDone, onClose }: OfficeFormProps) {
  // Read once, when the form mounts; a later `start` doesn't replace what was entered.
  const [office, setOffice] = useState(start)
  const { people } = view.b
  const candidates = useCandidates(people)
  const { addPerson, personSheet } = useAddPerson(onPerson)
  const saving = useSaving()
  // Builds on the latest state because `choose` can also be called by the person sheet, long after
  // the render it came from. A role or date set before then is kept.
  const change = (part: Partial<Start>) => setOffice(was => ({ ...was, ...part }))
  // Used both for picking from the list and for the id of somebody just added.
  const choose = (holderId: string) => change({ holderId })
  return (
    <>
      <DialogForm
        {...saving}
        label="Record"
        disabled={!office.holderId}
        onSave={() =>
          saving.save(
            () => rpc('cosec.setup.office', office),
            () => {
              // The holder from the render in which saving began, so it is the one that was sent.
              onDone(office.holderId)
              onClose()
            },
          )
        }
        onClose={onClose}
      >
        <Field
          label="Who"
          hint={
            candidates.length > 0 &&
            'Someone in People › Directory is added to the book with their name and email; add the rest from their NID.'
          }
        >
          <BookPersonSelect
            people={people}
            candidates={candidates}
            value={office.holderId}
            onChange={choose}
            onAdd={draft => addPerson(choose, draft)}
          />
        </Field>
        <Field label="Office">
          <NativeSelect value={office.role} onChange={role => change({ role: role as OfficeRole })}>
            {Object.entries(OFFICE_ROLE_LABELS).map(([role, label]) => (
              <option key={role} value={role}>
                {label}
              </option>
            ))}
          </NativeSelect>
        </Field>
        <Field label="Since">
          <DateField value={office.from} onChange={from => change({ from })} />
        </Field>
      </DialogForm>
      {personSheet}
    </>
  )
}
