/*
 * Opens the full letterhead settings from a button. What they need is fetched anew at each
 * opening, and the unsaved draft is laid over it, so the sheet goes on from what is on the screen.
 */
import { useState } from 'react'
import type { LetterAudience, LetterLibrary } from '../../../model/letters/letter'
import type { Letterhead } from '../../../model/letters/letterhead'
import { rpc } from '../../core/rpc'
import { LetterheadSettings } from '../../letters'
import { ActionButton } from '../../ui/form/action-button'
import { useStep } from '../../ui/form/use-saving'

interface MoreLetterheadProps {
  /** what the sheet begins with, in place of the saved design */
  draft: Pick<Letterhead, 'use' | 'design'> | undefined
  onSaved(): void
}

/** The way to everything that can be said about the letterhead. */
export function MoreLetterhead({ draft, onSaved }: MoreLetterheadProps) {
  const { busy, step } = useStep()
  // Both the data and the sign that the sheet is open: undefined means closed.
  const [sheet, setSheet] = useState<{ library: LetterLibrary; audience: LetterAudience }>()
  const open = () =>
    step('open', async () => {
      // If either call fails, `setSheet` isn't reached and no half-filled sheet opens.
      const [library, audience] = await Promise.all([rpc('docs.letters'), rpc('docs.audience')])
      // `use` and `design` from the draft replace the saved ones whole; without a draft the spread
      // adds nothing.
      setSheet({ library, audience: { ...audience, letterhead: { ...audience.letterhead, ...draft } } })
    })
  return (
    <>
      <ActionButton disabled={Boolean(busy)} onClick={open}>
        {busy ? 'Opening…' : 'More options'}
      </ActionButton>
      {sheet && <LetterheadSettings {...sheet} onClose={() => setSheet(undefined)} onSaved={onSaved} />}
    </>
  )
}
