/*
 * Changes what is known of a lead after it came in: notes, contact details, logged calls, the time
 * of the next call and, at the end, its erasure. Contact details and a moved call go through
 * changeLead and can be undone by its key; notes, corrected calls and erasure write to the store
 * directly and tell the sales team themselves. The methods read a record before they write, and
 * their later steps lean on that earlier reading for what stood there before.
 */
import { dayBegins, hourLabel } from '../../../model/dates'
import { OUTCOMES, type Outcome } from '../../../model/leads/call-log'
import { ERASED, isCancelled, type LeadHistoryEntry } from '../../../model/leads/lead'
import type { LeadContact } from '../../../model/leads/methods'
import { bdPhoneDigits } from '../../../model/phone'
import { eraseFieldValues } from '../../fields'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { keepErased } from '../../kernel/deletions'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { forgetTold } from '../../notify'
import { everyone } from '../../people'
import { LeadCalls, LeadHistory, Leads, type StoredEntry, type StoredLead } from '../leads'
import { salesSetup } from '../setup/sales-setup'
import { checkRunsSales, runsSales } from '../sight'
import {
  changeLead,
  LeadUndos,
  linkToLead,
  nowOf,
  openLead,
  seenLead,
  tellHistory,
  tellOfEnd,
  tellSales,
} from './change-lead'
import { countCall } from './count-call'
import { dayAndTime } from './funnel'
import { detailOf } from './handed'
import { readCallsAnew } from './read-calls-anew'

const entryView =
  (call: ReadCall) =>
  (entry: Rec<StoredEntry>): LeadHistoryEntry => {
    // The id goes out with notes that the caller may change, and with no other line, so a screen
    // can tell by it where to offer editing.
    const { id, at, by, from, what } = entry
    return {
      ...{ at, what, detail: detailOf(call, entry), who: from || everyone(call).nameOf(by) },
      ...(isOwnNote(call, entry) && { id }),
    }
  }

/** Written by the caller, or theirs to change as they run sales. */
const isOwnNote = (call: ReadCall, { isNote, by }: StoredEntry) =>
  isNote && (by === call.me.id || runsSales(call))

/** Everything that happened to a lead, oldest first. */
export const historyOf = (call: ReadCall, id: string) =>
  call
    .records(LeadHistory)
    .find({ lead: seenLead(call, id).id }, { by: 'at' })
    .map(entryView(call))

export function addNote(call: ChangeCall, id: string, text: string) {
  const lead = seenLead(call, id)
  const note = tellHistory(call, id, { what: 'Note', detail: text, isNote: true })
  // Written past changeLead on purpose of effect: a note makes no undo key, and the lead merely
  // remembers that it has notes and when the latest was added.
  call.records(Leads).change(id, { hasNotes: true, notedAt: note.at })
  tellSales(call, [lead.owner])
  return entryView(call)(note)
}

function ownNote(call: ChangeCall, lead: string, id: string) {
  seenLead(call, lead)
  const note = call.records(LeadHistory).get(id)
  // The note has to belong to the lead that was named, as the right to see was checked for that
  // lead alone. A note of another lead is answered as if it were gone.
  if (!note?.isNote || note.lead !== lead) return refuse('This note is gone already.', 'stale')
  if (!isOwnNote(call, note)) refuse('Only whoever wrote a note changes it.', 'forbidden')
  return note
}

export function editNote(call: ChangeCall, lead: string, id: string, detail: string) {
  // Holds the text from before the change, which the history line below quotes when somebody
  // else's note is edited.
  const note = ownNote(call, lead, id)
  call.records(LeadHistory).change(id, { detail, what: 'Note (edited)' })
  // it goes on standing under the name of whoever wrote it
  if (note.by !== call.me.id)
    tellHistory(call, lead, { what: 'Somebody else’s note changed', detail: `It said: ${note.detail}` })
  tellSales(call, [seenLead(call, lead).owner])
}

export function removeNote(call: ChangeCall, lead: string, id: string) {
  // Who wrote it has to be read before the note is removed, as the line about somebody else's note
  // depends on it.
  const { by } = ownNote(call, lead, id)
  call.records(LeadHistory).remove(id)
  if (by !== call.me.id) tellHistory(call, lead, { what: 'Somebody else’s note removed', detail: '' })
  readCallsAnew(call, lead)
  tellSales(call, [seenLead(call, lead).owner])
}

