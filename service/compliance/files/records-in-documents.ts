import type { ComplianceBoot } from '../../../model/compliance/boot'
import { Documents, type DocumentType } from '../../documents'
import type { ReadCall } from '../../kernel/call'
import { may } from '../rights'

/** As what each of them is filed in Documents. */
const RECORD_OF: Partial<Record<DocumentType, string>> = {
  incorporation: 'Certificate of incorporation',
  articles: 'Memorandum and Articles of Association',
  company_tin: 'e-TIN certificate',
  company_bin: 'VAT registration (BIN) certificate',
  trade_licence: 'Trade licence',
  lease: 'Office rent agreement',
  audit: 'Latest audited accounts',
}

/** Papers of the company that nobody has to upload once more, the newest of each. */
export function recordsInDocuments(call: ReadCall): ComplianceBoot['inDocuments'] {
  if (!may(call, 'records')) return []
  const types = Object.keys(RECORD_OF) as DocumentType[]
  return call
    .seen(Documents)
    .find({ status: 'filed', type: { in: types }, personId: '', module: { not: 'compliance' } })
    .sort((one, other) => other.at.localeCompare(one.at))
    .map(({ id, title, type }) => ({ record: RECORD_OF[type] ?? '', id, title }))
    .filter(({ record }, place, all) => all.findIndex(one => one.record === record) === place)
}
