import type { Certificate, CertificateSigner } from '../../../model/training/certificate'
import type { ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'
import { seenTraining } from '../sight'

export interface StoredCertificate
  extends Pick<
    Certificate,
    | 'name'
    | 'course'
    | 'kind'
    | 'company'
    | 'issuedAt'
    | 'score'
    | 'minutes'
    | 'role'
    | 'lessons'
    | 'statement'
    | 'document'
  > {
  person: string
  assignment: string
  /** of the signer's record, or empty */
  signer: string
  /** when, by whom and why it was withdrawn */
  revoked?: { at: string; by: string; note: string } | undefined
}

export const Certificates = kind<StoredCertificate>('certificate', {
  area: 'training',
  about: 'person',
  seenBy: seenTraining,
  history: true,
  columns: ['person', 'issuedAt'],
  indexes: [['person', 'issuedAt']],
})

interface StoredSigner extends CertificateSigner {
  mark: string
  /** the logo of then, kept once a certificate carries it, and the company's picture that it is a copy of */
  logo?: string
  logoOf?: string
  by: string
  at: string
}

/** Who signed from a day on, with ids of pictures: never changed, as certificates that were given keep theirs. */
export const CertificateSigners = kind<StoredSigner>('certificate_signer', {
  area: null,
  columns: ['at'],
  indexes: [['at']],
  download: false,
})

export const signerNow = (call: ReadCall) =>
  call.records(CertificateSigners).find({}, { by: 'at', down: true, limit: 1 })[0]
