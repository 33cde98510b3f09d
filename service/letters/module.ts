import type { Module } from '../kernel/module'
import { Letterheads } from './brand/kept-letterhead'
import { Pictures } from './brand/pictures'
import { brand } from './brand/sample-brand'
import { Signatories } from './brand/signatories'
import { methods } from './methods'
import { checkPage } from './numbers/check-page'
import { Counters, References } from './numbers/references'
import { Settings } from './settings'
import { Templates } from './templates/templates'

export const letters: Module = {
  name: 'letters',
  methods,
  publicPages: { v: checkPage },
  sample: [brand],
  kinds: [Counters, Letterheads, Pictures, References, Settings, Signatories, Templates],
}
