/*
 * Creates the request by which one person signs a notice, along with the paper they sign.
 * askToSign first checks that a signature is wanted and possible, then has paperToSign lay out the
 * text, the statement and the places for signature and day. The request points back to the notice
 * through its link.
 */
import { LETTER_LOOK } from '../../model/letters/letter-paper'
import { mm, type Paper } from '../../model/papers/paper'
import { signaturePlace, signingDayPlace } from '../../model/signing/signature-places'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { Files, type StoredFile } from '../kernel/files/stored-file'
import type { Rec } from '../kernel/store/kind'
import { People } from '../people'
import { canSign, createSignRequest } from '../signing'
import type { StoredNotice } from './notice-records'

/** Asks one person to sign a notice; empty for those who can't sign here. */
export function askToSign(call: ChangeCall, notice: Rec<StoredNotice>, person: string) {
  // The empty string is an ordinary result: delivery stores it as signId and then sends that
  // person the usual notification instead.
  if (!notice.needsSign || !canSign(call, person)) return ''
  const { id, title, by } = notice
  return createSignRequest(call, {
    paper: paperToSign(call, notice, call.records(People).need(person)),
    signers: [person],
    title,
    by,
    filing: { type: 'agreement', personId: person, module: 'people' },
    link: { kind: NOTICE_LINK, ref: id, label: title },
    isOneOfMany: true,
  })
}

export const NOTICE_LINK = 'notice'

/** What they put their name to: with an attachment, also which file it was. */
export function paperToSign(
  call: ReadCall,
  { title, body, file }: Pick<StoredNotice, 'title' | 'body' | 'file'>,
  signer: { id: string; name: string },
): Paper {
  // Decides two things below: whether the file's details follow the body, and whether the
  // statement mentions an attachment. Both must agree on what was signed.
  const attached = file ? call.records(Files).need(file) : undefined
  return {
    title,
    look: LETTER_LOOK,
    margins: { left: mm(25.4), right: mm(25.4), top: mm(25.4), bottom: mm(25.4) },
    blocks: [
      { kind: 'text', runs: [{ text: title }], look: { size: 14, weight: 700 }, below: mm(5) },
      { kind: 'text', runs: [{ text: attached ? `${body}\n\n${told(attached)}` : body }], below: mm(8) },
      {
        kind: 'group',
        isClosing: true,
        blocks: [
          {
            kind: 'text',
            runs: [{ text: `I have read this notice${attached ? ' and the attached file' : ''}.` }],
            below: mm(4),
          },
          signaturePlace(signer.id),
          { kind: 'text', runs: [{ text: `${signer.name}\n` }, signingDayPlace(signer.id)] },
        ],
      },
    ],
  }
}

/**
 * A name can stay the same while the content changes; the hash doesn't, so the signed paper stays
 * tied to one exact file.
 */
const told = ({ name, sha256 }: StoredFile) => `Attached: ${name}\nSHA-256 ${sha256}`
