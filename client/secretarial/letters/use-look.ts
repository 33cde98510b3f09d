import { useState } from 'react'
import type { BookView } from '../../../model/secretarial/book-view'
import type { IssueLook } from '../../../model/secretarial/methods'
import { useLetterheadChoice } from '../issue/use-letterhead-choice'
import { useSigningPlan } from '../issue/use-signing-plan'

export type Look = ReturnType<typeof useLook>

/** How the letter looks beside its text: the letterhead, the seal and who signs. */
export function useLook(view: BookView) {
  const letterhead = useLetterheadChoice()
  const signing = useSigningPlan(view)
  // follows the settings until somebody says otherwise
  const [ownSeal, setSeal] = useState<boolean>()
  const seal = Boolean(view.b.seal) && (ownSeal ?? view.s.seal)
  const chosen: IssueLook = { seal, letterhead: letterhead.choice, asks: signing.asks }
  return { letterhead, signing, seal, setSeal, chosen }
}
