/*
 * Answers in one read how hiring stands: key numbers of a period, whom to review next, which jobs
 * need somebody, and what happened last. What the caller may see is settled first, through
 * `call.seen` and `jobsSeen`. Where `jobsToMind` and `recent` read plain `call.records`, they ask
 * only for jobs or applications found that way, and a change must keep this order.
 */
import { addDays, dayOfMoment, daysBetween, shortDay, todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { type ApplicationState, isUndecided, OPEN_STATES, shownName } from '../../../model/hiring/application'
import type { HiringOverview } from '../../../model/hiring/overview'
import { sumOf } from '../../../model/numbers'
import { lowerFirst, plural } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { applicationRows } from '../applications/application-row'
import { Applications } from '../applications/applications'
import { Trail } from '../applications/trail'
import { mayHire } from '../jobs/job-view'
import { jobsSeen, type ListedJob } from '../jobs/listed-jobs'
import { countForOverview, withViews } from './analytics'
import { keptFigures } from './kept-figures'

/**
 * How many the queue and the recent events each hold at most.
 */
const SHOWN = 8
const WAITING = { in: OPEN_STATES }

/** Where hiring stands for the caller, with the numbers of the last days. */
export function hiringOverview(call: ReadCall, days: number): HiringOverview {
  return {
    ...hiringInNumbers(call, days),
    queue: queue(call),
    attention: jobsToMind(call, todayBd(call.now)),
    recent: recent(call),
  }
}

/**
 * Open jobs and those to review are counted as they stand now; applicants, hires and the median
 * belong to the range.
 */
export function hiringInNumbers(call: ReadCall, days: number) {
  const today = todayBd(call.now)
  // Today is one of the days: 7 days on 2026-12-09 run from 2026-12-03 to 2026-12-09.
  const range = { from: addDays(today, 1 - days), to: today }
  const { stages, brought, medianDaysToHire } = keptFigures(call, 'overview', range, countForOverview)
  // Page views are joined to the figures here, after `keptFigures` has returned them.
  const { funnel, sources } = withViews(call, range, stages, brought)
  return {
    kpis: {
      openJobs: jobsSeen(call).filter(isOpen).length,
      applicants: sumOf(brought, ({ applicants }) => applicants),
      toReview: call.seen(Applications).count({ status: WAITING }),
      approved: sumOf(brought, ({ hires }) => hires),
      medianDaysToHire,
    },
    range,
    funnel,
    sources: [...groupBy(sources, ({ source }) => source)].map(([source, links]) => ({
      source,
      applicants: sumOf(links, ({ applicants }) => applicants),
      hires: sumOf(links, ({ hires }) => hires),
    })),
  }
}

const isOpen = ({ status }: ListedJob) => status === 'open'

/**
 * The oldest of those that wait, without those that were set aside. Who scored less than their job recommends comes after
 * them, the best first.
 */
function queue(call: ReadCall) {
  const applications = call.seen(Applications)
  const sent = { status: 'submitted', held: false } as const
  // Only jobs in which something sent is waiting matter to the marks below, which keeps the
  // conditions short.
  const jobs = new Set(applications.totals(['job'], { where: sent }).map(({ job }) => job))
  // A job without a mark, or with a mark of 0, holds nobody back and is treated as unmarked.
  const marked = jobsSeen(call).flatMap(({ id: job, settings: { autoPassMark: mark } }) =>
    mark && jobs.has(job) ? [{ job, mark }] : [],
  )
  // hundreds of jobs share a few marks, and SQLite takes no condition of thousands
  const marks = [...groupBy(marked, ({ mark }) => mark)].map(([mark, those]) => ({
    mark,
    job: { in: those.map(({ job }) => job) },
  }))
  // One of these is enough to be in the first group: a job without a mark, no auto score, or a
  // score that reaches the mark.
  const good = [
    { job: { not: marked.map(({ job }) => job) } },
    // nothing in it is marked
    { byAuto: -1 },
    ...marks.map(({ mark, job }) => ({ job, byAuto: { from: mark } })),
  ]
  // asked for one by one, an index has the oldest of each state first
  const oldest = [{ status: 'in_review', held: false } as const, { ...sent, any: good }].flatMap(where =>
    applications.find(where, { by: 'byTime', limit: SHOWN }),
  )
  // Each state gave its own oldest eight, so the oldest eight of both together are surely among
  // them.
  const first = oldest.sort((one, other) => one.byTime.localeCompare(other.byTime)).slice(0, SHOWN)
  // Starts at 0 to leave out the -1 of those without a score, who are in the first group already.
  // A mark of 60 gives 0 to 59.
  const below = marks.map(({ mark, job }) => ({ job, byAuto: { from: 0, to: mark - 1 } }))
  // Fills only the places that the first group left free.
  const others = applications.find(
    { ...sent, any: below },
    { by: 'byAuto', down: true, limit: SHOWN - first.length },
  )
  return [...first, ...others].map(applicationRows(call))
}

/** Open jobs in which somebody should do something, and others whose applicants nobody can decide on, and why. */
function jobsToMind(call: ReadCall, today: string): HiringOverview['attention'] {
  const able = new Set(mayHire(call))
  const seen = jobsSeen(call)
  // Jobs that are no longer open matter only if their hiring manager may not decide.
  const stuck = seen.filter(job => !isOpen(job) && !able.has(job.managerId))
  const jobs = [...seen.filter(isOpen), ...stuck]
  const among = { job: { in: jobs.map(({ id }) => id) } }
  const counts = groupBy(
    call.records(Applications).totals(['job', 'status'], { where: among }),
    ({ job }) => job,
  )
  return jobs.flatMap(job => {
    const own = counts.get(job.id) ?? []
    // Includes those set aside, unlike the queue.
    const waiting = sumOf(own, ({ status, count }) => (isUndecided(status as ApplicationState) ? count : 0))
    // A closed job without anybody undecided needs nothing, whoever manages it.
    if (!isOpen(job) && !waiting) return []
    // A manager who cannot decide comes before every other reason, since no applicant can move on
    // until that is settled.
    const reason = able.has(job.managerId)
      ? whyToMind(job, { applied: own.length > 0, waiting }, today)
      : 'Nobody can decide on its applicants: choose another hiring manager'
    return reason ? { jobId: job.id, title: job.title, reason } : []
  })
}

const CLOSES_SOON = 3
const MANY_WAITING = 10
const QUIET_DAYS = 7

/**
 * The first reason that fits wins, so dates come before numbers. Days are compared as text, which
 * works for year-month-day. On 2026-12-09 a job closing on 2026-12-12 is still soon, one closing a
 * day later is not. An empty text means that nothing needs doing.
 */
function whyToMind(
  { closesOn, publishedAt }: ListedJob,
  { applied, waiting }: { applied: boolean; waiting: number },
  today: string,
) {
  if (closesOn && closesOn < today) return `Its last day for applications was ${shortDay(closesOn)}`
  if (closesOn === today) return 'Closes today'
  if (closesOn && closesOn <= addDays(today, CLOSES_SOON)) return `Closes on ${shortDay(closesOn)}`
  // Exactly ten are not yet many; the eleventh brings the message.
  if (waiting > MANY_WAITING) return `${waiting.toLocaleString('en-IN')} applications wait for review`
  const openDays = daysBetween(dayOfMoment(publishedAt), today)
  return openDays >= QUIET_DAYS && !applied
    ? `Open for ${plural(openDays, 'day')}, and nobody has applied`
    : ''
}

/** What happened last: each event also changes its application. */
function recent(call: ReadCall): HiringOverview['recent'] {
  // The latest eight events can only belong to the eight applications changed last, so no others
  // need their trail read.
  const touched = call.seen(Applications).find({}, { by: 'seq', down: true, limit: SHOWN })
  const byId = new Map(touched.map(applicationRows(call)).map(row => [row.id, row]))
  return call
    .records(Trail)
    .find({ application: { in: [...byId.keys()] } })
    .flatMap(({ application, text, at }) => {
      // Also gives the name as this caller may see it, so the text stays blind where the
      // application is.
      const row = byId.get(application)
      if (!row) return []
      const { id, jobTitle } = row
      // what somebody noted behind it is for those who open it
      const [what = ''] = text.split(': ')
      return { appId: id, text: `${shownName(row)}: ${lowerFirst(what)}`, jobTitle, at }
    })
    .sort((one, other) => (one.at < other.at ? 1 : -1))
    .slice(0, SHOWN)
}
