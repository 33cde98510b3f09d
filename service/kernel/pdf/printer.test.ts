/*
 * Checks how papers are sent to a worker thread for printing, with a fake thread in place of the
 * real one. The hoisted `Worker` notes each instance in `threads`, answers an order in a later
 * turn, and throws if a second order reaches it before that. So the test can tell whether a thread
 * was used at all, whether orders overlapped, and whether a broken thread was replaced.
 */
import { expect, test, vi } from 'vitest'
import type { Paper } from '../../../model/papers/paper'
import { openPrinter, type PrintOrder, paperPdf } from './paper-pdf'

/** Stands in for the thread; it breaks over one paper. */
const { threads, Worker } = await vi.hoisted(async () => {
  const { EventEmitter } = await import('node:events')
  const threads: object[] = []
  class Worker extends EventEmitter {
    private isBusy = false
    constructor() {
      super()
      threads.push(this)
    }
    postMessage({ name }: PrintOrder) {
      if (this.isBusy) throw new Error('Two papers at once')
      this.isBusy = true
      // Answering later keeps the thread busy for a moment, so orders made at the same time would
      // collide here if nobody queued them.
      setTimeout(() => {
        this.isBusy = false
        if (name === 'broken') this.emit('error', new Error('Out of memory'))
        else this.emit('message', { name })
      })
    }
    terminate() {}
  }
  return { threads, Worker }
})
vi.mock('node:worker_threads', () => ({ Worker }))

const print = (name: string, lines: number) => {
  const paper: Paper = {
    title: name,
    look: { family: 'sans', size: 10, weight: 400, ink: '#000000', lead: 1.5 },
    margins: { left: 70, right: 70, top: 70, bottom: 70 },
    blocks: Array.from({ length: lines }, () => ({ kind: 'text', runs: [] })),
  }
  return paperPdf(paper, name, new Date('2026-12-23T09:00:00Z'))
}

test('long papers are written one after the other where nobody waits to save, also after one that broke', async () => {
  openPrinter()
  expect(await print('short', 10)).toMatchObject({ mime: 'application/pdf' })
  expect(threads).toEqual([])
  const printed = await Promise.allSettled(['one', 'broken', 'next'].map(name => print(name, 10_000)))
  expect(printed).toMatchObject([
    { value: { name: 'one' } },
    { reason: { message: 'Out of memory' } },
    { value: { name: 'next' } },
  ])
  // Three orders need two threads: one thread serves more than one paper, and the one that broke
  // is replaced.
  expect(threads).toHaveLength(2)
})
