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
export const PasteAnswer = ({ open, onClose }: { open: boolean; onClose(): void }) => (
  <FormModal
    open={open}
    onClose={onClose}
    wide
    title="Paste Claude’s answer"
    desc="Its whole reply, exactly as it is. What has an official source and isn't tracked yet is listed to decide."
  >
    <PasteForm onClose={onClose} />
  </FormModal>
)

function PasteForm({ onClose }: { onClose(): void }) {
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
          () => saved(rpc('legacy:apiKxAiImport', answer)),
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
