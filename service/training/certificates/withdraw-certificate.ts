import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { notify } from '../../notify'
import { checkIsNotOneself } from '../../people'
import { Assignments } from '../giving/assignments'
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
  if (given) {
    call.records(Assignments).change(assignment, { isVoid: isRevoked })
    if (isRevoked) call.tell('certificate.withdrawn', { person, course: given.course, note })
  }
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
