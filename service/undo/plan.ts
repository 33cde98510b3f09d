import type { UndoPlan } from '../../model/undo/methods'
import type { ReadCall } from '../kernel/call'
import { Refusal, refuse } from '../kernel/refusal'

/** What undoing a decision does as things stand; its module refuses those who may not see the record. */
export const planUndo = (call: ReadCall, kind: string, record: string) =>
  undoKind(call, kind).plan(call, record)

export const undoKind = (call: ReadCall, kind: string) =>
  call.modules.undo.get(kind) ?? refuse("This can't be undone.", 'unknown')

export function planOpenUndo(call: ReadCall, kind: string, record: string) {
  const plan = planUndo(call, kind, record)
  return plan.blocked ? refuse(plan.blocked, 'blocked') : plan
}

/** In a list, a record that has gone must not hide the others. */
export function planForList(
  call: ReadCall,
  { kind, record, title }: { kind: string; record: string; title: string },
): UndoPlan {
  try {
    return planUndo(call, kind, record)
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    return { can: 'now', title, will: [], stays: [], blocked: error.message }
  }
}
