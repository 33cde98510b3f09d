/*
 * Measures how long the steps of hiring take and counts by week what happened. `countTimes`
 * reduces applicants and reviews to lists of days and counts per week; `timeFigures` turns these
 * into medians and an unbroken row of weeks, and adds the times of those hired, by job.
 */
import { addDays, dayOfMoment, weekStart } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import type { TimeFigures } from '../../../model/hiring/analytics'
import { remembered } from '../../../model/remembered'
import type { Applicant } from './applicants'
import type { Review } from './by-month'
import { daysFrom, middleOf, spreadOf } from './shares'

export const countTimes = (applicants: Applicant[], reviews: Pick<Review, 'application' | 'at'>[]) => ({
  stages: stageTimes(applicants, reviews),
  weeks: weeksOf(applicants),
})

/** How long hiring takes, and in which weeks it happened. */
export const timeFigures = (
  { stages: { apply, wait, decide }, weeks }: ReturnType<typeof countTimes>,
  hired: Applicant[],
  titleOf: (job: string) => string,
): TimeFigures => ({
  byJob: [...groupBy(hired, ({ job }) => job)]
    .map(([jobId, some]) => ({
      ...{ jobId, title: titleOf(jobId), n: some.length },
      ...spreadOf(some.map(daysToHire)),
    }))
    .sort((one, other) => (other.median ?? 0) - (one.median ?? 0)),
  stages: [
    { stage: 'apply', label: 'Applying', medianDays: middleOf(apply) },
    { stage: 'wait', label: 'Waiting for review', medianDays: middleOf(wait) },
    { stage: 'decide', label: 'From review to decision', medianDays: middleOf(decide) },
  ],
  weekly: weekly(weeks),
})

/**
 * Runs from when somebody began to apply, not from when they sent it.
 */
export const daysToHire = ({ startedAt, decidedAt }: Pick<Applicant, 'startedAt' | 'decidedAt'>) =>
  daysFrom(startedAt, decidedAt)

/** In days. */
function stageTimes(applicants: Applicant[], reviews: Pick<Review, 'application' | 'at'>[]) {
  // Keeps the earliest review of each application, in whatever order they come.
  const firstReview = new Map<string, string>()
  for (const { application, at } of reviews) {
    const earlier = firstReview.get(application)
    if (!earlier || at < earlier) firstReview.set(application, at)
  }
  const [apply, wait, decide]: [number[], number[], number[]] = [[], [], []]
  for (const { id, startedAt, submittedAt, decidedAt, decidedBy } of applicants) {
    // Who never sent the form has no times at all.
    if (!submittedAt) continue
    apply.push(daysFrom(startedAt, submittedAt))
    // Needs both who decided and when; otherwise there is no decision to measure.
    const decision = decidedBy && decidedAt
    // A decision without a review counts as the first look: sent on the 1st and decided on the 3rd
    // gives 2 days of waiting and 0 from review to decision.
    const seen = firstReview.get(id) ?? decision
    if (seen) wait.push(daysFrom(submittedAt, seen))
    if (seen && decision) decide.push(daysFrom(seen, decision))
  }
  return { apply, wait, decide }
}

const SUNDAY = 0
/**
 * The length of a moment cut after its hour, 13 characters.
 */
const HOUR = '2026-12-24T10'.length
/** The hours of ten years. */
const MOST_HOURS = 100_000
/**
 * Remembered by hour, as many moments share one. Dhaka is whole hours ahead of UTC, so the hour is
 * enough to tell the day.
 */
const weekOf = remembered((hour: string) => weekStart(dayOfMoment(`${hour}:00Z`), SUNDAY), MOST_HOURS)

const NOTHING = { applicants: 0, submitted: 0, hires: 0 }

function weeksOf(applicants: Applicant[]) {
  const weeks = new Map<string, typeof NOTHING>()
  const count = (moment: string, what: keyof typeof NOTHING) => {
    const week = weekOf(moment.slice(0, HOUR))
    // Copies `NOTHING`, as the count is raised in place and would otherwise change the zeros that
    // all weeks share.
    const counts = weeks.get(week) ?? { ...NOTHING }
    counts[what]++
    weeks.set(week, counts)
  }
  // One applicant can count in three different weeks: when they began, sent and were hired.
  for (const { startedAt, submittedAt, status, decidedAt } of applicants) {
    count(startedAt, 'applicants')
    if (submittedAt) count(submittedAt, 'submitted')
    if (status === 'approved') count(decidedAt, 'hires')
  }
  return weeks
}

/** Each week from the first in which something happened to the last. */
function weekly(weeks: ReturnType<typeof weeksOf>): TimeFigures['weekly'] {
  const known = [...weeks.keys()].sort()
  // With no weeks at all both are empty, and the loop below never starts.
  const [first = '', last = ''] = [known[0], known.at(-1)]
  const all: TimeFigures['weekly'] = []
  // Steps through every week, so that quiet ones show zeros instead of missing.
  for (let week = first; week && week <= last; week = addDays(week, 7))
    all.push({ week, ...(weeks.get(week) ?? NOTHING) })
  return all
}
