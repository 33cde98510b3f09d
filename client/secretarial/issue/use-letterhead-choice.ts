import { useState } from 'react'
import type { Letterhead } from '../../../model/letters/letterhead'
import type { LetterheadChoice } from '../../../model/secretarial/paper-page'

export type ChosenLetterhead = ReturnType<typeof useLetterheadChoice>

/** What the papers of this screen are printed on. */
export function useLetterheadChoice() {
  const [on, setOn] = useState(true)
  /** a design for these papers alone, until somebody saves it */
  const [draft, setDraft] = useState<Pick<Letterhead, 'use' | 'design'>>()
  const choice: LetterheadChoice = on && (draft ?? true)
  return { on, setOn, draft, setDraft, choice }
}
