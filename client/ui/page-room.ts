import { createContext, useCallback, useContext, useState } from 'react'
import { useMedia } from './use-media'

/** From which width on there is room: of the window, or of a page with the assistant's panel beside it. */
const STEPS = {
  lg: { window: 1024, page: 768 },
  xl: { window: 1280, page: 1024 },
}

/** Whether the page is laid out as `lg:` and `xl:` say (breakpoints.css). What opens over it asks `useMedia`. */
export function useHasRoom(step: keyof typeof STEPS) {
  const { window, page } = STEPS[step]
  const hasWindow = useMedia(`(min-width: ${window}px)`)
  const width = useContext(PageWidth)
  return width === undefined ? hasWindow : width >= page
}

/** Nothing while the page has the window to itself. */
export const PageWidth = createContext<number | undefined>(undefined)

const WIDTHS = [0, ...Object.values(STEPS).map(({ page }) => page)]

/** The last step that the page beside the panel reaches, so that dragging the panel draws nothing anew in between. */
export function usePageWidth() {
  const [width, setWidth] = useState<number>()
  const watch = useCallback((page: HTMLElement) => {
    const observer = new ResizeObserver(() => {
      const isBeside = page.nextElementSibling?.localName === 'aside'
      setWidth(isBeside ? WIDTHS.findLast(step => step <= page.clientWidth) : undefined)
    })
    observer.observe(page)
    return () => observer.disconnect()
  }, [])
  return { width, watch }
}
