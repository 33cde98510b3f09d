import type { ChangeCall, ReadCall } from '../kernel/call'
import { job } from '../kernel/job'
import type { PushMessage, PushResult } from '../kernel/push-sender'
import { kind, type Rec } from '../kernel/store/kind'
import { type Device, Devices } from './devices'
import { noteResult, noteUnreached, Outbox, senderFor } from './outbox'

/** Devices that are sent to at the same time. Each has a lane: one that doesn't answer holds up nobody behind it. */
const LANES = 30
/** What one device gets in its turn. */
const IN_A_TURN = 20
/** Longer than any turn takes: a device whose turn got lost stands in line again. */
const LONGEST_TURN = 10 * 60_000
/** Minutes until one that couldn't be reached is tried again: twice as many each time, up to this. */
const LONGEST_PAUSE = 30

/** The devices for which something waits, each once. The record has the device's id. */
export const Lines = kind<{ due: string; tries: number }>('push_line', {
  area: null,
  download: false,
  columns: ['due'],
  indexes: [['due']],
})

export function sendPush(call: ChangeCall, { id: device, registration }: Rec<Device>, message: PushMessage) {
  const outbox = call.records(Outbox)
  for (const old of outbox.find(tooOld(call))) outbox.remove(old.id)
  const sealed = call.seal(JSON.stringify(message))
  const { id } = outbox.add({ device, at: call.now.toISOString(), message: sealed })
  if (senderFor(call, registration)) call.later(deliverPush, { id }, { key: id })
}

/** The company may have been paused meanwhile. */
const tooOld = ({ now }: ReadCall) => ({ at: { to: new Date(now.getTime() - 86_400_000).toISOString() } })

export const deliverPush = job<{ id: string }>('push.deliver', {
  run(call, { id }) {
    const device = call.records(Outbox).get(id)?.device
    // behind what waits for it already
    if (!device || call.records(Lines).get(device)) return
    call.records(Lines).add({ id: device, due: call.now.toISOString(), tries: 0 })
    fillLanes(call)
  },
})

function fillLanes(call: ChangeCall) {
  for (let lane = 0; lane < LANES; lane++)
    if (!call.isDue(serveDevice, String(lane)) && !serveNext(call, lane)) return
}

/** Gives a lane the device that has waited longest; answers whether there was one. */
function serveNext(call: ChangeCall, lane: number) {
  const next = call.records(Lines).first({ due: { from: '0' } }, { by: 'due' })
  if (!next) return false
  if (next.due > call.now.toISOString()) {
    call.later(serveLater, null, { at: new Date(next.due), key: 'next' })
    return false
  }
  const due = new Date(call.now.getTime() + LONGEST_TURN).toISOString()
  call.records(Lines).change(next.id, { due })
  call.later(serveDevice, { device: next.id, lane }, { key: String(lane) })
  return true
}

export const serveLater = job<null>('push.later', { run: fillLanes })

interface Served {
  sent: { id: string; result: PushResult }[]
  isUnreached?: true
}

export const serveDevice = job<{ device: string; lane: number }, Served>('push.serve', {
  apart: true,
  prepare: (call, { device }) => sendWaiting(call, device),
  run(call, { device, lane }) {
    const outbox = call.records(Outbox)
    for (const { id, result } of call.prepared.sent) {
      if (outbox.get(id)) outbox.remove(id)
      noteResult(call, device, result)
    }
    standAgain(call, device, call.prepared)
    serveNext(call, lane)
  },
})

async function sendWaiting(call: ReadCall, id: string): Promise<Served> {
  const device = call.records(Devices).get(id)
  const sender = device && senderFor(call, device.registration)
  const sent: Served['sent'] = []
  if (!sender) return { sent }
  const news = { device: id, at: { from: tooOld(call).at.to } }
  for (const queued of call.records(Outbox).find(news, { by: 'at', limit: IN_A_TURN }))
    try {
      const result = await sender.send(device.registration, JSON.parse(call.unseal(queued.message)))
      sent.push({ id: queued.id, result })
      if (!result.ok && result.gone) break
    } catch (error) {
      noteUnreached(error)
      return { sent, isUnreached: true }
    }
  return { sent }
}

/** For what is still to be sent to it, or came meanwhile. */
function standAgain(call: ChangeCall, id: string, { isUnreached }: Served) {
  const outbox = call.records(Outbox)
  const device = call.records(Devices).get(id)
  const canSend = device && senderFor(call, device.registration)
  const over = outbox.find({ device: id, ...(device && tooOld(call)) })
  for (const message of over) outbox.remove(message.id)
  const { tries = 0 } = call.records(Lines).get(id) ?? {}
  if (canSend && outbox.first({ device: id })) {
    const pause = isUnreached ? Math.min(2 ** tries, LONGEST_PAUSE) * 60_000 : 0
    const due = new Date(call.now.getTime() + pause).toISOString()
    call.records(Lines).put({ id, due, tries: isUnreached ? tries + 1 : 0 })
  } else if (call.records(Lines).get(id)) call.records(Lines).remove(id)
}
