/*
 * Carries out or turns down proposals that arrive as ids. An id is read back into its proposal,
 * and a switch on the kind hands it to the code that does the same work by hand. Approving a list
 * collects refusals one by one, so a refused id doesn't stop those after it, while rejecting takes
 * a single id and lets its refusal through. A preview enters at carryOut and so passes by the
 * check in approve.
 */
import { FINANCE } from '../../../model/money/rights'
import type { ApproveResult, Proposal } from '../../../model/money/sorting'
import { finishTask } from '../../compliance'
import type { ChangeCall } from '../../kernel/call'
import { Refusal, refuse } from '../../kernel/refusal'
import { checkRight } from '../../kernel/rights'
import { decideLine } from '../bank/decide'
import { refuseProposal } from '../bank/refused-proposals'
import { convertToLoan } from '../owners/paid-personally'
import { linkPaper } from '../papers/record-papers'
import { refuseLink } from '../papers/refused-links'
import { proposalOf } from './proposal'

/** Each by itself: what can't be done any more, or not by the caller, stays as it is. */
export function approveProposals(call: ChangeCall, ids: string[]): ApproveResult {
  const warnings: string[] = []
  const approveOne = (id: string) => {
    const warning = approve(call, proposalOf(id))
    if (warning) warnings.push(warning)
  }
  // A refusal becomes an item here, and a success gives undefined, which `?? []` drops. With three
  // ids of which the second is refused, one refusal is left and approved is 3 - 1 = 2.
  const refusals = ids.flatMap(id => refusalOf(() => approveOne(id)) ?? [])
  // The whole call is refused when every id is stale; one refusal of another code is enough to
  // answer with the skipped list instead. An empty list is refused too, since 0 === 0 and every()
  // holds for no items.
  if (refusals.length === ids.length && refusals.every(({ code }) => code === 'stale'))
    refuse('Nothing here is waiting for you to approve.', 'stale')
  return {
    approved: ids.length - refusals.length,
    skipped: refusals.map(({ message }) => ({ why: message })),
    ...(warnings.length && { warnings }),
  }
}

function refusalOf(work: () => void) {
  try {
    work()
    return undefined
  } catch (failure) {
    if (failure instanceof Refusal) return failure
    // A failure that is no Refusal must not pass for a skipped proposal: it goes up and ends the
    // whole call.
    throw failure
  }
}

function approve(call: ChangeCall, proposal: Proposal) {
  if (proposal.kind === 'tranche') checkRight(call, FINANCE)
  return carryOut(call, proposal)
}

/** The same as doing it by hand, with all that is checked there. Answers what somebody should know of it. */
export function carryOut(call: ChangeCall, proposal: Proposal): string | undefined {
  switch (proposal.kind) {
    case 'sort_line':
      return decideLine(call, proposal.line, proposal.decision, {}).warning
    case 'proof':
      // void drops what the call returns, so a warning can come from sort_line alone.
      return void linkPaper(call, proposal.record, { doc_id: proposal.document }, undefined)
    case 'comp_task':
      return void finishTask(call, proposal.task)
    case 'tranche':
      return void convertToLoan(call, proposal.party, proposal.total_p)
  }
}

export function rejectProposal(call: ChangeCall, id: string) {
  const proposal = proposalOf(id)
  switch (proposal.kind) {
    case 'sort_line':
      return refuseProposal(call, proposal.line, proposal.decision)
    case 'proof':
      return refuseLink(call, proposal.record, proposal.document)
    case 'comp_task':
      // This goes the same way as a proof, under a key with a prefix: task “a1” is refused as
      // “comp_task:a1”.
      return refuseLink(call, `comp_task:${proposal.task}`, proposal.document)
    case 'tranche':
      return refuse('What a director paid waits until it becomes their loan or is paid back.')
  }
}
