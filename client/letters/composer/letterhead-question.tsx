/*
 * Puts a question between the issue button and the actual sending while the letterhead has an
 * unsettled drift. The hook remembers which sending was held back, and the component asks about it
 * and then either sends, confirms and sends, or opens the letterhead settings. Both share the
 * object that the hook returns, so the question is open exactly while there is both a drift and a
 * held sending.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { LetterAudience, LetterLibrary } from '../../../model/letters/letter'
import type { Letterhead, LetterheadDrift } from '../../../model/letters/letterhead'
import { rpc } from '../../core/rpc'
import { LetterheadDriftDialog } from '../drift/letterhead-drift-dialog'
import { LetterheadSettings } from '../setup/letterhead/letterhead-settings'

/** Holds letters back until somebody said what to do about a letterhead that may be out of date. */
export function useLetterheadCheck(drift: LetterheadDrift | undefined) {
  const [isSettled, setSettled] = useState(false)
  // An object and not a bare boolean, because a held "Issue and download" has `notify: false` and
  // must still count as held.
  const [held, setHeld] = useState<{ notify: boolean }>()
  const open = isSettled ? undefined : drift
  return {
    drift: open,
    /** what waits for the answer */
    held,
    // Wraps `send` in a handler for the button: it passes straight through when nothing is open
    // and otherwise only notes the request.
    check: (send: (notify: boolean) => void) => (notify: boolean) =>
      open ? setHeld({ notify }) : send(notify),
    release: () => setHeld(undefined),
    // Unlike `release`, this also ends the question for as long as the hook stays mounted, so
    // later sendings go through unasked.
    settle() {
      setSettled(true)
      setHeld(undefined)
    },
  }
}

interface LetterheadQuestionProps {
  check: ReturnType<typeof useLetterheadCheck>
  library: LetterLibrary
  audience: LetterAudience
  onSend(notify: boolean): void
  onLetterhead(letterhead: Letterhead): void
}

export function LetterheadQuestion(props: LetterheadQuestionProps) {
  const { check, library, audience, onSend, onLetterhead } = props
  const { drift, held, release, settle } = check
  const [isFixing, setFixing] = useState(false)
  // `held` is still the value of this render after `settle` has cleared the state, so the sending
  // isn't lost. `onSend` goes past the check and can't be held again.
  const proceed = () => {
    settle()
    if (held) onSend(held.notify)
  }
  const confirm = async () => {
    // If this call fails, nothing below it runs: the question stays open and the letter stays
    // held.
    onLetterhead(await rpc('docs.letterhead.ack'))
    toast.success('Thanks. No more reminders until the details change again.')
    proceed()
  }
  return (
    <>
      {drift && held && (
        <LetterheadDriftDialog
          drift={drift}
          canFix={audience.canBrand}
          sendLabel={held.notify ? 'Send' : 'Issue'}
          onFix={() => {
            // Going to the settings gives up the held sending; after fixing the letterhead, the
            // button has to be pressed again.
            release()
            setFixing(true)
          }}
          onConfirm={confirm}
          onSend={proceed}
          onCancel={release}
        />
      )}
      {isFixing && (
        <LetterheadSettings
          library={library}
          audience={audience}
          onClose={() => setFixing(false)}
          onSaved={onLetterhead}
        />
      )}
    </>
  )
}
