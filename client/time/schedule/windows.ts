import { isOvernight, minutesOfTime } from '../../../model/time/pattern-arithmetic'
import { spanText } from '../../../model/time/pattern-words'
import type { TimeSpan } from '../../../model/time/work-pattern'
import { onClock } from '../../core/own-clock'

const DAY = 1440

/** The blocks of a planned window such as "09:00-13:00,14:00-18:00". */
const spansOfWindow = (window: string): TimeSpan[] =>
  window
    .split(',')
    .filter(Boolean)
    .map(block => {
      const [start = '', end = ''] = block.split('-')
      return { start, end }
    })

/** "9:00–13:00 · 14:00–18:00" */
export const windowText = (window: string) => onClock(spansOfWindow(window).map(spanText).join(' · '))

export const isOvernightWindow = (window: string) => spansOfWindow(window).some(isOvernight)

/** As minutes of the day; what ends the next morning ends past 1440. */
export const blocksOfWindow = (window: string) =>
  spansOfWindow(window).map(span => ({
    start: minutesOfTime(span.start),
    end: minutesOfTime(span.end) + (isOvernight(span) ? DAY : 0),
  }))

/** "9:05" of minutes of the day; past midnight it begins again. */
export function clockOfMinutes(minutes: number) {
  const ofDay = ((minutes % DAY) + DAY) % DAY
  return onClock(`${Math.floor(ofDay / 60)}:${String(Math.round(ofDay % 60)).padStart(2, '0')}`)
}
