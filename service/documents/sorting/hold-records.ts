import type { ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'

/** Who sorts a document at the moment. No page shows them, and telling of them would make pages ask for them again. */
export const Holds = kind<{ document: string; person: string; until: string }>('document_hold', {
  area: null,
  columns: ['document', 'person'],
  indexes: [['document'], ['person']],
  about: 'person',
  download: false,
})

export const isHeld = (call: ReadCall, document: string) => holdersOf(call, document).length > 0

export const holdersOf = (call: ReadCall, document: string) =>
  call
    .records(Holds)
    .find({ document })
    .filter(({ until }) => until > call.now.toISOString())
