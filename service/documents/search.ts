import type { ReadCall } from '../kernel/call'
import type { SearchSource } from '../kernel/module'
import type { Findable } from '../kernel/store/word-search'
import { everyone, isPeopleAdmin, reachOf } from '../people'
import { DOCUMENT_KINDS } from './document-kinds'
import { type Document, Documents } from './documents'
import { recordFolders, shownFolder } from './record-folders'

/** Papers by their titles, in the records that the caller may open. */
export const search: SearchSource<Document> = {
  key: 'documents',
  label: 'Documents',
  listedBy: 'records.boot',
  kind: Documents,
  among,
  hit(call, { id, title, type, folder, personId }) {
    const shown = shownFolder(recordFolders(call), folder || DOCUMENT_KINDS[type].folder)
    return {
      id,
      title,
      sub: everyone(call).nameOf(personId),
      page: 'people.records',
      params: { id: personId, folder: shown.key },
    }
  },
}

/** What `maySee` allows, as conditions; nobody searches what was withdrawn. */
function among(call: ReadCall): Findable<Document>[] {
  if (isPeopleAdmin(call)) return [{}]
  return [{ where: { personId: call.me.id } }, { where: { personId: reachOf(call), access: 'managers' } }]
}
