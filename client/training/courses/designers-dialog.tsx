/*
 * Lets someone tick the managers who may design training and saves that choice. The modal wraps an
 * inner form that owns the ticks; the loaded course list supplies both the current designers and
 * the managers to choose from. A successful save closes the dialog and then tells the parent.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { CourseList } from '../../../model/training/methods'
import { rpc } from '../../core/rpc'
import { toggled } from '../../core/toggled'
import { DialogForm } from '../../ui/form/dialog-form'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { TickList } from '../../ui/pickers/tick-list'

interface DesignersDialogProps {
  /**
   * Goes to the modal alone; the form gets the rest of the props, which is why its type omits this
   * one.
   */
  open: boolean
  list: CourseList
  onClose(): void
  onSaved(): void
}

/** Which managers build courses beside those who run training. */
export const DesignersDialog = ({ open, ...form }: DesignersDialogProps) => (
  <FormModal
    open={open}
    onClose={form.onClose}
    title="Who can design training"
    desc="Owners and the People admin always can. Managers you tick can build courses and evaluations too. Members take courses; they don't build them."
  >
    <DesignersForm {...form} />
  </FormModal>
)

function DesignersForm({
  list: { designers, managers },
  onClose,
  onSaved,
}: Omit<DesignersDialogProps, 'open'>) {
  // Ids, read from the list when the form mounts, so a later reload doesn't overwrite ticks in
  // progress. Saving sends the whole selection, not the changes.
  const [picked, setPicked] = useState(designers)
  const saving = useSaving()
  const save = () =>
    saving.save(
      () => rpc('training.designers', picked),
      () => {
        toast.success('Saved')
        onClose()
        onSaved()
      },
    )
  return (
    <DialogForm {...saving} onSave={save} onClose={onClose}>
      <TickList
        items={managers}
        keyOf={({ id }) => id}
        textOf={({ name, jobTitle }) => `${name} ${jobTitle}`}
        isPicked={({ id }) => picked.includes(id)}
        onToggle={({ id }) => setPicked(toggled(picked, id))}
        searchLabel="Search managers"
        nobody={typed =>
          typed
            ? `No manager is called “${typed}”.`
            : 'No managers yet. Make someone a manager in Roles and access first.'
        }
        className="max-h-72"
      >
        {({ name, jobTitle }) => (
          <span className="min-w-0">
            <span className="block truncate">{name}</span>
            <span className="block truncate text-compact text-muted">{jobTitle}</span>
          </span>
        )}
      </TickList>
    </DialogForm>
  )
}
