/*
 * Gives a certificate in two steps: the record is written within the call that passes the course,
 * and its PDF is drawn and filed by a job afterwards. An empty document on the record means that
 * the PDF isn't filed yet, and that is what the job goes by.
 */
import { todayBd } from '../../../model/dates'
import { certificateFacts } from '../../../model/training/certificate'
import { certificatePaper } from '../../../model/training/certificate-paper'
import { fileDocument, ownFile } from '../../documents'
import type { ChangeCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { receiveFile } from '../../kernel/files/receive-file'
import { companyToken } from '../../kernel/ids'
import { job } from '../../kernel/job'
import { paperPdf } from '../../kernel/pdf/paper-pdf'
import { People } from '../../people'
import { Assignments } from '../giving/assignments'
import type { CourseRun } from '../learning/own-course'
import { Certificates } from './certificate-records'
import { signedToday } from './certificate-settings'
import { certificateView } from './certificate-view'

/** Whoever passes has it from then on, as the course and the company were that day. */
export function issueCertificate(call: ChangeCall, { assignment, edition }: CourseRun, score: number | null) {
  const { cert } = edition.rules
  // A course can be set to give no certificate; then nothing is stored and no job is queued.
  if (cert?.off) return
  // Names and course facts are copied in, so later changes to the person, course or company don't
  // alter it. The id is made from the company's number, which lets a check find the company by the
  // id alone.
  const { id } = call.records(Certificates).add({
    ...{ id: companyToken(call.company.number, 8), person: assignment.person, assignment: assignment.id },
    ...certificateFacts(edition),
    ...{ name: call.records(People).need(assignment.person).name, company: companyDetails(call).name },
    ...{ issuedAt: call.now.toISOString(), score: cert?.noScore ? null : score, document: '' },
    signer: signedToday(call),
  })
  call.records(Assignments).change(assignment.id, { certificate: id })
  call.later(fileCertificate, { id }, { key: id })
}

/** Puts it into their record as a PDF, unless it was withdrawn meanwhile: it is filed once it stands again. */
export const fileCertificate = job<{ id: string }, Awaited<ReturnType<typeof receiveFile>> | undefined>(
  'training.fileCertificate',
  {
    async prepare(call, { id }) {
      const certificate = certificateView(call, call.records(Certificates).need(id))
      // Nothing is drawn for a withdrawn certificate, and run then finds nothing prepared.
      if (certificate.revoked) return undefined
      const name = `Certificate - ${certificate.course} - ${certificate.name}`
      return receiveFile(call, await paperPdf(certificatePaper(certificate), name, call.now))
    },
    run(call, { id }) {
      const { course, person, document, revoked } = call.records(Certificates).need(id)
      // The record is read again, as it may have been withdrawn or filed while the PDF was drawn.
      // Stopping at a document that is there keeps a repeated job from filing a second one.
      if (document || revoked || !call.prepared) return
      const filed = fileDocument(call, {
        ...ownFile(call, call.prepared),
        ...{ title: `Certificate: ${course}`, type: 'certificate', personId: person, module: 'training' },
        issued: todayBd(call.now),
      })
      call.records(Certificates).change(id, { document: filed.id })
    },
  },
)
