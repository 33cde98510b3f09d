import type { PayDocOrder, SentPayDoc } from '../../../model/payroll/pay-documents'
import { Documents, takeBackDocument } from '../../documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import { notify } from '../../notify'
import { Profiles } from '../profiles/profile-records'
import { PAY_DOCUMENTS } from './pay-document-names'
import { lastSlip, SentSlips } from './sent-slips'

/** What somebody was sent of this sort and still has, the newest first. */
export function sentDocuments(call: ReadCall, { kind, id, per: month }: PayDocOrder): SentPayDoc[] {
  const documents = call.records(Documents)
  const { person } = call.records(Profiles).need(id)
  const slip = kind === 'slip' && documents.get(lastSlip(call, { month, profile: id })?.document ?? '')
  const certificates =
    kind !== 'slip' && person
      ? documents
          .find({ personId: person, status: 'filed' })
          .filter(({ module, title }) => module === 'payroll' && title.startsWith(PAY_DOCUMENTS[kind]))
      : []
  return (slip ? [slip] : certificates)
    .filter(({ status }) => status === 'filed')
    .map(({ id, title, at }) => ({ id, title, at }))
    .sort((one, other) => other.at.localeCompare(one.at))
}

/** It is kept with the reason; whose slip it was is sent another with the next ones. */
export function withdrawPayDocument(call: ChangeCall, id: string, why: string) {
  const document = call.records(Documents).get(id)
  // the files for the tax office were issued to nobody
  if (document?.module !== 'payroll' || !(document.personId || document.type === 'payslip'))
    return refuseUnseen()
  const { title, status, personId } = document
  if (status !== 'filed') refuse('This document has been withdrawn already.', 'stale')
  takeBackDocument(call, id, why)
  const slips = call.records(SentSlips)
  for (const slip of slips.find({ document: id })) slips.remove(slip.id)
  if (personId)
    notify(call, {
      to: personId,
      kind: 'documents',
      event: 'payroll.withdrawn',
      text: `${title} is withdrawn, and a corrected one follows: ${why}`,
      link: 'documents.hub',
    })
}
