/*
 * Tallies applications by hour of the week, stage of giving up, device and minutes until sent,
 * then turns those tallies into figures. What countApplying returns is exactly what
 * applicantFigures takes, so a field changed in one has to change in the other.
 */
import type { ApplicantFigures } from '../../../model/hiring/analytics'
import type { Applicant } from './applicants'
import { countBy, hoursBetween, spreadOf } from './shares'

const WEEKDAYS = 7
const HOURS = 24

export function countApplying(applicants: Applicant[]) {
  // One flat row of 168 slots, day after day: day 2 at 5 o'clock is slot 2 * 24 + 5 = 53.
  const begun = new Uint32Array(WEEKDAYS * HOURS)
  for (const { dow, hour } of applicants) begun[dow * HOURS + hour] = (begun[dow * HOURS + hour] ?? 0) + 1
  return {
    begun,
    stopped: countBy(
      applicants.filter(({ status }) => status === 'started'),
      ({ stage }) => stage,
    ),
    devices: countBy(applicants, ({ device }) => device || 'unknown'),
    minutes: applicants.flatMap(({ startedAt, submittedAt }) =>
      submittedAt ? hoursBetween(startedAt, submittedAt) * 60 : [],
    ),
  }
}

/** On what people apply, when, how long it takes them, and where they stop. */
export const applicantFigures = ({
  begun,
  stopped,
  devices,
  minutes,
}: ReturnType<typeof countApplying>): ApplicantFigures => ({
  dropoff: mostFirst(stopped).map(([at, n]) => ({ at, n })),
  devices: mostFirst(devices).map(([device, n]) => ({ device, n })),
  completionMinutes: spreadOf(minutes),
  heatmap: Array.from({ length: WEEKDAYS }, (_, day) => [...begun.slice(day * HOURS, (day + 1) * HOURS)]),
})

/**
 * Equal counts stay in the order they were first met.
 */
const mostFirst = (counts: Map<string, number>) => [...counts].sort(([, one], [, other]) => other - one)
