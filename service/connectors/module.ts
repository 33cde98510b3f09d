import type { Module } from '../kernel/module'
import { methods } from './methods'
import { Targets } from './targets/target-records'

export const connectors: Module = {
  name: 'connectors',
  methods,
  kinds: [Targets],
}
