/*
 * Answers somebody outside the company who has a certificate's number, with its facts or a fresh
 * PDF. The number becomes an id, the id leads to the company, and a call made for that company
 * reads the certificate. Misses are counted per sender, and the count is checked before the next
 * lookup.
 */
import { type Certificate, certificateIdOf } from '../../../model/training/certificate'
import { certificatePaper } from '../../../model/training/certificate-paper'
import { ReadCall } from '../../kernel/call'
import { isOnHold, PAUSED } from '../../kernel/company-state'
import type { OuterCall } from '../../kernel/outer-call'
import { paperPdf } from '../../kernel/pdf/paper-pdf'
import { refuse } from '../../kernel/refusal'
import { checkTries, limitSender } from '../../shell'
import { Certificates } from './certificate-records'
import { certificateView } from './certificate-view'

/** For whoever was shown a certificate: what stands on it, and whether it still holds. */
export function checkCertificate(sent: OuterCall, number: string): Certificate {
  const { office, now } = sent
  checkTries(sent, WRONG_NUMBERS, MOST_WRONG)
  const id = certificateIdOf(number)
  const company = office.companies.ofToken(id)
  const call = company && new ReadCall(company, office, now)
  const found = call?.records(Certificates).get(id)
  // An unknown company, an unknown certificate and a closed company get the same answer, and each
  // counts as a wrong number.
  if (!call || !found || call.company.state === 'closed') {
    limitSender(sent, WRONG_NUMBERS, MOST_WRONG)
    return refuse('No certificate has this number. Check that you typed or scanned all of it.', 'notfound')
  }
  if (isOnHold(call.company)) refuse(PAUSED, 'paused')
  // The ids of the person, the course and the filed paper are blanked, as they are of use only
  // inside the company.
  return { ...certificateView(call, found), pid: '', courseId: '', document: '' }
}

const WRONG_NUMBERS = 'certificate numbers'
/** A phone company's customers share one address, and some of them mistype a number; who guesses needs billions. */
const MOST_WRONG = { most: 300 }

export function checkedPdf(call: OuterCall, number: string) {
  // each is drawn anew
  limitSender(call, 'certificate files', { most: 60 })
  const certificate = checkCertificate(call, number)
  // The check above still shows a withdrawn certificate, marked as such, but no new PDF is made of
  // it.
  if (certificate.revoked) refuse('This certificate was withdrawn.', 'stale')
  return certificatePdf(certificate, call.now)
}

export const certificatePdf = (certificate: Certificate, now: Date) =>
  paperPdf(certificatePaper(certificate), `Certificate - ${certificate.course} - ${certificate.name}`, now)
