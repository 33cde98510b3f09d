/*
 * Puts together the page of one document: its list item, extended by who has it, where it opens,
 * what was read from it, its versions and its activity. seenDocument comes first, and what follows
 * works on the document it returns. The history is cut to what the caller may know before anything
 * is drawn from it, then each remaining change is put into words, newest first.
 */
import { bdMoment } from '../../../model/dates'
import type { DocumentDetail } from '../../../model/documents/hub'
import type { ReadCall } from '../../kernel/call'
import { Files } from '../../kernel/files/stored-file'
import type { Rec } from '../../kernel/store/kind'
import type { PastChange } from '../../kernel/store/records'
import { everyone } from '../../people'
import { documentKinds } from '../document-kinds'
import { type Document, Documents } from '../documents'
import { versionsOf } from '../newest-version'
import { documentScope, seenDocument } from '../reach'
import { documentItems } from './document-item'

export function documentDetail(call: ReadCall, id: string): DocumentDetail {
  const document = seenDocument(call, id)
  const { nameOf } = everyone(call)
  // The entry that added the document survives the cut in knownPast, so the fallback below can
  // find who did it for whichever caller gets here.
  const past = knownPast(call, document)
  // of what a module filed, only its past knows who did that there
  const by = document.by || past.find(({ changes }) => changes.at)?.by || ''
  // The item is spread first, so that the by below, with its fallback to the history, replaces the
  // one from the list.
  return {
    ...documentItems(call)(document),
    by: nameOf(by),
    sharedWith: call.modules.list.flatMap(module =>
      (module.gavePaperTo?.(call, id) ?? []).map(name => ({ name })),
    ),
    opens: recordOf(call, document),
    fields: document.fields ?? {},
    summary: document.summary ?? '',
    versions: seenVersions(call, document).map(({ id, version = 1, file, at, by }) => ({
      id,
      version,
      name: call.records(Files).get(file)?.name ?? '',
      at: bdMoment(new Date(at)),
      by: nameOf(by),
    })),
    activity: past
      .flatMap(change => {
        const text = changeText(call, change)
        return text ? { at: bdMoment(new Date(change.at)), by: nameOf(change.by ?? ''), text } : []
      })
      .reverse(),
  }
}

function recordOf(call: ReadCall, document: Rec<Document>) {
  // Modules are asked with the id of the first version, whichever version is being looked at; a
  // document without a list of versions stands for itself. The first module to answer anything but
  // undefined decides.
  const [{ id } = document] = versionsOf(call, document)
  return call.modules.list
    .map(module => module.opensPaper?.(call, id, document.personId))
    .find(opens => opens !== undefined)
}

function seenVersions(call: ReadCall, document: Rec<Document>) {
  const versions = versionsOf(call, document)
  // The query only tells which versions the caller may see. Filtering the original list with it
  // keeps the order of versionsOf.
  const seen = call
    .seen(Documents)
    .find({ id: { in: versions.map(({ id }) => id) } })
    .map(({ id }) => id)
  return versions.filter(({ id }) => seen.includes(id))
}

/** Others than those who answer for it, or sent it, don't learn whose it was and what it was called before they could see it. */
function knownPast(call: ReadCall, { id, personId, by }: Rec<Document>) {
  const past = call.records(Documents).past(id)
  if (by === call.me.id || documentScope(call, personId) === 'all') return past
  // The last change of person or access is the border, and is itself left out. With added,
  // renamed, moved, archived at places 0 to 3, opened is 2 and the caller gets 0 and 3. Without
  // such a change it is -1, and everything stays.
  const opened = past.findLastIndex(({ changes }) => !changes.at && (changes.personId || changes.access))
  return past.filter(({ changes }, place) => changes.at || place > opened)
}

/** What somebody did to it, in a few words; nothing for what only the system keeps. */
function changeText(call: ReadCall, { changes, why }: PastChange<Document>) {
  // Each change is a pair of the value before and the value after. The checks below go in order
  // and the first status that fits speaks alone; only the rest is joined, so filing an upload
  // under a new title gives “Filed, Renamed from …”. An empty result makes documentDetail drop the
  // entry.
  const { status, title, type, personId, access, expires } = changes
  if (changes.at) return 'Added'
  if (status?.[1] === 'withdrawn') return `Withdrawn: ${why}`
  if (status?.[1] === 'older') return 'Replaced by a newer version'
  if (status?.[1] === 'archived') return 'Archived'
  if (status?.[0] === 'archived') return 'Brought back from the archive'
  const said = [
    status?.[0] === 'review' && 'Filed',
    title && `Renamed from “${title[0]}”`,
    type && `Type set to ${documentKinds(call).find(({ key }) => key === type[1])?.label}`,
    personId && `Moved to ${everyone(call).nameOf(personId[1] ?? '') || 'the company'}`,
    access && 'Changed who can see it',
    expires && 'Changed the last day',
  ]
  return said.filter(Boolean).join(', ')
}
