/*
 * Takes a request from asking to its end: it stores who is asked, tells and reminds them, takes
 * their answers and files, and closes, cancels or reopens it. A person is known by their place in
 * `people`, which private keys carry too, so the code here appends to that list or replaces
 * entries where they stand, and doesn't reorder or remove them. Changes start from the stored
 * record and write the whole list back. Replies turn 'Open' into 'Complete'; staff end it as
 * 'Closed' or 'Cancelled', and a cancelled one can't be opened again.
 */
import type { NewRequest } from '../../../model/compliance/methods'
import type { Asked, ComplianceRequest, ReplyStatus, RequestType } from '../../../model/compliance/request'
import { longDayText, todayBd } from '../../../model/dates'
import { inShares } from '../../../model/in-shares'
import { leadsAway } from '../../../model/words'
import { kindsInText, PAY_KINDS } from '../../documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { ReceivedFile } from '../../kernel/files/receive-file'
import { makePrivateKey } from '../../kernel/private-keys'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { keepProof } from '../files/files'
import { checkMay, isComplianceStaff, isOwner } from '../rights'
import { noteActivity } from '../tasks/activity'
import { linkTo } from '../tasks/change-task'
import { seenTask } from '../tasks/seen-tasks'
import { Tasks } from '../tasks/task-records'
import { hearsOf } from './hears-of'
import { MOST_ASKED, newRecipients } from './recipients'
import { mailRequest, privateAddress } from './request-links'
import { type AskedPerson, type Request, Requests } from './request-records'

/** Where each of many people is to answer, several requests hold them. */
export function askPeople(call: ChangeCall, { people, ...asked }: NewRequest) {
  // Called for its check alone, before anything is stored for a task that the caller may not see.
  seenTask(call, asked.task)
  // An answer completes just the request it belongs to. Where one answer is enough, everybody must
  // therefore stay in one request, however many they are.
  for (const share of asked.each ? inShares(people, MOST_ASKED) : [people])
    ask(call, { ...asked, people: share })
}

function ask(call: ChangeCall, { people, ...asked }: NewRequest) {
  const request = call.records(Requests).add({
    ...asked,
    by: call.me.id,
    at: call.now.toISOString(),
    st: 'Open',
    people: newRecipients(call, people),
  })
  // tellAsked reads the request from the store by its id, so the record has to be added first.
  tellAsked(
    call,
    request.id,
    request.people.map((_person, place) => place),
  )
}

/**
 * Opens a closed or completed request again for the newcomers. Unlike a reopening, it leaves the
 * earlier answers as they are.
 */
export function askMorePeople(call: ChangeCall, id: string, people: Asked[]) {
  const request = seenRequest(call, id)
  if (request.st === 'Cancelled') refuse('This request was cancelled. Ask again with a new one.')
  // Colleagues are compared by id and people outside by address; whoever is on the list already is
  // dropped without a refusal as long as somebody new remains.
  const added = newRecipients(call, people).filter(
    one =>
      !request.people.some(({ person, email }) => (one.person ? person === one.person : email === one.email)),
  )
  if (!added.length) refuse('They have been asked already.')
  const all = [...request.people, ...added]
  call.records(Requests).change(id, { people: all, st: 'Open' })
  // The newcomers stand behind those asked before: with three on the list and two added, they get
  // places 3 and 4.
  tellAsked(
    call,
    id,
    added.map((_person, place) => request.people.length + place),
  )
}

/** Asks them, or reminds them; each hears of it once a day at most. Answers who did. */
export function tellAsked(call: ChangeCall, id: string, places: number[], isReminder = false) {
  const request = call.records(Requests).need(id)
  const task = call.records(Tasks).need(request.task)
  const today = todayBd(call.now)
  // Leaves out whoever has answered, was told today or has no entry at that place, so callers may
  // pass every place.
  const told = places.filter(
    place => request.people[place]?.s === 'Open' && request.people[place]?.mailed !== today,
  )
  // `rs` goes up with each telling, the first one included. `mailed` is set for colleagues who get
  // a notice as well, so the limit of one a day holds for them too.
  const people = request.people.map((one, place) =>
    told.includes(place) ? { ...one, rs: one.rs + 1, mailed: today } : one,
  )
  const colleagues = told.flatMap(place => request.people[place]?.person ?? [])
  call.records(Requests).change(id, { people })
  // Colleagues who are asked follow the task from now on; the Set keeps a reminder from adding
  // them twice.
  call.records(Tasks).change(task.id, { followers: [...new Set([...task.followers, ...colleagues])] })
  const { nameOf, byId } = everyone(call)
  const asker = nameOf(request.by)
  const by = request.due && ` by ${longDayText(request.due)}`
  const tell = (to: string[], link: string) =>
    notify(call, {
      to,
      by: isReminder ? '' : request.by,
      kind: 'documents',
      event: 'compliance.asked',
      about: isReminder ? request.by : undefined,
      text: isReminder
        ? `Reminder: ${asker} still needs “${request.ask}”${by}.`
        : `${asker} asks you for “${request.ask}”${by}.`,
      link,
    })
  const seesTask = (colleague: string) => {
    const person = byId.get(colleague)
    return person !== undefined && isComplianceStaff(call, person)
  }
  // Staff are sent to the task itself. Other colleagues get a notice for their own page, unless
  // they have a private address and are mailed below.
  tell(colleagues.filter(seesTask), `${linkTo(task)}&tab=ups`)
  // Compliance itself is closed to them
  tell(
    colleagues.filter(person => !seesTask(person) && !privateAddress(call, { person })),
    `asked?id=${id}`,
  )
  // Goes through everybody who is told; mailRequest does nothing for those without a private
  // address, such as colleagues who sign in.
  for (const place of told) mailRequest(call, { ...request, people }, place, task, isReminder)
  return told.map(place => nameOfAsked(call, request.people[place]))
}

