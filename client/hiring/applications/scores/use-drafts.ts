import { useRef } from 'react'
import type { Verdict } from '../../../../model/hiring/review'

/** A score that isn't saved yet. */
export interface ScoreDraft {
  scores: Record<string, number>
  verdict?: Verdict | undefined
  note: string
}

/** By live call, or under no name for the whole application; kept while the page is open. */
export type Drafts = Map<string, ScoreDraft>

export const useDrafts = (): Drafts => useRef<Drafts>(new Map()).current
