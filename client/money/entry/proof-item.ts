import type { ProofKind } from '../../../model/money/proof'

/** A paper that waits until its entry is saved: a new file, or a document that is there. */
export type ProofItem = { key: string; kind: ProofKind; name: string } & ({ file: File } | { doc_id: string })

let last = 0

export const proofFromFile = (file: File, kind: ProofKind): ProofItem => ({
  key: `f${++last}`,
  ...{ kind, file, name: file.name },
})

export const isPhoto = (item: ProofItem): item is ProofItem & { file: File } =>
  'file' in item && item.file.type.startsWith('image/')

export const proofFromDocument = (document: { id: string; title: string; kind: ProofKind }): ProofItem => ({
  ...{ key: document.id, kind: document.kind, name: document.title, doc_id: document.id },
})
