import { joinNames } from '../names'
import type { Paper } from '../papers/paper'
import { pluralWord } from '../words'

/** `signed` by everybody, and `done` once the signed copy is filed. */
export type SignStatus = 'waiting' | 'signed' | 'done' | 'declined' | 'cancelled'
type SignerStatus = 'waiting' | 'signed' | 'declined'

/** The lists of a person's requests: what waits for them, what they asked for, and what else they answered. */
export const SIGN_GROUPS = ['toSign', 'asked', 'answered'] as const
export type SignGroup = (typeof SIGN_GROUPS)[number]

export interface ListedSignRequest {
  id: string
  title: string
  status: SignStatus
  /** name of who asked, and whether that is the reader */
  by: string
  mine: boolean
  at: string
  signers: Pick<Signer, 'name' | 'status'>[]
}

export interface SignRequest extends ListedSignRequest {
  ref: string
  /** the reader's own answer; empty when they aren't asked */
  myStatus: SignerStatus | ''
  hasSignature: boolean
  /** with every signature so far, and the reader's own where it will stand */
  paper: Paper
  signers: Signer[]
  /** who signs it on paper, by name */
  inInk: string[]
  /** id of the notice that asks for it, with which its file is read */
  notice: string
}

export interface Signer {
  personId: string
  name: string
  title: string
  status: SignerStatus
  decidedAt: string
  reason: string
}

/** "Abdul Bari signs it in ink." */
export const signsInInk = (names: string[]) =>
  `${joinNames(names)} ${pluralWord(names.length, 'signs', 'sign')} it in ink.`

export interface MySignatureRecord {
  /** a data URL, or empty */
  image: string
  name: string
  title: string
}

export const SIGNATURE_SIZE = { width: 720, height: 180 }
