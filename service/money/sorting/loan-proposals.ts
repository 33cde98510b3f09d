/*
 * Offers what directors paid personally as suggestions to add it to their loans, one for each
 * pending tranche. Other scopes than “all” and “directors” get an empty list before anything is
 * read.
 */
import { FINANCE } from '../../../model/money/rights'
import type { SortRequest, SortSuggestion } from '../../../model/money/sorting'
import { plural } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import { tranches } from '../owners/paid-personally'
import { Places } from '../places/place-records'
import { idOf } from './proposal'

/** What directors paid for the company, each director's as one. */
export function loanProposals(call: ReadCall, { scope, place_id }: SortRequest): SortSuggestion[] {
  if (scope !== 'all' && scope !== 'directors') return []
  // With a place given, only the party that it belongs to is kept; without one, everybody is.
  const holder = place_id && call.records(Places).get(place_id)?.party
  // The total is part of the id, so a further cost makes a new id. An obstacle doesn't hide the
  // tranche: it shows as a failed check and makes can_confirm false, even for somebody with
  // FINANCE.
  return tranches(call)
    .pending.filter(({ party_id }) => !place_id || party_id === holder)
    .map(({ party_id: party, name, total_p, entries, obstacle }) => ({
      id: idOf({ kind: 'tranche', party, total_p }),
      ...{ kind: 'tranche', group: 'loans', confidence: 100 },
      view: {
        ...{ what: `Make it part of ${name}'s loan to the company`, counterparty: name },
        ...{ amount_p: total_p, currency: 'BDT', date: entries[0]?.entry_date ?? '' },
      },
      target: `The loan from ${name}`,
      reason: `${name} paid ${plural(entries.length, 'cost')} of the company.`,
      checks: obstacle ? [{ key: 'obstacle', ok: false, label: obstacle }] : [],
      // a debt of the company is nothing to approve unseen
      preselect: false,
      can_confirm: !obstacle && hasRight(call, FINANCE),
    }))
}
