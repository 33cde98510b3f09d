/*
 * Offers two ways back for an event in the minute book: taking away the signature alone, or
 * undoing the whole decision. For each, plan tells the user what will happen, what stays and what
 * blocks it, and run carries it out. Undoing a decision restores the book from the changes stored
 * with the event, then withdraws papers, certified copies and filings. The event itself stays,
 * marked as undone.
 */
import { KEEPS_BOOK } from '../../../model/secretarial/rights'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Module } from '../../kernel/module'
import { checkRight } from '../../kernel/rights'
import { laterDecision, takeBack } from '../book/change-book'
import { dropFilings } from '../book/filings'
import { Events, Holdings, type StoredEvent } from '../book/records'
import { closeEvent } from '../minutes/close-event'
import { tellOfMeeting } from '../minutes/tell-of-meeting'
import { eventLink } from '../papers/event-link'
import { withdrawPaper, withdrawPapersOf } from '../papers/file-paper'
import { Papers } from '../papers/papers'
import { forgetLaterEffects } from './apply-decisions'

export const undo: Module['undo'] = {
  'cosec.signed': {
    plan(call, id) {
      const event = keptEvent(call, id)
      // The status is looked at last, so its message replaces the one about circulars when both
      // apply.
      return {
        ...planOf(call, event),
        will: [
          'Show the minutes as waiting for the chair to sign',
          'Withdraw the signed scan, if one was filed',
        ],
        stays: ['The decisions, and what they changed in the company book', 'The minutes and their number'],
        ...(event.kind === 'circular' && {
          blocked: 'This has no minutes to sign. Undo the decision instead.',
        }),
        ...(event.status !== 'signed' && { blocked: CHANGED }),
      }
    },
    run(call, id, reason) {
      // Signed scans that are void already are passed over, and the other papers of the event stay
      // filed.
      for (const paper of call.records(Papers).find({ eventId: id }))
        if (paper.kind === 'signed' && !paper.void) withdrawPaper(call, paper.id, reason)
      call.records(Events).change(id, { status: 'held', signedBy: '' }, reason)
    },
  },
  'cosec.decision': {
    plan(call, id) {
      const event = keptEvent(call, id)
      const { kind, changes, filings, status } = event
      const later = laterDecision(call, event)
      // A change without a before is a record that was added, here a line of holdings.
      const madeShares = changes.some(({ of, before }) => of === Holdings.name && !before)
      // When a later decision builds on this one, the plan names it. If the event is no longer
      // held or signed, that message takes its place, as it is spread in last.
      return {
        ...planOf(call, event),
        will: [
          ...(changes.length ? ['Put the company book back to what it was before'] : []),
          'Withdraw its papers, with their references',
          ...(certifiedCopiesOf(call, id).length
            ? ['Withdraw the certified copies that were made of it']
            : []),
          ...(filings.length ? ['Mark the filings it asked for as not needed'] : []),
          ...(kind === 'board' || kind === 'agm' ? ['Count it no longer as a meeting that was due'] : []),
        ],
        stays: [
          'Its place and number in the minute book, marked undone',
          ...(madeShares
            ? ['Its lines in the register of members, struck through: their numbers are never given again']
            : []),
        ],
        ...(later && { blocked: `The ${later.title} builds on it. Undo that first.` }),
        ...(!['held', 'signed'].includes(status) && { blocked: CHANGED }),
      }
    },
    run: undoDecision,
  },
}

const CHANGED = 'This has changed since. Open the minute book again.'

/**
 * Both plans read their event through here, so the right to keep the book is checked before
 * anything about it is shown.
 */
function keptEvent(call: ReadCall, id: string) {
  checkRight(call, KEEPS_BOOK)
  return call.records(Events).need(id)
}

/**
 * The owner can undo at once, and others have to ask.
 */
const planOf = (call: ReadCall, { title }: StoredEvent) => ({
  area: 'cosec',
  can: call.me.role === 'owner' ? ('now' as const) : ('ask' as const),
  title: `the ${title}`,
})

/**
 * The event is read once at the start, because its list of changes is needed for taking them back
 * and is emptied further down.
 */
function undoDecision(call: ChangeCall, id: string, reason: string) {
  const event = call.records(Events).need(id)
  forgetLaterEffects(call, event)
  takeBack(call, event.changes, reason)
  withdrawPapersOf(call, id, reason)
  for (const copy of certifiedCopiesOf(call, id)) closeEvent(call, copy.id, reason)
  dropFilings(call, id)
  // With its changes emptied, nothing is left here to be taken back a second time. The status has
  // to change before the loop below, which would otherwise count this event again.
  call.records(Events).change(id, { status: 'undone', changes: [], signedBy: '' }, reason)
  call.tell('meeting.undone', { event: eventLink(event) })
  // another of the same quarter or year counts in its place
  for (const other of call.records(Events).find())
    if (other.kind === event.kind && ['held', 'signed'].includes(other.status)) tellOfMeeting(call, other)
}

/**
 * Certified copies are events of their own that point back to the one they copy.
 */
const certifiedCopiesOf = (call: ReadCall, id: string) =>
  call
    .records(Events)
    .find()
    .filter(({ copyOf, status }) => copyOf === id && status === 'issued')
