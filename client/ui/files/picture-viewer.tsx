/*
 * Shows pictures over the whole page, one at a time, with keys, swipes and buttons to go through
 * them. The gallery holds the place in the list and whether the picture is zoomed; each step takes
 * the zoom back, and while zoomed, swiping is off and the side buttons are gone. The dialog, a
 * press beside the picture and a swipe down all end in the caller's onClose.
 */
import { ChevronLeft, ChevronRight, Download, X } from 'lucide-react'
import { Dialog as Primitive } from 'radix-ui'
import { type KeyboardEvent, type MouseEvent, useState } from 'react'
import { Dialog } from '../dialog'
import { mergeClasses } from '../merge-classes'
import { focusPanel, useFocusReturn } from '../panel-parts'
import { type Picture, ShownPicture } from './shown-picture'
import { usePictureSwipe } from './use-picture-swipe'

interface PictureViewerProps {
  /**
   * At least one, and not fewer than the place shown for as long as the viewer is open.
   */
  pics: Picture[]
  /** the one shown first */
  at: number
  /**
   * Has to take the viewer out of what is drawn, as it doesn't hide by itself.
   */
  onClose(): void
}

/** Pictures over the whole page, open for as long as it is drawn. */
export function PictureViewer(props: PictureViewerProps) {
  // The dialog is fixed as open, so its own ways to close, such as Escape, only report to the
  // caller.
  return (
    <Dialog open onOpenChange={open => !open && props.onClose()}>
      <Gallery {...props} />
    </Dialog>
  )
}

const CONTROL =
  'grid size-10 shrink-0 place-items-center rounded-full text-white/80 transition-colors hover:bg-white/12 hover:text-white [&_svg]:size-5'

function Gallery({ pics, at, onClose }: PictureViewerProps) {
  // The given place is just the start; a later change of it doesn't move an open gallery. The
  // index is also the key of the shown picture, so each step mounts a new one.
  const [index, setIndex] = useState(at)
  const [isZoomed, setZoomed] = useState(false)
  const isOne = pics.length === 1
  const pic = pics[index] as Picture

  const move = (by: number) => {
    if (isOne) return
    // Goes round at both ends. The added length keeps a step back from turning negative: of six
    // pictures, 0 − 1 + 6 gives 5, the last, and 5 + 1 + 6 = 12 gives 0 again.
    setIndex((index + by + pics.length) % pics.length)
    setZoomed(false)
  }
  // A lone picture gets no sideways move but can still be swiped down to close.
  const swipe = usePictureSwipe({ enabled: !isZoomed, onMove: isOne ? undefined : move, onDown: onClose })
  const pressKey = ({ key }: KeyboardEvent) => {
    // Arrow keys work while zoomed too, and the step then ends the zoom.
    if (key === 'ArrowLeft') move(-1)
    if (key === 'ArrowRight') move(1)
  }
  const press = ({ target }: MouseEvent) => {
    // Asks only the very element pressed and not those around it, so a press on something inside a
    // marked area doesn't close the viewer.
    if ((target as Element).hasAttribute('data-beside')) onClose()
  }
  const pressTwice = ({ target }: MouseEvent) => {
    // Limited to the image, as two quick presses on Next also count as a double click and would
    // otherwise zoom.
    if (target instanceof HTMLImageElement) setZoomed(!isZoomed)
  }

  return (
    <Primitive.Portal>
      <Primitive.Content
        {...swipe}
        aria-describedby={undefined}
        onOpenAutoFocus={focusPanel}
        onCloseAutoFocus={useFocusReturn()}
        onKeyDown={pressKey}
        onClick={press}
        onDoubleClick={pressTwice}
        className="vkx-scrim fixed inset-0 z-50 flex flex-col bg-gallery pb-(--sa-bottom) text-white outline-none"
      >
        <header className="flex shrink-0 items-center gap-1 pt-[calc(var(--sa-top)+8px)] pr-2 pb-2 pl-4">
          <p aria-live="polite" className="num min-w-0 grow truncate text-white/80">
            {!isOne && `${index + 1} of ${pics.length} · `}
            <Primitive.Title asChild>
              <span>{pic.name}</span>
            </Primitive.Title>
          </p>
          <a href={pic.url} download={pic.name} aria-label="Download" className={CONTROL}>
            <Download aria-hidden="true" />
          </a>
          <Primitive.Close aria-label="Close" className={CONTROL}>
            <X aria-hidden="true" />
          </Primitive.Close>
        </header>
        <ShownPicture key={index} picture={pic} isZoomed={isZoomed} />
        {!isOne && !isZoomed && (
          <>
            <button
              type="button"
              aria-label="Previous"
              onClick={() => move(-1)}
              className={mergeClasses(CONTROL, 'absolute top-1/2 left-3 -translate-y-1/2 max-sm:hidden')}
            >
              <ChevronLeft aria-hidden="true" />
            </button>
            <button
              type="button"
              aria-label="Next"
              onClick={() => move(1)}
              className={mergeClasses(CONTROL, 'absolute top-1/2 right-3 -translate-y-1/2 max-sm:hidden')}
            >
              <ChevronRight aria-hidden="true" />
            </button>
          </>
        )}
      </Primitive.Content>
    </Primitive.Portal>
  )
}
