import type { Lead } from '../../../model/leads/lead'
import { leftIn, seenIn } from '../../kernel/as-seen'
import { MADE, undoBy } from '../../kernel/skill'

/** Until somebody else changes what it `changed`, or closes the lead. */
export const undoOfLead = (lead: string, changed: (keyof Lead)[]) => ({
  ...undoBy('legacy:apiUndo', [MADE]),
  asLeft: leftIn('leads.lead.get', [lead], ['closed', ...changed]),
})

/** Those who run sales may have changed it since. */
export const undoOfNote = (lead: string, note: string) => ({
  ...undoBy('leads.note.delete', [lead, MADE]),
  seen: noteSeen(lead, MADE, note),
})

export const noteSeen = (lead: string, id: string, detail: string) =>
  seenIn('legacy:apiHistory', [lead], [{ id, detail }])
