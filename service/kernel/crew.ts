import { availableParallelism } from 'node:os'
import { Worker } from 'node:worker_threads'
import type { Office } from './office'
import { Refusal } from './refusal'
import { type TaskData, type TaskName, type TaskResult, tasks } from './tasks'

/**
 * Does the work that touches data. A company's changes go in order to one thread, its reads to whichever is free,
 * so that a long report stops nobody.
 */
export interface Crew {
  ask<Name extends TaskName>(name: Name, data: TaskData<Name>, company?: number): Promise<TaskResult<Name>>
  close(): Promise<void>
}

/** All work in the calling thread, for tests and small tools. */
export function crewOfOne(office: Office): Crew {
  return {
    async ask(name, data) {
      return structuredClone<TaskResult<typeof name>>(await runTask(office, name, structuredClone(data)))
    },
    close: async () => {},
  }
}

export function crewOfThreads(
  script: URL,
  size = Math.min(8, Math.max(2, availableParallelism() - 1)),
): Crew {
  const hands = Array.from({ length: size }, () => new Hand(script))
  return {
    ask(name, data, company) {
      const hand =
        company === undefined
          ? hands.reduce((free, other) => (other.waiting.size < free.waiting.size ? other : free))
          : (hands[company % size] as Hand)
      return hand.ask(name, data)
    },
    close: async () => {
      await Promise.all(hands.map(hand => hand.worker.terminate()))
    },
  }
}

export interface Order {
  id: number
  name: TaskName
  data: unknown
}

export type Result = { id: number } & (
  | { value: unknown }
  | { refused: { code: string; message: string } }
  | { failed: string }
)

class Hand {
  readonly waiting = new Map<number, { resolve(value: never): void; reject(error: Error): void }>()
  readonly worker: Worker
  private last = 0

  constructor(script: URL) {
    this.worker = new Worker(script)
    this.worker.on('message', (result: Result) => this.settle(result))
    // A thread that dies would leave its callers waiting; the process ends and is started again with all data safe.
    this.worker.on('error', error => {
      throw error
    })
  }

  ask<Name extends TaskName>(name: Name, data: TaskData<Name>) {
    const id = ++this.last
    return new Promise<TaskResult<Name>>((resolve, reject) => {
      this.waiting.set(id, { resolve, reject })
      this.worker.postMessage({ id, name, data } satisfies Order)
    })
  }

  private settle(result: Result) {
    const caller = this.waiting.get(result.id)
    this.waiting.delete(result.id)
    if ('value' in result) caller?.resolve(result.value as never)
    else if ('refused' in result) caller?.reject(new Refusal(result.refused.message, result.refused.code))
    else caller?.reject(new Error(result.failed))
  }
}

export async function runTask<Name extends TaskName>(office: Office, name: Name, data: TaskData<Name>) {
  const task = tasks[name] as (office: Office, data: TaskData<Name>) => unknown
  return (await task(office, data)) as TaskResult<Name>
}
