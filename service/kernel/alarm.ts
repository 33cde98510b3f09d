import { report } from './log'

const LONGEST_WAIT = 3_600_000
const NEXT_TRY = 60_000

/** Wakes each company when its next job is due; one that has none costs nothing. */
export class Alarm {
  private readonly due = new Map<number, number>()
  private readonly working = new Set<number>()
  private timer?: NodeJS.Timeout

  constructor(
    private readonly now: () => number,
    /** does what is due, and answers when more will be */
    private readonly wake: (company: number) => Promise<string | null>,
  ) {}

  set(company: number, due: string | null) {
    if (due) this.due.set(company, Date.parse(due))
    else this.due.delete(company)
    this.plan()
  }

  /** Wakes a company then, unless it is woken earlier anyway. */
  wakeBy(company: number, at: number) {
    this.due.set(company, Math.min(at, this.due.get(company) ?? at))
    this.plan()
  }

  /** Wakes a company only once something that its jobs need is done. */
  async holdFor(company: number, work: Promise<unknown>) {
    this.working.add(company)
    await work
    this.working.delete(company)
    this.plan()
  }

  /** Wakes all that are due; settles when their work is done. */
  async ring() {
    const now = this.now()
    const waiting = this.idle().filter(([, due]) => due <= now)
    await Promise.all(waiting.map(([company]) => this.work(company)))
    this.plan()
  }

  stop() {
    clearTimeout(this.timer)
    this.due.clear()
  }

  /** Each company is woken by one at a time: two would both do the job that is next. */
  private async work(company: number) {
    this.due.delete(company)
    this.working.add(company)
    try {
      const next = await this.wake(company)
      if (next) this.wakeBy(company, Date.parse(next))
    } catch (error) {
      // Such as a full disk. The jobs stay written where they are.
      report(`the jobs of company ${company}`, error)
      this.wakeBy(company, this.now() + NEXT_TRY)
    }
    this.working.delete(company)
    this.plan()
  }

  private plan() {
    clearTimeout(this.timer)
    const idle = this.idle()
    if (!idle.length) return
    const wait = Math.min(...idle.map(([, due]) => due)) - this.now()
    this.timer = setTimeout(() => this.ring(), Math.min(Math.max(wait, 0), LONGEST_WAIT)).unref()
  }

  private idle() {
    return [...this.due].filter(([company]) => !this.working.has(company))
  }
}
