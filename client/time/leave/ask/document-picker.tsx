import { Paperclip, X } from 'lucide-react'
import { toast } from 'sonner'
import type { FileData } from '../../../../model/kernel/files'
import { fileToB64 } from '../../../core/files'
import { Button } from '../../../ui/button'
import { errorMessage } from '../../../ui/form/error-message'

interface DocumentPickerProps {
  file?: FileData
  onChange(file?: FileData): void
  needed: boolean
}

export function DocumentPicker({ file, onChange, needed }: DocumentPickerProps) {
  if (file)
    return (
      <span className="flex w-fit items-center gap-2 rounded-md bg-surface py-1 pr-1 pl-3 text-compact">
        <Paperclip className="size-3.5 text-muted" aria-hidden="true" />
        <span className="max-w-64 truncate">{file.name}</span>
        <Button
          variant="ghost"
          size="icon"
          className="size-7"
          aria-label="Remove file"
          onClick={() => onChange()}
        >
          <X />
        </Button>
      </span>
    )
  return (
    <label className="hit flex w-fit cursor-pointer items-center gap-1.5 rounded-sm font-medium text-compact text-violet-ink hover:underline has-focus-visible:outline-2 has-focus-visible:outline-violet">
      <Paperclip className="size-3.5" aria-hidden="true" />
      {needed ? 'Attach the document (needed)' : 'Attach a document'}
      <input
        type="file"
        accept="image/*,application/pdf"
        className="sr-only"
        onChange={async event => {
          const [chosen] = event.target.files ?? []
          event.target.value = ''
          if (chosen) await fileToB64(chosen).then(onChange, error => toast.error(errorMessage(error)))
        }}
      />
    </label>
  )
}
