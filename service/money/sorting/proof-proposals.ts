import { RECORDS_MONEY } from '../../../model/money/rights'
import type { SortRequest, SortSuggestion } from '../../../model/money/sorting'
import { Documents } from '../../documents'
import type { ReadCall } from '../../kernel/call'
import { Files } from '../../kernel/files/stored-file'
import { hasRight } from '../../kernel/rights'
import { partyNames } from '../contacts/parties'
import { Journals } from '../ledger/ledger-records'
import { suggestedLinks } from '../papers/suggested-links'
import { idOf } from './proposal'

/** Papers that probably prove an entry. */
export function proofProposals(call: ReadCall, { scope }: SortRequest): SortSuggestion[] {
  if (scope === 'bank' || scope === 'directors') return []
  const type = { bills: 'bill', invoices: 'invoice' }[scope as string]
  const can_confirm = hasRight(call, RECORDS_MONEY)
  const nameOf = partyNames(call)
  return suggestedLinks(call).items.flatMap(
    ({ key: record, document: { id }, because }): SortSuggestion[] => {
      const paper = call.records(Documents).need(id)
      if (type && paper.type !== type) return []
      const { no, what, date, party, amount } = call
        .records(Journals)
        .need(record.slice(record.indexOf(':') + 1))
      const file = call.records(Files).get(paper.file)
      return [
        {
          id: idOf({ kind: 'proof', document: id, record }),
          ...{ kind: 'proof', group: 'proof', reason: because, confidence: 'likely' },
          document: {
            ...{ id, title: paper.title, type: paper.type },
            ...(file && { file: { name: file.name, mime: file.mime, size: file.size } }),
          },
          view: {
            what: `Proof for ${no}`,
            amount_p: amount,
            currency: 'BDT',
            counterparty: nameOf(party),
            date,
          },
          target: `${no}: ${what}`,
          checks: [],
          preselect: false,
          can_confirm,
        },
      ]
    },
  )
}
