import { outranks, type Role } from '../../model/access'
import { inCompliance } from '../../model/compliance/rights'
import type { DocumentSource } from '../../model/documents/document'
import { ACCESS_OF_DOCUMENTS, DOCUMENT_ACCESS, type DocumentAccess } from '../../model/documents/hub'
import { SEES_MONEY } from '../../model/money/rights'
import { LEARNS_PAY, SEES_NUMBERS } from '../../model/payroll/rights'
import type { Right } from '../../model/right'
import { KEEPS_BOOK, READS_BOOK } from '../../model/secretarial/rights'
import type { ReadCall } from '../kernel/call'
import { hasRight, isOpenTo, roleIn } from '../kernel/rights'
import type { Where } from '../kernel/store/where'
import { isPeopleAdmin, reachOf } from '../people'
import { COMPANY_KINDS, PAY_KINDS } from './document-kinds'
import type { Document } from './documents'

/** What nobody has filed yet and what is withdrawn is for those who answer for all of them. */
export function seenDocuments(call: ReadCall): Where<Document> {
  const me = call.me.id
  if (call.me.role === 'owner') return {}
  return {
    any: [
      ...companyPapers(call),
      ...bookPapers(call),
      ...modulePapers(call),
      ...othersPapers(call),
      // nobody is shown what the company notes about them for itself
      { ...FILED, personId: me, type: { not: COMPANY_KINDS } },
      { ...FILED, by: me, personId: { in: ['', me] } },
      ...UNFILED.flatMap(unfiled => [
        { ...unfiled, by: me },
        { ...unfiled, askedBy: me, access: { in: ['everyone', 'managers'] } },
      ]),
    ],
  }
}

const FILED = { status: { not: ['review', 'withdrawn'] }, neverFiled: { not: true } }
const UNFILED: Where<Document>[] = [{ status: 'review' }, { neverFiled: true }]

function companyPapers(call: ReadCall): Where<Document>[] {
  if (!isOpenTo(call.me, ACCESS_OF_DOCUMENTS, 'read')) return []
  const role = roleIn(call.me, ACCESS_OF_DOCUMENTS)
  const access = { in: DOCUMENT_ACCESS.filter(access => outranks(role, LEAST[access])) }
  if (outranks(role, 'admin')) return asFarAsPay(call, { personId: '', access })
  return [{ ...FILED, personId: '', access }]
}

/** Whoever keeps the company book answers for its papers here too; others may look up those that stand. */
function bookPapers(call: ReadCall): Where<Document>[] {
  const papers = { module: 'cosec', personId: '' }
  if (hasRight(call, KEEPS_BOOK)) return [papers]
  return hasRight(call, READS_BOOK) ? [{ ...FILED, ...papers }] : []
}

/** What another part of the product has is seen by whoever sees all of it there. */
function modulePapers(call: ReadCall): Where<Document>[] {
  // on a task, too, only those who do salaries open what others sent of theirs
  const asFar: Where<Document> = hasRight(call, SEES_NUMBERS) ? {} : { tellsPay: { not: true } }
  return SEEN_WITH.flatMap(([module, ...rights]) =>
    rights.every(right => hasRight(call, right)) ? [{ ...FILED, ...asFar, module }] : [],
  )
}

const SEEN_WITH: [DocumentSource, ...Right[]][] = [
  ['accounting', SEES_MONEY],
  // papers of its tasks, and those that the company keeps
  ['compliance', inCompliance('see_all'), inCompliance('records')],
  // slips and tax files name whole numbers
  ['payroll', SEES_NUMBERS],
]

/** The role from which on papers are seen that aren't about oneself. */
export const LEAST: Record<DocumentAccess, Role> = {
  everyone: 'member',
  managers: 'manager',
  hr: 'admin',
  owners: 'owner',
}

function othersPapers(call: ReadCall): Where<Document>[] {
  const me = call.me.id
  if (isPeopleAdmin(call)) return asFarAsPay(call, { personId: { not: ['', me] }, access: { not: 'owners' } })
  const led = reachOf(call)?.in.filter(id => id !== me) ?? []
  if (!led.length) return []
  return [{ ...FILED, personId: { in: led }, access: { in: ['everyone', 'managers'] } }]
}

/** What tells somebody's pay is left out for whom Salary is off, unless they added it themselves. */
function asFarAsPay(call: ReadCall, papers: Where<Document>): Where<Document>[] {
  if (hasRight(call, LEARNS_PAY)) return [papers]
  return [
    { ...papers, type: { not: PAY_KINDS }, tellsPay: { not: true } },
    { ...papers, by: call.me.id },
  ]
}
