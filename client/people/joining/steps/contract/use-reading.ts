import { useCallback, useEffect, useRef, useState } from 'react'

export type Reading = ReturnType<typeof useReading>

/** How far the documents were scrolled through, and which were seen to their end. It's shown, never required. */
export function useReading() {
  const column = useRef<HTMLDivElement>(null)
  const [percent, setPercent] = useState(0)
  const [read, setRead] = useState<string[]>([])
  const look = useCallback(() => {
    // nothing of a page was read that is still being laid out
    if (!column.current || column.current.querySelector('[aria-busy=true]')) return
    const { top, height } = column.current.getBoundingClientRect()
    const way = height - 0.6 * innerHeight
    setPercent(way <= 0 ? 100 : Math.round(100 * Math.min(1, Math.max(0, (0.4 * innerHeight - top) / way))))
    const passed = [...column.current.querySelectorAll<HTMLElement>('[data-doc]')]
      .filter(document => document.getBoundingClientRect().bottom < 0.95 * innerHeight)
      .map(({ dataset }) => dataset.doc ?? '')
    setRead(now => (passed.every(id => now.includes(id)) ? now : [...new Set([...now, ...passed])]))
  }, [])

  useEffect(() => {
    const sizes = new ResizeObserver(look)
    if (column.current) sizes.observe(column.current)
    // whatever scrolls: the page, or the app's part of it
    document.addEventListener('scroll', look, { passive: true, capture: true })
    addEventListener('resize', look)
    return () => {
      sizes.disconnect()
      document.removeEventListener('scroll', look, { capture: true })
      removeEventListener('resize', look)
    }
  }, [look])
  return { column, percent, read }
}
