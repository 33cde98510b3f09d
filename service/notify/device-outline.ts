/*
 * Sums up for one company what waits to be delivered, which devices it has and what deliveries
 * fail with. It only reads: device figures are counted in memory from one list, while the outbox
 * is queried for the devices that have a line.
 */
import type { DeviceOutline } from '../../model/operator/company-outline'
import type { ReadCall } from '../kernel/call'
import { Devices } from './devices'
import { Outbox } from './outbox'
import { Lines } from './send-push'

/** How messages reach the people of a company, for those who run VexoKX. */
export function deviceOutline(call: ReadCall): DeviceOutline {
  const devices = call.records(Devices).find()
  const count = (platform: string) =>
    devices.filter(({ registration }) => registration.platform === platform).length
  const failing = new Map<string, DeviceOutline['failing'][number]>()
  for (const { failing: found } of devices) {
    if (!found) continue
    const { code, why, fix, isOurs } = found
    // One row for each code: a third device with the same code raises the count from 2 to 3, and
    // its wording replaces the earlier one.
    failing.set(code, { code, why, fix, isOurs, count: (failing.get(code)?.count ?? 0) + 1 })
  }
  const lines = call.records(Lines).find()
  // A line's id serves as the device id by which outbox messages are found.
  const waitingFor = (some: typeof lines) => ({ device: { in: some.map(({ id }) => id) } })
  const outbox = call.records(Outbox)
  return {
    waiting: outbox.count(waitingFor(lines)),
    retrying: outbox.count(waitingFor(lines.filter(({ tries }) => tries > 0))),
    oldest: outbox.first(waitingFor(lines), { by: 'at' })?.at ?? '',
    reached: new Set(devices.map(({ person }) => person)).size,
    android: count('android'),
    ios: count('ios'),
    web: count('web'),
    lastOk: devices.reduce((last, { okAt }) => (okAt > last ? okAt : last), ''),
    failing: [...failing.values()],
  }
}
