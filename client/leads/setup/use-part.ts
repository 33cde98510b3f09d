/*
 * Holds the edited value of one setup part next to the value it started from, guards against
 * leaving while they differ, and saves under the part's name.
 */
import { useState } from 'react'
import type { SetupPart } from '../../../model/leads/setup'
import { rpc } from '../../core/rpc'
import { useSaving } from '../../ui/form/use-saving'
import { useLeaveGuard } from '../../ui/leave-guard'
import type { PartProps } from './part-props'

/** What somebody changes in one part of the setup, until it's saved for everyone. */
export function usePart<Value extends object>(
  part: SetupPart,
  first: () => Value,
  { onSaved }: Pick<PartProps, 'onSaved'>,
) {
  // Taken once, on the first render, so that later renders can't move the point that edits are
  // compared with.
  const [start] = useState(first)
  const [value, setValue] = useState(start)
  // Compares by content, so an edit that is typed back counts as clean again.
  const isDirty = JSON.stringify(value) !== JSON.stringify(start)
  useLeaveGuard(isDirty)
  const { busy, error, save } = useSaving()
  return {
    value,
    setValue,
    change: (fields: Partial<Value>) => setValue(now => ({ ...now, ...fields })),
    form: { busy, error, isDirty },
    // The caller passes what to send, which may differ in shape from the edited value.
    save: (saved: object, told: string) =>
      save(
        () => rpc('legacy:apiSetupSave', part, { ...saved }),
        setup => onSaved(setup, told),
      ),
  }
}
