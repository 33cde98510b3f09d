import type { DeviceQuiet, PushRegistration } from '../../model/notify/methods'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { endPrivateKeysOf } from '../kernel/private-keys'
import { isSessionInUse } from '../kernel/sessions'
import { kind } from '../kernel/store/kind'
import { settingsOf } from './settings'

export interface Device {
  person: string
  /** what no other device has: a phone's token, a browser's endpoint */
  token: string
  registration: PushRegistration
  seen: string
  /** the last delivery; empty when there was none */
  okAt: string
  /** since then only refusals came */
  failing?: { times: number; at: string; code: string; why: string; fix: string; isOurs: boolean } | undefined
}

/** Each message goes to all of them, at addresses that they named themselves. */
const MOST_DEVICES = 10

/** The purpose of the keys with which buttons of messages answer, from the device they are on. */
export const BUTTON_KEYS = 'push button'

/** A phone or browser that takes messages. It belongs to a session, has that one's id, and goes with it. */
export const Devices = kind<Device>('push_device', {
  area: null,
  download: false,
  unique: ['token'],
  personal: ['token'],
  columns: ['person'],
  indexes: [['person']],
  about: 'person',
})

export function registerDevice(call: ChangeCall, session: string, registration: PushRegistration) {
  const devices = call.records(Devices)
  const token = registration.platform === 'web' ? registration.endpoint : registration.token
  const known = devices.first({ token })
  if (known && known.id !== session) forgetDevice(call, known.id)
  devices.put({
    id: session,
    person: call.me.id,
    token,
    registration,
    seen: call.now.toISOString(),
    okAt: known?.okAt ?? '',
  })
  const others = devices.find({ person: call.me.id, id: { not: session } })
  const latestFirst = others.sort((one, other) => (one.seen < other.seen ? 1 : -1))
  for (const { id } of latestFirst.slice(MOST_DEVICES - 1)) forgetDevice(call, id)
}

export function forgetDevice(call: ChangeCall, id: string) {
  const devices = call.records(Devices)
  if (!devices.get(id)) return
  devices.remove(id)
  endPrivateKeysOf(call, BUTTON_KEYS, id)
}

/** A phone that nobody opened VexoKX on for months hears nothing more. */
export const devicesOf = (call: ReadCall, person: string) =>
  call
    .records(Devices)
    .find({ person })
    .filter(({ id }) => isSessionInUse(call, id))

export function quietOf(call: ReadCall): DeviceQuiet {
  const devices = devicesOf(call, call.me.id)
  const webs = devices.filter(({ registration }) => registration.platform === 'web').length
  return { phone: settingsOf(call, call.me.id).quiet, phones: devices.length - webs, webs }
}
