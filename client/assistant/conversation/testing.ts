import type { VexoConfirm, VexoReply } from '../../../model/assistant/conversation'

/** A finished reply that says and did nothing, but for what the test names. */
export const aReply = (parts: Partial<VexoReply> = {}): VexoReply => ({
  who: 'vexo',
  id: 'reply',
  done: true,
  started: 0,
  phase: 'done',
  text: '',
  plan: [],
  steps: [],
  acts: [],
  confirms: [],
  ...parts,
})

export const aConfirm = (id: string, parts: Partial<VexoConfirm> = {}): VexoConfirm => ({
  id,
  group: '',
  action: 'leave.approve',
  title: `Approve ${id}`,
  why: '',
  kind: 'change',
  args: [],
  state: 'waiting',
  ...parts,
})
