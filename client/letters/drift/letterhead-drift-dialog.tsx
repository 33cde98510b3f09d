import { driftLines, type LetterheadDrift } from '../../../model/letters/letterhead'
import { Button } from '../../ui/button'
import { Dialog, DialogContent, DialogFooter, DialogHeader, DialogTitle } from '../../ui/dialog'
import { LinkButton } from '../../ui/form/link-button'
import { useStep } from '../../ui/form/use-saving'
import { focusPanel } from '../../ui/panel-parts'

interface LetterheadDriftDialogProps {
  drift: LetterheadDrift
  /** may change the letterhead */
  canFix: boolean
  /** the word of what is held back: "Send" or "Issue" */
  sendLabel: string
  /** opens the letterhead */
  onFix(): void
  /** it's still right, for everybody and from now on */
  onConfirm(): Promise<unknown>
  /** goes on, and asks again the next time */
  onSend(): void
  onCancel(): void
}

/** Asked before a letter leaves on a letterhead that no longer says what the company does. */
export function LetterheadDriftDialog({
  drift,
  canFix,
  sendLabel,
  onFix,
  onConfirm,
  onSend,
  onCancel,
}: LetterheadDriftDialogProps) {
  const { busy, step } = useStep()
  return (
    <Dialog open onOpenChange={shown => !shown && onCancel()}>
      <DialogContent
        role="alertdialog"
        guard={false}
        aria-describedby={undefined}
        onOpenAutoFocus={focusPanel}
      >
        <DialogHeader>
          <DialogTitle>Is the letterhead still right?</DialogTitle>
        </DialogHeader>
        <ul className="grid gap-2 text-sm">
          {driftLines(drift).map(line => (
            <li key={line}>{line}</li>
          ))}
        </ul>
        {!canFix && (
          <p className="text-muted text-sm">An owner or People admin can update it in Letter settings.</p>
        )}
        <DialogFooter>
          <Button variant="outline" onClick={onCancel}>
            Back
          </Button>
          {canFix ? (
            <>
              <Button variant="outline" disabled={Boolean(busy)} onClick={() => step('confirm', onConfirm)}>
                It's still right
              </Button>
              <Button onClick={onFix}>Update letterhead</Button>
            </>
          ) : (
            <Button onClick={onSend}>{sendLabel}</Button>
          )}
        </DialogFooter>
        {canFix && (
          <p className="text-right text-compact">
            <LinkButton quiet onClick={onSend}>
              {sendLabel} this time
            </LinkButton>
          </p>
        )}
      </DialogContent>
    </Dialog>
  )
}
