import { leftIn, seenIn } from '../../kernel/as-seen'
import { MADE, undoBy } from '../../kernel/skill'

/** For a call, a meeting or new contact details, as long as nothing else came of the lead. */
export const undoOfLead = (lead: string) => ({
  ...undoBy('legacy:apiUndo', [MADE]),
  asLeft: leftIn(
    'leads.lead.get',
    [lead],
    ['name', 'phone', 'email', 'closed', 'callsMade', 'followUp', 'demoAt', 'demoStatus'],
  ),
})

/** Those who run sales may have changed it since. */
export const undoOfNote = (lead: string, note: string) => ({
  ...undoBy('leads.note.delete', [lead, MADE]),
  seen: noteSeen(lead, MADE, note),
})

export const noteSeen = (lead: string, id: string, detail: string) =>
  seenIn('legacy:apiHistory', [lead], [{ id, detail }])
