import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { readFileSync } from 'node:fs'
import { constants, setPriority } from 'node:os'
import type { Writable } from 'node:stream'
import type { Called } from './answer-in-parts'
import { BESIDE, takeOut } from './beside-orders'
import { report } from './log'
import type { Packed } from './packed'
import { answerTo } from './receive'
import { Refusal } from './refusal'
import type { TaskName } from './tasks'
import type { Options, Piece } from './team'

/** What the main process says to one of the crew. */
export type Order =
  /** with how many bytes of it come beside the orders */
  | { id: number; name: TaskName; data: unknown; beside: number }
  | { id: number; look: 'alive' }
  /** nobody waits any more for what was ordered under this id */
  | { id: number; gone: true }
  /** whoever waits has taken the last part in */
  | { id: number; heard: true }
  /** what it asked for on its way */
  | { id: number; call: number; answer: Buffer }

/** What one of the crew says; nothing but its id is a sign of life. */
export type Report = { id: number } & (
  | { alive: true }
  /** it was taken up beside others */
  | { begun: true }
  /** it waits for something, and others can go on meanwhile */
  | { waits: true }
  | { part: string }
  /** `packed` is for another process, and only passes through the main one */
  | { call: number; called: Called | Packed }
  | { value: unknown }
  | { refused: { code: string; message: string } }
  | { failed: string }
)

/** Megabytes. A company of 10,000 people with a million messages takes a third of it. */
const MOST_HEAP = 2048
/**
 * Megabytes for what was just made. An answer about 10,000 people fits; in the 16 that Node gives, half of the time for one
 * would go into copying what is still needed out of the way. Only a process that makes such answers takes it.
 */
const MOST_NEW = 64
/** Kilobytes, with the pictures and files that lie outside the heap. */
const MOST_MEMORY = 4 * 1024 * 1024
const LOOK_EVERY = 5
/** What a process that is told to end gives its last write. */
const LAST_WRITE = 2_000

/** Milliseconds. What ran for less when a process ended may have been beside what ended it. */
const SHORT = 1000

interface Doing extends Piece {
  began: number
  /** whether the process has taken it up, and not only been sent it */
  hasBegun: boolean
  waits: boolean
}

/**
 * One process. It gets one thing at a time, and the next when that is done or waits for something. A process, as a thread
 * that fills its memory takes all others with it. When it dies, or is stuck and ended, a new one takes its place.
 */
export class Hand {
  private readonly doing = new Map<number, Doing>()
  private worker: ChildProcess
  private isReady = false
  private isClosed = false
  private last = 0
  /** it gave a sign of life since it was last looked at */
  private isHeard = true
  /** when that was so the last time, and the processor time it had taken by then */
  private sign = { at: 0, used: 0 }
  private readonly watch: NodeJS.Timeout

  constructor(
    private readonly script: string,
    private readonly options: Pick<Options, 'silence' | 'last' | 'mostNew'>,
    /** whenever it can take something; with what others had going on in a process that ended */
    private readonly goOn: (pieces: Piece[]) => void,
    /** how long each piece kept it busy, in milliseconds */
    private readonly note: (piece: Piece, took: number) => void,
  ) {
    this.worker = this.start()
    this.watch = setInterval(() => this.look(), options.silence / LOOK_EVERY).unref()
  }

  get isFree() {
    return this.isReady && [...this.doing.values()].every(({ waits }) => waits)
  }

  get load() {
    return this.doing.size
  }

  count(isIt: (piece: Piece) => boolean) {
    return [...this.doing.values()].filter(isIt).length
  }

  does(isIt: (piece: Piece, since: number) => boolean | undefined) {
    const now = Date.now()
    for (const piece of this.doing.values()) if (isIt(piece, now - piece.began)) return true
    return false
  }

  begin(piece: Piece) {
    const id = ++this.last
    if (!this.doing.size) this.isHeard = true
    this.doing.set(id, { ...piece, began: Date.now(), hasBegun: this.doing.size === 0, waits: false })
    const { data, pieces } = takeOut(piece.data)
    this.send({ id, name: piece.name, data, beside: pieces.reduce((size, { length }) => size + length, 0) })
    for (const part of pieces) (this.worker.stdio[BESIDE] as Writable).write(part)
    piece.audience?.gone?.addEventListener('abort', () => this.doing.has(id) && this.send({ id, gone: true }))
  }

  async close() {
    this.isClosed = true
    clearInterval(this.watch)
    if (this.worker.exitCode !== null || this.worker.signalCode) return
    const ended = once(this.worker, 'exit')
    const kill = setTimeout(() => this.worker.kill('SIGKILL'), this.isReady ? LAST_WRITE : 0)
    if (this.isReady) this.worker.disconnect()
    await ended
    clearTimeout(kill)
  }

