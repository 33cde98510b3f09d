import { parentPort } from 'node:worker_threads'
import { type Cancel, type Heard, type Order, type Report, runTask } from './kernel/crew'
import { openOffice } from './kernel/office'
import { Refusal } from './kernel/refusal'
import { readSettings } from './kernel/settings'
import { modules } from './modules'

const office = openOffice(readSettings(), modules)
/** what is being done, with whether anybody still waits for it */
const orders = new Map<number, AbortController>()
/** what goes on once the last part of an answer was taken in */
const unheard = new Map<number, () => void>()

parentPort?.on('message', async (order: Order | Cancel | Heard) => {
  if ('gone' in order) return orders.get(order.id)?.abort()
  if ('heard' in order) return unheard.get(order.id)?.()
  report({ id: order.id, began: true })
  const waiting = new AbortController()
  orders.set(order.id, waiting)
  report({ id: order.id, ...(await resultOf(order, waiting.signal)) })
  orders.delete(order.id)
  unheard.delete(order.id)
})

async function resultOf({ id, name, data }: Order, gone: AbortSignal) {
  try {
    const hear = (part: string) =>
      new Promise<void>(resolve => {
        unheard.set(id, resolve)
        report({ id, part })
      })
    return { value: await runTask(office, name, data as never, { hear, gone }) }
  } catch (error) {
    if (error instanceof Refusal) return { refused: { code: error.code, message: error.message } }
    return { failed: error instanceof Error ? (error.stack ?? error.message) : String(error) }
  }
}

const report = (one: Report) => parentPort?.postMessage(one)
