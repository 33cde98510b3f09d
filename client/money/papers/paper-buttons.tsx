import { Upload } from 'lucide-react'
import { useRef, useState } from 'react'
import { Button } from '../../ui/button'
import { PickDocumentDialog } from '../entry/pick-document-dialog'

interface PaperButtonsProps {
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
  const input = useRef<HTMLInputElement>(null)
  const [picking, setPicking] = useState(false)
  return (
    <div className="flex flex-wrap gap-2">
      <Button variant="outline" size="sm" disabled={disabled} onClick={() => setPicking(true)}>
        {pick}
      </Button>
      <Button variant="outline" size="sm" disabled={disabled} onClick={() => input.current?.click()}>
        <Upload />
        {upload}
      </Button>
      <input
        ref={input}
        type="file"
        hidden
        accept="application/pdf,image/*"
        onChange={({ target }) => {
          const [file] = target.files ?? []
          // so that the same file can be picked again
          target.value = ''
          if (file) onFile(file)
        }}
      />
      <PickDocumentDialog
        open={picking}
        onClose={() => setPicking(false)}
        onPick={({ id }) => {
          setPicking(false)
          onPick(id)
        }}
      />
    </div>
  )
}
