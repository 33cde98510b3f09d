/*
 * Picks a form by the overlay's kind and hands it that variant's fields along with the shared
 * onClose, so no two forms are mounted at once. It keeps no state: the overlay comes in as a prop,
 * and a form goes away when the parent passes another value.
 */
import { AddTaskPanel } from './add-task-panel'
import { ApproveSuggestionSheet } from './approve-suggestion-sheet'
import { AskPanel } from './ask-panel'
import { BulkPanel } from './bulk-panel'
import { DueDaysPanel } from './due-days-panel'
import type { ComplianceOverlay } from './overlay'
import { RulePanel } from './rule-panel'

/** The one form that is open over a page of Compliance. */
export function ComplianceOverlayHost({
  overlay,
  onClose,
}: {
  overlay: ComplianceOverlay | undefined
  onClose(): void
}) {
  switch (overlay?.kind) {
    case 'add':
      return <AddTaskPanel task={overlay.task} onClose={onClose} />
    case 'rule':
      return <RulePanel rule={overlay.rule} onClose={onClose} />
    case 'ask':
      return <AskPanel task={overlay.task} addTo={overlay.addTo} begins={overlay.begins} onClose={onClose} />
    case 'bulk':
      return <BulkPanel {...overlay} onClose={onClose} />
    case 'appr':
      return <ApproveSuggestionSheet suggestion={overlay.suggestion} onClose={onClose} />
    case 'days':
      return <DueDaysPanel {...overlay} onClose={onClose} />
    // An undefined overlay lands here too, as its kind is then undefined.
    default:
      return null
  }
}
