/*
 * Pairs a button with the warning dialog, filled in from a flag on somebody's hours when there is
 * one. The open state lives here, and the dialog reports back through two callbacks.
 */
import { TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import type { HoursFlag } from '../../../model/time/hours'
import { Button } from '../../ui/button'
import { SendWarningDialog } from './send-warning-dialog'

interface WarnAboutFlagProps {
  person: { id: string; name: string }
  /** what it is about; without one, their attendance in general */
  flag?: HoursFlag | undefined
  /**
   * May be left out. The dialog needs a function, so it gets a wrapper that calls this one only
   * when it exists.
   */
  onDone?(): void
}

/** Opens a warning that says already what was found. */
export function WarnAboutFlag({ person, flag, onDone }: WarnAboutFlagProps) {
  const [open, setOpen] = useState(false)
  // A flag with reason "Late" and text "6 times" starts the form with "Late: 6 times." Without a
  // flag it gets a general sentence, no facts and no period.
  return (
    <>
      <Button variant="outline" size="sm" onClick={() => setOpen(true)}>
        <TriangleAlert />
        Send warning
      </Button>
      <SendWarningDialog
        open={open}
        person={person}
        topic="attendance"
        reason={flag ? `${flag.reason}: ${flag.text}.` : "Attendance below the company's policy."}
        facts={flag?.facts ?? []}
        period={flag?.period}
        onClose={() => setOpen(false)}
        onDone={() => onDone?.()}
      />
    </>
  )
}
