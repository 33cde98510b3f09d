/*
 * Lists the held requests that the caller can still answer, once as full entries and once as short
 * items for the general list of what waits. Both use the same filter, so a request older than a
 * day drops out of both.
 */
import type { AiWaitingAction } from '../../../model/ai-apps/methods'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { waitsIn } from '../../kernel/waits'
import { type Held, HeldActions } from '../records'
import { stillWaiting } from './still-waiting'

const forMe = (call: ReadCall) => ({ personId: call.me.id, ...stillWaiting(call) })

export const listHeld = (call: ReadCall) =>
  call.seen(HeldActions).find(forMe(call), { by: 'at' }).map(heldAction)

/**
 * One act puts its details in shown; two or more leave shown empty and fill batch.
 */
function heldAction({ id, app, title, acts }: Rec<Held>): AiWaitingAction {
  const [only, ...others] = acts
  return {
    id,
    app,
    title,
    shown: others.length ? [] : (only?.details ?? []),
    ...(others.length && { batch: acts.map(({ title, details }) => ({ title, details })) }),
  }
}

export const waitingActions = waitsIn<Held, 'ai.action'>(HeldActions, {
  answeredBy: 'ai.confirm.decide',
  where: forMe,
  by: 'at',
  // Two acts with two details each show three pairs, the fourth is cut.
  item: () => held => ({
    title: `${held.app} asks to: ${held.title}`,
    sub: held.acts
      .flatMap(({ details }) => details.map(({ k, v }) => `${k}: ${v}`))
      .slice(0, 3)
      .join(' · '),
    since: held.at,
    page: 'ai',
    params: {},
    record: null,
  }),
})
