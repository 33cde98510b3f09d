/*
 * Gathers the sign blocks of several papers into one row per person, with the titles they sign
 * under and the papers they sign.
 */
import type { PaperSigner, PaperSpec } from '../../../model/secretarial/event-paper'
import { signersOf } from '../../../model/secretarial/sign-blocks'
import { paperShortLabel } from './paper-short-label'

export interface PackSigner extends Omit<PaperSigner, 'title'> {
  titles: string[]
  /** their short labels */
  papers: string[]
}

/** Everybody who signs something of a pack, once, and whoever issues it first. */
export function packSigners(papers: Pick<PaperSpec, 'kind' | 'title' | 'layout'>[], issuer: string) {
  const signers = new Map<string, PackSigner>()
  for (const paper of papers)
    for (const { pid, name, title } of signersOf(paper.layout.sign)) {
      // Without an id the name has to serve, so two such people of one name share a row; a place
      // with neither is left out.
      const key = pid || name
      if (!key) continue
      const signer = signers.get(key) ?? { pid, name, titles: [], papers: [] }
      signers.set(key, {
        ...signer,
        titles: [...new Set([...signer.titles, ...(title ? [title] : [])])],
        papers: [...new Set([...signer.papers, paperShortLabel(paper)])],
      })
    }
  // The sort is stable: behind the issuer, the others stay in the order in which the papers first
  // name them.
  return [...signers.values()].sort((one, other) => Number(other.pid === issuer) - Number(one.pid === issuer))
}
