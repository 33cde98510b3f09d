/*
 * Writes a paper for each order posted to this worker and posts the result back; outside a worker
 * thread parentPort is null and nothing is set up.
 */
import { parentPort } from 'node:worker_threads'
import type { PrintOrder } from './kernel/pdf/paper-pdf'
import { writePaper } from './kernel/pdf/write-paper'

parentPort?.on('message', async ({ paper, name, now }: PrintOrder) =>
  parentPort?.postMessage(await writePaper(paper, name, now)),
)
