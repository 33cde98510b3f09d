/*
 * Withdraws a certificate or lets it stand again, and keeps the course assignment behind it in
 * step. The certificate changes first, then the assignment and whoever listens for the event, and
 * the person is notified last. The record stays either way, so its number can still be checked.
 */
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { checkIsNotOneself } from '../../people'
import { type Assignment, Assignments } from '../giving/assignments'
import { stopCourse } from '../giving/holders'
import { Certificates } from './certificate-records'
import { certificateView } from './certificate-view'
import { fileCertificate } from './issue-certificate'

/** Withdraws a certificate, or lets it stand again; its page tells whoever checks it. */
export function withdrawCertificate(call: ChangeCall, id: string, isRevoked: boolean, note: string) {
  const { person, course, revoked, assignment, document } = call.seen(Certificates).need(id)
  checkIsNotOneself(call, person)
  if (isRevoked && revoked) refuse('This was withdrawn already. Open it again to see when and why.', 'stale')
  const at = call.now.toISOString()
  const changed = call
    .records(Certificates)
    .change(id, { revoked: isRevoked ? { at, by: call.me.id, note } : undefined })
  const given = call.records(Assignments).get(assignment)
  // If the assignment is gone, the certificate still changes and the person still hears of it.
  if (given) {
    call.records(Assignments).change(assignment, { isVoid: isRevoked })
    if (isRevoked) call.tell('certificate.withdrawn', { person, course: given.course, note })
    else standAgain(call, given)
  }
  // Withdrawn before its PDF was filed, it was passed over by the job, so the job is queued again
  // now.
  if (!isRevoked && !document) call.later(fileCertificate, { id }, { key: id })
  notify(call, {
    ...{ to: person, kind: 'decision', event: 'training.result' },
    text: isRevoked
      ? `Your certificate for ${course} was withdrawn: ${note}`
      : `Your certificate for ${course} stands again`,
    link: `training.certificate?id=${id}`,
  })
  return certificateView(call, changed)
}

/** They were given the course anew when they opened it meanwhile: they need that no more, unless they passed it. */
function standAgain(call: ChangeCall, { id, course, person, removedAt }: Rec<Assignment>) {
  // An empty removedAt means that the old assignment is still the current one, and there is
  // nothing to swap.
  const anew = removedAt && call.records(Assignments).first({ course, person, removedAt: '' })
  // The new assignment counts as the replacement only if it began at the very moment the old one
  // was removed; one given at another time is left alone.
  if (anew && anew.assignedAt === removedAt && anew.status !== 'Passed') {
    stopCourse(call, anew.id)
    call.records(Assignments).change(id, { removedAt: '' })
  }
  call.tell('course.passed', { assignment: id, course, person })
}
