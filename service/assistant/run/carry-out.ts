/*
 * Carries out one change and tells its progress as a stream of events, from the start to how it
 * ended. carryOut claims the card if the person confirmed one, has make do the call and write the
 * record, then adds the outcome to the run's said, which the engine is given in its next round.
 * Both functions pass failure on as a sentence, with undefined meaning success.
 */
import type { VexoRunEvent } from '../../../model/assistant/streams'
import { todayBd } from '../../../model/dates'
import { withFullStop } from '../../../model/words'
import { checkAsSeen, undoOnceDone } from '../../kernel/as-seen'
import type { ReadCall } from '../../kernel/call'
import { noteDown } from '../../kernel/perform'
import { DONE } from '../engine/engine'
import { type Confirmation, Confirmations, Deeds } from '../records'
import { detailsOf, takeCard } from './cards'
import type { Run } from './run'
import { sentenceOf } from './sentence-of'

type Change = Confirmation & { id: string }

/**
 * Makes one change in the name of whoever asked. Once it began nothing stops it: what came of it is written down before
 * anybody hears of it. Answers why it failed, if it did.
 */
export async function* carryOut(
  { call, said, reply }: Run,
  change: Change,
  { confirmed }: { confirmed: boolean },
): AsyncGenerator<VexoRunEvent, string | undefined> {
  const { id, use, fn, title, details, kind, module, show, step, next } = change
  const began = Date.now()
  const told = {
    t: 'step',
    id,
    label: title,
    kind,
    action: fn,
    args: details,
    ...(step && { step }),
  } as const
  yield { t: 'word', phase: 'change', module }
  yield { ...told, state: 'run' }
  yield { t: 'act', id, module, ...show, label: title, changes: details, show }

  // An unconfirmed change claims no card. For a confirmed one, a second yes finds the card no
  // longer waiting, so make is skipped and no deed is recorded.
  const isTaken = !confirmed || takeCard(call, id, 'running')
  const error = isTaken
    ? await make(call, change, { confirmed, go: reply.id })
    : 'This is being done already.'
  const done = [DONE + withFullStop(title), next].filter(Boolean).join(' ')
  const text = error ? `${title}: ${withFullStop(error)}` : done
  said.push({
    ...{ who: 'skill', use, text },
    ...(error ? { failed: true } : { details: detailsOf(change), ...(!change.undo && { stays: true }) }),
  })

  const ms = Date.now() - began
  yield { t: 'acted', id, ok: !error, ...(error && { error }) }
  yield error ? { ...told, state: 'fail', detail: error, ms } : { ...told, state: 'done', ms }
  return error
}

async function make(call: ReadCall, change: Change, { confirmed, go }: { confirmed: boolean; go: string }) {
  const { id, fn, args, kind, title, use, show, seen, undo, takesBack } = change
  let made: unknown
  // If the check rejects, fn is not called, and the fault ends in the same handler as one from fn
  // itself.
  const done = checkAsSeen(call.ask, seen).then(() => call.ask(fn, ...(args as never)))
  const error = await done.then(
    answer => {
      // These hide the card's own id and undo within this handler. A duplicate counts as an error
      // though nothing was thrown, so no undo is prepared for it.
      const { id, undo, duplicate } = (answer ?? {}) as { id?: unknown; undo?: unknown; duplicate?: boolean }
      made = id ?? undo
      return duplicate ? 'This is there already, so nothing was added.' : undefined
    },
    fault => sentenceOf(fault, `${fn} for the assistant`),
  )
  const back = undo && !error ? await undoOnceDone(call.ask, undo, made) : undefined
  // Failed attempts are recorded too. The deed is added even if the card no longer exists; only
  // the change to the card is left out.
  noteDown(call, 'vexo', noting => {
    const cards = noting.records(Confirmations)
    const ended = { ok: !error, ...(error && { error }) }
    if (confirmed && cards.get(id))
      cards.change(id, { state: error ? 'failed' : 'done', ...(error && { error }) })
    noting.records(Deeds).add({
      ...{ personId: call.me.id, role: call.me.role, at: call.now.toISOString(), day: todayBd(call.now) },
      ...{ fn, kind, title, ...ended, confirmed, auto: !confirmed, use, go, show },
      ...(confirmed && { card: id }),
      ...(takesBack && { takesBack }),
      ...(back && { undo: back }),
    })
  })
  return error
}
