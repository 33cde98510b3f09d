import type { DeviceOutline } from '../../model/operator/company-outline'
import type { ReadCall } from '../kernel/call'
import { Devices } from './devices'
import { deliverPush } from './outbox'

/** How messages reach the people of a company, for those who run VexoKX. */
export function deviceOutline(call: ReadCall): DeviceOutline {
  const devices = call.records(Devices).find()
  const count = (platform: string) =>
    devices.filter(({ registration }) => registration.platform === platform).length
  const failing = new Map<string, DeviceOutline['failing'][number]>()
  for (const { failing: found } of devices) {
    if (!found) continue
    const { code, why, fix, isOurs } = found
    failing.set(code, { code, why, fix, isOurs, count: (failing.get(code)?.count ?? 0) + 1 })
  }
  const queue = call.company.db.get<{ waiting: number; retrying: number; oldest: string | null }>(
    'SELECT COUNT(*) AS waiting, TOTAL(tries > 1) AS retrying, MIN(due) AS oldest FROM job WHERE name = ?',
    deliverPush.name,
  )
  return {
    ...{ waiting: queue?.waiting ?? 0, retrying: queue?.retrying ?? 0, oldest: queue?.oldest ?? '' },
    reached: new Set(devices.map(({ person }) => person)).size,
    android: count('android'),
    ios: count('ios'),
    web: count('web'),
    lastOk: devices.reduce((last, { okAt }) => (okAt > last ? okAt : last), ''),
    failing: [...failing.values()],
  }
}
