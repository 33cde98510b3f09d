import type { Module } from '../kernel/module'
import { Letterheads } from './brand/kept-letterhead'
import { Pictures } from './brand/pictures'
import { Signatories } from './brand/signatories'
import { methods } from './methods'
import { Counters, References } from './numbers/references'
import { Settings } from './settings'
import { Templates } from './templates/templates'

export const letters: Module = {
  name: 'letters',
  methods,
  kinds: [Counters, Letterheads, Pictures, References, Settings, Signatories, Templates],
}
