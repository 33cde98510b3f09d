/*
 * Puts an empty, hidden box behind a screen and lets `useDrawing` fill it with the flow, whose
 * code is loaded on demand. The box takes no pointer events.
 */
import { useCallback } from 'react'
import { mergeClasses } from '../merge-classes'
import { useShownTheme } from '../shown-theme'
import { useDrawing } from './use-drawing'

interface ShaderBackdropProps {
  look?: 'dither'
  seed?: number
  className?: string
}

/** The flowing violet ground behind a screen that stands alone. Its parent is positioned. */
export function ShaderBackdrop({ look = 'dither', seed = 0, className }: ShaderBackdropProps) {
  const theme = useShownTheme()
  // A new theme or seed makes a new `start`, which ends the old drawing and begins another;
  // without `useCallback` each render would do so.
  const start = useCallback(async () => {
    const { startFlow } = await import('./flow')
    return (box: HTMLDivElement) => startFlow(box, theme, seed)
  }, [theme, seed])
  const box = useDrawing(start)
  return (
    <div
      ref={box}
      data-look={look}
      aria-hidden="true"
      className={mergeClasses('pointer-events-none absolute inset-0 overflow-hidden', className)}
    />
  )
}
