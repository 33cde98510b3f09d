import { availableParallelism } from 'node:os'
import { Worker } from 'node:worker_threads'
import type { Audience, Called } from './answer-in-parts'
import { report } from './log'
import type { Office } from './office'
import { answerTo } from './receive'
import { Refusal } from './refusal'
import { type TaskData, type TaskName, type TaskResult, tasks } from './tasks'

/**
 * Does the work that touches data. A company's changes go in order to one thread that does nothing else, its reads to
 * whichever of the others is free: no report keeps anybody from saving. The steps of long jobs are prepared on one aside,
 * where nobody waits behind them.
 */
export interface Crew {
  /**
   * `changes` names the company that the work changes; `aside` goes what takes long and nobody waits for; what is asked
   * `inTalk` leaves one thread to those who open pages
   */
  ask<Name extends TaskName>(
    name: Name,
    data: TaskData<Name>,
    where?: Where,
    audience?: Audience,
  ): Promise<TaskResult<Name>>
  close(): Promise<void>
}

interface Where {
  changes?: number | undefined
  aside?: boolean
  inTalk?: boolean
}

/** All work in the calling thread, for tests and small tools. */
export function crewOfOne(office: Office): Crew {
  return {
    async ask(name, data, _where, audience) {
      return structuredClone<TaskResult<typeof name>>(
        await runTask(office, name, structuredClone(data), audience),
      )
    },
    close: async () => {},
  }
}

/** Two to write, two to read and one aside: with a single one to read, a long question would keep every page waiting. */
const FEWEST = 5

export function crewOfThreads(
  script: URL,
  { size = Math.min(10, Math.max(FEWEST, availableParallelism())), longest = LONGEST } = {},
): Crew {
  const hands = Array.from({ length: size }, () => new Hand(script, longest))
  const writers = hands.slice(0, Math.ceil(size / 3))
  const readers = hands.slice(writers.length, -1)
  const inTalk = readers.length > 1 ? readers.slice(1) : readers
  const aside = hands.at(-1) as Hand
  return {
    ask: (name, data, where = {}, audience) => handFor(where).ask(name, data, audience),
    close: async () => {
      await Promise.all(hands.map(hand => hand.close()))
    },
  }

  function handFor({ changes, aside: isAside, inTalk: isInTalk }: Where) {
    if (changes !== undefined) return writers[changes % writers.length] as Hand
    if (isAside) return aside
    return (isInTalk ? inTalk : readers).reduce((free, other) => (other.load() < free.load() ? other : free))
  }
}

export interface Order {
  id: number
  name: TaskName
  data: unknown
}

/** Nobody waits any more for what was ordered under this id. */
export interface Cancel {
  id: number
  gone: true
}

/** Whoever waits has taken the last part in. */
export interface Heard {
  id: number
  heard: true
}

/** What a thread asked for on its way, as text. */
export interface Answered {
  id: number
  call: number
  answer: string
}

/** A thread also tells when it begins something, and answers whether it is still there. */
export type Report = { id: number } & (
  | { began: true }
  | { part: string }
  | { call: number; called: Called }
  | { value: unknown }
  | { refused: { code: string; message: string } }
  | { failed: string }
)

interface Waiting {
  order: Order
  began: boolean
  audience: Audience | undefined
  resolve(value: never): void
  reject(error: Error): void
}

/** No single piece of work holds a thread for longer: what does is stuck, and everybody behind it waits. */
const LONGEST = 30_000
const LOOK_EVERY = 5

/** One thread. When it is stuck it's ended, and a new one goes on with what it hadn't begun. */
class Hand {
  readonly waiting = new Map<number, Waiting>()
  private worker: Worker
  private last = 0
  private heard = Date.now()
  private readonly watch: NodeJS.Timeout

  constructor(
    private readonly script: URL,
    private readonly longest: number,
  ) {
    this.worker = this.start()
    this.watch = setInterval(() => this.look(), longest / LOOK_EVERY).unref()
  }

  ask<Name extends TaskName>(name: Name, data: TaskData<Name>, audience?: Audience) {
    const order: Order = { id: ++this.last, name, data }
    return new Promise<TaskResult<Name>>((resolve, reject) => {
      if (!this.waiting.size) this.heard = Date.now()
      this.waiting.set(order.id, { order, began: false, audience, resolve, reject })
      this.worker.postMessage(order)
      audience?.gone.addEventListener('abort', () =>
        this.worker.postMessage({ id: order.id, gone: true } satisfies Cancel),
      )
    })
  }

  /** How much stands before the next order. An answer in parts mostly waits itself, for others or for a model. */
  load() {
    let load = 0
    for (const { audience } of this.waiting.values()) load += audience ? 0.01 : 1
    return load
  }

  close() {
    clearInterval(this.watch)
    return this.worker.terminate()
  }

  private start() {
    const worker = new Worker(this.script)
    worker.on('message', (report: Report) => this.hear(report))
    // A thread that dies would leave its callers waiting; the process ends and is started again with all data safe.
    worker.on('error', error => {
      throw error
    })
    return worker
  }

  private hear(report: Report) {
    this.heard = Date.now()
    const caller = this.waiting.get(report.id)
    if ('began' in report) {
      if (caller) caller.began = true
      return
    }
    if ('part' in report) return void this.pass(report, caller?.audience)
    if ('called' in report) return void this.answer(report, caller?.audience)
    this.waiting.delete(report.id)
    if ('value' in report) caller?.resolve(report.value as never)
    else if ('refused' in report) caller?.reject(new Refusal(report.refused.message, report.refused.code))
    else caller?.reject(new Error(report.failed))
  }

  private async pass({ id, part }: { id: number; part: string }, audience?: Audience) {
    await audience?.hear(part)
    this.worker.postMessage({ id, heard: true } satisfies Heard)
  }

  private async answer(
    { id, call, called }: { id: number; call: number; called: Called },
    audience?: Audience,
  ) {
    const answer = await audience?.ask?.(called).catch(error => JSON.stringify(answerTo(error)))
    this.worker.postMessage({ id, call, answer: answer ?? '' } satisfies Answered)
  }

  /** Asks for a sign of life; one that waits for something gives it at once, one that is stuck never. */
  private look() {
    if (!this.waiting.size) return
    if (Date.now() - this.heard > this.longest) this.replace()
    else this.worker.postMessage({ id: 0, name: 'wake', data: null } satisfies Order)
  }

  private replace() {
    const waiting = [...this.waiting.values()]
    const stuck = waiting.filter(({ began }) => began)
    report(
      'a thread',
      new Error(`Ended after it was stuck with ${stuck.map(({ order }) => order.name).join(', ')}`),
    )
    this.worker.removeAllListeners()
    void this.worker.terminate()
    this.worker = this.start()
    this.heard = Date.now()
    for (const { order, reject } of stuck) {
      this.waiting.delete(order.id)
      reject(new Refusal('This took too long, so we stopped it. Try again with less at once.', 'slow'))
    }
    for (const { order, began } of waiting) if (!began) this.worker.postMessage(order)
  }
}

export async function runTask<Name extends TaskName>(
  office: Office,
  name: Name,
  data: TaskData<Name>,
  audience?: Audience,
) {
  const task = tasks[name] as (office: Office, data: TaskData<Name>, audience?: Audience) => unknown
  return (await task(office, data, audience)) as TaskResult<Name>
}
