import type { Module } from '../kernel/module'
import { withdrawAllOf } from './decide'
import { methods } from './methods'
import { countRequests, Requests } from './requests'

export const undo: Module = {
  name: 'undo',
  methods,
  kinds: [Requests],
  notifies: {
    review: { 'undo.asked': { label: 'Someone asks you to undo a decision', may: 'owner' } },
    decision: { 'undo.answered': { label: 'An owner answers what you asked to undo' } },
  },
  on: { 'person.left': (call, { person }) => withdrawAllOf(call, person) },
  boot: call => ({ undo: countRequests(call) }),
  badges: call => ({ 'time.approvals': countRequests(call).waiting }),
}
