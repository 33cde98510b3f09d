import { type Clock, timesOnClock } from '../../model/clock'
import { clockText, hourLabel } from '../../model/dates'
import { deviceStorage } from './device-storage'

const KEY = 'vkx.clock'
let clock = savedClock()

export const ownClock = () => clock

/** Keeps the person's clock ("12" or "24", else the locale decides); true when times shown before now read otherwise. */
export function setClockFormat(wanted: string | undefined) {
  const before = clock
  clock = toClock(wanted)
  deviceStorage.set(KEY, clock)
  return clock !== before && savedClock() === clock
}

/** The times of day in a text as the person's clock tells them. Whatever shows one goes through this. */
export const onClock = (text: string) => timesOnClock(text, clock)

/** "3:05 pm", or "15:05" */
export const timeOfDay = (wallTime: Date) => onClock(clockText(wallTime))

/** "3 pm", or "15:00" */
export const hourOfDay = (hour: number) => onClock(hourLabel(hour))

function savedClock() {
  return toClock(deviceStorage.get(KEY))
}

function toClock(text: string | undefined): Clock {
  return text === '12' || text === '24' ? text : ''
}
