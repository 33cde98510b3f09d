import type { Editor } from '@tiptap/react'
import type { ContractLibraryData } from '../../../model/hiring/contracts'
import type { ContractEditing } from './use-contract-editor'

export interface ToolProps {
  editing: ContractEditing
  library: ContractLibraryData
  /** once somebody can write in it */
  editor: Editor | undefined
  /** what all papers of the company share was changed: it is read again */
  onShared(): void
  /** something was put into the text */
  onInserted(): void
}