/** Calls and messages go to these: no two leads share one. */
export function saveContact(call: ChangeCall, id: string, { business: biz, ...contact }: LeadContact) {
  const lead = seenLead(call, id)
  if (lead.isErased) refuse('The personal details of this lead were erased.')
  const fields = { ...contact, biz }
  // Compared under the stored names, hence biz for business. If nothing differs, the method ends
  // early and leaves neither a history line nor an undo key.
  const changed = (Object.keys(fields) as (keyof typeof fields)[]).filter(key => fields[key] !== lead[key])
  if (!changed.length) return { same: true as const }
  // A phone number or email that stayed the same counts as empty here. Otherwise a lead that
  // shares its number with another one already could not even have its name corrected.
  const typed = (key: 'phone' | 'email') => (changed.includes(key) ? fields[key] : '')
  const other = sameAs(call, { phone: typed('phone'), email: typed('email') }, id)
  if (other) refuse('Another lead has this phone number or email already.')
  const was = changed.map(key => `${LABELS[key]}: ${lead[key] || 'none'}`).join(' · ')
  const { undo } = changeLead(call, lead, fields, [
    { what: 'Contact details changed', detail: `Before: ${was}` },
  ])
  return { undo }
}

export const LABELS = {
  name: 'name',
  phone: 'phone',
  email: 'email',
  biz: 'business',
  page: 'page',
  website: 'website',
}

/** Another lead of the same person, whoever works it: of a customer who left and came back, the new one. */
export function sameAs(call: ReadCall, contact: Pick<StoredLead, 'phone' | 'email'>, except = '') {
  const known = leadsOf(call, contact, except)
  // A lead that isn't cancelled wins over those that are; if all of them are cancelled, the last
  // one found is taken, and with none found the answer is undefined.
  return known.find(lead => !isCancelled(lead)) ?? known.at(-1)
}

function leadsOf(call: ReadCall, { phone, email }: Pick<StoredLead, 'phone' | 'email'>, except: string) {
  const [phoneKey, emailKey] = [bdPhoneDigits(phone), email.trim().toLowerCase()]
  // A phone number counts if its key has exactly ten digits, an email if anything is left after
  // trimming. Each is looked for as the main key and among the other keys of a lead. With neither
  // there is no search at all, so two leads without contact details are not taken for the same
  // person.
  const ways = [
    ...(phoneKey.length === 10 ? [{ phoneKey }, { otherKeys: { has: phoneKey } }] : []),
    ...(emailKey ? [{ emailKey }, { otherKeys: { has: emailKey } }] : []),
  ]
  return ways.length ? call.records(Leads).find({ any: ways, id: { not: except } }) : []
}

/** What was logged stays in its history; nobody is told again. */
export function correctCall(
  call: ChangeCall,
  id: string,
  k: number,
  { outcome, note }: { outcome?: Outcome | undefined; note: string },
) {
  const lead = seenLead(call, id)
  const made = call.records(LeadCalls).first({ lead: id, k }) ?? refuse('This call was taken back.', 'stale')
  const text = outcome ? OUTCOMES[outcome] : made.outcome
  // The call is taken out as it was and put back as it is now, so both steps are needed. When an
  // answered call turns out unanswered, calls go down by one and up again, while the answered ones
  // go down by one and stay there. The new outcome counts as answered if its text starts with ✓.
  countCall(call, made, -1)
  const corrected = call
    .records(LeadCalls)
    .change(made.id, { outcome: text, note, isReached: text.startsWith('✓') })
  countCall(call, corrected, 1)
  // The lead carries a copy of its latest call. Correcting call 2 of 5 leaves that copy alone;
  // correcting call 5 has to renew it.
  if (k === lead.callsMade)
    call
      .records(Leads)
      .change(id, { lastOutcome: text, lastCall: { k, when: made.when, outcome: text, note } })
  readCallsAnew(call, id)
  const entries = call.records(LeadHistory).find({ lead: id }, { by: 'at' })
  // The line is found by its exact words, so they have to match those under which the call was
  // logged. If none matches, the correction is still written as a line of its own.
  const entry = entries.find(({ what }) => what === `Call ${k} logged`)
  if (entry) call.records(LeadHistory).change(entry.id, { detail: [text, note].filter(Boolean).join(' · ') })
  tellHistory(call, id, {
    what: `Call ${k} corrected`,
    detail: `It said: ${[made.outcome, made.note].filter(Boolean).join(' · ')}`,
  })
  tellSales(call, [lead.owner])
}

