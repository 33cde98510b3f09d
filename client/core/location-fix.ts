import type { LocationFix } from '../../model/time/where'
import { deviceKind as deviceMake } from './device'
import { type PhoneLocator, phoneShell } from './phone/phone-shell'

/** What a failed fix rejects with. */
export type LocationFailure = 'denied' | 'unavailable' | 'unsupported' | 'insecure'
/** a browser also hands over the reading itself */
type OnProgress = (acc: number, fix?: LocationFix) => void
type Reading = Pick<LocationFix, 'lat' | 'lng' | 'acc' | 'mock' | 'simulated'>

const LONGEST = 12_000
/** metres at which there is nothing to gain by waiting */
const EXACT = 20
const FIX_REUSE_MS = 60_000
const FIX_REUSE_ACC = 50

let last: LocationFix | undefined
let warmingUp: Promise<LocationFix | undefined> | undefined

/** The position for a punch: a good one of the last minute, else a new one. */
export async function locateForPunch(onProgress?: OnProgress) {
  if (last && Date.now() - last.ts < FIX_REUSE_MS && isGood(last)) return last
  const warm = await warmingUp
  if (warm && isGood(warm)) return warm
  return locate(onProgress)
}

/** Takes a fix ahead of a punch, where that asks the person nothing. */
export function warmUpFix() {
  warmingUp ??= new Promise(resolve => {
    void takeQuietly(resolve)
      .then(resolve)
      .finally(() => {
        warmingUp = undefined
      })
  })
}

/** Indoors no reading is ever exact: a punch goes with the first good one, while the device looks on. */
async function takeQuietly(onGood: (fix: LocationFix) => void) {
  if ((await locationPermission()) !== 'granted') return undefined
  return locate((_, reading) => {
    if (!reading || !isGood(reading)) return
    last = reading
    onGood(reading)
  }).catch(() => undefined)
}

const isGood = ({ acc }: LocationFix) => acc <= FIX_REUSE_ACC

/** A new fix of the device's position; rejects with a `LocationFailure`. A punch that follows looks no second time. */
export async function locate(onProgress?: OnProgress, timeout = LONGEST) {
  last = await newFix(onProgress, timeout)
  return last
}

async function newFix(onProgress: OnProgress | undefined, timeout: number) {
  const locator = phoneShell()?.locator
  if (!locator) return locateInBrowser(onProgress, timeout)
  try {
    return await locateInApp(locator, onProgress, timeout)
  } catch (error) {
    const { code } = error as { code?: string }
    if (code === 'DENIED') throw 'denied' satisfies LocationFailure
    if (code === 'UNAVAILABLE') throw 'unavailable' satisfies LocationFailure
    return locateInBrowser(onProgress, timeout)
  }
}

async function locateInApp(locator: PhoneLocator, onProgress: OnProgress | undefined, timeout: number) {
  const listening =
    onProgress && locator.addListener('progress', ({ acc }) => onProgress(acc)).catch(() => undefined)
  try {
    const { lat, lng, acc, mock, simulated } = await locator.locate({ timeout })
    return fixOf({
      lat,
      lng,
      acc,
      ...(typeof mock === 'boolean' && { mock }),
      ...(typeof simulated === 'boolean' && { simulated }),
    })
  } finally {
    void listening?.then(handle => handle?.remove())
  }
}

/** Watches until a reading is exact or time is up; the best one counts. */
function locateInBrowser(onProgress: OnProgress | undefined, timeout: number) {
  const { geolocation } = navigator
  return new Promise<LocationFix>((resolve, reject: (failure: LocationFailure) => void) => {
    if (isOverPlainHttp()) return reject('insecure')
    if (!geolocation) return reject('unsupported')
    let best: LocationFix | undefined
    const stop = () => {
      clearTimeout(timer)
      geolocation.clearWatch(watch)
    }
    const finish = () => {
      stop()
      if (best) resolve(best)
      else reject('unavailable')
    }
    const timer = setTimeout(finish, timeout)
    const watch = geolocation.watchPosition(
      ({ coords: { latitude: lat, longitude: lng, accuracy: acc } }) => {
        const fix = fixOf({ lat, lng, acc })
        if (best && fix.acc >= best.acc) return
        best = fix
        onProgress?.(fix.acc, fix)
        if (fix.acc <= EXACT) finish()
      },
      error => {
        // anything else may pass before time is up
        if (error.code !== error.PERMISSION_DENIED) return
        stop()
        reject('denied')
      },
      { enableHighAccuracy: true, maximumAge: 0, timeout },
    )
  })
}

/** Browsers share no location there, whatever people allow. */
export const isOverPlainHttp = () => globalThis.isSecureContext === false

const fixOf = (reading: Reading): LocationFix => ({
  ...reading,
  acc: Math.round(reading.acc),
  ts: Date.now(),
  dev: deviceKind(),
  tz: deviceTimeZone(),
})

/** A fix as it is sent: the service knows how old it is whatever the device's clock says. */
export const fixToSend = (fix: LocationFix): LocationFix => ({
  ...fix,
  age: Math.max(0, Date.now() - fix.ts),
})

export async function locationPermission() {
  try {
    return (await navigator.permissions.query({ name: 'geolocation' })).state
  } catch {
    return 'unknown'
  }
}

export function deviceKind() {
  const { userAgent, userAgentData } = navigator as Navigator & { userAgentData?: { mobile?: boolean } }
  const isPhone = userAgentData?.mobile || deviceMake() !== 'computer' || /mobile/i.test(userAgent)
  return isPhone ? 'phone' : 'computer'
}

function deviceTimeZone() {
  try {
    return new Intl.DateTimeFormat().resolvedOptions().timeZone || undefined
  } catch {
    return undefined
  }
}

/** `verb` is what the position is for, such as "check in". */
export function locationErrorText(failure: unknown, verb: string) {
  if (failure === 'denied') return `Allow location for VexoKX to ${verb}.`
  if (failure === 'insecure') return NEEDS_HTTPS
  if (failure === 'unsupported') return `This device can't share its location. Use your phone to ${verb}.`
  return "Your location didn't come through."
}

export const NEEDS_HTTPS =
  'Browsers share a location only with addresses that begin with https://. Ask whoever runs VexoKX for you to open it there.'

export const findingLabel = (acc?: number) => `Finding your location…${acc ? ` ±${acc} m` : ''}`
