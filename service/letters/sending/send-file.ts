/*
 * Issues one file to a chosen audience: it picks the people, takes a number, adds the register
 * entry, keeps and files the document and hands out the copies. The refusals for the audience come
 * before the number is taken. The entry's id ties the parts together, as it owns the kept file,
 * gives the filed document its id and leads the copies.
 */
import { todayBd } from '../../../model/dates'
import type { TakenReference } from '../../../model/letters/reference'
import { type FileSend, isAmong, SENT_KINDS, type SentKind } from '../../../model/letters/sending'
import { fileDocument } from '../../documents'
import type { ChangeCall } from '../../kernel/call'
import { keepFile } from '../../kernel/files/keep-file'
import type { ReceivedFile } from '../../kernel/files/receive-file'
import { refuse } from '../../kernel/refusal'
import { takeReferences } from '../numbers/references'
import { isLetterAdmin } from '../rights'
import { deliver } from './copies'
import { IssuedDocuments } from './issued-documents'
import { recipientsFor } from './reach'

/**
 * The Record type asks for a code for each kind, so a new kind without one doesn't compile.
 */
const CODES: Record<SentKind, string> = { policy: 'POL', notice: 'NTC', file: 'FIL' }

const numberFor = (call: ChangeCall, kind: SentKind) => {
  const [taken] = takeReferences(call, { template: kind, name: SENT_KINDS[kind], code: CODES[kind] }, 1)
  return (taken as TakenReference).ref
}

/** Sends a file to many at once, under one number. */
export function sendFile(call: ChangeCall, sending: Omit<FileSend, 'file'>, received: ReceivedFile) {
  const { title, note, kind, needsAck, audience } = sending
  const { people } = recipientsFor(call)
  // Picked from those the caller may reach, so “everyone” from a manager means the people they
  // answer for. Ids out of reach drop out and show in the next check: 3 different ids with 2 in
  // reach give 2 < 3 and are refused.
  const chosen = people.filter(person => isAmong(audience, person)).map(({ id }) => id)
  if ('people' in audience && chosen.length < new Set(audience.people).size)
    refuse('You can only send documents to people you answer for.', 'forbidden')
  if (!chosen.length) refuse('Choose who gets it.')

  const ref = numberFor(call, kind)
  // Also decides the access below, and recipientsOf names nobody for such a file.
  const toAll = 'everyone' in audience && isLetterAdmin(call)
  const issued = call.records(IssuedDocuments).add({
    ref,
    kind,
    title,
    note,
    at: call.now.toISOString(),
    by: call.me.id,
    needsAck,
    personId: '',
    toAll,
    isPrivate: false,
    tellsPay: false,
    words: SENT_KINDS[kind],
    recipients: chosen.length,
    file: '',
    status: 'issued',
    archived: false,
  })
  // The kept file names the entry as its owner, so the entry is added first with an empty file and
  // gets the id afterwards.
  const { id: file } = keepFile(call, received, { owner: `${IssuedDocuments.name}:${issued.id}` })
  call.records(IssuedDocuments).change(issued.id, { file })
  fileDocument(call, {
    id: paperOf(issued.id),
    type: kind === 'policy' ? 'policy' : 'other',
    title: `${title} (${ref})`,
    personId: '',
    access: toAll ? 'everyone' : 'hr',
    module: 'docs',
    issued: todayBd(call.now),
    file,
  })
  // The same list that gave the entry its number of recipients.
  deliver(call, issued.id, chosen)
  return { sent: chosen.length, refs: [ref], documents: [issued.id] }
}

/** The document among all that the company keeps. */
export const paperOf = (issued: string) => `issued.${issued}`