/** At a time on which both agreed: also on a day off, but within calling hours. */
export function callLater(call: ChangeCall, id: string, at: string) {
  const lead = openLead(call, id)
  const { startHour, stopHour } = salesSetup.get(call).rules
  // Turns the time of day into hours with a fraction: 17:30 becomes 17.5. With a stop hour of 17
  // that is refused, while 17:00 itself still passes.
  const hour = Number(at.slice(11, 13)) + Number(at.slice(14, 16)) / 60
  if (at <= nowOf(call)) refuse('That time has passed. Choose a later one.')
  if (hour < startHour || hour > stopHour)
    refuse(
      `Calls are made from ${hourLabel(startHour)} to ${hourLabel(stopHour)}. Choose a time within them.`,
    )
  return changeLead(call, lead, { followUp: at, doBy: at }, [
    { what: 'Call moved', detail: `To ${dayAndTime(at)}` },
  ])
}

/** For a prospect who asked for it; who they were as an earlier customer goes as well. */
export function eraseLead(call: ChangeCall, id: string, reason: string) {
  checkRunsSales(call)
  const lead = seenLead(call, id)
  // The whole list is made before the first lead is forgotten. forgetLead empties phone and email,
  // and by these the other leads of the same person are found.
  for (const one of [lead, ...leadsOf(call, lead, id)]) {
    forgetLead(call, one, reason)
    if (!one.closed)
      tellOfEnd(call, one.owner, 'One of your leads is gone: they asked us to erase their personal details')
    keepErased(call, 'lead', [one.id])
  }
}

/** Where an older copy brought them back. */
export function eraseLeadAgain(call: ChangeCall, id: string) {
  const lead = call.records(Leads).get(id)
  // One that is erased already is left as it is, so running this again adds no second line to its
  // history.
  if (lead && !lead.isErased) forgetLead(call, lead, 'Once more, as an older copy had brought them back')
}

/** Who they were goes, what is counted stays. */
function forgetLead(call: ChangeCall, lead: Rec<StoredLead>, reason: string) {
  const { id } = lead
  // Undo records keep earlier values of the fields, such as a name or phone number from before
  // saveContact. Left in place, they would still hold what is to go and could bring it back.
  for (const undo of call.records(LeadUndos).find({ lead: id })) call.records(LeadUndos).erase(undo.id)
  for (const made of call.records(LeadCalls).find({ lead: id }))
    call.records(LeadCalls).change(made.id, { note: '' })
  for (const entry of call.records(LeadHistory).find({ lead: id })) call.records(LeadHistory).erase(entry.id)
  call.records(Leads).change(id, {
    ...{ name: ERASED, phone: '', email: '', biz: '', website: '', page: '', notes: '', profile: {} },
    ...{ hasNotes: false, notedAt: '', isErased: true, closed: true, doBy: '', followUp: '' },
    otherKeys: undefined,
    ...(lead.lastCall && { lastCall: { ...lead.lastCall, note: '' } }),
  })
  // Has to come after the old history is erased, or it would go along with it.
  tellHistory(call, id, { what: 'Personal details erased', detail: reason })
  eraseFieldValues(call, 'lead', id)
  // what told of them says their name
  forgetTold(call, linkToLead(id))
  // The record that was read at the start still has the name and contact details which the store
  // has lost by now; whoever listens to the event gets them as traces to look for.
  const { name, phone, email, cameIn } = lead
  const known = { traces: [id, name, phone, email], since: dayBegins(cameIn.slice(0, 10)) }
  call.tell('lead.erased', { lead: id, known })
  tellSales(call, [lead.owner])
}
