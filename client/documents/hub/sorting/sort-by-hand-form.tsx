/*
 * A small form for filing one document with values other than the suggested ones. It starts from
 * the suggestion, keeps every edit in local state and sends all four fields together on save. Only
 * after the server has accepted them does it confirm and call onSaved; cancelling drops the edits
 * without a call.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { DocumentsBoot } from '../../../../model/documents/hub'
import type { SortRunItem } from '../../../../model/documents/sorting'
import { rpc } from '../../../core/rpc'
import { Button } from '../../../ui/button'
import { Field } from '../../../ui/form/field'
import { FormInput } from '../../../ui/form/form-entries'
import { useStep } from '../../../ui/form/use-saving'
import { DateInput } from '../../../ui/inputs/date-input'
import { DocumentKindSelect } from '../document-kind-select'
import { OwnerField } from '../sheet/document-form'

interface SortByHandFormProps {
  item: SortRunItem
  boot: DocumentsBoot
  onCancel(): void
  onSaved(): void
}

export function SortByHandForm({ item: { id, proposed }, boot, onCancel, onSaved }: SortByHandFormProps) {
  const { typeLabel, personName } = proposed
  // Copied once, on mounting, so a later change of the item doesn't overwrite what somebody typed.
  // Only these four fields are taken, as the whole object is sent on save; the two labels above
  // serve the hint text alone.
  const [form, setForm] = useState(() => {
    const { title, type, personId, issued } = proposed
    return { title, type, personId, issued }
  })
  // Merges into the latest state and not the rendered one, so two changes in the same tick both
  // survive.
  const set = (changes: Partial<typeof form>) => setForm(was => ({ ...was, ...changes }))
  const { busy, step } = useStep()
  const save = () =>
    step('save', async () => {
      // Sends the title as typed. The button only makes sure that it isn't blank: "  " keeps
      // saving disabled, while " Lease " goes out with its spaces.
      await rpc('documents.save', { id, ...form })
      toast.success('Filed.')
      onSaved()
    })
  return (
    <div className="mt-2 grid gap-3 rounded-md bg-surface p-3">
      <p className="text-compact text-muted">
        Filled in with what Vexo suggests: {[typeLabel, personName].filter(Boolean).join(', ')}. Change
        anything.
      </p>
      <Field label="Name">
        <FormInput value={form.title} onChange={title => set({ title })} maxLength={200} />
      </Field>
      <Field label="Type">
        <DocumentKindSelect boot={boot} value={form.type} onChange={type => set({ type })} />
      </Field>
      <Field label="Belongs to">
        <OwnerField boot={boot} value={form.personId} onChange={personId => set({ personId })} />
      </Field>
      <Field label="Document date">
        <DateInput value={form.issued} onChange={issued => set({ issued })} />
      </Field>
      <div className="flex gap-2">
        <Button variant="outline" disabled={Boolean(busy) || !form.title.trim()} onClick={save}>
          Save and file
        </Button>
        <Button variant="ghost" disabled={Boolean(busy)} onClick={onCancel}>
          Cancel
        </Button>
      </div>
    </div>
  )
}
