import { shortDay } from '../../../model/dates'
import type { DocumentAsk, DocumentRequest } from '../../../model/documents/hub'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import { kind, type Rec } from '../../kernel/store/kind'
import { type Waits, waitsIn } from '../../kernel/waits'
import { notify } from '../../notify'
import { everyone, reachOf, withRole } from '../../people'
import { accessOf, documentKinds } from '../document-kinds'
import { managesDocuments } from '../reach'
import { LEAST } from '../seen-documents'

interface Request extends Omit<DocumentAsk, 'people'> {
  /** who is asked, and who asks */
  personId: string
  by: string
  at: string
  status: 'waiting' | 'done' | 'cancelled'
  /** what came as the answer */
  document: string
  /** the record of another module that the paper is for */
  need?: string
}

/** Papers that people are asked for. */
export const Requests = kind<Request>('document_request', {
  area: 'documents',
  personal: ['title', 'note'],
  history: true,
  columns: ['personId', 'by', 'status', 'at', 'need'],
  indexes: [
    ['personId', 'status', 'at'],
    ['by', 'status', 'at'],
    ['need', 'status'],
  ],
  about: 'personId',
})

/** Guests, among others, have no way to send one. */
const whoCanSend = (call: ReadCall) => new Set(withRole(call, 'member', 'docs', 'change'))

/** Whom the caller may ask: those they manage, or everybody else. */
export function askable(call: ReadCall) {
  const { list, nameOf } = everyone(call)
  const senders = whoCanSend(call)
  const reached = managesDocuments(call) ? undefined : new Set(reachOf(call)?.in)
  return list
    .filter(({ id, signIn }) => signIn && id !== call.me.id && senders.has(id))
    .filter(({ id }) => !reached || reached.has(id))
    .map(({ id }) => ({ id, name: nameOf(id) }))
}

export function askForDocument(call: ChangeCall, ask: DocumentAsk) {
  const mayAsk = new Set(askable(call).map(({ id }) => id))
  if (ask.people.some(person => !mayAsk.has(person)))
    refuse('You can only ask people you manage.', 'forbidden')
  return requestDocument(call, ask)
}

/** Once it comes, `document.sent` tells the module that needs it. */
export function requestDocument(call: ChangeCall, { people, ...ask }: DocumentAsk & { need?: string }) {
  const label =
    documentKinds(call).find(({ key }) => key === ask.type)?.label ?? refuse('There is no such type.')
  const senders = whoCanSend(call)
  const without = people.find(person => !senders.has(person))
  if (without) refuse(`${everyone(call).nameOf(without)} has no access to Documents, so can’t send it.`)
  const title = ask.title || label
  const ids = [...new Set(people)].map(personId => {
    const at = call.now.toISOString()
    const request = call
      .records(Requests)
      .add({ ...ask, title, personId, by: call.me.id, at, status: 'waiting', document: '' })
    tellAsked(call, request, 'asks you for a document')
    return request.id
  })
  return { asked: ids.length, ...(ids.length === 1 && { id: ids[0] }) }
}

const tellAsked = (call: ChangeCall, { personId, title, due }: Request, what: string) =>
  notify(call, {
    to: personId,
    kind: 'documents',
    event: 'document.asked',
    text: `${call.me.name} ${what}: ${title}${due && `, by ${shortDay(due)}`}`,
    link: 'documents.hub',
  })

/** Who is asked already for what a record needs. */
export const askedFor = (call: ReadCall, need: string) =>
  call
    .records(Requests)
    .find({ need, status: 'waiting' })
    .map(({ personId }) => personId)

/** Whoever was asked for it has nothing left to send. */
export const cancelNeed = (call: ChangeCall, need: string) => cancelWaiting(call, { need })

/** Nobody waits for papers of somebody who left: what is still needed is asked of others. */
export const cancelRequestsTo = (call: ChangeCall, personId: string) => cancelWaiting(call, { personId })

function cancelWaiting(call: ChangeCall, which: { need: string } | { personId: string }) {
  for (const { id } of call.records(Requests).find({ ...which, status: 'waiting' }))
    call.records(Requests).change(id, { status: 'cancelled' })
}

export function cancelRequest(call: ChangeCall, id: string) {
  const request = call.records(Requests).need(id)
  if (request.by !== call.me.id) refuseUnseen()
  if (request.status === 'done') refuse(`${nameIn(call, request)} has sent it already.`, 'stale')
  call.records(Requests).change(id, { status: 'cancelled' })
}

/** The request that an upload of the caller answers. */
export function openRequest(call: ReadCall, id: string) {
  const request = call.records(Requests).need(id)
  if (request.personId !== call.me.id) refuseUnseen()
  // the back of a card comes after its front
  if (request.status === 'cancelled') refuse('Nobody waits for this any more.', 'stale')
  return request
}

export function answerRequest(
  call: ChangeCall,
  { id, by, title, type, status, need }: Rec<Request>,
  document: string,
) {
  if (need) call.tell('document.sent', { document, need })
  if (status === 'done') return
  const isSeen = withRole(call, LEAST[accessOf(type)], 'people').includes(by)
  call.records(Requests).change(id, { status: 'done', document })
  notify(call, {
    to: by,
    kind: 'documents',
    event: 'document.sent',
    text: `${call.me.name} sent what you asked for: ${title}`,
    link: isSeen ? `documents.hub?id=${document}` : 'documents.hub',
  })
}

/** A wrong or blurred answer was taken back, or deleted by whoever sorts: it is still owed. */
export function reopenRequest(call: ChangeCall, { by }: { by: string }, answers: string[]) {
  const requests = call.records(Requests)
  for (const request of requests.find({ personId: by, status: 'done' })) {
    if (!answers.includes(request.document)) continue
    requests.change(request.id, { status: 'waiting', document: '' })
    tellAsked(call, request, 'can’t use the file you sent, and asks you again')
  }
}

/** What waits for the caller until they upload it. */
export const waitingRequests: Waits<'document.request'> = waitsIn(Requests, {
  answeredBy: 'documents.upload',
  where: call => ({ personId: call.me.id, status: 'waiting' }),
  by: 'at',
  item(call) {
    const { nameOf } = everyone(call)
    return ({ by, title, note, due, at }) => ({
      title:
        by === call.me.id ? `Add a document: ${title}` : `${nameOf(by)} asks you for a document: ${title}`,
      sub: note,
      since: at,
      ...(due && { due }),
      from: { id: by, name: nameOf(by) },
      page: 'documents.hub',
      params: {},
      record: null,
    })
  },
})

export const requestsTo = (call: ReadCall): DocumentRequest[] =>
  waiting(call, { personId: call.me.id }).map(request => ({
    ...shown(request),
    by_name: request.by === call.me.id ? '' : everyone(call).nameOf(request.by),
  }))

export const requestsBy = (call: ReadCall): DocumentRequest[] =>
  waiting(call, { by: call.me.id }).map(request => ({
    ...shown(request),
    personName: nameIn(call, request),
  }))

const waiting = (call: ReadCall, whose: { personId: string } | { by: string }) =>
  call.records(Requests).find({ ...whose, status: 'waiting' }, { by: 'at' })

const shown = ({ id, title, due, note }: Rec<Request>) => ({ id, title, due, note })

const nameIn = (call: ReadCall, { personId }: Request) => everyone(call).nameOf(personId)
