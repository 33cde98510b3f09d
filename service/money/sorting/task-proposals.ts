import type { SortRequest, SortSuggestion } from '../../../model/money/sorting'
import { provenTasks } from '../../compliance'
import type { ReadCall } from '../../kernel/call'
import { isRefused } from '../papers/refused-links'
import { idOf } from './proposal'
import { sortDocument } from './sort-document'

/** Tasks that a challan or a return lets somebody tick. */
export const taskProposals = (call: ReadCall, { scope }: SortRequest): SortSuggestion[] =>
  scope === 'all' || scope === 'close'
    ? provenTasks(call)
        .filter(({ id, paper }) => !isRefused(call, `comp_task:${id}`, paper.id))
        .map(({ id: task, title, due, paper, can }) => ({
          id: idOf({ kind: 'comp_task', task, document: paper.id }),
          ...{ kind: 'comp_task', group: 'tasks', target: title, confidence: 90, checks: [] },
          document: sortDocument(call, paper),
          view: { what: 'Tick it as done', counterparty: title, amount_p: 0, currency: 'BDT', date: due },
          reason: `${paper.title} is linked to it.`,
          ...{ preselect: false, can_confirm: can },
        }))
    : []
