/*
 * Puts a person's certificates on their profile in a titled card, with the hook and rows that the
 * certificate list uses. Nothing shows if training is off for the company or the person has no
 * certificates.
 */
import { useAuth } from '../../core/auth'
import type { ProfilePartProps } from '../../core/client-module'
import { TitledCard } from '../../ui/titled-card'
import { CertificateRows, useCertificates } from './certificate-list'

/** On a profile: what somebody was certified for, also what was withdrawn. */
export const PersonCertificates = ({ personId }: ProfilePartProps) =>
  useAuth()?.boot.training ? <Certificates person={personId} /> : null

/**
 * A component of its own because a hook can't be called conditionally. Where training is off it
 * isn't rendered, so no list is asked for.
 */
function Certificates({ person }: { person: string }) {
  const certificates = useCertificates(person)
  if (!certificates?.length) return null
  return (
    <TitledCard title="Certificates" className="pb-0 md:pb-0">
      <div className="-mx-4 border-line border-t md:-mx-5">
        <CertificateRows certificates={certificates} />
      </div>
    </TitledCard>
  )
}
