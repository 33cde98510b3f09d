/*
 * Uploads a scan of signed minutes and files it with `cosec.sign` for the event. Two hooks share
 * the work: `useSaving` runs the save and feeds the form its state, while `useFileSaving` handles
 * the file and reports how far it has got. Who may file and what counts as signed minutes is told
 * in the note, but nothing here tests it.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { CosecEvent } from '../../../model/secretarial/book'
import { rpc } from '../../core/rpc'
import { BlockedNote } from '../../ui/blocked-note'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FileChoice } from '../../ui/form/file-choice'
import { FormModal } from '../../ui/form/form-modal'
import { useFileSaving } from '../../ui/form/use-file-saving'
import { useSaving } from '../../ui/form/use-saving'
import { useBook } from '../use-book'

interface SignedOnPaperDialogProps {
  event: CosecEvent
  open: boolean
  onClose(): void
}

/** Files the scan of minutes that the chair signed in ink. */
export function SignedOnPaperDialog({ event, open, onClose }: SignedOnPaperDialogProps) {
  const { reload } = useBook()
  // Undefined until a scan is chosen. The button is disabled for as long, and the `file &&` in
  // `onSave` also narrows the type for `fileScan`.
  const [file, setFile] = useState<File>()
  const saving = useSaving()
  // `sent` is added to the busy label once it has a value; before that the label is plain
  // "Filing…".
  const { sent, saveFile } = useFileSaving()
  // `saveFile` calls back with the `content` for the request, so the event's id is added here and
  // not in the hook. The toast, the reload and the closing sit in the second callback, for after
  // the save.
  const fileScan = (scan: File) =>
    saving.save(
      () => saveFile(scan, content => rpc('cosec.sign', event.id, content)),
      () => {
        toast.success('Filed. The minutes show as signed.')
        void reload()
        onClose()
      },
    )
  return (
    <FormModal
      wide
      open={open}
      onClose={onClose}
      title="Minutes signed on paper"
      desc="Usually the chair signs in VexoKX: they're asked when the meeting is recorded. Use this when the chair signed the printed minutes in ink instead."
    >
      <DialogForm
        {...saving}
        label="File the signed minutes"
        busyLabel={sent ? `Filing… ${sent}` : 'Filing…'}
        disabled={!file}
        onSave={() => file && fileScan(file)}
        onClose={onClose}
      >
        <BlockedNote text="The chair of the meeting initials every page and signs and dates the last (Act s.89). Only the chair, the company secretary or an owner can file them. A signature on its own isn't signed minutes, so it's refused." />
        <Field
          label="Scan of the signed minutes"
          hint="Every page, as one PDF (best), or a clear photo of a one-page minute."
        >
          <FileChoice
            file={file}
            onChoose={setFile}
            accept=".pdf,.png,.jpg,.jpeg"
            placeholder="Choose the scan (PDF, PNG or JPEG)"
          />
        </Field>
      </DialogForm>
    </FormModal>
  )
}
