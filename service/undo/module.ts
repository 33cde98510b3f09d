/*
 * Ties undoing into the kernel: its methods, its stored requests, its notices and the list of what
 * waits for owners. When a person leaves, their waiting requests are withdrawn.
 */
import type { Module } from '../kernel/module'
import { waitsIn } from '../kernel/waits'
import { everyone } from '../people'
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
  waits: {
    'undo.request': waitsIn(Requests, {
      badge: 'time.approvals',
      answeredBy: 'undo.approve',
      // Answered and withdrawn requests drop out by this filter alone; their records stay.
      where: () => ({ status: 'waiting' }),
      by: 'at',
      // The names are looked up once for the call, and the function returned then serves each
      // request.
      item(call) {
        const { nameOf } = everyone(call)
        return ({ title, reason, by, at }) => ({
          title: `${nameOf(by)} asks to undo ${title}`,
          sub: reason,
          since: at,
          from: { id: by, name: nameOf(by) },
          page: 'time.approvals',
          params: {},
          record: null,
        })
      },
    }),
  },
}
