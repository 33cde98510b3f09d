/*
 * Edits one label, or a new one, in a dialog. The fields share one values object that change
 * updates, and the chip under the name previews it with the trimmed texts. Saving sends the
 * values, closes the dialog and then reloads the projects data; deleting ends the same way through
 * its own confirmation. Group names come from the labels that exist already, but any other can be
 * typed.
 */
import { useId, useState } from 'react'
import { toast } from 'sonner'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { WorkLabel } from '../../../model/projects/work'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { NativeSelect } from '../../ui/form/native-select'
import { useSaving } from '../../ui/form/use-saving'
import { useConfirmDelete } from '../../ui/use-confirm-step'
import { useProjects } from '../data/use-projects'
import { LabelChip } from '../glyphs/label-chip'
import { workTeams } from '../lib/work-teams'
import { ColorChoice } from '../pickers/color-choice'

interface LabelEditorProps {
  open: boolean
  boot: ProjectsBoot
  /** without an id it's a new one */
  label: Partial<WorkLabel>
  onClose(): void
}

export function LabelEditor({ open, boot, label, onClose }: LabelEditorProps) {
  const { reload } = useProjects()
  const { busy, error, save } = useSaving()
  // Only teams this user can manage may own the label, so the owner choice below offers no others.
  const managed = workTeams(boot).filter(({ canManage }) => canManage)
  // Read once, when the component mounts: a label prop that changes later does not reach the
  // fields. The given label is spread last, so it wins over the defaults. An empty teamId means
  // the whole company, a choice only admins get; for anyone else a new label starts with the first
  // team they manage.
  const [values, setValues] = useState<WorkLabel>(() => ({
    id: '',
    name: '',
    color: 'gray',
    group: '',
    about: '',
    kind: 'issue',
    teamId: boot.me.admin ? '' : (managed[0]?.id ?? ''),
    ...label,
  }))
  // Builds on the values of this render, so fields that belong together should change in one call;
  // a second call in the same event would start from the old values and drop the first.
  const change = (next: Partial<WorkLabel>) => setValues({ ...values, ...next })
  const name = values.name.trim()
  const group = values.group.trim()

  // A new label has an empty id, and spreading the empty string adds nothing, so the request then
  // goes without an id key. name and group come after the other fields so that their trimmed forms
  // win: “ Bug ” is sent as “Bug”.
  const submit = () => {
    const { id, ...fields } = values
    void save(
      () => rpc('projects.label.save', { ...(id && { id }), ...fields, name, group }),
      () => {
        onClose()
        void reload()
      },
    )
  }
  return (
    <FormModal
      open={open}
      onClose={onClose}
      title={label.id ? 'Label' : 'New label'}
      desc="Say what it means, so everyone uses it the same way."
    >
      <DialogForm
        busy={busy}
        error={error}
        disabled={!name}
        aside={label.id && <DeleteButton id={label.id} name={label.name ?? ''} onDeleted={onClose} />}
        onSave={submit}
        onClose={onClose}
      >
        <Field label="Label name">
          <FormInput
            autoFocus
            placeholder="Name"
            maxLength={60}
            value={values.name}
            onChange={name => change({ name })}
          />
        </Field>
        {name && (
          <p className="flex min-w-0">
            <LabelChip label={{ ...values, name, group }} />
          </p>
        )}
        <Field label="What it means">
          <FormInput
            placeholder="What it means, like “Affects a customer”"
            maxLength={300}
            value={values.about}
            onChange={about => change({ about })}
          />
        </Field>
        <GroupField labels={boot.labels} value={values.group} onChange={group => change({ group })} />
        <div className="grid gap-4 sm:grid-cols-[112px_minmax(0,1fr)]">
          <Field label="For">
            <NativeSelect value={values.kind} onChange={kind => change({ kind: kind as WorkLabel['kind'] })}>
              <option value="issue">Items</option>
              <option value="project">Projects</option>
            </NativeSelect>
          </Field>
          <Field label="Whose label">
            <NativeSelect value={values.teamId} onChange={teamId => change({ teamId })}>
              {boot.me.admin && <option value="">Everyone's (the whole company)</option>}
              {managed.map(({ id, name: team }) => (
                <option key={id} value={id}>
                  {team} only
                </option>
              ))}
            </NativeSelect>
          </Field>
        </div>
        <div className="grid gap-1.5">
          <p className="font-medium text-compact">Colour</p>
          <ColorChoice value={values.color} onChange={color => change({ color })} />
        </div>
      </DialogForm>
    </FormModal>
  )
}

interface GroupFieldProps {
  labels: WorkLabel[]
  value: string
  onChange(group: string): void
}

/** Any name, with those that are used already to choose from. */
function GroupField({ labels, value, onChange }: GroupFieldProps) {
  const list = useId()
  // Labels without a group are dropped, and the Set keeps one entry for each name however many
  // labels share it.
  const groups = new Set(labels.map(({ group }) => group).filter(Boolean))
  return (
    <>
      <Field label="Group (one per item)">
        <FormInput placeholder="None" maxLength={40} list={list} value={value} onChange={onChange} />
      </Field>
      <datalist id={list}>
        {[...groups].map(group => (
          <option key={group} value={group} />
        ))}
      </datalist>
    </>
  )
}

function DeleteButton({ id, name, onDeleted }: { id: string; name: string; onDeleted(): void }) {
  const { reload } = useProjects()
  const { ask, dialog } = useConfirmDelete()
  return (
    <>
      <Button
        variant="ghost"
        className="text-bad sm:mr-auto"
        onClick={() =>
          ask({
            title: `Delete the “${name}” label?`,
            body: "It comes off every item and project that has it. This can't be undone.",
            action: 'Delete label',
            run: () => rpc('projects.label.delete', id),
            // Closes the editor first, as the label it shows is gone; the reload is not waited
            // for.
            onDone() {
              onDeleted()
              void reload()
              toast.success(`“${name}” removed from every item.`)
            },
          })
        }
      >
        Delete
      </Button>
      {dialog}
    </>
  )
}
