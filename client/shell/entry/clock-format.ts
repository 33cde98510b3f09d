/*
 * Replaces built-in date formatters with ones that put in the clock from `ownClock` where a time
 * is told. The originals are kept and do the formatting. A `DateTimeFormat` keeps the clock it was
 * made with, so one made before a change of clock doesn't follow it.
 */
import { ownClock } from '../../core/own-clock'

type Options = Intl.DateTimeFormatOptions | undefined

const BuiltInFormat = Intl.DateTimeFormat

/** Puts the person's clock on every time of day that the app writes, wherever it's written. */
export function installClockFormat() {
  const { toLocaleTimeString: timeText, toLocaleString: momentText } = Date.prototype
  Date.prototype.toLocaleTimeString = function (locales?: Intl.LocalesArgument, options?: Options) {
    return timeText.call(this, locales as string, tellsTime(options) ? onClock(options) : options)
  }
  Date.prototype.toLocaleString = function (locales?: Intl.LocalesArgument, options?: Options) {
    return momentText.call(this, locales as string, tellsTime(options) ? onClock(options) : options)
  }
  Intl.DateTimeFormat = new Proxy(BuiltInFormat, {
    construct: (format, [locales, options]) => new format(locales, formatOptions(options)),
    apply: (format, _this, [locales, options]) => format(locales, formatOptions(options)),
  })
}

/**
 * Without options a `DateTimeFormat` tells only the date, unlike `toLocaleString`, so those pass
 * unchanged.
 */
const formatOptions = (options: Options) => (options?.hour || options?.timeStyle ? onClock(options) : options)

function tellsTime(options: Options) {
  if (!options || options.hour || options.timeStyle || options.minute) return true
  // Options with no date part, such as `timeZone` alone, still make `toLocaleString` tell the
  // time.
  return !(options.year || options.month || options.day || options.weekday || options.dateStyle)
}

function onClock(options: Options): Options {
  const clock = ownClock()
  if (!clock) return options
  // Taken out because `hour12` would win over `hourCycle`.
  const { hour12: _hour12, ...rest } = options ?? {}
  // On the 12-hour clock a two-digit hour gives way to a plain one: 9:30 pm, not 09:30 pm.
  const hour = clock === '12' && rest.hour === '2-digit' ? 'numeric' : rest.hour
  // `hour12` tells noon as 0:00 pm in British English
  return { ...rest, ...(hour && { hour }), hourCycle: clock === '12' ? 'h12' : 'h23' }
}
