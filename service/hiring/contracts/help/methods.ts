/*
 * Declares the calls by which those who run hiring get help with a contract or a letter. Both ways
 * of starting give a record of the same shape, which is stored and answered with its id. Later
 * calls find the record by that id through `ownHelp`, to show it or to give its document with
 * chosen changes, and write nothing themselves.
 */
import { z } from 'zod'
import { ASSIST_ACTIONS, type AssistAction, LONGEST_NOTES } from '../../../../model/hiring/contract-help'
import type { ContractHelpMethods } from '../../../../model/hiring/contract-help-methods'
import { RUNS_HIRING } from '../../../../model/hiring/rights'
import { as, id, listOf, RICH_DOC } from '../../../kernel/arguments'
import { change, type MethodsOf, read } from '../../../kernel/method'
import { helpView, ownHelp } from './contract-helps'
import { withChanges } from './edits'
import { letterChoice, writeLetter } from './letters'
import { lookThrough } from './look-through'
import { beginHelp } from './read-part'

const ACTIONS = ASSIST_ACTIONS.map(({ id }) => id) as [AssistAction, ...AssistAction[]]
/**
 * Tried in order: a request with a valid `write` counts as a letter, and its other keys are
 * dropped. That is why looking for `write` is enough to tell the two apart.
 */
const ASKED = z.union([
  z.object({ write: z.object({ kind: z.string().max(80), notes: z.string().trim().max(LONGEST_NOTES) }) }),
  z.object({ doc: RICH_DOC, kind: z.string().max(80), actions: z.array(z.enum(ACTIONS)).min(1).max(4) }),
])

const help = id('help')

export const contractHelpMethods: MethodsOf<ContractHelpMethods> = {
  'hiring.contract.sort': change({
    title: 'Have Vexo look through a contract, or write a letter',
    may: RUNS_HIRING,
    takes: [as('request', ASKED)],
    // The checking or writing happens here, and `run` only stores what came out.
    prepare: async (call, [asked]) =>
      'write' in asked ? writeLetter(call, asked.write) : lookThrough(call, asked),
    run: call => beginHelp(call, call.prepared),
  }),
  'hiring.contract.sortStatus': read({
    title: 'See what Vexo found in a contract',
    may: RUNS_HIRING,
    takes: [help],
    run: (call, id) => helpView(ownHelp(call, id)),
  }),
  'hiring.contract.sortApply': read({
    title: 'See a contract with some of Vexo’s changes',
    may: RUNS_HIRING,
    takes: [help, listOf(id('change'))],
    // The stored order of changes counts, not the order of the ids. Ids that fit no change are
    // passed over, and one given twice does nothing more.
    run(call, id, ids) {
      const { doc, changes } = ownHelp(call, id)
      return withChanges(
        doc,
        changes.filter(change => ids.includes(change.id)),
      )
    },
  }),
  'hiring.contract.letters': read({
    title: 'See which letters Vexo writes',
    may: RUNS_HIRING,
    takes: [],
    run: letterChoice,
  }),
}
