/*
 * Finds, sorts, pages and counts applications for one caller. filterOf turns what was asked into a
 * single condition, used by both the page and the counts, so that the two describe the same set.
 * Results are read through call.seen; what is read here through call.records only yields ids that
 * narrow such a read. Sorted by review score, a page is put together from two lists, so that the
 * order gives away no hidden score.
 */
import { addDays, dayBegins } from '../../../model/dates'
import { type Application, OPEN_STATES } from '../../../model/hiring/application'
import type {
  ApplicationCounts,
  ApplicationFilter,
  ApplicationsAsked,
} from '../../../model/hiring/application-methods'
import { sumOf } from '../../../model/numbers'
import { PAGE_LENGTH, type Page, type PageAsked } from '../../../model/page'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import type { Where } from '../../kernel/store/where'
import { listedJob } from '../jobs/listed-jobs'
import { applicationRows } from './application-row'
import { Applications, type StoredApplication } from './applications'
import { Reviews } from './reviews'
import { toJudge } from './to-judge'

type Wanted = Where<StoredApplication>

/** A page of the applications that the caller sees. */
export function applicationPage(
  call: ReadCall,
  { sort = 'submitted', up = false, limit, after, ...filter }: ApplicationsAsked & PageAsked,
): Page<Application> {
  const where = filterOf(call, filter)
  const asked = { where, down: !up, limit, after }
  const { items, next } =
    sort === 'review' ? pageByReview(call, asked) : call.seen(Applications).page({ ...asked, by: BY[sort] })
  return { items: items.map(applicationRows(call)), next }
}

const BY = { submitted: 'byTime', name: 'byName', auto: 'byAuto' } as const

/**
 * By the scores that show for the caller. The others come behind them in the order in which they applied, or the place of
 * each would tell what colleagues gave them.
 */
function pageByReview(
  call: ReadCall,
  { where, down, after = '', limit = PAGE_LENGTH }: PageAsked & { where: Wanted; down: boolean },
): Page<Rec<StoredApplication>> {
  // Of the undecided, these are the ones whose scores show, as the caller has scored them too.
  // Both conditions below use the same ids, one to include and one to exclude them, so nobody
  // stands in both lists.
  const mine = call
    .records(Applications)
    .find({ scoredBy: { has: call.me.id }, status: WAITING })
    .map(({ id }) => id)
  const shown: Wanted = { any: [{ status: DECIDED }, { id: { in: mine } }] }
  const hidden: Wanted = { status: NOT_DECIDED, id: { not: mine } }
  const read = (isSecond: boolean, page: PageAsked) => {
    // Going down, the list with shown scores comes first; going up, the hidden ones do, so that
    // one direction mirrors the other.
    const isShown = isSecond !== down
    const all = [where, isShown ? shown : hidden]
    return call
      .seen(Applications)
      .page({ ...page, where: { all }, by: isShown ? 'byReview' : 'byTime', down })
  }
  const second = (page: PageAsked) => {
    const { items, next } = read(true, page)
    return { items, ...(next && { next: SECOND + next }) }
  }
  if (after.startsWith(SECOND)) return second({ limit, after: after.slice(SECOND.length) })
  const first = read(false, { limit, after })
  if (first.next) return first
  // With a limit of 20 and 12 left in the first list, 8 are taken from the second. If the first
  // list ends just as the page is full, the bare mark is returned, and the next call begins the
  // second list with an empty after.
  const left = limit - first.items.length
  if (!left) return { ...first, next: SECOND }
  const { items, next } = second({ limit: left })
  return { items: [...first.items, ...items], ...(next && { next }) }
}

/**
 * Marks a cursor as belonging to the second list, and is cut off before the store gets it. The
 * store's own cursors must not begin with it.
 */
const SECOND = 'then '

/** How many there are, and where they stand. */
export function applicationCounts(call: ReadCall, filter: ApplicationFilter): ApplicationCounts {
  const where = filterOf(call, filter)
  const applications = call.seen(Applications)
  const states = applications
    .totals(['status', 'held'], { where })
    .map(
      ({ status, held, count }) =>
        ({ status, held: Boolean(held), count }) as ApplicationCounts['states'][number],
    )
  // Counted only for a single job, since its steps give the order, and only among the started; a
  // filter on another status leaves the list empty.
  const stages = filter.job
    ? applications.totals(['stage'], { where: { all: [where, { status: 'started' }] } })
    : []
  return {
    total: sumOf(states, ({ count }) => count),
    states,
    stages: inOrder(call, filter.job, stages),
  }
}

