import { type CSSProperties, useCallback } from 'react'
import { mergeClasses } from '../merge-classes'
import { useShownTheme } from '../shown-theme'
import type { CloudSettings } from './cloud'
import { useDrawing } from './use-drawing'

interface DitherFieldProps {
  /** A constant: the cloud starts again when it changes. */
  cloud: CloudSettings
  className: string
  style: CSSProperties
}

/** A drifting cloud behind the content of its parent, which is positioned and forms its own stacking context. */
export function DitherField({ cloud, className, style }: DitherFieldProps) {
  const theme = useShownTheme()
  const start = useCallback(async () => {
    const { startCloud } = await import('./cloud')
    return (canvas: HTMLCanvasElement) => startCloud(canvas, theme, cloud)
  }, [theme, cloud])
  const canvas = useDrawing(start)
  return (
    <div
      aria-hidden="true"
      className={mergeClasses('pointer-events-none absolute -z-10 print:hidden', className)}
      style={style}
    >
      <canvas
        ref={canvas}
        className="size-full opacity-0 transition-opacity duration-900 ease-[cubic-bezier(0.22,1,0.36,1)] [image-rendering:pixelated]"
      />
    </div>
  )
}
