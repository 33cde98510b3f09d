import { newPatternBody } from '../../../../model/time/pattern-forms'
import type { EditedPattern } from '../../../../model/time/work-pattern'
import type { BoardPattern, Template } from '../board'

export type WizardStart =
  | { from: 'new' }
  | { from: 'edit' | 'duplicate'; pattern: BoardPattern }
  | { from: 'template'; template: Template }

export interface PatternDraft {
  body: EditedPattern
  /** none while the name follows the answers */
  typedName?: string
}

export function draftOf(start: WizardStart, weeklyOff: number[]): PatternDraft {
  if (start.from === 'new') return { body: newPatternBody('fixed', weeklyOff) }
  if (start.from === 'template') return draftOfTemplate(start.template)
  const { name, body } = start.pattern
  return { body, typedName: start.from === 'duplicate' ? `${name} copy` : name }
}

export const draftOfTemplate = ({ name, body }: Template): PatternDraft => ({ body, typedName: name })
