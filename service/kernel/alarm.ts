const LONGEST_WAIT = 3_600_000

/** Wakes each company when its next job is due; one that has none costs nothing. */
export class Alarm {
  private readonly due = new Map<number, number>()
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
    const waiting = [...this.due].filter(([, due]) => due <= now).map(([company]) => company)
    for (const company of waiting) this.due.delete(company)
    await Promise.all(waiting.map(this.wake))
    this.plan()
  }

  stop() {
    clearTimeout(this.timer)
    this.due.clear()
  }

  private plan() {
    clearTimeout(this.timer)
    if (!this.due.size) return
    const wait = Math.min(...this.due.values()) - this.now()
    this.timer = setTimeout(() => this.ring(), Math.min(Math.max(wait, 0), LONGEST_WAIT)).unref()
  }
}
