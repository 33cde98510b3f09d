/*
 * Collects a purchase by hand and adds it to the VAT register. One `details` object feeds both the
 * invoice fields and the line editor, and each hands back just the part that changed. Saving sends
 * that whole object.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { registerOf, type VatProfile } from '../../../model/money/vat'
import { rpc } from '../../core/rpc'
import { useSaving } from '../../ui/form/use-saving'
import { SectionLabel } from '../kit/section-label'
import { PanelForm } from '../overlays/panel-form'
import { type EditedDetails, VatDetailsFields } from './vat-details-fields'
import { editedLine, VatLineEditor } from './vat-line-editor'

const LABELS = { number: 'Invoice / bill of entry no.', date: 'Date' }

interface AddPurchaseSheetProps {
  /**
   * Picks the register number named in the description. It isn't sent: the `kind` in the call is
   * the fixed 'invoice'.
   */
  kind: VatProfile['kind']
  onClose(): void
  onSaved(): void
}

/** A purchase beside the books. */
export function AddPurchaseSheet({ kind, onClose, onSaved }: AddPurchaseSheetProps) {
  // Built in a function so that the first line's random key is made once per opening, not on each
  // render. The form starts with one blank line to fill in.
  const [details, setDetails] = useState<EditedDetails>(() => ({
    ...{ number: '', issued_on: null, cp_name: '', cp_address: '', cp_bin: '', cp_nid: '', note: '' },
    lines: [editedLine()],
  }))
  // Merges into the latest state, so two edits in quick succession don't undo each other.
  const change = (part: Partial<EditedDetails>) => setDetails(now => ({ ...now, ...part }))
  const saving = useSaving()
  return (
    <PanelForm
      title="Add a purchase"
      desc={`A purchase that isn't in the books (an import, something bought outside Money): it goes in Mushak-${registerOf(kind, 'purchase')} for the month of its invoice. Nothing is posted.`}
      {...saving}
      disabled={false}
      label="Add"
      busyLabel="Adding…"
      onSave={() =>
        saving.save(
          () => rpc('acc.vat.doc.add', { side: 'purchase', kind: 'invoice', ...details }),
          () => {
            // The sheet closes before the parent hears of the save.
            toast.success('Added to the register.')
            onClose()
            onSaved()
          },
        )
      }
      onClose={onClose}
    >
      <div className="grid grid-cols-1 gap-4 pt-4">
        <VatDetailsFields details={details} onChange={change} side="purchase" labels={LABELS} />
        <section>
          <SectionLabel>What was bought</SectionLabel>
          <VatLineEditor lines={details.lines} onChange={lines => change({ lines })} goods />
        </section>
      </div>
    </PanelForm>
  )
}