  private start() {
    // a machine that has no memory left ends one of these, not the main process
    const first = 'echo 500 2>/dev/null >/proc/self/oom_score_adj'
    const limited = `ulimit -d ${MOST_MEMORY} 2>/dev/null; ${first}; exec "$0" "$@"`
    const heap = [
      `--max-old-space-size=${MOST_HEAP}`,
      `--max-semi-space-size=${this.options.mostNew ?? MOST_NEW}`,
    ]
    const node = [process.execPath, ...process.execArgv, ...heap]
    const worker = spawn('sh', ['-c', limited, ...node, this.script], {
      stdio: ['ignore', 'inherit', 'inherit', 'ipc', 'pipe'],
      serialization: 'advanced',
    })
    if (this.options.last && worker.pid) setPriority(worker.pid, constants.priority.PRIORITY_BELOW_NORMAL)
    worker.on('message', (report: Report) => this.hear(report))
    // what can't be sent any more goes to the next one
    worker.on('error', () => {
      if (!worker.pid) this.replace('couldn’t start')
    })
    // one that couldn't start has none
    worker.stdio?.[BESIDE]?.on('error', () => {})
    worker.on('exit', (code, signal) => this.replace(`ended with ${signal ?? code}`))
    return worker
  }

  /** Whoever hangs up while the service stops tells it to one that is told nothing more: no fault for `close` to end with. */
  private send(order: Order) {
    this.worker.send(order, () => {})
  }

  private hear(report: Report) {
    this.isHeard = true
    const { id } = report
    const piece = this.doing.get(id)
    if ('alive' in report) {
      if (this.isReady) return
      this.isReady = true
      return this.goOn([])
    }
    if (!piece) return
    if ('part' in report) return void this.pass(id, report.part, piece)
    if ('called' in report) return void this.answer(id, report, piece)
    if ('begun' in report) piece.hasBegun = true
    else if ('waits' in report) piece.waits = true
    else {
      this.doing.delete(id)
      this.note(piece, Date.now() - piece.began)
      if ('value' in report) piece.resolve(report.value as never)
      else if ('refused' in report) piece.reject(new Refusal(report.refused.message, report.refused.code))
      else piece.reject(new Error(report.failed))
    }
    this.goOn([])
  }

  private async pass(id: number, part: string, { audience }: Piece) {
    await audience?.hear?.(part)
    this.send({ id, heard: true })
  }

  private async answer(
    id: number,
    { call, called }: { call: number; called: Called | Packed },
    { audience }: Piece,
  ) {
    const answering = 'packed' in called ? audience?.save?.(called) : audience?.ask?.(called)
    const refused = (error: unknown) => Buffer.from(JSON.stringify(answerTo(error)))
    this.send({ id, call, answer: (await answering?.catch(refused)) ?? Buffer.of() })
  }

  /** Asks for a sign of life; one that waits for something gives it at once, one that is stuck never. */
  private look() {
    if (!this.doing.size) return
    const now = Date.now()
    const used = timeUsed(this.worker)
    if (this.isHeard || this.does(({ silent }) => silent)) this.sign = { at: now, used }
    this.isHeard = false
    const isStuck = Math.min(now - this.sign.at, used - this.sign.used) > this.options.silence
    if (isStuck || [...this.doing.values()].some(isOver)) this.worker.kill('SIGKILL')
    else this.send({ id: 0, look: 'alive' })
  }

  /**
   * Who ran too long is refused. Where that shows of nobody, such as when its memory was full, all who were there begin
   * anew apart from each other, and who is there at a second end is refused.
   */
  private replace(how: string) {
    if (this.isClosed) return
    const doing = [...this.doing.values()]
    this.doing.clear()
    report('one of the crew', new Error(`It ${how} over ${doing.map(({ name }) => name).join(', ')}`))
    const atFault = doing.filter(piece => doing.length === 1 || piece.hasEnded || ranTooLong(piece))
    const again: Piece[] = []
    for (const piece of doing) {
      this.note(piece, Date.now() - piece.began)
      if (atFault.includes(piece)) piece.reject(new Refusal(TOO_MUCH, 'slow'))
      else if (piece.hasBegun && (piece.once || piece.audience?.hear))
        piece.reject(new Error('Its process ended over others'))
      else again.push({ ...piece, hasEnded: !atFault.length })
    }
    setTimeout(() => this.restart(), this.isReady ? 0 : NEXT_START)
    this.isReady = false
    this.goOn(again)
  }

  private restart() {
    if (!this.isClosed) this.worker = this.start()
  }
}

/**
 * Milliseconds of processor time, which on a busy machine are far fewer than those that pass: whoever only waits for their
 * turn there isn't stuck. Where the system doesn't tell, all that pass count.
 */
function timeUsed({ pid }: ChildProcess) {
  try {
    const [, after = ''] = readFileSync(`/proc/${pid}/stat`, 'utf8').split(') ')
    const [user, system] = after.split(' ').slice(11)
    return (Number(user) + Number(system)) * TICK
  } catch {
    return Date.now()
  }
}

/** Milliseconds, on every Linux. */
const TICK = 10

const isOver = ({ began, longest }: Doing) => Date.now() - began > longest

const ranTooLong = (piece: Doing) =>
  isOver(piece) || (piece.hasBegun && !piece.waits && Date.now() - piece.began > SHORT)

/** Milliseconds, for one that ended before it could do anything. */
const NEXT_START = 1000

const TOO_MUCH = 'This was too much at once, so we stopped it. Try again with less.'
