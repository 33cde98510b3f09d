/*
 * Collects the last day and the reason for leaving, and hands both to the caller when the form is
 * submitted. The button waits for a last day and for the caller to be idle, while the reason may
 * be left empty.
 */
import { useState } from 'react'
import { Button } from '../../ui/button'
import { LeavingFields } from './leaving-fields'

interface StartLeavingProps {
  busy: boolean
  onStart(lastDay: string, reason: string): void
}

export function StartLeaving({ busy, onStart }: StartLeavingProps) {
  const [details, setDetails] = useState({ lastDay: '', reason: '' })
  const { lastDay, reason } = details
  return (
    <form
      data-tour="off-start"
      className="grid gap-4 rounded-lg border border-line bg-card p-5"
      onSubmit={event => {
        // Without this the browser would submit the form itself and load the page anew.
        event.preventDefault()
        onStart(lastDay, reason)
      }}
    >
      <LeavingFields details={details} onChange={setDetails} />
      <Button type="submit" disabled={busy || !lastDay} className="justify-self-start">
        Start checklist
      </Button>
    </form>
  )
}
