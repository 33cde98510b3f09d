import { monthYear } from '../../../model/dates'
import { leadingNowhere } from '../../../model/papers/leading-nowhere'
import type { PayDocOrder } from '../../../model/payroll/pay-documents'
import { leadsAway, withoutLinks } from '../../../model/words'
import { fileDocument, ownFile } from '../../documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { type ReceivedFile, receiveFile } from '../../kernel/files/receive-file'
import { isGuarded, mail } from '../../kernel/mail'
import { paperPdf } from '../../kernel/pdf/paper-pdf'
import { refuse } from '../../kernel/refusal'
import { notify } from '../../notify'
import { logDisclosure } from '../../people'
import type { StoredLine } from '../months/month-records'
import { countedLines } from '../months/runs'
import { Profiles } from '../profiles/profile-records'
import { payDocument, payEmailOf } from './pay-document'
import { PAY_DOCUMENTS } from './pay-document-names'
import { isStillRight, lastSlip, noteSlip } from './sent-slips'

/** The document with all its numbers, as a file. */
export async function documentPdf(call: ReadCall, order: PayDocOrder) {
  const { paper, name } = payDocument(call, order, 'whole')
  return paperPdf(paper, name, call.now)
}

export const UNAPPROVED =
  'Have this pay approved first: until then it can change, and its papers are unsigned drafts.'

interface ReadyDocument {
  file: ReceivedFile
  isPlain: boolean
  /** of a pay slip, the line that it tells of */
  line: StoredLine | undefined
}

export async function documentToSend(call: ReadCall, order: PayDocOrder): Promise<ReadyDocument> {
  const { to, draft, per: month } = payDocument(call, order)
  if (!to) return refuse('Add their email in Salary › People first.')
  if (draft === 'approval') return refuse(UNAPPROVED)
  if (draft) return refuse('Fill in the challan number and date for every month with TDS first.')
  const line = order.kind === 'slip' ? countedLines(call).first({ profile: order.id, month }) : undefined
  const isPlain = isGuarded(call, to)
  const pdf = isPlain ? await plainPdf(call, order) : await documentPdf(call, order)
  return { file: await receiveFile(call, pdf), isPlain, line }
}

/** For somebody outside to whom the company's mails lead nowhere: they may see a phone number in any long one. */
function plainPdf(call: ReadCall, order: PayDocOrder) {
  const { paper, name } = payDocument(call, order)
  return paperPdf(leadingNowhere(paper), withoutLinks(name), call.now)
}

/** Who saw somebody's numbers, and for which document, stays known. */
export function noteIssued(call: ChangeCall, { id, kind, per }: PayDocOrder) {
  const { person } = call.records(Profiles).need(id)
  logDisclosure(
    call,
    person || id,
    'TIN and account number',
    `${PAY_DOCUMENTS[kind]}${per && `, ${monthYear(per)}`}`,
  )
}

/** Mails a document to whom it is about, and keeps a copy in their record, where a slip takes the place of an earlier one. */
export function sendDocument(call: ChangeCall, order: PayDocOrder, { file, isPlain, line }: ReadyDocument) {
  const to = payEmailOf(call, order.id)
  const { person, name } = call.records(Profiles).need(order.id)
  const title = file.name.replace(/\.pdf$/, '')
  const document = fileDocument(call, {
    ...ownFile(call, file, line && lastSlip(call, line)?.document),
    title,
    type: order.kind === 'slip' ? 'payslip' : 'salary',
    personId: person,
    access: 'owners',
    module: 'payroll',
  })
  if (line) {
    if (person && !isStillRight(lastSlip(call, line), line))
      notify(call, {
        to: person,
        kind: 'documents',
        event: 'payroll.slip',
        text: `Your pay slip for ${monthYear(line.month)} is here`,
        link: `documents.hub?id=${document.id}`,
        mailed: true,
      })
    noteSlip(call, line, { to, document: document.id })
  }
  // a name that leads elsewhere stands on the paper alone, as the mail comes in our name
  const isName = !leadsAway(name)
  mail(call, {
    to,
    subject: isName ? title : PAY_DOCUMENTS[order.kind],
    lines: [
      isName ? `Dear ${name},` : 'Dear Sir or Madam,',
      `Your ${PAY_DOCUMENTS[order.kind].toLowerCase()} is attached.`,
    ],
    file: document.file,
    isPlainFile: isPlain,
  })
  return { to }
}
