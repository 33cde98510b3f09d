/*
 * Loads a person's certificates and shows them as rows that open the certificate's page. The hook
 * and the rows are exported apart from the titled section, so another card can put its own frame
 * around the same data.
 */
import { Award } from 'lucide-react'
import type { CertificateRow } from '../../../model/training/certificate'
import { certDate } from '../../../model/training/certificate'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Card, Row, Section } from '../../ui/layout'

/** Somebody's certificates, the reader's own unless told whose; nothing where there are none. */
export function CertificateList({ title, person }: { title: string; person?: string }) {
  const certificates = useCertificates(person)
  // The list is undefined until it has loaded and may then be empty. Both end here, so the title
  // doesn't stand over an empty card.
  if (!certificates?.length) return null
  return (
    <Section title={title}>
      <Card>
        <CertificateRows certificates={certificates} />
      </Card>
    </Section>
  )
}

/**
 * An empty person asks for the reader's own list. The person is also part of the seenAs name, so
 * the lists of two people go by different names.
 */
export const useCertificates = (person = '') =>
  useLoaded(() => rpc('cert.list', person), [person], { seenAs: `cert.list ${person}` }).data?.certificates

/**
 * A withdrawn certificate shows 'Withdrawn' in place of its date and no score. Otherwise the score
 * follows the date unless it is null, so 0 is shown as '0%'.
 */
export function CertificateRows({ certificates }: { certificates: CertificateRow[] }) {
  const { go } = useApp()
  return certificates.map(({ id, course, issuedAt, score, revoked }) => (
    <Row key={id} onClick={() => go('training.certificate', { id })}>
      <span className="grid size-9 shrink-0 place-items-center rounded-full bg-[#EBD49C] text-[#5C4419]">
        <Award aria-hidden="true" className="size-5" />
      </span>
      <span className="min-w-0 grow">
        <span className="block truncate font-medium text-reading">{course}</span>
        <span className="num block text-compact text-muted">
          {revoked ? 'Withdrawn' : certDate(issuedAt)}
          {!revoked && score !== null && ` · ${score}%`}
        </span>
      </span>
    </Row>
  ))
}
