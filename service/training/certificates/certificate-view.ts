/*
 * Turns stored certificates into what clients see, and decides whose may be read. The text of a
 * certificate comes from its own record, while its logo, mark and signature are looked up through
 * the signer's record that it names.
 */
import { type Certificate, type CertificateRow, certLink } from '../../../model/training/certificate'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { companyLogo, pictureUrl } from '../../letters'
import { Assignments } from '../giving/assignments'
import { CertificateSigners, Certificates, type StoredCertificate } from './certificate-records'

/** The caller's own, or one of somebody whom they answer for. */
export const seenCertificate = (call: ReadCall, id: string) => {
  // One's own certificate is found without asking who may see it; for another's, or an unknown id,
  // the narrower lookup decides.
  const found = call.records(Certificates).get(id)
  return found?.person === call.me.id ? found : call.seen(Certificates).need(id)
}

export function certificateView(call: ReadCall, certificate: Rec<StoredCertificate>): Certificate {
  // rev and seq are taken out by name, as the rest is spread into the answer.
  const { id, person, signer: signerId, revoked, assignment, rev: _rev, seq: _seq, ...rest } = certificate
  // A signer's record without a logo falls back to the company's present one, but an empty logo
  // counts as kept. Without a signer's name the view has no signer at all.
  const signer = signerId ? call.records(CertificateSigners).get(signerId) : undefined
  return {
    ...rest,
    ...{ id, pid: person, url: certLink(call.office.settings.origin, id) },
    courseId: call.records(Assignments).get(assignment)?.course ?? '',
    logo: signer?.logo === undefined ? companyLogo(call) : pictureUrl(call, signer.logo),
    mark: pictureUrl(call, signer?.mark),
    ...{ revoked: Boolean(revoked), revokedAt: revoked?.at ?? '', revokeNote: revoked?.note ?? '' },
    ...(signer?.name && {
      signer: {
        name: signer.name,
        title: signer.title,
        typed: signer.typed,
        sig: pictureUrl(call, signer.sig),
      },
    }),
  }
}

/** The newest first. */
export const certificatesOf = (call: ReadCall, person: string): CertificateRow[] =>
  (person === call.me.id ? call.records(Certificates) : call.seen(Certificates))
    .find({ person }, { by: 'issuedAt', down: true })
    .map(({ id, course, issuedAt, score, revoked }) => ({
      id,
      course,
      issuedAt,
      score,
      revoked: Boolean(revoked),
    }))
