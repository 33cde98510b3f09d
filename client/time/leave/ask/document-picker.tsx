/*
 * Shows either the chosen file with a button to remove it, or a link-like label that opens the
 * file dialog. The file itself lives with the parent, and nothing is uploaded here.
 */
import { Paperclip, X } from 'lucide-react'
import { toast } from 'sonner'
import { LARGEST_FILE } from '../../../core/files'
import { Button } from '../../../ui/button'
import { FileInput } from '../../../ui/form/file-input'

interface DocumentPickerProps {
  file?: File
  onChange(file?: File): void
  /**
   * Changes the wording of the label.
   */
  needed: boolean
}

export function DocumentPicker({ file, onChange, needed }: DocumentPickerProps) {
  // Calling onChange without an argument clears the file, which brings the label for attaching
  // back.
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
      <FileInput
        accept="image/*,application/pdf"
        className="sr-only"
        onPick={([chosen]) => {
          // The first file picked is the one looked at. One of exactly the largest size still
          // passes; a bigger one raises the message and never reaches the parent.
          if (chosen.size > LARGEST_FILE) toast.error('That file is over 15 MB.')
          else onChange(chosen)
        }}
      />
    </label>
  )
}
