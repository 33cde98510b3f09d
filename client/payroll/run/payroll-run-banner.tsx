/*
 * Shows a notice above the month with who approved, reopened or voided it, when, and what can be
 * done next, along with a link to the history. The run's status picks a renderer from a table, and
 * that renderer reads just the fields that belong to its status. A status with no renderer gives
 * no banner at all, and so no history link from here either.
 */
import { History, Lock } from 'lucide-react'
import type { ReactNode } from 'react'
import { dayOfMoment, shortDate } from '../../../model/dates'
import type { PayrollRun } from '../../../model/payroll/payroll-run'
import { Badge } from '../../ui/badge'
import { InfoPopover } from '../../ui/form/info-popover'
import { LinkButton } from '../../ui/form/link-button'
import { mergeClasses } from '../../ui/merge-classes'

interface PayrollRunBannerProps {
  run: PayrollRun
  onHistory(): void
}

/** Who approved the month, opened it again or voided it. */
export function PayrollRunBanner({ run, onHistory }: PayrollRunBannerProps) {
  // The table is declared further down, which is fine because it is read when the component
  // renders, after the module has loaded.
  const said = TEXTS[run.status]?.(run)
  if (!said) return null
  return (
    <div
      className={mergeClasses(
        'mb-5 flex items-start gap-3 rounded-lg border border-line px-4 py-3 text-sm',
        run.status === 'reopened' && 'border-transparent bg-warn-soft',
      )}
    >
      <div className="min-w-0 grow">{said}</div>
      <span className="shrink-0">
        <LinkButton onClick={onHistory}>
          <History className="mr-1 inline size-4 align-[-3px]" aria-hidden="true" />
          History
        </LinkButton>
      </span>
    </div>
  )
}

/**
 * Partial on purpose for the lookup above: a status left out is valid and means there is nothing
 * to announce.
 */
const TEXTS: Partial<Record<PayrollRun['status'], (run: PayrollRun) => ReactNode>> = {
  // The version is mentioned from 2 on, so a month approved once doesn't carry a number.
  approved: ({ approvedBy, approvedAt, selfApproved, version }) => (
    <>
      <p className="flex flex-wrap items-center gap-2 font-medium">
        <Lock className="size-4 text-good" aria-hidden="true" />
        Approved and locked
        {selfApproved && (
          <span className="flex items-center gap-1">
            <Badge tone="warn">Self-approved</Badge>
            <InfoPopover label="Self-approved">
              The owner prepared and approved this month alone, because no one else had salary access. It is
              recorded in the history and the audit log.
            </InfoPopover>
          </span>
        )}
      </p>
      <p className="text-muted">
        By {approvedBy || 'someone'} on {dayText(approvedAt)}
        {version > 1 && ` · version ${version}`}. To change it, reopen it with a reason.
      </p>
    </>
  ),
  // This is the one status with the warning background, because the month is open for changes and
  // waits for another approval.
  reopened: ({ reopenedBy, reopenedAt, reopenReason }) => (
    <>
      <p>
        <b className="font-medium">Reopened by {reopenedBy || 'someone'}</b> on {dayText(reopenedAt)}: “
        {reopenReason}”.
      </p>
      <p className="text-muted">Save the changes, then it needs approving again.</p>
    </>
  ),
  // The same month can be saved again after this, which starts another run, so the text explains
  // why these lines remain on the page.
  void: ({ voidedBy, voidedAt, voidReason }) => (
    <>
      <p>
        <b className="font-medium">Voided by {voidedBy || 'someone'}</b> on {dayText(voidedAt)}: “{voidReason}
        ”.
      </p>
      <p className="text-muted">
        Its lines are kept below, read-only, and count nowhere. Saving the month starts a new run beside it.
      </p>
    </>
  ),
}

/**
 * The default covers a run without that moment: the date helper then gets an empty string instead
 * of undefined.
 */
const dayText = (moment = '') => shortDate(dayOfMoment(moment))
