import { useEffect, useRef, useState } from 'react'
import { prefersReducedMotion } from '../core/device'
import { mergeClasses } from './merge-classes'
import { isPreviewId } from './page-descriptions'
import { previewIdFor } from './preview-map'
import { drawPreview, fetchPreviewPicture } from './preview-picture'
import { currentTheme } from './shown-theme'

interface PagePreviewProps {
  page?: string
  /** of a picture; goes before `page` */
  id?: string
  still?: boolean
  /** keeps the picture's own frame, in place of one fitted to what it shows */
  crop?: boolean
  className?: string
}

/** The picture of a page, in the theme on screen. */
export function PagePreview({ page, id, still = false, crop = false, className }: PagePreviewProps) {
  const box = useRef<HTMLDivElement>(null)
  const [theme] = useState(currentTheme)
  const [shown, setShown] = useState<string>()
  const preview = isPreviewId(id) ? id : previewIdFor(page)
  const link = preview && `/previews/${preview}-${theme}.svg`

  useEffect(() => {
    if (!link) return
    let gone = false
    let unbind: (() => void) | undefined
    const stands = still || prefersReducedMotion()
    fetchPreviewPicture(link).then(
      picture => {
        if (gone || !box.current) return
        unbind = drawPreview(box.current, picture, { still: stands, crop })
        setShown(link)
      },
      // Without its picture the box stays empty.
      () => undefined,
    )
    return () => {
      gone = true
      unbind?.()
    }
  }, [link, still, crop])

  if (!link) return null
  return (
    <div
      ref={box}
      aria-hidden="true"
      className={mergeClasses(
        'mx-auto aspect-[26/17] w-full max-w-[300px] transition-opacity duration-300',
        className,
        shown !== link && 'opacity-0',
      )}
    />
  )
}
