import type { CustomFieldDef } from '../../../model/fields/custom-field'
import type { FieldDraft } from './field-draft'

export interface FieldEditorProps {
  f: CustomFieldDef
  draft: FieldDraft
  setDraft(draft: FieldDraft): void
  /** saves the draft, or the one it's given */
  onCommit?(draft?: FieldDraft): void
  onCancel?(): void
  autoFocus?: boolean
  /** what the label of its control names */
  id?: string
  /** adds a choice for everyone and answers it as it is kept */
  addOption?(text: string): Promise<string>
}
