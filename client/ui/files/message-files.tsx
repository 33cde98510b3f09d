/*
 * Draws the files of a message by how they can be shown: pictures in a grid of up to four, sounds
 * and videos as players, anything else as a link. The media type alone decides the kind, and the
 * kinds are drawn in a fixed order, each keeping the order its files came in. The grid remembers
 * which picture is open and draws the viewer only while there is one. The viewer gets the whole
 * list of pictures, so those past the fourth are reached there.
 */
import { ExternalLink, File } from 'lucide-react'
import { type CSSProperties, type MouseEvent, useState } from 'react'
import type { FileRef } from '../../../model/kernel/files'
import { openFile } from '../../core/open-file'
import { fileSizeText } from '../../core/sizes'
import { thumbnailUrl } from '../../core/thumbnail-url'
import { mergeClasses } from '../merge-classes'
import { PictureViewer } from './picture-viewer'
import { VoicePlayer } from './voice-player'

export type SharedFile = FileRef & {
  /**
   * Serves as the key when drawing, so it has to be unique among files of one kind.
   */
  id: string
  /**
   * The size in pixels as far as it is known. A lone picture is fitted by it only if both numbers
   * are there and not 0, as one is divided by the other.
   */
  w?: number | undefined
  h?: number | undefined
  /** how long a sound is */
  secs?: number | undefined
}

/**
 * An exact list, not the prefix image/: an SVG drawing can hold scripts, so it falls through to
 * the links.
 */
const PICTURES = ['image/png', 'image/jpeg', 'image/webp', 'image/gif']
const MOST_PICTURES = 4
/**
 * In pixels, and the same as the widest the grid's classes allow, so the two have to change
 * together.
 */
const WIDEST = 420
/**
 * Keeps a lone picture low by way of its width. One of 900 × 1600 gets 320 × 900 / 1600 = 180
 * across; one of 1600 × 900 would get 569 and stops at 420; a tiny one isn't stretched past its
 * own width. With no known size, this is the width as well.
 */
const HIGHEST = 320

/** The files of something that somebody wrote: pictures to look at, sounds and videos to play, others to open. */
export function MessageFiles({ files }: { files: SharedFile[] }) {
  if (!files.length) return null
  const of = (kind: ReturnType<typeof kindOf>) => files.filter(file => kindOf(file) === kind)
  const pictures = of('picture')
  return (
    <div data-vexo-outside="" className="grid w-full grid-cols-1 justify-items-start gap-2">
      {pictures.length > 0 && <PictureGrid pictures={pictures} />}
      {of('sound').map(({ id, url, secs }) => (
        <VoicePlayer key={id} url={url} secs={secs} />
      ))}
      {of('video').map(({ id, url, name }) => (
        // biome-ignore lint/a11y/useMediaCaption: people send these as they are
        <video
          key={id}
          controls
          preload="metadata"
          src={url}
          aria-label={name}
          className="max-h-[300px] w-auto max-w-[min(420px,100%)] rounded-md"
        />
      ))}
      {of('other').map(file => (
        <FileChip key={file.id} file={file} />
      ))}
    </div>
  )
}

/**
 * Pictures are matched by the whole type, sounds and videos by how it starts. A type that is empty
 * or unknown ends as 'other', so no file is left out.
 */
function kindOf({ mime }: SharedFile) {
  if (PICTURES.includes(mime)) return 'picture'
  if (mime.startsWith('audio/')) return 'sound'
  return mime.startsWith('video/') ? 'video' : 'other'
}

function PictureGrid({ pictures }: { pictures: SharedFile[] }) {
  // A place in the list of pictures, undefined while the viewer is closed. The first place is 0,
  // so it has to be compared with undefined rather than tested for truth.
  const [shown, setShown] = useState<number>()
  const isSingle = pictures.length === 1
  // Zero or less for up to four pictures, and then nothing is written over the fourth. With six it
  // is 2, drawn as +2.
  const others = pictures.length - MOST_PICTURES
  // one that moves stands still in a smaller copy
  const smallCopyOf = ({ url, mime }: SharedFile) =>
    mime === 'image/gif' ? url : thumbnailUrl(url, isSingle ? 960 : 480)
  return (
    <>
      <div
        className={mergeClasses(
          'grid w-full max-w-[420px] gap-1.5',
          isSingle ? 'grid-cols-1' : 'grid-cols-2',
        )}
      >
        {pictures.slice(0, MOST_PICTURES).map((picture, place) => (
          <button
            key={picture.id}
            type="button"
            aria-label={`Open ${picture.name}`}
            onClick={() => setShown(place)}
            style={isSingle ? singleSize(picture) : { aspectRatio: 1 }}
            className="relative max-w-full overflow-hidden rounded-md border border-line bg-surface"
          >
            <img
              src={smallCopyOf(picture)}
              alt={picture.name}
              width={picture.w}
              height={picture.h}
              loading="lazy"
              decoding="async"
              className="size-full object-cover"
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
          pics={pictures.map(picture => ({ ...picture, thumb: smallCopyOf(picture) }))}
          at={shown}
          onClose={() => setShown(undefined)}
        />
      )}
    </>
  )
}

/** Known before it has loaded, so that nothing moves as it comes. */
const singleSize = ({ w, h }: SharedFile): CSSProperties =>
  w && h
    ? { width: Math.min(WIDEST, w, (HIGHEST * w) / h), aspectRatio: `${w} / ${h}` }
    : { width: HIGHEST, minHeight: HIGHEST / 2, maxHeight: HIGHEST }

function FileChip({ file }: { file: SharedFile }) {
  const { name, url, size } = file
  const open = (event: MouseEvent) => {
    // With Cmd or Ctrl held the link is left to the browser, which opens its address in a new tab.
    // Otherwise the browser's own step is stopped first, or the file would open twice.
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
      className="flex w-[300px] max-w-full items-center gap-2.5 rounded-lg border border-line bg-card p-2 pr-3 text-compact hover:bg-hover"
    >
      <span className="grid size-9 shrink-0 place-items-center rounded-md bg-surface text-muted">
        <File className="size-4" aria-hidden="true" />
      </span>
      <span className="min-w-0 grow">
        <span className="block truncate">{name}</span>
        <span className="num block text-muted text-xs">{fileSizeText(size)}</span>
      </span>
      <ExternalLink className="size-3.5 shrink-0 text-faint" aria-hidden="true" />
    </a>
  )
}
