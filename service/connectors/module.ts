import type { Module } from '../kernel/module'
import { InboundKeys } from './inbound/inbound-records'
import { methods } from './methods'
import { PeopleFiles } from './people-csv/people-files'
import { hears } from './sending/queue'
import { sendWaiting } from './sending/send-waiting'
import { Deliveries, Targets } from './targets/target-records'

export const connectors: Module = {
  name: 'connectors',
  methods,
  kinds: [Targets, Deliveries, InboundKeys, PeopleFiles],
  incoming: { 'in/hooks': 'connectors.inbound.take' },
  jobs: [sendWaiting],
  on: hears,
}
