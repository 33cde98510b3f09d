/*
 * A form dialog that adds a department or edits one, depending on whether the given department has
 * an id. Name and head are copied into local state on mount, so typing leaves the caller's object
 * alone. Submitting tidies the name, stops if nothing is left, then makes one save call; its
 * success step shows a toast, reports the name and closes.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { AccessPerson, Department } from '../../../../model/people/access-page'
import { normText, plural, pluralWord } from '../../../../model/words'
import { rpc } from '../../../core/rpc'
import { DialogForm } from '../../../ui/form/dialog-form'
import { Field } from '../../../ui/form/field'
import { FormInput } from '../../../ui/form/form-entries'
import { FormModal } from '../../../ui/form/form-modal'
import { useSaving } from '../../../ui/form/use-saving'
import { PersonField } from '../../../ui/pickers/person-field'

interface DepartmentDialogProps {
  open: boolean
  /** without an id it is a new one */
  department: Partial<Department>
  /** who can head it */
  people: AccessPerson[]
  onClose(): void
  onSaved(name: string): void
}

export function DepartmentDialog({ open, department, people, onClose, onSaved }: DepartmentDialogProps) {
  // With {} passed for a new department, the defaults give an empty name and a size of 0, so the
  // rename hint can't appear.
  const { id, name: before = '', people: size = 0, teamName } = department
  const [typed, setTyped] = useState(before)
  const [headId, setHeadId] = useState(department.headId ?? '')
  const [missing, setMissing] = useState('')
  const { busy, error, save } = useSaving()
  // Trims the ends and squeezes inner runs of whitespace: "  Product   Design " is saved as
  // "Product Design", and a name of spaces alone becomes empty.
  const name = typed.trim().replaceAll(/\s+/g, ' ')
  // Compared through normText, so a difference it evens out is still saved but isn't announced as
  // a rename.
  const isRenamed = Boolean(id && name) && normText(name) !== normText(before)

  const submit = () => {
    // Set before the early return, so a valid name also clears the message left by an earlier
    // empty try.
    setMissing(name ? '' : 'Name the department.')
    if (!name) return
    void save(
      () => rpc('people.depts.save', { id, name, headId }),
      () => {
        toast.success(id ? (isRenamed ? `Renamed to ${name}.` : `${name} saved.`) : `${name} added.`)
        onSaved(name)
        onClose()
      },
    )
  }
  return (
    <FormModal
      open={open}
      onClose={onClose}
      title={id ? `Edit ${before}` : 'New department'}
      desc={
        id
          ? "Renaming changes it everywhere: on people's records, on its work team, and in who-sees-what."
          : 'Where people sit, like Leadership, Product or Sales. Add people to it next.'
      }
    >
      <DialogForm
        busy={busy}
        error={missing || error}
        label={id ? 'Save' : 'Add department'}
        onSave={submit}
        onClose={onClose}
      >
        <Field
          label="Name"
          hint={
            isRenamed &&
            size > 0 &&
            `${plural(size, 'person', 'people')} ${pluralWord(size, 'moves', 'move')} with it${teamName ? `, and ${teamName} stays its work team` : ''}.`
          }
        >
          <FormInput autoFocus maxLength={60} placeholder="e.g. Product" value={typed} onChange={setTyped} />
        </Field>
        <Field label="Head" optional>
          <PersonField
            placeholder="No head"
            anyone="No head"
            people={people}
            value={headId}
            onChange={setHeadId}
          />
        </Field>
      </DialogForm>
    </FormModal>
  )
}
