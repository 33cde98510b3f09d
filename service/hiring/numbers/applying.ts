import { groupBy } from '../../../model/group-by'
import type { ApplicantFigures } from '../../../model/hiring/analytics'
import type { Applicant } from './applicants'
import { hoursBetween, spreadOf } from './shares'

/** On what people apply, when, how long it takes them, and where they stop. */
export function applicantFigures(applicants: Applicant[]): ApplicantFigures {
  const heatmap = Array.from({ length: 7 }, () => Array.from({ length: 24 }, () => 0))
  for (const { dow, hour } of applicants) {
    const day = heatmap[dow]
    if (day) day[hour] = (day[hour] ?? 0) + 1
  }
  const sent = applicants.filter(({ submittedAt }) => submittedAt)
  return {
    dropoff: mostFirst(
      applicants.filter(({ status }) => status === 'started'),
      ({ stage }) => stage,
    ).map(([at, n]) => ({ at, n })),
    devices: mostFirst(applicants, ({ device }) => device || 'unknown').map(([device, n]) => ({ device, n })),
    completionMinutes: spreadOf(
      sent.map(({ startedAt, submittedAt }) => hoursBetween(startedAt, submittedAt) * 60),
    ),
    heatmap,
  }
}

const mostFirst = (applicants: Applicant[], keyOf: (applicant: Applicant) => string) =>
  [...groupBy(applicants, keyOf)]
    .map(([key, some]): [string, number] => [key, some.length])
    .sort(([, one], [, other]) => other - one)
