/*
 * Works out who signs a paper and builds the closing part where they do. signersOf reduces each
 * kind of sign block to a list of signers, and signBlocks lays that list out in the form its kind
 * needs. The pid runs through it all: with one, a person gets places for signature and day;
 * without one, a bare line to sign in ink. linesToSign and named also serve the share certificate,
 * which places its signers itself.
 */
import { bold, INK, QUIET, SOFT, signature, withSeal } from '../letters/signature-blocks'
import { type Block, mm, type Run } from '../papers/paper'
import { signaturePlace, signingDayPlace } from '../signing/signature-places'
import type { MinuteEntry, PaperLayout, PaperSigner, SignBlock } from './event-paper'
import { paperDate } from './phrases'

/** Who signs a paper, in its order. */
export function signersOf(sign: SignBlock): PaperSigner[] {
  switch (sign.kind) {
    case 'order':
    case 'letter':
    case 'person':
    case 'chair': {
      const { pid, name, title } = sign
      // A chair without a title is called Chairman; for the other single signers an empty title
      // stays empty.
      return [{ pid, name, title: title || (sign.kind === 'chair' ? CHAIRMAN : '') }]
    }
    case 'none':
      return []
    default:
      // The kinds left over carry their own list of people.
      return sign.people
  }
}

/** Who signs a paper without an account here. */
export const inkSignersOf = (sign: SignBlock) =>
  signersOf(sign).flatMap(({ pid, name }) => (pid || !name ? [] : name))

interface Signing {
  company: string
  /** of the paper */
  date: string
  /** a data URL, or empty */
  seal: string
}

/** Where a paper is signed; it stands on one page, with the last lines of its text. */
export function signBlocks({ sign, closing }: PaperLayout, { company, date, seal }: Signing): Block[] {
  const signers = signersOf(sign)
  switch (sign.kind) {
    case 'order':
    case 'letter': {
      const words = sign.kind === 'order' ? 'By order of the Board' : (closing ?? 'Yours faithfully,')
      const { pid, name, title } = sign
      // An empty pid is passed on as the empty string, so no place to sign is made for that
      // person.
      const signed = signature({
        closing: words,
        picture: pid && signaturePlace(pid),
        name,
        lines: [title, company],
      })
      return closes([withSeal(signed, seal)], mm(6))
    }
    case 'chair':
      // The day stands as a second column beside the signature. The note on the minute book
      // follows below.
      return closes([
        linesToSign([...signers.map(named), { texts: [dayOf(sign.pid, 'Date of signing')] }], mm(14)),
        note(entryRuns(sign.entry)),
      ])
    case 'certify': {
      const lines = linesToSign(signers.map(named), mm(16))
      return closes([
        label('Certified to be a true copy.'),
        // what stands in columns has no room above it; beside a seal there is enough
        { ...withSeal([lines], seal), above: seal ? mm(3) : lines.above },
        note([{ text: `Date: ${paperDate(date)}` }]),
      ])
    }
    case 'person':
      // What is signed here is a person's own paper, so "Signature" stands under the name and the
      // title isn't printed.
      return closes([
        linesToSign(
          [
            { pid: sign.pid, texts: [bold(sign.name), { text: '\nSignature' }] },
            { texts: [dayOf(sign.pid, 'Date')] },
          ],
          mm(16),
        ),
      ])
    case 'directors':
      // Two to a row, each with a day of their own. Who signs in ink gets twelve underscores to
      // write it on.
      return closes([
        label(sign.label ?? 'Signed in assent by the directors'),
        ...inPairs(signers).map(pair =>
          linesToSign(
            pair.map(signer => ({
              pid: signer.pid,
              texts: [...named(signer).texts, { text: '\n' }, dayOf(signer.pid, `Date: ${'_'.repeat(12)}`)],
            })),
            mm(20),
          ),
        ),
      ])
    // No closing part for a paper nobody signs, nor for a certificate, whose signers
    // shareCertificate places.
    default:
      return []
  }
}

const CHAIRMAN = 'Chairman'

/**
 * One group marked as closing, so the place to sign isn't parted from what belongs to it.
 */
const closes = (blocks: Block[], above = 0): Block[] => [{ kind: 'group', isClosing: true, above, blocks }]

interface PlaceToSign {
  /** none for who signs in ink */
  pid?: string
  texts: Run[]
}

/**
 * The line break depends on the name: without one, the title moves up to the first line.
 */
export const named = ({ pid, name, title }: PaperSigner): PlaceToSign => ({
  pid,
  texts: [bold(name), { text: `${name && '\n'}${title}` }],
})

const dayOf = (pid: string, text: string): Run => (pid ? signingDayPlace(pid, text) : { text })

const SIGNATURE = { width: mm(52), height: mm(14) }

/** Side by side, each a line with room above it to sign. */
export function linesToSign(places: PlaceToSign[], room: number): Block {
  // a single one is no wider than two are
  const free = places.length === 1 ? [{ blocks: [] }] : []
  // Who has no pid gets an empty column, so that signatures stay above the right lines when both
  // kinds sign side by side.
  const signatures = places.map(({ pid }) => ({ blocks: pid ? [signaturePlace(pid, SIGNATURE)] : [] }))
  const lines = places.map(({ texts }) => ({ blocks: lineAbove(texts) }))
  const row = { kind: 'columns' as const, gap: mm(12) }
  // One pid is enough to add the row of signatures. Its 14 mm are then taken off the room above:
  // of 16 mm, 2 stay free. So room has to be at least 14 mm, as it is for the callers here.
  const isSignedHere = places.some(({ pid }) => pid)
  return {
    kind: 'group',
    above: isSignedHere ? room - SIGNATURE.height : room,
    blocks: [
      ...(isSignedHere
        ? [{ ...row, stands: 'bottom' as const, columns: [...signatures, ...free], below: mm(0.6) }]
        : []),
      { ...row, columns: [...lines, ...free] },
    ],
  }
}

const lineAbove = (runs: Run[]): Block[] => [
  { kind: 'rule', ink: INK, thickness: 0.6, below: mm(1.2) },
  { kind: 'text', runs, look: { size: 8.4, ink: SOFT } },
]

/**
 * Five signers make three rows, the last with one person, whom linesToSign keeps at half width. No
 * signers make no rows.
 */
const inPairs = (signers: PaperSigner[]) =>
  Array.from({ length: Math.ceil(signers.length / 2) }, (_, row) => signers.slice(2 * row, 2 * row + 2))

const label = (text: string): Block => ({ kind: 'text', runs: [bold(text)], above: mm(5) })

const note = (runs: Run[]): Block => ({
  kind: 'text',
  runs,
  look: { size: 8, ink: QUIET },
  above: mm(6),
})

/**
 * Without an entry in the minute book the same sentence is printed with blanks, to be filled in by
 * hand.
 */
function entryRuns(entry: MinuteEntry | undefined): Run[] {
  const gap = '_'.repeat(20)
  return entry
    ? [
        { text: 'Entered in the minute book on ' },
        bold(paperDate(entry.on)),
        { text: ' by ' },
        bold(entry.by),
        { text: ` (${entry.as})` },
      ]
    : [
        {
          text: `Entered in the minute book on ${gap} by ${gap} (Company Secretary / authorised director)`,
        },
      ]
}
