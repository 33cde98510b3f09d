import { todayBd } from '../../../model/dates'
import { type FileSend, isAmong, type SentKind } from '../../../model/letters/sending'
import { fileDocument } from '../../documents'
import type { ChangeCall } from '../../kernel/call'
import { keepFile } from '../../kernel/files/keep-file'
import type { ReceivedFile } from '../../kernel/files/receive-file'
import { refuse } from '../../kernel/refusal'
import { deliver } from './copies'
import { IssuedDocuments } from './issued-documents'
import { isDocsAdmin, recipientsFor } from './reach'
import { nextReference } from './reference'

const CODES: Record<SentKind, string> = { policy: 'POL', notice: 'NTC', file: 'FIL' }

/** Sends a file to many at once, under one number. */
export function sendFile(call: ChangeCall, sending: Omit<FileSend, 'file'>, received: ReceivedFile) {
  const { title, note, kind, needsAck, audience } = sending
  const { people } = recipientsFor(call)
  const chosen = people.filter(person => isAmong(audience, person)).map(({ id }) => id)
  if ('people' in audience && chosen.length < new Set(audience.people).size)
    refuse('You can only send documents to people you answer for.', 'forbidden')
  if (!chosen.length) refuse('Choose who gets it.')

  const ref = nextReference(call, CODES[kind])
  const toAll = 'everyone' in audience && isDocsAdmin(call)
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
    recipients: chosen.length,
    file: '',
    status: 'issued',
    archived: false,
  })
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
  deliver(call, issued.id, chosen)
  return { sent: chosen.length, refs: [ref] }
}

/** The document among all that the company keeps. */
export const paperOf = (issued: string) => `issued.${issued}`
