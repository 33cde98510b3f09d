/*
 * Builds what people see of requests to sign: a page of a list, or one paper in full. Both take
 * their common fields from listed, and showRequest adds the caller's own status, each signer's
 * decision and the paper as signedPaper makes it for this caller.
 */
import type { Page, PageAsked } from '../../model/page'
import type { ListedSignRequest, SignGroup, SignRequest } from '../../model/signing/signing'
import type { ReadCall } from '../kernel/call'
import type { Rec } from '../kernel/store/kind'
import { everyone } from '../people'
import { partysRequest, Signers, SignRequests, type StoredRequest, signersOf } from './sign-requests'
import { hasSignature, ownPicture } from './signatures'
import { signedPaper } from './signed-paper'

export function listRequests(
  call: ReadCall,
  { group, ...asked }: PageAsked & { group: SignGroup },
): Page<ListedSignRequest> {
  const me = call.me.id
  const requests = call.records(SignRequests)
  // What was asked is spread last, so a key it carries replaces the default of newest first.
  const newest = { by: 'at', down: true, ...asked } as const
  if (group === 'asked') {
    // A paper that its asker has yet to sign is left out here and comes under 'toSign' until then.
    const { items, next } = requests.page({ where: { by: me, waitsForAsker: false }, ...newest })
    return { items: items.map(request => listed(call, request)), next }
  }
  // Closed rows include those that ended unanswered because somebody else declined. Leaving out
  // the asker's own rows keeps their papers under 'asked' alone.
  const where = group === 'toSign' ? { isOpen: true } : { isOpen: false, isAsker: false }
  const { items, next } = call.seen(Signers).page({ where, ...newest })
  return { items: items.map(({ request }) => listed(call, requests.need(request))), next }
}

const listed = (call: ReadCall, { id, title, status, by, at }: Rec<StoredRequest>): ListedSignRequest => ({
  id,
  title,
  status,
  by: everyone(call).nameOf(by),
  mine: by === call.me.id,
  at,
  signers: signersOf(call, id).map(({ name, status }) => ({ name, status })),
})

export function showRequest(call: ReadCall, id: string): SignRequest {
  // An asker who doesn't sign has no row of their own, and myStatus is then empty.
  const { request, signers, mine } = partysRequest(call, id)
  const picture = ownPicture(call)
  return {
    ...listed(call, request),
    ref: request.ref,
    inInk: request.inInk ?? [],
    notice: request.link?.kind === 'notice' ? request.link.ref : '',
    myStatus: mine?.status ?? '',
    hasSignature: hasSignature(call),
    paper: signedPaper(call, id, { personId: call.me.id, picture }),
    signers: signers.map(({ personId, name, title, status, decidedAt, reason }) => ({
      personId,
      name,
      title,
      status,
      decidedAt,
      reason,
    })),
  }
}
