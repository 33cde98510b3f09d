import { hourLabel } from './dates'

/** On which clock somebody reads times of day; without a choice each stays as it is written. */
export type Clock = '12' | '24' | ''

/** The times in a text as somebody's clock tells them: "In at 09:20, hours 9:00–18:00" reads "In at 9:20 am, hours 9 am–6 pm", or the other way round. */
export function timesOnClock(text: string, clock: Clock) {
  if (clock === '24')
    return text.replace(WITH_HALF, (_time, hours, minutes, half) => dayTime(hours, minutes, half))
  if (clock === '12')
    return text
      .replace(FULL_HOURS, (_span, from, to) => `${hourLabel(Number(from))}–${hourLabel(Number(to))}`)
      .replace(TIME_OF_DAY, (_time, hours, minutes) => clockTime(hours, minutes))
  return text
}

/** A time that says am or pm already, or has seconds, is left alone. */
const TIME_OF_DAY = /(?<![\d:.+-])([01]?\d|2[0-3]):([0-5]\d)(?![\d:]| ?[ap]m\b)/gi
const FULL_HOURS = /(?<![\d:.+-])([01]?\d|2[0-3]):00–([01]?\d|2[0-3]):00(?![\d:]| ?[ap]m\b)/gi

const clockTime = (hours: string, minutes: string) => hourLabel(Number(hours)).replace(' ', `:${minutes} `)

/** "3:05 pm", "9 am" */
const WITH_HALF = /(?<![\d:.,+-])(0?[1-9]|1[0-2])(?::([0-5]\d))? ?([ap])m\b/gi

function dayTime(hours: string, minutes = '00', half: string) {
  const hour = (Number(hours) % 12) + (half.toLowerCase() === 'p' ? 12 : 0)
  return `${String(hour).padStart(2, '0')}:${minutes}`
}
