/*
 * Undoes recorded decisions, either at once or by way of a stored request that owners answer. Both
 * ways end in the private undo, which runs the kind's own undoing and then closes the request that
 * waits for the same record. The plan is made anew at each of these steps, so approval goes by how
 * things stand then and not by what the asker saw.
 */
import type { UndoPlan } from '../../model/undo/methods'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import type { Rec } from '../kernel/store/kind'
import { notify } from '../notify'
import { checkDecision, withRole } from '../people'
import { planOpenUndo, undoKind } from './plan'
import { needWaiting, type Request, Requests, waitingFor } from './requests'

const APPROVALS = 'time.approvals'

/**
 * A blocked plan refuses here already. Someone whose plan says 'ask' passes without any
 * preparation, and undoNow then refuses them.
 */
export async function prepareUndo(call: ReadCall, { kind, record }: Pick<Request, 'kind' | 'record'>) {
  if (planOpenUndo(call, kind, record).can === 'now') await undoKind(call, kind).prepare?.(call, record)
}

export const prepareRequested = (call: ReadCall, id: string) => prepareUndo(call, needUnanswered(call, id))

/**
 * The method is open to members, so the plan's can is what keeps out those who have to ask.
 */
export function undoNow(call: ChangeCall, kind: string, record: string, reason: string, yes?: boolean) {
  const plan = planOpenUndo(call, kind, record)
  if (plan.can !== 'now') refuse('You need an owner to undo this. Ask one.', 'forbidden')
  undo(call, plan, { kind, record, reason, yes })
}

/**
 * One request at most waits for a kind and record: a second asker gets a conflict, whoever asked
 * first. Title and area are copied into the request, so it can still be listed once the record has
 * gone.
 */
export function askOwners(call: ChangeCall, kind: string, record: string, reason: string, yes?: boolean) {
  const { title, area } = planOpenUndo(call, kind, record)
  if (waitingFor(call, kind, record))
    refuse('Somebody has already asked for this. It waits for an answer.', 'conflict')
  const { id: by, name } = call.me
  call.records(Requests).add({
    kind,
    record,
    title,
    area,
    by,
    at: call.now.toISOString(),
    reason,
    yes,
    status: 'waiting',
    decidedBy: '',
    answer: '',
  })
  // An owner who asks is not told of their own request, and the count returned leaves them out as
  // well.
  const owners = withRole(call, 'owner').filter(id => id !== by)
  notify(call, {
    to: owners,
    kind: 'review',
    event: 'undo.asked',
    text: `${name} asks to undo ${title}: “${reason}”`,
    link: APPROVALS,
  })
  // Unlike the notice above, this text names neither the asker nor the decision.
  call.tell('channels.told', {
    ...{ kind: 'review', text: 'A request to undo something waits for an answer.', link: APPROVALS },
  })
  return { owners: owners.length }
}

/**
 * The request goes in as the last argument, so the kind's run gets the asker's reason and yes, not
 * words of the approver.
 */
export function approve(call: ChangeCall, id: string) {
  const request = needUnanswered(call, id)
  undo(call, planOpenUndo(call, request.kind, request.record), request)
}

/**
 * No plan is made here, so a request whose record is blocked or gone can still be declined.
 */
export function decline(call: ChangeCall, id: string, answer: string) {
  const request = needUnanswered(call, id)
  call.records(Requests).change(id, { status: 'declined', decidedBy: call.me.id, answer })
  tellAsker(call, request, `${call.me.name} declined to undo ${request.title}: “${answer}”`)
}

export function withdraw(call: ChangeCall, id: string) {
  if (needWaiting(call, id).by !== call.me.id)
    refuse('Only the person who asked can withdraw this.', 'forbidden')
  call.records(Requests).change(id, { status: 'withdrawn' })
}

/**
 * Only waiting requests are touched; answered ones keep their status and who decided.
 */
export function withdrawAllOf(call: ChangeCall, person: string) {
  const requests = call.records(Requests)
  for (const { id } of requests.find({ by: person, status: 'waiting' }))
    requests.change(id, { status: 'withdrawn' })
}

function needUnanswered(call: ReadCall, id: string) {
  const request = call.records(Requests).need(id)
  checkDecision(call, request, { waits: request.status === 'waiting', code: 'conflict' })
  return request
}

/** Also answers whoever waits for it: a request left open could later undo a newer decision. */
function undo(
  call: ChangeCall,
  { needsApproval }: UndoPlan,
  { kind, record, reason, yes }: Pick<Request, 'kind' | 'record' | 'reason' | 'yes'>,
) {
  // This comes first: when it refuses, the request is not marked done and the asker is told
  // nothing.
  undoKind(call, kind).run(call, record, reason, yes)
  const request = waitingFor(call, kind, record)
  if (!request) return
  call.records(Requests).change(request.id, { status: 'done', decidedBy: call.me.id })
  const { name } = call.me
  // With needsApproval the undoing is not complete yet, so the asker must not read that it is
  // done.
  const text = needsApproval
    ? `${name} agreed to undo ${request.title}. It waits for a second person’s approval`
    : `${name} has undone ${request.title}, as you asked`
  tellAsker(call, request, text)
}

function tellAsker(call: ChangeCall, { by }: Rec<Request>, text: string) {
  notify(call, { to: by, kind: 'decision', event: 'undo.answered', text, link: APPROVALS })
}
