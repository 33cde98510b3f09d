/*
 * Lets somebody correct the title, section and date of a paper in the folder. The form starts from
 * the paper, keeps the changes to itself, and sends all three to `cosec.doc.update` at once, so
 * closing it without saving changes nothing.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { BookPaper } from '../../../model/secretarial/book'
import { folderSection } from '../../../model/secretarial/folder'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { PaperFields, type PaperPlace } from './paper-fields'

interface RenamePaperDialogProps {
  paper: BookPaper
  open: boolean
  onClose(): void
  onDone(): void
}

export function RenamePaperDialog({ paper, open, onClose, onDone }: RenamePaperDialogProps) {
  // The paper is read on the first render only; another `paper` given to the same mounted dialog
  // wouldn't replace what is in the fields.
  const [place, setPlace] = useState<PaperPlace>({
    title: paper.title,
    section: folderSection(paper.folder),
    date: paper.date,
  })
  const saving = useSaving()
  // Both the check and the request use the trimmed title: `" A "` counts as one character and
  // can't be saved.
  const title = place.title.trim()
  const save = () =>
    saving.save(
      () => rpc('cosec.doc.update', paper.id, { ...place, title }),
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
      <DialogForm {...saving} disabled={title.length < 2 || !place.date} onSave={save} onClose={onClose}>
        <PaperFields place={place} onChange={part => setPlace({ ...place, ...part })} />
      </DialogForm>
    </FormModal>
  )
}
