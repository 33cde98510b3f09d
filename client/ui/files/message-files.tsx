import { File } from 'lucide-react'
import { type MouseEvent, useState } from 'react'
import type { FileRef } from '../../../model/kernel/files'
import { openFile } from '../../core/open-file'
import { fileSizeText } from '../../core/sizes'
import { mergeClasses } from '../merge-classes'
import { PictureViewer } from './picture-viewer'

export type SharedFile = FileRef & { id: string; w?: number; h?: number }

const PICTURES = ['image/png', 'image/jpeg', 'image/webp', 'image/gif']
const MOST_PICTURES = 4

/** The files of something that somebody wrote: pictures to look at, sounds and videos to play, others to open. */
export function MessageFiles({ files }: { files: SharedFile[] }) {
  const pictures = files.filter(({ mime }) => PICTURES.includes(mime))
  const others = files.filter(({ mime }) => !PICTURES.includes(mime))
  if (!files.length) return null
  return (
    <div className="grid justify-items-start gap-2">
      {pictures.length > 0 && <PictureGrid pictures={pictures} />}
      {others.map(file => (
        <OtherFile key={file.id} file={file} />
      ))}
    </div>
  )
}

function PictureGrid({ pictures }: { pictures: SharedFile[] }) {
  const [shown, setShown] = useState<number>()
  const single = pictures.length === 1
  const others = pictures.length - MOST_PICTURES
  return (
    <>
      <div
        className={mergeClasses(
          'grid gap-1.5',
          single ? 'max-w-[360px]' : 'w-full max-w-[360px] grid-cols-2',
        )}
      >
        {pictures.slice(0, MOST_PICTURES).map(({ id, name, url, w, h }, place) => (
          <button
            key={id}
            type="button"
            aria-label={`Open ${name}`}
            onClick={() => setShown(place)}
            className="relative overflow-hidden rounded-md border border-line"
          >
            <img
              src={url}
              alt={name}
              loading="lazy"
              style={single && w && h ? { aspectRatio: `${w} / ${h}` } : undefined}
              className={mergeClasses('w-full object-cover', single ? 'max-h-[320px]' : 'aspect-4/3')}
            />
            {others > 0 && place === MOST_PICTURES - 1 && (
              <span className="num absolute inset-0 grid place-items-center bg-black/50 font-semibold text-lg text-white">
                +{others}
              </span>
            )}
          </button>
        ))}
      </div>
      {shown !== undefined && (
        <PictureViewer
          pics={pictures.map(({ url, name }) => ({ url, name }))}
          at={shown}
          onClose={() => setShown(undefined)}
        />
      )}
    </>
  )
}

function OtherFile({ file }: { file: SharedFile }) {
  const { name, mime, url, size } = file
  if (mime.startsWith('audio/'))
    // biome-ignore lint/a11y/useMediaCaption: people send these as they are
    return <audio controls preload="none" src={url} aria-label={name} className="h-10 max-w-full" />
  if (mime.startsWith('video/'))
    return (
      // biome-ignore lint/a11y/useMediaCaption: people send these as they are
      <video
        controls
        preload="metadata"
        src={url}
        aria-label={name}
        className="max-h-[320px] max-w-full rounded-md"
      />
    )
  const open = (event: MouseEvent) => {
    if (event.metaKey || event.ctrlKey) return
    event.preventDefault()
    openFile(file)
  }
  return (
    <a
      href={url}
      target="_blank"
      rel="noopener noreferrer"
      onClick={open}
      className="flex max-w-full items-center gap-2.5 rounded-md border border-line px-3 py-2 text-compact hover:bg-hover"
    >
      <File className="size-4 shrink-0 text-muted" aria-hidden="true" />
      <span className="min-w-0 truncate">{name}</span>
      <span className="num shrink-0 text-muted text-xs">{fileSizeText(size)}</span>
    </a>
  )
}
