/*
 * Turns an applicant down a day after they applied, where the job's settings ask for it. A sent
 * application plans a delayed job under its own id, and that job reads the application again when
 * it runs, so a decision or a hold in between wins. Planning and running share one function that
 * words the reason, and an empty reason keeps the job from being planned.
 */
import type { HiringEvents } from '../../../model/hiring/events'
import type { ChangeCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { type JobEdition, JobEditions } from '../jobs/editions'
import { Applications, type StoredApplication } from './applications'
import { turnDown } from './decide'
import { passingOf } from './passing'

/** So long somebody can step in. */
const HOURS = 24

/** Where a job says so, whoever misses a must-have or scores too low hears after a day. */
export function planTurnDown(call: ChangeCall, { application: id }: HiringEvents['application.sent']) {
  const applicant = call.records(Applications).need(id)
  const edition = call.records(JobEditions).need(applicant.edition)
  if (!edition.settings.autoReject || !whyTurnedDown(applicant, edition)) return
  waitFor(call, { id })
}

function waitFor(call: ChangeCall, { id }: { id: string }) {
  const at = new Date(call.now.getTime() + HOURS * 3_600_000)
  call.later(turnDownLater, { id }, { at, key: id })
}

export const turnDownLater = job<{ id: string }>('hiring.turnDownLater', {
  // nobody could step in while the company was paused
  missed: {
    after: 0,
    // Plans each missed run anew, 24 hours from now, instead of carrying it out late.
    run(call, all) {
      for (const one of all) waitFor(call, one)
    },
  },
  run(call, { id }) {
    const applicant = call.records(Applications).get(id)
    // somebody stepped in
    if (applicant?.status !== 'submitted' || applicant.held) return
    const note = whyTurnedDown(applicant, call.records(JobEditions).need(applicant.edition))
    turnDown(call, applicant, { note: `${note}, as this job does after ${HOURS} hours` })
  },
})

/**
 * The first reason that applies wins: a missing must-have, then the first failed criterion, then
 * the score as a whole.
 */
function whyTurnedDown(applicant: StoredApplication, edition: JobEdition) {
  if (applicant.knockedOut) return 'a must-have is missing'
  const { failed, isTooLow } = passingOf(applicant, edition)
  if (failed[0]) return `below the pass mark of ${failed[0].t}`
  return isTooLow ? 'below the score to recommend' : ''
}
