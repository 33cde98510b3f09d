/*
 * The side panel for one company: when it started and who owns it, its account state with the
 * buttons that fit, the founder card and, where canDelete agrees, the delete button. The buttons
 * call the same actions object as the row menu, so both places follow one set of rules and
 * messages.
 */
import { Trash2 } from 'lucide-react'
import type { OpsCompany } from '../../../model/operator/methods'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { PanelSheet } from '../../ui/form/panel-sheet'
import { opsDateTime } from '../formats'
import { COMPANY_STATUS_LABELS } from './company-status-labels'
import { FounderCard } from './founder-card'
import { type CompanyActions, canDelete } from './use-company-actions'

interface CompanySheetProps {
  /** none closes it */
  company: OpsCompany | undefined
  /**
   * Brings its own confirm dialogs, which are drawn wherever actions.dialogs is placed and not in
   * this panel.
   */
  actions: CompanyActions
  onClose(): void
}

/**
 * The content reads shown, the value DialogFor hands in, and not company, which may be undefined.
 * The key on FounderCard gives each company a fresh card; without it an open form and its typed
 * reason could carry over to the next company.
 */
export const CompanySheet = ({ company, actions, onClose }: CompanySheetProps) => (
  <DialogFor value={company}>
    {(shown, open) => (
      <PanelSheet open={open} onClose={onClose} title={shown.name}>
        <p className="mt-5 mb-6 text-compact text-muted">
          Started {opsDateTime(shown.created)} · {shown.owners || 'no owner'}
        </p>
        <h3 className="mb-2 font-medium text-sm">Account</h3>
        <div className="mb-6 flex flex-wrap items-center gap-2 rounded-lg border border-line p-3">
          <Badge tone={COMPANY_STATUS_LABELS[shown.status].tone}>
            {COMPANY_STATUS_LABELS[shown.status].label}
          </Badge>
          <div className="ml-auto flex gap-2">
            <AccountSteps company={shown} actions={actions} />
          </div>
        </div>
        <FounderCard key={shown.id} company={shown} />
        {canDelete(shown) && (
          <Button variant="ghost" className="mt-8 text-bad" onClick={() => actions.remove(shown)}>
            <Trash2 />
            Delete company
          </Button>
        )}
      </PanelSheet>
    )}
  </DialogFor>
)

/** What fits its state. */
function AccountSteps({ company, actions }: { company: OpsCompany; actions: CompanyActions }) {
  const { status, own } = company
  // Any company being worked on disables the buttons, not just this one, because busy is tested
  // for being non-empty and not compared with the id. The const assertion keeps 'sm' a literal, as
  // a size prop needs.
  const rest = { size: 'sm', disabled: Boolean(actions.busy) } as const
  if (status === 'pending')
    return (
      <>
        <Button {...rest} variant="outline" onClick={() => actions.reject(company)}>
          Reject
        </Button>
        <Button {...rest} onClick={() => actions.approve(company)}>
          Approve
        </Button>
      </>
    )
  // Pending has been dealt with above, so this covers suspended and closed.
  if (status !== 'active')
    return (
      <Button {...rest} onClick={() => actions.reactivate(company)}>
        Switch back on
      </Button>
    )
  // Only active is left here, and an own company can't be paused.
  if (own) return null
  return (
    <Button {...rest} variant="outline" onClick={() => actions.suspend(company)}>
      Pause
    </Button>
  )
}
