import { parentPort } from 'node:worker_threads'
import type { Called } from './kernel/answer-in-parts'
import { type Answered, type Cancel, type Heard, type Order, type Report, runTask } from './kernel/crew'
import { openOffice } from './kernel/office'
import { Refusal } from './kernel/refusal'
import { readSettings } from './kernel/settings'
import { modules } from './modules'

const office = openOffice(readSettings(), modules)
/** what is being done, with whether anybody still waits for it */
const orders = new Map<number, AbortController>()
/** what goes on once the last part of an answer was taken in */
const unheard = new Map<number, () => void>()
/** what they wait for on their way, by the number of the call */
const called = new Map<number, (answer: string) => void>()
let calls = 0

parentPort?.on('message', async (order: Order | Cancel | Heard | Answered) => {
  if ('gone' in order) return orders.get(order.id)?.abort()
  if ('heard' in order) return unheard.get(order.id)?.()
  if ('call' in order) return called.get(order.call)?.(order.answer)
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
    const ask = (asked: Called) => answerOf(id, asked)
    return { value: await runTask(office, name, data as never, { hear, gone, ask }) }
  } catch (error) {
    if (error instanceof Refusal) return { refused: { code: error.code, message: error.message } }
    return { failed: error instanceof Error ? (error.stack ?? error.message) : String(error) }
  }
}

async function answerOf(id: number, asked: Called) {
  const call = ++calls
  const answer = await new Promise<string>(resolve => {
    called.set(call, resolve)
    report({ id, call, called: asked })
  })
  called.delete(call)
  return answer
}

const report = (one: Report) => parentPort?.postMessage(one)
