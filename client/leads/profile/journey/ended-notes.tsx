/*
 * Says how things stand with a lead whose journey has ended: closed, cancelled, or won and still a
 * customer. Each variant can offer a way back, which goes through the shared reversal
 * confirmation, so each also renders that dialog. Which variant fits is decided by the caller;
 * nothing here checks the lead's stage.
 */
import { Undo2 } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { ERASED, type Lead } from '../../../../model/leads/lead'
import { joinNames } from '../../../../model/names'
import { LinkButton } from '../../../ui/form/link-button'
import { useLeads } from '../../data/leads-data'
import { CustomerCancelledDialog } from '../../sheets/customer-cancelled-dialog'
import { dayOf } from '../../words/lead-journey'
import { useReversalConfirm } from './use-reversal-confirm'

interface LeadProps {
  lead: Lead
}

/**
 * The reason given for losing the lead comes first. Without one the stage is shown, stripped of
 * leading characters that aren't letters: “✕ Lost” would read “Lost”.
 */
export function ClosedNote({ lead }: LeadProps) {
  const { ask, dialog } = useReversalConfirm(lead)
  return (
    <Note>
      <p>
        <strong>Closed:</strong> {lead.lost || lead.stage.replace(/^\P{L}+/u, '')}. Nothing to do.
      </p>
      {/* nobody is left to call */}
      {lead.name !== ERASED && <BackLink onClick={() => ask('Reopen the lead')}>Reopen the lead…</BackLink>}
      {dialog}
    </Note>
  )
}

/**
 * Dates, reason and plan may each be missing, and the sentence closes up around them: without a
 * paid date it says “Was a customer”, without a plan it ends there.
 */
export function CancelledNote({ lead }: LeadProps) {
  const { cancelledOn, cancelReason, paidOn, plan } = lead
  const { ask, dialog } = useReversalConfirm(lead)
  // An empty result from dayOf leaves out the words around the date as well.
  const [cancelled, since] = [dayOf(cancelledOn), dayOf(paidOn)]
  return (
    <Note>
      <p>
        <strong>Cancelled{cancelled && ` on ${cancelled}`}:</strong> {cancelReason || 'no reason given'}.{' '}
        {since ? `A customer from ${since}` : 'Was a customer'}
        {plan && ` on ${plan}`}.
      </p>
      <p className="text-compact text-muted">Do they want to buy again? Add them as a new lead.</p>
      <BackLink onClick={() => ask('Undo the cancellation')}>Undo the cancellation…</BackLink>
      {dialog}
    </Note>
  )
}

/**
 * Undoing the win is shown to admins alone. Others are told which managers can do it, if there are
 * any to name. Cancelling has its own dialog, separate from the reversal one.
 */
export function CustomerStrip({ lead }: LeadProps) {
  const { me } = useLeads()
  const { ask, dialog } = useReversalConfirm(lead)
  const [isCancelling, setCancelling] = useState(false)
  const since = dayOf(lead.paidOn)
  // Admins may cancel for any lead and owners for their own. An assigner who is neither may do so
  // only while the lead has no owner: once Nila owns it, the link is gone for them.
  const mayCancel = me.admin || lead.owner === me.id || (me.assigner && !lead.owner)
  return (
    <div className="flex flex-wrap items-center gap-x-4 gap-y-2 rounded-md bg-good-soft px-4 py-3 text-sm">
      <p className="min-w-0 grow">
        <strong>Customer</strong>
        {since && ` since ${since}`}
        {lead.plan && ` · ${lead.plan}`}.
      </p>
      {me.admin && <BackLink onClick={() => ask('Undo the win')}>Undo the win…</BackLink>}
      {mayCancel && <LinkButton onClick={() => setCancelling(true)}>Customer cancelled…</LinkButton>}
      {!me.admin && me.managers.length > 0 && (
        <p className="basis-full text-compact text-muted">
          Wrong product, or no sale? {joinNames(me.managers, 'or')} can undo the win.
        </p>
      )}
      <CustomerCancelledDialog lead={lead} open={isCancelling} onClose={() => setCancelling(false)} />
      {dialog}
    </div>
  )
}

const Note = ({ children }: { children: ReactNode }) => (
  <div className="grid gap-2 rounded-md bg-surface px-4 py-3 text-sm [&>p]:break-words">{children}</div>
)

/**
 * The icon is hidden from screen readers, as the link's words already say what it does.
 */
const BackLink = ({ onClick, children }: { onClick(): void; children: ReactNode }) => (
  <span className="inline-flex items-center gap-1.5">
    <Undo2 className="size-3.5 shrink-0 text-violet-ink" aria-hidden="true" />
    <LinkButton onClick={onClick}>{children}</LinkButton>
  </span>
)
