import type { RichDoc } from '../rich/rich-doc'
import type { Traits } from '../traits'
import type { AssistAction, AssistJob, LetterChoice } from './contract-help'

export interface ContractHelpMethods {
  /** has Vexo look through a text, or write a letter */
  'hiring.contract.sort'(
    asked:
      | { doc: RichDoc; kind: string; actions: AssistAction[] }
      | { write: { kind: string; notes: string } },
  ): { id: string; total: number }
  'hiring.contract.sortStatus'(id: string): AssistJob
  /** the text with these changes, and the kind to switch to, if one of them says so; nothing is saved */
  'hiring.contract.sortApply'(id: string, changes: string[]): { doc: RichDoc; kind: string }
  'hiring.contract.letters'(): LetterChoice
}

export const contractHelpTraits = {
  'hiring.contract.sortStatus': 'read anew',
  'hiring.contract.sortApply': 'read',
  'hiring.contract.letters': 'read',
} as const satisfies Traits<ContractHelpMethods>
