/*
 * Turns the way the wizard was opened into a first body and, where the name is fixed, a typed
 * name. Leaving `typedName` out is what lets the name follow the answers.
 */
import { newPatternBody } from '../../../../model/time/pattern-forms'
import { autoPatternName } from '../../../../model/time/pattern-words'
import type { EditedPattern } from '../../../../model/time/work-pattern'
import type { BoardPattern, PatternsBoard, Template } from '../board'

export type WizardStart =
  | { from: 'new' }
  | { from: 'edit' | 'duplicate'; pattern: BoardPattern }
  | { from: 'template'; template: Template }

export interface PatternDraft {
  body: EditedPattern
  /** none while the name follows the answers */
  typedName?: string
}

export function draftOf(
  start: WizardStart,
  { weeklyOff, weekStart }: Pick<PatternsBoard, 'weeklyOff' | 'weekStart'>,
): PatternDraft {
  if (start.from === 'new') return { body: newPatternBody('fixed', weeklyOff) }
  if (start.from === 'template') return draftOfTemplate(start.template)
  // Editing and duplicating are left here. A copy's name counts as typed, while an edited name
  // does so unless it equals the one `autoPatternName` makes from the same body.
  const { name, body } = start.pattern
  if (start.from === 'duplicate') return { body, typedName: `${name} copy` }
  // “Office 9–6” is to follow when the office opens at ten
  return name === autoPatternName(body, weekStart) ? { body } : { body, typedName: name }
}

/**
 * A template's name counts as typed, so changing its hours doesn't rename it.
 */
export const draftOfTemplate = ({ name, body }: Template): PatternDraft => ({ body, typedName: name })
