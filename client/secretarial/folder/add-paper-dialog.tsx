/*
 * Puts up the dialog through which somebody files a paper of their own in the company folder. The
 * form keeps the chosen file and its title, section and date in its own state, and saving hands
 * the file's content to `cosec.upload` together with them. After a success it says so, lets the
 * owner refresh through `onDone`, and then closes.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { LONGEST_TITLE } from '../../../model/documents/document'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FileChoice } from '../../ui/form/file-choice'
import { FormModal } from '../../ui/form/form-modal'
import { useFileSaving } from '../../ui/form/use-file-saving'
import { useSaving } from '../../ui/form/use-saving'
import { PaperFields, type PaperPlace } from './paper-fields'

interface AddPaperDialogProps {
  open: boolean
  onClose(): void
  onDone(): void
}

export const AddPaperDialog = ({ open, ...form }: AddPaperDialogProps) => (
  <FormModal
    open={open}
    onClose={form.onClose}
    title="Add a paper to the folder"
    desc="A signed copy, an RJSC receipt, a stamped certificate, a bank's reply."
  >
    <AddPaperForm {...form} />
  </FormModal>
)

function AddPaperForm({ onClose, onDone }: Omit<AddPaperDialogProps, 'open'>) {
  const [file, setFile] = useState<File>()
  const [place, setPlace] = useState<PaperPlace>({ title: '', section: 'Signed copies', date: '' })
  const { title, section, date } = place
  // Merges into the latest state, not the rendered one, so two changes in a row can't undo each
  // other.
  const change = (part: Partial<PaperPlace>) => setPlace(was => ({ ...was, ...part }))
  const saving = useSaving()
  const { sent, saveFile } = useFileSaving()
  const choose = (chosen: File) => {
    setFile(chosen)
    // A title already typed is kept. A blank one comes from the file name without its last
    // extension, so `lease.v2.pdf` gives `lease.v2`, cut to the length the title field allows.
    if (!title.trim()) change({ title: chosen.name.replace(/\.[^.]+$/, '').slice(0, LONGEST_TITLE) })
  }
  const add = (chosen: File) =>
    saving.save(
      () => saveFile(chosen, content => rpc('cosec.upload', section, content, title.trim(), date)),
      () => {
        // Runs after the upload has succeeded; the list is told before the form goes away.
        toast.success('Filed.')
        onDone()
        onClose()
      },
    )
  return (
    <DialogForm
      {...saving}
      label="File it"
      busyLabel={sent ? `Filing… ${sent}` : 'Filing…'}
      disabled={!file}
      onSave={() => file && add(file)}
      onClose={onClose}
    >
      <Field label="File">
        <FileChoice
          file={file}
          onChoose={choose}
          accept=".pdf,.png,.jpg,.jpeg,.docx,.xlsx"
          placeholder="Choose a file (PDF, a picture, Word or Excel)"
        />
      </Field>
      <PaperFields place={place} onChange={change} />
    </DialogForm>
  )
}
