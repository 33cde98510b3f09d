/*
 * Adds a milestone to a project or edits one, in a single row of fields. Whether a milestone is
 * passed decides the wording, the way out and whether an id is sent. Saving goes through
 * useFormSave, and once it is done the row closes and the project's data is refreshed.
 */
import { X } from 'lucide-react'
import { type KeyboardEvent, type ReactNode, useState } from 'react'
import type { Milestone } from '../../../model/projects/project'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { FORM_ENTRY, Input } from '../../ui/input'
import { DateInput } from '../../ui/inputs/date-input'
import { useFocusHeir } from '../../ui/use-focus-heir'
import { useFormSave } from './use-form-save'

interface MilestoneFormProps {
  projectId: string
  /** none for a new one */
  milestone?: Milestone
  refresh(): Promise<void>
  onClose(): void
}

/**
 * Measured on the trimmed name, which is also what gets sent.
 */
const SHORTEST_NAME = 2

export function MilestoneForm({ projectId, milestone, refresh, onClose }: MilestoneFormProps) {
  // Read from the milestone on mounting only; a different one passed later wouldn't replace what
  // is in the fields.
  const [name, setName] = useState(milestone?.name ?? '')
  const [target, setTarget] = useState(milestone?.target ?? '')
  const { busy, save } = useFormSave()
  const form = useFocusHeir<HTMLFormElement>()
  // The date isn't asked for: a milestone can be saved with an empty target.
  const canSave = !busy && name.trim().length >= SHORTEST_NAME
  // Without a milestone the spread adds nothing, so the request carries no id.
  const submit = () =>
    save(
      () =>
        rpc('projects.milestone.save', {
          ...(milestone && { id: milestone.id }),
          projectId,
          name: name.trim(),
          target,
        }),
      () => {
        // Closes without waiting for the refresh, which would otherwise keep the finished form on
        // screen.
        onClose()
        void refresh()
      },
    )
  const onKeyDown = (event: KeyboardEvent) => {
    // unless it closed the calendar
    if (event.key === 'Escape' && !event.defaultPrevented) onClose()
  }
  // Editing gets a small cross, adding a written Cancel; both just call onClose and drop what was
  // typed.
  const way: ReactNode = milestone ? (
    <Button
      size="icon"
      variant="ghost"
      aria-label="Close"
      title="Close"
      onClick={onClose}
      className="size-11 sm:size-10"
    >
      <X />
    </Button>
  ) : (
    <Button variant="ghost" onClick={onClose} className="h-11 px-3 sm:h-10">
      Cancel
    </Button>
  )
  return (
    <form
      ref={form}
      noValidate
      className="flex w-full flex-wrap items-start gap-2"
      onKeyDown={onKeyDown}
      onSubmit={event => {
        // Keeps the browser from submitting the form itself, which would load the page anew.
        event.preventDefault()
        // Asked again here, so a submit that doesn't come from the button is held to the same
        // rule.
        if (canSave) void submit()
      }}
    >
      <Input
        autoFocus
        aria-label="Milestone name"
        placeholder={milestone ? undefined : 'Milestone, like “Couriers agreed”'}
        maxLength={200}
        value={name}
        onChange={event => setName(event.target.value)}
        className={`min-w-48 grow basis-0 max-sm:basis-full ${FORM_ENTRY}`}
      />
      <DateInput aria-label="Target date" value={target} onChange={setTarget} className="w-36 max-sm:grow" />
      <Button type="submit" disabled={!canSave} className="h-11 sm:h-10">
        {milestone ? 'Save' : 'Add'}
      </Button>
      {way}
    </form>
  )
}
