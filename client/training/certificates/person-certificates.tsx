import { useAuth } from '../../core/auth'
import type { ProfilePartProps } from '../../core/client-module'
import { CertificateList } from './certificate-list'

/** On a profile: what somebody was certified for, also what was withdrawn. */
export const PersonCertificates = ({ personId }: ProfilePartProps) =>
  useAuth()?.boot.training ? <CertificateList title="Certificates" person={personId} /> : null
