import type { AssistAction, AssistJob } from '../../../../model/hiring/contract-help'
import type { RichDoc } from '../../../../model/rich/rich-doc'
import type { ReadCall } from '../../../kernel/call'
import { job } from '../../../kernel/job'
import { refuse } from '../../../kernel/refusal'
import { kind } from '../../../kernel/store/kind'
import type { PlannedChange } from './edits'

/** A text that Vexo looks through or writes for somebody, until they have made up their mind. */
export interface ContractHelp extends Omit<AssistJob, 'changes'> {
  by: string
  /** as it was sent, or as the letter stands without what a model adds */
  doc: RichDoc
  actions: AssistAction[]
  /** what the letter should say as well */
  notes: string
  changes: PlannedChange[]
}

export const ContractHelps = kind<ContractHelp>('contract_help', {
  area: null,
  about: 'by',
  columns: ['by'],
  indexes: [['by']],
})

/** What somebody's contract says is for nobody else's eyes. */
export function ownHelp(call: ReadCall, id: string) {
  const help = call.records(ContractHelps).get(id)
  return help?.by === call.me.id ? help : refuse('This is over a day old. Ask Vexo again.', 'notfound')
}

/** What the person sees of it; how a change is made is for the service. */
export const helpView = ({
  status,
  done,
  total,
  error,
  changes,
  law,
  report,
  result,
}: ContractHelp): AssistJob => ({
  ...{ status, done, total, error, law, report },
  changes: changes.map(({ edits: _, ...change }) => change),
  ...(result && { result }),
})

export const forgetHelp = job<{ id: string }>('hiring.forgetHelp', {
  always: true,
  run: (call, { id }) => void (call.records(ContractHelps).get(id) && call.records(ContractHelps).remove(id)),
})
