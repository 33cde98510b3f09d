/*
 * Collects a request for a document and sends it to one or more people. A single ask object holds
 * the whole form, each field merges its own change into it, and that same object is the payload of
 * the call. The chosen type is looked up in boot to suggest a name and to show who will see the
 * result. Sending needs at least one person, and only a successful send clears the form.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { DocumentAsk, DocumentsBoot } from '../../../../model/documents/hub'
import { rpc } from '../../../core/rpc'
import { toggled } from '../../../core/toggled'
import { Avatar } from '../../../ui/avatar'
import { DialogForm } from '../../../ui/form/dialog-form'
import { Field } from '../../../ui/form/field'
import { FormInput, FormTextArea } from '../../../ui/form/form-entries'
import { FormModal } from '../../../ui/form/form-modal'
import { useSaving } from '../../../ui/form/use-saving'
import { DateInput } from '../../../ui/inputs/date-input'
import { TickList } from '../../../ui/pickers/tick-list'
import { DocumentKindSelect } from '../document-kind-select'

interface AskForDocumentDialogProps {
  open: boolean
  boot: DocumentsBoot
  onClose(): void
  onDone(): void
}

/**
 * Starting value and reset value in one. Changes are spread into new objects, so this shared
 * constant itself isn't altered.
 */
const EMPTY: DocumentAsk = { people: [], type: 'nid', title: '', note: '', due: '' }

/** Asks people for a document; what was typed stays for the next time it opens. */
export function AskForDocumentDialog({ open, boot, onClose, onDone }: AskForDocumentDialogProps) {
  // Held here and not inside the modal's content, so closing the modal leaves the entries alone
  // for as long as this component stays mounted.
  const [ask, setAsk] = useState(EMPTY)
  const { busy, error, save } = useSaving()
  // Merges into the latest state and not the one from this render, so two changes in quick
  // succession both survive.
  const set = (changes: Partial<DocumentAsk>) => setAsk(was => ({ ...was, ...changes }))
  // Undefined when boot has no kind with this key; the name field then has no placeholder and the
  // line on who sees it is left out.
  const kind = boot.kinds.find(({ key }) => key === ask.type)
  const send = () =>
    save(
      () => rpc('documents.ask', ask),
      ({ asked }) => {
        // The number comes from the reply, not from the ticked names: 1 reads “Asked them.” and 3
        // reads “Asked 3 people.”
        toast.success(`Asked ${asked === 1 ? 'them' : `${asked} people`}.`)
        // Emptied before closing, so the next opening starts fresh. These steps belong to the
        // success callback, apart from the request itself.
        setAsk(EMPTY)
        onClose()
        onDone()
      },
    )
  return (
    <FormModal
      open={open}
      onClose={onClose}
      wide
      guard={false}
      title="Ask for a document"
      desc="It waits in their My work until they upload it. You'll get a notification when it arrives."
    >
      <DialogForm
        busy={busy}
        error={error}
        disabled={!ask.people.length}
        label="Ask"
        busyLabel="Asking…"
        onSave={send}
        onClose={onClose}
      >
        <Field label="What">
          <DocumentKindSelect boot={boot} value={ask.type} onChange={type => set({ type })} />
        </Field>
        <Field label="Name it" optional>
          <FormInput value={ask.title} placeholder={kind?.label} onChange={title => set({ title })} />
        </Field>
        <fieldset className="grid gap-1.5">
          <legend className="mb-1.5 font-medium text-compact">Who</legend>
          <TickList
            items={boot.askable}
            keyOf={({ id }) => id}
            textOf={({ name }) => name}
            isPicked={({ id }) => ask.people.includes(id)}
            onToggle={({ id }) => set({ people: toggled(ask.people, id) })}
            disabled={busy}
            searchLabel="Find someone"
            nobody={typed => (typed ? `Nobody matches “${typed}”.` : 'Nobody you manage yet.')}
            className="max-h-40"
          >
            {({ id, name }) => (
              <>
                <Avatar id={id} name={name} size={24} />
                {name}
              </>
            )}
          </TickList>
        </fieldset>
        <div className="grid gap-4 sm:grid-cols-2">
          <Field label="By">
            <DateInput value={ask.due} onChange={due => set({ due })} />
          </Field>
          {kind && (
            <p className="self-end pb-2.5 text-compact text-muted">
              Seen by: {boot.access.find(({ key }) => key === kind.access)?.label}
              {kind.personal && ' and the person'}
            </p>
          )}
        </div>
        <Field label="Note" optional>
          <FormTextArea rows={2} value={ask.note} onChange={note => set({ note })} />
        </Field>
      </DialogForm>
    </FormModal>
  )
}
