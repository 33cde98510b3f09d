import { parentPort } from 'node:worker_threads'
import { type Order, type Report, runTask } from './kernel/crew'
import { openOffice } from './kernel/office'
import { Refusal } from './kernel/refusal'
import { readSettings } from './kernel/settings'
import { modules } from './modules'

const office = openOffice(readSettings(), modules)

parentPort?.on('message', async ({ id, name, data }: Order) => {
  parentPort?.postMessage({ id, began: true } satisfies Report)
  parentPort?.postMessage({ id, ...(await resultOf(name, data)) } satisfies Report)
})

async function resultOf(name: Order['name'], data: unknown) {
  try {
    return { value: await runTask(office, name, data as never) }
  } catch (error) {
    if (error instanceof Refusal) return { refused: { code: error.code, message: error.message } }
    return { failed: error instanceof Error ? (error.stack ?? error.message) : String(error) }
  }
}
