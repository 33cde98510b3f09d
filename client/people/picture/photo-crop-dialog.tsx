/*
 * Shows a photo behind a square window where it can be moved, zoomed and turned, then hands the
 * cut-out on as a new file. Loading the picture and measuring the square run side by side, and the
 * photo appears once both are done. Buttons, slider and gestures all go through one change
 * function, which keeps the photo covering the square. The screen and the cut use the same view
 * and side, so the file matches what was framed.
 */
import { RotateCw, ZoomIn, ZoomOut } from 'lucide-react'
import { type ReactNode, useEffect, useState } from 'react'
import { toast } from 'sonner'
import { loadPicture } from '../../core/photo-to-jpeg'
import { Button } from '../../ui/button'
import { DialogForm } from '../../ui/form/dialog-form'
import { errorMessage } from '../../ui/form/error-message'
import { FormModal } from '../../ui/form/form-modal'
import { Spinner } from '../../ui/spinner'
import { CROP_MAX_ZOOM, cropPhoto, cropScale, heldInside, turned, UNTOUCHED, zoomedTo } from './crop-view'
import { useCropGestures } from './use-crop-gestures'

interface PhotoCropDialogProps {
  open: boolean
  file: File
  title?: string
  onCancel(): void
  /** the dialog waits for it */
  onDone(photo: File): Promise<unknown>
}

/** Frames a photo in a square, as faces will show it. */
export function PhotoCropDialog({
  open,
  file,
  title = 'Crop your photo',
  onCancel,
  onDone,
}: PhotoCropDialogProps) {
  const { picture, error } = usePicture(file)
  // State instead of a ref: setting it renders again, so the effects that need the element run
  // once it exists.
  const [square, setSquare] = useState<HTMLElement | null>(null)
  const side = useSide(square)
  const [touched, setView] = useState(UNTOUCHED)
  const [busy, setBusy] = useState(false)

  // Until the picture is loaded, 1 by 1 keeps cropScale from dividing by zero.
  const size: [number, number] = picture ? [picture.naturalWidth, picture.naturalHeight] : [1, 1]
  // Held again on each render because the square can shrink after the last change. A 600 by 300
  // photo pulled to x 150 in a 300 px square may go no further than x 100 when the square becomes
  // 200 px.
  const view = heldInside(touched, size, side)
  // Takes a function of the view, so several events before the next render build on each other
  // instead of on a stale value.
  const change = (next: (view: typeof touched) => typeof touched) =>
    setView(view => heldInside(next(view), size, side))
  const gestures = useCropGestures(square, change)
  const zoomTo = (zoom: number) => change(view => zoomedTo(view, zoom))

  const use = async () => {
    // A side of 0 means the square isn't measured yet, and cropPhoto divides by it.
    if (!picture || !side) return
    setBusy(true)
    try {
      const photo = await cropPhoto(picture, file.name, view, side)
      // Waiting for onDone keeps the dialog busy through the upload, not just the cropping.
      if (photo) await onDone(photo)
      else toast.error("That photo couldn't be cropped.")
    } finally {
      // Runs after a failure too, so the dialog can be used or closed again.
      setBusy(false)
    }
  }

  // Closing is ignored while busy. The image gets its unturned size, and CSS applies the
  // transforms from right to left: it turns around its own middle first and is moved afterwards,
  // so x and y stay screen directions whatever the turn. cropPhoto uses the same order on its
  // canvas.
  return (
    <FormModal
      open={open}
      onClose={() => busy || onCancel()}
      title={title}
      desc="Drag the photo to move it, and zoom until your face fills the circle."
    >
      <DialogForm
        busy={busy}
        error={error ?? ''}
        label="Use this photo"
        disabled={!picture}
        onSave={use}
        onClose={() => busy || onCancel()}
      >
        <div
          ref={setSquare}
          role="application"
          // biome-ignore lint/a11y/noNoninteractiveTabindex: keys move the photo in it
          tabIndex={0}
          aria-label="Photo position. Arrow keys move it, plus and minus zoom."
          data-no-drag=""
          className="relative mx-auto aspect-square w-full max-w-[340px] cursor-grab touch-none select-none overflow-clip rounded-lg bg-black active:cursor-grabbing"
          {...gestures}
        >
          {picture && side > 0 ? (
            <img
              src={picture.src}
              alt=""
              draggable={false}
              className="absolute top-1/2 left-1/2 max-w-none"
              style={{
                width: size[0] * cropScale(view, size, side),
                height: size[1] * cropScale(view, size, side),
                transform: `translate(-50%, -50%) translate(${view.x}px, ${view.y}px) rotate(${view.turns * 90}deg)`,
              }}
            />
          ) : (
            !error && <Spinner className="absolute inset-0 m-auto text-white" />
          )}
          <span className="pointer-events-none absolute inset-0 rounded-full shadow-[0_0_0_200px] shadow-black/65 ring-1 ring-white/60 ring-inset" />
        </div>
        <div className="mx-auto flex w-full max-w-[340px] items-center gap-1">
          <ToolButton label="Zoom out" disabled={view.zoom <= 1} onClick={() => zoomTo(view.zoom - 0.25)}>
            <ZoomOut />
          </ToolButton>
          <input
            type="range"
            aria-label="Zoom"
            min={1}
            max={CROP_MAX_ZOOM}
            step={0.01}
            value={view.zoom}
            onChange={event => zoomTo(Number(event.target.value))}
            className="min-w-0 grow accent-violet"
          />
          <ToolButton
            label="Zoom in"
            disabled={view.zoom >= CROP_MAX_ZOOM}
            onClick={() => zoomTo(view.zoom + 0.25)}
          >
            <ZoomIn />
          </ToolButton>
          <ToolButton label="Turn a quarter" onClick={() => change(turned)}>
            <RotateCw />
          </ToolButton>
        </div>
      </DialogForm>
    </FormModal>
  )
}

/**
 * Shows nothing but an icon, so the label serves as both its spoken name and its tooltip.
 */
function ToolButton({
  label,
  disabled,
  onClick,
  children,
}: {
  label: string
  disabled?: boolean
  onClick(): void
  children: ReactNode
}) {
  return (
    <Button
      variant="ghost"
      size="icon"
      aria-label={label}
      title={label}
      disabled={disabled}
      onClick={onClick}
    >
      {children}
    </Button>
  )
}

function usePicture(file: File) {
  // Holds either a picture or an error: each result replaces the whole object, so an old error
  // can't linger beside a new picture.
  const [loaded, setLoaded] = useState<{ picture?: HTMLImageElement; error?: string }>({})
  useEffect(() => {
    const url = URL.createObjectURL(file)
    // Stops a slow load from setting state after the file was replaced or the dialog went away.
    let wanted = true
    loadPicture(url).then(
      picture => wanted && setLoaded({ picture }),
      error => wanted && setLoaded({ error: errorMessage(error) }),
    )
    // The object URL keeps the file's data reachable until it is revoked, so each one made above
    // is released here.
    return () => {
      wanted = false
      URL.revokeObjectURL(url)
    }
  }, [file])
  return loaded
}

/** The length of a square's side on the screen. */
function useSide(square: HTMLElement | null) {
  // Stays 0 until the first measurement, which callers take as not ready.
  const [side, setSide] = useState(0)
  useEffect(() => {
    if (!square) return
    // The observer also reports once when it starts observing, so the first size needs no separate
    // read.
    const sizes = new ResizeObserver(() => setSide(square.clientWidth))
    sizes.observe(square)
    return () => sizes.disconnect()
  }, [square])
  return side
}
