import type { VexoBoot, VexoConfirm, VexoMessage, VexoTask } from '../../../model/assistant/conversation'
import { listeners } from '../../core/listeners'
import { personalStorage } from '../../core/personal-storage'

/** What the assistant's parts share. Events of a run change it faster than it's drawn, so it's kept outside React. */
export interface VexoState {
  open: boolean
  boot?: VexoBoot
  thread: string
  title: string
  msgs: VexoMessage[]
  confirms: Record<string, VexoConfirm>
  running: boolean
  /** cards and questions that came while the panel was closed */
  unseen: number
  draft: string
  attached?: VexoTask
  /** the dialog that asks for consent */
  consentDialog: 'closed' | 'open' | 'saving'
  consentDeclined: boolean
}

/** Left open by somebody, it would cover the first page of whoever signs in next. */
export const OPEN_KEY = 'vkx-vexo'
export const NEW_CONVERSATION = { thread: '', title: '', msgs: [], confirms: {} }

export function vexoStore() {
  const changes = listeners()
  let state: VexoState = {
    ...NEW_CONVERSATION,
    open: personalStorage.get(OPEN_KEY) === '1',
    running: false,
    unseen: 0,
    draft: '',
    consentDialog: 'closed',
    consentDeclined: false,
  }
  return {
    subscribe: changes.add,
    now: () => state,
    change(parts: Partial<VexoState>) {
      state = { ...state, ...parts }
      changes.tell()
    },
  }
}

export type VexoStore = ReturnType<typeof vexoStore>
