/*
 * Lets somebody take or pick one photo and sends it straight away, with no save button. The chosen
 * file is turned into a JPEG, uploaded under its kind, and only then marked as added. The tile's
 * icon follows that path: camera, spinner, then a tick.
 */
import { Camera, Check } from 'lucide-react'
import { useId, useState } from 'react'
import type { JoinPhoto } from '../../../model/people/joining'
import { photoToJpeg } from '../../core/photo-to-jpeg'
import { rpc } from '../../core/rpc'
import { FormError } from '../../ui/form/form-error'
import { useSaving } from '../../ui/form/use-saving'
import { mergeClasses } from '../../ui/merge-classes'
import { Spinner } from '../../ui/spinner'

/**
 * The token stands for the joiner, and the kind tells the upload which photo it is. The kind
 * 'photo' also gets the full width of a two-column grid.
 */
interface PhotoTileProps {
  token: string
  kind: JoinPhoto
  label: string
  hint?: string
  /** one was sent before */
  added?: boolean
}

/** A photo that is sent as soon as it is taken. */
export function PhotoTile({ token, kind, label, hint, added = false }: PhotoTileProps) {
  // Ties the label to the input. The input itself is visually hidden, so the label is what people
  // press.
  const id = useId()
  // Takes the earlier state only as a start. From then on the tile keeps track by itself.
  const [isAdded, setIsAdded] = useState(added)
  const { busy, error, save } = useSaving()
  // There may be no file, for example when the selection is empty, and then nothing changes.
  const send = async (file?: File) => {
    if (!file) return
    // Cleared before sending, so a failed replacement shows the error beside a camera and not a
    // tick.
    setIsAdded(false)
    await save(
      async () => {
        // Converting happens inside the save, so an image that can't be read ends up in the same
        // error and busy state as a failed upload.
        const photo = await photoToJpeg(file)
        await rpc('join.upload', token, kind, photo.name, photo.b64, photo.mime)
      },
      () => setIsAdded(true),
    )
  }
  return (
    <div className={mergeClasses(kind === 'photo' && 'sm:col-span-2')}>
      <label
        htmlFor={id}
        className="flex min-h-16 cursor-pointer items-center gap-3 rounded-md border border-line-strong border-dashed px-4 py-3 transition-colors focus-within:border-violet focus-within:ring-3 focus-within:ring-violet/20 hover:bg-hover"
      >
        {busy ? (
          <Spinner className="size-5" />
        ) : isAdded ? (
          <Check className="size-5 text-good" aria-hidden="true" />
        ) : (
          <Camera className="size-5 text-muted" aria-hidden="true" />
        )}
        <span>
          <span className="block font-medium text-sm">{label}</span>
          <span className="block text-compact text-muted">
            {isAdded ? 'Added. Replace it any time.' : (hint ?? 'Take a photo or upload one')}
          </span>
        </span>
        <input
          id={id}
          type="file"
          accept="image/jpeg,image/png,image/webp"
          disabled={busy}
          className="sr-only"
          onChange={({ target }) => {
            // The file is taken out before the input is emptied below. The other way round there
            // would be nothing left to send.
            void send(target.files?.[0])
            // the same one can be picked again
            target.value = ''
          }}
        />
      </label>
      <FormError error={error} />
    </div>
  )
}
