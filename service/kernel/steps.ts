import type { Progress } from '../../model/kernel/live'
import type { ChangeCall } from './call'
import type { Company } from './company'
import type { Job } from './job'

/** A step is a job among others of its lane, which has the long job's key. */
interface Step {
  key: string
  lane: string
  tries: number
}

/** A step that still fails then is left out, and the others go on. */
const MOST_TRIES = 5

export const keyOf = ({ name }: Job, key: string) => `${name}:${key}`

export function writeSteps<Data>(
  call: ChangeCall,
  job: Job<Data>,
  steps: Data[],
  { key, tell = '' }: { key: string; tell?: string | undefined },
) {
  const { db } = call.company
  const lane = keyOf(job, key)
  forgetJob(call.company, lane)
  if (!steps.length) return
  db.run('INSERT INTO long_job (key, total, tell) VALUES (?, ?, ?)', lane, steps.length, tell)
  for (const [place, step] of steps.entries())
    db.run(
      'INSERT INTO job (key, lane, name, data, due, tries) VALUES (?, ?, ?, ?, ?, 0)',
      `${lane}#${place}`,
      lane,
      job.name,
      JSON.stringify(step),
      call.now.toISOString(),
    )
}

/** Whether there was anything left to do. */
export function forgetJob({ db }: Company, key: string) {
  const isLong = db.run('DELETE FROM long_job WHERE key = ?', key).changes
  if (isLong) return db.run('DELETE FROM job WHERE lane = ?', key).changes > 0
  return db.run('DELETE FROM job WHERE key = ?', key).changes > 0
}

export const progressOf = ({ db }: Company, key: string) =>
  db.get<Progress>('SELECT total, done, failed FROM long_job WHERE key = ?', key)

export const isStep = ({ key, lane }: Step) => key.startsWith(`${lane}#`)

/** It then stays written down, without a time at which it is due. */
export const isLastTry = (step: Step) => isStep(step) && step.tries + 1 >= MOST_TRIES

/** It was begun as often, and took the service down with it: nobody noted how it ended. */
export const isSpent = (step: Step) => isStep(step) && step.tries >= MOST_TRIES

export function noteStep(call: ChangeCall, step: Step, end: 'done' | 'failed') {
  if (!isStep(step)) return
  const { db } = call.company
  const { lane } = step
  const job = db.get<Progress & { tell: string }>(
    `UPDATE long_job SET ${end} = ${end} + 1 WHERE key = ? RETURNING total, done, failed, tell`,
    lane,
  )
  if (!job) return
  const { tell, ...progress } = job
  if (tell && isNews(progress)) call.send(tell, { t: 'progress', job: lane, ...progress })
  if (progress.done === progress.total) db.run('DELETE FROM long_job WHERE key = ?', lane)
}

/** Thousands of steps are told as a hundred. */
function isNews({ total, done, failed }: Progress) {
  const percent = (count: number) => Math.floor((count * 100) / total)
  return percent(done + failed) > percent(done + failed - 1)
}
