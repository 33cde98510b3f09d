import type { HiringEvents } from '../../../model/hiring/events'
import type { StepBlock } from '../../../model/hiring/steps'
import { sumOf } from '../../../model/numbers'
import type { ChangeCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { type JobEdition, JobEditions } from '../jobs/editions'
import { Applications, type StoredApplication } from './applications'
import { turnDown } from './decide'

/** So long somebody can step in. */
const HOURS = 24

/** Where a job says so, whoever misses a must-have or scores too low hears after a day. */
export function planTurnDown(call: ChangeCall, { application: id }: HiringEvents['application.sent']) {
  const applicant = call.records(Applications).need(id)
  const edition = call.records(JobEditions).need(applicant.edition)
  if (!edition.settings.autoReject || !whyTurnedDown(applicant, edition)) return
  const at = new Date(call.now.getTime() + HOURS * 3_600_000)
  call.later(turnDownLater, { id }, { at, key: id })
}

export const turnDownLater = job<{ id: string }>('hiring.turnDownLater', {
  run(call, { id }) {
    const applicant = call.records(Applications).get(id)
    // somebody stepped in
    if (applicant?.status !== 'submitted' || applicant.held) return
    const note = whyTurnedDown(applicant, call.records(JobEditions).need(applicant.edition))
    turnDown(call, applicant, { note: `${note}, as this job does after ${HOURS} hours` })
  },
})

function whyTurnedDown({ knockedOut, marks }: StoredApplication, { steps, settings }: JobEdition) {
  if (knockedOut) return 'a must-have is missing'
  const failed = steps.find(
    step => step.kind === 'assessment' && isBelow(scoreWithoutBangla(step.blocks, marks), step.passMark),
  )
  if (failed) return `below the pass mark of ${failed.t}`
  const blocks = steps.flatMap(step => step.blocks as StepBlock[])
  return isBelow(scoreWithoutBangla(blocks, marks), settings.autoPassMark)
    ? 'below the score to recommend'
    : ''
}

const isBelow = (score: number | undefined, mark = 0) => score !== undefined && score < mark

/** Many good people never learned to type Bangla: it counts for reviewers, and turns nobody down. */
function scoreWithoutBangla(blocks: StepBlock[], marks: StoredApplication['marks']) {
  const marked = blocks.filter(({ id, type, lang }) => id in marks && !(type === 'typing' && lang === 'bn'))
  const most = sumOf(marked, ({ points = 1 }) => points)
  return most ? (sumOf(marked, ({ id, points = 1 }) => points * (marks[id] ?? 0)) / most) * 100 : undefined
}
