/*
 * Gathers the proposals of four sources into one list, and sums up for the money home what the
 * caller may approve. The sources answer the same request and are cut to the same length one by
 * one, so a long sort doesn't push out another. The summary is counted from that cut list, not
 * from all that waits.
 */
import type { SortSummary } from '../../../model/money/overview'
import { RECORDS_MONEY } from '../../../model/money/rights'
import type { SortList, SortRequest, SortSuggestion } from '../../../model/money/sorting'
import { poisha, totalOf } from '../../../model/poisha'
import { isReading } from '../../documents'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import { readingObstacle } from '../bank/model-reading'
import { lineProposals } from './line-proposals'
import { loanProposals } from './loan-proposals'
import { proofProposals } from './proof-proposals'
import { taskProposals } from './task-proposals'

/** As many of each sort as somebody looks through in one go; the next ones follow as these leave. */
const SHOWN = 60

/** What the books propose: for bank lines, for papers that prove something, and for what directors paid. */
export function sortList(call: ReadCall, request: SortRequest): SortList {
  // The order here is the order of the items: bank lines, proofs, tasks, loans. At most 4 × 60 =
  // 240 come back.
  const found = [lineProposals, proofProposals, taskProposals, loanProposals].map(propose =>
    firstOf(propose(call, request)),
  )
  const items = found.flatMap(({ items }) => items)
  return {
    ...{ items, more: found.some(({ more }) => more), reading: isReading(call) },
    ai: { bank: !readingObstacle(call, 'descriptions') },
    groups: GROUPS.filter(({ key }) => items.some(({ group }) => group === key)),
  }
}

function firstOf(proposals: Iterable<SortSuggestion>) {
  const items: SortSuggestion[] = []
  for (const item of proposals) {
    // Tested before the push, so it takes a 61st item to say there is more: exactly 60 give false.
    // Returning here also ends a generator such as lineProposals, which then works out no further
    // lines.
    if (items.length === SHOWN) return { items, more: true }
    items.push(item)
  }
  return { items, more: false }
}

/** For the money home: nothing where the caller can't approve, or nothing waits. */
export function sortSummary(call: ReadCall): SortSummary | undefined {
  if (!hasRight(call, RECORDS_MONEY)) return undefined
  const mine = sortList(call, { scope: 'all' }).items.filter(({ can_confirm }) => can_confirm)
  const to_approve = mine.filter(({ preselect }) => preselect).length
  const lines = mine.filter(({ kind }) => kind === 'sort_line').length
  // A loan that waits alone gives no summary, as it is neither preselected nor a bank line. Beside
  // others, its amount does count in money_p.
  if (!to_approve && !lines) return undefined
  // Money in and money out both add up: -45,000 and 50,000 make 95,000. Other currencies add 0,
  // though their lines are counted.
  return {
    ...{ to_approve, lines },
    money_p: totalOf(mine, ({ view }) => poisha(view.currency === 'BDT' ? Math.abs(view.amount_p) : 0)),
  }
}

/**
 * Groups are shown in this order, and a key must equal the group that a source gives its items, or
 * their heading is left out.
 */
const GROUPS = [
  { key: 'lines', title: 'Bank lines', desc: 'What came in and left with your statements.' },
  { key: 'own', title: 'Directors’ own accounts', desc: 'What they paid and received for the company.' },
  { key: 'proof', title: 'Documents', desc: 'Papers that prove what is in the books.' },
  { key: 'tasks', title: 'Compliance', desc: 'Tasks whose challan or return is there.' },
  {
    key: 'loans',
    title: 'Paid personally',
    desc: 'Costs that directors paid, to become part of their loans.',
  },
]
