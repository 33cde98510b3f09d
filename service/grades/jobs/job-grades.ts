import type { PayBand } from '../../../model/grades/grade-change'
import { RUNS_GRADES } from '../../../model/grades/rights'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { seenWith } from '../../kernel/rights'
import { kind } from '../../kernel/store/kind'
import { ladders } from '../frameworks/frameworks'
import { bandOf } from '../history/pay'

/** Where a job of Hiring stands on the ladder; it has that job's id. */
export interface StoredJobGrade {
  /** as it was called then, for whoever checks its offer */
  job: string
  framework: string
  /** ids of the lowest and the highest level that its hire may start on */
  from: string
  to: string
  offer: number | null
  /** why it is outside the band */
  reason: string
  by: string
  at: string
  /** the reason waits for somebody to check it */
  isOpen: boolean
  reviewed?: { by: string; at: string }
}

export const JobGrades = kind<StoredJobGrade>('job_grade', {
  area: 'grades',
  seenBy: seenWith(RUNS_GRADES),
  history: true,
  columns: ['framework', 'isOpen', 'by', 'at'],
  indexes: [['framework'], ['isOpen', 'at']],
})

/** From the bottom of the lowest level to the top of the highest. */
export function jobBand(call: ReadCall, { from, to }: Pick<StoredJobGrade, 'from' | 'to'>): PayBand | null {
  const { levels } = ladders(call)
  const [lowest, highest] = [levels.get(from), levels.get(to)]
  if (!lowest) return null
  const { basis, min } = bandOf(lowest.level)
  return { basis, min, max: bandOf((highest ?? lowest).level).max }
}

/** How many jobs are on each level, by its id; one on a range of them is on its lowest and its highest. */
export function jobsByLevel(call: ReadCall) {
  const jobs = new Map<string, number>()
  for (const { from, to } of call.records(JobGrades).find())
    for (const level of new Set([from, to])) jobs.set(level, (jobs.get(level) ?? 0) + 1)
  return jobs
}

/** Jobs go with the people of their levels; answers how many did. */
export function moveJobs(call: ChangeCall, targets: Map<string, { id: string; framework: { id: string } }>) {
  const moved = call
    .records(JobGrades)
    .find()
    .filter(({ from, to }) => targets.has(from) || targets.has(to))
  for (const { id, framework, from, to } of moved) {
    const [first, last] = [targets.get(from), targets.get(to)]
    call.records(JobGrades).change(id, {
      ...{ from: first?.id ?? from, to: last?.id ?? to },
      framework: (first ?? last)?.framework.id ?? framework,
    })
  }
  return moved.length
}
