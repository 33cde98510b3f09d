import type { ChangeCall } from '../../kernel/call'
import { GOT, LeadCalls, Leads } from '../leads'
import { notesOf } from '../lists/notes'

/** What a lead keeps of its calls and notes, once one of them was corrected, deleted or taken back. */
export function readCallsAnew(call: ChangeCall, id: string) {
  const wasReached = call
    .records(LeadCalls)
    .find({ lead: id })
    .some(({ isReached }) => isReached)
  const [newest] = notesOf(call, call.records(Leads).need(id))
  call.records(Leads).change(id, {
    // all other steps follow from the lead itself
    got: wasReached ? GOT.reached : 0,
    ...{ hasNotes: newest !== undefined, notedAt: newest?.at ?? '' },
  })
}
