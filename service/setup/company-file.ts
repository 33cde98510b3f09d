import { todayBd } from '../../model/dates'
import {
  type ChecklistAnswer,
  type ChecklistPaper,
  PAPER_LABELS,
  type PaperKey,
} from '../../model/setup/setup'
import { askedFor, cancelNeed, Documents, type DocumentType, requestDocument } from '../documents'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'

/** The kinds under which Documents files the papers that banks, auditors and tax officers ask for. */
const KINDS: Record<PaperKey, DocumentType> = {
  incorporation: 'incorporation',
  moa_aoa: 'articles',
  rjsc_return: 'rjsc_return',
  tin: 'company_tin',
  bin: 'company_bin',
  trade_licence: 'trade_licence',
  bank_account: 'bank_letter',
  lease: 'lease',
  audit_report: 'audit',
  tax_return: 'tax_return',
  vat_return: 'vat_return',
  insurance: 'insurance',
}
const PAPERS = Object.entries(KINDS) as [PaperKey, DocumentType][]

/** Who trades in their own name isn't registered as a company. */
const NEVER_A_SOLE_TRADERS: PaperKey[] = ['incorporation', 'moa_aoa', 'rjsc_return']

export function companyFile(call: ReadCall): ChecklistPaper[] {
  const isHere = papersHere(call)
  const isSoleTrader = companyDetails(call).papers?.legalForm === 'Sole proprietorship'
  return PAPERS.map(([key, type]) => ({ key, have: isHere(type) })).filter(
    ({ key, have }) => have || !isSoleTrader || !NEVER_A_SOLE_TRADERS.includes(key),
  )
}

const LOOKED_THROUGH = 200

/** One that ran out is none; one that was just sent counts before somebody has filed it. */
function papersHere(call: ReadCall) {
  const documents = call.records(Documents)
  const unfiled = documents
    .find({ status: 'review' }, { by: 'at', down: true, limit: LOOKED_THROUGH })
    .flatMap(({ personId, type, suggest }) => (personId ? [] : (suggest?.type ?? type)))
  return (type: DocumentType) =>
    unfiled.includes(type) ||
    documents.find({ status: 'filed', type, personId: '' }).some(({ until }) => until >= todayBd(call.now))
}

/** What is still to come waits on Documents' home until it's there. */
export function askForPapers(call: ChangeCall, { items }: ChecklistAnswer) {
  const isHere = papersHere(call)
  for (const [key, type] of PAPERS) {
    const need = needOf(key)
    const isMissing = (items[key] === 'ask' || items[key] === 'dont') && !isHere(type)
    const isAsked = askedFor(call, need).length > 0
    if (isMissing && !isAsked)
      requestDocument(call, {
        ...{ people: [call.me.id], type, title: PAPER_LABELS[key], need },
        ...{ note: 'For the company file', due: '' },
      })
    if (!isMissing && isAsked) cancelNeed(call, need)
  }
}

/** However a paper came, nobody is asked for it any more. */
export function stopAskingFor(call: ChangeCall, { type }: { type: string }) {
  for (const [key, kind] of PAPERS) if (kind === type) cancelNeed(call, needOf(key))
}

const needOf = (key: PaperKey) => `company-file:${key}`
