/*
 * Gathers the steps somebody may take on one application, with the dialogs they need. Deciding
 * opens DecisionDialog through local state, while reopening, withdrawing and erasing share one
 * confirm dialog that asks for a reason. Each of those three calls the server first, and passes
 * the fresh review to onChange and shows a toast only once the call resolves. The caller must
 * render the returned dialogs, or the steps have nothing to show.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { isUndecided, shownName } from '../../../model/hiring/application'
import type { Decision } from '../../../model/hiring/application-methods'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { useConfirmWithReason } from '../../ui/use-confirm-step'
import { type DecisionAsk, DecisionDialog } from './decision-dialog'
import type { ReviewProps } from './review-props'

/** What whoever looks can do with the application, each step asked about first. */
export function useApplicationActions({ review, onChange }: ReviewProps) {
  const { go } = useApp()
  const [decision, setDecision] = useState<DecisionAsk>()
  const { ask, dialog } = useConfirmWithReason()
  const { row, canDecide, may, othersReopen } = review
  const { id, jobTitle, blind, held } = row
  const name = shownName(row)

  // Only opens the dialog; nothing is sent from here. It gets the row's name as it is, where the
  // other dialogs use shownName.
  const decide = (what: Decision) =>
    setDecision({ ids: [id], decision: what, name: row.name, jobTitle, blind, held })

  const reopen = () => {
    // When othersReopen is set, it is the message shown in place of the dialog, and nothing is
    // sent.
    if (othersReopen) return toast.info(othersReopen)
    ask({
      title: `Reopen ${name}'s application?`,
      tone: 'warn',
      action: 'Reopen',
      body: "It goes back to review so it can be decided again. They aren't emailed now; they hear your next decision.",
      placeholder: 'For example: turned down by mistake',
      async run(reason) {
        // If the call rejects, neither onChange nor the toast runs, so the page keeps the review
        // it had.
        onChange(await rpc('hiring.reopen', id, reason))
        toast.success('Back in review.')
      },
    })
  }

  const withdrawOffer = () =>
    ask({
      title: `Withdraw the offer to ${name}?`,
      action: 'Withdraw offer',
      body: "Use this when the offer is pulled or they won't be joining. Their contracts are withdrawn, their joining link stops working, and they're emailed that joining is closed.",
      kept: 'Nothing is deleted: a signed contract stays on record, marked withdrawn with your reason. Their joining record stays in People until you remove it there.',
      placeholder: 'For example: they took another job',
      async run(reason) {
        // The answer is the new review with a joiner added. The joiner is taken off so that
        // onChange gets the review alone, and its pid decides whether the toast offers a way to
        // the person.
        const { joiner, ...next } = await rpc('hiring.offer.withdraw', id, reason)
        onChange(next)
        toast.success('Offer withdrawn.', {
          ...(joiner.pid && {
            action: { label: 'Open in People', onClick: () => go('people.profile', { id: joiner.pid }) },
          }),
        })
      },
    })

  const erase = () =>
    ask({
      title: `Remove ${name}'s personal data now?`,
      action: 'Remove their data',
      typeToConfirm: 'REMOVE',
      body: "For an erasure request: their form, answers, files, review notes and timeline details go now instead of at the end of the retention period. This can't be undone.",
      kept: 'Anonymous counts (status, source, dates, scores) stay so the numbers in Hiring stay right.',
      placeholder: 'For example: they asked by email on 12 November',
      async run(reason) {
        onChange(await rpc('hiring.app.erase', id, reason))
        toast.success('Their personal data is removed.')
      },
    })

  // Reopening, withdrawing and erasing are absent, not disabled, where the viewer may not do them,
  // so callers test for the function itself. decide is there in any case, and mayDecide tells
  // whether to offer it.
  return {
    mayDecide: canDecide && isUndecided(row.status),
    decide,
    ...(may.reopen && { reopen }),
    ...(may.withdrawOffer && { withdrawOffer }),
    ...(may.erase && { erase }),
    dialogs: (
      <>
        <DecisionDialog
          ask={decision}
          onClose={() => setDecision(undefined)}
          onDone={next => {
            // The dialog closes whether or not a new review comes back; without one the page keeps
            // what it has.
            setDecision(undefined)
            if (next) onChange(next)
          }}
        />
        {dialog}
      </>
    ),
  }
}

export type ApplicationActions = ReturnType<typeof useApplicationActions>
