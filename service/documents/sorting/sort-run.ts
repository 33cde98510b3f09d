/*
 * Builds the preview of a sorting run: for the documents asked about it answers the values that
 * filing would give them, which fields differ from now and whether to tick them beforehand. It
 * works on a call that reads and stores nothing itself. `proposalFor` settles the values, and
 * `FIELDS` compares them with the document.
 */
import type { SortAsked, SortRunItem } from '../../../model/documents/sorting'
import type { ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { documentKinds, MONEY_KINDS } from '../document-kinds'
import type { Document } from '../documents'
import { suggestedOwner } from './file-documents'
import { documentsAsked } from './holds'
import { isClear } from './placements'

/** What sorting would make of each, for somebody to approve. */
export function proposeSorting(call: ReadCall, asked: SortAsked) {
  const labels = new Map(documentKinds(call).map(({ key, label }) => [key, label]))
  const { nameOf } = everyone(call)
  const hasMoney = companyDetails(call).modules.includes('accounting')
  return {
    items: documentsAsked(call, asked).map((document): SortRunItem => {
      const { id, rev, title, status } = document
      const proposed = proposalFor(call, document)
      // A type without a kind in this company gets an empty label, and the reason then ends after
      // its colon.
      const label = labels.get(proposed.type) ?? ''
      return {
        ...{ id, rev },
        current: { title },
        proposed: { ...proposed, typeLabel: label, personName: nameOf(proposed.personId) },
        changes: [
          ...(status === 'review' ? ['status'] : []),
          ...FIELDS.filter(field => proposed[field] !== document[field]),
        ],
        preselect: isClear(call, document),
        reason:
          proposed.type === 'other' ? 'Nothing in it says what it is' : `Its words say that it is: ${label}`,
        money: hasMoney && !proposed.personId && MONEY_KINDS.includes(proposed.type),
      }
    }),
  }
}

/**
 * `changes` keeps this order, after `status`.
 */
const FIELDS = ['title', 'type', 'personId', 'issued', 'expires'] as const

/** What was read holds until somebody filed it otherwise. */
function proposalFor(call: ReadCall, document: Rec<Document>) {
  const { title, type, personId, issued, expires, status, suggest = {} } = document
  // Outside review the document's own values come back, so `changes` stays empty. In review a
  // suggestion wins unless it is null or undefined; even an empty one replaces what is stored.
  if (status !== 'review') return { title, type, personId, issued, expires }
  return {
    title: suggest.title ?? title,
    type: suggest.type ?? type,
    personId: suggestedOwner(call, document),
    issued: suggest.issued ?? issued,
    expires: suggest.expires ?? expires,
  }
}
