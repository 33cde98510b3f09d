import { deviceStorage } from '../../core/device-storage'

type Clock = '12' | '24' | ''
type Options = Intl.DateTimeFormatOptions | undefined

const KEY = 'vkx.clock'
const BuiltInFormat = Intl.DateTimeFormat
let clock = savedClock()

/** Keeps the person's clock ("12" or "24", else the locale decides); true when times shown before now read otherwise. */
export function setClockFormat(wanted: string | undefined) {
  const before = clock
  const next = toClock(wanted)
  deviceStorage.set(KEY, next)
  clock = next
  return next !== before && savedClock() === next
}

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

const formatOptions = (options: Options) => (options?.hour || options?.timeStyle ? onClock(options) : options)

function tellsTime(options: Options) {
  if (!options || options.hour || options.timeStyle || options.minute) return true
  return !(options.year || options.month || options.day || options.weekday || options.dateStyle)
}

function onClock(options: Options): Options {
  if (!clock) return options
  const { hourCycle: _hourCycle, ...rest } = options ?? {}
  const hour = clock === '12' && rest.hour === '2-digit' ? 'numeric' : rest.hour
  return { ...rest, ...(hour && { hour }), hour12: clock === '12' }
}

function savedClock() {
  return toClock(deviceStorage.get(KEY))
}

function toClock(text: string | undefined): Clock {
  return text === '12' || text === '24' ? text : ''
}
