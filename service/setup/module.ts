import { Documents } from '../documents'
import type { Module } from '../kernel/module'
import { Setups } from './answers'
import { stopAskingFor } from './company-file'
import { openWhatIsUsed } from './in-use'
import { methods } from './methods'

export const setup: Module = {
  name: 'setup',
  methods,
  kinds: [Setups],
  catchUp: { 'setup.inUse': openWhatIsUsed },
  on: {
    'document.filed'(call, { document }) {
      const { type, personId } = call.records(Documents).need(document)
      if (!personId) stopAskingFor(call, { type })
    },
  },
  sample: [{ key: 'setup.inUse', run: ({ inside, now }) => inside(now, openWhatIsUsed) }],
}
