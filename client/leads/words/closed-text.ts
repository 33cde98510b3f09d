import { isCancelled, type Lead } from '../../../model/leads/lead'

/** How a lead ended: the reason where there is one. */
export function closedText(lead: Lead) {
  const { cancelReason, lost, stage } = lead
  if (isCancelled(lead)) return cancelReason ? `Cancelled: ${cancelReason}` : 'Cancelled'
  return lost || stage.replace(/^\d+ · /, '')
}
