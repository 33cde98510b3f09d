import {
  CUSTOM_LETTER,
  type RequestableLetter,
  type LetterRequest as ShownRequest,
} from '../../../model/letters/requests'
import type { Page, PageAsked } from '../../../model/page'
import { upperFirst } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import { kind, type Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { checkDecision, everyone, withRole } from '../../people'
import { area, isLetterAdmin } from '../rights'
import { letterTemplates } from '../templates/templates'

/** People are named by id. */
interface LetterRequest {
  personId: string
  template: string
  templateName: string
  details: Record<string, string>
  note: string
  at: string
  status: ShownRequest['status']
  ref: string
  reason: string
  decidedBy: string
  /** when it was answered or taken back; when it was asked until then */
  settledAt: string
}

export const LetterRequests = kind<LetterRequest>('letter_request', {
  area: 'docs',
  seenBy: call => (isLetterAdmin(call) ? {} : { personId: call.me.id }),
  scoped: true,
  personal: ['details', 'note', 'reason'],
  history: true,
  columns: ['personId', 'status', 'at', 'settledAt'],
  indexes: [['status', 'at'], ['settledAt'], ['personId', 'at']],
  about: 'personId',
})

const DAY = 86_400_000
const SHOWN_DAYS = 60
const OWN_SHOWN_DAYS = 14

/** Those that the caller's company lets its people ask for. */
export const requestableLetters = (call: ReadCall): RequestableLetter[] => [
  ...letterTemplates(call)
    .filter(({ opts, hidden }) => opts.requestable && !hidden)
    .map(({ key, name, descr, asks }) => ({ key, name, descr, asks })),
  CUSTOM_LETTER,
]

export function askForLetter(call: ChangeCall, key: string, given: Record<string, string>, note: string) {
  const letter = requestableLetters(call).find(one => one.key === key) ?? refuseUnseen()
  const details = Object.fromEntries(letter.asks.map(ask => [ask.key, (given[ask.key] ?? '').trim()]))
  if (key === CUSTOM_LETTER.key && (details.what ?? '').length < 4)
    refuse('Say in a few words what you need.')
  const at = call.now.toISOString()
  const request = call.records(LetterRequests).add({
    personId: call.me.id,
    template: key,
    templateName: letter.name,
    details,
    note,
    at,
    status: 'pending',
    ref: '',
    reason: '',
    decidedBy: '',
    settledAt: at,
  })
  notify(call, {
    to: withRole(call, 'admin', area, 'change'),
    kind: 'documents',
    event: 'docs.asked',
    text: `${call.me.name} asks for ${letterName(request)}`,
    link: 'docs.sent?tab=requests',
  })
}

export function cancelRequest(call: ChangeCall, id: string) {
  const { personId, status } = call.records(LetterRequests).need(id)
  if (personId !== call.me.id) refuseUnseen()
  if (status !== 'pending') refuse('This request has been answered or taken back.', 'stale')
  settle(call, id, { status: 'cancelled' })
}

/** Nobody is left who could read the answer; what a leaver needs is among the letters due. */
export function closeRequestsOf(call: ChangeCall, personId: string) {
  for (const { id } of call.records(LetterRequests).find({ personId, status: 'pending' }))
    settle(call, id, { status: 'cancelled' })
}

export function declineRequest(call: ChangeCall, id: string, reason: string) {
  const request = call.records(LetterRequests).need(id)
  answer(call, request, { status: 'declined', reason })
  tellAsker(call, request, `${upperFirst(letterName(request))} was declined: ${reason}`)
}

/** Others may get the same letter along with whoever asked for it, who is told of the answer and returned. */
export function answerWithLetter(call: ChangeCall, id: string, letters: { personId: string; ref: string }[]) {
  const request = call.records(LetterRequests).need(id)
  const letter = letters.find(({ personId }) => personId === request.personId)
  if (!letter) refuse('This letter is for somebody else than who asked for it.')
  answer(call, request, { status: 'issued', ref: letter.ref })
  tellAsker(call, request, `${upperFirst(letterName(request))} is in My documents`)
  return request.personId
}

function answer(call: ChangeCall, request: Rec<LetterRequest>, changes: Partial<LetterRequest>) {
  const { id, status, personId } = request
  const { by } = checkDecision(call, request, { waits: status === 'pending', about: personId })
  settle(call, id, { ...changes, decidedBy: by })
}

const settle = (call: ChangeCall, id: string, changes: Partial<LetterRequest>) =>
  call.records(LetterRequests).change(id, { ...changes, settledAt: call.now.toISOString() }, changes.reason)

const tellAsker = (call: ChangeCall, { personId }: LetterRequest, text: string) =>
  notify(call, { to: personId, kind: 'documents', event: 'docs.answered', text, link: 'docs.inbox' })

export const letterName = ({ template, templateName, details }: LetterRequest) =>
  template === CUSTOM_LETTER.key ? `a letter: ${details.what}` : `the letter “${templateName}”`

/** What was answered or taken back lately; what waits is among what waits for the caller. */
export function settledRequests(call: ReadCall, asked: PageAsked): Page<ShownRequest> {
  const since = new Date(call.now.getTime() - SHOWN_DAYS * DAY).toISOString()
  const { items, next } = call.seen(LetterRequests).page({
    where: { status: { in: ['issued', 'declined', 'cancelled'] }, settledAt: { from: since } },
    by: 'settledAt',
    down: true,
    ...asked,
  })
  return { items: items.map(shownRequest(call)), next }
}

/** Those that wait, and what became of the latest ones. */
export function ownRequests(call: ReadCall): ShownRequest[] {
  const since = new Date(call.now.getTime() - OWN_SHOWN_DAYS * DAY).toISOString()
  return call
    .records(LetterRequests)
    .find(
      { personId: call.me.id, any: [{ status: 'pending' }, { at: { from: since } }] },
      { by: 'at', down: true },
    )
    .map(shownRequest(call))
}

export function shownRequest(call: ReadCall) {
  const { nameOf } = everyone(call)
  return (request: Rec<LetterRequest>): ShownRequest => {
    const { id, personId, template, templateName, details, note, at, status, ref, reason, decidedBy } =
      request
    return {
      id,
      personId,
      person: nameOf(personId),
      template,
      templateName,
      custom: template === CUSTOM_LETTER.key,
      details,
      note,
      at,
      status,
      ref,
      reason,
      decidedBy: nameOf(decidedBy),
    }
  }
}
