/*
 * Answers what a sender asks about issued documents: a filtered page of them, counts by kind, how
 * far one has got and who received it. Documents are read through call.seen, which limits them to
 * what the caller may see. Reading progress lies in the copies, and for one document those are
 * narrowed by followedCopies, so its figures can differ between two callers.
 */
import { dayBegins } from '../../../model/dates'
import { checkLink } from '../../../model/letters/check-link'
import {
  DOC_KIND_LABELS,
  type RegisterAsked,
  type RegisterEntry,
  type SendDetail,
  type SendRecipient,
  type SentKind,
} from '../../../model/letters/sending'
import type { Page, PageAsked } from '../../../model/page'
import type { ReadCall } from '../../kernel/call'
import { staffIds } from '../../kernel/staff-ids'
import type { Rec } from '../../kernel/store/kind'
import type { Where } from '../../kernel/store/where'
import { departmentNames, everyone } from '../../people'
import { isLetterAdmin } from '../rights'
import { Copies, copyId, type IssuedDocument, IssuedDocuments } from './issued-documents'
import { signatureOn } from './letter-signatures'
import { followedCopies, managesSending, openCopies } from './reach'

/**
 * This and the next filter split the register without overlap: whatever isn't a letter counts as a
 * file, policies and notices included.
 */
const LETTERS: Where<IssuedDocument> = { kind: 'letter' }
const FILES: Where<IssuedDocument> = { kind: { not: 'letter' } }
/**
 * The list and the counts share this filter, so that they agree. sendDetail does without it and
 * looks at the status itself.
 */
const STANDING: Where<IssuedDocument> = { status: 'issued' }

/** Everything that stands, as far as the caller may see it. */
export function register(
  call: ReadCall,
  { q, show, letter, from, to, ...asked }: RegisterAsked,
): Page<RegisterEntry> {
  // The last day is included in full: endOf turns it into 17:59:59.999 UTC, the last millisecond
  // of that day in Dhaka. What is left in asked after the filters were taken out is the paging.
  const { items, next } = call.seen(IssuedDocuments).page({
    where: {
      ...STANDING,
      ...(show === 'letters' && LETTERS),
      ...(show === 'files' && FILES),
      'letter.name': letter,
      ...(q && holding(call, q)),
      at: { from: from && dayBegins(from), to: to && endOf(to) },
    },
    by: 'at',
    down: true,
    ...asked,
  })
  return { items: items.map(document => entryOf(call, document)), next }
}

/** Those that hold the words, and the letters to whoever has a staff ID like that. */
function holding(call: ReadCall, typed: string): Where<IssuedDocument> {
  // Only the comparison with staff IDs uses this form; the store gets the words as typed. “emp04”
  // finds each ID that contains it, while “emp” has no digit and looks at no IDs.
  const part = typed.trim().toLowerCase()
  // what all IDs begin with, such as “EMP”, names nobody
  const people = /\d/.test(part)
    ? [...staffIds(call)].flatMap(([person, id]) => (id.toLowerCase().includes(part) ? person : []))
    : []
  // A hit in either place is enough. Where no ID matches, the search by words stands alone.
  return people.length ? { any: [{ typed }, { personId: { in: people } }] } : { typed }
}

export function registerCounts(call: ReadCall) {
  const issued = call.seen(IssuedDocuments)
  const kinds = issued
    .totals(['letter.name'], { where: { ...STANDING, ...LETTERS } })
    .map(({ 'letter.name': name, count }) => ({ name: String(name), count }))
    .sort((one, other) => one.name.localeCompare(other.name))
  // The total is summed from the list, so the two can't disagree: kinds with 3 and 5 letters give
  // 8.
  return {
    letters: kinds.reduce((sum, { count }) => sum + count, 0),
    kinds,
    files: issued.count({ ...STANDING, ...FILES }),
  }
}

/** Days of the company begin and end in Dhaka. */
const endOf = (day: string) => new Date(`${day}T23:59:59.999+06:00`).toISOString()

function entryOf(call: ReadCall, document: Rec<IssuedDocument>): RegisterEntry {
  const { id, ref, at, kind, title, by, needsAck, recipients, personId, letter } = document
  const { nameOf } = everyone(call)
  const entry = {
    id,
    ref,
    at,
    kind,
    kindName: DOC_KIND_LABELS[kind],
    title,
    by: nameOf(by),
    ...(by === call.me.id && { mine: true as const }),
    needsAck,
    recipients,
  }
  // Files end here. What follows needs a personId, which sendFile leaves empty.
  if (!letter) return entry
  // A letter has a single reader, so the copy's id follows from the entry. Without a copy both
  // times are empty.
  const { seen = '', acked = '' } = call.records(Copies).get(copyId(id, personId)) ?? {}
  const { template, name, answers, signedBy, verify } = letter
  // The template's key and name replace the general kind and its label, so they have to come after
  // the spread.
  return {
    ...entry,
    kind: template,
    kindName: name,
    personId,
    person: nameOf(personId),
    staffId: staffIds(call).get(personId) ?? '',
    seen,
    acked,
    answers,
    signedBy,
    signature: signatureOn(call, document),
    verify: verify && checkLink(call.office.settings.origin, verify),
  }
}

export function sendDetail(call: ReadCall, id: string): SendDetail {
  const issued = call.seen(IssuedDocuments).need(id)
  const { kind, at, by, needsAck, archived, status } = issued
  // Finished copies count even for people who have left, open ones don't. Of 10 copies with 6 done
  // and 1 of the other 4 belonging to somebody who left, this gives 6 of 9, so the figures can
  // still meet.
  const done = call.records(Copies).count({ ...followedCopies(call, issued), isDone: true })
  return {
    id,
    kind: kind as SentKind,
    at,
    sentBy: everyone(call).nameOf(by),
    needsAck,
    archived,
    recipients: done + openCopies(call, issued).length,
    done,
    canArchive: managesSending(call, issued),
    canWithdraw: isLetterAdmin(call) && status === 'issued',
  }
}

/** Who got it; those who haven't read it come first. */
export function sendRecipients(call: ReadCall, id: string, asked: PageAsked): Page<SendRecipient> {
  // The document has to be visible to the caller before its copies are looked up; the filter then
  // leaves those that the caller follows.
  const where = followedCopies(call, call.seen(IssuedDocuments).need(id))
  const { items, next } = call.records(Copies).page({ where, by: 'isDone', ...asked })
  const { byId, nameOf } = everyone(call)
  const departments = departmentNames(call)
  // People who left are listed with a mark even if their copy is open, so there can be more rows
  // here than recipients in sendDetail.
  return {
    items: items.map(({ personId, seen, acked, reminded }) => ({
      personId,
      name: nameOf(personId),
      team: (byId.get(personId)?.departmentIds ?? [])
        .flatMap(department => departments.get(department) ?? [])
        .join(', '),
      seen,
      acked,
      reminded: Boolean(reminded),
      hasLeft: byId.get(personId)?.status === 'Left',
    })),
    next,
  }
}
