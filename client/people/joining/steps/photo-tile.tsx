/*
 * Lets a joiner pick or take one photo and sends it at once, without a separate save button. A
 * picked file is turned into a JPEG, handed to the file saver and sent through the join API, while
 * one line of text and an icon follow its state: waiting, sending or added. Touch devices get a
 * second button that opens the camera directly. Both buttons share the same handler and are
 * disabled together while a photo is on its way.
 */
import { Camera, Check } from 'lucide-react'
import { useState } from 'react'
import type { JoinPhoto } from '../../../../model/people/joining'
import { photoToJpeg } from '../../../core/photo-to-jpeg'
import { Button } from '../../../ui/button'
import { FileInput } from '../../../ui/form/file-input'
import { FormError } from '../../../ui/form/form-error'
import { useFileSaving } from '../../../ui/form/use-file-saving'
import { useSaving } from '../../../ui/form/use-saving'
import { mergeClasses } from '../../../ui/merge-classes'
import { Spinner } from '../../../ui/spinner'
import { useMedia } from '../../../ui/use-media'
import type { JoinApi } from './use-join-api'

interface PhotoTileProps {
  join: JoinApi
  /**
   * The value 'photo' changes the tile: it spans both columns and asks for the front camera, where
   * the other kinds ask for the back one.
   */
  kind: JoinPhoto
  label: string
  /**
   * Takes the place of the default prompt, but gives way to the progress and to the text for an
   * added photo.
   */
  hint?: string
  /** one was sent before */
  added?: boolean
}

/** A photo that is sent as soon as it is taken. */
export function PhotoTile({ join, kind, label, hint, added = false }: PhotoTileProps) {
  // The prop is read on the first render only; from then on the tile keeps its own state.
  const [isAdded, setIsAdded] = useState(added)
  const { busy, error, save } = useSaving()
  const { sent, saveFile } = useFileSaving()
  // A coarse pointer stands for a phone or tablet here; it decides on the camera button and on the
  // wording.
  const isTouch = useMedia('(pointer: coarse)')
  const send = async (file: File) => {
    // Cleared first, because the text for an added photo wins over the progress: when replacing a
    // photo, "Sending…" would otherwise not be seen.
    setIsAdded(false)
    // The conversion runs inside the saved task, so the spinner covers it as well as the upload.
    // The tick is set by the second callback, not by the task itself.
    await save(
      async () => {
        await saveFile(
          await photoToJpeg(file),
          ({ name, b64, mime }) => join.call('join.upload', kind, name, b64, mime),
          { sendPart: part => join.call('join.part', part) },
        )
      },
      () => setIsAdded(true),
    )
  }
  // What both pickers have in common; only the camera and the wording differ.
  const picker = { label, busy, onPick: send }
  return (
    <div className={mergeClasses('grid content-start gap-1.5', kind === 'photo' && 'sm:col-span-2')}>
      <div className="flex min-h-16 flex-wrap items-center gap-3 rounded-md border border-line-strong border-dashed px-4 py-3">
        {busy ? (
          <Spinner className="size-5 shrink-0" />
        ) : isAdded ? (
          <Check className="size-5 shrink-0 text-good" aria-hidden="true" />
        ) : (
          <Camera className="size-5 shrink-0 text-muted" aria-hidden="true" />
        )}
        <div className="min-w-0 flex-1">
          <p className="font-medium text-sm">{label}</p>
          <p role="status" className="text-compact text-muted">
            {isAdded
              ? 'Added. Replace it any time.'
              : sent
                ? `Sending… ${sent}`
                : (hint ?? (isTouch ? 'Take a photo or upload one' : 'Upload a photo'))}
          </p>
        </div>
        <div className="flex gap-2 pointer-coarse:w-full">
          {isTouch && (
            <PhotoPicker {...picker} camera={kind === 'photo' ? 'user' : 'environment'}>
              {isAdded ? 'Retake' : 'Take photo'}
            </PhotoPicker>
          )}
          <PhotoPicker {...picker}>{isAdded && !isTouch ? 'Replace' : 'Upload'}</PhotoPicker>
        </div>
      </div>
      <FormError error={error} />
    </div>
  )
}

interface PhotoPickerProps {
  label: string
  busy: boolean
  /** asks this camera at once, which many phones leave out of their list of photos */
  camera?: 'user' | 'environment'
  onPick(file: File): void
  children: string
}

/**
 * The visible button is a label around a file input that only screen readers see, so a click on it
 * opens the file dialog. The input keeps the focus and the disabled state, which is why the label
 * is styled through has-focus-visible and has-disabled. Without a camera the capture attribute is
 * left out, and the browser offers its usual choice.
 */
function PhotoPicker({ label, busy, camera, onPick, children }: PhotoPickerProps) {
  return (
    <Button
      asChild
      variant="outline"
      className="h-10 cursor-pointer has-focus-visible:outline-2 has-focus-visible:outline-violet has-disabled:opacity-50 pointer-coarse:flex-1"
    >
      <label>
        {children}
        <FileInput
          accept="image/jpeg,image/png,image/webp"
          capture={camera}
          aria-label={`${children}: ${label}`}
          disabled={busy}
          className="sr-only"
          onPick={([file]) => onPick(file)}
        />
      </label>
    </Button>
  )
}
