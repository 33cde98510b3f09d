/*
 * Shows a draft's pictures as tiles that can be reordered, described and removed, followed by the
 * uploads still on their way. The list belongs to the parent: a change builds a new array and
 * hands it over whole through `onChange`. Tiles get callbacks just for the moves that their place
 * allows, and `useMovedFocus` keeps the keyboard's focus in a tile that has moved.
 */
import { ChevronLeft, ChevronRight, X } from 'lucide-react'
import { type ReactNode, useLayoutEffect, useRef } from 'react'
import type { SocialPicture } from '../../../model/social/post'
import { sizeText } from '../../core/sizes'
import { thumbnailUrl } from '../../core/thumbnail-url'
import { FormInput } from '../../ui/form/form-entries'
import { Spinner } from '../../ui/spinner'
import type { PictureUpload } from './use-picture-upload'

interface ComposerPicturesProps {
  /**
   * `file` has to be unique in the list: it is the React key, and removing and describing find
   * their picture by it. As the key goes with the picture, a moved tile stays the same component.
   */
  media: SocialPicture[]
  uploads: PictureUpload[]
  /** every network has them, so that they aren't kept here any more */
  isGone: boolean
  onChange(media: SocialPicture[]): void
}

/** In the order in which networks show them. */
export function ComposerPictures({ media, uploads, isGone, onChange }: ComposerPicturesProps) {
  // Without this an empty draft would show the heading over an empty list.
  if (!media.length && !uploads.length) return null

  // The inner splice runs first, so `to` counts in the list without the moved picture. With a, b,
  // c, `move(2, 1)` takes out c, leaves a, b and puts c at 1: a, c, b. It works on a copy, since
  // `media` is the parent's.
  const move = (from: number, to: number) => {
    const moved = [...media]
    moved.splice(to, 0, ...moved.splice(from, 1))
    onChange(moved)
  }
  return (
    <section className="grid gap-2">
      <h3 className="font-medium text-compact">
        Pictures <span className="font-normal text-muted">sent at full size, as uploaded</span>
      </h3>
      <ul className="grid grid-cols-[repeat(auto-fill,minmax(160px,1fr))] gap-3">
        {media.map((picture, place) => (
          <PictureTile
            key={picture.file}
            picture={picture}
            isGone={isGone || !picture.url}
            isFirst={place === 0 && media.length > 1}
            onEarlier={place > 0 ? () => move(place, place - 1) : undefined}
            onLater={place < media.length - 1 ? () => move(place, place + 1) : undefined}
            onRemove={() => onChange(media.filter(({ file }) => file !== picture.file))}
            onDescribe={alt =>
              onChange(media.map(other => (other.file === picture.file ? { ...other, alt } : other)))
            }
          />
        ))}
        {uploads.map(({ key, name, percent }) => (
          <li
            key={key}
            className="grid aspect-square content-center justify-items-center gap-2 rounded-lg border border-line border-dashed p-3 text-center text-compact text-muted"
          >
            <Spinner />
            <span className="max-w-full truncate">{name}</span>
            <span className="num">{percent}%</span>
          </li>
        ))}
      </ul>
    </section>
  )
}

interface PictureTileProps {
  picture: SocialPicture
  /**
   * Also true for a single picture that has no `url`; its tile shows a note in place of the image
   * but can still be moved, described and removed.
   */
  isGone: boolean
  /**
   * False for a lone picture, where the badge would say nothing.
   */
  isFirst: boolean
  /**
   * Undefined on the first picture, as `onLater` is on the last; the button is then not rendered.
   */
  onEarlier: (() => void) | undefined
  onLater: (() => void) | undefined
  onRemove(): void
  onDescribe(alt: string): void
}

function PictureTile({
  picture,
  isGone,
  isFirst,
  onEarlier,
  onLater,
  onRemove,
  onDescribe,
}: PictureTileProps) {
  const { url, name, size, w, h, alt } = picture
  const { tile, moving } = useMovedFocus()
  return (
    <li ref={tile} className="grid content-start gap-1.5">
      <div className="relative aspect-square overflow-clip rounded-lg bg-surface ring-1 ring-line ring-inset">
        {isGone ? (
          <p className="grid size-full place-items-center p-3 text-center text-compact text-muted">
            Removed after posting
          </p>
        ) : (
          <img src={thumbnailUrl(url, 480)} alt={alt} className="size-full object-cover" />
        )}
        {isFirst && <span className={`${OVER_PICTURE} top-1.5 left-1.5 px-2 py-0.5 text-xs`}>First</span>}
        <TileButton label={`Remove ${name}`} className="top-1.5 right-1.5" onClick={onRemove}>
          <X />
        </TileButton>
        {onEarlier && (
          <TileButton label="Move earlier" className="bottom-1.5 left-1.5" onClick={moving(onEarlier)}>
            <ChevronLeft />
          </TileButton>
        )}
        {onLater && (
          <TileButton label="Move later" className="right-1.5 bottom-1.5" onClick={moving(onLater)}>
            <ChevronRight />
          </TileButton>
        )}
      </div>
      <p title={name} className="num truncate text-muted text-xs">
        {w && h ? `${w}×${h} · ` : ''}
        {sizeText(size)}
      </p>
      <FormInput
        aria-label={`Describe ${name} for people who can't see it`}
        placeholder="Describe it (alt text)"
        maxLength={1000}
        value={alt}
        onChange={onDescribe}
        className="h-10 px-2.5 sm:h-9"
      />
    </li>
  )
}

/** At either end the button that brought it there goes: whoever moves pictures by keys goes on with the other. */
function useMovedFocus() {
  const tile = useRef<HTMLLIElement>(null)
  // A ref and not state, because setting it must not cause a render of its own.
  const isMoved = useRef(false)
  // Has no dependency list, so it runs after each render of the tile, once the DOM has its new
  // order and before the browser paints.
  useLayoutEffect(() => {
    // A picture moved from place 1 to 0 loses "Move earlier", and the focus with it. The search by
    // label then finds "Move later". It relies on both labels beginning with "Move".
    if (isMoved.current && !tile.current?.contains(document.activeElement))
      tile.current?.querySelector<HTMLElement>('[aria-label^="Move"]')?.focus()
    // Reset each time, so that a later change to the list doesn't pull the focus here.
    isMoved.current = false
  })
  const moving = (move: () => void) => () => {
    // Set before the move, since the render that follows has to find it.
    isMoved.current = true
    move()
  }
  return { tile, moving }
}

const OVER_PICTURE = 'absolute rounded-md bg-black/65 text-white'

interface TileButtonProps {
  label: string
  className: string
  onClick(): void
  children: ReactNode
}

const TileButton = ({ label, className, ...rest }: TileButtonProps) => (
  <button
    type="button"
    aria-label={label}
    title={label}
    className={`hit ${OVER_PICTURE} ${className} grid size-8 place-items-center transition-colors hover:bg-black/85 [&_svg]:size-4`}
    {...rest}
  />
)
