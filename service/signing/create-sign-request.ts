import type { DocumentLink } from '../../model/documents/hub'
import { joinNames } from '../../model/names'
import type { Paper } from '../../model/papers/paper'
import { signersOn } from '../../model/signing/signature-places'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { mayCall } from '../kernel/rights'
import { notify } from '../notify'
import { everyone, People } from '../people'
import { type Filing, Signers, SignRequests, type StoredRequest } from './sign-requests'

interface NewSignRequest {
  /** with a `signaturePlace` for each signer */
  paper: Paper
  signers: string[]
  /** who signs the same paper in ink, by name */
  inInk?: string[]
  title: string
  ref?: string
  by?: string
  filing: Filing
  /** the record that the signed copy belongs to; `signing.ended` names it again */
  link?: DocumentLink
  /** the same is asked of many, one by one: whoever asks isn't told of each that is signed */
  isOneOfMany?: true
  askedAs?: StoredRequest['askedAs']
}

/** Asks people to sign a paper; once all have, the signed copy is filed. */
export function createSignRequest(call: ChangeCall, asked: NewSignRequest) {
  const { paper, title, ref = '', by = call.me.id, filing, link, isOneOfMany, askedAs, inInk = [] } = asked
  const signers = [...new Set(asked.signers)]
  const places = signersOn(paper)
  if (!signers.length || places.length !== signers.length || !signers.every(id => places.includes(id)))
    refuse('Everybody with a place to sign on this paper has to be asked, or to sign it before it is sent.')
  const { nameOf } = everyone(call)
  const unable = signers.filter(id => !canSign(call, id)).map(nameOf)
  if (unable.length)
    refuse(`${joinNames(unable)} can't sign here: guests, and people who can't sign in, sign on paper.`)

  const at = call.now.toISOString()
  const waitsForAsker = signers.includes(by)
  const request = call.records(SignRequests).add({
    title,
    ref,
    status: 'waiting',
    by,
    at,
    paper,
    filing,
    ...(link && { link }),
    ...(isOneOfMany && { isOneOfMany }),
    ...(askedAs && { askedAs }),
    ...(inInk.length && { inInk }),
    waitsForAsker,
    file: '',
  })
  for (const [place, personId] of signers.entries()) {
    // as it stands on the paper, without what tells people of one name apart
    const { name, jobTitle } = call.records(People).need(personId)
    call.records(Signers).add({
      request: request.id,
      personId,
      name,
      title: jobTitle ?? '',
      status: 'waiting',
      decidedAt: '',
      reason: '',
      at,
      place,
      isOpen: true,
      isAsker: personId === by,
    })
  }
  notify(call, {
    to: signers,
    by,
    kind: 'documents',
    event: 'sign.asked',
    text: `${nameOf(by)} asks you to sign: ${title}`,
    link: `sign?id=${request.id}`,
  })
  return request.id
}

/** Guests, and people who can't sign in, sign on paper. */
export function canSign(call: ReadCall, id: string) {
  const person = call.member(id)
  return Boolean(person?.signIn && mayCall(call, person, 'sign.decide'))
}
