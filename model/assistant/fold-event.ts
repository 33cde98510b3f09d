/*
 * Builds up what a run shows, one event at a time: `foldEvent` returns the next reply and
 * `foldConfirms` the next record of cards, both without changing what they were given. A `confirm`
 * event concerns both: the reply keeps the card's id, the record the card itself with its state.
 * Events have to be folded in the order they came, as text is appended and a `redo` empties what
 * was written before it.
 */
import type { VexoConfirm, VexoReply } from './conversation'
import type { VexoRunEvent } from './streams'

const MOST_SOURCES = 8

/** A reply before its first event. */
export const newReply = (id: string, started: number): VexoReply => ({
  who: 'vexo',
  id,
  text: '',
  plan: [],
  steps: [],
  acts: [],
  confirms: [],
  done: false,
  started,
  phase: 'think',
})

/** A reply after one more event of its run: what the panel shows, and what is kept of it. */
export function foldEvent(reply: VexoReply, event: VexoRunEvent): VexoReply {
  switch (event.t) {
    case 'text':
      return { ...reply, text: reply.text + event.d }
    case 'redo':
    case 'restart':
      return { ...reply, text: '' }
    case 'word':
      return { ...reply, phase: event.phase, module: event.module }
    case 'plan':
      return { ...reply, plan: event.steps }
    case 'step': {
      const { t: _t, ...step } = event
      const place = reply.steps.findIndex(({ id }) => id === step.id)
      // A known step is replaced whole, so a detail that the later event leaves out is gone, not
      // carried over.
      return { ...reply, steps: place < 0 ? [...reply.steps, step] : reply.steps.with(place, step) }
    }
    case 'act': {
      const { t: _t, changes = [], ...act } = event
      // The earlier act goes with its outcome: `ok` and `error` are unset again until the next
      // `acted`.
      return { ...reply, acts: [...reply.acts.filter(({ id }) => id !== act.id), { ...act, changes }] }
    }
    case 'acted': {
      const { id, ok, error, show } = event
      // `show` is spread only when the event has one, so that the act's own isn't overwritten with
      // undefined.
      const acts = reply.acts.map(act => (act.id === id ? { ...act, ok, error, ...(show && { show }) } : act))
      return { ...reply, acts }
    }
    case 'confirm':
      return { ...reply, confirms: [...reply.confirms, event.id] }
    case 'ask':
      return { ...reply, ask: { id: event.id, questions: event.questions ?? [] } }
    case 'links':
      return { ...reply, links: event.links ?? {} }
    case 'sources': {
      const all = [...(reply.sources ?? []), ...event.items]
      const once = all.filter(({ url }, place) => all.findIndex(other => other.url === url) === place)
      // Cut after the repeats are out, so that they don't use up places.
      return { ...reply, sources: once.slice(0, MOST_SOURCES) }
    }
    case 'fallback':
      return { ...reply, fallback: true }
    case 'error':
      return { ...reply, error: event.text }
    case 'done':
      return { ...reply, ms: event.ms, usd: event.usd }
    default:
      return reply
  }
}

/** What waits for a yes, after one more event of a run. */
export function foldConfirms(
  confirms: Record<string, VexoConfirm>,
  event: VexoRunEvent,
): Record<string, VexoConfirm> {
  if (event.t === 'confirm') {
    const { t: _t, args = [], ...confirm } = event
    return { ...confirms, [event.id]: { ...confirm, args, state: 'waiting' } }
  }
  const known = event.t === 'confirmed' && confirms[event.id]
  if (!known) return confirms
  const { id, declined, ok, error } = event
  // `declined` is looked at first; an outcome with neither `declined` nor `ok` counts as failed.
  return { ...confirms, [id]: { ...known, state: declined ? 'declined' : ok ? 'done' : 'failed', error } }
}
