/*
 * Shows a scrolling row of days as buttons, starting from today, and reports the one pressed. It
 * holds no choice of its own: the parent passes the chosen day, the number of dots and the spoken
 * name of each day. On mount it scrolls the chosen day to the middle and makes a vertical mouse
 * wheel move the row sideways.
 */
import { useEffect, useRef } from 'react'
import { addDays, parseIsoDate, WEEKDAY_ABBR } from '../../../model/dates'
import { mergeClasses } from '../../ui/merge-classes'

/**
 * Today is counted in, so the last button is 13 days ahead.
 */
const DAYS = 14

interface DayStripProps {
  day: string
  today: string
  dots(day: string): number
  name(day: string): string
  onChoose(day: string): void
}

/** The next two weeks, each day with dots for what is booked on it. */
export function DayStrip({ day, today, dots, name, onChoose }: DayStripProps) {
  const strip = useRef<HTMLDivElement>(null)
  useEffect(() => {
    const box = strip.current
    const pressed = box?.querySelector<HTMLElement>('[aria-pressed=true]')
    // Puts the middle of the button at the middle of the row. With a button 56 wide at 640 and a
    // row 400 wide, that is 640 - 200 + 28 = 468. The row is positioned, so offsetLeft is measured
    // from it.
    if (box && pressed) box.scrollLeft = pressed.offsetLeft - box.clientWidth / 2 + pressed.offsetWidth / 2
    // a page's own listener may not keep a wheel from scrolling what lies around it
    const sideways = (event: WheelEvent) => {
      // Leaves the wheel alone when the movement is already sideways or when all days fit, so the
      // sheet around it can still scroll.
      if (!box || Math.abs(event.deltaY) <= Math.abs(event.deltaX) || box.scrollWidth <= box.clientWidth)
        return
      event.preventDefault()
      box.scrollLeft += event.deltaY
    }
    // Browsers ignore preventDefault in a passive listener, so this one has to be declared as not
    // passive.
    box?.addEventListener('wheel', sideways, { passive: false })
    return () => box?.removeEventListener('wheel', sideways)
  }, [])

  return (
    <div ref={strip} className="quiet-scroll relative -mx-1 flex gap-2 overflow-x-auto px-1 py-1">
      {Array.from({ length: DAYS }, (_, ahead) => addDays(today, ahead)).map(own => (
        <button
          key={own}
          type="button"
          aria-pressed={own === day}
          aria-label={name(own)}
          onClick={() => onChoose(own)}
          className={mergeClasses(
            'no-hit flex h-16 w-14 shrink-0 flex-col items-center justify-center rounded-lg border border-line-strong text-compact transition-colors hover:bg-hover',
            own === day && 'border-violet bg-violet-soft text-violet-ink hover:bg-violet-soft',
          )}
        >
          <span>{own === today ? 'Today' : WEEKDAY_ABBR[parseIsoDate(own).getUTCDay()]}</span>
          <span className="num font-semibold text-reading leading-5">{Number(own.slice(8))}</span>
          <span className="flex h-1.5 gap-0.5">
            {Array.from({ length: dots(own) }, (_, dot) => (
              <span key={dot} className="size-1.5 rounded-full bg-violet" />
            ))}
          </span>
        </button>
      ))}
    </div>
  )
}
