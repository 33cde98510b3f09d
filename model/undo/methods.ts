import type { Traits } from '../traits'

export interface UndoMethods {
  'undo.plan'(kind: string, id: string): UndoPlan
  /** `yes` answers what its plan asks */
  'undo.now'(kind: string, id: string, reason: string, yes?: boolean): void
  /** answers how many owners were asked */
  'undo.ask'(kind: string, id: string, reason: string, yes?: boolean): { owners: number }
  'undo.withdraw'(request: string): void
  'undo.list'(): { items: UndoRequest[]; owner: boolean }
  'undo.approve'(request: string): void
  'undo.decline'(request: string, reason: string): void
}

export const undoTraits = {
  'undo.plan': 'read anew',
} as const satisfies Traits<UndoMethods>

/** What undoing a recorded decision does, as things stand now. */
export interface UndoPlan {
  /** at once, or by asking the owners */
  can: 'now' | 'ask'
  title: string
  will: string[]
  stays: string[]
  then?: string
  /** a second person approves it before anything is undone */
  needsApproval?: boolean
  /** to be answered with yes or no */
  asks?: string
  /** why it can't be undone */
  blocked?: string
  /** somebody has already asked */
  waiting?: { id: string; mine: boolean; by: string; reason: string }
}

export interface UndoRequest {
  id: string
  title: string
  area: string
  by: string
  mine: boolean
  reason: string
  status: UndoStatus
  /** for owners: what approving does */
  plan?: UndoPlan
  decidedBy: string
  /** why it was declined */
  answer: string
}

export type UndoStatus = 'waiting' | 'done' | 'declined' | 'withdrawn'
