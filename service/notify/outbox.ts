import type { PushRegistration } from '../../model/notify/methods'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { report, say } from '../kernel/log'
import { OutsideFault } from '../kernel/outside/ask-service'
import type { PushResult, PushSenders } from '../kernel/push-sender'
import { kind } from '../kernel/store/kind'
import type { Sealed } from '../kernel/store/seal'
import { Devices, forgetDevice } from './devices'

interface QueuedPush {
  device: string
  at: string
  message: Sealed
}

/** Messages on their way to devices. What couldn't leave within a day is no news any more. */
export const Outbox = kind<QueuedPush>('push_message', {
  area: null,
  download: false,
  columns: ['at', 'device'],
  indexes: [['at'], ['device', 'at']],
})

export function noteResult(call: ChangeCall, device: string, result: PushResult) {
  const known = call.records(Devices).get(device)
  if (!known) return
  const at = call.now.toISOString()
  if (result.ok) call.records(Devices).change(device, { okAt: at, failing: undefined })
  else if (result.gone) forgetDevice(call, device)
  else {
    const { code, why, fix, isOurs = false } = result
    const times = (known.failing?.times ?? 0) + 1
    call.records(Devices).change(device, { failing: { times, at, code, why, fix, isOurs } })
  }
}

/** Whoever registers a device names where it is reached: that nobody answers there is no fault of ours. */
export function noteUnreached(error: unknown) {
  if (error instanceof OutsideFault) say(`push: ${error.message}`)
  else report('push', error)
}

export const sendersOf = (call: ReadCall): PushSenders =>
  Object.assign({}, ...call.modules.list.map(module => module.push?.(call)))

export function senderFor(call: ReadCall, { platform }: PushRegistration) {
  const { phones, browsers } = sendersOf(call)
  return platform === 'web' ? browsers : phones
}
