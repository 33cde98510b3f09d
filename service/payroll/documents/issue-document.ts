import { monthYear } from '../../../model/dates'
import type { PayDocOrder } from '../../../model/payroll/pay-documents'
import { leadsAway } from '../../../model/words'
import { fileDocument, ownFile } from '../../documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { type ReceivedFile, receiveFile } from '../../kernel/files/receive-file'
import { mail } from '../../kernel/mail'
import { paperPdf } from '../../kernel/pdf/paper-pdf'
import { refuse } from '../../kernel/refusal'
import { checkMayMailOutside, logDisclosure } from '../../people'
import { Profiles } from '../profiles/profile-records'
import { addressOf, payDocument } from './pay-document'

/** The document with all its numbers, as a file. */
export async function documentPdf(call: ReadCall, order: PayDocOrder) {
  const { paper, name } = payDocument(call, order, 'whole')
  return paperPdf(paper, name, call.now)
}

export const documentToSend = async (call: ReadCall, order: PayDocOrder) => {
  const { to, draft } = payDocument(call, order)
  if (!to) return refuse('Add their email in Salary › People first.')
  if (draft) return refuse('Fill in the challan number and date for every month with TDS first.')
  return receiveFile(call, await documentPdf(call, order))
}

/** Who saw somebody's numbers, and for which document, stays known. */
export function noteIssued(call: ChangeCall, { id, kind, per }: PayDocOrder) {
  const { person } = call.records(Profiles).need(id)
  logDisclosure(call, person || id, 'TIN and account number', `${KINDS[kind]}${per && `, ${monthYear(per)}`}`)
}

const KINDS = {
  slip: 'Pay slip',
  cert: 'Salary and tax certificate',
  emp: 'Employment and salary certificate',
}

/** Mails a document to whom it is about, and keeps a copy in their record. */
export function sendDocument(call: ChangeCall, order: PayDocOrder, received: ReceivedFile) {
  const to = addressOf(call, order.id)
  const { person, name } = call.records(Profiles).need(order.id)
  if (!call.modules.members.byEmail(call, to)) checkMayMailOutside(call)
  const title = received.name.replace(/\.pdf$/, '')
  const document = fileDocument(call, {
    ...ownFile(call, received),
    title,
    type: order.kind === 'slip' ? 'payslip' : 'salary',
    personId: person,
    access: 'owners',
    module: 'payroll',
  })
  // a name that leads elsewhere stands on the paper alone, as the mail comes in our name
  const isPlain = !leadsAway(name)
  mail(call, {
    to,
    subject: isPlain ? title : KINDS[order.kind],
    lines: [
      isPlain ? `Dear ${name},` : 'Dear Sir or Madam,',
      `Your ${KINDS[order.kind].toLowerCase()} is attached.`,
    ],
    file: document.file,
  })
  return { to }
}
