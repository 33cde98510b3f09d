/*
 * Builds the blocks that close a letter on paper: the signature, the seal beside it, and a ruled
 * line to sign on. These functions return plain layout data; the blocks from `signature` can be
 * passed to `withSeal`, which wraps them in columns.
 */
import { type Block, type Column, mm, type Run } from '../papers/paper'

export const INK = '#1B1726'
export const SOFT = '#3B3550'
export const QUIET = '#8B91A6'

export const bold = (text: string): Run => ({ text, look: { weight: 600, ink: INK } })

interface Signature {
  closing: string
  /** nothing where there is room to sign in ink */
  picture: Block | '' | undefined
  name: string
  /** under the name */
  lines: (string | undefined)[]
}

/**
 * Without a picture the closing leaves 14 mm for a pen, with one only 1 mm. Empty lines are
 * dropped, so a missing title leaves no gap.
 */
export const signature = ({ closing, picture, name, lines }: Signature): Block[] => [
  { kind: 'text', runs: [{ text: closing }], below: picture ? mm(1) : mm(14) },
  ...(picture ? [{ ...picture, below: mm(1.5) }] : []),
  {
    kind: 'text',
    runs: [bold(name), ...lines.filter(Boolean).map(line => ({ text: `\n${line}` }))],
    look: { ink: SOFT },
  },
]

/** The company's seal, if there is one, beside who signs. */
export function withSeal(signed: Block[], seal: string): Block {
  const sealed: Column = {
    width: mm(29),
    blocks: [{ kind: 'picture', source: seal, width: mm(25), height: mm(25), opacity: 0.92 }],
  }
  // An empty `seal` leaves a single column, so no picture without a source is laid out.
  return {
    kind: 'columns',
    gap: mm(8),
    stands: 'bottom',
    columns: seal ? [{ blocks: signed }, sealed] : [{ blocks: signed }],
  }
}

export const lineToSign = (text: string): Block[] => [
  { kind: 'rule', ink: INK, thickness: 0.6, below: mm(1.2) },
  { kind: 'text', runs: [{ text }], look: { size: 7.8, ink: '#5D6481' } },
]
