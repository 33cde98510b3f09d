/*
 * Shows the attachment row of a notice being written and lets the writer pick or remove one file.
 * The parent holds the state: a newly picked File and the name of a file the notice already has
 * are two fields, and they are handed back together through onChange. Picking fills the first and
 * empties the second, removing empties both, so the two never compete after a change made here.
 */
import { Paperclip, X } from 'lucide-react'
import { useRef } from 'react'
import { toast } from 'sonner'
import { Button } from '../../ui/button'
import { FileInput } from '../../ui/form/file-input'
import type { NoticeForm } from './notice-form'

/**
 * In bytes, 10,485,760; a file of exactly this size still passes, since take refuses just what is
 * larger.
 */
const LARGEST = 10 * 1024 * 1024

interface NoticeFileProps {
  form: Pick<NoticeForm, 'file' | 'keptFile'>
  onChange(fields: Pick<NoticeForm, 'file' | 'keptFile'>): void
}

/** The one file that goes with a notice. */
export function NoticeFile({ form: { file, keptFile }, onChange }: NoticeFileProps) {
  const input = useRef<HTMLInputElement>(null)
  const take = ([chosen]: [File, ...File[]]) => {
    if (chosen.size > LARGEST) toast.error('Attach a file of 10 MB or less.')
    else onChange({ file: chosen, keptFile: '' })
  }
  // A new file goes before a kept name. 300 bytes would round to 0, so they read as 1 KB; 1,536
  // bytes read as 2 KB.
  const name = file ? `${file.name} · ${Math.max(1, Math.round(file.size / 1024))} KB` : keptFile
  return (
    <div className="flex min-h-14 items-center gap-3 rounded-md border border-line px-4 py-2 text-sm">
      <Paperclip className="size-4 shrink-0 text-muted" aria-hidden="true" />
      <span className={name ? 'min-w-0 grow truncate' : 'min-w-0 grow text-muted'}>
        {name || 'A file people can open, up to 10 MB'}
        {!file && keptFile && ' · attached'}
      </span>
      {name ? (
        <Button
          variant="ghost"
          size="icon"
          aria-label="Remove the file"
          onClick={() => onChange({ file: undefined, keptFile: '' })}
        >
          <X />
        </Button>
      ) : (
        <Button variant="outline" size="sm" onClick={() => input.current?.click()}>
          Attach
        </Button>
      )}
      <FileInput ref={input} hidden aria-label="File" onPick={take} />
    </div>
  )
}
