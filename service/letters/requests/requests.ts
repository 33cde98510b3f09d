/*
 * Keeps each request for a letter from the asking to the answer. Requests come in through
 * `askForLetter`, for oneself, or `askToSign`, for a letter written to others; both end in
 * `addRequest`, which stores them as pending and tells the admins. They leave that state through
 * `settle`, which checks nothing itself: cancelling and closing look at the status first, while
 * declining and issuing pass through `answer` and its `checkDecision`. `shownRequest` turns the
 * stored ids into names for the lists.
 */
import {
  CUSTOM_LETTER,
  type RequestableLetter,
  type LetterRequest as ShownRequest,
} from '../../../model/letters/requests'
import type { IssuedLetter } from '../../../model/letters/sending'
import type { Page, PageAsked } from '../../../model/page'
import { upperFirst } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import { kind, type Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { checkDecision, everyone, withRole } from '../../people'
import { LETTER_FIELDS } from '../fields'
import { area, checkAddressees, isLetterAdmin } from '../rights'
import { issuableTemplate, letterTemplates } from '../templates/templates'

/** People are named by id. */
interface LetterRequest {
  /**
   * Whoever asked. The letter is for them too, unless `written` names another addressee.
   */
  personId: string
  template: string
  /**
   * The name at the time of asking; `letterName` uses it without looking up the template again.
   */
  templateName: string
  /**
   * Answers by the key of the question; `askToSign` leaves pay and private details out.
   */
  details: Record<string, string>
  /** of a letter that they wrote for somebody else, with another's signature */
  written?: { personId: string; fills: Record<string, string>; signerId: string }
  note: string
  at: string
  status: ShownRequest['status']
  /**
   * Empty until a letter is issued for the request.
   */
  ref: string
  reason: string
  decidedBy: string
  /** when it was answered or taken back; when it was asked until then */
  settledAt: string
}

export const LetterRequests = kind<LetterRequest>('letter_request', {
  area: 'docs',
  // An empty filter lets letter admins see all requests. `cancelRequest` reads through
  // `call.records` and so compares the asker itself.
  seenBy: call => (isLetterAdmin(call) ? {} : { personId: call.me.id }),
  scoped: true,
  personal: ['details', 'written', 'note', 'reason'],
  history: true,
  columns: ['personId', 'status', 'at', 'settledAt', 'written.personId'],
  indexes: [['status', 'at'], ['settledAt'], ['personId', 'at'], ['written.personId']],
  about: 'personId',
})

const DAY = 86_400_000
/**
 * Counted from `settledAt`, in the admins' list.
 */
const SHOWN_DAYS = 60
/**
 * Counted from `at`, the day of asking; what is still pending shows however old it is.
 */
const OWN_SHOWN_DAYS = 14

/** Those that the caller's company lets its people ask for. */
export const requestableLetters = (call: ReadCall): RequestableLetter[] => [
  ...letterTemplates(call)
    .filter(({ opts, hidden }) => opts.requestable && !hidden)
    .map(({ key, name, descr, asks }) => ({ key, name, descr, asks })),
  CUSTOM_LETTER,
]

export function askForLetter(call: ChangeCall, key: string, given: Record<string, string>, note: string) {
  // A letter that is hidden or can't be requested is refused just like a key that doesn't exist.
  const letter = requestableLetters(call).find(one => one.key === key) ?? refuseUnseen()
  // Goes by the letter's questions, not by what was given: other keys are dropped, and a missing
  // answer becomes an empty text.
  const details = Object.fromEntries(letter.asks.map(ask => [ask.key, (given[ask.key] ?? '').trim()]))
  // Counted after trimming, so “ ab ” has 2 characters and is refused. `letterName` later shows
  // this text as what the letter is.
  if (key === CUSTOM_LETTER.key && (details.what ?? '').length < 4)
    refuse('Say in a few words what you need.')
  const { id } = addRequest(call, { template: key, templateName: letter.name, details, note })
  return { id }
}

/** What was typed gets somebody else's signature, or the seal, only from those who keep them and have read it. */
export function askToSign(call: ChangeCall, letter: IssuedLetter) {
  const { template, people, note } = letter
  // whoever sends it would be “me” to themselves
  const signerId = letter.signerId === 'me' ? '' : letter.signerId
  const { name, asks } = issuableTemplate(call, template)
  // whoever sends it may see less of somebody's pay, or types it themselves
  const isPay = new Set([
    ...asks.filter(({ type }) => type === 'money').map(({ key }) => key),
    ...LETTER_FIELDS.filter(({ group }) => group === 'Private').map(({ key }) => key),
  ])
  // Applied to both answers and fills. If `raise` is a money question, `{ raise: '5000', team:
  // 'Sales' }` is stored as `{ team: 'Sales' }`.
  const shown = (typed: Record<string, string>) =>
    Object.fromEntries(Object.entries(typed).filter(([key]) => !isPay.has(key)))
  // Comes before the loop, so that one addressee out of reach refuses the whole letter before a
  // request is added or an admin told.
  checkAddressees(
    call,
    people.map(({ personId }) => personId),
  )
  // One request for each addressee, so that each can be signed or declined separately.
  for (const { personId } of people)
    addRequest(call, {
      ...{ template, templateName: name, details: shown(letter.answers), note },
      written: { personId, fills: shown(letter.fills), signerId },
    })
  // Nothing has been issued or numbered yet; `isAsked` tells this apart from a sending that
  // reached nobody.
  return { sent: 0, refs: [], documents: [], isAsked: true as const }
}

type Asked = Pick<LetterRequest, 'template' | 'templateName' | 'details' | 'written' | 'note'>

/**
 * `settledAt` starts out equal to `at`, so it alone doesn't tell that a request was settled;
 * `status` does.
 */
function addRequest(call: ChangeCall, asked: Asked) {
  const at = call.now.toISOString()
  const request = call.records(LetterRequests).add({
    personId: call.me.id,
    ...asked,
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
    text: `${call.me.name} asks for ${letterName(call, request)}`,
    link: 'docs.sent?tab=requests',
  })
  return request
}

export function cancelRequest(call: ChangeCall, id: string) {
  const { personId, status } = call.records(LetterRequests).need(id)
  // Somebody else's request is refused as unseen, which doesn't reveal that it exists.
  if (personId !== call.me.id) refuseUnseen()
  // Keeps an issued or declined request from turning into a cancelled one.
  if (status !== 'pending') refuse('This request has been answered or taken back.', 'stale')
  settle(call, id, { status: 'cancelled' })
}

/** Nobody is left who could read the answer; what a leaver needs is among the letters due. */
export function closeRequestsOf(call: ChangeCall, personId: string) {
  for (const { id } of call.records(LetterRequests).find({ personId, status: 'pending' }))
    settle(call, id, { status: 'cancelled' })
}

/** What somebody else wrote about them goes as well. */
export function eraseLettersTo(call: ChangeCall, personId: string) {
  // Such requests belong to whoever wrote them, as `about` is `personId`; the addressee is found
  // only through `written.personId`.
  const requests = call.records(LetterRequests)
  for (const { id } of requests.find({ 'written.personId': personId })) requests.erase(id)
}

export function declineRequest(call: ChangeCall, id: string, reason: string) {
  const request = call.records(LetterRequests).need(id)
  // Goes first, as `checkDecision` may refuse; the asker is told only of a decision that was
  // stored.
  answer(call, request, { status: 'declined', reason })
  tellAsker(call, request, `${upperFirst(letterName(call, request))} was declined: ${reason}`)
}

/** Others may get the same letter along with whom it was asked for. Whoever asked is told, and returned if it's theirs. */
export function answerWithLetter(call: ChangeCall, id: string, letters: { personId: string; ref: string }[]) {
  const request = call.records(LetterRequests).need(id)
  const { written } = request
  // If A wrote a letter to B, `written.personId` is B and the letter for B is looked for; without
  // `written` it is the one for the asker.
  const letter = letters.find(({ personId }) => personId === (written ?? request).personId)
  if (!letter) refuse('This letter is for somebody else than it was asked for.')
  answer(call, request, { status: 'issued', ref: letter.ref })
  const name = upperFirst(letterName(call, request))
  tellAsker(call, request, written ? `${name} is signed: ${letter.ref}` : `${name} is in My documents`)
  // Empty for a written letter, since the asker isn't its addressee.
  return written ? '' : request.personId
}

/**
 * `request` must be freshly read: whether it still waits is judged by the status it carries.
 */
function answer(call: ChangeCall, request: Rec<LetterRequest>, changes: Partial<LetterRequest>) {
  const { id, status, personId } = request
  const { by } = checkDecision(call, request, { waits: status === 'pending', about: personId })
  settle(call, id, { ...changes, decidedBy: by })
}

/**
 * The reason is passed on a second time for the record's history; for cancelled and issued
 * requests there is none.
 */
const settle = (call: ChangeCall, id: string, changes: Partial<LetterRequest>) =>
  call.records(LetterRequests).change(id, { ...changes, settledAt: call.now.toISOString() }, changes.reason)

const tellAsker = (call: ChangeCall, { personId }: LetterRequest, text: string) =>
  notify(call, { to: personId, kind: 'documents', event: 'docs.answered', text, link: 'docs.inbox' })

/**
 * Starts in lower case to fit after “asks for”; callers that begin a sentence with it use
 * `upperFirst`. A custom request with “proof of address” becomes “a letter: proof of address”.
 */
export function letterName(call: ReadCall, { template, templateName, details, written }: LetterRequest) {
  if (written) return `the letter “${templateName}” to ${everyone(call).nameOf(written.personId)}`
  return template === CUSTOM_LETTER.key ? `a letter: ${details.what}` : `the letter “${templateName}”`
}

/** What was answered or taken back lately; what waits is among what waits for the caller. */
export function settledRequests(call: ReadCall, asked: PageAsked): Page<ShownRequest> {
  const since = new Date(call.now.getTime() - SHOWN_DAYS * DAY).toISOString()
  // The statuses are listed because pending requests have a `settledAt` too and would otherwise
  // turn up here.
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

/**
 * Returns a function for use in `map`, so that the people are fetched once for a whole list.
 */
export function shownRequest(call: ReadCall) {
  const { nameOf } = everyone(call)
  return (request: Rec<LetterRequest>): ShownRequest => {
    const { id, personId, template, templateName, details, written, note, at, status, ref, reason } = request
    return {
      id,
      personId,
      person: nameOf(personId),
      template,
      templateName,
      custom: template === CUSTOM_LETTER.key,
      details,
      ...(written && { written: { ...written, person: nameOf(written.personId) } }),
      note,
      at,
      status,
      ref,
      reason,
      decidedBy: nameOf(request.decidedBy),
    }
  }
}
