import type { AccessArea, Role } from '../../model/access'
import type { DocumentLink } from '../../model/documents/hub'
import type { Paper } from '../../model/papers/paper'
import type { Signer, SignStatus } from '../../model/signing/signing'
import type { fileDocument } from '../documents'
import type { ReadCall } from '../kernel/call'
import { refuseUnseen } from '../kernel/refusal'
import { actsAs } from '../kernel/rights'
import { kind } from '../kernel/store/kind'
import type { Sealed } from '../kernel/store/seal'

export interface StoredRequest {
  title: string
  ref: string
  status: SignStatus
  by: string
  at: string
  /** with the places that its signers fill */
  paper: Paper
  /** how the signed copy is filed, and the record that it belongs to */
  filing: Filing
  link?: DocumentLink
  isOneOfMany?: true
  /** who signs it on paper, by name */
  inInk?: string[]
  /** what whoever asked must still be, to open it: the paper tells more of its signers than their colleagues know */
  askedAs?: { role: Role; area: AccessArea }
  /** who asked has to sign as well, and hasn't yet */
  waitsForAsker: boolean
  /** the signed copy */
  file: string
}

type Filed = Parameters<typeof fileDocument>[1]
/** With an id, the signed copy takes the place of that document. */
export type Filing = Pick<Filed, 'type' | 'personId' | 'module'> &
  Partial<Pick<Filed, 'id' | 'title' | 'issued'>>

export const SignRequests = kind<StoredRequest>('sign_request', {
  area: 'signing',
  personal: ['title', 'paper', 'inInk'],
  columns: ['by', 'at', 'waitsForAsker'],
  indexes: [['by', 'at']],
})

interface StoredSigner extends Signer {
  request: string
  /** when they were asked, and their place among the signers */
  at: string
  place: number
  /** they can still answer */
  isOpen: boolean
  isAsker: boolean
  /** the signature as it was when they signed */
  picture?: Sealed
}

export const Signers = kind<StoredSigner>('sign_signer', {
  area: 'signing',
  // the others stand on the paper, for whoever may open that
  seenBy: ({ me }) => ({ personId: me.id }),
  about: 'personId',
  outlives: true,
  personal: ['name', 'title', 'reason', 'picture'],
  history: true,
  columns: ['request', 'personId', 'at', 'place', 'isOpen', 'isAsker'],
  indexes: [
    ['request', 'place'],
    ['personId', 'isOpen', 'at'],
  ],
})

export const signersOf = (call: ReadCall, request: string) =>
  call.records(Signers).find({ request }, { by: 'place' })

/** A request with its signers, for those alone who asked or are asked. */
export function partysRequest(call: ReadCall, id: string) {
  const request = call.records(SignRequests).need(id)
  const signers = signersOf(call, id)
  const mine = signers.find(({ personId }) => personId === call.me.id)
  const { by, askedAs } = request
  const isAsker = by === call.me.id && (!askedAs || actsAs(call.me, askedAs.role, askedAs.area))
  if (!mine && !isAsker) refuseUnseen()
  return { request, signers, mine }
}
