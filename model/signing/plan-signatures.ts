import type { Paper } from '../papers/paper'
import { fillSignatures, type PlacedSignature, signersOn } from './signature-places'

interface Filer {
  id: string
  /** their own saved signature, or empty */
  signature: string
  today: string
  /** whether the others are asked to sign here; they sign in ink otherwise */
  asks: boolean
  nameOf(person: string): string
}

/** What becomes of a paper with places to sign when somebody files it. */
export function planSignatures(paper: Paper, { id, signature, today, asks, nameOf }: Filer) {
  const people = signersOn(paper)
  const isOn = people.includes(id)
  const own: PlacedSignature = { picture: signature, day: today }
  // without a signature their place stays open, and no request is made of such a paper
  const page = signature ? fillSignatures(paper, new Map([[id, own]])) : paper
  const open = people.map(person => [person, asks ? { awaits: nameOf(person) } : { picture: '' }] as const)
  return {
    /** to show and to file now */
    shown: fillSignatures(page, new Map<string, PlacedSignature>(open)),
    /** to send for signing */
    page,
    signers: asks ? people.filter(person => person !== id) : [],
    isSigned: isOn && Boolean(signature),
    lacksSignature: isOn && !signature,
  }
}
