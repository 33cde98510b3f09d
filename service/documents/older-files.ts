import { hasStarted } from '../../model/people/person'
import type { ChangeCall } from '../kernel/call'
import { Files } from '../kernel/files/stored-file'
import { everyone } from '../people'
import { Documents } from './documents'
import { ownerOf } from './file-document'

/**
 * Files once belonged to whoever's record they were first put into, and would go with a joiner who never starts, also
 * when their document had been moved to somebody else. Nobody but joiners is erased.
 */
export function giveFilesToDocuments(call: ChangeCall) {
  const documents = call.records(Documents)
  const files = call.records(Files)
  for (const { id: personId } of everyone(call).list.filter(person => !hasStarted(person))) {
    const sentThere = files.find({ owner: `person:${personId}` })
    const papers = [
      ...documents.find({ personId }),
      ...sentThere.flatMap(({ id }) => documents.find({ file: id })),
    ]
    for (const { id, module, file } of papers)
      if (file && module === 'hub') files.change(file, { owner: ownerOf(id) })
  }
}
