/*
 * Lists the notices of the people area with the labels that people see in their settings. The
 * outer key is the kind of notice and the inner one its event, and senders have to use the same
 * pair: tellOwners, for example, sends kind `security` with event `people.owners`. An entry
 * without `may` names no role it is limited to.
 */
import type { Module } from '../kernel/module'

/**
 * Spread into entries below, so that `may` lands beside the label. `as const` keeps the area and
 * role as literal types instead of plain strings.
 */
const admins = { may: { area: 'people', role: 'admin' } } as const
const managers = { may: { area: 'people', role: 'manager' } } as const

/** What the people module tells about, for everybody's notification settings. */
export const notifies: Module['notifies'] = {
  review: {
    'people.joiner': { label: 'Somebody who joins sends their details', ...admins },
    'people.payout.requested': { label: 'A new payout account waits for a phone check', ...admins },
    'people.payout.verified': { label: 'A new payout account waits for an owner', may: 'owner' },
  },
  decision: { 'people.payout.cancelled': { label: 'A change of your payout account is stopped' } },
  security: {
    'people.payout': { label: 'Your payout account changes' },
    'people.owners': {
      label: 'Who owns the company changes, or somebody downloads all its data',
      may: 'owner',
    },
  },
  team: { 'people.joined': { label: 'Somebody joins your team' } },
  due: {
    'people.lastDay': { label: 'Somebody who is leaving can still sign in after their last day', ...admins },
  },
  general: {
    'people.deleting': { label: 'Somebody deletes their account', email: true, ...managers },
    'people.staying': { label: 'Somebody who was leaving stays', ...managers },
  },
}
