/*
 * Turns what somebody handed over when joining into documents of their record. The NID scans are
 * filed at once, while a signed agreement goes through a job that draws it as a PDF, keeps the
 * file and then files it. Erasing works on the same record, but takes away only the scans and
 * their files.
 */
import { bdMoment, shortDate } from '../../model/dates'
import { agreementPoints } from '../../model/people/joining'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'
import { dropFile, keepFile } from '../kernel/files/keep-file'
import { receiveFile } from '../kernel/files/receive-file'
import { Files } from '../kernel/files/stored-file'
import { job } from '../kernel/job'
import { drawHead, INK, openPdf, pdfFile, write } from '../kernel/pdf/document'
import { lockedFile, People } from '../people'
import { Documents } from './documents'
import { fileDocument } from './file-document'

/** Files what somebody sent and signed when joining into their record. */
export function fileJoiningPapers(call: ChangeCall, personId: string) {
  const { nidFront, nidBack } = lockedFile(call, personId)
  const scan = { type: 'nid', personId, module: 'people' } as const
  // lists begin with the newest
  if (nidBack) fileDocument(call, { ...scan, title: 'NID, back', file: nidBack })
  if (nidFront) fileDocument(call, { ...scan, title: 'NID, front', file: nidFront })
  const { agreementSignedAt } = call.records(People).need(personId).joining
  // Without a signing moment no job is set up. Drawing is asynchronous and this function is not,
  // so it is put off to the job.
  if (agreementSignedAt) call.later(fileAgreement, { personId }, { key: personId })
}

/** Of all papers, only these go with the details of somebody who deleted their account. */
export function eraseIdScans(call: ChangeCall, personId: string) {
  for (const { id, type, file } of call.records(Documents).find({ personId })) {
    // The agreement is filed under the same person with a type of its own, so it is passed over
    // here.
    if (type !== 'nid') continue
    // A scan whose stored file is already gone still has its document erased.
    if (call.records(Files).get(file)) dropFile(call, file)
    call.records(Documents).erase(id)
  }
}

/** Signed on a screen, so it becomes a paper only here. */
export const fileAgreement = job('documents.agreement', {
  // The PDF is drawn and received before run, which is synchronous and finds the result in
  // call.prepared.
  prepare: async (call, { personId }: { personId: string }) =>
    receiveFile(call, await drawAgreement(call, personId)),
  run(call, { personId }) {
    const { joining } = call.records(People).need(personId)
    // The date of issue is the first ten characters of the signing moment: 2025-03-03T14:05 gives
    // 2025-03-03, and a missing moment gives an empty text.
    fileDocument(call, {
      type: 'agreement',
      title: 'Joining agreement',
      personId,
      module: 'people',
      issued: joining.agreementSignedAt?.slice(0, 10) ?? '',
      file: keepFile(call, call.prepared, { owner: `person:${personId}` }).id,
    })
  },
})

async function drawAgreement(call: ReadCall, personId: string) {
  const { name, jobTitle, joining } = call.records(People).need(personId)
  const company = companyDetails(call).name
  const pdf = openPdf({ title: 'Joining agreement', now: call.now })
  // An empty job title is filtered out, so the line ends with the name and not with a comma.
  drawHead(pdf, 'Joining agreement', [company, [name, jobTitle].filter(Boolean).join(', ')])
  write(pdf, 10.5).text('They read and agreed to:').moveDown(0.5)
  for (const point of agreementPoints({ name: company })) pdf.text(`•  ${point}`).moveDown(0.4)
  pdf.moveDown(1.5)
  write(pdf, 10.5, INK.strong, 'bold').text(`Signed by ${joining.agreementSignedAs}`)
  write(pdf, 9.5, INK.soft).text(signedAtText(joining.agreementSignedAt ?? bdMoment(call.now)))
  return pdfFile(pdf, `Joining agreement ${name}`)
}

/** "3 Mar 2025, 14:05 in Bangladesh" */
const signedAtText = (moment: string) => `${shortDate(moment)}, ${moment.slice(11, 16)} in Bangladesh`
