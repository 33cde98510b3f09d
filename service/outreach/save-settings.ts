/*
 * Saves a partial change to the settings and gives back all of them as they stand afterwards,
 * without the revision.
 */
import type { OutreachSettings } from '../../model/outreach/plan'
import type { ChangeCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { goOnSoon } from './runs/go-on'
import { outreachSettings } from './settings'

export function saveSettings(call: ChangeCall, change: Partial<OutreachSettings>): OutreachSettings {
  const { callFrom, callTo } = { ...outreachSettings.get(call), ...change }
  // Checked on the merged settings, since a change may bring only one of the two. As two-digit
  // clock times they compare rightly as text.
  if (callFrom >= callTo) refuse('Calling hours end after they begin. Change the other time first.')
  outreachSettings.save(call, change)
  goOnSoon(call)
  const { rev: _rev, ...settings } = outreachSettings.get(call)
  return settings
}
