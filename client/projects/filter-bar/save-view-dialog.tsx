/*
 * Asks for a name and, from admins and managers, whether to share, then saves the current view
 * through an rpc call. With saved it changes that view under its id, without it a new one is made.
 * After a successful save the dialog closes and the projects data reloads before onSaved reports
 * the id.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { ViewState, WorkView } from '../../../model/projects/view'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { Input } from '../../ui/input'
import { ToggleRow } from '../../ui/inputs/toggle-row'
import { useProjects } from '../data/use-projects'
import { savedViewFilter } from '../lib/saved-view'

interface SaveViewDialogProps {
  boot: ProjectsBoot
  view: ViewState
  /** the one to change; none for a new one */
  saved?: WorkView | undefined
  onClose(): void
  onSaved(id: string): void
}

export const SaveViewDialog = (props: SaveViewDialogProps) => (
  <FormModal
    open
    title={props.saved ? 'Save view' : 'Save as a view'}
    desc="Keeps these filters and how the list is shown. “Me” always means whoever opens it."
    onClose={props.onClose}
  >
    <SaveViewForm {...props} />
  </FormModal>
)

function SaveViewForm({ boot: { me }, view, saved, onClose, onSaved }: SaveViewDialogProps) {
  const { reload } = useProjects()
  // Both fields start from saved when the form mounts and don't follow later changes to it.
  const [name, setName] = useState(saved?.name ?? '')
  // Sent even when the toggle isn't shown, so someone who can't share keeps the value the view
  // had; a new view starts unshared.
  const [shared, setShared] = useState(saved?.shared ?? false)
  const { busy, error, save } = useSaving()
  const submit = () =>
    save(
      () =>
        rpc('projects.view.save', {
          id: saved?.id,
          name: name.trim(),
          shared,
          filter: savedViewFilter(view),
        }),
      async ({ id }) => {
        onClose()
        // Awaited before onSaved, so that the parent can find the new id among the reloaded views.
        // Closing comes first so the dialog doesn't stay up during the reload.
        await reload()
        onSaved(id)
        toast.success(saved ? 'View saved.' : `“${name.trim()}” saved. Find it under Views.`)
      },
    )
  return (
    <DialogForm busy={busy} error={error} disabled={!name.trim()} onSave={submit} onClose={onClose}>
      <Input
        autoFocus
        aria-label="Name"
        placeholder="Name, like “Waiting on customers”"
        maxLength={80}
        value={name}
        onChange={event => setName(event.target.value)}
      />
      {(me.admin || me.role === 'manager') && (
        <ToggleRow
          label="Share with everyone"
          hint="Everyone sees it under Views; only you can change it"
          on={shared}
          onChange={setShared}
        />
      )}
    </DialogForm>
  )
}
