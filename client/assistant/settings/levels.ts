/*
 * Holds the wording for levels and modes, and the order in which levels are listed.
 */
import type { Role } from '../../../model/access'
import type { VexoMode } from '../../../model/assistant/conversation'

export const LEVEL_LABELS: Record<Role, string> = {
  owner: 'Owners',
  admin: 'People admins',
  manager: 'Managers',
  member: 'Members',
  guest: 'Guests',
}
/**
 * Follows the key order above, so moving a label moves its row in the settings and its place in
 * withEdits.
 */
export const LEVELS = Object.keys(LEVEL_LABELS) as Role[]

export const MODE_LABELS: Record<VexoMode, string> = { act: 'Can act', ask: 'Answers only', off: 'Off' }

export const MODE_LINES: Record<VexoMode, string> = {
  act: 'Looks things up and makes changes they could make themselves; sending, deleting and money wait for their yes.',
  ask: 'Answers questions from what they can see. Changes nothing.',
  off: 'No Vexo for this level.',
}
