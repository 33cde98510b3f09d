import type { Crew } from './crew'
import { report } from './log'
import type { News } from './news'
import type { TaskResult } from './tasks'

interface LanesParts {
  crew: Crew
  now(): number
  spread(news: News[]): void
  /** wakes a company again at this time at the latest */
  wakeBy(company: number, at: number): void
}

/** Milliseconds after which people who save come first: what was begun by then may take some more. */
const SHORT_TURN = 5
const NEXT_TRY = 60_000

/**
 * Does the jobs of all companies. The short ones come first; whatever takes longer has a lane, which does one thing at a
 * time: a mail server that hangs or two thousand pay slips keep no bell from ringing.
 */
export class Lanes {
  private readonly busy = new Map<number, Set<string>>()
  /** until when each company's jobs change something */
  private readonly changing = new Map<number, Promise<void>>()
  private closed = false

  constructor(private readonly parts: LanesParts) {}

  /** Does what is due, and answers when something will be. */
  async wake(company: number) {
    const { crew, now, spread } = this.parts
    const turn = { company, now: now(), longest: SHORT_TURN, busy: [...(this.busy.get(company) ?? [])] }
    const { news, long, next } = await crew.ask('runShortJobs', turn, { changes: company })
    spread(news)
    for (const lane of long) void this.follow(company, lane)
    return next
  }

  close() {
    this.closed = true
  }

  private async follow(company: number, lane: string) {
    const { now, wakeBy } = this.parts
    const busy = this.busy.get(company) ?? new Set()
    this.busy.set(company, busy.add(lane))
    let pause = 0
    try {
      while (!this.closed && (await this.doNext(company, lane))) {}
    } catch (error) {
      // Such as a full disk. The jobs stay written where they are.
      if (!this.closed) report(`${lane} of company ${company}`, error)
      pause = NEXT_TRY
    }
    busy.delete(lane)
    if (!this.closed) wakeBy(company, now() + pause)
  }

  /** Whether there was something to do. */
  private async doNext(company: number, lane: string) {
    const { crew, now, spread } = this.parts
    const turn = { company, now: now() }
    const changes = { changes: company }
    const { waiting, done } = await this.inTurn(company, () =>
      crew.ask('beginJob', { ...turn, lane }, changes),
    )
    if (done) spread([done])
    if (!waiting) return Boolean(done)
    const { noted = [], ...preparation } = await crew
      .ask(
        'prepareJob',
        { ...turn, waiting },
        { reads: company, long: true, aside: ![waiting.name, waiting.key].includes(lane), once: true },
      )
      .catch((): TaskResult<'prepareJob'> => ({ failed: true }))
    spread(noted)
    const finish = () => crew.ask('finishJob', { ...turn, waiting, preparation }, changes)
    spread([await this.inTurn(company, finish)])
    return true
  }

  /** One of a company's lanes at a time: whoever saves waits for a single job, not for one of each lane. */
  private inTurn<T>(company: number, change: () => Promise<T>) {
    const turn = (this.changing.get(company) ?? Promise.resolve()).then(change)
    const end = () => {}
    this.changing.set(company, turn.then(end, end))
    return turn
  }
}
