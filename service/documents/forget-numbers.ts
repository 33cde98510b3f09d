import type { ChangeCall } from '../kernel/call'
import { dropErasedWords } from '../kernel/erased-words'
import { Documents } from './documents'

/** People's numbers were read out of their papers, and went with an upgrade: their history and the index have them as well. */
export function forgetNumbers(call: ChangeCall) {
  const documents = call.records(Documents)
  if (!documents.count()) return
  documents.forgetUnnoted()
  dropErasedWords(call)
}
