import type { Module } from '../kernel/module'
import { endInboundKey, followMaker } from './inbound/inbound-key'
import { InboundKeys } from './inbound/inbound-records'
import { methods } from './methods'
import { hears } from './sending/queue'
import { sendWaiting } from './sending/send-waiting'
import { Deliveries, Targets } from './targets/target-records'

export const connectors: Module = {
  name: 'connectors',
  methods,
  kinds: [Targets, Deliveries, InboundKeys],
  incoming: { 'in/hooks': 'connectors.inbound.take' },
  jobs: [sendWaiting, endInboundKey],
  notifies: {
    due: { 'connectors.key': { label: 'The key of the incoming webhook is about to end', may: 'owner' } },
  },
  on: {
    ...hears,
    'person.signedOut': (call, { person }) => followMaker(call, person),
    'person.ranked': (call, { person }) => followMaker(call, person),
    'person.returned': (call, { person }) => followMaker(call, person),
  },
}
