import { ReadCall } from './call'
import type { Company } from './company'
import { report } from './log'
import type { News } from './news'
import type { Office } from './office'
import { inTransaction } from './perform'

interface Waiting {
  key: string
  name: string
  data: string
  due: string
  tries: number
}

interface Turn {
  company: number
  now: number
  /** after so many milliseconds the rest waits for the next turn, behind what became due meanwhile */
  longest?: number
}

/** Does all work of a company that is due. */
export async function runDueJobs(office: Office, { company: number, now, longest = Infinity }: Turn) {
  const company = office.companies.get(number)
  if (!company) return []
  const at = new Date(now)
  const news: News[] = []
  const slow = [...office.modules.jobs.values()].filter(({ prepare }) => prepare).map(({ name }) => name)
  const end = performance.now() + longest
  while (performance.now() < end) {
    const waiting = nextJob(company, at, slow)
    if (!waiting) break
    news.push(await runJob(office, company, at, waiting))
  }
  office.accounts.setDue(number, company.nextDue())
  return news
}

/** What waits for the world outside comes last: a mail server that hangs would keep the bells from ringing. */
const nextJob = ({ db }: Company, now: Date, slow: string[]) =>
  db.get<Waiting>(
    'SELECT * FROM job WHERE due <= ? ORDER BY name IN (SELECT value FROM json_each(?)), due LIMIT 1',
    now.toISOString(),
    JSON.stringify(slow),
  )

async function runJob(office: Office, company: Company, now: Date, waiting: Waiting) {
  const act = { company, caller: () => ({ way: 'clock' }) as const, now }
  try {
    const job = office.modules.jobs.get(waiting.name)
    if (!job) throw new Error(`No module knows the job ${waiting.name}`)
    const data = JSON.parse(waiting.data)
    // Written first: with a full disk a mail would leave at every try, as none could be noted.
    if (job.prepare) company.db.run('UPDATE job SET tries = tries + 1 WHERE key = ?', waiting.key)
    const prepared = await job.prepare?.(new ReadCall(company, office, now), data)
    return inTransaction(act, office, waiting.name, call => {
      // Gone when Undo took it back, or replaced, while `prepare` waited.
      const stands = company.db.run(
        'DELETE FROM job WHERE key = ? AND due = ?',
        waiting.key,
        waiting.due,
      ).changes
      if (stands) job.run(Object.assign(call, { prepared }), data)
    }).news
  } catch (error) {
    report(`job ${waiting.name}`, error)
    return inTransaction(act, office, waiting.name, () => {
      const again = new Date(now.getTime() + Math.min(2 ** waiting.tries, 360) * 60_000)
      company.db.run(
        'UPDATE job SET due = ?, tries = ? WHERE key = ? AND due = ?',
        again.toISOString(),
        waiting.tries + 1,
        waiting.key,
        waiting.due,
      )
    }).news
  }
}
