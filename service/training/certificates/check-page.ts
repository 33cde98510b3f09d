/*
 * Builds the plain page on which a certificate can be compared with its record. It reads the
 * stored record alone, and the facts are the same whether the certificate stands or was withdrawn;
 * the title and text tell the two apart.
 */
import { certificateDate, certificateNumber, courseTime } from '../../../model/training/certificate'
import type { ReadCall } from '../../kernel/call'
import type { PlainPage } from '../../kernel/http'
import { Certificates } from './certificate-records'

/** For whoever was shown a certificate: nothing that it doesn't say already. */
export function certificatePage(call: ReadCall, id: string): PlainPage | undefined {
  const certificate = call.records(Certificates).get(id)
  // An unknown id gives no page, and the caller decides what to show.
  if (!certificate) return undefined
  const { name, course, company, role, issuedAt, score, minutes, revoked } = certificate
  // Only null hides the score, so a score of 0 reads “0%”. Lines with an empty value, such as a
  // missing role, are left out.
  const facts = [
    ['Name', name],
    ['Course', course],
    ['Role', role],
    ['Issued', certificateDate(issuedAt)],
    ['Score', score === null ? 'Not shown' : `${score}%`],
    ['Time', courseTime(minutes) || 'Not shown'],
    ['Company', company],
    ['Number', certificateNumber(id)],
  ].filter(([, value]) => value) as [string, string][]
  if (revoked)
    return {
      ...{ status: 200, title: 'This certificate was withdrawn', facts },
      text: `That was on ${certificateDate(revoked.at)}. It no longer stands.`,
    }
  return {
    ...{ status: 200, title: 'This certificate is on record', facts },
    text: 'It was given with VexoKX, and it still stands. Compare these lines with the certificate in front of you.',
    // anybody can found a company of any name
    note: 'Each company writes its own name and courses. If in doubt, call the company at a number you found elsewhere.',
  }
}
