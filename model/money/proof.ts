import type { FileData } from '../kernel/files'
import type { EntryDir, IntentId } from './intents'

export const PROOF_KIND_LABELS = {
  receipt: 'Receipt or bill',
  invoice: 'Invoice',
  statement: 'Bank statement',
  agreement: 'Agreement',
  challan: 'Tax challan',
  advice: 'Payment advice',
  other: 'Other',
} as const
export type ProofKind = keyof typeof PROOF_KIND_LABELS

/** A new file, or a document that is there. */
export type Paper = { doc_id: string } | FileData

/** What a paper added to an entry most likely is. */
export function defaultProofKind(intent: IntentId | '', dir: EntryDir): ProofKind {
  if (intent === 'tax') return 'challan'
  if (intent === 'owner_put_in') return 'agreement'
  return { move: 'statement', in: 'invoice', out: 'receipt' }[dir] as ProofKind
}
