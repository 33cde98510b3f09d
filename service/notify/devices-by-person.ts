/*
 * Groups a company's devices by person and turns each into a short description with its last
 * success and its current failures. People without a device have no entry in the map.
 */
import { groupBy } from '../../model/group-by'
import type { TestedDevice } from '../../model/notify/methods'
import type { PushPerson } from '../../model/operator/methods'
import type { ReadCall } from '../kernel/call'
import type { Rec } from '../kernel/store/kind'
import { type Device, Devices } from './devices'

/** Which devices messages go to, and how they fare, for those who run VexoKX. */
export const devicesByPerson = (call: ReadCall): ReadonlyMap<string, PushPerson['devices']> =>
  new Map(
    [...groupBy(call.records(Devices).find(), ({ person }) => person)].map(([person, devices]) => [
      person,
      devices.map(forOperators),
    ]),
  )

function forOperators({ failing, okAt, ...device }: Rec<Device>): PushPerson['devices'][number] {
  const { id, label, version, seen } = describeDevice({ okAt, ...device })
  // A device that isn't failing gets 0 failures and an empty time, and `lastFail` is then left
  // out.
  const { times = 0, at = '' } = failing ?? {}
  return {
    ...{ id, label, version, seen, okAt, fails: times, failAt: at },
    ...(failing && { lastFail: { why: failing.why, fix: failing.fix } }),
  }
}

export function describeDevice({
  id,
  registration,
  seen,
}: Rec<Device>): Pick<TestedDevice, 'id' | 'platform' | 'label' | 'version' | 'seen'> {
  const { platform, app } = registration
  // For a browser `app` serves as the label and the version stays empty; for a phone the label is
  // fixed and `app` is the version.
  const label = { android: 'Android phone', ios: 'iPhone', web: app }[platform]
  return { id, platform, label, version: platform === 'web' ? '' : app, seen }
}
