/*
 * Holds the levels and topics of a warning, and the shapes in which one is issued, answered and
 * read. The types of level and topic come from the keys of the two tables, so a new entry there
 * widens what both Warning and NewWarning accept.
 */
import type { FileData } from '../kernel/files'

export const WARNING_LEVELS = {
  notice: { label: 'Notice', hint: 'A first, informal note', title: 'Warning notice' },
  written: { label: 'Written', hint: 'Kept on their record', title: 'Written warning' },
  final: { label: 'Final', hint: 'Last step before action', title: 'Final warning' },
}
export type WarningLevel = keyof typeof WARNING_LEVELS

export const WARNING_TOPICS = {
  attendance: 'Attendance',
  conduct: 'Conduct',
  performance: 'Performance',
  policy: 'Policy',
  other: 'Other',
}
export type WarningTopic = keyof typeof WARNING_TOPICS

/** A letter that tells somebody what they did against the company's policy. */
export interface Warning {
  id: string
  level: WarningLevel
  topic: WarningTopic
  reason: string
  facts: string[]
  at: string
  by: string
  personName: string
  /** the person's side */
  response: string
  acknowledgedAt: string
  withdrawnAt: string
  withdrawnBy: string
  withdrawnReason: string
  hasFile: boolean
  canAck: boolean
  canWithdraw: boolean
}

/**
 * Names the person by id, where a Warning carries their name; author and time aren't part of what
 * is handed in.
 */
export interface NewWarning {
  personId: string
  topic: WarningTopic
  level: WarningLevel
  reason: string
  facts: string[]
  /** the days it is about */
  period?: string | undefined
  /** check-in reviews it rests on */
  reviews?: string[] | undefined
}

/**
 * Issuing, acknowledging and withdrawing each answer with the whole warning. `canWarn` stands
 * beside the list, so it is known even when there are no items.
 */
export interface WarningMethods {
  'warnings.list'(person: string): { items: Warning[]; canWarn: boolean }
  'warnings.issue'(warning: NewWarning): Warning
  'warnings.ack'(id: string, response: string): Warning
  'warnings.withdraw'(id: string, reason: string): Warning
  'warnings.file'(id: string): FileData
}
