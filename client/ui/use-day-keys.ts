import { type FocusEvent, type KeyboardEvent, useEffect, useRef, useState } from 'react'
import { addDays } from '../../model/dates'

const STEPS: Record<string, number> = { ArrowLeft: -1, ArrowRight: 1, ArrowUp: -7, ArrowDown: 7 }

interface DayKeys {
  /** the days on show, each a button with its day as `data-day` */
  days: string[]
  /** where Tab enters, if shown */
  start: string
  isAllowed?(day: string): boolean
  /** shows the months before or after */
  onTurn(step: -1 | 1): void
}

/** A calendar by keyboard: Tab stops at one day, the arrow keys walk on and turn the page where they leave it. */
export function useDayKeys({ days, start, isAllowed = () => true, onTurn }: DayKeys) {
  const calendar = useRef<HTMLDivElement>(null)
  const goingTo = useRef('')
  const [at, setAt] = useState('')
  const enterable = days.filter(isAllowed)
  const stop = [at, start].find(day => enterable.includes(day)) ?? enterable[0]

  // also after a page has turned
  useEffect(() => {
    const button = goingTo.current && buttonOf(goingTo.current)
    if (!button) return
    goingTo.current = ''
    button.focus()
  })
  const buttonOf = (day: string) => calendar.current?.querySelector<HTMLElement>(`[data-day="${day}"]`)

  return {
    tabIndexOf: (day: string) => (day === stop ? 0 : -1),
    focusStart: () => buttonOf(stop ?? '')?.focus({ preventScroll: true }),
    events: {
      ref: calendar,
      onFocus({ target }: FocusEvent<HTMLElement>) {
        if (target.dataset.day) setAt(target.dataset.day)
      },
      onKeyDown(event: KeyboardEvent<HTMLElement>) {
        const from = (event.target as HTMLElement).dataset.day
        const step = STEPS[event.key]
        if (!from || !step) return
        event.preventDefault()
        const day = addDays(from, step)
        if (!isAllowed(day)) return
        goingTo.current = day
        setAt(day)
        if (!days.includes(day)) onTurn(step < 0 ? -1 : 1)
      },
    },
  }
}
