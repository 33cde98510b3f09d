/*
 * Builds the confirmation dialog for undoing a win, undoing a cancellation or reopening a lead.
 * The caller renders `dialog` and calls `ask` with one of the three actions; the reason typed
 * there goes to the service, and once that is done the lead data and the listed fields are loaded
 * again.
 */
import { toast } from 'sonner'
import type { Lead } from '../../../../model/leads/lead'
import { firstName } from '../../../../model/names'
import { rpc } from '../../../core/rpc'
import { reloadListedLeadFields } from '../../../fields'
import { useConfirmWithReason } from '../../../ui/use-confirm-step'
import { useLeads } from '../../data/leads-data'

/**
 * Each key is also the wording on screen: 'Undo the win' becomes the action and, with a question
 * mark, the title. Renaming a key therefore changes what people read and what callers must pass to
 * `ask`.
 */
const REVERSALS = {
  'Undo the win': {
    body: "They go back to the step before paying. Their commission comes off, since it's worked out from the win.",
    placeholder: 'For example: the payment bounced',
    done: 'Done.',
  },
  'Undo the cancellation': {
    body: 'They count as a paying customer again from their first payment.',
    placeholder: 'For example: closed by mistake',
    done: 'Done.',
  },
  'Reopen the lead': {
    body: 'It goes back to the step it was on, to work again.',
    placeholder: 'For example: closed by mistake',
    done: 'Reopened.',
  },
}

/** Takes back what ended a lead: the service knows which of the three it was. */
export function useReversalConfirm(lead: Lead) {
  const { reload } = useLeads()
  const { ask, dialog } = useConfirmWithReason()
  return {
    dialog,
    ask(action: keyof typeof REVERSALS) {
      const { body, placeholder, done } = REVERSALS[action]
      ask({
        ...{ title: `${action}?`, tone: 'warn', action, body, placeholder },
        kept: 'The original entries stay in the history; this is added as a reversal with your reason.',
        // All three actions send the same call with only the id and the reason, so the chosen
        // wording never reaches the service.
        run: reason => rpc('leads.reopen', lead.id, reason),
        onDone() {
          toast(`${done} It's in ${firstName(lead.name)}’s history.`)
          void reload()
          reloadListedLeadFields()
        },
      })
    },
  }
}