/** As the job's steps follow each other. */
function inOrder(call: ReadCall, job = '', stages: { stage: string | number | null; count: number }[]) {
  // A stage that is no longer among the job's steps gets -1 and so comes ahead of the step at 0.
  // If the job isn't found, all get -1 and keep the order in which they came.
  const titles = listedJob(call, job)?.steps.map(({ t }) => t) ?? []
  return stages
    .map(({ stage, count }) => ({ stage: String(stage), count }))
    .sort((one, other) => titles.indexOf(one.stage) - titles.indexOf(other.stage))
}

function filterOf(call: ReadCall, asked: ApplicationFilter): Wanted {
  const { job, source, link, device, stage, dow, hour, held, scoreMin, scoreMax, step } = asked
  // Conditions that may share a key stand in the all list: a search and a reviewer can both ask
  // for id, and in one object the later would replace the earlier. A lowest score of 40 alone
  // means 40 to 100. The early date keeps out those never sent, whose empty submittedAt sorts
  // before any date.
  return {
    ...{ job, source, link, device, stage, dow, hour, held },
    ...(step && { reached: { has: step } }),
    ...((scoreMin !== undefined || scoreMax !== undefined) && {
      byAuto: { from: scoreMin ?? 0, to: scoreMax ?? 100 },
    }),
    ...((asked.from || asked.to) && { startedAt: daysOf(asked.from, asked.to) }),
    all: [
      stateOf(asked.status),
      asked.sentFrom || asked.sentTo
        ? { submittedAt: daysOf(asked.sentFrom || '1971-01-01', asked.sentTo) }
        : {},
      asked.mine ? toJudge(call) : {},
      asked.q ? foundBy(call, asked.q) : {},
      asked.reviewer ? { id: { in: reviewedBy(call, asked.reviewer, asked.verdict) } } : {},
    ],
  }
}

function stateOf(status: ApplicationFilter['status']): Wanted {
  // Open and sent are groups of states; any other value is matched as it is.
  if (status === 'open') return { status: WAITING }
  return status === 'sent' ? { status: NOT_STARTED, submittedAt: { not: '' } } : { status }
}

const WAITING = { in: OPEN_STATES }
const DECIDED = { in: ['approved', 'rejected', 'withdrawn'] } as const
/** Some withdrew before they sent anything; without the states, counting would read all there are. */
const NOT_STARTED = { in: [...OPEN_STATES, ...DECIDED.in] }
const NOT_DECIDED = { in: ['started', ...OPEN_STATES] } as const

/** In Dhaka, both days included. */
const daysOf = (from?: string, to?: string) => ({
  ...(from && { from: dayBegins(from) }),
  ...(to && { to: dayBegins(addDays(to, 1)) }),
})

/** By name, e-mail and phone, or as a blind candidate is called. */
function foundBy(call: ReadCall, typed: string): Wanted {
  // “Candidate 1007” and “1007” both look for the id 1007. If the caller sees no such application,
  // the text goes to the search as it was typed, prefix included.
  const id = typed.replace(/^candidate\s+/i, '')
  return call.seen(Applications).get(id) ? { id } : { typed }
}

/** What a colleague said shows only where the caller sees their scores; that they scored somebody is no secret. */
function reviewedBy(call: ReadCall, reviewer: string, verdict?: string) {
  const reviewed = call
    .records(Reviews)
    .find({ reviewer, verdict })
    .map(({ application }) => application)
  if (!verdict || reviewer === call.me.id) return reviewed
  // Without this, asking for each verdict in turn would reveal what a colleague said about
  // somebody still undecided whom the caller hasn't scored.
  const shown = call.seen(Applications).find({
    id: { in: reviewed },
    any: [{ status: DECIDED }, { scoredBy: { has: call.me.id } }],
  })
  return shown.map(({ id }) => id)
}
