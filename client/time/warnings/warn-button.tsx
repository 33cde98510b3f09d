/*
 * Offers the attendance warning in two forms: a button that keeps its own open state, and the bare
 * dialog for a caller that controls opening itself. The button renders that same dialog, so both
 * start with the same text.
 */
import { TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import type { HoursFlag } from '../../../model/time/hours'
import { Button } from '../../ui/button'
import { SendWarningDialog } from './send-warning-dialog'

interface WarnButtonProps {
  person: { id: string; name: string }
  /** what it is about; without one, their attendance in general */
  flag?: HoursFlag | undefined
}

/**
 * Passes person and flag straight on. Nothing is reported to the parent after sending, as the
 * dialog's onDone is an empty function; the form still closes through onClose.
 */
export function WarnButton(props: WarnButtonProps) {
  const [open, setOpen] = useState(false)
  return (
    <>
      <Button variant="outline" size="sm" onClick={() => setOpen(true)}>
        <TriangleAlert />
        Send warning
      </Button>
      <FlagWarningDialog {...props} open={open} onClose={() => setOpen(false)} />
    </>
  )
}

/** A warning that says already what was found. */
export const FlagWarningDialog = ({
  flag,
  ...rest
}: WarnButtonProps & { open: boolean; onClose(): void }) => (
  <SendWarningDialog
    {...rest}
    topic="attendance"
    reason={flag ? `${flag.reason}: ${flag.text}.` : "Attendance below the company's policy."}
    facts={flag?.facts ?? []}
    period={flag?.period}
    onDone={() => {}}
  />
)
