/*
 * Edits the details of an existing document and saves them in one call. The form works on its own
 * copy of six fields, so nothing reaches the document before Save. The chosen type decides whether
 * an expiry date is offered, and the module decides whether access can be changed. OwnerField and
 * AccessSelect wrap shared pickers with the choices in boot, and they're exported for use
 * elsewhere.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { DocumentAccess, DocumentDetail, DocumentsBoot } from '../../../../model/documents/hub'
import { rpc } from '../../../core/rpc'
import { Button } from '../../../ui/button'
import { Field } from '../../../ui/form/field'
import { FormInput } from '../../../ui/form/form-entries'
import { FormError } from '../../../ui/form/form-error'
import { NativeSelect } from '../../../ui/form/native-select'
import { useSaving } from '../../../ui/form/use-saving'
import { FORM_ENTRY } from '../../../ui/input'
import { DateInput } from '../../../ui/inputs/date-input'
import { PersonField } from '../../../ui/pickers/person-field'
import { DocumentKindSelect } from '../document-kind-select'

interface DocumentFormProps {
  document: DocumentDetail
  boot: DocumentsBoot
  onSaved(): void
}

export function DocumentForm({ document, boot, onSaved }: DocumentFormProps) {
  const { id } = document
  // The function runs only on the first render. A document passed in later doesn't replace what is
  // in the form; that takes a remount, for instance through a different key.
  const [form, setForm] = useState(() => {
    const { title, type, personId, issued, expires, access } = document
    return { title, type, personId, issued, expires, access }
  })
  // Builds on the latest state, so a field can send just its own change without undoing another's.
  const set = (changes: Partial<typeof form>) => setForm(was => ({ ...was, ...changes }))
  const { busy, error, save } = useSaving()
  // Follows the type chosen in the form, not the saved one, so the expiry field comes and goes as
  // the type changes. An unknown type gives undefined and hides it.
  const canExpire = boot.kinds.find(({ key }) => key === form.type)?.expires
  // The expiry is sent as an empty string when the type can't expire. Going from an expiring type
  // to another hides the date but keeps it in the form, so switching back before saving shows it
  // again. Access is sent even where its field is hidden, with the value it was loaded with.
  const submit = () =>
    save(
      () => rpc('documents.save', { id, ...form, expires: canExpire ? form.expires : '' }),
      () => {
        toast.success('Saved.')
        onSaved()
      },
    )
  return (
    <form
      noValidate
      className="grid gap-4"
      onSubmit={event => {
        // Stops the browser from submitting the form itself, which would reload the page and lose
        // the entries.
        event.preventDefault()
        // Repeats the conditions that disable the button, so a submit that arrives by another
        // route can't save twice at once or save a blank title.
        if (!busy && form.title.trim()) void submit()
      }}
    >
      <Field label="Title">
        <FormInput value={form.title} onChange={title => set({ title })} maxLength={200} />
      </Field>
      <div className="grid gap-4 sm:grid-cols-2">
        <Field label="Type">
          <DocumentKindSelect boot={boot} value={form.type} onChange={type => set({ type })} />
        </Field>
        <Field label="Belongs to">
          <OwnerField boot={boot} value={form.personId} onChange={personId => set({ personId })} />
        </Field>
        <Field label="Document date">
          <DateInput value={form.issued} onChange={issued => set({ issued })} />
        </Field>
        {canExpire && (
          <Field label="Expires">
            <DateInput value={form.expires} onChange={expires => set({ expires })} />
          </Field>
        )}
        {document.module === 'hub' && (
          <Field label="Who can see it">
            <AccessSelect boot={boot} value={form.access} onChange={access => set({ access })} />
          </Field>
        )}
      </div>
      <FormError error={error} />
      <Button type="submit" disabled={busy || !form.title.trim()} className="justify-self-start">
        {busy ? 'Saving…' : 'Save'}
      </Button>
    </form>
  )
}

/**
 * Shared by both pickers below. The type parameter ties value and onChange together, so access
 * stays a DocumentAccess and the owner a string.
 */
interface SelectProps<Value> {
  boot: DocumentsBoot
  value: Value
  onChange(value: Value): void
  id?: string
}

/** The company, or one of those to whose record the reader may add. */
export const OwnerField = ({ boot, ...field }: SelectProps<string>) => (
  <PersonField {...field} people={boot.people} anyone="The company" placeholder="The company" />
)

/**
 * A select reports a plain string. The cast holds because the options are built from the keys in
 * boot.access.
 */
export const AccessSelect = ({ boot, onChange, ...select }: SelectProps<DocumentAccess>) => (
  <NativeSelect {...select} onChange={key => onChange(key as DocumentAccess)} className={FORM_ENTRY}>
    {boot.access.map(({ key, label }) => (
      <option key={key} value={key}>
        {label}
      </option>
    ))}
  </NativeSelect>
)
