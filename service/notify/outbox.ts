import type { PushRegistration } from '../../model/notify/methods'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { job } from '../kernel/job'
import type { PushMessage, PushResult, PushSenders } from '../kernel/push-sender'
import { kind, type Rec } from '../kernel/store/kind'
import type { Sealed } from '../kernel/store/seal'
import { type Device, Devices, forgetDevice } from './devices'

interface QueuedPush {
  device: string
  at: string
  message: Sealed
}

/** Messages on their way to devices. What couldn't leave within a day is no news any more. */
export const Outbox = kind<QueuedPush>('push_message', {
  area: null,
  download: false,
  columns: ['at'],
  indexes: [['at']],
})

export function sendPush(call: ChangeCall, { id: device, registration }: Rec<Device>, message: PushMessage) {
  const outbox = call.records(Outbox)
  const dayAgo = new Date(call.now.getTime() - 86_400_000).toISOString()
  for (const old of outbox.find({ at: { to: dayAgo } })) outbox.remove(old.id)
  const sealed = call.seal(JSON.stringify(message))
  const { id } = outbox.add({ device, at: call.now.toISOString(), message: sealed })
  if (senderFor(call, registration)) call.later(deliverPush, { id }, { key: id })
}

export const deliverPush = job<{ id: string }, PushResult | undefined>('push.deliver', {
  async prepare(call, { id }) {
    const queued = call.records(Outbox).get(id)
    const device = queued && call.records(Devices).get(queued.device)
    if (!device) return undefined
    const message: PushMessage = JSON.parse(call.unseal(queued.message))
    return senderFor(call, device.registration)?.send(device.registration, message)
  },
  run(call, { id }) {
    const queued = call.records(Outbox).get(id)
    if (!queued) return
    call.records(Outbox).remove(id)
    if (call.prepared) noteResult(call, queued.device, call.prepared)
  },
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

export const sendersOf = (call: ReadCall): PushSenders =>
  Object.assign({}, ...call.modules.list.map(module => module.push?.(call)))

export function senderFor(call: ReadCall, { platform }: PushRegistration) {
  const { phones, browsers } = sendersOf(call)
  return platform === 'web' ? browsers : phones
}
