import type { VexoSettingsAnswer } from '../../../model/assistant/settings'
import type { VexoSettingsState } from './use-vexo-settings'

/** What each section of the assistant's settings gets. */
export interface SectionProps {
  state: VexoSettingsState
  answer: VexoSettingsAnswer
}
