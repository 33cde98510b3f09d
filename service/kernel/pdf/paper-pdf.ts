import { once } from 'node:events'
import { isMainThread, Worker } from 'node:worker_threads'
import type { FileData } from '../../../model/kernel/files'
import type { Paper } from '../../../model/papers/paper'
import { writePaper } from './write-paper'

/** As it is described. To write a longer paper takes more time than others should wait to save. */
const LONG = 100_000
const KEPT_OPEN = 10_000

export interface PrintOrder {
  paper: Paper
  name: string
  now: Date
}

/** A paper as a file to keep, send and print. */
export function paperPdf(paper: Paper, name: string, now: Date): Promise<FileData> {
  // the main thread writes papers only while nobody can call yet
  if (isMainThread || lengthOf(paper) < LONG) return writePaper(paper, name, now)
  const printed = last.then(() => print({ paper, name, now }))
  last = printed.catch(() => {})
  return printed
}

/** Empty lines and cells count as well; pictures are large, and quickly placed. */
const lengthOf = ({ blocks }: Paper) =>
  JSON.stringify(blocks, (name, value) => (name === 'source' ? undefined : value)).length

/** Long ones go one after the other to a thread of their own, which knows the fonts by the second. */
let last: Promise<unknown> = Promise.resolve()
let printer: Worker | undefined
let closing: NodeJS.Timeout | undefined

async function print(order: PrintOrder): Promise<FileData> {
  clearTimeout(closing)
  printer ??= new Worker(new URL('./printer.js', import.meta.url))
  try {
    printer.postMessage(order)
    const [file] = await once(printer, 'message')
    closing = setTimeout(closePrinter, KEPT_OPEN)
    return file
  } catch (error) {
    closePrinter()
    throw error
  }
}

function closePrinter() {
  void printer?.terminate()
  printer = undefined
}
