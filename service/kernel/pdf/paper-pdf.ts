import { once } from 'node:events'
import { Worker } from 'node:worker_threads'
import type { FileData } from '../../../model/kernel/files'
import type { Paper } from '../../../model/papers/paper'
import { oneByOne } from '../one-by-one'
import { refuse } from '../refusal'
import { writePaper } from './write-paper'

/** As it is described. To write a longer paper takes more time than others should wait to save. */
const LONG = 100_000
const KEPT_OPEN = 10_000
/** Milliseconds: a register of 10,000 people takes five seconds. */
const LONGEST = 180_000
/** Megabytes, of which that register takes a sixth. */
const MOST_HEAP = 1024

export interface PrintOrder {
  paper: Paper
  name: string
  now: Date
}

let hasPrinter = false

/** For a process in which others wait for their turn: from now on it writes long papers beside them. */
export function openPrinter() {
  hasPrinter = true
}

/** A paper as a file to keep, send and print. */
export function paperPdf(paper: Paper, name: string, now: Date): Promise<FileData> {
  if (!hasPrinter || lengthOf(paper) < LONG) return writePaper(paper, name, now)
  return inTurn(() => print({ paper, name, now }))
}

/** Empty lines and cells count as well; pictures are large, and quickly placed. */
const lengthOf = ({ blocks }: Paper) =>
  JSON.stringify(blocks, (name, value) => (name === 'source' ? undefined : value)).length

/** Long ones go one after the other to a thread of their own, which knows the fonts by the second. */
const inTurn = oneByOne()
let printer: Worker | undefined
let closing: NodeJS.Timeout | undefined

async function print(order: PrintOrder): Promise<FileData> {
  clearTimeout(closing)
  printer ??= new Worker(new URL('./printer.js', import.meta.url), {
    resourceLimits: { maxOldGenerationSizeMb: MOST_HEAP },
  })
  const tooLong = AbortSignal.timeout(LONGEST)
  try {
    printer.postMessage(order)
    const [file] = await once(printer, 'message', { signal: tooLong })
    closing = setTimeout(closePrinter, KEPT_OPEN)
    return file
  } catch (error) {
    closePrinter()
    if (tooLong.aborted) refuse('This paper is too long to be made in one piece. Make it in parts.', 'slow')
    throw error
  }
}

function closePrinter() {
  void printer?.terminate()
  printer = undefined
}
