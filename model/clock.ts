import { hourLabel } from './dates'

/** On which clock somebody reads times of day; without a choice each stays as it is written. */
export type Clock = '12' | '24' | ''

/** The times in a text as somebody's clock tells them: "In at 09:20, hours 9:00–18:00" reads "In at 9:20 am, hours 9 am–6 pm". */
export const timesOnClock = (text: string, clock: Clock) =>
  clock === '12'
    ? text
        .replace(FULL_HOURS, (_span, from, to) => `${hourLabel(Number(from))}–${hourLabel(Number(to))}`)
        .replace(TIME_OF_DAY, (_time, hours, minutes) => clockTime(hours, minutes))
    : text

/** A time that says am or pm already, or has seconds, is left alone. */
const TIME_OF_DAY = /(?<![\d:.+-])([01]?\d|2[0-3]):([0-5]\d)(?![\d:]| ?[ap]m\b)/gi
const FULL_HOURS = /(?<![\d:.+-])([01]?\d|2[0-3]):00–([01]?\d|2[0-3]):00(?![\d:]| ?[ap]m\b)/gi

const clockTime = (hours: string, minutes: string) => hourLabel(Number(hours)).replace(' ', `:${minutes} `)
