/*
 * Decides whether the signed-in candidate may see or change one application. ownApplication finds
 * it and gathers its edition, job and answer sheet, and openApplication builds on that to refuse
 * once the answers can't change any more. blockIn and checkTime narrow this to one step and its
 * clock. The checks hand back no verdict: they refuse, and the lines after them count on that
 * ending the call.
 */
import type { JobStep, StepBlock } from '../../model/hiring/steps'
import { type AnswerSheet, AnswerSheets, Applications, JobEditions, type StoredApplication } from '../hiring'
import type { ReadCall } from '../kernel/call'
import { refuse, refuseUnseen } from '../kernel/refusal'
import type { Rec } from '../kernel/store/kind'
import { candidateIn } from './apply'
import { lightJob } from './light-jobs'

/** The caller's own application with all that belongs to it; nobody else's is there for them. */
export function ownApplication(call: ReadCall, uid: string) {
  const application = call.records(Applications).first({ uid })
  // A uid that doesn't exist gives undefined here, which equals no candidate's id, so it ends in
  // the same refusal as somebody else's application.
  if (application?.candidate !== candidateIn(call).id) return refuseUnseen()
  // The sheet is looked up by the application's own id, so the two records share it. The edition
  // is the one this application points to.
  const { id, edition, job } = application
  return {
    application,
    edition: call.records(JobEditions).need(edition),
    job: lightJob(call, job) ?? refuseUnseen(),
    sheet: call.records(AnswerSheets).need(id),
  }
}
export type OwnApplication = ReturnType<typeof ownApplication>

/** The same while its answers can still change. */
export function openApplication(call: ReadCall, uid: string): OwnApplication {
  // The first check that fails decides what they read: an application that was sent for a job
  // since closed says that it was sent.
  const own = ownApplication(call, uid)
  const { application, job, edition } = own
  if (application.status !== 'started') refuse('This application was sent already.', 'sent')
  if (application.finishedAt) refuse('Your answers are closed. Send your application now.', 'finished')
  if (job.status === 'closed') refuse('This job has closed, so it takes no more answers.', 'closed')
  if (isOverdue(application, edition.settings.deadlineDays, call.now))
    refuse('The time to finish this application is over.', 'closed')
  return own
}

/**
 * Without days there is no limit, while 0 days is one. With 7 days, a start on 1 March at 10:00 is
 * overdue just after 10:00 on 8 March, and not at that very moment.
 */
const isOverdue = ({ startedAt }: StoredApplication, days: number | undefined, now: Date) =>
  days !== undefined && Date.parse(startedAt) + days * 86_400_000 < now.getTime()

/** A question of a step, with the step. */
export function blockIn(steps: JobStep[], id: string): { step: JobStep; block: StepBlock } | undefined {
  // The first match wins, so an id has to be unique across all steps and not only within its own.
  for (const step of steps) for (const block of step.blocks) if (block.id === id) return { step, block }
  return undefined
}

/** What was on its way when the clock ran out still counts. */
export const GRACE = 10_000

/**
 * A step without progress counts as not started, and one without endsAt has no clock. If endsAt is
 * 10:00:00, an answer at 10:00:10 still passes and one a millisecond later is refused.
 */
export function checkTime({ progress }: Rec<AnswerSheet>, step: JobStep, at: Date) {
  const { startedAt, endsAt, leftAt } = progress[step.id] ?? {}
  if (!startedAt) refuse('Press Start first.')
  if (leftAt) refuse('You have left this step, and it can be done once only.', 'left')
  if (endsAt && Date.parse(endsAt) + GRACE < at.getTime()) refuse('Time is up for this step.', 'time')
}
