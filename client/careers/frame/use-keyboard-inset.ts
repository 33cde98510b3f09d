/*
 * Writes the keyboard's height and the visible height to a sheet as `--kb` and `--vvh`, for the
 * styles to use. Viewport changes and focus both lead to one measurement in the next frame.
 */
import { useEffect, useState } from 'react'

/** Tells a sheet how much of the screen a phone's keyboard covers, and keeps the field in sight that is filled in. */
export function useKeyboardInset(open: boolean) {
  // State and not a ref, so that the effect runs again once the sheet is mounted.
  const [sheet, setSheet] = useState<HTMLElement | null>(null)
  useEffect(() => {
    const view = window.visualViewport
    if (!open || !sheet || !view) return
    let frame = 0
    let late: ReturnType<typeof setTimeout> | undefined
    // With an `innerHeight` of 800, a visible height of 500 and an offset of 40, `--kb` is 260px;
    // it never goes below 0.
    const measure = () => {
      sheet.style.setProperty(
        '--kb',
        `${Math.max(0, Math.round(innerHeight - view.height - view.offsetTop))}px`,
      )
      sheet.style.setProperty('--vvh', `${Math.round(view.height)}px`)
      const field = document.activeElement
      if (field?.matches('input, textarea') && sheet.contains(field))
        field.scrollIntoView({ block: 'center', behavior: 'instant' })
    }
    const schedule = () => {
      // A burst of events ends in a single measurement.
      cancelAnimationFrame(frame)
      frame = requestAnimationFrame(measure)
    }
    const onFocus = () => {
      schedule()
      // the keyboard takes its time
      clearTimeout(late)
      late = setTimeout(schedule, 320)
    }
    for (const event of ['resize', 'scroll']) view.addEventListener(event, schedule)
    sheet.addEventListener('focusin', onFocus)
    // A late timer would otherwise schedule a measurement for a closed sheet.
    return () => {
      for (const event of ['resize', 'scroll']) view.removeEventListener(event, schedule)
      sheet.removeEventListener('focusin', onFocus)
      clearTimeout(late)
      cancelAnimationFrame(frame)
    }
  }, [open, sheet])
  return setSheet
}
