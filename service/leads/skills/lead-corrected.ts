/*
 * Changes a lead that was just added when its details are put right in the same thread.
 * `justAdded` finds that lead from what was last done there, and `leadCorrected` compares it with
 * the new details and proposes up to two acts, one for the contact and one for the note. Both acts
 * show the lead's page with its id, which is how `justAdded` finds the lead again for a second
 * correction.
 */
import type { Lead } from '../../../model/leads/lead'
import type { NewLead } from '../../../model/leads/methods'
import { act, type Found, type Proposal, undoBy, type Work } from '../../kernel/skill'
import { linkTo } from './find-lead'
import { noteSeen, undoOfLead, undoOfNote } from './undo-of-lead'

/** The lead that was last added here, or corrected since. */
export async function justAdded(work: Work): Promise<Lead | undefined> {
  const [done] = await work.ask('vexo.done', work.thread)
  // A correction carries the id of the lead in `show`. An addition is looked up by the phone or
  // email on its card instead, and the first lead found is taken.
  if (done && CORRECTS.has(done.fn)) return work.ask('leads.lead.get', String(done.show?.params.id))
  const reached = done?.details.find(({ k }) => k === 'Phone' || k === 'Email')?.v
  return done?.fn === 'leads.add' && reached ? (await work.ask('leads.find.list', reached))[0] : undefined
}
/**
 * Has to name each function that `leadCorrected` proposes, or a correction of a correction finds
 * no lead.
 */
const CORRECTS = new Set(['leads.contact.save', 'legacy:apiAddNote', 'leads.note.edit'])

/** "New lead Rahim, 01711000001" (done), "no, 01711000002": nobody takes a lead away again, so that one is changed. */
export async function leadCorrected(
  work: Work,
  lead: Lead,
  { name, phone, email = '', business = '', note }: Omit<NewLead, 'channel'>,
): Promise<Found | Proposal> {
  const show = { page: 'leads.lead', params: { id: lead.id } } as const
  // An email or business that isn't given counts as empty, so a lead that has one shows it as
  // changing to "None".
  const changed = [
    { k: 'Name', was: lead.name, now: name },
    { k: 'Business', was: lead.biz, now: business },
    { k: 'Phone', was: lead.phone, now: phone },
    { k: 'Email', was: lead.email, now: email },
  ].filter(({ was, now }) => was !== now)
  // Page and website are handed over as they stand, beside the four fields that can be corrected.
  const contact = { name, phone, email, business, page: lead.page, website: lead.website }
  const title = `Correct the lead ${lead.name}`
  const contacts = changed.length
    ? [
        act('leads.contact.save', [lead.id, contact], {
          title,
          details: changed.map(({ k, was, now }) => ({ k, v: `${was || 'None'} → ${now || 'None'}` })),
          show,
          undo: undoOfLead(lead.id, ['name', 'biz', 'phone', 'email']),
        }),
      ]
    : []
  // what was noted as it was added stays, and a note beside it says what is right
  const noted = (await work.ask('legacy:apiHistory', lead.id)).findLast(({ id }) => id)
  // The detail of the last history entry with an id, or the lead's own notes where there is none.
  const before = noted?.detail ?? lead.notes
  const told = { title, details: [{ k: 'Note', v: `${before || 'None'} → ${note}` }], show }
  // Nothing for a missing or equal note; an edit where the history has an entry to change; a new
  // note otherwise. The edit states the text it expects to find, and its undo expects the new one.
  const notes =
    !note || note === before
      ? []
      : noted?.id
        ? [
            act('leads.note.edit', [lead.id, noted.id, note], {
              ...told,
              seen: noteSeen(lead.id, noted.id, before),
              undo: {
                ...undoBy('leads.note.edit', [lead.id, noted.id, before]),
                seen: noteSeen(lead.id, noted.id, note),
              },
            }),
          ]
        : [
            act('legacy:apiAddNote', [lead.id, note], {
              ...told,
              undo: undoOfNote(lead.id, note),
            }),
          ]
  const acts = [...contacts, ...notes]
  // Without any act the answer says that nothing can be changed, and links to the lead.
  return acts.length
    ? { acts, isWritten: true }
    : { text: `I can’t change that on ${linkTo(work, lead)}, who is added already.`, isWritten: true }
}
