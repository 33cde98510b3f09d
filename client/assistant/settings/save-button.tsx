/*
 * Saves the unsaved settings edits through the shared state, and can't be pressed while there are
 * none or a save is already running.
 */
import { Check } from 'lucide-react'
import { ActionButton } from '../../ui/form/action-button'
import { Spinner } from '../../ui/spinner'
import type { VexoSettingsState } from './use-vexo-settings'

export const SaveButton = ({ state: { busy, isChanged, save } }: { state: VexoSettingsState }) => (
  <ActionButton variant="primary" disabled={!isChanged || busy === 'save'} onClick={save}>
    {busy === 'save' ? <Spinner /> : <Check />}
    Save changes
  </ActionButton>
)
