import { useState } from 'react'
import { toast } from 'sonner'
import { LONGEST_TITLE } from '../../../model/documents/document'
import type { BookPaper } from '../../../model/secretarial/book'
import { folderSection } from '../../../model/secretarial/folder'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { DateField } from '../book/date-field'
import { SectionSelect } from './section-select'

interface RenamePaperDialogProps {
  paper: BookPaper
  open: boolean
  onClose(): void
  onDone(): void
}

export function RenamePaperDialog({ paper, open, onClose, onDone }: RenamePaperDialogProps) {
  const [text, setText] = useState(paper.title)
  const [section, setSection] = useState(folderSection(paper.folder))
  const [date, setDate] = useState(paper.date)
  const saving = useSaving()
  const title = text.trim()
  const save = () =>
    saving.save(
      () => rpc('cosec.doc.update', paper.id, { title, section, date }),
      () => {
        toast.success('Saved.')
        onDone()
        onClose()
      },
    )
  return (
    <FormModal
      open={open}
      onClose={onClose}
      title="Rename or move"
      desc="The year on the paper decides which year's folder it's in."
    >
      <DialogForm {...saving} disabled={title.length < 2 || !date} onSave={save} onClose={onClose}>
        <Field label="Title">
          <FormInput value={text} onChange={setText} maxLength={LONGEST_TITLE} />
        </Field>
        <Field label="Goes in">
          <SectionSelect value={section} onChange={setSection} />
        </Field>
        <Field label="Dated">
          <DateField value={date} onChange={setDate} />
        </Field>
      </DialogForm>
    </FormModal>
  )
}
