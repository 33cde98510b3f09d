/*
 * Offers to undo a call saved a moment ago, for as long as the saved-calls data has undo tokens
 * for this lead. Undoing hands those tokens to takeBackCall and then reloads the leads.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { Lead } from '../../../../model/leads/lead'
import { firstName } from '../../../../model/names'
import { Button } from '../../../ui/button'
import { errorMessage } from '../../../ui/form/error-message'
import { Collapse } from '../../../ui/motion'
import { useLingering } from '../../../ui/use-lingering'
import { takeBackCall } from '../../after-call/take-back-call'
import { useLeads } from '../../data/leads-data'
import { useSavedCall } from '../../data/saved-calls'

/** A call that was saved a moment ago can still be taken back. */
export function SavedCallStrip({ lead }: { lead: Lead }) {
  const { reload } = useLeads()
  const saved = useSavedCall(lead.id)
  // The live value decides whether the strip is open, the lingering one what is drawn in it, so
  // the text needn't vanish while the strip folds away.
  const shown = useLingering(saved)
  const [isUndoing, setUndoing] = useState(false)
  const undo = async (tokens: string[]) => {
    // Disables the button, so a second click can't send the same tokens again.
    setUndoing(true)
    try {
      await takeBackCall(lead.id, tokens)
      toast(`Undone. That call is no longer in ${firstName(lead.name)}’s history.`)
      void reload()
    } catch (failure) {
      toast.error(`Could not undo: ${errorMessage(failure)}`)
    } finally {
      // Runs after a failure too, so that the undo can be tried again.
      setUndoing(false)
    }
  }
  return (
    <Collapse open={Boolean(saved?.tokens.length)}>
      {shown && (
        <div className="mt-3 flex items-center gap-3 rounded-md bg-violet-soft px-3 py-2 text-sm">
          <span className="min-w-0 grow">Call saved {agoOf(shown.at)}. Made a mistake?</span>
          <Button size="sm" variant="outline" disabled={isUndoing} onClick={() => void undo(shown.tokens)}>
            {isUndoing ? 'Undoing…' : 'Undo'}
          </Button>
        </div>
      )}
    </Collapse>
  )
}

/**
 * Under a minute reads “just now”; 90 seconds is 1.5 minutes and rounds to “2 min ago”. It is
 * worked out on rendering, with no timer of its own.
 */
function agoOf(at: number) {
  const minutes = (Date.now() - at) / 60_000
  return minutes < 1 ? 'just now' : `${Math.round(minutes)} min ago`
}
