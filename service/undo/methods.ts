/*
 * Declares the calls for undoing and binds each to the function that does its work. Members may
 * plan, undo, ask, withdraw and list, with the finer limits checked in those functions; approving
 * and declining are for owners. The two calls that undo something also have a prepare, which takes
 * the same arguments as a list.
 */
import type { UndoMethods, UndoPlan } from '../../model/undo/methods'
import { flag, id, optional, reason } from '../kernel/arguments'
import type { ReadCall } from '../kernel/call'
import { change, danger, type MethodsOf, read } from '../kernel/method'
import { everyone } from '../people'
import { approve, askOwners, decline, prepareRequested, prepareUndo, undoNow, withdraw } from './decide'
import { planUndo, undoKind } from './plan'
import { listRequests, waitingFor } from './requests'

export const methods: MethodsOf<UndoMethods> = {
  'undo.plan': read({
    title: 'See what undoing a decision does',
    may: 'member',
    takes: [id('kind'), id('record')],
    run: planWithRequest,
  }),
  'undo.now': danger({
    title: 'Undo a recorded decision',
    may: 'member',
    takes: [id('kind'), id('record'), reason('reason'), optional(flag('yes'))],
    // The reason and yes stay behind, since preparing depends on the kind and record alone.
    prepare: (call, [kind, record]) => prepareUndo(call, { kind, record }),
    run: undoNow,
  }),
  'undo.ask': change({
    title: 'Ask an owner to undo a decision',
    may: 'member',
    takes: [id('kind'), id('record'), reason('reason'), optional(flag('yes'))],
    run: askOwners,
  }),
  'undo.withdraw': change({
    title: 'Withdraw a request to undo',
    may: 'member',
    takes: [id('request')],
    run: withdraw,
  }),
  'undo.list': read({ title: 'See requests to undo', may: 'member', takes: [], run: listRequests }),
  'undo.approve': danger({
    title: 'Undo what somebody asked for',
    may: 'owner',
    takes: [id('request')],
    prepare: (call, [request]) => prepareRequested(call, request),
    run: approve,
  }),
  'undo.decline': change({
    title: 'Decline a request to undo',
    may: 'owner',
    takes: [id('request'), reason('reason', 300)],
    run: decline,
  }),
}

function planWithRequest(call: ReadCall, kind: string, record: string): UndoPlan {
  // planUndo and not planOpenUndo, so that a blocked plan comes back with its cause instead of as
  // a refusal.
  const planned = planUndo(call, kind, record)
  // A blocked plan carries no question, as no answer to it could be used.
  const asks = planned.blocked ? undefined : undoKind(call, kind).asks?.(call, record)
  const plan = { ...planned, ...(asks && { asks }) }
  // Whoever may see the plan learns of the waiting request, even if undo.list would not show it to
  // them.
  const request = waitingFor(call, kind, record)
  if (!request) return plan
  const { id, by, reason } = request
  return { ...plan, waiting: { id, mine: by === call.me.id, by: everyone(call).nameOf(by), reason } }
}
