import { ReadCall } from './call'
import { report } from './log'
import type { Office } from './office'
import { type Counted, noteDown } from './perform'

interface Count extends Counted {
  times: number
}

const EVERY = 10_000

/**
 * Gathers what reads count, and has it written for each company once in a while: whoever reads would wait for those who
 * save there, and everybody else for them.
 */
export class Counts {
  private waiting = new Map<string, Count>()
  private readonly timer: NodeJS.Timeout

  constructor(private readonly write: (company: number, counts: Count[]) => Promise<unknown>) {
    this.timer = setInterval(() => this.writeAll(), EVERY).unref()
  }

  add(counted: Counted, times = 1) {
    const key = JSON.stringify(counted)
    this.waiting.set(key, { ...counted, times: times + (this.waiting.get(key)?.times ?? 0) })
  }

  /** With what waits still. */
  async stop() {
    clearInterval(this.timer)
    await this.writeAll()
  }

  private async writeAll() {
    const counts = [...this.waiting.values()]
    this.waiting = new Map()
    const companies = new Set(counts.map(({ company }) => company))
    await Promise.all([...companies].map(one => this.writeOf(one, counts)))
  }

  private async writeOf(company: number, all: Count[]) {
    const counts = all.filter(count => count.company === company)
    await this.write(company, counts).catch(error => {
      report(`counts of company ${company}`, error)
      for (const { times, ...counted } of counts) this.add(counted, times)
    })
  }
}

/** Nothing where the company is gone meanwhile, or may not work. */
export function writeCounts(
  office: Office,
  { company: number, counts, now }: { company: number; counts: Count[]; now: number },
) {
  const company = office.companies.get(number)
  if (company?.state !== 'active') return
  noteDown(new ReadCall(company, office, new Date(now)), 'counts', call => {
    for (const { fn, of, times } of counts) {
      const method = office.modules.methods.get(fn)
      if (method && 'counts' in method) method.counts?.add(call, of, times)
    }
  })
}
