import { dayOfMoment } from '../../model/dates'
import { fillSignatures, type PlacedSignature } from '../../model/signing/signature-places'
import type { ReadCall } from '../kernel/call'
import { SignRequests, signersOf } from './sign-requests'

/**
 * The paper as far as it is signed; `preview` shows somebody their own signature where it will stand. Places of those who
 * aren't asked any more are blank, to sign in ink.
 */
export function signedPaper(call: ReadCall, id: string, preview?: { personId: string; picture: string }) {
  const signatures = signersOf(call, id).map(
    ({ personId, name, status, picture, decidedAt, isOpen }): [string, PlacedSignature] => {
      if (status === 'signed')
        return [personId, { picture: picture ? call.unseal(picture) : '', day: dayOfMoment(decidedAt) }]
      if (isOpen && preview?.personId === personId && preview.picture)
        return [personId, { picture: preview.picture }]
      return [personId, isOpen ? { awaits: name } : { picture: '' }]
    },
  )
  return fillSignatures(call.records(SignRequests).need(id).paper, new Map(signatures))
}
