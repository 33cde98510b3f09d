/*
 * Tells in the history who a lead went to and who had it before, by ids and not by names, so that
 * a line shows the names of today. handedOver makes such an entry and detailOf turns it into
 * words. The job goes through older entries page by page, reads the names out of their text and
 * puts ids in their place where they are clear.
 */
import { groupBy } from '../../../model/group-by'
import type { ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { writeAhead } from '../../kernel/write-ahead'
import { everyone } from '../../people'
import { LeadHistory, type StoredEntry } from '../leads'

type Told = Pick<StoredEntry, 'what' | 'detail' | 'handed'>

/** That a lead has another owner, or none. */
export const handedOver = (to: string, from: string, note: string): Told =>
  to
    ? { what: 'Assigned', detail: note, handed: { to, from } }
    : { what: 'Owner removed', detail: '', handed: { to, from } }

/** What an entry says, by the names that people have today. */
export function detailOf(call: ReadCall, { detail, handed }: Told) {
  if (!handed) return detail
  const { nameOf } = everyone(call)
  if (!handed.to) return nameOf(handed.from)
  const was = handed.from && ` (was ${nameOf(handed.from)})`
  return [`To ${nameOf(handed.to)}${was}`, detail].filter(Boolean).join(' · ')
}

/** Earlier builds wrote names, which stayed when somebody was erased. Some entries at a time. */
export const readHanded = job<{ after?: string }, { areas: string[]; next?: string | undefined }>(
  'leads.handed',
  {
    async prepare(call, { after }) {
      const { told, next } = call.company.db.snapshot(() => toldByNames(call, after))
      const areas = await writeAhead(call, 'leads.handed', told, (writing, { id, rev, ...handed }) => {
        const history = writing.records(LeadHistory)
        // The page was read before the writing began. An entry whose revision has changed since
        // then, or that is gone, is left alone.
        if (history.get(id)?.rev === rev) history.change(id, handed)
      })
      return { areas, next }
    },
    run(call) {
      const { areas, next } = call.prepared
      for (const area of areas) call.touch(area)
      // Each run takes up to 1000 entries and plans the next from where it stopped, until no page
      // is left.
      if (next) call.later(readHanded, { after: next }, { key: 'all' })
    },
  },
)

function toldByNames(call: ReadCall, after: string | undefined) {
  const ids = idsByName(call)
  const { items, next } = call.records(LeadHistory).page({ by: 'lead', limit: 1000, after })
  const told = items.flatMap(entry => {
    const handed = entry.handed ? undefined : toldByName(entry, ids)
    return handed ? { id: entry.id, rev: entry.rev, ...handed } : []
  })
  return { told, next }
}

/**
 * "To Ann (was Ben) · call soon" gives Ann, Ben and "call soon". The former owner and the note may
 * both be missing, and a note may run over several lines.
 */
const ASSIGNED = /^To (.+?)(?: \(was (.+?)\))?(?: · (.*))?$/s

/** Nothing where somebody in it has another name by now. */
function toldByName({ what, detail }: Told, ids: ReadonlyMap<string, string>) {
  const [, to = '', from = '', note = ''] =
    what === 'Owner removed' ? ['', '', detail] : (what === 'Assigned' && ASSIGNED.exec(detail)) || []
  // One name that is unknown, or that two people share, is enough to leave the entry as text.
  const isKnown = (to || from) && [to, from].every(name => !name || ids.has(name))
  return isKnown ? handedOver(ids.get(to) ?? '', ids.get(from) ?? '', note) : undefined
}

/** Names that two people have tell of neither. */
function idsByName(call: ReadCall) {
  const { ever, list, nameOf } = everyone(call)
  const ids = new Set([...ever, ...list].map(({ id }) => id))
  const byName = groupBy([...ids], nameOf)
  return new Map([...byName].flatMap(([name, [id = '', another]]) => (another ? [] : [[name, id] as const])))
}
