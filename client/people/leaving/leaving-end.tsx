/*
 * Offers the closing actions of a checklist: switch access off, change the leaving details, or
 * record that the person stays. Switching off is passed to the page and waits until the checklist
 * is ready; the other two open a dialog, and need only that nothing else is running.
 */
import { useState } from 'react'
import { firstName } from '../../../model/names'
import type { LeavingChecklist } from '../../../model/people/leaving'
import { Button } from '../../ui/button'
import { ChangeLeavingDialog, StayingDialog } from './leaving-dialogs'

interface LeavingEndProps {
  id: string
  checklist: LeavingChecklist
  busy: boolean
  onSwitchOff(): void
  /**
   * Called with the new checklist after the details were changed; cancelling doesn't use it.
   */
  onChanged(checklist: LeavingChecklist): void
}

/** Their access ends once everything is settled; until then the day can move, or they stay. */
export function LeavingEnd({ id, checklist, busy, onSwitchOff, onChanged }: LeavingEndProps) {
  // One value for both dialogs, so they can't be open together; undefined means neither is.
  const [dialog, setDialog] = useState<'change' | 'staying'>()
  const close = () => setDialog(undefined)
  return (
    <div data-tour="off-finish" className="mt-6 flex flex-wrap items-center gap-3">
      <Button disabled={busy || !checklist.ready} onClick={onSwitchOff}>
        Switch access off
      </Button>
      {!checklist.ready && <p className="text-compact text-muted">Every item has to be done first.</p>}
      <div className="ml-auto flex gap-2 max-sm:ml-0">
        <Button variant="outline" size="sm" disabled={busy} onClick={() => setDialog('change')}>
          Change last day
        </Button>
        <Button variant="outline" size="sm" disabled={busy} onClick={() => setDialog('staying')}>
          {firstName(checklist.name)} is staying
        </Button>
      </div>
      <ChangeLeavingDialog
        open={dialog === 'change'}
        id={id}
        checklist={checklist}
        onClose={close}
        onChanged={onChanged}
      />
      <StayingDialog open={dialog === 'staying'} id={id} name={checklist.name} onClose={close} />
    </div>
  )
}
