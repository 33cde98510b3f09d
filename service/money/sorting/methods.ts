/*
 * Binds the names of the sorting calls to the functions that answer them, with the right each one
 * needs and the arguments it takes. Listing and previewing ask for SEES_MONEY, while the calls
 * that change something ask for RECORDS_MONEY. Two of them do their main work in prepare, and run
 * then takes the result from call.prepared.
 */
import { z } from 'zod'
import { RECORDS_MONEY, SEES_MONEY } from '../../../model/money/rights'
import type { SortMethods } from '../../../model/money/sort-methods'
import { SORT_SCOPE_LABELS, type SortRequest } from '../../../model/money/sorting'
import { as, listOf, text } from '../../kernel/arguments'
import { change, type MethodsOf, read } from '../../kernel/method'
import { keysOf } from '../arguments'
import { keepReadings, readDescriptions } from '../bank/suggest-with-model'
import { approveProposals, rejectProposal } from './decide-proposals'
import { unexplainedLines } from './line-proposals'
import { previewProposal } from './preview-proposal'
import { sortList } from './sort-list'

const REQUEST = z.object({
  scope: keysOf(SORT_SCOPE_LABELS),
  place_id: z.string().max(80).optional(),
}) satisfies z.ZodType<SortRequest>

/**
 * The limit is this wide because an id is the whole proposal as JSON, with the decision inside it.
 */
const proposal = text('id', 20_000)

export const sortMethods: MethodsOf<SortMethods> = {
  'acc.sort.run': change({
    title: 'Let Vexo read the bank lines that nothing explains',
    may: RECORDS_MONEY,
    takes: [as('request', REQUEST)],
    // Which lines are asked about is settled here, at most 50 in one run; run doesn't choose again
    // and works from what came back.
    prepare: (call, [request]) => readDescriptions(call, unexplainedLines(call, request)),
    run: call => keepReadings(call, call.prepared),
  }),
  'acc.sort.list': read({
    title: 'See what is proposed for the books',
    may: SEES_MONEY,
    takes: [as('request', REQUEST)],
    run: sortList,
  }),
  'acc.sort.preview': read({
    title: 'See what approving a proposal would post',
    may: SEES_MONEY,
    takes: [proposal],
    rehearses: true,
    // The id is read and rehearsed here, so a refusal for an unreadable id arises before run.
    prepare: async (call, [id]) => previewProposal(call, id),
    run: call => call.prepared,
  }),
  'acc.suggestions.approve': change({
    title: 'Approve what is proposed for the books',
    may: RECORDS_MONEY,
    takes: [listOf(proposal, 20)],
    run: approveProposals,
  }),
  'acc.suggestions.reject': change({
    title: 'Say that a proposal for the books is wrong',
    may: RECORDS_MONEY,
    takes: [proposal],
    run: rejectProposal,
  }),
}