export function remindAsked(call: ChangeCall, id: string) {
  const request = seenRequest(call, id)
  if (request.st !== 'Open') refuse('This request is closed.')
  // Passes every place and leaves the choice to tellAsked. `sent` can be empty, for instance when
  // everybody was reminded earlier today.
  return {
    sent: tellAsked(
      call,
      id,
      request.people.map((_one, place) => place),
      true,
    ),
  }
}

export function endRequest(call: ChangeCall, id: string, act: 'close' | 'cancel' | 'reopen') {
  const request = seenRequest(call, id)
  // Askers may close or cancel what they asked for without the right to ask; opening again needs
  // that right even from them.
  if (act === 'reopen' || request.by !== call.me.id) checkMay(call, 'ask')
  if (act === 'reopen') {
    if (request.st === 'Cancelled') refuse('A cancelled request stays cancelled. Ask again with a new one.')
    if (request.st === 'Open') refuse('This request is open already.')
    call.records(Requests).change(id, { st: 'Open', people: askedAgain(request) })
  } else {
    // A completed request can be neither closed nor cancelled, so a screen that is out of date
    // can't overwrite the answers' result.
    if (request.st !== 'Open') refuse('This request was answered or closed meanwhile.')
    call.records(Requests).change(id, { st: act === 'close' ? 'Closed' : 'Cancelled' })
  }
  const did = { close: 'Marked as received', cancel: 'Cancelled', reopen: 'Opened again' }[act]
  noteActivity(call, request.task, { kind: 'request', text: `${did}: ${request.ask}` })
}

/** Who answered is asked again only where nobody else is left to: what they sent was not what was needed. */
function askedAgain({ st, people }: Request) {
  // Closed with 'Provided' and 'Open', the list stays as it is. Completed with the same two, where
  // one answer was enough, both become 'Open'. Earlier files and messages stay on the entries.
  const othersWait = st === 'Closed' && people.some(({ s }) => s === 'Open')
  return othersWait ? people : people.map(one => ({ ...one, s: 'Open' as const }))
}

/** Opens a colleague's own request as a private link does: Compliance itself may be closed to them. */
export function ownRequestKey(call: ChangeCall, id: string) {
  const place = call
    .records(Requests)
    .get(id)
    ?.people.findIndex(({ person }) => person === call.me.id)
  // An unknown request gives undefined and a request to others gives -1; both end in the same
  // refusal, which doesn't tell which it was.
  if (place === undefined || place < 0) return refuseUnseen()
  return makePrivateKey(call, 'compliance-request', id, { data: { place }, hours: 24 })
}

/** Where a recipient stands in a request that they may answer. */
export interface Recipient {
  request: Rec<Request>
  place: number
}

/**
 * For colleagues who answer inside Compliance: seenRequest checks the task too, which
 * ownRequestKey leaves out.
 */
export function ownPlace(call: ReadCall, id: string): Recipient {
  const request = seenRequest(call, id)
  const place = request.people.findIndex(({ person }) => person === call.me.id)
  if (place < 0) refuse('This was asked of somebody else.', 'forbidden')
  return { request, place }
}

const REPLIES: Record<RequestType, ReplyStatus> = { Document: 'Provided', Action: 'Done', Answer: 'Answered' }

