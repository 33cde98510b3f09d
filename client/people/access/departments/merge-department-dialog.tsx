/*
 * Merges one department into another picked from a list. The chosen id is the only state; the
 * target's name is looked up from it on each render and decides whether the picker or a plain
 * notice shows and whether Merge is enabled. The text spells out the effects before the call, and
 * success shows a toast, tells the caller and closes.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { Department } from '../../../../model/people/access-page'
import { plural, pluralWord } from '../../../../model/words'
import { rpc } from '../../../core/rpc'
import { DialogForm } from '../../../ui/form/dialog-form'
import { Field } from '../../../ui/form/field'
import { FormModal } from '../../../ui/form/form-modal'
import { NativeSelect } from '../../../ui/form/native-select'
import { useSaving } from '../../../ui/form/use-saving'

interface MergeDepartmentDialogProps {
  open: boolean
  department: Department
  /**
   * Must not contain the department itself, since any entry can be chosen as the target.
   */
  others: Department[]
  onClose(): void
  onMerged(): void
}

export function MergeDepartmentDialog({
  open,
  department,
  others,
  onClose,
  onMerged,
}: MergeDepartmentDialogProps) {
  const { id, name, people, teamName } = department
  // Preselects the first one, so Merge can be pressed at once. With no others the id is empty and
  // matches nothing.
  const [into, setInto] = useState(others[0]?.id ?? '')
  const { busy, error, save } = useSaving()
  // Undefined when the id isn't among the others, which also happens if the chosen department
  // drops out of a refreshed list; Merge is then disabled.
  const target = others.find(other => other.id === into)?.name
  // The order of the ids matters: the first department is the one that goes, the second the one
  // that stays.
  const submit = () =>
    save(
      () => rpc('people.depts.merge', id, into),
      () => {
        toast.success(`${name} merged into ${target}.`)
        onMerged()
        onClose()
      },
    )
  return (
    <FormModal
      open={open}
      onClose={onClose}
      title={`Merge ${name} into…`}
      desc="For two names that mean the same department."
    >
      <DialogForm
        busy={busy}
        error={error}
        disabled={!target}
        label="Merge"
        busyLabel="Merging…"
        onSave={submit}
        onClose={onClose}
      >
        {target ? (
          <>
            <Field label="Merge into">
              <NativeSelect value={into} onChange={setInto}>
                {others.map(other => (
                  <option key={other.id} value={other.id}>
                    {other.name}
                  </option>
                ))}
              </NativeSelect>
            </Field>
            <p className="text-muted text-sm">
              {people > 0 &&
                `${plural(people, 'person', 'people')} ${pluralWord(people, 'joins', 'join')} ${target} (anyone already there stays once). `}
              {teamName && `${teamName} becomes a ${target} work team. `}
              Who-sees-what lists that named {name} name {target} instead. Then {name} is removed.
            </p>
          </>
        ) : (
          <p className="text-muted text-sm">There's no other department to merge into yet.</p>
        )}
      </DialogForm>
    </FormModal>
  )
}
