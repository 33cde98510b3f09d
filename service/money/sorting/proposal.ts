/*
 * Writes a proposal as JSON to be its id, and reads such an id back through a schema. Approving,
 * rejecting and previewing thus work from the id alone, with no list to look it up in.
 */
import { z } from 'zod'
import type { RecordLink } from '../../../model/money/papers'
import type { Proposal } from '../../../model/money/sorting'
import { refuse } from '../../kernel/refusal'
import { AMOUNT, DECISION } from '../arguments'

const ID = z.string().max(200)
const PROPOSAL = z.discriminatedUnion('kind', [
  z.object({ kind: z.literal('sort_line'), line: ID, decision: DECISION }),
  z.object({ kind: z.literal('proof'), document: ID, record: ID as unknown as z.ZodType<RecordLink> }),
  z.object({ kind: z.literal('comp_task'), task: ID, document: ID }),
  z.object({ kind: z.literal('tranche'), party: ID, total_p: AMOUNT }),
]) satisfies z.ZodType<Proposal>

/** The id of a proposal is all of it, so that nobody approves another than they saw. */
export const idOf = (proposal: Proposal) => JSON.stringify(proposal)

export function proposalOf(id: string): Proposal {
  try {
    return PROPOSAL.parse(JSON.parse(id))
  } catch {
    // Text that isn't JSON and JSON of another shape end alike here, with the code that
    // approveProposals counts as stale.
    return refuse('This isn’t proposed any more.', 'stale')
  }
}
