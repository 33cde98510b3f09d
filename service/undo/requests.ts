import type { UndoRequest, UndoStatus } from '../../model/undo/methods'
import type { ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { kind, type Rec } from '../kernel/store/kind'
import { countWaiting } from '../kernel/waits'
import { everyone } from '../people'
import { planForList } from './plan'

/** Somebody asks the owners to undo a recorded decision. */
export interface Request {
  kind: string
  record: string
  title: string
  area: string
  by: string
  at: string
  reason: string
  /** what they answered to the question of its plan */
  yes?: boolean | undefined
  status: UndoStatus
  /** the owner who answered, and why when they declined */
  decidedBy: string
  answer: string
}

/** They stand on the Approvals page, which shows the live area `time`. */
export const Requests = kind<Request>('undo_request', {
  area: 'time',
  seenBy: call => (isOwner(call) ? {} : { by: call.me.id }),
  personal: ['reason', 'answer'],
  history: true,
  columns: ['record', 'by', 'status', 'at'],
  indexes: [
    ['record', 'status'],
    ['by', 'status'],
    ['status', 'at'],
  ],
  about: 'by',
})

export const waitingFor = (call: ReadCall, kind: string, record: string) =>
  call
    .records(Requests)
    .find({ record, status: 'waiting' })
    .find(request => request.kind === kind)

export function needWaiting(call: ReadCall, id: string) {
  const request = call.records(Requests).need(id)
  return request.status === 'waiting'
    ? request
    : refuse('This request has already been answered or withdrawn.', 'conflict')
}

/** Owners see all that waits for an answer, everybody what they asked for themselves; newest first. */
export function listRequests(call: ReadCall) {
  const owner = isOwner(call)
  const items = call
    .seen(Requests)
    .find({ any: [{ status: 'waiting' }, { by: call.me.id }] }, { by: 'at', down: true })
  return { items: items.map(request => itemOf(call, request, owner)), owner }
}

/** How many wait for the caller's answer, and how many are their own. */
export const countRequests = (call: ReadCall) => ({
  waiting: countWaiting(call, 'undo.request'),
  mine: call.records(Requests).count({ by: call.me.id }),
})

function itemOf(call: ReadCall, request: Rec<Request>, owner: boolean): UndoRequest {
  const { id, title, area, by, reason, status, decidedBy, answer } = request
  const { nameOf } = everyone(call)
  return {
    id,
    title,
    area,
    by: nameOf(by),
    mine: by === call.me.id,
    reason,
    status,
    ...(owner && status === 'waiting' && { plan: planForList(call, request) }),
    decidedBy: nameOf(decidedBy),
    answer,
  }
}

const isOwner = (call: ReadCall) => call.me.role === 'owner'
