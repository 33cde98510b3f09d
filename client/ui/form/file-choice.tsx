import { Upload } from 'lucide-react'
import { type ComponentProps, useRef } from 'react'
import { toast } from 'sonner'
import { LARGEST_FILE } from '../../core/files'
import { FileInput } from './file-input'

interface FileChoiceProps extends Pick<ComponentProps<'button'>, 'id' | 'aria-describedby'> {
  file: File | undefined
  onChoose(file: File): void
  /** extensions, as file inputs take them */
  accept: string
  placeholder: string
}

/** One file of a form, sent when the form is. */
export function FileChoice({ file, onChoose, accept, placeholder, ...button }: FileChoiceProps) {
  const input = useRef<HTMLInputElement>(null)
  const take = ([chosen]: [File, ...File[]]) => {
    if (chosen.size > LARGEST_FILE) toast.error('That file is over 15 MB.')
    else onChoose(chosen)
  }
  return (
    <>
      <button
        {...button}
        type="button"
        onClick={() => input.current?.click()}
        className="no-hit flex min-h-14 w-full items-center justify-center gap-2 rounded-md border border-line-strong border-dashed px-4 py-3 text-sm transition-colors hover:bg-hover"
      >
        <Upload aria-hidden="true" className="size-4 shrink-0 text-muted" />
        <span className={file ? 'truncate font-medium' : 'text-muted'}>{file?.name ?? placeholder}</span>
      </button>
      <FileInput ref={input} hidden accept={accept} onPick={take} />
    </>
  )
}
