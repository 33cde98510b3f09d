import type { ConfirmState, VexoConfirm, VexoReply, VexoStep } from '../../../../model/assistant/conversation'

export interface ShownStep extends Omit<VexoStep, 'state'> {
  /**
   * "retry" is a read that failed: no error, the assistant tried another way. "stop" still ran when all ended, and
   * "declined" got a no.
   */
  state: VexoStep['state'] | 'retry' | 'stop' | 'declined'
}

/** The steps as they stand by now: one that waited for a yes goes on as its card does, after the reply has ended. */
export function shownSteps(reply: VexoReply, confirms: Record<string, VexoConfirm>): ShownStep[] {
  const cards = reply.confirms.flatMap(id => confirms[id] ?? [])
  return reply.steps.map(step => {
    if (step.state === 'fail' && step.kind === 'read') return { ...step, state: 'retry' }
    if (step.state === 'run' && reply.done) return { ...step, state: 'stop' }
    if (step.state !== 'wait') return step
    const place = cards.findIndex(({ action }) => action === step.action)
    const [card] = place < 0 ? [] : cards.splice(place, 1)
    return card ? { ...step, state: AFTER_CARD[card.state], detail: card.error ?? step.detail } : step
  })
}

const AFTER_CARD: Record<ConfirmState, ShownStep['state']> = {
  waiting: 'wait',
  running: 'wait',
  declined: 'declined',
  done: 'done',
  failed: 'fail',
  expired: 'fail',
}
