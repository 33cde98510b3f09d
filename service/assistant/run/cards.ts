import type { ConfirmState } from '../../../model/assistant/conversation'
import type { StillPrepared } from '../../../model/assistant/methods'
import type { ReadCall } from '../../kernel/call'
import { noteDown } from '../../kernel/perform'
import { GONE, type Said, WAITS, type WaitingCard } from '../engine/engine'
import { type Confirmation, Confirmations, Conversations } from '../records'

const DAY = 86_400_000

/** Where a card stands: after a day without an answer, nothing comes of it. */
export const stateOf = ({ now }: ReadCall, { state, at }: Confirmation): ConfirmState =>
  state === 'waiting' && now.getTime() - Date.parse(at) > DAY ? 'expired' : state

export const waitingCards = (call: ReadCall, thread: string): WaitingCard[] =>
  call
    .records(Confirmations)
    .find({ thread, state: 'waiting' }, { by: 'at' })
    .filter(card => stateOf(call, card) === 'waiting')
    .map(card => ({
      ...{ id: card.id, use: card.use, title: card.title, details: detailsOf(card) },
      lines: card.details.map(({ k, v }) => `${k}: ${v}`),
    }))

export const detailsOf = ({ details }: Pick<Confirmation, 'details'>) => details.map(({ v }) => v).join('\n')

/** What waits for the caller's yes, in whichever conversation they asked for it. */
export const stillPrepared = (call: ReadCall): StillPrepared[] =>
  call
    .records(Confirmations)
    .find({ personId: call.me.id, state: 'waiting' }, { by: 'at', down: true })
    .filter(card => stateOf(call, card) === 'waiting')
    // whoever asked for the same again means the latest
    .filter(({ title }, place, all) => all.findIndex(one => one.title === title) === place)
    .map(({ title, thread }) => ({
      ...{ title, thread },
      said: call.records(Conversations).get(thread)?.title ?? '',
    }))

/** What was said, with what became of its cards since: no “yes” leads back to one that nobody wants any more. */
export function asCardsStand(call: ReadCall, thread: string, said: Said[]): Said[] {
  if (!said.some(({ text }) => text.endsWith(WAITS))) return said
  const cards = call.records(Confirmations).find({ thread })
  const isGone = (use: string, title: string) =>
    cards.some(
      card =>
        card.use === use &&
        card.title === title &&
        ['declined', 'expired', 'failed'].includes(stateOf(call, card)),
    )
  return said.map(one => {
    const title = one.who === 'skill' && one.text.endsWith(WAITS) && one.text.slice(0, -WAITS.length - 2)
    return title && isGone(one.use, title) ? { ...one, text: `${title}: ${GONE}` } : one
  })
}

/** What went wrong; one that is being made, or in which the service stopped, may well be done. */
export const resultOf = ({ state, error }: Confirmation) =>
  state === 'running'
    ? "I don't know yet whether this was done. Look there before you ask for it again."
    : error

/** Answers a card for good, unless somebody did already: of two pages that say yes, only one may go on. */
export const takeCard = (call: ReadCall, id: string, state: 'running' | 'declined') =>
  noteDown(call, 'vexo', noting => {
    const card = noting.records(Confirmations).get(id)
    if (!card || stateOf(call, card) !== 'waiting') return false
    noting.records(Confirmations).change(id, { state })
    return true
  })
