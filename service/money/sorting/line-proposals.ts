/*
 * Turns bank lines into suggestions for sorting them, and picks out the lines that a model may
 * still be asked about. Both draw on linesIn, which narrows by place, date and sort of account;
 * one then keeps the lines that have a suggestion, the other those that have none. Lines are
 * handed on one at a time, so a caller that stops early spares the month check and the shaping of
 * the rest.
 */
import { monthEnd, monthYear, todayBd } from '../../../model/dates'
import {
  type BankDecision,
  type Confidence,
  proposalText,
  type SortProposal,
} from '../../../model/money/bank-review'
import type { ProofCheck } from '../../../model/money/papers'
import { FINANCE, RECORDS_MONEY } from '../../../model/money/rights'
import type { SortRequest, SortScope, SortSuggestion } from '../../../model/money/sorting'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import { DEBT, INVOICE } from '../bank/payable'
import { suggestedLines } from '../bank/review'
import { monthOf, statusOf } from '../close/month-records'
import { mayModelRead } from '../places/own-account'
import { Places } from '../places/place-records'
import { idOf } from './proposal'

/** What bank lines most likely are, the oldest first. */
export function* lineProposals(call: ReadCall, request: SortRequest): Generator<SortSuggestion> {
  const can_confirm = hasRight(call, RECORDS_MONEY)
  for (const { line, place, suggestion } of linesIn(call, request)) {
    // A line without a suggestion is left to unexplainedLines.
    if (!suggestion || !paysIn(request.scope, suggestion.proposal.decision)) continue
    const { reason, confidence, proposal } = suggestion
    const month = monthCheck(call, line.date)
    // To be preselected, a line needs both a sure suggestion and a month that takes entries. A
    // sure one in a closed month is still listed with its 95, but not preselected.
    yield {
      id: idOf({ kind: 'sort_line', line: line.id, decision: proposal.decision }),
      ...{ kind: 'sort_line', group: place.kind === 'personal' ? 'own' : 'lines', reason },
      confidence: PERCENT[confidence],
      view: {
        ...{ what: whatOf(proposal), counterparty: line.description, date: line.date },
        ...{ amount_p: line.amount, currency: place.currency },
      },
      ...{ target: place.name, checks: [month], can_confirm },
      preselect: confidence === 'sure' && month.ok === true,
    }
  }
}

const ASKED_AT_ONCE = 50

/** Those of which nothing says what they are, and no model was asked either. */
export function unexplainedLines(call: ReadCall, request: SortRequest) {
  const found: string[] = []
  for (const { line, place, suggestion } of linesIn(call, request)) {
    // Only undefined counts as not yet asked. A reading of any other value, even an empty one,
    // keeps the line from being asked about again.
    if (!suggestion && line.reading === undefined && mayModelRead(place)) found.push(line.id)
    if (found.length === ASKED_AT_ONCE) break
  }
  return found
}

function* linesIn(call: ReadCall, { scope, place_id }: SortRequest) {
  // Documents are no bank lines, so this scope ends before places are even looked up.
  if (scope === 'documents') return
  const places = new Map(
    call
      .records(Places)
      .find(place_id ? { id: place_id } : {})
      .map(place => [place.id, place]),
  )
  const among = {
    ...(place_id && { place: place_id }),
    ...(scope === 'close' && { date: { to: monthEnd(todayBd(call.now), -1) } }),
  }
  for (const { line, suggestion } of suggestedLines(call, among)) {
    // A line whose place isn't in the map is dropped. The bank scope leaves out personal accounts
    // and the directors scope keeps nothing else, so asking for “bank” with a director's own card
    // gives an empty list.
    const place = places.get(line.place)
    const isOwn = place?.kind === 'personal'
    if (place && !(scope === 'bank' && isOwn) && !(scope === 'directors' && !isOwn))
      yield { line, place, suggestion }
  }
}

/** Bills and invoices have lists of their own for what pays them. */
function paysIn(scope: SortScope, decision: BankDecision) {
  // A scope that PAID_IN doesn't name lets every decision through. For bills and invoices the
  // decision must be a match, and one key with the right beginning is enough.
  const paid = PAID_IN[scope]
  return !paid || (decision.kind === 'match' && decision.keys.some(key => key.startsWith(paid)))
}

const PAID_IN: Partial<Record<SortScope, string>> = { bills: DEBT, invoices: INVOICE }

/**
 * “Sort to” goes before a category alone, as in “Sort to Rent”; a match shows its own label, as in
 * “Pays Nordic”.
 */
const whatOf = (proposal: SortProposal) =>
  proposal.decision.kind === 'category' ? `Sort to ${proposalText(proposal)}` : proposal.label

/** The words of To review, beside what papers prove. */
const PERCENT: Record<Confidence, number> = { sure: 95, likely: 75, guess: 50 }

function monthCheck(call: ReadCall, day: string): ProofCheck {
  const key = 'month'
  const month = monthYear(day)
  const status = statusOf(call, monthOf(day))
  if (status === 'closed')
    return { key, ok: false, label: `${month} is closed: somebody else approves it first` }
  // Unlike a closed month, a soft-closed one passes for whoever has FINANCE, so two people can see
  // different checks on the same line.
  if (status === 'soft_closed' && !hasRight(call, FINANCE))
    return { key, ok: false, label: `${month} is locked: it needs Finance` }
  return { key, ok: true, label: `${month} takes entries` }
}
