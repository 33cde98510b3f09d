/*
 * Ties the parts about AI apps into one module: methods, web addresses, record kinds, jobs and
 * reactions to events. Connections follow the person: leaving or signing out ends them all, while
 * a new rank ends them only if that person may no longer connect. Being forgotten erases the
 * person's held requests.
 */
import type { Module } from '../kernel/module'
import { endConnectionsOf, endUnused } from './connections'
import { forgetFaults, forgetWaiting } from './held/forget-erased'
import { forgetHeldOf } from './held/forget-held'
import { forgetUnanswered } from './held/hold'
import { waitingActions } from './held/waiting'
import { endUnlessAllowed, mayConnect } from './limits'
import { methods, streams } from './methods'
import { Activity, Clients, Connections, HeldActions, Limits } from './records'
import { ADDRESSES } from './sign-in/standard'

/**
 * Both are served bare and with the tools address appended, by the same method.
 */
const RESOURCE = '/.well-known/oauth-protected-resource'
const ISSUER = '/.well-known/oauth-authorization-server'

export const aiApps: Module = {
  name: 'ai-apps',
  methods,
  streams,
  standards: {
    [`GET ${RESOURCE}`]: 'ai.standard.resource',
    [`GET ${RESOURCE}${ADDRESSES.tools}`]: 'ai.standard.resource',
    [`GET ${ISSUER}`]: 'ai.standard.issuer',
    // where apps look first that go by the address they were given
    [`GET ${ISSUER}${ADDRESSES.tools}`]: 'ai.standard.issuer',
    [`POST ${ADDRESSES.register}`]: 'ai.standard.register',
    [`POST ${ADDRESSES.token}`]: 'ai.standard.token',
    [`POST ${ADDRESSES.revoke}`]: 'ai.standard.revoke',
    [`POST ${ADDRESSES.tools}`]: ADDRESSES.tools,
  },
  kinds: [Connections, Clients, HeldActions, Activity, Limits],
  jobs: [endUnused, forgetUnanswered, forgetWaiting.search, forgetFaults.search],
  // Uses the same rule that ends connections when limits or ranks change, so the two can't
  // disagree.
  boot: call => ({ ai: { canConnect: mayConnect(call, call.me), manage: call.me.role === 'owner' } }),
  waits: { 'ai.action': waitingActions },
  notifies: {
    review: {
      'ai.waiting': {
        label: 'An AI app that you connected asks for your yes',
        may: 'guest',
        // Concerns only people with at least one connection of their own.
        concerns: call => call.records(Connections).count({ personId: call.me.id }) > 0,
      },
    },
  },
  on: {
    'person.left': (call, { person }) => endConnectionsOf(call, person),
    'person.signedOut': (call, { person }) => endConnectionsOf(call, person),
    'person.ranked': (call, { person }) => endUnlessAllowed(call, person),
    'person.forgetting': (call, { person }) => forgetHeldOf(call, person),
    'erased.together'(call, erased) {
      // Both searches need their job in the list of jobs above; one covers held requests, the
      // other the errors in the log.
      forgetWaiting.begin(call, erased)
      forgetFaults.begin(call, erased)
    },
  },
}
