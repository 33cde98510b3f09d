import { escapeHtml } from '../escape-html'
import { letterDate } from '../letters/letter-texts'
import { type Block, mm, type Paper, type Run } from '../papers/paper'

/** Where somebody's signature will stand on a paper. */
export const signaturePlace = (
  person: string,
  { width, height } = { width: mm(58), height: mm(17) },
): Block => ({
  kind: 'picture',
  source: `${MARK}${person}`,
  width,
  height,
})

/** Nothing until they sign. */
export const initialsPlace = (person: string, initials: string): Run => ({
  text: '',
  signed: { by: person, initials },
})

/** The text stands there until they sign. */
export const signingDayPlace = (person: string, text = 'Date of signing'): Run => ({
  text,
  signed: { by: person },
})

/** A picture, empty for a blank place, with the day of signing once there is one; or whose signature is still to come. */
export type PlacedSignature = { picture: string; day?: string } | { awaits: string }

/** Fills the places of these people; those of others stay as they are. */
export const fillSignatures = (paper: Paper, signatures: Map<string, PlacedSignature>): Paper =>
  JSON.parse(JSON.stringify(paper), (_key, part) => {
    const signature = signatures.get(pictureSigner(part) ?? part?.signed?.by)
    if (!signature) return part
    if (pictureSigner(part)) return { ...part, source: pictureOf(signature) }
    return filledRun(part, signature)
  })

/** Who has a place to sign, in the order of the paper. */
export function signersOn(paper: Paper) {
  const people = new Set<string>()
  JSON.stringify(paper, (_key, part) => {
    const person = pictureSigner(part)
    if (person) people.add(person)
    return part
  })
  return [...people]
}

const MARK = 'sig:'

const pictureSigner = (part?: { kind?: string; source?: string } | null) =>
  part?.kind === 'picture' && part.source?.startsWith(MARK) ? part.source.slice(MARK.length) : undefined

function filledRun(run: Run, signature: PlacedSignature): Run {
  if (!('picture' in signature) || !signature.picture) return run
  const { signed, ...rest } = run
  if (signed?.initials) return { ...rest, text: signed.initials }
  return signature.day ? { ...rest, text: `Signed in VexoKX on ${letterDate(signature.day)}` } : run
}

const pictureOf = (signature: PlacedSignature) =>
  'awaits' in signature ? drawing(awaiting(signature.awaits)) : signature.picture || drawing('')

function awaiting(name: string) {
  const words = name.trim().split(/\s+/).slice(0, 3).join(' ') || 'signature'
  return `<rect x="4" y="30" width="432" height="72" rx="14" fill="#F3F0FA" stroke="#B9A8E6" stroke-width="3" stroke-dasharray="10 8"/><text x="220" y="76" text-anchor="middle" font-family="Inter,Arial,sans-serif" font-size="30" font-weight="600" fill="#6B55B8">Awaiting ${escapeHtml(words)}</text>`
}

function drawing(content: string) {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="440" height="120" viewBox="0 0 440 120">${content}</svg>`
  const bytes = new TextEncoder().encode(svg)
  return `data:image/svg+xml;base64,${btoa(String.fromCharCode(...bytes))}`
}
