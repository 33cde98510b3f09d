import { type ChildProcess, fork } from 'node:child_process'
import { once } from 'node:events'
import { constants, setPriority } from 'node:os'
import type { Crew } from './crew'

/** Has older companies rewritten while nobody is there; whoever comes goes first, and the company waits for another night. */
export class Rewriting {
  private worker: ChildProcess | undefined
  private company = 0
  /** who asked for something since this night's work began */
  private readonly awake = new Set<unknown>()

  constructor(
    private readonly script: string,
    private readonly data: string,
  ) {}

  /** The same crew, before which this work gives way. */
  besides({ ask, close }: Crew): Crew {
    return {
      ask: (name, data, where = {}, audience) => {
        this.giveWay(where.changes ?? where.reads)
        return ask(name, data, where, audience)
      },
      close: () => {
        this.worker?.kill()
        return close()
      },
    }
  }

  async work() {
    this.awake.clear()
    for (let isDone = false; !isDone; ) {
      const worker = fork(this.script, [this.data], { env: { ...process.env, SQLITE_TMPDIR: this.data } })
      this.worker = worker
      if (worker.pid) setPriority(worker.pid, constants.priority.PRIORITY_LOW)
      worker.on('message', (company: number) => {
        this.company = company
        worker.send(!this.awake.has(company))
      })
      const [, signal] = await once(worker, 'exit')
      isDone = !signal || !this.awake.has(this.company)
      this.company = 0
    }
    this.worker = undefined
  }

  private giveWay(who: unknown) {
    if (!this.worker) return
    this.awake.add(who)
    if (who === this.company) this.worker.kill('SIGKILL')
  }
}
