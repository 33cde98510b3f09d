/*
 * Runs the rules over a contract's text and returns the first state of a help record: planned
 * changes, points of law, what is left for a model, and progress counters. Fields come first, then
 * structure, spelling and law, all on one plan, so words that an earlier step replaces are no
 * longer free for a later one. The cutting into parts is shared with the steps that ask the model,
 * which must arrive at the same parts.
 */
import type { AssistAction } from '../../../../model/hiring/contract-help'
import { EMPLOYMENT_KINDS, kindLabel } from '../../../../model/hiring/contract-kinds'
import type { RichDoc } from '../../../../model/rich/rich-doc'
import { modelObstacle } from '../../../assistant'
import type { ReadCall } from '../../../kernel/call'
import { companyValues } from '../fill'
import type { ContractHelp } from './contract-helps'
import { withChanges } from './edits'
import { planFields } from './known-fields'
import { planLaw } from './law'
import { Plan } from './plan'
import { planSpelling } from './spelling'
import { planKind, planStructure, readsAs } from './structure'
import type { Line } from './text-lines'

interface Asked {
  doc: RichDoc
  kind: string
  actions: AssistAction[]
}

/** What rules tell of a text. A model goes on from there, a part at a time, where one may be asked. */
export function lookThrough(call: ReadCall, { doc, kind, actions }: Asked): Omit<ContractHelp, 'by'> {
  const plan = new Plan(doc)
  const read = readsAs(plan)
  const isEmployment = EMPLOYMENT_KINDS.includes(read ?? kind)
  // Fields are planned even when nobody asked for them, because the law check needs the text as it
  // reads with them filled in. Unasked ones go to a plan of their own, which is dropped after
  // `stated` is made.
  const fields = actions.includes('fields') ? plan : new Plan(doc)
  planFields(fields, doc, companyValues(call))
  const stated = withChanges(doc, fields.changes).doc
  if (actions.includes('structure')) {
    if (read && read !== kind) planKind(plan, kind, read)
    planStructure(plan, doc)
  }
  if (actions.includes('spelling')) planSpelling(plan)
  const law = actions.includes('law') ? planLaw(plan, doc, read ?? kind, stated) : []

  // Structure is left to rules alone, and law goes to a model only for employment contracts.
  const forModel = actions.filter(action => action !== 'structure' && (action !== 'law' || isEmployment))
  const obstacle = forModel.length ? modelObstacle(call) : ''
  // No parts, be it for lack of actions, an obstacle or an empty text, means a record that is done
  // at once, as 1 of 1.
  const parts = forModel.length && !obstacle ? partsOf(plan.lines).length : 0
  const limits = [
    obstacle && `${BY_RULES} ${obstacle}`,
    actions.includes('law') &&
      !isEmployment &&
      'The law check knows employment contracts alone, and this reads as none.',
  ]
  return {
    ...{ doc, actions: forModel, notes: '', changes: plan.changes, law },
    ...{ status: parts ? 'running' : 'done', done: parts ? 0 : 1, total: parts || 1, error: '' },
    report: {
      limits: limits.filter(Boolean).join(' '),
      isHeldToLaw: actions.includes('law') && isEmployment,
      ...(read && { kindLabel: kindLabel(read) }),
    },
  }
}

const BY_RULES =
  'This went by rules: common misspellings, details beside their labels, and what the law wants stated. They can’t judge grammar, or whether a wording takes away a right.'

const LONGEST_PART = 6000

/** The lines that a model reads at a time. */
export function partsOf(lines: Line[]) {
  // Lines stay whole. Lengths of 4000, 1500 and 800 leave room for 2000, then 500, so the third
  // opens a new part. A line of 8000 gets a part to itself, as the room falls below zero after it.
  const parts: Line[][] = []
  let room = 0
  for (const line of lines) {
    if (!line.text.trim()) continue
    if (room < line.text.length) {
      parts.push([])
      room = LONGEST_PART
    }
    parts.at(-1)?.push(line)
    room -= line.text.length
  }
  return parts
}
