/*
 * Hands the kernel the setup's methods, its kind of record and its catch-ups, and listens for
 * filed documents so that papers which came are no longer asked for.
 */
import { Documents } from '../documents'
import type { Module } from '../kernel/module'
import { startAtZero } from '../money'
import { keptAnswer, Setups } from './answers'
import { stopAskingFor } from './company-file'
import { openWhatIsUsed } from './in-use'
import { methods } from './methods'
import { recountReturns } from './recount-returns'

export const setup: Module = {
  name: 'setup',
  methods,
  kinds: [Setups],
  catchUp: {
    'setup.inUse': openWhatIsUsed,
    'setup.startsAtZero': call => startAtZero(call, keptAnswer(call, 'money', 'opening')?.state === 'na'),
    'setup.missedReturns': recountReturns,
  },
  on: {
    'document.filed'(call, { document }) {
      // The event brings only the document's id; a paper that belongs to a person doesn't settle a
      // request for the company's own.
      const { type, personId } = call.records(Documents).need(document)
      if (!personId) stopAskingFor(call, { type })
    },
  },
  sample: [{ key: 'setup.inUse', run: ({ inside, now }) => inside(now, openWhatIsUsed) }],
}
