/*
 * Asks for a typed confirmation and a reason before a lead's personal details are erased through
 * the service. The caller gets both the dialog to render and the function that opens it, already
 * filled with this lead's wording.
 */
import { toast } from 'sonner'
import type { Lead } from '../../../../model/leads/lead'
import { firstName } from '../../../../model/names'
import { rpc } from '../../../core/rpc'
import { useConfirmWithReason } from '../../../ui/use-confirm-step'
import { useLeads } from '../../data/leads-data'

/** For a prospect who asked to be removed. */
export function useErasing(lead: Lead) {
  const { reload } = useLeads()
  const { ask, dialog } = useConfirmWithReason()
  return {
    dialog,
    ask: () =>
      ask({
        title: `Erase ${firstName(lead.name)}’s personal details?`,
        body: "For a prospect who asked to be removed: their name, phone, email, business, page, answers, notes and call notes are erased now. This can't be undone.",
        kept: 'The lead stays as “Erased lead” with its dates and outcomes, so your counts and commission stay right.',
        action: 'Erase details',
        placeholder: 'For example: they asked by phone on 12 November',
        typeToConfirm: 'ERASE',
        // The typed reason travels with the lead's id, so the service receives both in one call.
        run: reason => rpc('leads.erase', lead.id, reason),
        // Whatever useLeads holds was loaded before the erasing, so it is loaded again; the toast
        // doesn't wait for that.
        onDone() {
          toast('Their personal details are erased.')
          void reload()
        },
      }),
  }
}
