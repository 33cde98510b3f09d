import { Paperclip, X } from 'lucide-react'
import { type DragEvent, useEffect, useRef, useState } from 'react'
import { toast } from 'sonner'
import { errorOr } from '../../core/error-texts'
import { imageSize, LARGEST_FILE, saveWithFile } from '../../core/files'
import { isUnanswered } from '../../core/rpc'
import { shrinkImage } from '../../core/shrink-image'
import { Spinner } from '../spinner'
import { ICON_BUTTON } from '../toolbar'
import { FileInput } from './file-input'

/** A file as the service answers it once it's stored. */
export interface StoredFile {
  id: string
  name: string
  mime: string
  size: number
  url: string
}

export interface Attachment extends StoredFile {
  key: string
  /** still on its way: it has no `id` and `url` yet */
  busy?: boolean
  /** how much of it is up */
  percent?: number
  /** of a picture, in px */
  w?: number
  h?: number
  /** of a voice note */
  secs?: number
}

const PAUSE = 1_000

type Upload = (content: string, name: string, mime: string) => Promise<StoredFile>

/** The files of something that is being written: a clip button, a place to drop them, and a chip for each. */
export function useAttachments(upload: Upload, max = 10) {
  const [entries, setEntries] = useState<Attachment[]>([])
  const update = (key: string, change: Partial<Attachment>) =>
    setEntries(now => now.map(entry => (entry.key === key ? { ...entry, ...change } : entry)))

  const isLeft = useRef(false)
  useEffect(() => {
    isLeft.current = false
    return () => {
      isLeft.current = true
    }
  }, [])

  const removed = useRef(new Set<string>())
  const remove = (key: string) => {
    removed.current.add(key)
    setEntries(now => now.filter(entry => entry.key !== key))
  }

  /** `secs` is the length of a voice note. */
  const add = async (files: Iterable<File>, secs?: number) => {
    const chosen = [...files].slice(0, Math.max(0, max - entries.length)).filter(mayFit)
    const waiting = chosen.map(file => ({ file, entry: { ...entryOf(file), secs } }))
    setEntries(now => [...now, ...waiting.map(({ entry }) => entry)])
    for (const { file, entry } of waiting) if (!removed.current.has(entry.key)) await attach(file, entry)
  }
  const attach = async (file: File, entry: Attachment): Promise<void> => {
    const { key, secs } = entry
    try {
      const stored = await send(file, upload, percent => {
        // the rest of it would hold up whatever is sent next
        if (removed.current.has(key)) throw new Error('Removed')
        update(key, { percent })
      })
      setEntries(now => now.map(entry => (entry.key === key ? { ...stored, key, secs } : entry)))
    } catch (error) {
      if (removed.current.has(key)) return
      if (isUnanswered(error)) {
        // a voice note can't be chosen again, so it waits here for the line
        await new Promise(resolve => setTimeout(resolve, PAUSE))
        return isLeft.current || removed.current.has(key) ? undefined : attach(file, entry)
      }
      remove(key)
      toast.error(errorOr(error, "That file didn't upload."))
    }
  }

  return {
    files: entries.filter(({ busy, id }) => !busy && id),
    busy: entries.some(({ busy }) => busy),
    any: entries.length > 0,
    clear: () => setEntries([]),
    add,
    remove,
    /** also those that are on their way, for screens with chips of their own */
    entries,
    picker: <FilePicker onPick={add} />,
    chips: entries.length > 0 && <FileChips entries={entries} onRemove={remove} />,
    drop: {
      onDragOver: (event: DragEvent) => {
        if (event.dataTransfer.types.includes('Files')) event.preventDefault()
      },
      onDrop: (event: DragEvent) => {
        if (!event.dataTransfer.files.length) return
        event.preventDefault()
        void add(event.dataTransfer.files)
      },
    },
  }
}

/** A large picture may still be made smaller. */
function mayFit(file: File) {
  const fits = file.size <= LARGEST_FILE || file.type.startsWith('image/')
  if (!fits) toast.error(tooLarge(file))
  return fits
}

const entryOf = ({ name, type: mime, size }: File): Attachment => ({
  ...{ key: Math.random().toString(36).slice(2), id: '', name, mime, size, url: '', busy: true },
})

async function send(chosen: File, upload: Upload, onProgress: (percent: number) => void) {
  const file = await shrinkImage(chosen)
  if (file.size > LARGEST_FILE) throw new Error(tooLarge(chosen))
  const [stored, size] = await Promise.all([
    saveWithFile(file, ({ b64, name, mime }) => upload(b64, name, mime), { onProgress }),
    imageSize(file),
  ])
  return { ...stored, ...(size && { w: size[0], h: size[1] }) }
}

const tooLarge = ({ name }: File) => `${name} is over 15 MB.`

function FilePicker({ onPick }: { onPick(files: File[]): void }) {
  const input = useRef<HTMLInputElement>(null)
  return (
    <>
      <button
        type="button"
        aria-label="Attach files"
        title="Attach documents, pictures, voice notes or videos"
        className={ICON_BUTTON}
        onClick={() => input.current?.click()}
      >
        <Paperclip />
      </button>
      <FileInput ref={input} multiple hidden onPick={onPick} />
    </>
  )
}

function FileChips({ entries, onRemove }: { entries: Attachment[]; onRemove(key: string): void }) {
  return (
    <ul className="flex flex-wrap gap-2">
      {entries.map(({ key, name, busy, percent }) => (
        <li
          key={key}
          className="flex h-8 max-w-[220px] items-center gap-1.5 rounded-md bg-surface pr-1 pl-2.5 text-compact"
        >
          {busy && <Spinner className="size-3.5 text-muted" />}
          <span className="truncate">{name}</span>
          {percent !== undefined && <span className="num text-muted">{percent}%</span>}
          <button
            type="button"
            aria-label={`Remove ${name}`}
            onClick={() => onRemove(key)}
            className="hit grid size-6 shrink-0 place-items-center rounded-sm text-muted transition-colors hover:bg-hover hover:text-foreground"
          >
            <X className="size-3.5" />
          </button>
        </li>
      ))}
    </ul>
  )
}
