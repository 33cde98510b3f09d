import type { ChangeCall, ReadCall } from '../kernel/call'
import { endRequest } from './decide'
import { SignRequests, signersOf } from './sign-requests'

/** How far a paper is that another module sent for signing. */
export function signingState(call: ReadCall, id: string) {
  const signers = signersOf(call, id)
  const { status, by } = call.records(SignRequests).need(id)
  const isParty = by === call.me.id || signers.some(({ personId }) => personId === call.me.id)
  return {
    // its page is for those alone who asked or are asked
    ...(isParty && { id }),
    status,
    left: signers.filter(({ status }) => status === 'waiting').map(({ name }) => name),
    unsigned: signers.filter(({ status }) => status !== 'signed').map(({ personId }) => personId),
    declined: signers.filter(({ status }) => status === 'declined').map(({ personId }) => personId),
  }
}

/** Asks nobody any more, as the paper was withdrawn where it is at home. */
export function stopSigning(call: ChangeCall, id: string) {
  if (call.records(SignRequests).need(id).status === 'waiting') endRequest(call, id, 'cancelled')
}
