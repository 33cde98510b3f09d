import { useState } from 'react'
import { toast } from 'sonner'
import { LONGEST_TITLE } from '../../../model/documents/document'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FileChoice } from '../../ui/form/file-choice'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useFileSaving } from '../../ui/form/use-file-saving'
import { useSaving } from '../../ui/form/use-saving'
import { DateField } from '../book/date-field'
import { SectionSelect } from './section-select'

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
  const [title, setTitle] = useState('')
  const [section, setSection] = useState('Signed copies')
  const [date, setDate] = useState('')
  const saving = useSaving()
  const { sent, saveFile } = useFileSaving()
  const choose = (chosen: File) => {
    setFile(chosen)
    if (!title.trim()) setTitle(chosen.name.replace(/\.[^.]+$/, '').slice(0, LONGEST_TITLE))
  }
  const add = (chosen: File) =>
    saving.save(
      () => saveFile(chosen, content => rpc('cosec.upload', section, content, title.trim(), date)),
      () => {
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
      <Field label="Title">
        <FormInput value={title} onChange={setTitle} maxLength={LONGEST_TITLE} />
      </Field>
      <Field label="Goes in">
        <SectionSelect value={section} onChange={setSection} />
      </Field>
      <Field label="Dated">
        <DateField value={date} onChange={setDate} />
      </Field>
    </DialogForm>
  )
}
