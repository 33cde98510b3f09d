import { ReadCall } from './call'
import type { Company } from './company'
import type { Job } from './job'
import { report } from './log'
import { type News, notedNews } from './news'
import type { Office } from './office'
import { type Packed, pack, unpack } from './packed'
import { inTransaction } from './perform'
import { isLastTry, isSpent, isStep, noteStep } from './steps'

/** A job as it is written down. */
export interface Waiting {
  key: string
  /** what is done one after the other: the steps of a long job, what they leave, one `apart`, else all of a name */
  lane: string
  name: string
  data: string
  due: string
  tries: number
}

/** What `prepare` found, unless it failed; with what it noted down on its way. */
type Preparation = ({ prepared?: Packed } | { failed: true }) & { noted?: News[] }

interface Turn {
  company: number
  now: number
}

/** Does all work of a company that is due, in this process: for tests and the sample company. */
export async function runDueJobs(office: Office, turn: Turn) {
  const news: News[] = []
  for (;;) {
    const short = runShortJobs(office, { ...turn, longest: Infinity, busy: [] })
    news.push(...short.news)
    const [lane] = short.long
    if (!lane) return news
    const { waiting, done } = beginJob(office, { ...turn, lane })
    if (done) news.push(done)
    if (!waiting) continue
    const preparation = await prepareJob(office, { ...turn, waiting })
    news.push(...(preparation.noted ?? []), finishJob(office, { ...turn, waiting, preparation }))
  }
}

/**
 * Does the short jobs that are due, and answers which lanes wait with something that takes longer. After `longest`
 * milliseconds the rest comes in the next turn, behind what people save meanwhile.
 */
export function runShortJobs(office: Office, turn: Turn & { longest: number; busy: string[] }) {
  const news: News[] = []
  const company = office.companies.get(turn.company)
  if (!company) {
    // while its folder is missing, its jobs wait for it
    const isMissing = office.companies.isMissing(turn.company)
    return { news, long: [], next: isMissing ? new Date(turn.now + 60_000).toISOString() : null }
  }
  const { jobs } = office.modules
  const isShort = (lane: string) => jobs.has(lane) && !jobs.get(lane)?.prepare
  const now = new Date(turn.now).toISOString()
  let end: number | undefined
  for (;;) {
    const mayWork = company.state === 'active'
    const lanes = company
      .lanes()
      .filter(({ lane, name }) => !turn.busy.includes(lane) && (mayWork || jobs.get(name)?.always))
    const due = lanes.filter(lane => lane.due <= now).map(({ lane }) => lane)
    const short = due.find(isShort)
    if (short && (!end || performance.now() < end)) {
      // only now: where it takes longer to find the first, no turn would ever do it
      end ??= performance.now() + turn.longest
      const { done } = beginJob(office, { ...turn, lane: short })
      if (done) news.push(done)
      continue
    }
    office.accounts.setDue(company.number, company.nextDue())
    return {
      news,
      long: due.filter(lane => !isShort(lane)),
      next: short ? now : (lanes.find(lane => lane.due > now)?.due ?? null),
    }
  }
}

/** Does the next job of a lane, unless it must be prepared first. */
export function beginJob(
  office: Office,
  { lane, ...turn }: Turn & { lane: string },
): { waiting?: Waiting; done?: News } {
  const company = office.companies.need(turn.company)
  const waiting = company.db.get<Waiting>(
    "SELECT * FROM job WHERE lane = ? AND due > '' AND due <= ? ORDER BY due, rowid LIMIT 1",
    lane,
    new Date(turn.now).toISOString(),
  )
  if (!waiting) return {}
  if (isSpent(waiting))
    return { done: finishJob(office, { ...turn, waiting, preparation: { failed: true } }) }
  const job = office.modules.jobs.get(waiting.name)
  if (!job?.prepare || mayBeOut(company, job, waiting))
    return { done: finishJob(office, { ...turn, waiting, preparation: {} }) }
  // Written first: with a full disk a mail would leave at every try, as none could be noted.
  company.db.run('UPDATE job SET tries = tries + 1 WHERE key = ?', waiting.key)
  return { waiting }
}

/** Of what goes out once at most. */
export const mayBeOut = (company: Company, { once }: Job, { tries, due }: Pick<Waiting, 'tries' | 'due'>) =>
  once && (tries > 0 || Date.parse(due) <= company.broughtBackAt)

/** What a job does before its transaction: nobody who saves waits for it. */
export async function prepareJob(
  office: Office,
  { company, now, waiting: { name, data } }: Turn & { waiting: Waiting },
): Promise<Preparation> {
  try {
    const call = new ReadCall(office.companies.need(company), office, new Date(now))
    const prepared = await office.modules.jobs.get(name)?.prepare?.(call, JSON.parse(data))
    return { prepared: pack(prepared), noted: notedNews(office) }
  } catch (error) {
    report(`job ${name}`, error)
    return { failed: true, noted: notedNews(office) }
  }
}

/** A job's own transaction; what fails is tried again later. */
export function finishJob(
  office: Office,
  { company: number, now, waiting, preparation }: Turn & { waiting: Waiting; preparation: Preparation },
) {
  const company = office.companies.need(number)
  const act = { company, caller: () => ({ way: 'clock' }) as const, now: new Date(now) }
  const { name, key, due, tries } = waiting
  const job = office.modules.jobs.get(name)
  const prepared = 'failed' in preparation || !preparation.prepared ? undefined : unpack(preparation.prepared)
  if (!('failed' in preparation) || (job?.once && !isSpent(waiting)))
    try {
      return inTransaction(act, office, name, call => {
        if (!job) throw new Error(`No module knows the job ${name}`)
        // Gone when Undo took it back, or replaced, while `prepare` waited.
        if (!company.db.run('DELETE FROM job WHERE key = ? AND due = ?', key, due).changes) return
        call.isStep = isStep(waiting)
        job.run(Object.assign(call, { prepared }), JSON.parse(waiting.data))
        noteStep(call, waiting, 'done')
      }).news
    } catch (error) {
      report(`job ${name}`, error)
    }
  return inTransaction(act, office, name, call => {
    const again = isLastTry(waiting) ? '' : new Date(now + Math.min(2 ** tries, 360) * 60_000).toISOString()
    const stands = company.db.run(
      'UPDATE job SET due = ?, tries = ? WHERE key = ? AND due = ?',
      again,
      tries + 1,
      key,
      due,
    ).changes
    if (stands && !again) noteStep(call, waiting, 'failed')
  }).news
}
