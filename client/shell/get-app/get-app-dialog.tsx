/*
 * Shows GetAppPanel in a dialog whose open state belongs to the caller; dismissing it and
 * finishing in the panel both end in onClose.
 */
import { Dialog, DialogContent, DialogTitle } from '../../ui/dialog'
import { GetAppPanel } from './get-app-panel'

export function GetAppDialog({ open, onClose }: { open: boolean; onClose(): void }) {
  return (
    <Dialog open={open} onOpenChange={shown => !shown && onClose()}>
      <DialogContent aria-describedby={undefined}>
        <DialogTitle className="sr-only">Get the VexoKX app</DialogTitle>
        <GetAppPanel onDone={onClose} />
      </DialogContent>
    </Dialog>
  )
}
