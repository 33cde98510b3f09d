import { Socket } from 'node:net'
import type { Called } from './kernel/answer-in-parts'
import { BESIDE, besideOrders } from './kernel/beside-orders'
import { runTask } from './kernel/crew'
import type { Order, Report } from './kernel/hand'
import { closeOffice, openOffice } from './kernel/office'
import type { Packed } from './kernel/packed'
import { openPrinter } from './kernel/pdf/paper-pdf'
import { Refusal } from './kernel/refusal'
import { readSettings } from './kernel/settings'
import { modules } from './modules'

/** One of the crew: a process that does what the main one orders. */
const office = openOffice(readSettings(), modules)
office.companies = office.companies.besideOthers()
openPrinter()
// what was deleted lies on the disk as long as it is open here, also where there is nothing to do
setInterval(() => office.companies.leave(), 60_000).unref()
const withPieces = besideOrders(new Socket({ fd: BESIDE }))
/** what is being done, with whether anybody still waits for it */
const orders = new Map<number, AbortController>()
/** what goes on once the last part of an answer was taken in */
const unheard = new Map<number, () => void>()
/** what they wait for on their way, by the number of the call */
const called = new Map<number, (answer: Buffer) => void>()
let calls = 0

process.on('message', async (order: Order) => {
  if ('gone' in order) return orders.get(order.id)?.abort()
  if ('heard' in order) return unheard.get(order.id)?.()
  if ('call' in order) return called.get(order.call)?.(order.answer)
  if ('look' in order) return tell({ id: 0, alive: true })
  const { id } = order
  const waiting = new AbortController()
  orders.set(id, waiting)
  if (order.beside) order.data = await withPieces(order.data, order.beside)
  // were this process to end now, it would matter which of them had begun
  if (order.beside || orders.size > 1) tell({ id, begun: true })
  setImmediate(() => orders.has(id) && tell({ id, waits: true }))
  const result = await resultOf(order, waiting.signal)
  orders.delete(id)
  unheard.delete(id)
  tell({ id, ...result })
})

// The terminal and the system tell every process of a service to stop; the main one lets this one finish first.
for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => {})
process.on('disconnect', () => {
  closeOffice(office)
  process.exit()
})

tell({ id: 0, alive: true })

async function resultOf({ id, name, data }: Extract<Order, { name: unknown }>, gone: AbortSignal) {
  try {
    const hear = (part: string) =>
      new Promise<void>(resolve => {
        unheard.set(id, resolve)
        tell({ id, part })
      })
    const ask = (asked: Called | Packed) => answerOf(id, asked)
    return { value: await runTask(office, name, data as never, { hear, gone, ask, save: ask }) }
  } catch (error) {
    if (error instanceof Refusal) return { refused: { code: error.code, message: error.message } }
    return { failed: error instanceof Error ? (error.stack ?? error.message) : String(error) }
  }
}

async function answerOf(id: number, asked: Called | Packed) {
  const call = ++calls
  const answer = await new Promise<Buffer>(resolve => {
    called.set(call, resolve)
    tell({ id, call, called: asked })
  })
  called.delete(call)
  return answer
}

function tell(report: Report) {
  // it fails when the main process has ended, after which this one ends as well
  process.send?.(report, undefined, undefined, () => {})
}