export function reply(
  call: ChangeCall,
  { request, place }: Recipient,
  { action, msg }: { action: 'done' | 'decline'; msg: string },
) {
  const mine = request.people[place]
  // Also refuses a place that holds nobody, so `mine` is certain to be there from here on.
  if (request.st !== 'Open' || mine?.s !== 'Open') return refuse('This was answered or closed already.')
  // nobody would ask for it again
  if (request.type === 'Document' && action === 'done' && !mine.files.length && !msg)
    refuse('Nothing is uploaded yet. Upload the file first, or write how they get it.')
  const s = action === 'decline' ? 'Declined' : REPLIES[request.type]
  const people = request.people.map((one, index) =>
    index === place ? { ...one, s, msg, at: call.now.toISOString() } : one,
  )
  // Judged by the new list: with the old one, the answer being given wouldn't count and the last
  // one would leave the request open.
  const st = isComplete({ ...request, people }) ? 'Complete' : 'Open'
  call.records(Requests).change(request.id, { people, st })
  const who = nameOfAsked(call, mine)
  const told = action === 'decline' ? `can't provide “${request.ask}”` : `answered “${request.ask}”`
  // An answer from outside has no colleague to stand under, so the name or address goes into the
  // text instead.
  noteActivity(call, request.task, {
    kind: 'request',
    by: mine.person ?? '',
    text: `${mine.person ? '' : `${who}: `}${action === 'decline' ? 'Can’t provide' : 'Answered'} “${request.ask}”${msg && `: ${msg}`}`,
    files: mine.files,
  })
  notify(call, {
    to: hearsOf(call, request),
    by: mine.person ?? '',
    kind: 'documents',
    event: 'compliance.answered',
    // it is mailed in our name: what leads elsewhere is read on the task
    text: `${who} ${told}${msg && !leadsAway(msg) ? `: ${msg}` : '.'}`,
    link: `${linkTo({ id: request.task })}&tab=ups`,
  })
}

/** Everybody gave what was asked for, or the first of those who could. */
const isComplete = ({ each, people }: Pick<Request, 'each' | 'people'>) => {
  // A refusal isn't an answer: if each of three is to answer and one declines, 2 of 3 have given
  // and the request stays open. Where one is enough, the first who gives completes it.
  const given = people.filter(({ s }) => s !== 'Open' && s !== 'Declined')
  return each ? given.length === people.length : given.length > 0
}

/** Whoever has a link could fill the company's room with them. */
const MOST_FILES = 60

export function provideFile(call: ChangeCall, { request, place }: Recipient, received: ReceivedFile) {
  // Both this and the limit below must refuse before keepProof stores the file.
  const why = closedBecause(request, place)
  if (why) refuse(why)
  const { person = '', sent = 0 } = request.people[place] ?? {}
  // Counts `sent` and not the files held now, so taking files back makes no room for more.
  if (sent >= MOST_FILES) refuse(`You have sent ${MOST_FILES} files already. Tell whoever asked for more.`)
  // photos are called anything: what was asked for tells it
  const tellsPay = kindsInText(request.ask).some(kind => PAY_KINDS.includes(kind)) || undefined
  // No match in the words of the request is passed on as undefined, not as a no.
  const file = keepProof(call, { task: request.task, doc: '', step: -1 }, received, person, tellsPay)
  const people = request.people.map((one, index) =>
    index === place ? { ...one, files: [...one.files, file.id], sent: sent + 1 } : one,
  )
  call.records(Requests).change(request.id, { people })
}

/** Why somebody can't add to a request any more; nothing while they can. */
export function closedBecause({ st, each, people }: Request, place: number) {
  if (st === 'Cancelled') return 'This request was cancelled. Nothing more is needed.'
  if (st === 'Closed') return 'This was received. Nothing more is needed.'
  const mine = people[place]?.s
  // Those who answered may still add files after completion. Where each was to answer, nobody is
  // open or declined by then, so the message would be wrong there.
  if (st === 'Complete' && !each && (mine === 'Open' || mine === 'Declined'))
    return 'Somebody else has answered this. Nothing more is needed.'
  return ''
}

/**
 * The check for staff: a request can be seen just where its task can. Recipients with a private
 * key don't come this way, as reply and provideFile get their request handed in.
 */
function seenRequest(call: ReadCall, id: string) {
  const request = call.records(Requests).get(id) ?? refuseUnseen()
  seenTask(call, request.task)
  return request
}

/** Whoever has the link answers as that person: it's for the asker alone to hand on. */
export function requestToShare(call: ReadCall, id: string, place: number) {
  const request = seenRequest(call, id)
  if (request.by !== call.me.id && !isOwner(call))
    refuse('Only whoever asked, or an owner, can copy it.', 'forbidden')
  // Colleagues are stored without an address and have no link to copy; a place that holds nobody
  // is refused as well.
  if (request.st !== 'Open' || !request.people[place]?.email) refuse('There is no link to copy.')
}

const nameOfAsked = (call: ReadCall, asked?: Pick<AskedPerson, 'person' | 'email'>) =>
  asked?.person ? everyone(call).nameOf(asked.person) : (asked?.email ?? '')

/**
 * Takes out what is for the store and the daily limit. The rest goes through as it is, so a new
 * internal field has to be named here too or it reaches the screen.
 */
export function requestView({ rev: _rev, seq: _seq, people, ...request }: Rec<Request>): ComplianceRequest {
  return { ...request, people: people.map(({ mailed: _mailed, sent: _sent, ...one }) => one) }
}
