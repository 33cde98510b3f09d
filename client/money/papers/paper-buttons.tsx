/*
 * Offers two ways to supply a paper, and leaves the saving to its user: a picked document is
 * reported by its id, a new file as the File itself.
 */
import { Upload } from 'lucide-react'
import { useState } from 'react'
import { Button } from '../../ui/button'
import { useFilePicker } from '../../ui/form/use-file-picker'
import { PickDocumentDialog } from '../entry/pick-document-dialog'

interface PaperButtonsProps {
  /**
   * Only the words on the two buttons.
   */
  pick?: string
  upload?: string
  disabled: boolean
  onPick(document: string): void
  onFile(file: File): void
}

/** A paper from Documents, or a new file. */
export function PaperButtons({
  pick = 'Pick from Documents',
  upload = 'Upload',
  disabled,
  onPick,
  onFile,
}: PaperButtonsProps) {
  // Renamed because pick is already the label of the first button.
  const { pick: pickFile, picker } = useFilePicker('application/pdf,image/*', onFile)
  const [picking, setPicking] = useState(false)
  return (
    <div className="flex flex-wrap gap-2">
      <Button variant="outline" size="sm" disabled={disabled} onClick={() => setPicking(true)}>
        {pick}
      </Button>
      <Button variant="outline" size="sm" disabled={disabled} onClick={pickFile}>
        <Upload />
        {upload}
      </Button>
      {picker}
      <PickDocumentDialog
        open={picking}
        onClose={() => setPicking(false)}
        onPick={({ id }) => {
          // The dialog is closed first, so it is gone whatever the caller then does with the id.
          setPicking(false)
          onPick(id)
        }}
      />
    </div>
  )
}
