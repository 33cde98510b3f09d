/*
 * Keeps ticks, edits and the shown paper by key, apart from the papers themselves, so they outlast
 * a list that is drafted anew.
 */
import { useState } from 'react'
import type { PaperSpec } from '../../../../model/secretarial/event-paper'
import { type HandEdit, wordingOf } from '../wording'

export type ChosenPapers = ReturnType<typeof useChosenPapers>

/** Which papers are issued, the one that shows, and what was changed in them by hand. */
export function useChosenPapers(papers: PaperSpec[]) {
  // Holds only what was ticked or unticked by hand; until then a paper follows its own "on".
  const [ticked, setTicked] = useState<Record<string, boolean>>({})
  const [edits, setEdits] = useState<Record<string, HandEdit | undefined>>({})
  const [shownKey, show] = useState('')
  const isChosen = ({ key, on }: PaperSpec) => ticked[key] ?? on
  const chosen = papers.filter(isChosen)
  return {
    papers,
    chosen,
    isChosen,
    toggle: (paper: PaperSpec) => setTicked({ ...ticked, [paper.key]: !isChosen(paper) }),
    shown: papers.find(({ key }) => key === shownKey) ?? chosen[0] ?? papers[0],
    show,
    // An edit is stored under its paper's key, and dropping it stores undefined, which brings the
    // draft back.
    wordingFor: ({ key, text }: PaperSpec) =>
      wordingOf(text, edits[key], edit => setEdits(was => ({ ...was, [key]: edit }))),
  }
}
