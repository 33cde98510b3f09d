/*
 * Wraps a setup screen's cards in one form, with a bar that sticks to the bottom and holds the
 * problem, the save button and, if asked for, a cancel button. It keeps no state: the caller
 * passes in what is busy, blocked or changed, and onSave runs on submit.
 */
import type { ReactNode } from 'react'
import { Button } from '../../ui/button'
import { FormError } from '../../ui/form/form-error'
import { Spinner } from '../../ui/spinner'

interface SetupFormProps {
  label?: string
  busy?: boolean
  error?: string
  /** why it can't be saved as it is */
  blocked?: string | undefined
  isDirty?: boolean
  onSave(): void
  onCancel?: () => void
  children: ReactNode
}

/** The cards of a screen, with what saves them always in reach. */
export function SetupForm({
  label = 'Save',
  busy = false,
  error,
  blocked,
  isDirty = false,
  onSave,
  onCancel,
  children,
}: SetupFormProps) {
  // A reason that blocks saving goes before an error from an earlier try, as it has to be solved
  // first.
  const problem = blocked ?? error
  return (
    <form
      noValidate
      onSubmit={event => {
        // Without this the browser would send the form itself and load the page anew.
        event.preventDefault()
        // Repeats the conditions that disable the button, so that a submit that doesn't come from
        // it can't start a second save or get past a block.
        if (!busy && !blocked) onSave()
      }}
    >
      <div className="grid grid-cols-1 gap-4">{children}</div>
      <div
        data-tour="setup-save"
        className="vkx-foot-bar sticky bottom-[calc(16px+var(--above-tabs,0px)+var(--below-tabs,0px))] z-10 mt-6 rounded-lg border border-line bg-card p-3 shadow-float"
      >
        {problem && (
          <div className="mb-2">
            <FormError error={problem} />
          </div>
        )}
        <div className="flex flex-wrap items-center gap-3">
          <Button type="submit" disabled={busy || Boolean(blocked)}>
            {busy && <Spinner />}
            {busy ? 'Saving…' : label}
          </Button>
          {onCancel && (
            <Button variant="outline" disabled={busy} onClick={onCancel}>
              Cancel
            </Button>
          )}
          {isDirty && !busy && <span className="text-compact text-muted">Unsaved changes</span>}
        </div>
      </div>
    </form>
  )
}
