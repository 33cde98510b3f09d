import { plural } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { Copies, IssuedDocuments } from './issued-documents'
import { paperOf } from './send-file'

const MOST_NAMED = 5

/** Who got a file that was sent to some of the company; a letter lies in the record of its only reader. */
export function recipientsOf(call: ReadCall, document: string) {
  const prefix = paperOf('')
  const issued =
    document.startsWith(prefix) && call.records(IssuedDocuments).get(document.slice(prefix.length))
  if (!issued || issued.personId || issued.toAll) return []
  const copies = { document: issued.id, isHidden: false }
  const named = call.records(Copies).find(copies, { limit: MOST_NAMED })
  const others = call.records(Copies).count(copies) - named.length
  return [
    ...named.map(({ personId }) => everyone(call).nameOf(personId)),
    ...(others ? [plural(others, 'other')] : []),
  ]
}
