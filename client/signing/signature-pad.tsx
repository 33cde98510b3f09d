import { Eraser } from 'lucide-react'
import { Button } from '../ui/button'
import { mergeClasses } from '../ui/merge-classes'
import { INK_ON_SCREEN } from './signature-preview'
import { useDrawing } from './use-drawing'

interface SignaturePadProps {
  /** in a form with a Save of its own: it gets the picture after each stroke, and an empty text once it's cleared */
  isLive?: boolean
  onDone(picture: string): void
}

/** Where people sign with a finger, a pen or a mouse. */
export function SignaturePad({ isLive = false, onDone }: SignaturePadProps) {
  const { canvas, isDrawn, clear, finish, drawing } = useDrawing(onDone, isLive)
  return (
    <div>
      <div className="relative overflow-clip rounded-md border border-line-strong bg-surface">
        {!isDrawn && (
          <p className="pointer-events-none absolute inset-0 grid place-items-center px-8 text-center text-muted text-sm">
            Sign here with your finger or mouse
          </p>
        )}
        <div
          aria-hidden="true"
          className="pointer-events-none absolute inset-x-8 bottom-12 border-line-strong border-t border-dashed"
        />
        <canvas
          ref={canvas}
          role="img"
          aria-label="Draw your signature"
          data-no-pull=""
          {...drawing}
          className={mergeClasses(
            'relative block h-[200px] w-full cursor-crosshair touch-none select-none',
            INK_ON_SCREEN,
          )}
        />
      </div>
      <div className="mt-3 flex flex-wrap gap-2">
        {!isLive && (
          <Button disabled={!isDrawn} onClick={finish}>
            Use this signature
          </Button>
        )}
        <Button variant="ghost" disabled={!isDrawn} onClick={clear}>
          <Eraser />
          Clear
        </Button>
      </div>
    </div>
  )
}
