/*
 * Does the import of a pasted reply in a modal: the outer part draws the frame, and the inner form
 * holds the text and sends it. After the import, the shared store and then the caller's list are
 * reloaded before the form closes.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { saved } from '../data/save'

/** Takes what the assistant found out of its reply. */
export const PasteAnswer = ({ open, ...form }: PasteFormProps & { open: boolean }) => (
  <FormModal
    open={open}
    onClose={form.onClose}
    wide
    title="Paste Claude’s answer"
    desc="Its whole reply, exactly as it is. What has an official source and isn't tracked yet is listed to decide."
  >
    <PasteForm {...form} />
  </FormModal>
)

/**
 * Shared by both parts; the outer one adds open and passes the rest through to the form.
 */
interface PasteFormProps {
  /** shows what was added, before the form goes */
  onFound(): Promise<unknown>
  onClose(): void
}

function PasteForm({ onFound, onClose }: PasteFormProps) {
  // Kept as pasted. Blanks alone leave the button off, but otherwise the text is sent with its
  // spaces and line breaks.
  const [answer, setAnswer] = useState('')
  const saving = useSaving()
  return (
    <DialogForm
      {...saving}
      label="Import the answer"
      busyLabel="Importing…"
      disabled={!answer.trim()}
      onClose={onClose}
      onSave={() =>
        saving.save(
          async () => {
            // A failed import rejects here, so neither the reload nor onFound runs.
            const imported = await saved(rpc('legacy:apiKxAiImport', answer))
            await onFound()
            return imported
          },
          ({ found, passed }) => {
            toast.success(`${passed} of ${found} added for review.`)
            onClose()
          },
        )
      }
    >
      <Field label="Claude’s answer">
        <FormTextArea
          rows={10}
          placeholder="Paste Claude's whole reply, exactly as it is."
          value={answer}
          onChange={setAnswer}
        />
      </Field>
    </DialogForm>
  )
}
