/*
 * Gathers the notes on leads from three places: the history, the calls and the text that a lead
 * came in with. `notedLeads` pages through open leads by `notedAt` and asks `notesOf` for each
 * one's notes, of which it passes on the newest and the count.
 */
import type { NotedLead } from '../../../model/leads/lead'
import type { Page, PageAsked } from '../../../model/page'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { LeadCalls, LeadHistory, Leads, type StoredLead } from '../leads'

/** Open leads with a note, the newest note first. */
export function notedLeads(
  call: ReadCall,
  { owner, ...asked }: PageAsked & { owner?: string | undefined },
): Page<NotedLead> {
  const { items, next } = call.seen(Leads).page({
    where: { closed: false, notedAt: { from: '1' }, ...(owner && { owner }) },
    by: 'notedAt',
    down: true,
    ...asked,
  })
  return {
    items: items.flatMap(lead => {
      // Notes are read lead by lead, so the page size decides how many reads this takes. A lead
      // for which none are found is left out, while `next` still follows the page as it was read.
      const notes = notesOf(call, lead)
      const [newest] = notes
      return newest ? { lead: lead.id, count: notes.length, ...newest } : []
    }),
    next,
  }
}

/** What people wrote about a lead by itself, with its calls and as it came in; the newest first. */
export function notesOf(call: ReadCall, lead: Rec<StoredLead>) {
  const { nameOf } = everyone(call)
  const written = call
    .records(LeadHistory)
    .find({ lead: lead.id })
    .filter(({ isNote }) => isNote)
    .map(({ at, by, detail: text }) => ({ at, who: nameOf(by), text, source: 'Note' }))
  const onCalls = call
    .records(LeadCalls)
    .find({ lead: lead.id })
    .filter(({ note }) => note)
    .map(({ when: at, by, note: text, k }) => ({ at, who: nameOf(by), text, source: `Call ${k} note` }))
  // Dated by when the lead came in and without an author, as nobody is recorded for it.
  const first = { at: lead.cameIn, who: '', text: lead.notes, source: 'Note on the sheet' }
  return [...written, ...onCalls, ...(lead.notes ? [first] : [])].sort((one, other) =>
    other.at.localeCompare(one.at),
  )
}
