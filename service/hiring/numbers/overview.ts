import { addDays, dayOfMoment, daysBetween, shortDay, todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { isUndecided, OPEN_STATES } from '../../../model/hiring/application'
import type { HiringOverview } from '../../../model/hiring/overview'
import { quantile, sumOf } from '../../../model/numbers'
import { lowerFirst, plural } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { Applications, type StoredApplication } from '../applications/applications'
import { Reviews } from '../applications/reviews'
import { Trail } from '../applications/trail'
import { Jobs, type StoredJob } from '../jobs/jobs'
import { keptFigures, withViews } from './analytics'
import { applicantsOf } from './applicants'
import { stagesOf } from './funnel'
import { broughtBy } from './sources'
import { daysToHire, hiresAmong } from './speed'

const SHOWN = 8
const WAITING = { in: OPEN_STATES }

/** Where hiring stands for the caller, with the numbers of the last days. */
export function hiringOverview(call: ReadCall, days: number): HiringOverview {
  const today = todayBd(call.now)
  const range = { from: addDays(today, 1 - days), to: today }
  const { stages, brought, medianDaysToHire } = keptFigures(call, 'overview', range, (_, asked) => {
    const applicants = applicantsOf(call, asked)
    return {
      stages: stagesOf(applicants),
      brought: broughtBy(applicants),
      medianDaysToHire: quantile(hiresAmong(applicants).map(daysToHire), 0.5),
    }
  })
  const { funnel, sources } = withViews(call, range, stages, brought)
  const jobs = call.seen(Jobs).find({ status: 'open' })
  return {
    kpis: {
      openJobs: jobs.length,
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
    queue: queue(call),
    attention: jobsToMind(call, jobs, today),
    recent: recent(call),
  }
}

/** The oldest of those that wait, without those that were set aside. */
function queue(call: ReadCall): HiringOverview['queue'] {
  const waiting = call
    .seen(Applications)
    .find({ status: WAITING, held: false }, { by: 'submittedAt', limit: SHOWN })
  const titleOf = titles(call, waiting)
  const mine = new Set(
    call
      .records(Reviews)
      .find({ reviewer: call.me.id, application: { in: waiting.map(({ id }) => id) } })
      .map(({ application }) => application),
  )
  return waiting.map(({ id, name, isBlind, job, submittedAt, autoScore, reviewScore, status }) => ({
    ...{
      id,
      name: isBlind ? '' : name,
      blind: isBlind,
      jobTitle: titleOf(job),
      submittedAt,
      autoScore,
      status,
    },
    // others' scores show once one's own are saved
    reviewScore: mine.has(id) || !isUndecided(status) ? reviewScore : null,
  }))
}

const CLOSES_SOON = 3
const MANY_WAITING = 10
const QUIET_DAYS = 7

/** Open jobs in which somebody should do something, and why. */
function jobsToMind(call: ReadCall, jobs: Rec<StoredJob>[], today: string): HiringOverview['attention'] {
  const among = { job: { in: jobs.map(({ id }) => id) } }
  const counts = call.records(Applications).totals(['job', 'status'], { where: among })
  const countOf = (job: string, isCounted = (_status: string) => true) =>
    sumOf(
      counts.filter(one => one.job === job && isCounted(String(one.status))),
      ({ count }) => count,
    )
  return jobs.flatMap(({ id, title, closesOn, publishedAt }) => {
    const waiting = countOf(id, status => (OPEN_STATES as readonly string[]).includes(status))
    const openDays = daysBetween(dayOfMoment(publishedAt), today)
    const reason =
      closesOn && closesOn <= addDays(today, CLOSES_SOON)
        ? closesOn === today
          ? 'Closes today'
          : `Closes on ${shortDay(closesOn)}`
        : waiting > MANY_WAITING
          ? `${waiting} applications wait for review`
          : openDays >= QUIET_DAYS && !countOf(id)
            ? `Open for ${plural(openDays, 'day')}, and nobody has applied`
            : ''
    return reason ? { jobId: id, title, reason } : []
  })
}

/** What happened last: each event also changes its application. */
function recent(call: ReadCall): HiringOverview['recent'] {
  const touched = call.seen(Applications).find({}, { by: 'seq', down: true, limit: SHOWN })
  const titleOf = titles(call, touched)
  const byId = new Map(touched.map(one => [one.id, one]))
  return call
    .records(Trail)
    .find({ application: { in: [...byId.keys()] } })
    .flatMap(({ application, text, at }) => {
      const { id, name, isBlind, job } = byId.get(application) as Rec<StoredApplication>
      // what somebody noted behind it is for those who open it
      const [what = ''] = text.split(': ')
      return {
        appId: id,
        text: `${isBlind ? `Candidate ${id}` : name}: ${lowerFirst(what)}`,
        jobTitle: titleOf(job),
        at,
      }
    })
    .sort((one, other) => (one.at < other.at ? 1 : -1))
    .slice(0, SHOWN)
}

function titles(call: ReadCall, applications: { job: string }[]) {
  const jobs = call.records(Jobs).find({ id: { in: applications.map(({ job }) => job) } })
  return (id: string) => jobs.find(job => job.id === id)?.title ?? ''
}
