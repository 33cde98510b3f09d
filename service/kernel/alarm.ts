const LONGEST_WAIT = 3_600_000

/** Wakes each company when its next job is due; one that has none costs nothing. */
export class Alarm {
  private readonly due = new Map<number, number>()
  /** whose jobs are being done: begun a second time by a change in between, a mail would leave twice */
  private readonly busy = new Set<number>()
  private timer?: NodeJS.Timeout

  constructor(
    private readonly now: () => number,
    private readonly wake: (company: number) => Promise<void>,
  ) {}

  set(company: number, due: string | null) {
    if (due) this.due.set(company, Date.parse(due))
    else this.due.delete(company)
    this.plan()
  }

  /** Wakes all that are due; settles when their work is done. */
  async ring() {
    const now = this.now()
    const waiting = this.planned().filter(([, due]) => due <= now)
    await Promise.all(waiting.map(([company]) => this.serve(company)))
    this.plan()
  }

  stop() {
    clearTimeout(this.timer)
    this.due.clear()
  }

  private async serve(company: number) {
    this.due.delete(company)
    this.busy.add(company)
    try {
      await this.wake(company)
    } finally {
      this.busy.delete(company)
      this.plan()
    }
  }

  private readonly planned = () => [...this.due].filter(([company]) => !this.busy.has(company))

  private plan() {
    clearTimeout(this.timer)
    const planned = this.planned()
    if (!planned.length) return
    const wait = Math.min(...planned.map(([, due]) => due)) - this.now()
    this.timer = setTimeout(() => this.ring(), Math.min(Math.max(wait, 0), LONGEST_WAIT)).unref()
  }
}
