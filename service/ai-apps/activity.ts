/*
 * Keeps a log of what connected apps did or were refused, and reads it back by page for one kind
 * of app. Each entry that is written also clears a few old ones and brings the connection it came
 * through up to date, inside one noteDown. Reading goes through call.seen, which both the page and
 * the total rely on.
 */
import type { AiAppId } from '../../model/ai-apps/ai-apps'
import type { AiActivityEntry } from '../../model/ai-apps/methods'
import type { Page, PageAsked } from '../../model/page'
import type { ReadCall } from '../kernel/call'
import { noteDown } from '../kernel/perform'
import type { Rec } from '../kernel/store/kind'
import { everyone } from '../people'
import { Activity, type Connection, Connections } from './records'

const KEPT_DAYS = 180
/** With each that comes a few old ones go, so that nobody has to sweep. */
const SWEPT = 5

/** Writes down what an app did, or was refused. */
export function noteUse(
  call: ReadCall,
  { id, app, under, personId }: Pick<Rec<Connection>, 'id' | 'app' | 'under' | 'personId'>,
  { error = '', ...done }: Pick<AiActivityEntry, 'action' | 'kind'> & { error?: string },
) {
  noteDown(call, 'ai', noting => {
    const at = call.now.toISOString()
    const [log, connections] = [noting.records(Activity), noting.records(Connections)]
    log.add({ personId, app, under, at, ok: !error, error, ...done })
    const old = new Date(call.now.getTime() - KEPT_DAYS * 86_400_000).toISOString()
    // Up to five go for one that comes, so a backlog shrinks with use. ISO times in UTC sort as
    // text just as they do as times.
    for (const one of log.find({ at: { to: old } }, { by: 'at', limit: SWEPT })) log.remove(one.id)
    const connection = connections.get(id)
    // The connection may be gone by now; the entry stays all the same.
    if (connection) connections.change(id, { lastUsed: at, calls: connection.calls + 1 })
  })
}

/** Owners read everybody's, others their own. */
export function listActivity(call: ReadCall, under: AiAppId, asked: PageAsked): Page<AiActivityEntry> {
  const { items, next } = call.seen(Activity).page({ where: { under }, by: 'at', down: true, ...asked })
  const { nameOf } = everyone(call)
  return {
    items: items.map(({ id, app, action, ok, error, kind, at, personId }) => ({
      ...{ id, app, action, ok, error, kind, at, person: nameOf(personId) },
    })),
    next,
    total: call.seen(Activity).count({ under }),
  }
}
