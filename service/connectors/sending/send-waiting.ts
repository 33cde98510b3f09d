import { setTimeout as wait } from 'node:timers/promises'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { noteRun } from '../../kernel/connections'
import { job } from '../../kernel/job'
import type { Rec } from '../../kernel/store/kind'
import { Deliveries, type Delivery, Targets } from '../targets/target-records'
import { type Outcome, postParcel } from './post-parcel'

/** Minutes until each further try. */
const TRY_AGAIN = [1, 5, 30, 120]
/** What is read and noted in one turn, and how long one goes on, in milliseconds. */
const AT_ONCE = 100
const LONGEST_TURN = 20_000
/** Chats take one message a second, and nobody reads a hundred. */
const LINES = 20
const CHAT_PAUSE = 1_000
/** Where nobody has answered for so long, nobody waits for what is older. */
export const GIVEN_UP = 24 * 3_600_000
const KEPT = 50

interface Sent extends Outcome {
  deliveries: string[]
}

/**
 * Sends a target what waits for it, one request after the other: however much happens at once, nobody gets more than they
 * answer. A restart goes on with what nobody noted as sent.
 */
export const sendWaiting = job<{ target: string }, Sent[]>('connectors.send', {
  apart: true,
  prepare: (call, { target }) => sendDue(call, target),
  run(call, { target }) {
    if (!call.records(Targets).get(target)) return forgetAll(call, target)
    const sent = call.prepared
    for (const one of sent) note(call, one)
    const last = sent.at(-1)
    if (last) noteRun(call, `target:${target}`, { error: last.error })
    if (last?.rest) giveUpOld(call, target)
    forgetOld(call, target)
    goOn(call, target, last?.rest)
  },
})

async function sendDue(call: ReadCall, id: string) {
  const due = { from: '0', to: call.now.toISOString() }
  const waiting = call.records(Deliveries).find({ target: id, due }, { by: 'due', limit: AT_ONCE })
  const sent: Sent[] = []
  const began = Date.now()
  while (waiting.length && Date.now() - began < LONGEST_TURN) {
    // it may be paused or changed meanwhile
    const target = call.records(Targets).get(id)
    if (!target?.enabled) break
    const isChat = target.kind !== 'webhook'
    if (isChat && sent.length) await wait(CHAT_PAUSE)
    const parcel = waiting.splice(0, isChat ? LINES : 1)
    const outcome = await postParcel(
      call,
      target,
      parcel.map(({ body }) => body),
    )
    if (!outcome) break
    sent.push({ ...outcome, deliveries: parcel.map(({ id }) => id) })
    if (outcome.rest) break
  }
  return sent
}

function note(call: ChangeCall, { deliveries, hasArrived, code, ms, error, rest }: Sent) {
  for (const id of deliveries) {
    const delivery = call.records(Deliveries).get(id)
    if (!delivery) continue
    const attempts = delivery.attempts + 1
    // it may be given up while it's on its way
    const minutes = hasArrived || !delivery.due ? undefined : TRY_AGAIN[delivery.attempts]
    const pause = Math.max((minutes ?? 0) * 60_000, rest)
    const due = minutes ? new Date(call.now.getTime() + pause).toISOString() : ''
    // what arrived is only kept for its log, which doesn't tell what it said
    const body = hasArrived || (!due && delivery.isOfErased) ? '' : delivery.body
    call.records(Deliveries).change(id, { hasArrived, code, ms, error, attempts, due, body })
  }
}

/** What nobody there took for a day. */
function giveUpOld(call: ChangeCall, target: string) {
  const deliveries = call.records(Deliveries)
  const at = { to: new Date(call.now.getTime() - GIVEN_UP).toISOString() }
  for (const delivery of deliveries.find({ target, due: { from: '0' }, at }, { by: 'due', limit: AT_ONCE }))
    giveUp(call, delivery, 'Nobody has answered for a day.')
}

/** Of somebody who was erased, nothing waits for longer than a day, also where sending is paused. */
export const giveUpErased = job<{ delivery: string }>('connectors.giveUpErased', {
  always: true,
  run(call, { delivery: id }) {
    const delivery = call.records(Deliveries).get(id)
    if (delivery?.due) giveUp(call, delivery, 'It couldn’t be sent for a day.')
  },
})

const giveUp = (call: ChangeCall, { id, isOfErased, body }: Rec<Delivery>, error: string) =>
  call.records(Deliveries).change(id, { due: '', error, body: isOfErased ? '' : body })

export function forgetOld(call: ChangeCall, target: string) {
  const deliveries = call.records(Deliveries)
  const over = deliveries.find({ target, due: '' }, { by: 'at', down: true, limit: KEPT + 3 * AT_ONCE })
  for (const { id } of over.slice(KEPT)) deliveries.erase(id)
}

/** Of a target that was removed. */
function forgetAll(call: ChangeCall, target: string) {
  const deliveries = call.records(Deliveries)
  const some = deliveries.find({ target }, { limit: 3 * AT_ONCE })
  for (const { id } of some) deliveries.erase(id)
  if (some.length) begin(call, target)
}

/** Comes back when the next one is due, if any is. */
export function goOn(call: ChangeCall, target: string, rest = 0) {
  const next = call.records(Deliveries).first({ target, due: { from: '0' } }, { by: 'due' })
  const isOn = call.records(Targets).get(target)?.enabled
  if (!next || !isOn) return
  begin(call, target, new Date(Math.max(Date.parse(next.due), call.now.getTime() + rest)))
}

/** What is on its way just now goes on by itself: begun anew, nobody would know what had arrived. */
export function begin(call: ChangeCall, target: string, at = call.now) {
  if (!call.isDue(sendWaiting, target)) call.later(sendWaiting, { target }, { key: target, at })
}
